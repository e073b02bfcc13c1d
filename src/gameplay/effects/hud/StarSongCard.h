// One place for a star on the canvas bar: empty, with its star, or with the crown that follows it. A star or crown
// that is earned comes as a picture of its own, and whoever asked for that sets the state when it has arrived.
#pragma once
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace navigation {
class VisualState;
}  // namespace navigation

namespace gameplay {

enum class StarStatus { Active = 0, Inactive = 1, Crown = 2 };

class StarSongCard : public Component {
public:
    void UpdateState(StarStatus status, const std::string& difficulty);
    void SetupStateForAnimation();
    // Paused; the caller plays them.
    Tween GetAnimStarAppear(Callback<> onComplete) { return Appear(_starAnimation, std::move(onComplete)); }
    Tween GetAnimCrownAppear(Callback<> onComplete) { return Appear(_crownAnimation, std::move(onComplete)); }
    StarStatus Status() const { return shown; }
    static void Describe(TypeBuilder<StarSongCard>& t);

private:
    Tween Appear(const Ref<SceneObject>& picture, Callback<> onComplete);

    Ref<navigation::VisualState> _difficultyState;  // its states are named like difficulties, in lower case
    Ref<SceneObject> _active, _inactive, _crown;
    Ref<SceneObject> _starAnimation, _crownAnimation;
    StarStatus shown = StarStatus::Inactive;
    Tween appearing;
};

}  // namespace gameplay
