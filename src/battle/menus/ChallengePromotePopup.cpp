/*
 * Shows an invitation to the song challenge and remembers in Settings that it has been dealt with.
 * ShowIfDue decides from the feature flag and the saved key; OnCreate wires the buttons, and OnSet
 * prepares each showing. Closing and accepting both end in OnClose, which writes the key.
 */
#include "battle/menus/ChallengePromotePopup.h"

#include "analytics/AnalyticsHelper.h"
#include "app/registry/Singleton.h"
#include "config/ConfigManager.h"
#include "config/flags/FeatureConfig.h"
#include "engine/data/Settings.h"
#include "engine/ui/Button.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace battle {

using analytics::AnalyticsHelper;

void ChallengePromotePopup::ShowIfDue() {
    if (app::Singleton::FeatureConfig()->ChallengePromoteConfig.IsEnabled() &&
        Settings::GetInt(CHALLENGE_PROMOTE_SHOW_KEY) != 1)
        navigation::SV_Root::Instance()->LoadPopup(navigation::PopupID::ChallengePromotePopup);
}

void ChallengePromotePopup::OnCreate() {
    for (const auto& button : {_closeButton, _xCloseButton})
        button->OnClick.Add(this, &ChallengePromotePopup::ClosePopoup);
    _moveToChallengeButton->OnClick.Add(this, &ChallengePromotePopup::MoveToChallengeTab);
}

void ChallengePromotePopup::OnSet(const Value& data) {
    SVView::OnSet(data);
    // MoveToChallengeTab switches these two off, so they must be switched on again for a new
    // showing.
    _moveToChallengeButton->interactable = _closeButton->interactable = true;
    LogEventShow();
}

void ChallengePromotePopup::ClosePopoup() {
    LogEventClose();
    OnClose();
}

void ChallengePromotePopup::MoveToChallengeTab() {
    static constexpr auto tab = navigation::MergeSceneType::BATTLE_MODE;
    // Set before the scene is asked for, so a second tap on the same button cannot request it
    // twice.
    _moveToChallengeButton->interactable = _closeButton->interactable = false;
    // The popup closes inside this callback, not at the tap, so the key is not written by this
    // path until the callback runs. The tab is static and needs no capture.
    const auto arrive = [this](const Ref<navigation::SSController>&) {
        OnClose();
        config::ConfigManager::Instance()->SetCurrentSceneType(tab);
    };
    navigation::SceneManager::Instance()->OpenScene(navigation::Scenes::MergeSceneUI_3, tab, false, false,
                                                    {this, arrive});
    LogEventMove();
}

void ChallengePromotePopup::OnClose() {
    SVView::OnClose();
    // Written on closing rather than on showing: if the app ends while the popup is open, it is
    // due again next time.
    Settings::SetInt(CHALLENGE_PROMOTE_SHOW_KEY, 1);
}

void ChallengePromotePopup::LogEventShow() { AnalyticsHelper::LogScreenShow("popup_activate_song_challenge"); }

// Shares its event name with LogEventClose; only the id tells the two apart.
void ChallengePromotePopup::LogEventMove() {
    AnalyticsHelper::LogNormalAnalytic("button_click", "id", "song_challenge_join");
}

void ChallengePromotePopup::LogEventClose() {
    AnalyticsHelper::LogNormalAnalytic("button_click", "id", "song_challenge_close");
}

void ChallengePromotePopup::Describe(TypeBuilder<ChallengePromotePopup>& t) {
    using C = ChallengePromotePopup;
    t.Base<SVView>();
    t.Fields<&C::_closeButton, &C::_xCloseButton, &C::_moveToChallengeButton>();
}
REGISTER_COMPONENT(ChallengePromotePopup);

}  // namespace battle
