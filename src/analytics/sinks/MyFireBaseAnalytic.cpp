/*
 * Sends events and user properties to the analytics service and keeps a copy of the events in a
 * local table. Both reach the component through liveSink. OnStart begins the availability check
 * and a routine that waits for it; DoInit then sets the sink ready and runs the queue. Until then
 * events are stored but not sent, while properties wait in the queue as actions.
 */
#include "analytics/MyFireBaseAnalytic.h"

#include "ads/AdHelper.h"
#include "analytics/diagnostics/SDKLogger.h"
#include "analytics/store/SQLiteTableEvent.h"
#include "config/GameConst.h"
#include "engine/base/DateTime.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/data/Settings.h"
#include "engine/device/Analytics.h"
#include "engine/device/Attribution.h"
#include "player/profile/PlayerDataService.h"
#include "social/notifications/FirebaseMessageService.h"

namespace analytics {

// clang-format off
Static<std::set<std::string>> MyFireBaseAnalytic::Whitelist{std::set<std::string>{
    "first_open", "user_engagement", "ad_impression", "ad_impression_cor", "videoads_show_ready", "videoads_show",
    "videoads_finish", "videoads_show_notready", "videoads_click", "videoads_show_failed", "After Splash Screen",
    "Loading Start", "Loading End", "New User", "Game Start", "FN After Splash Screen", "FN Loading Start",
    "FN Loading End", "FN New User", "FN Game Start", "FN Start Onboarding", "FN End Onboarding",
    "FN Tutorial Play Click", "FN Tutorial Start", "FN Tutorial_tap_successfully", "FN Song End Tutorial",
    "FN_next_song_after_tutorial", "song_fail", "song_revive_impression", "song_revive_impression_free", "song_click",
    "song_card_click", "song_ap", "song_start", "song_result", "me_start", "me_result", "song_revive", "song_unlock",
    "song_end", "song_endless_mode", "song_fail_option_click", "song_preview", "theme_unlock", "theme_preview",
    "theme_shop_item_click", "leaderboard_impression", "leaderboard_engagement", "profile_impression",
    "profile_engagement", "reward_view", "click", "impression", "get_midi_start", "get_midi_success_lyk",
    "get_midi_success_s3", "get_midi_fail_lyk", "get_midi_fail_s3", "get_mp3_start", "get_mp3_success_lyk",
    "get_mp3_success_s3", "get_mp3_fail_lyk", "get_mp3_fail_s3", "parse_midi_start", "parse_midi_success",
    "parse_midi_fail", "Open scene", "loading_result", "FN_loading_result", "app_launch_time", "open_game_error",
    "FN_open_game_error", "popup_rating", "igpopup_imp", "search", "request_impression", "request_submit",
    "screen_view", "reward_unlock", "weekly_challenge_open", "check_songlist_ota", "songlist_ota_load_start",
    "songlist_ota_load_end", "check_song_metadata_ota", "song_metadata_ota_load_start", "song_metadata_ota_load_end",
    "check_album_ota", "album_ota_load_start", "album_ota_load_end", "screen", "button_click", "banner_click",
    "rating_impression", "fs_rw_showed_10", "ads_showed_10", "click_quick_action", "loading_song_result_fail",
    "multi_diff_home_click", "multi_diff_selection", "multi_diff_song_unlock", "multi_diff_song_result_click",
    "avatar_home_click", "avatar_profile_click", "avatar_shop_click", "avatar_shop_save", "avatar_shop_unlock",
    "song_spam_note_click", "song_spam_note_finish", "theme_loading_fail", "theme_loading_success",
    "load_songlist_fallback", "song_revive_click", "currency_balance_changed", "currency_pu_impression",
    "currency_pu_click",
}};
// clang-format on

namespace {

// Empty until OnCreate has run; events and properties that come earlier are dropped, neither
// stored nor queued.
Static<Ref<MyFireBaseAnalytic>> liveSink;

// A float goes by way of its text, so that 0.1f arrives as 0.1.
decltype(AnalyticsParameter::value) ServiceValue(const Value& value) {
    const auto& type = *value.ValueKind();
    // One-byte types and unsigned eight-byte ones go as text, as the latter can exceed the largest
    // signed 64-bit number. An unsigned four-byte 4294967295 still fits and goes as a number.
    const bool fitsLong = type.kind == Kind::Int && type.size > 1 && (type.isSigned || type.size < 8);
    if (fitsLong) return WholeNumber(type, value.Data());
    if (const auto* real = value.Exactly<double>()) return *real;
    // Widening 0.1f directly gives about 0.10000000149; that is used only if the text cannot be
    // read back.
    if (const auto* real = value.Exactly<float>()) return ParseDouble(value.ToText()).value_or(*real);
    return value.ToText();
}

}  // namespace

// ---- readiness

void MyFireBaseAnalytic::OnCreate() {
    Scenes::KeepAcrossScenes(Object());
    liveSink = Ref(this);
}

void MyFireBaseAnalytic::OnStart() {
    CheckDependencies();
    RunRoutine(WaitingFirebaseCheckDependency());
}

Task<> MyFireBaseAnalytic::CheckDependencies() {
    isFirebaseChecked = co_await Analytics::Current().CheckAvailable().With(LifeToken());
    SDKLogger::Report("FirebaseSDK", {Format("status: {0}", isFirebaseChecked ? "Available" : "Unavailable")});
}

Routine MyFireBaseAnalytic::WaitingFirebaseCheckDependency() {
    // The wait ends with a good answer or after 30 seconds, and DoInit follows in both cases. An
    // unavailable service leaves the flag false and so takes the full time.
    for (float left = 30; !isFirebaseChecked && left > 0; left -= Time::Delta()) co_await NextFrame();
    DoInit();
}

// Remote config is left to the start: a fetch in the first scene would make the game's services outside their scope.
void MyFireBaseAnalytic::DoInit() {
    // This has to come first: the queue is not run while init is false, and queued actions set
    // properties through RunWhenReady, which would only queue them again.
    InitializeFirebase();
    CheckFireQueuedEvents();
    social::FirebaseMessageService::InitializeFirebase();
}

void MyFireBaseAnalytic::InitializeFirebase() {
    Analytics::Current().EnableCollection(true);
    init = true;
}

bool MyFireBaseAnalytic::IsInit() { return *liveSink && liveSink->init; }

// ---- events

std::string MyFireBaseAnalytic::ValidateFirebaseName(std::string_view text) {
    // "FN Song End Tutorial" becomes "FN_Song_End_Tutorial". Each inner space or hyphen gets its
    // own underscore, so "a - b" becomes "a___b"; other characters and the length are not checked.
    std::string name(Trim(text));
    std::ranges::replace_if(name, [](char letter) { return letter == ' ' || letter == '-'; }, '_');
    return name;
}

void MyFireBaseAnalytic::LogNormalDic(Text name, const Dictionary<std::string, Value>& parameters) {
    // The raw name is compared, before spaces are replaced: "Game Start" passes, "Game_Start" does
    // not. Names of loading steps pass by their beginning and need no entry.
    if (!name.starts_with("FN_loading_step") && !name.starts_with("loading_step") && !Whitelist->contains(name)) return;
    // One parameter without a value drops the whole event, before anything is sent or stored.
    for (const auto& [key, value] : parameters)
        if (!value) return Log::Warning(Format("The event {0} is dropped: its parameter {1} has no value", name, key));
    SendAndStore(name, &parameters);
}

void MyFireBaseAnalytic::LogNormal(Text name, Text key, Text value, Text key2, Text value2) {
    if (!Whitelist->contains(name)) return;
    // Without a complete first pair the event goes out bare, even if the second pair is complete.
    if (key.empty() || value.empty()) return SendAndStore(name, nullptr);
    Dictionary<std::string, Value> parameters{{key, value}};
    if (!key2.empty() && !value2.empty()) parameters.Set(key2, value2);
    SendAndStore(name, &parameters);
}

// The whitelist is not asked here, which lets Send_Queued_Events through though it has no entry.
// The value -100 means no parameter, as an empty key does; 0 is sent like other numbers.
void MyFireBaseAnalytic::LogNormalInt(Text name, Text key, int value) {
    const Dictionary<std::string, Value> parameters{{key, value}};
    SendAndStore(name, value == -100 || key.empty() ? nullptr : &parameters);
}

// Before readiness the event only goes into the table. The service gets cleaned keys and converted
// values, the table the cleaned name with keys and values as they came in.
void MyFireBaseAnalytic::SendAndStore(Text name, const Dictionary<std::string, Value>* parameters) {
    if (!*liveSink) return;
    const auto cleaned = ValidateFirebaseName(name);
    if (IsInit()) {
        AnalyticsEvent event{cleaned, {}};
        if (parameters)
            for (const auto& [key, value] : *parameters)
                event.parameters.push_back({ValidateFirebaseName(key), ServiceValue(value)});
        Analytics::Current().LogEvent(std::move(event));
    }
    if (!parameters) return SQLiteTableEvent::Insert(cleaned);
    SQLiteTableEvent::Insert(cleaned, *parameters);
}

// ---- properties

void MyFireBaseAnalytic::RunWhenReady(std::function<void()> action) {
    if (IsInit()) return action();
    AddQueuedEvents(std::move(action));
}

void MyFireBaseAnalytic::AddQueuedEvents(std::function<void()> action) {
    // Once the queue is full, new actions are dropped and the older ones stay.
    if (*liveSink && liveSink->queuedEvents.size() < maxQueuedEvents)
        liveSink->queuedEvents.push_back(std::move(action));
}

void MyFireBaseAnalytic::CheckFireQueuedEvents() {
    if (!init || queuedEvents.empty()) return;
    // The list is emptied before the actions run, so one that queues something cannot change the
    // list being walked.
    const auto actions = std::exchange(queuedEvents, {});
    for (const auto& action : actions) Guarded(action);
    LogNormalInt("Send_Queued_Events", "count", int(actions.size()));
}

void MyFireBaseAnalytic::SegmentProperties(Text segmentName, Text value) {
    // The lambda holds copies of name and value, since it may run long after the caller's texts
    // are gone.
    RunWhenReady([segmentName, value] { Analytics::Current().SetUserProperty(segmentName, value); });
}

void MyFireBaseAnalytic::CountAndPublish(Name key, Name segmentName) {
    // Reading, adding and publishing happen together when the action runs: with 4 stored, it
    // stores 5 and publishes "5". Two calls made before readiness thus give 5 and then 6, and a
    // call that finds the queue full is not counted at all.
    RunWhenReady([key, segmentName] {
        const int count = Settings::GetInt(key) + 1;
        Settings::SetInt(key, count);
        SegmentProperties(segmentName, ToText(count));
    });
}

void MyFireBaseAnalytic::SegmentTimeOpen() { CountAndPublish(CACHE_TIME_OPEN, SEGMENT_USER_TIME_OPEN_GAME); }
void MyFireBaseAnalytic::SegmentTimePlayStart() { CountAndPublish(CACHE_TIME_PLAY_SONG_START, SEGMENT_USER_TIME_PLAY); }
void MyFireBaseAnalytic::SegmentTimePlayEnd() { CountAndPublish(CACHE_TIME_PLAY_SONG_END, SEGMENT_USER_TIME_END); }

void MyFireBaseAnalytic::SegmentUserType() {
    if (!*liveSink) return;
    // The clamp keeps each count to one digit: a linked player with counts of 12, 3 and 0 gets the
    // parts 1, 9, 3, 0, 1 and 1.
    const auto digit = [](Name key) { return ToText(Clamp(Settings::GetInt(key), 0, 9)); };
    const bool isLinked = !player::PlayerDataService::Instance()->GetPlayerData()->facebook_id.empty();
    const MyUserType type{isLinked ? "1" : "0",
                          digit(CACHE_COUNT_PLAY_SINGLE),
                          digit(CACHE_COUNT_PLAY_MULTIPLAY),
                          digit(CACHE_COUNT_PLAY_CHALLENGE),
                          "1",
                          "1"};
    SegmentProperties(SEGMENT_USER_TYPE, type.GetStringType());
}

void MyFireBaseAnalytic::InitialSegmentInGame() {
    // The whole profile takes one place in the queue and is read when the action runs, not when it
    // is queued.
    RunWhenReady(PublishPlayer);
    SegmentTimeOpen();
}

void MyFireBaseAnalytic::PublishPlayer() {
    using config::GameConst;
    const auto profile = player::PlayerDataService::Instance()->GetPlayerData();
    Guarded([&] { Analytics::Current().SetUserId(profile->device_id); });
    SegmentProperties(SEGMENT_USER_LEVEL, ToText(profile->Level()));
    SegmentUserType();
    if (const auto source = Settings::GetText(GameConst::TRACKING_REFERER_SOURCE); !source.empty())
        SegmentProperties(SEGMENT_USER_REFERER_SOURCE, source);
    if (const auto campaign = Settings::GetText(GameConst::TRACKING_REFERER_CAMPAIGN); !campaign.empty())
        SegmentProperties(SEGMENT_USER_REFERER_CAMPAIGN, campaign);
    SegmentProperties(SEGMENT_USER_SONG_PURCHARSED, ToText(profile->song_buy.Count()));
    SegmentProperties(SEGMENT_USER_VIDEOADS, ToText(Settings::GetInt(GameConst::INCREMENTAL_VIDEO_ADS)));
    SegmentProperties(SEGMENT_USER_RUBY, ToText(profile->Ruby()));
    // A count above 0 was published when it was raised; 0 never is, so it is sent here.
    if (Settings::GetInt(CACHE_TIME_PLAY_SONG_START) == 0) SegmentProperties(SEGMENT_USER_TIME_PLAY, "0");
    if (Settings::GetInt(CACHE_TIME_PLAY_SONG_END) == 0) SegmentProperties(SEGMENT_USER_TIME_END, "0");
    const auto seconds = [](Name key) { return ToText(Settings::GetFloat(key)); };
    SegmentProperties(SEGMENT_USER_TIME_IN_GAME, seconds(GameConst::INCREMENTAL_TIME_IN_GAME));
    SegmentProperties(SEGMENT_USER_TIME_IN_GAMEPLAY, seconds(GameConst::INCREMENTAL_TIME_IN_GAMEPLAY));
    SegmentProperties(SEGMENT_USER_TIME_IN_GAMEPLAY_MP, seconds(GameConst::INCREMENTAL_TIME_IN_GAMEPLAY_MP));
    SegmentProperties(SEGMENT_USER_ADVERTISE_ID, ads::AdHelper::GetAdvertiseId());
    SegmentProperties(SEGMENT_USER_RUBY, ToText(profile->Ruby()));
    SegmentProperties(SEGMENT_USER_RUBY_RECEIVE, ToText(profile->rubies_achive));
    SegmentProperties(SEGMENT_USER_COIN, ToText(profile->Coin()));
    SegmentProperties(SEGMENT_USER_COIN_RECEIVE, ToText(profile->coin_achive));
    SegmentProperties(APPFLYER_ID_KEY, Attribution::Current().InstallId());
}

void MyFireBaseAnalytic::Describe(TypeBuilder<MyFireBaseAnalytic>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(MyFireBaseAnalytic);

// Each call overwrites the saved date, so it should be made only when the user is new. Dividing
// the milliseconds by 1000 gives Unix seconds, and the flush saves them at once.
void SegmentationForIRS::SetUserCreationDate() {
    Settings::SetText(USER_CREATION_DATE, ToText(DateTime::UtcNow().UnixMs() / 1000));
    Settings::Flush();
}

}  // namespace analytics
