/*
 * Carries news from remote config to the home screen. Initialize sets awaited to the number of
 * files and has their texts handed to ParseConfigToList, which asks for the picture and adds what
 * passes the rules to ingamePopups. ShowAtHome waits on awaited and on the rest of the interface;
 * Show then drops pieces without a picture, counts the others in the saved record and opens the
 * carousel. The daily limit is judged by that record, while TestShow goes straight to the
 * carousel.
 */
#include "events/news/IngamePopupSystem.h"

#include "analytics/AnalyticsHelper.h"
#include "analytics/store/SQLiteService.h"
#include "app/LogV2.h"
#include "config/ConfigManager.h"
#include "config/FireBaseConfigManager.h"
#include "config/device/TimeHelper.h"
#include "config/device/TimeManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/data/Record.h"
#include "engine/data/Settings.h"
#include "engine/scene/Scenes.h"
#include "engine/task/Wait.h"
#include "events/EventTools.h"
#include "events/news/CSConfigDownloader.h"
#include "events/news/CarouselViewController.h"
#include "events/news/CommunicationEventTracking.h"
#include "player/profile/PlayerDataService.h"
#include "ui/navigation/tutorials/steps/TutorialStepSystem.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/widgets/pictures/LoadWebImage.h"

namespace events {

REGISTER_COMPONENT(IngamePopupSystem);

namespace {

// None for a text that says nothing; `problem` tells of one that is wrong.
Shared<IngamePopup> ReadPopup(const std::string& text, std::string& problem) {
    // Blank text and a JSON null give none with an empty problem, broken JSON gives none with a
    // message. TestShow tells the two apart by this.
    const auto json = IsBlank(text) ? Json() : ReadJson(text, &problem);
    if (!json || json->IsNull()) return nullptr;
    const auto popup = MakeShared<IngamePopup>();
    return ReadRecord(*json, *popup, {.exactNames = true, .allOrNothing = true, .problem = &problem}) ? popup : nullptr;
}

}  // namespace

void IngamePopupSystem::Describe(TypeBuilder<IngamePopupSystem>& t) {
    t.Base<Component>();
    t.Field<&IngamePopupSystem::carousel>();
}

void IngamePopupSystem::OnCreate() {
    // The first one holds the place. A later one removes its own object and leaves instance alone.
    if (*instance) return Destroy(Object());
    instance = Ref<IngamePopupSystem>(this);
    Scenes::KeepAcrossScenes(Object());
}

// ---- collecting

Routine IngamePopupSystem::Initialize() {
    // Before the start has begun its fetch, that flag tells of last run's values.
    co_await Until([] { return HasGameLoaded() && config::FireBaseConfigManager::Instance()->fetchCompleteOK; });
    InitializeIngamePopupPrefList();
    const auto urls = GetConfigs();
    // Has to be set before the download, since arriving pictures count it down. Without urls it is
    // 0, and ShowAtHome need not wait for pictures.
    awaited = static_cast<int>(urls.size());
    CSConfigDownloader::DownloadConfig(urls, {this, &IngamePopupSystem::ParseConfigToList});
}

bool IngamePopupSystem::isInTestMode() { return Settings::GetInt(PREF_TEST_IG_POPUP) == 1; }

std::vector<std::string> IngamePopupSystem::GetConfigs() {
    const auto& remote = config::ConfigManager::Instance()->configsFrb;
    if (!remote) return {};
    return isInTestMode() ? remote->INGAME_POPUP_Test : remote->INGAME_POPUP;
}

void IngamePopupSystem::ParseConfigToList(std::string config) {
    std::string problem;
    const auto popup = ReadPopup(config, problem);
    if (!problem.empty()) Log::Error("[IngamePopupSystem] ParseConfigToList error: " + problem);
    if (!popup) return;
    // Asked for before the rules are applied, because awaited counts files and not qualifying
    // pieces. The callback shares the popup, so the flag reaches the one in ingamePopups even when
    // the picture comes later.
    navigation::LoadWebImage::PreloadImage(popup->backgroundImageUrl, {this, [this, popup](bool hasCome) {
                                                                           popup->isBackgroundLoaded = hasCome;
                                                                           if (awaited) --*awaited;
                                                                       }});
    if (!IsReadyToShow(*popup)) return;
    CommunicationEventTracking::LogIngamePopupReady(popup->popupId);
    ingamePopups.push_back(popup);
    app::LogV2::Log("[IngamePopupSystem] Added igpopup popupId: " + popup->popupId);
}

// ---- the rules

bool IngamePopupSystem::IsReadyToShow(const IngamePopup& popup) {
    return IsPassedTutorial(popup.requirePassTutorial) &&
           IsMatchedTimeToShow(DateTime::Parse(popup.dateTimeBegin), DateTime::Parse(popup.dateTimeEnd),
                               popup.isRecipientTimeZone) &&
           !IsReachLimitShowPerDay(popup.popupId, popup.limitPerDay);
}

bool IngamePopupSystem::IsPassedTutorial(bool requirePassTutorial) {
    return !requirePassTutorial || player::PlayerDataService::Instance()->isTutorialDone();
}

bool IngamePopupSystem::IsMatchedTimeToShow(std::optional<DateTime> begin, std::optional<DateTime> end,
                                            bool isRecipientTimeZone) {
    const auto clock = config::TimeManager::Instance();
    // The offset is the one in force at the start of the window: a start in July in Berlin gives
    // two hours, so 10:30 UTC counts as 12:30 even in December. Without a start the present offset
    // is used.
    const auto offset = (begin ? begin->As(DateTime::Kind::Local) : DateTime::Now()).UtcOffset();
    const auto now = isRecipientTimeZone ? clock->GameTime() : clock->UtcGameTime() + offset;
    const auto from = begin.value_or(DateTime());
    // The end itself is outside. An end that is not after the start is ignored, so a window from 2
    // May to 1 May stays open from 2 May on.
    return now >= from && (!end || *end <= from || now < *end);
}

bool IngamePopupSystem::IsReachLimitShowPerDay(const std::string& popupId, int limitPerDay) {
    const auto* shown = InitializeIngamePopupPrefList().FindPrefInList(popupId);
    // With a limit of 1, one showing today is enough. A popup without an entry has not reached any
    // limit, not even 0.
    return shown && shown->todayShowCount >= limitPerDay;
}

// The begin query must give exactly 1, so 2 does not do. The end query must give 0, but one that
// has not run counts as not reached.
bool IngamePopupSystem::IsMatchedConditionToShow(const std::string& conditionBegin, const std::string& conditionEnd) {
    using analytics::SQLiteService;
    if (!conditionBegin.empty() && SQLiteService::ExecuteQuery(conditionBegin).GetIntValueInRow(0, 0) != 1)
        return false;
    if (conditionEnd.empty()) return true;
    const auto ended = SQLiteService::ExecuteQuery(conditionEnd);
    return !ended.hasRun || ended.GetIntValueInRow(0, 0) == 0;
}

int IngamePopupSystem::GetAccumulatedCount(const std::string& name) {
    return analytics::AnalyticsHelper::GetAccumulatedCount(name, 1);
}

// ---- the record

IngamePopupPrefList& IngamePopupSystem::InitializeIngamePopupPrefList() {
    if (ingamePopupPrefList) return *ingamePopupPrefList;
    // Put in place before reading, so unreadable text leaves an empty record and is not read again
    // by the next call.
    auto& record = ingamePopupPrefList.emplace();
    const auto saved = Settings::GetText(PREF_INGAME_POPUP);
    std::string problem;
    if (!saved.empty() && !ReadRecord(saved, record, {.allOrNothing = true, .problem = &problem}))
        Log::Error("[IngamePopupSystem] InitializeIngamePopupPrefList error: " + problem);
    for (auto& entry : record.ingamePopupPrefList)
        if (!config::TimeHelper::IsToday(entry.lastShowTime, GameTimeNow())) entry.todayShowCount = 0;
    // Also replaces unreadable text, so the next run does not meet the same error.
    record.SavePref();
    return record;
}

void IngamePopupSystem::SaveIngamePopupPref(const std::string& popupId) {
    auto& record = InitializeIngamePopupPrefList();
    const auto* before = record.FindPrefInList(popupId);
    // The old count is read before UpdatePref erases the entry that before points to.
    record.UpdatePref({popupId, GameTimeNow(), before ? before->todayShowCount + 1 : 1});
}

// ---- showing

Routine IngamePopupSystem::ShowAtHome() {
    constexpr int fromLevel = 3;
    const auto news = Instance();
    if (!news || player::PlayerDataService::Instance()->GetPlayerData()->LevelNew() < fromLevel) co_return;
    // Taken before the half second, which therefore counts towards the 5 seconds.
    const double limit = Time::Real() + 5;
    co_await Seconds(0.5);  // what queues in the view stack comes first
    // Before Initialize has set it, awaited is none and not equal to 0; the limit ends that wait
    // too.
    co_await Until([=] { return news->awaited == 0 || Time::Real() >= limit; });
    co_await Until([] {
        const auto views = navigation::SV_Root::Instance();
        return !views->IsPopupLayerBusy() && !views->HavePopupOrScreen() &&
               !navigation::TutorialStepSystem::IsRunning();
    });
    // Asked last, since the home may become reserved during the waits.
    if (!*IsReserved) news->Show();
}

void IngamePopupSystem::Show() {
    // A piece without its picture by now leaves the list, and a later Show does not try it again.
    std::erase_if(ingamePopups, [](const auto& popup) { return !popup->isBackgroundLoaded; });
    if (ingamePopups.empty()) return;
    // All in the list count as shown today, whether or not the player swipes to them.
    for (const auto& popup : ingamePopups) SaveIngamePopupPref(popup->popupId);
    ShowCarousel(ingamePopups);
}

void IngamePopupSystem::ShowCarousel(const Popups& list) {
    if (carousel) carousel->Show(list);
}

void IngamePopupSystem::TestShow(const std::string& jsonConfig, Callback<std::string> showResult) {
    std::string problem;
    const auto popup = ReadPopup(jsonConfig, problem);
    if (popup) ShowCarousel({popup});
    if (!problem.empty()) app::LogV2::Log(problem);
    showResult(popup ? "success" : problem.empty() ? "json syntax error" : problem);
}

void IngamePopupSystem::OnKeyBack() {
    if (carousel) carousel->OnKeyBack();
}

}  // namespace events
