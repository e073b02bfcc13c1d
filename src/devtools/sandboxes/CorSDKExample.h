// For developers: buttons that ask and exercise the shared services, and a log of their answers. Identity and event
// gateway are those of CorSDK; analytics, remote config, attribution and videos are the game's own.
#pragma once
#include "devtools/Room.h"
#include "engine/scene/Component.h"

namespace engine {
class Dropdown;
class InputField;
class Label;
class ScrollView;
}  // namespace engine
namespace ads {
struct AdsEvent;
}
namespace app {
class ICorPassport;
class IEventGateway;
}  // namespace app

namespace devtools {

class CorSDKExample : public Component {
public:
    enum class MsgType { Info = 0, Warning = 1, Error = 2 };

    Ref<Label> text;
    Ref<ScrollView> scroll;
    Ref<Dropdown> valueType;  // text, number, boolean
    Ref<InputField> key;

    void OnStart() override;
    static void Describe(TypeBuilder<CorSDKExample>& t);

private:
    void SetUpIdentity();
    void SetUpGateway();
    void SetUpAnalytics();
    void SetUpRemoteConfig();
    void SetUpAttribution();
    void SetUpVideos();
    void AddButton(const std::string& title, std::function<void()> action);
    // The button that tells whether it is ready; one that is not yet tells so by itself later, and then runs `after`.
    void AddReadiness(const std::string& tag, std::function<bool()> isReady, std::function<void()> after = {});
    Routine TellWhenReady(std::string tag, std::function<bool()> isReady, std::function<void()> after);
    Task<> Fetch();
    void GetValue();
    void OnAdsEvent(const ads::AdsEvent& event);
    void AddMessage(const std::string& message, MsgType type = MsgType::Info);
    Routine ScrollToEnd();

    Ref<SceneObject> buttonPattern;  // switched off, where its copies go
    Ref<app::ICorPassport> passport;
    Ref<app::IEventGateway> gateway;
    std::string log;
};

// Waits for the identity service, starts it, and writes the player's id to the log.
class TestCorPassport : public Component {
public:
    void OnStart() override { RunRoutine(LogPlayerId()); }
    static void Describe(TypeBuilder<TestCorPassport>& t);

private:
    static Routine LogPlayerId();
};

}  // namespace devtools
