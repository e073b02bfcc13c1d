/*
 * Carries out the actions: going to a place at home, starting or previewing a song, opening a
 * page. ActionCore::Run wraps both callbacks and calls the Execute of the kind at hand, which
 * checks its param and the state of the game before it changes anything on screen. Most kinds
 * answer before Execute returns; a navigation is handed to ActionNavigator, which lives on across
 * scenes and answers later. InitData must have run before, because Execute and Description work
 * from the param it read.
 */
#include "app/actions/Actions.h"

#include "analytics/AnalyticsHelper.h"
#include "app/MessageBus.h"
#include "app/Singletons.h"
#include "app/registry/Singleton.h"
#include "config/ConfigManager.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "engine/device/Device.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/audio/PlaySongPreviewManager.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/home/shell/MergeSceneUI_3.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/stack/SSSceneManager.h"
#include "ui/navigation/tutorials/hints/OnboardingManager.h"
#include "ui/navigation/tutorials/steps/TutorialStepSystem.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace app {

using navigation::MergeSceneType;
using navigation::SceneManager;

void TypeDataOnly::Describe(TypeBuilder<TypeDataOnly>& t) { t.Field<&TypeDataOnly::type>(); }
void ANavigateData::Describe(TypeBuilder<ANavigateData>& t) { t.Field<&ANavigateData::path>(); }
// The key is "songID" here but "songId" in the preview's record. Both are read with exactNames, so
// the spelling of these members is part of the JSON format.
void APlaySongData::Describe(TypeBuilder<APlaySongData>& t) { t.Field<&APlaySongData::songID>(); }
void APlaySongPreviewData::Describe(TypeBuilder<APlaySongPreviewData>& t) { t.Field<&APlaySongPreviewData::songId>(); }
void AOpenUrlData::Describe(TypeBuilder<AOpenUrlData>& t) { t.Field<&AOpenUrlData::url>(); }

// Wraps both callbacks so that they share one flag, and the first to be called wins. What they
// need later, the flag, the callback and the finished log line, is copied into them, and their
// owner is static, so an answer can still arrive after the action itself is gone.
void ActionCore::Run(Callback<> onSuccess, Callback<> onFail) {
    static Tracked owner;
    const auto hasEnded = std::make_shared<bool>(false);
    const auto once = [&](Callback<> callback, std::string line) {
        return Callback<>(&owner, [hasEnded, callback, line] {
            // The flag is set before the callback runs, so a callback that leads back here finds
            // the run already ended.
            if (std::exchange(*hasEnded, true)) return;
            Guarded(callback);
            ActionSystemLogs::Log(line);
        });
    };
    const auto failed = once(std::move(onFail), "Run failed action ID" + id);
    ActionSystemLogs::LogRunAction(this);
    try {
        Execute(once(std::move(onSuccess), "Run success action ID" + id), failed);
    } catch (const std::exception& failure) {
        Log::Error(Format("[AS] error running action {0} \n E:{1}", name, failure.what()));
        // Does nothing when Execute had already answered before it threw; a success stays a
        // success.
        failed();
        ActionSystemLogs::Log("Run failed action ID" + id);
    }
}

// ---- to a place at home

namespace {

// Clears the way before a change of scene: views of the three layers, popups, and a tutorial in
// progress.
void CloseAllViews() {
    using enum navigation::TypeView;
    for (const auto layer : {SCREEN, POPUP, OVERLAY}) navigation::SV_Root::Instance()->CloseAllView(layer);
    SceneManager::Instance()->CloseAllPopup();
    navigation::TutorialStepSystem::End();
}

// Carries navigations over the change of scenes.
class ActionNavigator : public MonoSingleton<ActionNavigator> {
public:
    using Home = Ref<home::MergeSceneUI_3>;

    // Opens the home, follows the path, and only then answers the caller. An exception on the way
    // leaves hasArrived false and so ends in onFail. Onboarding is held back meanwhile and allowed
    // again before the callback runs.
    Task<> Go(navigation::NavigateData way) {
        ++underWay;
        ANavigate::isNavigating = true;
        navigation::OnboardingManager::SetCanShowOnboarding(false);
        bool hasArrived = false;
        try {
            const auto shell = co_await OpenHome();
            if (!shell) Log::Info("null MUI3 ");
            hasArrived = shell && co_await Follow(shell, way);
        } catch (const Cancelled&) {
            co_return;
        } catch (const std::exception& failure) {
            Log::Error(Format("[AS] error running action ANavigate \n E:{0}", failure.what()));
        }
        navigation::OnboardingManager::SetCanShowOnboarding(true);
        hasArrived ? way.onSuccess() : way.onFail();
        // Navigations can overlap, so the flag falls only with the last of them. If a second
        // starts one second after the first has ended, the first counts underWay from 2 to 1 and
        // leaves isNavigating set.
        co_await RealSeconds(2, LifeToken());
        if (--underWay == 0) ANavigate::isNavigating = false;
    }

    static void Describe(TypeBuilder<ActionNavigator>& t) { t.Base<Component>(); }

private:
    // None when it cannot be shown.
    Task<Home> OpenHome() {
        constexpr auto scene = navigation::Scenes::MergeSceneUI_3;
        CloseAllViews();
        const auto scenes = SceneManager::Instance();
        const Ref<navigation::SSSceneManager> stack = *navigation::SSSceneManager::m_Instance;
        if (!stack) co_return nullptr;
        const bool isCurrent = scenes->CurrentScene == scene;
        // A home that is current and loaded is used at once. One that is current but still loading
        // is not opened again, only waited for.
        if (isCurrent)
            if (auto shell = stack->GetLoadedSceneController<home::MergeSceneUI_3>(GetName(scene))) co_return shell;

        // Somebody else may be opening it too, and then only the message tells.
        const TaskSource<Home> opened;
        const MessageBus::MessageHandler pendingAction(
            this, [opened](const Message& message) { opened.Complete(message.data.Get<Home>()); });
        // Subscribed before OpenScene, so that the message cannot slip by while the scene is being
        // opened.
        MessageBus::Subscribe(MessageBusType::OnMergeSceneOpened, pendingAction);
        if (isCurrent) {
            Log::Info("merge scene is loading wait for open event");
        } else {
            scenes->OpenScene(scene, MergeSceneType::HOME, false, false,
                              {this, [opened](const Ref<navigation::SSController>& screen) {
                                   opened.Complete(screen.As<home::MergeSceneUI_3>());
                               }});
        }
        const auto answer = opened.AsTask();
        // Gives up when a home that was loading is left again. This holds only for isCurrent: when
        // coming from another scene, CurrentScene may still differ at first, and the wait would
        // end before the home had a chance to open.
        co_await Until([=] { return answer.Done() || (isCurrent && scenes->CurrentScene != scene); }, LifeToken());
        MessageBus::Unsubscribe(MessageBusType::OnMergeSceneOpened, pendingAction);
        co_return answer.Done() ? answer.Result() : nullptr;
    }

    // A home that is left before it has answered never will.
    Task<bool> Follow(Home shell, navigation::NavigateData way) {
        const TaskSource<bool> arrived;
        // Replaces the callbacks in this copy of way only. Go keeps the caller's own and calls
        // them once the outcome is known.
        way.onSuccess = {this, [arrived] { arrived.Complete(true); }};
        way.onFail = {this, [arrived] { arrived.Complete(false); }};
        const auto going = shell->Navigate(way);
        const auto answer = arrived.AsTask();
        const auto isOver = [=] {
            // Besides an answer, a failed task, a destroyed shell or another scene ends the wait;
            // without an answer the result is then false.
            return answer.Done() || going.Failed() || !shell ||
                   SceneManager::Instance()->CurrentScene != navigation::Scenes::MergeSceneUI_3;
        };
        if (!isOver()) co_await Until(isOver, LifeToken());
        co_return answer.Done() && answer.Result();
    }

    int underWay = 0;
};

}  // namespace

// Splits the path once and keeps the result: "DISCOVERY/ALBUM/3" sets startScene to DISCOVERY and
// leaves "ALBUM", "3" in paths. Tab names must match exactly, and with no match startScene keeps
// its initial value. The first call counts even without a param, so InitData has to come before
// it.
bool ANavigate::CheckParam() {
    using enum MergeSceneType;
    if (!std::exchange(hasParse, true) && Param()) {
        paths = Split(Param()->path, '/');
        for (const auto tab : {HOME, QUEST, ONLINE, DISCOVERY})
            if (paths.front() == ToText(tab)) startScene = tab;
        paths.erase(paths.begin());
    }
    return startScene != NONE;
}

void ANavigate::Execute(Callback<> onSuccess, Callback<> onFail) {
    if (!CheckParam()) {
        Log::Info("invalid param ");
        return onFail();
    }
    // paths is copied, not moved, because Description and a further Run read it again.
    ActionNavigator::Instance()->Go({startScene, paths, std::move(onSuccess), std::move(onFail)});
}

// Names the place in short form: "DISCOVERY/ALBUM/3" gives "discover.album_single",
// "DISCOVERY/ALBUM" gives "discover.album_all", and "DISCOVERY" with any other second part gives
// just "discover".
std::string ANavigate::Description() {
    CheckParam();
    switch (startScene) {
        case MergeSceneType::ONLINE:
            return paths.empty() ? "battle" : "battle.cm";
        case MergeSceneType::HOME:
            return paths.empty() ? "home" : "home.song";
        case MergeSceneType::QUEST:
            return "mission";
        case MergeSceneType::DISCOVERY:
            if (paths.empty() || (paths[0] != "ALBUM" && paths[0] != "GENRE" && paths[0] != "ARTIST"))
                return "discover";
            return "discover." + Lower(paths[0]) + (paths.size() > 1 ? "_single" : "_all");
        default:
            return "";
    }
}

// ---- songs

namespace {

Shared<songs::ConfigSongDataItem> SongById(const std::string& id) {
    const auto& catalogue = config::ConfigManager::Instance()->configSongData();
    return catalogue ? catalogue->GetSongDataItemById(id) : nullptr;
}

// An empty id finds nothing and is not looked up at all.
Shared<songs::ConfigSongDataItem> SongByContentId(const std::string& id) {
    const auto& catalogue = config::ConfigManager::Instance()->configSongData();
    return catalogue && !id.empty() ? catalogue->GetSongDataItemById(0, id) : nullptr;
}

// The lookups give null both for an unknown id and for a catalogue that is not there; this tells
// the two apart in the log.
void ReportMissingSong(const std::string& id) {
    const bool hasSongs = static_cast<bool>(config::ConfigManager::Instance()->configSongData());
    Log::Error(hasSongs ? "[AS] not found song with id:" + id : "[AS] null config songdata");
}

}  // namespace

bool APlaySong::IsParamValid() const { return Param() && SongById(Param()->songID); }

void APlaySong::Execute(Callback<> onSuccess, Callback<> onFail) {
    if (!Param()) return onFail();
    const auto song = SongById(Param()->songID);
    if (!song) {
        ReportMissingSong(Param()->songID);
        return onFail();
    }
    const auto session = player::GlobalService::Instance();
    const auto scenes = SceneManager::Instance();
    // Tested before the click is logged and the views are closed, so a refused action leaves a
    // running song undisturbed.
    if (!session || !scenes || scenes->CurrentScene == navigation::Scenes::GamePlay ||
        scenes->CurrentScene == navigation::Scenes::GamePlayOnline)
        return onFail();

    analytics::AnalyticsHelper::LogSongClick(song, "normal");
    CloseAllViews();
    const auto theme =
        IsBlank(song->ActionPhase) ? Singleton::GameConfigManager()->GameInfo()->DefaultTheme() : song->ActionPhase;
    // The session has to know song, theme, mode and placement before the scene that plays them is
    // opened.
    session->SetSongToPlay(song, theme, player::GAME_PLAY_MODE::NORMAL, placement, "");
    scenes->OpenScene(navigation::Scenes::GamePlay);
    // Success means that the scene was asked for, not that the song has begun.
    onSuccess();
}

void APlaySongAndUnlock::Execute(Callback<> onSuccess, Callback<> onFail) {
    // The base class may refuse to start the song, and the unlocking below still goes ahead. The
    // caller has had its answer by then, so onSuccess must not count on the song being unlocked
    // yet.
    APlaySong::Execute(std::move(onSuccess), std::move(onFail));
    const auto profile = player::PlayerDataService::Instance();
    if (!profile) return;
    if (IsParamValid())
        profile->GetPlayerData()->SetUnlockMethod(SongById(Param()->songID), player::UNLOCK_METHOD::ACTION_REWARD_SONG,
                                                  "");
    profile->ForceSave(true);
}

bool APlaySongPreview::IsParamValid() const { return Param() && SongByContentId(Param()->songId); }

void APlaySongPreview::Execute(Callback<>, Callback<> onFail) {
    if (!Param()) return onFail();
    auto song = SongByContentId(Param()->songId);
    // Falls back to the catalogue's own id, so a song can be previewed here even when IsParamValid
    // says no.
    if (!song) song = SongById(Param()->songId);
    if (song)
        songs::PlaySongPreviewManager::Instance()->PlayPreview(song);
    else
        ReportMissingSong(Param()->songId);
    onFail();
}

// ---- out of the game

void AOpenURL::Execute(Callback<> onSuccess, Callback<> onFail) {
    if (!Param() || Param()->url.empty()) return onFail();
    const auto address = Lower(Param()->url);
    const bool isPage =
        address.starts_with("http://") || address.starts_with("https://") || address.starts_with("market://");
    if (!isPage) Log::Error("[AS] not a page of the web or the store: " + Param()->url);
    isPage&& OpenAddress(Param()->url) ? onSuccess() : onFail();
}

std::string AOpenStore::STORE_URL() { return "market://details?id=" + Device().appId; }

void AOpenStore::Execute(Callback<> onSuccess, Callback<> onFail) { OpenAddress(STORE_URL()) ? onSuccess() : onFail(); }

}  // namespace app
