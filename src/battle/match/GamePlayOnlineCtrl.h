// The scene of a duel. It loads the room's song (GlobalService's current one) and its theme behind one percentage, sets
// the board up once both are there, and hands over to OnlineHandleManager. From then on it only shows whom the player
// watches, and lets go of the board when another song is started.
#pragma once
#include "battle/Room.h"
#include "gameplay/Room.h"
#include "gameplay/core/LoadingStatus.h"
#include "ui/navigation/SSController.h"

namespace engine {
class AudioClip;
class CanvasGroup;
class Label;
}  // namespace engine
namespace app {
struct Message;
}
namespace songs {
class ConfigSongDataItem;
class LevelLoader2;
}  // namespace songs
namespace navigation {
class LoadingBarController;
}
namespace gameplay {
class GamePlayCore;
class SliceAnim;
class StarCrownManager;
}  // namespace gameplay
namespace themes {
class CosmeticController;
}

namespace battle {

class OnlineHandleManager;

class GamePlayOnlineCtrl : public navigation::SSController {
public:
    Ref<Label> textLoading, textPercent;
    Ref<navigation::LoadingBarController> loadingBar;
    Ref<CanvasGroup> canvasGroup;   // the loading screen
    Ref<SceneObject> panelButtons;  // Home and Retry
    Ref<gameplay::StarCrownManager> starManager;
    Ref<OnlineHandleManager> olnManager;
    Ref<SceneObject> fakeLoadingObj;  // "You're watching ..."
    Ref<songs::LevelLoader2> levelLoader;
    Ref<gameplay::GamePlayCore> coreGamePlay;
    Ref<Camera> cam;
    Ref<themes::CosmeticController> _Cosmetic;

    void OnClick_Home();  // the connection stays open; the server stops waiting for him by itself
    void OnClick_Retry();

    void OnEnable() override;
    void OnDisable() override;
    void OnSet(const Value& data) override;
    void OnKeyBack() override;
    void OnPauseApp(bool pause) override;
    static void Describe(TypeBuilder<GamePlayOnlineCtrl>& t);

private:
    using Song = Shared<songs::ConfigSongDataItem>;

    void RegisterEvents() { Listen(true); }
    void UnRegisterEvents() { Listen(false); }
    void Listen(bool on);
    void Init();
    void LoadSong();
    void LoadSong_OnComplete(gameplay::NoteList notes, Song song, Asset<AudioClip> music);
    void LoadSong_OnError(std::string error);
    void LoadSong_UpdateStatus(bool isProcessing, std::string info);
    void LoadSong_OnProgress(float progress);
    void LogLoading(bool isLoaded) const;
    void UpdateProgress();
    void UpdateError(const std::string& error);
    void UpdateComplete();
    void SetupGame();
    float GetCurrentAudioDuration() const;
    void HideLevelLoaderUI();
    Routine FadeLoadingScreen();
    void SetAnimSlice(const Ref<gameplay::SliceAnim>& anim);
    void OnHideOnlineResult(const app::Message& msg);
    void OnFakeLoading(const app::Message& msg);
    void OnReleaseGameplay(const app::Message& msg);

    Ref<gameplay::SliceAnim> sliceAnim;
    gameplay::NoteList notesData;
    Asset<AudioClip> clip;
    Song songItem;
    float _songProgress = 0;       // 0 to 1
    float _loadSongWeight = 0.7f;  // the rest of the percentage is the theme's
    gameplay::LoadingStatus songLdState = gameplay::LoadingStatus::Idle;
    int songRetryLoadCount = 0;
    bool isSetUp = false;  // after a retry both loads can finish again
};

}  // namespace battle
