// A lamp behind the end of a pass that belongs to no note: tapping it brings a coin or a diamond, missing it costs
// nothing. The board doesn't know it; EndLoopBonusControl sets it up and hears what becomes of it.
#pragma once
#include <string>

#include "gameplay/tiles/short/TileShort.h"

namespace navigation {
class VisualState;
}

namespace gameplay {

class BonusTile : public TileShort {
public:
    Event<const Ref<BonusTile>&, bool> OnVisibleChanged;
    Event<const Ref<BonusTile>&> OnOutOfScreen;
    Event<const Ref<BonusTile>&> OnReachSyncLine;

    using TileShort::Setup;
    void Setup(float x, float y, int index, const std::string& type);

    void OnFrame() override;
    void SetSize(float sizeX, float sizeY) override;
    void Hit(Vector3 position) override;
    void DoHitEffect(Vector3 position) override;
    void LoseEffect() override;
    static void Describe(TypeBuilder<BonusTile>& t);

private:
    Ref<SpriteRenderer> iconSprite;
    Ref<navigation::VisualState> typeState;  // coin, diamond
    bool outScreen = false;
    bool isVisible = false;
};

}  // namespace gameplay
