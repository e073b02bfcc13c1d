// A component that shows clips on its object and below: ClipPlayer and Animator. They move on in step 7 of a frame,
// while they are active.
#pragma once
#include "engine/scene/Component.h"

namespace engine {

class ClipHost : public Component {
public:
    void OnEnable() override;
    void OnDisable() override;
    static void StepAll(double game, double real);
    static void Describe(TypeBuilder<ClipHost>& t);

    float speed = 1;  // 0 holds the picture
    bool inRealTime = false;

protected:
    virtual void StepClip(double seconds) = 0;

    // Nothing moves in the frame of its own beginning.
    void BeginClip();

private:
    std::int64_t frame = 0;
};

}  // namespace engine
