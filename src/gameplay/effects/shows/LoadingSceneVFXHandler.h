// A show around the song's cover that lies over the way from the menus to the board, in place of the plain loading
// screen. It begins when a song is asked for, holds until that is loaded, and then hands over to the show before the
// run. An optional effect, of which one lives across all scenes.
#pragma once
#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class Animator;
class Image;
class ParticleSystem;
}  // namespace engine
namespace app {
struct Message;
}

namespace gameplay {

class LoadingInfoPanel;
class UniqueSmallSurroundCovers;

class LoadingSceneVFXHandler : public Component {
public:
    [[clang::no_destroy]] static inline Event<> OnLoadingVFXCompleted;
    static bool IsRunning();  // that event has yet to come

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<LoadingSceneVFXHandler>& t);

private:
    void OnShowLoading(const app::Message&) { RequestShow(); }
    void RequestShow();
    void StartShow();
    void StopShow();
    Routine PlayShow();
    void DisposeMainEffect();

    static inline Static<Ref<LoadingSceneVFXHandler>> instance;

    Ref<SceneObject> _show, _albumMask;
    Ref<Image> _albumArt;
    Ref<UniqueSmallSurroundCovers> _smallCovers;
    std::vector<Ref<SceneObject>> _backgrounds;  // one for each two difficulties
    Ref<LoadingInfoPanel> _loadingInfoPanel;
    Ref<ParticleSystem> _mainSystem;
    Ref<Animator> _mainAnimator;
    float _loadingSnoozeDuration = 1;  // seconds
    float _completeLoadingAnimationDuration = 0.4f;
    RoutineHandle showing;
};

}  // namespace gameplay
