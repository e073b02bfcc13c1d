// The default held tile with a decoration that rides on its fill. After a good press fill and decoration may keep to
// the hit line, while completion still waits for the finger's own place. It tells of its completion three times.
#pragma once
#include "gameplay/tiles/ISnapPosition.h"
#include "gameplay/tiles/long/TileLongDefault.h"

namespace gameplay {

class TileLongDecor : public TileLongDefault {
public:
    Ref<SpriteRenderer> _decor;  // may be none
    float _offetDecor = 0;       // its height above the fill's end,
    float _posDecorInit = 0;     // and on the tile while it waits

    virtual void DoUpdateHitEffect();

    void OnFrame() override;
    void SetSize(float sizeX, float sizeY) override;
    void SetLengthSpriteLong(float length) override;
    void DoHitEffect(Vector3 position) override;
    void EndHitEffect() override;
    void OnHitCompleted() override;
    float GetCompletePercent() const override { return ShareOfTop(lastUpdatePos.y); }
    static void Describe(TypeBuilder<TileLongDecor>& t);

private:
    void ResetContent(bool isShow);
    Vector3 Finger() const;
    std::optional<Vector3> SnapPoint();

    Ref<ISnapPosition> _snapPosition;  // may be none
};

}  // namespace gameplay
