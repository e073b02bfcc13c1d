// Once for each installation: a tile over the lowest note that plays that note when it is touched. While it shows,
// wrong taps do not lose. Template "gameplay/older_revive/free_tile"; only the developers' panel offers it.
#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvents.h"
#include "gameplay/Room.h"

namespace engine {
class Canvas;
class SpriteRenderer;
}  // namespace engine

namespace gameplay {

class TileBase;

class FreeReviveTile : public Component, public PointerClickHandler {
public:
    static constexpr const char* PREFS_KEY = "first_free_revive_show";

    static bool IsClaimed();
    static void SetClaimed(bool isClaimed);
    void Show();
    void Claim();

    void OnPointerClick(const PointerEvent& event) override;
    static void Describe(TypeBuilder<FreeReviveTile>& t);

private:
    Ref<SpriteRenderer> _tileSprite;
    Ref<Canvas> _canvas;
    Ref<TileBase> _targetTile;
};

// A text that hides itself.
class ShowSkipTextForFreeStart : public Component {
public:
    float timeOff = 0;

    void OnCreate() override { Object()->SetActive(false); }
    static void Describe(TypeBuilder<ShowSkipTextForFreeStart>& t);
};

}  // namespace gameplay
