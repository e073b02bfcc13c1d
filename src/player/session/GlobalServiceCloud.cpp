// The profile in the cloud: login, uploads, and what happens when the two copies differ.
#include "ads/promotion/CrossPromotionsManager.h"
#include "analytics/AnalyticsHelper.h"
#include "app/Async.h"
#include "app/MessageBus.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/JsonSaveSystemForAdRewardSong.h"
#include "config/device/GeoLocationManager.h"
#include "config/device/SystemHelper.h"
#include "config/device/TimeManager.h"
#include "config/remote/CorGlobalConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/GameConfigModel.h"
#include "engine/base/Guard.h"
#include "engine/base/Time.h"
#include "engine/data/Localization.h"
#include "engine/data/Record.h"
#include "engine/data/Settings.h"
#include "engine/data/WebRoutes.h"
#include "engine/device/Device.h"
#include "player/cloud/HttpCloudFunctions.h"
#include "player/profile/PlayerDataService.h"
#include "player/quests/DailyQuestService.h"
#include "player/quests/QuestManager.h"
#include "player/session/CloudConflict.h"
#include "player/session/GlobalService.h"
#include "player/session/LogActionService.h"
#include "social/account/SignInWithAppleHelper.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/MessagePopup.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace player {

using app::MessageBus;
using app::MessageBusType;
using config::GameConst;
using config::SystemHelper;

namespace {

using CloudReply = std::optional<CloudLoginResult>;

// What result_code may say. FinishLogin compares the two copies only for ToBeCompared; an upload
// that gets this code leaves the profile as it is.
enum CloudCode { Accepted = 1, ToBeCompared = 2, ServerReset = 100 };
constexpr auto LoginTimeoutId = "GC_ASYNC_PARSE_LOGIN_TIMEOUT";

// Until the remote configuration is there, the default written in CorGlobalConfig applies.
float LoginTimeout() {
    const auto& global = config::ConfigManager::Instance()->configsFrb->globalConfig;
    return global ? global->timeoutLogin : config::CorGlobalConfig().timeoutLogin;
}

// `callback` gets none for an answer that cannot be read; when none has arrived it is called only if `tellsFailure`.
Task<> SendProfile(std::string function, Callback<CloudReply> callback, bool tellsFailure, CancelToken life) {
    const auto log = LogActionService::Instance();
    const auto profile = WriteRecord(*PlayerDataService::Instance()->GetPlayerData());
    // Must come before GetLogAction is written out below, so that what it adds to the log travels
    // with this request.
    log->LogAllActionForCor();
    const auto parameters = Json::Object({{"user_data_raw", profile},
                                          {"log_action_2_raw", WriteRecord(log->GetLogAction())},
                                          {"quest", "{}"},
                                          {"achivement", "{}"},
                                          {"inbox", "{}"}});
    const auto answer = co_await CloudFunctions::Current().Call(function, parameters).With(life);
    if (answer.error.empty() && answer.result.IsObject())
        callback(ReadRecord<CloudLoginResult>(answer.result));
    else if (answer.error.empty() || tellsFailure)
        callback({});
}

// Callers dereference reply->data only after this test. A positive code without a profile counts
// as a failure, as does a profile with a code of zero or less.
bool HasProfile(const CloudReply& reply) { return reply && reply->result_code > 0 && reply->data; }

// Takes over only the fields named here; the rest of the local profile stays. Level is kept at 1
// or more, and experience and ruby at 0 or more, so a server level of 0 becomes 1. Coins are taken
// as they come.
void ApplyServerReset(const PlayerDataModel& server) {
    auto& profile = *PlayerDataService::Instance()->GetPlayerData();
    profile.index_update = server.index_update;
    profile.level = std::max(server.level, 1);
    profile.exp_next_level = std::max(server.exp_next_level, 0);
    profile.SetRuby(std::max(server.ruby, 0));
    profile.coin = server.coin;
    profile.song_buy = server.song_buy;
    profile.songpack_buy = server.songpack_buy;
    PlayerDataService::Instance()->ForceSaveButNotNeedSync();
    MessageBus::Announce({MessageBusType::UserDataChanged});
}

// Takes only the revision number and no content. FinishLogin later compares this number with the
// cloud's to recognise an upload of this device.
void TakeRevision(const PlayerDataModel& server) {
    PlayerDataService::Instance()->GetPlayerData()->index_update = server.index_update;
    PlayerDataService::Instance()->ForceSaveButNotNeedSync();
}

// `local` has to be the profile that PlayerDataService holds, because the save below writes that
// one. The id is set first, since the last line passes on what the profile then contains.
void TakeDeviceIdAndRevision(PlayerDataModel& local, const PlayerDataModel& server) {
    local.SetDeviceId(server.device_id);
    local.index_update = server.index_update;
    PlayerDataService::Instance()->ForceSaveButNotNeedSync();
    SystemHelper::SetNewDeviceId(local.device_id);
}

void AskWhichCopy(GlobalService& session, const Shared<PlayerDataModel>& cloud, const Callback<bool>& callback) {
    using social::SignInWithAppleHelper;
    const auto local = PlayerDataService::Instance()->GetPlayerData();
    // The cloud copy belongs to this player if the Facebook ids agree or if it is linked to the
    // Apple account in use here.
    const bool isOwn = local->facebook_id == cloud->facebook_id ||
                       cloud->CheckLinkAccount(SignInWithAppleHelper::ACCOUNT_TYPE, SignInWithAppleHelper::UserId());
    // No question is asked about another account's copy: the login reports success, both copies
    // stay untouched and PlayerDataSyncFinished is not announced.
    if (!isOwn) return callback(true);
    // While this is open SyncLocalData sends nothing, so the local copy cannot go up before the
    // player has chosen. The popup's answer closes it again before the choice is carried out.
    CloudConflict::SetOpen(true);
    const ConflictDataHandle handle{cloud, {&session, [&session, cloud, local, callback](bool isUsingServer) {
                                                CloudConflict::SetOpen(false);
                                                session.ProgressConflictData(cloud, local, isUsingServer, callback);
                                            }}};
    MessageBus::Announce({MessageBusType::ProfileSettingClose});
    navigation::SV_Root::Instance()->LoadPopup(navigation::PopupID::NewConflictDataPopup, handle, true, 0);
    (*GlobalService::OnConflictDataWhenLogin)();
}

// Ends a login whose reply has passed HasProfile. Either the player is asked, and
// ProgressConflictData does the rest, or the outcome is settled here and the callback is told at
// once.
void FinishLogin(GlobalService& session, const CloudLoginResult& result, const Callback<bool>& callback) {
    const auto service = PlayerDataService::Instance();
    auto& local = *service->GetPlayerData();
    auto& cloud = *result.data;
    // This device's last upload has arrived, and its answer has not.
    const bool isOwnUpload =
        int64_t(cloud.index_update) - 1 == local.index_update && cloud.device_sync_name == local.device_sync_name;
    // Example: the cloud has revision 8, this device 7, and device_sync_name is the same on both.
    // The cloud then holds this device's own upload, so nothing is asked even if coins differ by
    // now. With cloud revision 9 the question would come.
    if (result.result_code == ToBeCompared && !session.isDataSame(local, cloud) && !isOwnUpload)
        return AskWhichCopy(session, result.data, callback);

    CloudConflict::SetOpen(false);
    if (result.result_code == ServerReset) {
        service->ResetPlayerData(result);
        SystemHelper::SetNewDeviceId(local.device_id);
    } else {
        // A cloud profile without a device id changes neither the local id nor the local revision.
        if (!cloud.device_id.empty()) TakeDeviceIdAndRevision(local, cloud);
        if (result.is_new) session.ProcessNewUser();
    }
    // The caller hears the result before the listeners of PlayerDataSyncFinished do;
    // ProgressConflictData keeps the same order.
    callback(true);
    MessageBus::Announce({MessageBusType::PlayerDataSyncFinished});
    if (!result.is_new) session.AddOldUserForDoubleExp();
}

}  // namespace

Static<Callback<>> GlobalService::OnConflictDataWhenLogin;

void GlobalService::Initial() {
    // Only the first call does anything. The flag also lets AutoSyncTime start asking for the
    // time.
    if (std::exchange(isInitial, true)) return;
    crossPM = ads::CrossPromotionsManager::Instance();
    crossPM->Init(ads::CrossPromotionsManager::GetAllData());
    config::JsonSaveSystemForAdRewardSong();
    // Has to precede the first cloud call, since each call goes to whatever
    // CloudFunctions::Current() is at that moment.
    if (WebRoutes::Current().HasServers()) CloudFunctions::Use(std::make_shared<HttpCloudFunctions>());
    DailyQuestService::Instance()->Init();
    QuestManager::Instance();  // which listens for the login from now on
    Guarded([] { PlayerDataService::Instance()->RecallTutorial(); });
    // Read after RecallTutorial, so that the cached answer includes what was recalled.
    cacheIsTutorialDone = PlayerDataService::Instance()->isTutorialDone();

    constexpr auto key = GameConst::USER_FIRST_SESSION_TIME_OF_DAY;
    const auto now = config::TimeManager::Instance()->GameTime();
    const auto first = DateTime::Parse(Settings::GetText(key));
    // Keeps the first start of each game day: after one at 9:00, a start at 18:00 changes nothing,
    // and one on the next day writes its own time. A text that is missing or cannot be read is
    // replaced too.
    if (!first || first->Date() < now.Date()) Settings::SetText(key, ToText(now));
}

// ---- uploads

void GlobalService::ReadyForSync(bool) { isReadySync = true; }

// Uploads wait for ReadyForSync and for the end of an open conflict. UploadDataToParse itself
// checks neither.
void GlobalService::SyncLocalData() {
    if (isReadySync && !CloudConflict::IsOpen()) UploadDataToParse();
}

void GlobalService::SyncNewDataToServer(Callback<CloudReply> callback) {
    SendProfile("UpdateUserData", std::move(callback), true, LifeToken());
}

void GlobalService::UploadDataToParse() {
    SyncNewDataToServer({this, [this](const CloudReply& reply) {
                             // The time is taken even if the reply carries no usable profile.
                             // Moving lastAutoSyncTime spares a separate request for it.
                             if (reply && reply->server_time > 0) {
                                 SaveCurrentTimeServer(reply->server_time);
                                 lastAutoSyncTime = Time::Real();
                             }
                             if (!HasProfile(reply)) return;
                             // The log is emptied only once a reply with a profile is here, so
                             // after a failed upload its entries are still there for the next one.
                             LogActionService::Instance()->ResetLogModel();
                             if (reply->result_code == Accepted) TakeRevision(*reply->data);
                             if (reply->result_code == ServerReset) ApplyServerReset(*reply->data);
                         }});
}

// ---- login

void GlobalService::LoginParseWithFacebook(Callback<CloudReply> callback) {
    auto& profile = *PlayerDataService::Instance()->GetPlayerData();
    // Filled in before SendProfile writes the profile out, so that the login already carries the
    // country.
    if (profile.country.empty()) profile.SetCountry(config::GeoLocationManager::Instance()->CountryCode().country);
    // With false, a request that fails never reaches the callback. A caller that must hear of it
    // needs a timer of its own.
    SendProfile("Login", std::move(callback), false, LifeToken());
}

void GlobalService::ProcessLoginAsFacebookUser(Callback<bool> callback, bool needTimeout) {
    if (!Device().IsOnline() && callback) return callback(false);
    // Shared by the two lambdas below, which run after this function has returned. It lets only
    // one of them answer the caller.
    const auto hasTimedOut = std::make_shared<bool>(false);
    const auto giveUp = [hasTimedOut, callback] {
        *hasTimedOut = true;
        // Giving up undoes the link to Facebook, whereas a reply without a profile only reports
        // false.
        PlayerDataService::Instance()->UnlinkFacebook();
        MessageBus::Announce({MessageBusType::LoginParseFailed});
        callback(false);
    };
    const auto onReply = [this, hasTimedOut, callback](const CloudReply& reply) {
        // A reply that comes after the timeout is dropped whole, because the caller has already
        // been told false.
        if (*hasTimedOut) return;
        LoadingScreen(false);
        // Without this the timer would still fire after a good reply, unlink the account and call
        // the callback a second time.
        app::Async::Kill(LoginTimeoutId);
        if (!HasProfile(reply)) return callback(false);
        SaveCurrentTimeServer(reply->server_time);
        LogActionService::Instance()->ResetLogModel();
        FinishLogin(*this, *reply, callback);
    };
    // Started before the request. As LoginParseWithFacebook is silent about failed requests, this
    // timer is what ends such a login; with needTimeout false, nothing does.
    if (needTimeout) app::Async::Call({this, giveUp}, LoginTimeout(), LoginTimeoutId);
    LoginParseWithFacebook({this, onReply});
}

// The simpler login: no timer, no comparison and no question to the player. Apart from a
// ServerReset, only the revision is taken from the cloud, and only if it is above 0.
void GlobalService::LoginAsQuest(Callback<bool> callback) {
    const auto onReply = [this, callback](const CloudReply& reply) {
        if (!HasProfile(reply)) return callback(false);
        SaveCurrentTimeServer(reply->server_time);
        if (reply->result_code == ServerReset)
            ApplyServerReset(*reply->data);
        else if (reply->data->index_update > 0)
            TakeRevision(*reply->data);
        LogActionService::Instance()->ResetLogModel();
        callback(true);
    };
    LoginParseWithFacebook({this, onReply});
    // Raises the local revision by one whether or not a reply ever comes; a revision taken from a
    // later reply replaces it.
    ++PlayerDataService::Instance()->GetPlayerData()->index_update;
    PlayerDataService::Instance()->ForceSaveButNotNeedSync();
}

// Carries out the player's choice between the copies. If the local one is kept, `datalocal` must
// be the profile in use, as it is both changed and uploaded.
void GlobalService::ProgressConflictData(const Shared<PlayerDataModel>& dataServer,
                                         const Shared<PlayerDataModel>& datalocal, bool isUsingServer,
                                         Callback<bool> callback) {
    if (isUsingServer) {
        const auto deviceId = datalocal->device_id;  // `datalocal` may be the very reference that is replaced
        PlayerDataService::Instance()->SetDataFromServer(dataServer);
        // The device keeps its own id even though the profile is now the cloud's.
        SystemHelper::SetNewDeviceId(deviceId);
        PlayerDataService::Instance()->ForceSaveButNotNeedSync();
        callback(true);
        AddOldUserForDoubleExp();
    } else {
        // The local copy takes the cloud's revision before it is uploaded, so that it goes up
        // numbered as the successor of the copy it replaces.
        TakeDeviceIdAndRevision(*datalocal, *dataServer);
        callback(true);
        UploadDataToParse();
    }
    MessageBus::Announce({MessageBusType::PlayerDataSyncFinished});
}

bool GlobalService::isDataSame(PlayerDataModel& local, PlayerDataModel& server) const {
    // Only these three totals decide. Copies that differ in level or bought songs alone count as
    // the same; 50 ruby against 60 makes them different.
    return local.coin == server.coin && local.ruby == server.ruby && local.GetTotalCrown() == server.GetTotalCrown();
}

// ---- what follows a login

void GlobalService::ProcessNewUser() {
    MessageBus::Announce({MessageBusType::LogedinFBIsNew});
    LogActionService::Instance()->logRubyReceive(config::ConfigManager::Instance()->configs->REWARD_FIRST_TIME_LOGIN,
                                                 RubyReceiveType::From_Login_Facebook);
    Settings::SetInt(GameConst::PREF_IS_OLD_USER, 0);
}

void GlobalService::AddOldUserForDoubleExp() {
    // FinishLogin comes here at each login of a known account, but the flag lets this step happen
    // just once.
    if (Settings::GetInt(GameConst::DOUBLE_EXP_MAR1) == 0) {
        PlayerDataService::Instance()->UpdateStateDailyRewardAds(false);
        Settings::SetInt(GameConst::DOUBLE_EXP_MAR1, 1);
    }
    if (!Settings::GetText(GameConst::CACHE_DOUBLE_EXP_MAR1).empty())
        Settings::SetText(GameConst::CACHE_DOUBLE_EXP_MAR1, "");
    Settings::Flush();
}

void GlobalService::LoadingScreen(bool isActive) {
    // The loading screen gets the same limit as the login timer; hiding it needs none.
    navigation::SceneManager::Instance()->SetLoadingVisible(isActive, isActive ? LoginTimeout() : 0);
}

void GlobalService::ShowPopupLoginParseFail(std::string message) {
    using navigation::MessagePopup;
    analytics::AnalyticsHelper::LogFBLoginFailed();
    LoadingScreen(false);
    navigation::SceneManager::Instance()->OpenPopup(
        navigation::Scenes::MessagePopup, MessagePopup::MessagePopupData{.type = navigation::MessagePopupType::Ok,
                                                                         .title = Localization::Get("325"),
                                                                         .content = std::move(message)});
}

}  // namespace player
