// A background for each mood, as children of a theme's object: at a change the new one is brought in behind the old
// one, which plays its way out. The first mood of a run only snaps into place, and a mood that comes during a switch is
// dropped. Without the feature flag SwitchBackgroundAnim the whole group is hidden.
#pragma once
#include "app/MessageBus.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "themes/Room.h"

namespace app {
class SignalBus;
struct ReplaySignal;
}  // namespace app

namespace themes {

class DynamicBackgroundGroup : public Component {
public:
    std::vector<Ref<SceneObject>> backgroundPool;  // by mood; else the children
    bool expectAnimator = true;
    std::string outroTrigger = "out";
    std::string introTrigger = "in";
    bool newBackgroundOnTop = true;  // where nothing is animated

    void OnMoodChange(const app::Message& message);
    void OnReplay(const app::ReplaySignal& signal);
    void SwitchToBackground(int targetIndex);
    void ForceSetBackground(int index);
    // The pictures of a template theme, by mood: for the children "BackgroundStatic" and "BackgroundTransition" of
    // each.
    void ApplyAssets(const std::vector<Asset<Sprite>>& themeBackgroundSprites);

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<DynamicBackgroundGroup>& t);

private:
    static constexpr int defaultOrder = -149;
    static constexpr int onTopOrder = -148;

    Routine Switch(int target);
    static void Lay(const Ref<SceneObject>& background, bool onTop);

    Ref<app::SignalBus> _signalBus;
    int currentIndex = 0;
    std::optional<int> switchingTo;
    RoutineHandle switching;
    bool isFirstInit = true;  // the next mood is the first of a run: it snaps, and is not announced again
};

}  // namespace themes
