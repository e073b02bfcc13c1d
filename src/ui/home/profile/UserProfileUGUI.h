// The panel of the tab Profile: who the player is and what he has earned, with the ways to change name, avatar and
// language, and to the settings. Each of its parts may be missing.
#pragma once
#include "app/MessageBus.h"
#include "engine/motion/After.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/home/Room.h"
#include "ui/home/profile/AvatarFrameLevelLoader.h"
#include "ui/home/widgets/Countdowns.h"

namespace home {

class UserProfileUGUI : public Component {
public:
    void OnEditProfileClicked();
    void OnEditAvatarClicked();
    void OnChooseLanguageClicked();
    void OnSettingsClicked();
    void OnCloseUserProfile();
    void OnEditPrivacyOptions();
    void OnShowPopupRating();
    void OnClickPrivacyLink();
    void LogProfileEngagement();

    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<UserProfileUGUI>& t);

private:
    app::MessageBus::Listeners Listeners();
    void OnProfileChanged(const app::Message&) { RefreshProfile(); }
    void OnLanguageChanged(const app::Message&) { RefreshLanguage(); }
    void RefreshProfile();
    void RefreshLanguage();

    Ref<Image> ImgAvatar, imgLanguageFlag, imgFlag;
    Ref<Label> txtName, txtStar, txtCrown, txtLanguage;
    Ref<Button> privactOptionsBtn, _privacyLinkButton;
    Ref<SceneObject> closeButton;
    Ref<AvatarFrameLevelLoader> imageFrameAvatar;
    Ref<CountDownDoubleExp> doubleExp;
    DelayedCall engagement;
};

}  // namespace home
