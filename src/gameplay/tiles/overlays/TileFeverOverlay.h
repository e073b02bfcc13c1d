// Marks a tile of the chorus until it is complete or let go; meanwhile it counts as Fever for its tap effect.
#pragma once
#include "gameplay/tiles/overlays/TileMarkOverlay.h"

namespace themes {
class IThemeManager;
}

namespace gameplay {

class TileFeverOverlay : public TileMarkOverlay {
public:
    void SetUp(const Ref<TileBase>& tile) override;
    void PlaySoundEffect() { PlayOneOf(_tapSfx, _finalTapAudioDbsOffset); }
    static void Describe(TypeBuilder<TileFeverOverlay>& t);

private:
    void Leave(TileBase& tile) override;
    void SetupTileVisual(const Ref<TileBase>& tile);
    void RestoreTileVisual();
    void TryEndOverlay(const Ref<TileBase>& tile);
    void TileBase_OnTileHit_PointerUp(const Ref<TileBase>& tile, Vector3) { TryEndOverlay(tile); }

    std::vector<MoodChangeTapAudioData> _tapSfx;
    float _finalTapAudioDbsOffset = -6;
    NoteDataType _oldNoteDataType{};
    Ref<SpriteRenderer> raisedFill;  // of a long tile, which has to stay in front
    Ref<themes::IThemeManager> _themeManager;
};

}  // namespace gameplay
