/*
 * Loads the song and the theme of an online match side by side, then hands both to the core and
 * keeps the loading screen in step. Init starts the two loads, and their events come back through
 * the handlers that Listen connects. Each finish ends in UpdateComplete, which lets SetupGame run
 * once, when both are ready. An error shows the panel with retry and home. Later, messages on the
 * bus hide or show the result, tell whom one spectates, and release the core.
 */
#include "battle/match/GamePlayOnlineCtrl.h"

#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "app/kit/ExtendedGameObject.h"
#include "app/registry/Singleton.h"
#include "battle/client/OnlineAnalyticHelper.h"
#include "battle/client/RoomBoxes.h"
#include "battle/match/OnlineHandleManager.h"
#include "config/ConfigManager.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "config/remote/GameConfigModel.h"
#include "engine/data/Localization.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/sound/AudioClip.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Label.h"
#include "engine/ui/Touches.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/revive/GamePlayLoseLogic.h"
#include "gameplay/effects/SliceAnim.h"
#include "gameplay/effects/StarCrownManager.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"
#include "songs/audio/AudioEffectManager.h"
#include "songs/audio/CantivoNativeAudio.h"
#include "songs/level/LevelLoader2.h"
#include "themes/ThemeShop.h"
#include "themes/core/CosmeticController.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/loading/LoadingBarController.h"
#include "ui/navigation/stack/SSSceneManager.h"
#include "ui/navigation/widgets/layout/ScaleToFill.h"

namespace battle {

using analytics::AnalyticsHelper;
using app::LogV2;
using app::MessageBus;
using app::MessageBusType;
using gameplay::LoadingStatus;
using player::GlobalService;

void GamePlayOnlineCtrl::OnEnable() {
    navigation::SceneManager::Instance()->SetSceneLocation(navigation::SceneLocationForAnalytics::gameplay);
    SSController::OnEnable();
    // Removed first, so that a second enabling doesn't leave a handler registered twice. They go
    // on before Init, whose loads report back by events.
    UnRegisterEvents();
    RegisterEvents();
    Init();
}

void GamePlayOnlineCtrl::OnDisable() {
    SSController::OnDisable();
    UnRegisterEvents();
    if (const auto session = GlobalService::Instance()) session->isGamePlay = false;
    if (const auto audio = songs::AudioEffectManager::Instance()) audio->PlayBGwithCache(nullptr, 0.1f);
}

// One list serves for adding and removing, so a handler added with true goes again with false, as
// long as owner and method stay the same.
void GamePlayOnlineCtrl::Listen(bool on) {
    using G = GamePlayOnlineCtrl;
    const auto hear = [on](auto& event, const auto& owner, auto method) {
        on ? event.Add(owner, method) : event.Remove(owner, method);
    };
    if (levelLoader && _Cosmetic) {  // gone, when the scene ends
        hear(levelLoader->OnSongParsed, this, &G::LoadSong_OnComplete);
        hear(levelLoader->OnDownloadSongError, this, &G::LoadSong_OnError);
        hear(levelLoader->OnUpdateStatus, this, &G::LoadSong_UpdateStatus);
        hear(levelLoader->OnDownloadSongProgress, this, &G::LoadSong_OnProgress);
        hear(levelLoader->OnMidiParsed, _Cosmetic, &themes::CosmeticController::OnParsedMidiCompleted);
        hear(_Cosmetic->OnError, this, &G::UpdateError);
        hear(_Cosmetic->OnProgress, this, &G::UpdateProgress);
        hear(_Cosmetic->OnFinish, this, &G::UpdateComplete);
        hear(_Cosmetic->OnLoadedSliceAnim, this, &G::SetAnimSlice);
    }
    const MessageBus::Listeners messages = {{MessageBusType::HideOnlineResult, {this, &G::OnHideOnlineResult}},
                                            {MessageBusType::FakeLoadingSpectator, {this, &G::OnFakeLoading}},
                                            {MessageBusType::ReleaseGameplayCore, {this, &G::OnReleaseGameplay}}};
    on ? MessageBus::Subscribe(messages) : MessageBus::Unsubscribe(messages);
}

void GamePlayOnlineCtrl::Init() {
    _songProgress = 0;
    // Starts from nothing each time the scene is enabled. The state has to leave Loading before
    // LoadSong, which would refuse otherwise.
    songLdState = LoadingStatus::Idle;
    songRetryLoadCount = 0;
    isSetUp = false;
    panelButtons->SetActive(false);
    GlobalService::Instance()->isGamePlay = true;
    OnlineAnalyticHelper::location = OnlineAnalyticHelper::LOCATION::loading_song;
    OnlineAnalyticHelper::LogChangeScene();
    if (config::ConfigManager::Instance()->configs->USING_CODE_ONOFF_MULTI_TOUCH) Touches::multiTouch = true;
    LoadSong();
    // Its name comes from the room, so it may be any.
    auto& theme = GlobalService::Instance()->actionPhaseThemes;
    // The theme is a reference: the fallback is written into the session too, and whoever reads
    // the name there later gets the one loaded here.
    if (!_Cosmetic->IsThemeValid(theme)) theme = app::Singleton::GameConfigManager()->GameInfo()->DefaultTheme();
    themes::ThemeShop::themeSelected = theme;
    _Cosmetic->StartLoadCosmetic();
}

void GamePlayOnlineCtrl::OnSet(const Value& data) {
    LogV2::Log("[GamePlaySceneController] [OnSet] " + data.ToText());
    if (const Ref<navigation::SSSceneManager> stack = *navigation::SSSceneManager::m_Instance)
        stack->DestroyInactiveScenes({"GamePlay"});
}

void GamePlayOnlineCtrl::OnKeyBack() { olnManager->OnKeyBack(); }

void GamePlayOnlineCtrl::OnPauseApp(bool pause) {
    // Acts on the return to the app alone, and leaves out a match that has ended or whose core is
    // gone.
    if (!pause && coreGamePlay && !coreGamePlay->isEnded) coreGamePlay->Continue();
}

// ---- loading

void GamePlayOnlineCtrl::LoadSong() {
    if (songLdState == LoadingStatus::Loading) return LogV2::LogWarning("Invalid song loading state!");
    _songProgress = 0;
    songLdState = LoadingStatus::Loading;
    levelLoader->DownLoadAndCacheSongData(GlobalService::Instance()->CurrentSongPlay(), songRetryLoadCount);
}

void GamePlayOnlineCtrl::LoadSong_OnComplete(gameplay::NoteList notes, Song song, Asset<AudioClip> music) {
    notesData = std::move(notes);
    songItem = std::move(song);
    clip = std::move(music);
    // State and data must be in place before UpdateComplete, which tests the one and hands on the
    // other. If the theme is still loading nothing happens yet, and its OnFinish calls
    // UpdateComplete again.
    songLdState = LoadingStatus::Loaded;
    _songProgress = 1;
    UpdateComplete();
    LogLoading(true);
}

void GamePlayOnlineCtrl::LoadSong_OnError(std::string error) {
    _songProgress = 0;
    // Error is what lets OnClick_Retry load the song again.
    songLdState = LoadingStatus::Error;
    UpdateError(error);
    LogLoading(false);
}

void GamePlayOnlineCtrl::LoadSong_UpdateStatus(bool isProcessing, std::string info) {
    if (isProcessing) textLoading->SetText(info);
}

void GamePlayOnlineCtrl::LoadSong_OnProgress(float progress) {
    _songProgress = progress;
    UpdateProgress();
}

void GamePlayOnlineCtrl::LogLoading(bool isLoaded) const {
    using O = OnlineAnalyticHelper;
    const bool isCustomRoom = olnManager->GetRoomType() == ROOM_TYPE::NORMAL;
    O::LogEventOnlineWithResult(isCustomRoom ? O::ONLINEMODE_CM_LOADINGSONG : O::ONLINEMODE_QM_LOADINGSONG,
                                isLoaded ? O::STATE_EVENT::successful : O::STATE_EVENT::fail);
}

void GamePlayOnlineCtrl::UpdateProgress() {
    // The weight is the song's share: 0 counts the theme alone, 1 the song alone. The rest rounds
    // to two decimals of a percent: 0.123456 becomes 1234.56, then 1235, then 12.35, so the bar
    // gets 12.35 and the text shows 12%.
    const float percent = Round(Lerp(_Cosmetic->themeProgress, _songProgress, _loadSongWeight) * 10000) / 100;
    textPercent->SetText(Format("{0:0}%", percent));
    loadingBar->SetProgress(percent);
}

void GamePlayOnlineCtrl::UpdateError(const std::string& error) {
    // Once the match is set up, a late error must not lay its panel over it.
    if (isSetUp) return;
    textLoading->SetText(error);
    panelButtons->SetActive(true);
}

void GamePlayOnlineCtrl::OnClick_Retry() {
    textLoading->SetText("");
    panelButtons->SetActive(false);
    // Only a failed song is loaded again, with the count raised for the loader; one that is loaded
    // or still on its way is kept. The theme's load is started anew in either case.
    if (songLdState == LoadingStatus::Error) {
        ++songRetryLoadCount;
        LoadSong();
    }
    _Cosmetic->StartLoadCosmetic();
}

void GamePlayOnlineCtrl::OnClick_Home() {
    textLoading->SetText("");
    panelButtons->SetActive(false);
    OpenHome();
}

// ---- song and theme are there

void GamePlayOnlineCtrl::UpdateComplete() {
    // Song and theme both end here, in either order: the first finds the other missing and
    // returns, the second goes on. Since isSetUp is set before SetupGame, no later finish can set
    // up twice.
    if (isSetUp || !coreGamePlay || songLdState != LoadingStatus::Loaded || !_Cosmetic->IsThemesReady()) return;
    isSetUp = true;
    UpdateProgress();
    SetupGame();
}

void GamePlayOnlineCtrl::SetupGame() {
    _Cosmetic->ApplyThemes();
    const auto tileSet = _Cosmetic->GetTileSet();
    // The core gets its tiles before Setup; starManager and olnManager hear of the song after it,
    // when the core has its notes.
    coreGamePlay->SetTilePrefabs(tileSet.tiles);
    if (tileSet.tileLose)
        gameplay::GamePlayLoseLogic::Instance()->SetSpriteLose(app::ExtendedGameObject::Instantiate(tileSet.tileLose));
    LogV2::Log("OnFinished_PrepareData");
    coreGamePlay->Setup(songItem->str_SongClip, songItem->str_SongSpeed, songItem->isChangePitch, notesData, clip,
                        nullptr, {}, songItem->beginDistanceBySecond, songItem->gameSpeedBegin, nullptr);
    HideLevelLoaderUI();
    starManager->OnGameSetUp(notesData, songItem, GetCurrentAudioDuration());
    olnManager->OnSongParsed();
    const auto session = GlobalService::Instance();
    if (session->IsNewUser())
        AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::EVENT_FUNNEL_14_SONG_START_ALL, "From", "Online");
    AnalyticsHelper::LogSongTapStart(session->CurrentSongPlay(), "battle_mode");
    // Missing when the theme has brought no slice animation.
    if (sliceAnim) sliceAnim->Init();
}

float GamePlayOnlineCtrl::GetCurrentAudioDuration() const {
    return clip ? float(clip->Length()) : songs::CantivoNativeAudio::Instance()->GetClipLength();
}

void GamePlayOnlineCtrl::HideLevelLoaderUI() {
    LogV2::Log("Hide");
    // The fade runs beside the rest of SetupGame, which doesn't wait for it.
    if (levelLoader->Object()->IsActiveInScene()) RunRoutine(FadeLoadingScreen());
}

Routine GamePlayOnlineCtrl::FadeLoadingScreen() {
    LogV2::Log("waitHide");
    co_await FrameEnd();
    // Fades first and switches off after; the other way round the screen would vanish at a stroke.
    co_await FadeTo(canvasGroup, 0, 1);
    levelLoader->Object()->SetActive(false);
    canvasGroup->Object()->SetActive(false);
}

void GamePlayOnlineCtrl::SetAnimSlice(const Ref<gameplay::SliceAnim>& anim) {
    // Taken even when null, so that no slice of an earlier theme remains.
    sliceAnim = anim;
    const auto fill = anim ? anim->Object()->GetInChildren<navigation::ScaleToFill>(true) : nullptr;
    if (!fill) return;
    fill->mainCam = cam;
    fill->Scale();
}

// ---- after the own run

void GamePlayOnlineCtrl::OnHideOnlineResult(const app::Message& msg) {
    // The message says hide, ShowResult says show, hence the negation: true gives
    // ShowResult(false). Data of another type is ignored.
    if (msg.data.Is<bool>()) olnManager->ShowResult(!msg.data.Get<bool>(false));
}

void GamePlayOnlineCtrl::OnFakeLoading(const app::Message& msg) {
    if (!msg.data.Is<std::string>()) return;
    // A name puts up the panel with the spectator's text, an empty one takes it down.
    const auto name = msg.data.Get<std::string>("");
    fakeLoadingObj->SetActive(!name.empty());
    if (!name.empty())
        fakeLoadingObj->GetInChildren<Label>(true)->SetText(
            Format(Localization::Get("1138", "You're spectating {0}"), name));
}

void GamePlayOnlineCtrl::OnReleaseGameplay(const app::Message&) {
    // The connection goes before the core. Once the core is destroyed, the checks of coreGamePlay
    // in OnPauseApp and UpdateComplete keep both from using it.
    olnManager->CloseConnection();
    Destroy(Ref<Component>(coreGamePlay));
}

void GamePlayOnlineCtrl::Describe(TypeBuilder<GamePlayOnlineCtrl>& t) {
    using G = GamePlayOnlineCtrl;
    t.Base<SSController>();
    t.Fields<&G::textLoading, &G::textPercent, &G::loadingBar, &G::canvasGroup, &G::panelButtons, &G::starManager,
             &G::olnManager, &G::fakeLoadingObj, &G::levelLoader, &G::coreGamePlay, &G::cam, &G::_Cosmetic,
             &G::_loadSongWeight>();
    t.Operations<&G::OnClick_Home, &G::OnClick_Retry>();
}
REGISTER_COMPONENT(GamePlayOnlineCtrl);

}  // namespace battle
