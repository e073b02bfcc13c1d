// The show before a run: the song's cover turns in as a disc, with a rim for its difficulty, the player's record counts
// up and its stars light. It begins when the board is set up, or when the show of the loading screen has ended, and is
// taken down when the run starts. The start tile waits for OnVisualShown, which comes once, however the show ends.
//
// It is an optional effect: an OffloadFeaturesInstantiator brings it and hands it what it has to hide.
#pragma once
#include "app/registry/DependencyInjector.h"
#include "engine/base/Event.h"
#include "gameplay/Room.h"

namespace engine {
class Animator;
class CanvasGroup;
class Image;
class ParticleSystem;
}  // namespace engine

namespace gameplay {

class PreviousScoreCounter;
class PreviousStarItemFX;

class ActionPhaseVFXHandler : public Component, public app::Injectable {
public:
    [[clang::no_destroy]] static inline Event<> OnVisualShown;
    static bool IsShowAhead();  // OnVisualShown has yet to come

    std::vector<app::InjectableAttribute> InjectableFields() const override;
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;
    static void Describe(TypeBuilder<ActionPhaseVFXHandler>& t);

private:
    enum class Stage { BeforeSetUp, BehindLoadingShow, Running, Shown };

    void HideProgressBar();
    void OnGameSetUp();
    void OnLoadingVFXCompleted();
    void OnGameStart(int loop);
    bool CanShowAlbum() const;
    void StartShow(bool isAfterLoadingShow);
    Routine PlayDisc(bool isAfterLoadingShow);
    Routine PlayPreviousResult();
    void Finish();
    void StopIdleMusic();

    Ref<ParticleSystem> _mainSystem;  // sparks around the disc
    Ref<SceneObject> _disc;           // turns in when it is shown
    Ref<Image> _albumArt;
    std::vector<Ref<SceneObject>> _borders;  // from easy to hell
    Ref<CanvasGroup> _previousResultContent;
    Ref<PreviousScoreCounter> _previousScoreCounter;
    std::vector<Ref<PreviousStarItemFX>> _starsAndCrowns;
    float _starItemInterval = 0.08f;  // seconds
    Ref<Animator> _overlayLayersAnimator;
    Ref<SceneObject> _progressBar, _oldAlbumUI;  // of the scene; may be none

    Stage stage = Stage::BeforeSetUp;
    bool hasStarted = false;  // and has its dependencies
    bool hasHiddenBar = false;
    bool playsIdleMusic = false;
    bool _isTutorialDone = false;
};

}  // namespace gameplay
