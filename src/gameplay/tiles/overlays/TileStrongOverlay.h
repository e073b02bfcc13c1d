// Marks the tile of a strong note until it is complete; meanwhile the tile counts as Strong for its tap effect.
#pragma once
#include "gameplay/tiles/overlays/TileMarkOverlay.h"

namespace gameplay {

class TileStrongOverlay : public TileMarkOverlay {
public:
    void SetUp(const Ref<TileBase>& tile) override;
    void PlaySoundEffect() { PlayOneOf(_tapSfx, _finalTapAudioDbsOffset); }
    static void Describe(TypeBuilder<TileStrongOverlay>& t);

private:
    void Leave(TileBase& tile) override;
    void OnTileHitCompleted(const Ref<TileBase>& tile);

    std::vector<MoodChangeTapAudioData> _tapSfx;
    float _finalTapAudioDbsOffset = -6;
    NoteDataType _noteDataType{};  // what the tile showed before
};

}  // namespace gameplay
