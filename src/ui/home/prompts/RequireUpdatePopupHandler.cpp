/*
 * Decides whether the player must or may update, and opens RequireUpdatePopup accordingly.
 * CheckOnce is the entry: it first brings the cached rules up to date, then tests for a forced
 * update, and only failing that for an optional one. Optional invitations are limited by three
 * counters, two in the settings and one in memory. Both tests rest on CompareVersions, whose sign
 * runs opposite to the usual one.
 */
#include "ui/home/prompts/RequireUpdatePopupHandler.h"

#include "analytics/AnalyticsHelper.h"
#include "config/ConfigManager.h"
#include "config/device/TimeHelper.h"
#include "config/remote/GameConfigFirebase.h"
#include "devtools/DeveloperEntry.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/data/Record.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"
#include "ui/home/prompts/RequireUpdatePopup.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace home {

using analytics::AnalyticsHelper;
using app::Message;
using app::MessageBus;
using app::MessageBusType;
using config::ConfigManager;
using navigation::PopupID;
using navigation::SV_Root;

REGISTER_COMPONENT(RequireUpdatePopupHandler);

void RequireUpdatePopupHandler::Describe(TypeBuilder<RequireUpdatePopupHandler>& t) { t.Base<MonoSingleton>(); }

// Opens the optional guise directly, past the version test and the counters.
DEVELOPER_ENTRY("Home/Update", From::Home, [] { RequireUpdatePopupHandler::ShowRequireUpdatePopup(false, {}); });

namespace {

// Counts invitations for one optional version and starts again when that version changes.
constexpr auto updateCountKey = "PREF_OPTIONAL_UPDATE_SHOW_COUNT";
// Counts invitations within a day and is reset in OnCreate, with the date kept under the next key.
constexpr auto updateDayCountKey = "PREF_OPTIONAL_UPDATE_SHOW_PER_DAY_COUNT";
constexpr auto updateDayKey = "PREF_OPTIONAL_UPDATE_SHOW_PER_DAY_TIME";
// The last rules seen, as text, by which a change is noticed.
constexpr auto updateRulesKey = "PREF_REQUIRE_UPDATE_CONFIG_CACHE";

}  // namespace

void RequireUpdatePopupHandler::OnCreate() {
    // The date is written only when a new day begins, so several launches on one day share one
    // count.
    if (!IsNewDay(DateTime::Parse(Settings::GetText(updateDayKey)).value_or(DateTime()))) return;
    Settings::SetInt(updateDayCountKey, 0);
    Settings::SetText(updateDayKey, ToText(DateTime::UtcNow()));
}

void RequireUpdatePopupHandler::OnEnable() {
    MessageBus::Subscribe(MessageBusType::RemoteConfigFetched,
                          {this, &RequireUpdatePopupHandler::OnRemoteConfigFetched});
}

void RequireUpdatePopupHandler::OnDisable() {
    MessageBus::Unsubscribe(MessageBusType::RemoteConfigFetched,
                            {this, &RequireUpdatePopupHandler::OnRemoteConfigFetched});
}

config::RequireUpdateConfig RequireUpdatePopupHandler::Rules() {
    const auto rules = ConfigManager::Instance()->configsFrb->requireUpdateConfig;
    // Falls back to default rules while no configuration is there, so callers need no null check.
    return rules ? *rules : config::RequireUpdateConfig();
}

// A newer version is worth new invitations.
void RequireUpdatePopupHandler::OnRemoteConfigFetched(const Message&) {
    const auto rules = Rules();
    const auto text = WriteRecord(rules), cached = Settings::GetText(updateRulesKey);
    if (text == cached) return;
    // Only a new optionalVersion clears the count. Going from 2.1.0 to 2.2.0 does, whereas a
    // changed maxShow just renews the cache. If the cache holds nothing readable, the count is
    // left alone.
    if (const auto former = ReadJson(cached); former && (*former)["optionalVersion"].Text() != rules.optionalVersion)
        Settings::SetInt(updateCountKey, 0);
    Settings::SetText(updateRulesKey, text);
}

void RequireUpdatePopupHandler::CheckOnce() {
    // Set before anything is tested: a configuration fetched later updates the cache but opens no
    // popup.
    if (std::exchange(isChecked, true)) return;
    OnRemoteConfigFetched({MessageBusType::RemoteConfigFetched});  // it came before the home did
    if (IsForceUpdate()) {
        LogForceUpdateShown(Rules().forceVersion, Device().appVersion);
        InsistOnUpdate();
    } else if (IsOptionalUpdate()) {
        LogOptionalUpdateShown(Rules().optionalVersion, Device().appVersion);
        // Counted as the popup opens and not when it is answered, so ignoring it uses up an
        // invitation too.
        StoreCheckedOptionalUpdateVersion();
        ShowRequireUpdatePopup(false, {});
    }
}

void RequireUpdatePopupHandler::InsistOnUpdate() {
    // Hands itself over as the close callback, so closing the popup opens it again.
    ShowRequireUpdatePopup(true, {this, &RequireUpdatePopupHandler::InsistOnUpdate});
}

void RequireUpdatePopupHandler::ShowRequireUpdatePopup(bool isForce, Callback<> onClose) {
    const RequireUpdatePopup::RequireUpdatePopupData data{
        {.title = Localization::Get("1264"), .content = Localization::Get("1265"), .OnClose = onClose}, isForce};
    SV_Root::Instance()->LoadPopup(PopupID::RequireUpdatePopup, data, true, 1000);  // before all others
}

bool RequireUpdatePopupHandler::IsForceUpdate() {
    const auto rules = Rules();
    const auto& own = Device().appVersion;
    // A result of 1 means that the own version is older: 2.3.9 against 2.4.0 forces the update,
    // 2.4.0 itself does not. Single versions can be forced as well, by equality, even if they are
    // newer than forceVersion.
    return CompareVersions(own, rules.forceVersion) == 1 ||
           std::ranges::any_of(rules.forceSpecificVersions,
                               [&](Text version) { return CompareVersions(own, version) == 0; });
}

bool RequireUpdatePopupHandler::IsOptionalUpdate() const {
    const auto rules = Rules();
    // All limits must leave room. With maxShow 3, the counts 0, 1 and 2 still pass, and a limit of
    // 0 turns the invitations off.
    return CompareVersions(Device().appVersion, rules.optionalVersion) == 1 &&
           Settings::GetInt(updateCountKey) < rules.maxShow && showPerSessionCount < rules.showPerSession &&
           Settings::GetInt(updateDayCountKey) < rules.showPerDay;
}

void RequireUpdatePopupHandler::StoreCheckedOptionalUpdateVersion() {
    for (const auto* key : {updateCountKey, updateDayCountKey}) Settings::SetInt(key, Settings::GetInt(key) + 1);
    ++showPerSessionCount;
    // Flushed at once, so that quitting from the popup does not lose the count.
    Settings::Flush();
}

bool RequireUpdatePopupHandler::IsNewDay(DateTime lastDate) {
    return !config::TimeHelper::IsToday(lastDate, DateTime::UtcNow());
}

int64_t RequireUpdatePopupHandler::ParseVersionToLong(std::string_view version) {
    const auto parts = Split(version, '.');
    // A version with fewer than three parts counts as 0, the oldest of all. As a rule's minimum it
    // therefore forces nobody.
    if (parts.size() < 3) return 0;
    const auto part = [&](int index) -> int64_t { return ParseInt(parts[index]).value_or(0); };
    // "2.14.3" becomes 2014003, and a part that is no number counts as 0. The second and third
    // parts must stay below 1000 to keep the order, and a fourth is ignored.
    return part(0) * 1'000'000 + part(1) * 1'000 + part(2);
}

int RequireUpdatePopupHandler::CompareVersions(std::string_view a, std::string_view b) {
    const auto first = ParseVersionToLong(a), second = ParseVersionToLong(b);
    // Gives 1 if a is older than b, -1 if it is newer and 0 if they are equal. For 1.9.0 and
    // 1.10.0 it compares 1009000 with 1010000 and gives 1, where comparing the texts would get the
    // order wrong.
    return (first < second) - (first > second);
}

void RequireUpdatePopupHandler::LogUpdate(Text name, Text update, Text current) {
    AnalyticsHelper::LogEventWithAccummulatedUpdate(name, {{"update_version", update}, {"current_version", current}});
}

}  // namespace home
