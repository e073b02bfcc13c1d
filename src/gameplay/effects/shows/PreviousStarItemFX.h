// The place of one star or crown in the show before a run. One that was earned drops into it, and lands with a ring
// and a sound, which is chosen by its place among its siblings.
#pragma once
#include "engine/draw/Sprite.h"
#include "engine/motion/Ease.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class Image;
class ParticleSystem;
}  // namespace engine

namespace gameplay {

class PreviousStarItemFX : public Component {
public:
    void ActivateAndTween(bool isLastItem);  // only the last one's sound rings out
    bool IsLit() const;

    void OnStart() override;
    static void Describe(TypeBuilder<PreviousStarItemFX>& t);

private:
    void OnTweenStep();

    Ref<Image> _activeImage, _backgroundImage;
    Asset<Sprite> _activeSprite, _backgroundSprite;
    Ref<ParticleSystem> _shockwaveTemplate, _shockwave;
    float _duration = 0.18f;
    float _initialScale = 1.3f;
    Ease _easeType = Ease::OutCubic;
    bool _isLastItem = false;
    bool hasLanded = false;
};

}  // namespace gameplay
