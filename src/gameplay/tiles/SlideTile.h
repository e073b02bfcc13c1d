// A tile whose body runs through several lanes: the finger presses its lower end and is drawn up along it.
// A face: it has lanes, and cannot be played yet.
#pragma once
#include "gameplay/tiles/TileBase.h"

namespace gameplay {

class SlideTile : public TileBase {
public:
    std::vector<int> intSegLane;  // the lane of each part
    float progress = 1;           // share of the strip that the finger has passed
    float roundLength = 0;        // of the strip, in world units

    virtual void ChangeBgMainSprite(int index) { (void)index; }
    virtual void EndHitEffect() {}
    virtual void DoUpdateHitEffect() {}
    float GetPosXByY(float y) const;  // of the strip's middle, at a height in the world

    void SetLane(int newLane) override;
    bool IsYInsideTouchableRange(Vector3 point) const override;
    float GetYTop() const override { return trans->Position().y + roundLength; }
    void LoseEffect() override {}
    Vector2 GetSizeRender() const override { return contentSize; }
    float GetCompletePercent() const override { return isHit ? progress : 0; }
    int GetCorrectEndLane() const override { return endSliderLane; }

    static void Describe(TypeBuilder<SlideTile>& t);
};

}  // namespace gameplay
