// A tab button in its older form. It answers the shell and a tap as HomeTabButton does, but shows that it is current by
// a bar that all tabs share, and can carry the countdown of an event.
#pragma once
#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "app/signals/MenuSignals.h"
#include "engine/base/DateTime.h"
#include "engine/draw/Material.h"
#include "engine/scene/Component.h"
#include "engine/task/CancelToken.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/home/Room.h"
#include "ui/home/bars/HomeTabButton.h"
#include "ui/navigation/visualstate/VisualState.h"
#include "ui/navigation/widgets/buttons/ScaleAnimBar.h"

namespace home {

class BotBtnItemTimer : public Component {
public:
    void SetUp(const app::BotItemTimerNotification& data);
    void StartTimer(Span timeSpan);

    static void Describe(TypeBuilder<BotBtnItemTimer>& t);

private:
    Task<> CountDown(double end, CancelToken token);

    Ref<Label> _timerText;
    Ref<Image> _background;
    Asset<Material> _backgroundMaterial;  // its own, so that it turns grey alone
    CancelSource _cancellationTokenSource;
};

class BotBtnItem : public HomeTabButton {
public:
    void OnCreate() override;
    static void Describe(TypeBuilder<BotBtnItem>& t);

private:
    void PlayClickAnim(bool isActive) override;
    void OnTimer(const app::BotItemTimerNotification& data);

    Ref<navigation::ScaleAnimBar> _activeBar;
    Ref<navigation::VisualState> _buttonVisualState;
    Ref<BotBtnItemTimer> _eventTimer;
    Ref<app::SignalBus> _signalBus;
};

// A search button that is there while Discover is.
class DiscoveryBotBtnItem : public Component {
public:
    void OnSearchClick();

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<DiscoveryBotBtnItem>& t);

private:
    void OnChangeSceneType(const app::Message& message);

    Ref<Button> SearchBtn;
};

}  // namespace home
