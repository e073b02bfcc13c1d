// The game's end of push messaging: topics, the device's token, and the actions of messages that the player has opened.
// Every device listens to the topics; all else is set up by Init, which the start calls in developer mode only.
#pragma once
#include "app/Singletons.h"
#include "engine/device/Permissions.h"
#include "engine/device/PushMessages.h"
#include "social/Room.h"

namespace social {

enum class FirebaseMessageType : int { ALL_MESSAGE_TYPE = 1, FRIEND_MESSAGE = 2 };
void Describe(EnumBuilder<FirebaseMessageType>& e);

class FirebaseMessageService : public app::MonoSingleton<FirebaseMessageService> {
public:
    static constexpr const char* NOTIFICATION_SOUNDS[] = {"winresult", "openchest", "musiclist", "noti_1"};
    static std::string FCM_BACKEND_REQUEST_URL();
    static std::string FCM_BACKEND_ACCESS_KEY();

    static void Init();
    static void InitializeFirebase();  // once the remote services are ready
    static std::string GetToken();     // of this run, else of an earlier one, else ""
    static void Subcribe(FirebaseMessageType pushType);
    static void UnSubcribe(FirebaseMessageType pushType);

    void FinishInit();
    void OnRequestedPermission(PermissionAnswer) { FinishInit(); }
    void Send(const PushMessage&) {}
    Task<> SendTokenToServer(std::string token);

    void OnFocusApp(bool focused) override;
    static void Describe(TypeBuilder<FirebaseMessageService>& t) { t.Base<MonoSingleton>(); }

private:
    static void RequestPostNotificationPermission();
    static void CreateNotificationChannels();
    void RegisterEvents();
    Task<> CheckSendToken();
    void OnTokenReceived(std::string token);
    void OnMessageReceived(PushMessage message);

    std::string pushToken;
    bool isListening = false;
};

}  // namespace social
