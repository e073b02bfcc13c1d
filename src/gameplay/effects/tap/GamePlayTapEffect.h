// A short effect at a tile that has been hit. Whoever shows it sets it up for the tile, plays it, and puts it back when
// OnComplete comes; a hidden one is free to be taken again.
//
//     effect->SetUp(args);                  // what each kind wants to know; what it doesn't expect it ignores
//     effect->PlayEffect(0.3f);             // hides itself with ResetState, which the owner calls in OnComplete
#pragma once
#include <variant>

#include "engine/base/Color.h"
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"
#include "gameplay/core/HitPrecision.h"

namespace engine {
class SpriteRenderer;
}

namespace gameplay {

// For a flash in the place of a tile's picture.
struct TapEffectSetupData {
    Ref<SpriteRenderer> TargetSprite;
    engine::Color Color = engine::Color::White;
    std::optional<Vector3> OverridePosition;  // its upper edge lies here, and not over the tile
};

// The last one is the height of a tile.
using TapEffectSubject = std::variant<OnTileHit_PointerDownArgs, TapEffectSetupData, Ref<TileBase>, Ref<SpriteRenderer>,
                                      Ref<SceneObject>, float>;

class IGameplayTapEffect {
public:
    virtual ~IGameplayTapEffect() = default;
    virtual void SetUp(const TapEffectSubject& subject) = 0;
    virtual void PlayEffect(float seconds) = 0;
    virtual void ResetState() = 0;
};

class GamePlayTapEffect : public Component, public IGameplayTapEffect {
public:
    using Effect = Ref<GamePlayTapEffect>;

    Callback<const Effect&> OnComplete;

    void SetUp(const TapEffectSubject&) override {}
    void ResetState() override { Object()->SetActive(false); }

    static void Describe(TypeBuilder<GamePlayTapEffect>& t) { t.Base<Component>(); }

protected:
    void Complete() { OnComplete(this); }
    // Lets that much time pass and completes.
    Routine CompleteAfter(float seconds, bool inRealTime);
};

}  // namespace gameplay
