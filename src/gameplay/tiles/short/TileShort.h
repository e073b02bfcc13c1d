// The plain tile: one tap completes it. Base of the tiles of themes, and of others that are tapped once.
#pragma once
#include "gameplay/tiles/ObjectEffectTile.h"
#include "gameplay/tiles/TileBase.h"

namespace gameplay {

class TileShort : public TileBase {
public:
    Ref<SpriteRenderer> avtRer;               // a face on the tile; hidden
    Ref<SceneObject> objTileLine;             // decoration
    float scaleTileY = 1;                     // how high it is drawn, in tile heights
    Vector2 paddingTile{0.9896544f, 0.995f};  // leaves a thin gap between tiles
    bool isUsePadding = true;
    ObjectEffectTile greatAnim;
    ObjectEffectTile perfectAnim;

    void OnTap(Vector3 position);

    void OnCreate() override;
    void Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed, float scale,
               const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) override;
    void SetSize(float sizeX, float sizeY) override;
    void Hit(Vector3 position) override;
    void DoHitEffect(Vector3 position) override;
    using TileBase::Haptic;
    void Haptic(HitPrecision grade, std::optional<HapticTypes> type) override;
    void OnFeverModeActivate(const app::Message& message) override;

    static void Describe(TypeBuilder<TileShort>& t);

protected:
    void ShowMainSprite(bool on);
    // The middle of the tile, where its effects are.
    Vector3 EffectPlace() const;

private:
    HitPrecision grade = HitPrecision::NONE;  // of its tap
};

}  // namespace gameplay
