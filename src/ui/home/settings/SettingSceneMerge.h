// The settings page: the player's switches, and the ways to language, tutorial, feedback and credits. Each row calls
// one of these operations. Its template is "Scene/UGUI/UGUI_Setting"; UserProfilerPopup shows it.
#pragma once
#include "config/remote/AbTests.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "ui/home/Room.h"
#include "ui/navigation/MenuState.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace ads {
class ItemCrossPromotionSongList_UI;
}

namespace home {

class SettingSceneMerge : public Component {
public:
    void OnSoundChange();
    void OnHapticChange();
    void CheckEnableHaptic();
    void UpdateHapticState();
    void OnMusicSyncClicked();
    void OnPerfectAreaSetting();
    void OnChooseLanguageClicked();
    void OnTutorialClicked();
    void OnFeedbackButtonClicked();
    void OnRequestButtonClicked();
    void LogFbClicked();
    void LikeFanpage();
    void OnClickMoreGames();
    void OnClickThankPopUp();
    void OnClickSpecialThankPopup();
    void OnAboutCorvelle();
    void OnPermissionBtnClicked();
    void onCompletedRequest(std::string result);
    void OnTermOfUserClicked();
    void OnPrivatePolicesClicked();
    void CloseScene();
    void ResetContentScrollView();

    // These do nothing outside the developers' mode.
    void OnQuickAmazonChange(Ref<Toggle> toggle);
    void ClearApply();  // forgets all settings and quits

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<SettingSceneMerge>& t);

private:
    void ShowSound() const;
    void SaveSound() const;
    void ShowLanguage() const;

    std::vector<Ref<SceneObject>> groupSoundOn, groupSoundOff;
    Ref<SceneObject> hapticBtn, tutorialActive;
    Ref<ads::ItemCrossPromotionSongList_UI> itemCross;
    Ref<navigation::VisualState> hapticVS;  // off, on
    Ref<ScrollView> scrollContent;
    Ref<SceneObject> permissionBtn, TermOfUserGo, PrivatePolicesGo, perfectLineSetting, syncAudioObj;
    Ref<Label> language;
    Shared<config::AbTestModel> model;

    bool enableSound = true;
    navigation::SceneLocationForAnalytics lastScreen{};
};

}  // namespace home
