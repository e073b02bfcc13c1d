/*
 * Fills the profile panel from the player's data and the current language, and passes its buttons
 * on to popups, screens and messages. OnEnable subscribes to the bus and then refreshes everything
 * once, so changes made while the panel was hidden are caught up. After that a message leads to
 * RefreshProfile or RefreshLanguage. Texts are set at once, whereas the avatar and the flags
 * arrive later through ShowWhenLoaded. OnDisable undoes the subscription and the pending
 * engagement log.
 */
#include "ui/home/profile/UserProfileUGUI.h"

#include "analytics/AnalyticsHelper.h"
#include "analytics/consent/CMPWrapper.h"
#include "app/LogV2.h"
#include "app/registry/Singleton.h"
#include "assets/loading/AddressableAssetsDatabase.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "config/remote/GameConfigModel.h"
#include "engine/base/Number.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"
#include "engine/draw/Sprite.h"
#include "player/profile/PlayerDataService.h"
#include "ui/home/bars/LayoutController.h"
#include "ui/home/prompts/RateMessagePopup.h"
#include "ui/home/settings/ChooseLanguagePopUp.h"
#include "ui/navigation/MergeSceneType.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace home {

using analytics::AnalyticsHelper;
using app::LogV2;
using app::MessageBus;
using app::MessageBusType;
using config::ConfigManager;
using config::GameConst;
using navigation::MergeSceneType;
using navigation::PopupID;
using navigation::SceneManager;
using navigation::SV_Root;
using player::PlayerDataService;

using assets::AddressableAssetsDatabase;
using navigation::Scenes;

REGISTER_COMPONENT(UserProfileUGUI);

void UserProfileUGUI::Describe(TypeBuilder<UserProfileUGUI>& t) {
    using U = UserProfileUGUI;
    t.Base<Component>();
    t.Fields<&U::ImgAvatar, &U::imgLanguageFlag, &U::imgFlag, &U::txtName, &U::txtStar, &U::txtCrown, &U::txtLanguage,
             &U::privactOptionsBtn, &U::_privacyLinkButton, &U::closeButton, &U::imageFrameAvatar, &U::doubleExp>();
    t.Operations<&U::OnEditProfileClicked, &U::OnEditAvatarClicked, &U::OnChooseLanguageClicked, &U::OnSettingsClicked,
                 &U::OnCloseUserProfile, &U::OnEditPrivacyOptions, &U::OnShowPopupRating>();
}

namespace {

// Takes the image by value, as nobody waits for this task and it may outlast the method that began
// it.
Task<> ShowWhenLoaded(Ref<Image> image, Task<Asset<Sprite>> loading) {
    const auto sprite = co_await loading;
    // The image may have gone during the loading.
    if (!image) co_return;
    // A sprite that failed to load hides the image instead of leaving an empty one; a later
    // success shows it again.
    image->Object()->SetActive(static_cast<bool>(sprite));
    image->sprite = sprite;
}

}  // namespace

// Built anew for both Subscribe and Unsubscribe, so the two lists agree. A new message type
// belongs here and nowhere else.
MessageBus::Listeners UserProfileUGUI::Listeners() {
    using enum MessageBusType;
    MessageBus::Listeners all = {{LanguageChanged, {this, &UserProfileUGUI::OnLanguageChanged}}};
    // These five share one handler that redraws the whole profile, whichever part has changed.
    for (const auto type : {SwitchBackToHome, LogedIntoServer, UserLevelChanged, SetUserAvatar, SetUsername})
        all.push_back({type, {this, &UserProfileUGUI::OnProfileChanged}});
    return all;
}

void UserProfileUGUI::OnCreate() {
    // Hooked at creation, because doing it in OnEnable would add the handler again at every
    // opening.
    if (_privacyLinkButton) _privacyLinkButton->OnClick.Add(this, &UserProfileUGUI::OnClickPrivacyLink);
}

void UserProfileUGUI::OnStart() {
    if (privactOptionsBtn) privactOptionsBtn->Object()->SetActive(analytics::CMPWrapper::isPrivacyOptionsRequired());
}

void UserProfileUGUI::OnEnable() {
    MessageBus::Subscribe(Listeners());
    RefreshProfile();
    RefreshLanguage();
    // Counts as engagement only when the panel stays open for three seconds; a quicker exit
    // cancels the call in OnDisable.
    engagement = After(this, 3, &UserProfileUGUI::LogProfileEngagement);
    // The setting holds a number as text. If it can't be parsed, no countdown starts.
    const auto since = ParseLong(Settings::GetText(GameConst::CACHE_DOUBLE_EXP_MAR1));
    // The call belongs to the countdown and not to this panel, and takes copies of what it needs,
    // since it runs after this method's locals have gone.
    if (doubleExp && since) After(doubleExp, 0, [countdown = doubleExp, since] { countdown->ShowFirstReward(*since); });
}

void UserProfileUGUI::OnDisable() {
    MessageBus::Unsubscribe(Listeners());
    engagement.Cancel();
}

void UserProfileUGUI::RefreshProfile() {
    const auto profile = PlayerDataService::Instance()->GetPlayerData();
    // Without a profile the panel keeps its former contents.
    if (!profile) return LogV2::LogError("Fail to get Data");
    // An empty name is replaced by a translated text. That text is chosen here and not in
    // RefreshLanguage, so a change of language alone leaves it until the next profile refresh.
    if (txtName)
        txtName->SetText(profile->username.empty() ? Localization::Get("profile.nameless") : profile->username);
    if (txtStar) txtStar->SetText(profile->GetTotalStar());
    if (txtCrown) txtCrown->SetText(profile->GetTotalCrown());
    // With the bottom bar hidden the player has no tabs to leave by, so the panel offers its own
    // way out.
    Show(closeButton, LayoutController::HidesBottomBar());
    if (imageFrameAvatar) imageFrameAvatar->LoadSprite(profile->LevelNew());
    if (imgFlag) ShowWhenLoaded(imgFlag, AddressableAssetsDatabase::GetCountryFlag(profile->country));
    if (ImgAvatar) ShowWhenLoaded(ImgAvatar, AddressableAssetsDatabase::GetAvatar(profile->avatarId));
}

void UserProfileUGUI::RefreshLanguage() {
    const auto language = Localization::Language();
    if (txtLanguage) txtLanguage->SetText(language);
    const auto flag = ConfigManager::Instance()->configs->supportedLanguages.Get(language);
    // A language without a flag in the configuration leaves the former picture in place.
    if (imgLanguageFlag && !flag.empty())
        ShowWhenLoaded(imgLanguageFlag, AddressableAssetsDatabase::GetLanguageFlag(flag));
}

void UserProfileUGUI::OnEditProfileClicked() { SceneManager::Instance()->OpenPopup(Scenes::EditUserProfilePopUp); }

void UserProfileUGUI::OnEditAvatarClicked() {
    AnalyticsHelper::LogNormalAnalytic("avatar_profile_click");
    SceneManager::Instance()->OpenPopup(Scenes::EditAvatarPopUp);
}

void UserProfileUGUI::OnChooseLanguageClicked() { SceneManager::Instance()->OpenPopup(Scenes::ChooseLanguagePopUp); }

void UserProfileUGUI::OnSettingsClicked() { SV_Root::Instance()->LoadScreen(PopupID::UserProfilerPopup, true); }

void UserProfileUGUI::OnCloseUserProfile() {
    // Leaving the panel is a change of tab: the message asks for HOME, and whoever listens to
    // SetSceneType reacts.
    MessageBus::Announce({MessageBusType::SetSceneType, MergeSceneType::HOME});
}

void UserProfileUGUI::OnEditPrivacyOptions() {
    analytics::CMPWrapper::ShowPrivacyOptionsForm({this, [this](bool) {
                                                       // Asks again whether the options are required, since
                                                       // the answer may differ once the form is done. The
                                                       // button is greyed out here and not hidden, as
                                                       // OnStart would do.
                                                       if (privactOptionsBtn)
                                                           privactOptionsBtn->interactable =
                                                               analytics::CMPWrapper::isPrivacyOptionsRequired();
                                                   }});
}

void UserProfileUGUI::OnShowPopupRating() { SV_Root::Instance()->LoadPopup(PopupID::RateMessagePopup); }

void UserProfileUGUI::OnClickPrivacyLink() {
    // Does nothing while there is no game info to take the address from.
    if (const auto info = app::Singleton::GameConfigManager()->GameInfo()) OpenAddress(info->PrivacyUrl());
}

void UserProfileUGUI::LogProfileEngagement() { AnalyticsHelper::LogProfileEngagement(); }

}  // namespace home
