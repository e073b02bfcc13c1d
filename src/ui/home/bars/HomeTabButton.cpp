/*
 * Ties a button to one tab, _sceneType, and keeps its look in step with the current tab. The
 * handlers of bus messages compare the tab they are sent with _sceneType and ignore the rest,
 * except that a switch to another tab turns the button back. A tap goes through OnClickBtn, which
 * announces the tab, shows the button as current, then runs the extras and the analytics.
 * SetActive sets the text colour and whether a tap counts, and leaves the motion to PlayClickAnim,
 * which a subclass may replace.
 */
#include "ui/home/bars/HomeTabButton.h"

#include "analytics/AnalyticsHelper.h"
#include "analytics/ScenePopupTracking.h"
#include "app/LogV2.h"
#include "app/MessagePayloads.h"
#include "config/ABTestManager.h"
#include "config/ConfigManager.h"
#include "config/tables/ConfigCosmeticsShop.h"
#include "engine/ui/Button.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "player/session/GlobalService.h"
#include "songs/audio/AudioEffectManager.h"
#include "themes/shop/CosmeticShopEventTracking.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace home {

using analytics::AnalyticsHelper;
using app::Message;
using app::MessageBus;
using app::MessageBusType;

REGISTER_COMPONENT(HomeTabButton);

void HomeTabButton::Describe(TypeBuilder<HomeTabButton>& t) {
    using H = HomeTabButton;
    t.Base<Component>();
    t.Fields<&H::_sceneType, &H::_displayText, &H::_notificationObject, &H::_inactiveColor, &H::_iconInactive,
             &H::_iconActive, &H::_activeBG, &H::_buttonRect, &H::_originalY, &H::moveUpDistance, &H::animDuration>();
    t.Property<&H::InactiveColor, &H::SetInactiveColor>("inactiveColor");
}

// ---- what the shell says

void HomeTabButton::OnCreate() {
    // Not in Listeners, because OnVisible can hide this very object: after OnDisable the message
    // that shows it again would go unheard.
    MessageBus::Subscribe(MessageBusType::SetVisibilityBotBtn, {this, &HomeTabButton::OnVisible});
    _button = GetComponent<Button>();
    if (_button) _button->OnClick.AddOnce(this, &HomeTabButton::OnClickBtn);
    // The button starts as not current, without a fade; the first SetActive(true) brings these two
    // in.
    if (_activeBG) _activeBG->Object()->SetActive(false);
    if (_displayText) _displayText->Object()->SetActive(false);
}

// OnEnable and OnDisable both use this list, so a message added here is also dropped again.
MessageBus::Listeners HomeTabButton::Listeners() {
    using H = HomeTabButton;
    return {{MessageBusType::OnChangeSceneType, {this, &H::OnSwitchSceneType}},
            {MessageBusType::LockSongShard, {this, &H::FromLockSongShard}},
            {MessageBusType::ShowBotButtomNotification, {this, &H::OnShowBotButtonNotification}}};
}

void HomeTabButton::OnEnable() { MessageBus::Subscribe(Listeners()); }

void HomeTabButton::OnDisable() { MessageBus::Unsubscribe(Listeners()); }

void HomeTabButton::OnSwitchSceneType(const Message& message) {
    SetActive(message.data.Get<MergeSceneType>() == _sceneType);
}

// With a tab and whether it is there.
void HomeTabButton::OnVisible(const Message& message) {
    const auto* pair = message.data.Exactly<std::vector<Value>>();
    // The payload must be exactly two values, the tab first; a message of another shape or for
    // another tab changes nothing.
    if (!pair || pair->size() != 2 || pair->front().Get<MergeSceneType>() != _sceneType) return;
    // The look is reset whether the button is being shown or hidden, so it comes back as not
    // current until the next tab switch.
    SetActive(false);
    Object()->SetActive(pair->back().Get(false));
}

// Stands in for a tap made elsewhere: it logs the shard click, then takes the whole path of a real
// tap, with its announcement, sound and analytics.
void HomeTabButton::FromLockSongShard(const Message& message) {
    if (message.data.Get<MergeSceneType>() != _sceneType) return;
    AnalyticsHelper::LogSongShardClick();
    OnClickBtn();
}

void HomeTabButton::OnShowBotButtonNotification(const Message& message) {
    const auto dot = message.data.Get<app::BotItemNotificationData>();
    // The dot is more than a sign: OpenExtras reads whether it is lit when the cosmetic shop is
    // tapped.
    if (dot && dot->SceneType == _sceneType && _notificationObject) _notificationObject->SetActive(dot->Show);
}

// ---- how it looks

void HomeTabButton::SetActive(bool isActive) {
    if (_displayText) _displayText->color = isActive ? Color::White : _inactiveColor;
    // With the current button closed to taps, a second tap cannot announce and log the same tab
    // again.
    if (_button) _button->interactable = !isActive;
    PlayClickAnim(isActive);
}

void HomeTabButton::PlayClickAnim(bool isActive) {
    if (_buttonRect) {
        KillTweens(_buttonRect);
        // The target is reckoned from _originalY and not from where the button is now, so cut-off
        // moves do not add up: from 0 with a distance of 20 it ends at 20 or at 0.
        MoveAnchoredYTo(_buttonRect, _originalY + (isActive ? moveUpDistance : 0), animDuration).OwnedBy(this);
    }
    FadeAndSetActive(_iconActive, isActive);
    FadeAndSetActive(_iconInactive, !isActive);
    FadeAndSetActive(_displayText, isActive);
    FadeAndSetActive(_activeBG, isActive);
}

void HomeTabButton::FadeAndSetActive(const Ref<Element>& element, bool show) {
    if (!element) return;
    // Has to be on before the fade starts, or the fade in would not be seen.
    if (show) element->Object()->SetActive(true);
    // An earlier fade out must not reach its end, for it would switch off an element that is being
    // shown again.
    KillTweens(element);
    // The element is switched off only when its fade out is done. The lambda holds copies of the
    // handle and of show, so it does not depend on the caller's reference.
    FadeTo(element, show ? 1 : 0, animDuration).OwnedBy(this).OnComplete(this, [=] {
        if (!show) element->Object()->SetActive(false);
    });
}

// ---- a tap

void HomeTabButton::OnClickBtn() {
    analytics::ScenePopupTracking::StoreCurrentScene(ToText(_sceneType));
    MessageBus::Announce({MessageBusType::SetSceneType, _sceneType});
    // The button shows itself as current without waiting for OnChangeSceneType; that message later
    // sets the same look and turns the other buttons back.
    SetActive(true);
    songs::AudioEffectManager::Instance()->PlayTabChange();
    OpenExtras();
    AnalyticBtnClick(_sceneType);
}

void HomeTabButton::OpenExtras() {
    const auto tests = config::ABTestManager::Instance();
    if (_sceneType == MergeSceneType::COSMETIC_SHOP && _notificationObject && _notificationObject->IsActive()) {
        const auto shop = config::ConfigManager::Instance()->CosmeticsShop;
        // No popup opens where the shop table is missing or does not know the reward's id.
        const auto reward = shop ? shop->GetCosmeticById(tests->CosmeticShop().idRewardTile) : nullptr;
        if (reward) navigation::SV_Root::Instance()->LoadPopup(navigation::PopupID::RewardCosmeticShop, reward);
    }
    if (_sceneType == MergeSceneType::DISCOVERY && tests->ABTestNextEvolution().isUsingSongShard)
        MessageBus::Announce({MessageBusType::SongShardNotiEnable, true});
}

void HomeTabButton::AnalyticBtnClick(MergeSceneType tab) {
    using enum MergeSceneType;
    using Place = navigation::SceneLocationForAnalytics;
    // What a tap on one tab reports. A field left empty skips its step, so a new tab needs only a
    // row in the table. The two strings are read by their first character and must be "" and not
    // null.
    struct Rule {
        MergeSceneType tab;
        const char* songPlayType;  // empty: stays
        std::optional<Place> location;
        const char* placement;  // empty: not logged as a tap on the bar
        void (*further)();
    };
    // For COSMETIC_SHOP the song play type stays as it was, the location becomes shop, no tap on
    // the bar is logged, and the shop's own log function runs.
    static const Rule rules[] = {
        {SONGLIST, "", {}, "home", nullptr},
        {LEADERBOARD, "leaderboard", Place::leaderboard, "leaderboard", &AnalyticsHelper::LogLeaderboardImpression},
        {ONLINE, "battle_mode", Place::battle_mode, "onlinemode", nullptr},
        {DISCOVERY, "discovery", Place::discovery, "search", nullptr},
        {HOME, "home", Place::home, "", nullptr},
        {COSMETIC_SHOP, "", Place::shop, "", &themes::CosmeticShopEventTracking::LogBottomClickShopTab},
        {PROFILE, "profile", Place::profile, "profile", &AnalyticsHelper::LogProfileImpression},
        {BATTLE_MODE, "battle_mode", Place::battle_mode, "battle_mode", &AnalyticsHelper::LogBattleImpression},
        {LEVEL_JOURNEY, "", Place::level_journey, "level_journey", nullptr},
    };
    // Takes the first row that matches, so a second row for the same tab would have no effect.
    const auto rule = std::ranges::find(rules, tab, &Rule::tab);
    // An unlisted tab only loses its reporting: OnClickBtn has announced it before this is
    // reached.
    if (rule == std::end(rules)) return app::LogV2::LogError("Not yet define this bot click " + ToText(tab));
    if (*rule->songPlayType) player::GlobalService::Instance()->CurrentSongPlayType = rule->songPlayType;
    if (rule->location) navigation::SceneManager::Instance()->SetSceneLocation(*rule->location);
    if (*rule->placement)
        AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::BOTTOM_CLICK, AnalyticsHelper::PLACEMENT, rule->placement);
    if (rule->further) rule->further();
}

}  // namespace home
