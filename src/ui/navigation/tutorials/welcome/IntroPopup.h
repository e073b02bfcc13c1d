// The intro before the welcome screen; the scene "AB_Intro4". It hands over to the scene "OnBoarding" in its first
// frame. Its pages, which the A/B test AB_CHOOSE_ARTIST names, are laid out only when the welcome survey ends while it
// is still there.
#pragma once
#include "app/Message.h"
#include "ui/navigation/SSController.h"
#include "ui/navigation/tutorials/welcome/FirstSongStart.h"

namespace engine {
class CanvasGroup;
class ClipPlayer;
class Label;
}  // namespace engine

namespace navigation {

class SingerItem;
class SingerList;
class SnapScrollView;
class VisualState;

class IntroPopup : public SSController {
public:
    static constexpr std::string_view ChooseArtistPage = "ChooseArtist";

    void BtnNext_Click();
    void BtnPrevious_Click();
    void ButtonSkip_OnClick();
    void OnSwipe(bool val) { isDragged = val; }
    void ShowTutorial();
    void PlaySongActive();

    bool CanNextPage(std::string_view name) const;
    static bool IsForcePickSinger();
    static int ChooseArtistOption();  // -1 for a player who is not in the test
    void ShowToast(const std::string& key);

    void OnEnable() override;
    void OnDisable() override;
    void OnStart() override;
    void OnClose() override;
    void OnKeyBack() override { BtnPrevious_Click(); }
    static void Describe(TypeBuilder<IntroPopup>& t);

private:
    Routine Appear();
    void OnSurveyDone(const app::Message& message);
    void LayOutPages();
    void OnPageChanged(int index);
    void OnProgressChanged(float progress);
    void OnSingerSelected(Ref<SingerItem> item);
    void AllowNext(bool isAllowed);
    int PageCount() const { return static_cast<int>(activePages.size()); }

    Ref<VisualState> navGroupVS;  // from 0 to 1 as the last page comes
    Ref<VisualState> nextBtnVS;   // 1: it cannot go on
    Ref<VisualState> dotsVS;
    Ref<VisualState> page1ImageVS;
    std::vector<Ref<SceneObject>> dots;
    Ref<SceneObject> nxtBtnAndroid, nxtTxtAndroid, welcomeObj, animatorHand, xmasHat;
    Ref<CanvasGroup> subIntroCanvas;
    Ref<SingerList> singerList;
    Ref<SnapScrollView> snapScrollView;
    Ref<ClipPlayer> toastAnimation;
    Ref<Label> toastText;

    std::vector<std::string> activePages;
    int currentScreen = 0;
    int lastScreen = -1;  // counted from 1
    bool isDragged = false;
    FirstSongStart start;
};

}  // namespace navigation
