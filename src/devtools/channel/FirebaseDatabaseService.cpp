/*
 * Joins a listed device to its node of the realtime database and turns the words that arrive there
 * into calls of GMTool. Admission comes first: remote config and the device id are awaited, the
 * list is checked, a sign-in follows, and then the component listens to its node. A changed
 * command goes through OnChildChange to Run and is cleared for the next word. Beside this, log
 * entries are gathered as they occur, and a word of their own sends them to storage.
 */
#include "devtools/channel/FirebaseDatabaseService.h"

#include "app/sdk/ICorPassport.h"
#include "config/ConfigManager.h"
#include "config/FireBaseConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "devtools/GMTool.h"
#include "devtools/channel/FirebaseStorageService.h"
#include "engine/base/Text.h"
#include "engine/device/RealtimeData.h"
#include "events/news/IngamePopupSystem.h"
#include "ui/navigation/stack/DarezUzadidedaSceneManager.h"

namespace devtools {

namespace {

Routine AdmitWhenReady() {
    using Channel = FirebaseDatabaseService;
    // The loop below asks again every half second of real time. Without this manager there is no
    // wait, and the list alone decides.
    const auto remote = config::FireBaseConfigManager::Instance();
    while (remote && (!remote->fetchCompleteOK || Channel::myDeviceId().empty())) co_await RealSeconds(0.5);
    // The list is checked before Instance(), because that call makes the component.
    if (Channel::isInWhiteList()) Channel::Instance()->Initialize();
}

const char* NameOfKind(LogKind kind) {
    // Indexed by the number of the kind, so the order here has to follow LogKind.
    return std::array{"Error", "Assert", "Warning", "Log", "Exception"}[static_cast<int>(kind)];
}

}  // namespace

REGISTER_COMPONENT(FirebaseDatabaseService);

void FirebaseDatabaseService::Describe(TypeBuilder<FirebaseDatabaseService>& t) { t.Base<Component>(); }

std::string FirebaseDatabaseService::myDeviceId() {
    const auto passport = app::CorSDK::GetService<app::ICorPassport>();
    return passport ? passport->COR_DEVICE_ID() : "";
}

// An empty id does not count as listed, even if the list has an empty entry.
bool FirebaseDatabaseService::isInWhiteList() {
    const auto holder = config::ConfigManager::Instance();
    const auto id = myDeviceId();
    return holder && holder->configsFrb && !id.empty() &&
           std::ranges::count(holder->configsFrb->remoteLogviewerWhiteList, id) > 0;
}

// The shared runner carries the wait, since this component does not exist yet.
void FirebaseDatabaseService::StartWhenReady() { SharedRunner().RunRoutine(AdmitWhenReady()); }

Task<> FirebaseDatabaseService::Initialize() {
    if (*isInit || !isInWhiteList()) co_return;
    Scenes::KeepAcrossScenes(Object());
    if (!co_await RealtimeData::Current().SignInAnonymously().With(LifeToken())) co_return;

    remoteLogviewerMyRef = REMOTE_LOGVIEWER_USERS + ("/" + myDeviceId());
    // When the component was first enabled it had no node and took up just the log; this call adds
    // the node. AddOnce keeps the log handler from being added twice.
    OnEnable();
    ResetCommand();  // only a child that exists can change, and a word of an earlier run must not act
    isInit = true;

    FirebaseStorageService::Initialize();
    const auto stack = Scenes::FindFirst<navigation::DarezUzadidedaSceneManager>();
    // The words of the table need a GMTool instance, so the panel is called in while there is
    // none, and stays out of sight.
    if (stack && !GMTool::Instance()) stack->ShowGM(false);
}

void FirebaseDatabaseService::OnEnable() {
    Log::OnEntry.AddOnce(this, &FirebaseDatabaseService::HandleLog);
    if (const auto& node = *remoteLogviewerMyRef; !node.empty())
        RealtimeData::Current().ChildChanged(node).AddOnce(this, &FirebaseDatabaseService::OnChildChange);
}

void FirebaseDatabaseService::OnDisable() {
    Log::OnEntry.Remove(this, &FirebaseDatabaseService::HandleLog);
    if (const auto& node = *remoteLogviewerMyRef; !node.empty())
        RealtimeData::Current().ChildChanged(node).Remove(this, &FirebaseDatabaseService::OnChildChange);
}

void FirebaseDatabaseService::OnChildChange(const std::string& key, const std::string& value) {
    // The write of ResetCommand comes back as a change to an empty value; acting on it would reset
    // again without end.
    if (key != COMMAND || value.empty()) return;
    // Guarded keeps a failing operation from skipping the reset. Without the reset, writing the
    // same word again would be no change and would not act.
    Guarded([&] { Run(value); });
    ResetCommand();
}

void FirebaseDatabaseService::Run(std::string_view word) {
    using G = GMTool;
    static constexpr std::pair<std::string_view, void (G::*)()> operations[] = {
        {COIN, &G::GM_Coin},
        {DIAMOND, &G::GM_Diamond},
        {EXP, &G::GM_Exp},
        {MAX_LEVEL, &G::GM_MaxLevel},
        {FPS, &G::GM_ToggleFPS},
        {CLEAR_DATA, &G::GM_ClearAllData},
        {OPEN_SEARCH, &G::GM_OffSearch},
        {GAMEPLAY, &G::GM_ShowGameplaySupport},
        {RANK_SERVER, &G::GM_ToggleRankServer},
        {CHECK_INITED_ADS, &G::GM_CheckAdsNetwork},
        {SHOW_GM, &G::GM_ToggleShowGMOnStart},
        {BATTLE_MODE_LIVE, &G::GM_ToggleBattleModeServer},
        {PRINT_COR_ID, &G::GM_PrintCORID},
        {SHOW_IRS, &G::ShowLogIrons},
        {SHOW_LOADING_TIME, &G::ShowLogLoadingTime},
        {LOG_VIEWER, &G::ShowReporter},
        {SAVE_LOG, &G::SaveLog},
        {CONFIG_TAG_HASH, &G::OnShowConfigTagHashButtonClick},
        {AB_TEST, &G::OnGM_AB_Click},
        {GAME_URL, &G::OnGM_URL_Click},
        {OPEN_PO_TOOL, &G::OnPOToolClicked},
        {CHINA, &G::GM_ToggleChinaConfig},
        {LYK_STAGING, &G::GM_ChangeLykServer},
        {NINTY_NINE_ALL_BOOST, &G::CheatBoost},
        {COMPLETE_QUESTS, &G::CheatQuest},
        {CHEAT_FIRST_DATE, &G::CheatFirstDate},
        {CLEAR_TOUR_DATA, &G::ClearTourdata},
    };
    // This word and the next are not operations of GMTool, so they work without its instance.
    if (word == GET_LOGS) return WriteRemoteLogs();
    if (word == INGAME_POPUP) {
        if (const auto news = events::IngamePopupSystem::Instance()) news->TestShow("");
        return;
    }
    // The whole word must match, case included: "c" finds its entry, while "C" or "coin 1" finds
    // none and does nothing.
    for (const auto& [known, operation] : operations)
        if (known == word && GMTool::Instance()) std::invoke(operation, *GMTool::Instance().Get());
}

void FirebaseDatabaseService::ResetCommand() {
    if (const auto& node = *remoteLogviewerMyRef; !node.empty()) RealtimeData::Current().Set(node, COMMAND, "");
}

// The message itself stays on the device.
void FirebaseDatabaseService::HandleLog(const LogEntry& entry) {
    // The list is asked at each entry, so a device that is dropped from it stops gathering at
    // once.
    if (entry.kind == LogKind::Warning || !isInWhiteList()) return;
    auto& entries = *logs;
    // At 100 entries the oldest goes before the new one is added, so the count stays at 100.
    if (entries.size() > 99) entries.pop_front();
    entries.push_back(NameOfKind(entry.kind) + (" - " + entry.stack.Text()));
}

void FirebaseDatabaseService::WriteRemoteLogs() {
    const std::vector<std::string> entries((*logs).begin(), (*logs).end());
    // The device id names the file, so a new upload from the same device goes to the same path. No
    // callback is given; the outcome shows up in the device's own log.
    FirebaseStorageService::UploadRemoteLogs(myDeviceId(), FirebaseStorageService::Compress(Join(entries, "\n\n")));
}

}  // namespace devtools
