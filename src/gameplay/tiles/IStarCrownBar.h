// The bar above the board that fills from star to star and, in later passes, from crown to crown.
#pragma once
#include "engine/base/Color.h"
#include "engine/draw/Sprite.h"
#include "gameplay/Room.h"

namespace gameplay {

// The look that a theme gives the bar.
struct ProgressBarAssets {
    Asset<Sprite> backgroundSprite;
    Color backgroundColor = Color::White;
    Asset<Sprite> headDecor;
    Asset<Sprite> fillSprite;
    Color fillColor = Color::White;
    float fillRectHeight = 0;
    float borderRectHeight = 0;
    Asset<Sprite> starNormal, starActive, crownNormal, crownActive;
    static void Describe(TypeBuilder<ProgressBarAssets>& t);
};

class IStarCrownBar {
public:
    virtual ~IStarCrownBar() = default;
    virtual float GetPercentByStar(int star) const = 0;
    virtual void UpdateProgress(float value, bool tween) = 0;
    virtual void UpdateProgress(float from, float to, float duration) = 0;
    virtual void SetDefaultSprites() = 0;
    virtual void SetCustomSprites(const ProgressBarAssets& progressBarAssets) = 0;
    virtual void SetActive(bool isActive) = 0;
};

}  // namespace gameplay
