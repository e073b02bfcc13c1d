/*
 * Finds the player's country in layers: a developer's override, the service's record, a backup
 * code in the settings and last the device's language. Initialize first loads the record of an
 * earlier run and then starts Ask, so there is something to tell while the request runs. A usable
 * answer replaces the record in memory, and its text goes to the settings for the next start.
 */
#include "config/device/GeoLocationManager.h"

#include "app/LogV2.h"
#include "config/remote/GameConfigModel.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/data/Files.h"
#include "engine/data/Record.h"
#include "engine/data/Settings.h"
#include "engine/data/WebRequest.h"
#include "engine/device/Device.h"

namespace config {

namespace {

// Empty means that nothing is forced.
std::string ForcedCountry() { return Lower(Settings::GetText("gm_tool_force_country")); }

std::string CountryOfLanguage() {
    static constexpr std::pair<std::string_view, const char*> countries[] = {
        {"Japanese", "jp"}, {"Korean", "kr"}, {"Vietnamese", "vn"}};
    for (const auto& [language, country] : countries)
        if (Device().language == language) return country;
    return "";
}

}  // namespace

std::string GeoLocationManager::GetCountryCode() const {
    if (auto forced = ForcedCountry(); !forced.empty()) return forced;
    // The backup counts only while the record has no code, as before Initialize has run. A code of
    // "VN" leaves here as "vn".
    const auto known = countryCode.countryCode.empty() ? Settings::GetText(BACKUP_CODE) : countryCode.countryCode;
    return known.empty() ? CountryOfLanguage() : Lower(known);
}

CountryCodeModel GeoLocationManager::CountryCode() const {
    // Works on a copy, so the override never gets into the record, whose code is saved as the
    // backup. With "JP" forced, both country and countryCode read "jp".
    auto country = countryCode;
    if (const auto forced = ForcedCountry(); !forced.empty()) country.country = country.countryCode = forced;
    return country;
}

void GeoLocationManager::Initialize() {
    waitingRequest = false;
    // Must come before the request, which may take long or fail.
    UseLocalLocation();
    // With a forced country nothing is asked, and waitingRequest stays false, so nobody waits in
    // vain.
    if (ForcedCountry().empty()) RunRoutine(Ask());
}

Routine GeoLocationManager::Ask() {
    waitingRequest = true;
    auto request = WebRequest::Get(GameConfigModel::CHECK_GEO_IP_URL());
    // Limits how long a silent service can hold up those who wait for waitingRequest.
    request.SetTimeLimit(10);
    co_await request;
    if (request.Failure() == WebFailure::None)
        OnCompletedRequest(request.Body());
    else
        Log::Warning("[GeoLocationManager] " + request.Error());
    // Cleared after a failure too, and only once the answer has been taken over, so whoever waited
    // sees the new country.
    waitingRequest = false;
}

void GeoLocationManager::OnCompletedRequest(const std::string& answer) {
    CountryCodeModel read;
    // Read into a fresh record, so a bad answer can't spoil the one in use. A login page fails to
    // parse, and "{}" parses but has no code; both are refused.
    if (ReadRecord(answer, read) && !read.countryCode.empty()) {
        app::LogV2::Log("SAVE LOCATION");
        countryCode = std::move(read);
        Settings::SetText(GEOLOCATION_KEY, answer);
        Settings::Flush();
    }
    // Also reached after a refused answer; then it writes the code of the record still in use.
    Settings::SetText(BACKUP_CODE, countryCode.countryCode);
    Log::Warning("[GeoLocationManager]Lay vi tri xong: " + countryCode.countryCode);
}

void GeoLocationManager::UseLocalLocation() {
    auto text = Settings::GetText(GEOLOCATION_KEY);
    if (text.empty()) text = Files::Read(Files::Packaged("geolocation", {".json"})).bytes;
    // Emptied first, so that fields missing from the text don't keep earlier values.
    countryCode = {};
    ReadRecord(text, countryCode);
}

void CountryCodeModel::Describe(TypeBuilder<CountryCodeModel>& t) {
    using C = CountryCodeModel;
    t.Fields<&C::city, &C::country, &C::countryCode, &C::isp, &C::lat, &C::lon, &C::org, &C::query, &C::region,
             &C::regionName, &C::status, &C::timezone>();
}

void GeoLocationManager::Describe(TypeBuilder<GeoLocationManager>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(GeoLocationManager);

}  // namespace config
