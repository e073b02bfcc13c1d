/*
 * Connects the game to push messages: it asks for permission, makes the notification channels,
 * listens for tokens and messages, and passes the action of an opened message to the deep links.
 * Init does this in that order. A platform call that throws is logged and the next step still
 * runs. The token is held in memory and in the settings, and messages are fetched again whenever
 * the app regains focus.
 */
#include "social/notifications/FirebaseMessageService.h"

#include "analytics/AnalyticsHelper.h"
#include "app/Deployment.h"
#include "app/LogV2.h"
#include "engine/base/Format.h"
#include "engine/data/Settings.h"
#include "engine/data/WebRequest.h"
#include "engine/device/LocalNotifications.h"
#include "social/notifications/NotificationDeepLink.h"
#include "social/notifications/NotificationsSettingHandler.h"

namespace social {

using app::LogV2;

REGISTER_COMPONENT(FirebaseMessageService);

void Describe(EnumBuilder<FirebaseMessageType>& e) {
    using enum FirebaseMessageType;
    // The topics are subscribed to by the text of these values, so renaming one changes the topic.
    e.Values<ALL_MESSAGE_TYPE, FRIEND_MESSAGE>();
}

namespace {

// The first key holds the last token that the device received, the second the last that the server
// accepted.
constexpr const char *ReceivedTokenKey = "Firebase_Push", *RegisteredTokenKey = "PushedFCMToken";

// The start goes on, whatever the platform does.
void TryPlatform(const char* complaint, const std::function<void()>& call) {
    // A throw ends the rest of `call` but not the caller. Only exceptions derived from
    // std::exception are held back.
    try {
        call();
    } catch (const std::exception& error) {
        LogV2::LogError(complaint + std::string(error.what()));
    }
}

std::string LineOf(const PushMessage& m) {
    // Looked up with find because the message is const; a missing id is written as "null".
    const auto id = m.data.find("noti_ID");
    const auto head = "OnMessageReceived! \n msg ID: " + m.id + " open: " + (m.isOpened ? "True" : "False") +
                      " from:" + m.from + " To:" + m.to + " type:" + m.type + " priority:" + m.priority +
                      " coll key:" + m.collapseKey + " timeToLive:" + ToText(m.timeToLive) + " raw:" + m.rawData +
                      " notiID: " + (id == m.data.end() ? "null" : id->second);
    // A message may carry data alone, so the notification must be checked before its texts are
    // read.
    if (!m.notification) return head + "null notification";
    const auto& n = *m.notification;
    return head + "  body:" + n.body + " body local key:" + n.bodyKey + " clickAction:" + n.clickAction +
           " title:" + n.title + " title args :" + n.titleArguments + " title local key:" + n.titleKey;
}

}  // namespace

std::string FirebaseMessageService::FCM_BACKEND_REQUEST_URL() { return app::ServiceAddress("push", "/user"); }
std::string FirebaseMessageService::FCM_BACKEND_ACCESS_KEY() { return app::PackagedKey("pushAccessKey"); }

void FirebaseMessageService::Init() {
    RequestPostNotificationPermission();
    CreateNotificationChannels();
    // The instance must exist by now, as it is used without a check.
    Instance()->FinishInit();
}

void FirebaseMessageService::FinishInit() {
    RegisterEvents();
    CheckSendToken();
}

void FirebaseMessageService::InitializeFirebase() {
    Subcribe(FirebaseMessageType::ALL_MESSAGE_TYPE);
    Subcribe(FirebaseMessageType::FRIEND_MESSAGE);
}

void FirebaseMessageService::Subcribe(FirebaseMessageType type) { PushMessages::Current().Subscribe(ToText(type)); }
void FirebaseMessageService::UnSubcribe(FirebaseMessageType type) { PushMessages::Current().Unsubscribe(ToText(type)); }

void FirebaseMessageService::RequestPostNotificationPermission() {
    TryPlatform("[Deeplink] error request notification permission:", [] {
        // The player is asked only while notifications are off.
        if (!NotificationsSettingHandler::IsNotificationOn())
            Permissions::Current().Request(NotificationsSettingHandler::PERMISSION);
    });
}

void FirebaseMessageService::CreateNotificationChannels() {
    TryPlatform("[Deeplink] error create channel:", [] {
        // Android fixes a channel's sound when the channel is created, so each sound needs one of
        // its own, with the sound's name as its id.
        for (const char* sound : NOTIFICATION_SOUNDS)
            LocalNotifications::Current().RegisterChannel({.id = sound, .name = sound, .sound = sound});
    });
}

void FirebaseMessageService::RegisterEvents() {
    TryPlatform("[Deeplink] Error while register FirebaseMessaging events: ", [this] {
        auto& service = PushMessages::Current();
        // Both handlers must be in place before Deliver, or messages that have been waiting would
        // find no listener. isListening is set only when the handlers were added without a throw,
        // and so keeps OnFocusApp from delivering too early.
        service.OnToken.AddOnce(this, &FirebaseMessageService::OnTokenReceived);
        service.OnMessage.AddOnce(this, &FirebaseMessageService::OnMessageReceived);
        isListening = true;
        service.Deliver();
    });
}

void FirebaseMessageService::OnFocusApp(bool focused) {
    if (focused && isListening) PushMessages::Current().Deliver();
}

// ---- the token

std::string FirebaseMessageService::GetToken() {
    const auto service = Instance();
    // Before the component exists or has its token, the one saved by an earlier OnTokenReceived is
    // returned; "" if there was none.
    return service && !service->pushToken.empty() ? service->pushToken : Settings::GetText(ReceivedTokenKey);
}

Task<> FirebaseMessageService::CheckSendToken() {
    // Taken before the wait, so that the handler below can tell whether the component has ended
    // without touching it. In that case the failure is not logged.
    const auto life = LifeToken();
    try {
        const auto token = co_await PushMessages::Current().Token().With(life);
        LogV2::Log("[Deeplink] fcm token: " + token + " appsflyerID: " + analytics::AnalyticsHelper::GetAppsFlyerId());
        // Kept in memory only; it is OnTokenReceived that also writes the token to the settings.
        pushToken = token;
    } catch (const std::exception& error) {
        if (!life.Cancelled()) LogV2::Log(std::string("[Deeplink] request token failed: ") + error.what());
    }
}

void FirebaseMessageService::OnTokenReceived(std::string token) {
    LogV2::Log("[Deeplink] on token received: " + token);
    // Set before the guarded part, so GetToken has the new token even if saving it fails.
    pushToken = token;
    TryPlatform("OnTokenReceived: ", [&] {
        LogV2::Log("FB Received Registration Token: " + token);
        Settings::SetText(ReceivedTokenKey, token);
    });
}

Task<> FirebaseMessageService::SendTokenToServer(std::string token) {
    const auto id = analytics::AnalyticsHelper::GetAppsFlyerId();
    // The server stores a token under the AppsFlyer id, so nothing is sent while either is empty.
    if (token.empty() || id.empty()) co_return;
    auto request =
        WebRequest::PostJson(FCM_BACKEND_REQUEST_URL(),
                             Json::Object({{"key", FCM_BACKEND_ACCESS_KEY()}, {"id", id}, {"token", token}}).Write());
    request.SetTimeLimit(10);
    request.Send();
    co_await request.Finished().With(LifeToken());
    if (request.Failure() == WebFailure::None) {
        LogV2::Log("[Deeplink] finish send token to server");
        // Written only after a request without failure, so a failed one leaves the previously
        // accepted token in place. Flush follows at once instead of waiting for a later save.
        Settings::SetText(RegisteredTokenKey, token);
        Settings::Flush();
    } else {
        LogV2::LogError("[Deeplink] error: " + request.Error());
    }
    request.Dispose();
}

// ---- messages

void FirebaseMessageService::OnMessageReceived(PushMessage message) {
    app::ActionSystemLogs::Log(LineOf(message));
    CorNotificationData record;
    // The message is a copy of our own, so [] may add the missing key; a message without an action
    // then reads as "".
    record.action_data = message.data["action_data"];
    // A message that has merely arrived is logged and goes no further; the player must have opened
    // it, and it must carry an action.
    if (!message.isOpened || record.action_data.empty()) return;
    app::ActionSystemLogs::Log("Receive action Data from pushNoti: " + record.action_data);
    // The deep links take a notification record, so the action travels in one whose other members
    // keep their defaults.
    NotificationDeepLink::ProcessNotificationData(record, app::ActionFrom::PUSH_NOTIFICATION);
}

}  // namespace social
