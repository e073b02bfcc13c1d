/*
 * Obtains a passport id for the player and keeps it in the settings. Init asks for the advertising
 * id; OnAdvertisingId settles the device id, then GetCorID takes the saved passport id or asks the
 * server. Answers to that request, to Login and to LogOut all arrive in GetCorIdCallback.
 * OnInitComplete carries an empty text on success, and the error's text if asking for the
 * advertising id throws. Session events wait until the event gateway is ready.
 */
#include "social/identity/CorPassport.h"

#include "app/Deployment.h"
#include "engine/base/DateTime.h"
#include "engine/base/Random.h"
#include "engine/data/Record.h"
#include "engine/data/Settings.h"
#include "engine/data/WebRequest.h"
#include "engine/device/Device.h"
#include "social/identity/LanguageHelper.h"
#include "social/identity/PlatformIdentity.h"

namespace social {

REGISTER_COMPONENT(CorPassport);

void CorPassport::Describe(TypeBuilder<CorPassport>& t) { t.Base<Component>(); }

void CorPassport::OnCreate() {
    // A second passport removes its own object, so Instance keeps pointing at the first.
    if (*Instance) return Destroy(Object());
    Instance = Ref(this);
}

std::string CorPassport::DEVICE_UNIQUE_ID() const { return Device().id; }
std::string CorPassport::LANGUAGE() const { return LanguageHelper::Get2LetterISOCodeFromSystemLanguage(); }
// deviceId stands in while no id is saved, so the fallback has a value only after OnAdvertisingId
// has set it.
std::string CorPassport::AppsflyerId() const { return Settings::GetText("cor_appsflyer_id", deviceId); }
std::string CorPassport::IronSourceUserId() const { return Settings::GetText("cor_ironsource_id", deviceId); }

// ---- the device

void CorPassport::Init() {
    try {
        AdvertisingIdFetcher::Current().RequestAdvertisingId({this, &CorPassport::OnAdvertisingId});
    } catch (const std::exception& failure) {
        OnInitComplete.Raise(failure.what());
    }
}

void CorPassport::OnAdvertisingId(const std::string& id) {
    advertisingId = id;
    if (Device().platform == "Android") {
        gaid = id;
        androidId = Device().id;
        deviceId = Settings::GetText(COR_DEVICE_ID_KEY);
        // A saved id wins, then the advertising id, then the device's own. With nothing saved and
        // an empty gaid, androidId becomes the device id and is saved below; an advertising id
        // that turns up at a later start doesn't change it.
        if (deviceId.empty()) deviceId = gaid.empty() ? androidId : gaid;
    } else if (Device().platform == "iOS" || Device().platform == "IPhonePlayer") {
        idfa = id;
        idfv = Device().id;
        deviceId = KeyChain::Current().GetKeyChain();
        // The new GUID goes into the keychain at once, so that the next start can find the same
        // one.
        if (deviceId.empty()) KeyChain::Current().SetKeyChain(deviceId = Random::Guid());
    }
    if (!deviceId.empty()) Settings::SetText(COR_DEVICE_ID_KEY, deviceId);
    // The lookup isn't waited for, so the request for the passport id may leave without a place;
    // BuildDeviceIdData then sends a default Location.
    if (Device().IsOnline()) RunRoutine(LookUpPlace());
    GetCorID();
}

Routine CorPassport::LookUpPlace() {
    const auto request = WebRequest::Get(app::ServiceAddress("geoip", "/json"));
    co_await request;
    if (request.Failure() != WebFailure::None) co_return;
    std::string problem;
    if (const auto read = ReadRecord<GeoData>(request.Body(), {.problem = &problem}))
        geoData = *read;
    else
        Log::Warning(problem);
    location = {geoData.lat, geoData.lon};
}

DeviceInfo CorPassport::BuildDeviceIdData() const {
    const auto& device = Device();
    return {.corDeviceId = deviceId,
            .idfa = idfa,
            .gaid = gaid,
            .idfv = idfv,
            .appsflyerId = AppsflyerId(),
            .ironsourceId = IronSourceUserId(),
            .androidId = androidId,
            .deviceModel = device.model,
            .deviceName = device.name,
            .operatingSystem = device.system,
            .processorType = device.processor,
            .systemMemorySize = device.memoryMegabytes,
            .ipAddress = IPADDRESS(),
            .location = location.value_or(app::sdk::Location())};
}

// ---- the player

void CorPassport::GetCorID() {
    corId = Settings::GetText(COR_ID_KEY);
    // A saved id completes the start without asking the server.
    if (!corId.empty()) return FinishGetCorID();
    if (Device().IsOnline()) AskForId("");
}

std::string CorPassport::Config::SERVER_URL() { return app::ServiceAddress("identity", "/api/v2/passport/"); }

void CorPassport::AskForId(const std::string& playerId, const Social& account) {
    Post(Config::GET_COR_ID, WriteRecord(GetCorIdData{playerId, account, BuildDeviceIdData()}));
}

void CorPassport::Post(const char* operation, const std::string& body) {
    RunRoutine(
        app::WebRequestHelper::Post(Config::SERVER_URL() + operation, body, {this, &CorPassport::GetCorIdCallback}));
}

// An answer without an id is a failure too: once saved, the empty id would never be asked for again.
void CorPassport::GetCorIdCallback(const app::ResponseData& answer) {
    const auto body = ReadRecord<CorPassportResponseData>(answer.data.Get<std::string>().value_or(""));
    const auto id = body ? body->data.corId : "";
    // Deleting the saved id makes the next GetCorID ask the server again; corId in memory stays as
    // it is.
    if (answer.error || id.empty()) return Settings::Delete(COR_ID_KEY);
    corId = id;
    FinishGetCorID();
    Settings::Flush();
    Log::Info("[GetCorIdCallback] Get CorId Success: " + corId);
}

void CorPassport::FinishGetCorID() {
    // Saved before the guard, so an id that comes after Login or LogOut is kept too, while the
    // steps below the guard run once per object.
    Settings::SetText(COR_ID_KEY, corId);
    if (std::exchange(isInitialized, true)) return Log::Warning("[FinishGetCorID] CorPassport has already initialized");
    OnInitComplete.Raise("");
    OnChanged.Raise(corId, "");
    if (!Settings::Has(FIRST_OPEN_KEY)) Settings::SetText(FIRST_OPEN_KEY, ToText(DateTime::UtcNow()));
    RunRoutine(LogSessionEvents());
}

void CorPassport::Login(const std::string& platform, const std::string& token) {
    if (eg) eg->LogUserLogin();
    // The present id goes along with the token, whereas GetCorID sends an empty one.
    AskForId(corId, {token, platform});
}

void CorPassport::LogOut() {
    if (eg) eg->LogUserLogout();
    Post(Config::LOG_OUT, WriteRecord(LogOutData{BuildDeviceIdData()}));
}

// ---- sessions

Routine CorPassport::LogSessionEvents() {
    co_await Until([this] {
        // eg stays null until this poll finds the gateway, which is why the other methods test it
        // before use.
        if (!eg) eg = app::CorSDK::GetService<app::IEventGateway>();
        return eg && eg->IsInitialized();
    });
    eg->LogAppClose();
    eg->LogAppOpen();
    eg->LogAppFirstOpen();
}

void CorPassport::OnFocusApp(bool focused) {
    if (!focused && eg) eg->PauseApp();
}

}  // namespace social
