/*
 * Builds a panel of buttons that question several services, and keeps one log on screen of what
 * they answer. At start the SetUp methods add the buttons and, for some services, listen to
 * events; both report through AddMessage, which extends the log and scrolls to its end. A service
 * that is not ready yet may get a routine that polls it and reports once it is. A second component
 * uses the identity service alone: it waits for it, starts it and logs the player's id.
 */
#include "devtools/sandboxes/CorSDKExample.h"

#include "ads/front/AdsV2.h"
#include "analytics/AnalyticsHelper.h"
#include "analytics/MyFireBaseAnalytic.h"
#include "analytics/gateway/EventGateway.h"
#include "app/sdk/ICorPassport.h"
#include "config/flags/RemoteConfigManager.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/device/Analytics.h"
#include "engine/device/Attribution.h"
#include "engine/device/Device.h"
#include "engine/device/RemoteConfiguration.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"

namespace devtools {

void CorSDKExample::OnStart() {
    // The order matters: GetValue reads the choice by its index, 0 for text, 1 for number and 2
    // for boolean.
    valueType->SetOptions({"Text", "Number", "Boolean"});
    SetUpIdentity();
    SetUpGateway();
    SetUpAnalytics();
    SetUpRemoteConfig();
    SetUpAttribution();
    SetUpVideos();
    // Sets the label directly, because AddMessage would put a new line into the log just emptied.
    AddButton("Clear the log", [this] {
        log.clear();
        text->SetText(log);
    });
}

// ---- the services

void CorSDKExample::SetUpIdentity() {
    passport = app::CorSDK::GetService<app::ICorPassport>();
    // This and the next lambda serve both a button and the completion event, so that both word
    // their answer alike.
    const auto ready = [this] {
        AddMessage("[CorPassport] initialized: " + (passport ? ToText(passport->IsInitialized()) : ""));
    };
    const auto device = [this] {
        AddMessage("[CorPassport] cor_device_id: " + (passport ? passport->COR_DEVICE_ID() : ""));
    };
    AddButton("CorPassport: ready?", ready);
    AddButton("CorPassport: device id", device);
    AddButton("CorPassport: player id",
              [this] { AddMessage("[CorPassport] cor_id: " + (passport ? passport->COR_ID() : "")); });
    // Without the service the buttons stay and answer with nothing after the colon; only the
    // subscriptions are left out.
    if (!passport) return;
    passport->OnInitComplete.Add(this, [this, ready, device](const std::string& error) {
        ready();
        if (!error.empty()) AddMessage("[CorPassport]: " + error, MsgType::Error);
        device();
    });
    passport->OnChanged.Add(
        this, [this](const std::string& id, const std::string&) { AddMessage("[CorPassport] update cor_id: " + id); });
}

void CorSDKExample::SetUpGateway() {
    gateway = app::CorSDK::GetService<app::IEventGateway>();
    // Added before the null check, so that a missing gateway is reported as false; the button for
    // sending exists only with a gateway.
    AddButton("EG: ready?",
              [this] { AddMessage(Format("[EG] initialized: {0}", gateway && gateway->IsInitialized())); });
    if (!gateway) return;
    AddButton("EG: send", [this] {
        gateway->LogSongImpression(
            {"1", "First Light", "normal", 0, "default", "home", Device().IsOnline() ? "true" : "false"}, {"home", 1});
        // Tells only that the event was handed over; no answer is awaited.
        AddMessage("[EG] send a test event");
    });
    gateway->OnInitComplete.Add(this, [this](const std::string& error) {
        AddMessage(Format("[EventGateway] initialized: {0}", gateway->IsInitialized()));
        if (!error.empty()) AddMessage("[EventGateway]: " + error, MsgType::Error);
    });
}

void CorSDKExample::SetUpAnalytics() {
    AddReadiness("Analytics", analytics::MyFireBaseAnalytic::IsInit);
    AddButton("Analytics: send", [this] {
        Analytics::Current().LogEvent({"Test CorSDK", {}});
        AddMessage("[Analytics] sent a test event");
    });
}

void CorSDKExample::SetUpRemoteConfig() {
    AddReadiness("Remote", [] { return config::RemoteConfigManager::Instance()->IsCompleted(); });
    // The task is started and not awaited; Fetch itself writes to the log how it ended.
    AddButton("Remote: fetch", [this] { Fetch(); });
    AddButton("Remote: get value", [this] { GetValue(); });
}

// What is fetched here is not activated: the running game keeps its values.
Task<> CorSDKExample::Fetch() {
    // The wait is bound to the component's life token, since the lines after it write to this
    // component.
    co_await RemoteConfiguration::Current().Fetch(0).With(LifeToken());
    // The outcome is taken from the status that the fetch leaves behind, not from the awaited
    // call.
    const bool worked = RemoteConfiguration::Current().LastStatus() == RemoteConfiguration::Status::Success;
    AddMessage(worked ? "[Remote] Fetch successfully" : "[Remote] Fetch failed");
}

// Looks up the typed key and shows its value as the chosen kind. A stored "abc" asked for as a
// number fails to parse, so both error lines appear, the one about the kind and the general one. A
// key with nothing stored gets the general one alone.
void CorSDKExample::GetValue() {
    // Spaces around the key are dropped, so a field of nothing but spaces counts as empty.
    const std::string name(Trim(key->Text()));
    if (name.empty()) {
        key->Clear();
        return AddMessage("[Remote] Please input key", MsgType::Warning);
    }
    const auto stored = RemoteConfiguration::Current().AllValues().Get(name);
    // An empty text stands for a failed parse. A parsed 0 or false still becomes text, so it is
    // shown as a value and not taken for a missing one.
    const auto shown = [](const auto& parsed) { return parsed ? ToText(*parsed) : ""; };
    const int kind = valueType->Value();
    const auto value = kind == 0   ? stored
                       : kind == 1 ? shown(ParseDouble(stored))
                       : kind == 2 ? shown(ParseBool(stored))
                                   : "";
    if (!value.empty()) return AddMessage("[Remote] " + name + " : " + value);
    if (!stored.empty()) AddMessage("[Remote] " + name + " has error: it is of another kind", MsgType::Error);
    AddMessage("[Remote] " + name + " : not found or has error", MsgType::Error);
}

void CorSDKExample::SetUpAttribution() {
    AddReadiness(
        "Attribution", [] { return *analytics::AnalyticsHelper::userAppsFlyer; },
        [this] { AddMessage("[Attribution] id: " + Attribution::Current().InstallId()); });
    // Looks for the gateway at each call, since it may not exist yet when the buttons are made;
    // until then the source is empty.
    const auto source = [] {
        const auto own = *analytics::EventGateway::Instance;
        return own ? own->AppInfo().Get("install_source").ToText() : "";
    };
    AddButton("Attribution: source", [this, source] { AddMessage("[Attribution] install source: " + source()); });
    Attribution::Current().OnConversionData.Add(this, [this, source](const std::string& data) {
        AddMessage("[Attribution] conversion: " + data);
        AddMessage("[Attribution] install_source: " + source());
    });
    Attribution::Current().OnConversionFailure.Add(
        this, [this](const std::string& error) { AddMessage("[Attribution]: " + error, MsgType::Error); });
}

void CorSDKExample::SetUpVideos() {
    using ads::AdsV2;
    // The null check comes first because this is asked again and again while waiting, and Api may
    // still be null then.
    AddReadiness("Ads", [] { return *AdsV2::Api && AdsV2::Api->isInited(); });
    AddButton("Ads: show a video", [] {
        if (*AdsV2::Api) AdsV2::Api->RewardAds_Show("sandbox");
    });
    AdsV2::eventHook->Add(this, &CorSDKExample::OnAdsEvent);
}

// Turns the event's type into a log line by way of the table. Types that are not in it leave no
// line.
void CorSDKExample::OnAdsEvent(const ads::AdsEvent& event) {
    using enum ads::AdsEventType;
    constexpr std::pair<ads::AdsEventType, const char*> names[] = {
        {REWARD_ADS_SHOW_READY, "video_ads_ready"},
        {REWARD_ADS_SHOW_NOTREADY, "video_ads_not_ready"},
        {REWARD_ADS_CLICK, "video_ads_click"},
        {REWARD_ADS_OPEN, "video_ads_open"},
        {REWARD_ADS_SHOW_FAILED, "video_ads_show_failed"},
        {REWARD_ADS_CLOSE, "video_ads_close"},
        {REWARD_ADS_REWARD_RECEIVED, "video_ads_earn"},
    };
    for (const auto& [type, name] : names)
        if (event.type == type) AddMessage(std::string("[Ads] ") + name);
}

// ---- buttons and log

void CorSDKExample::AddButton(const std::string& title, std::function<void()> action) {
    // The copy goes under the pattern's own parent, so the buttons line up where the pattern lies.
    const auto button = Instantiate(buttonPattern, buttonPattern->Parent());
    // The pattern is switched off and its copy starts out the same way.
    button->SetActive(true);
    const auto label = button->GetInChildren<Label>();
    label->SetText(title);
    label->fontSize = 33;
    button->GetComponent<Button>()->OnClick.Add(this, [action] { action(); });
}

void CorSDKExample::AddReadiness(const std::string& tag, std::function<bool()> isReady, std::function<void()> after) {
    // Asks isReady at each press, so the button tells the present state and not that of the start.
    AddButton(tag + ": ready?", [this, tag, isReady] { AddMessage(Format("[{0}] initialized: {1}", tag, isReady())); });
    if (!isReady()) RunRoutine(TellWhenReady(tag, isReady, std::move(after)));
}

// The parameters are taken by value on purpose: a coroutine keeps its own copies of them over the
// wait, while references could point to strings and functions that the caller has long destroyed.
Routine CorSDKExample::TellWhenReady(std::string tag, std::function<bool()> isReady, std::function<void()> after) {
    co_await Until(isReady);
    AddMessage(Format("[{0}] initialized: {1}", tag, true));
    if (after) after();
}

// Adds one line to the log and shows the whole log again. Info goes in as it is; a warning is
// wrapped in yellow and an error in red, so the label has to understand rich text.
void CorSDKExample::AddMessage(const std::string& message, MsgType type) {
    const auto color = type == MsgType::Warning ? "yellow" : "red";
    log += (type == MsgType::Info ? message : Format("<color={0}>{1}</color>", color, message)) + "\n";
    text->SetText(log);
    RunRoutine(ScrollToEnd());
}

Routine CorSDKExample::ScrollToEnd() {
    // The order counts: the new line must be laid out before the position is set, or the view
    // would stop at the end of the former, shorter text. Position 0 is the bottom.
    co_await FrameEnd();
    Canvas::LayoutAll();
    scroll->SetVerticalPosition(0);
}

void CorSDKExample::Describe(TypeBuilder<CorSDKExample>& t) {
    using C = CorSDKExample;
    t.Base<Component>();
    t.Fields<&C::text, &C::scroll, &C::valueType, &C::key, &C::buttonPattern>();
}
REGISTER_COMPONENT(CorSDKExample);

// ---- TestCorPassport

Routine TestCorPassport::LogPlayerId() {
    // Called anew each frame, for the service may be registered only after this component has
    // started.
    const auto find = [] { return app::CorSDK::GetService<app::ICorPassport>(); };
    while (!find()) co_await NextFrame();
    const auto passport = find();
    // Called once, as soon as the service is found; the id is read only when the service says that
    // it is initialized.
    passport->Init();
    while (!passport->IsInitialized()) co_await NextFrame();
    Log::Info(passport->COR_ID());
}

void TestCorPassport::Describe(TypeBuilder<TestCorPassport>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(TestCorPassport);

}  // namespace devtools
