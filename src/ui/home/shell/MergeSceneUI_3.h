// The home screen, to which the game returns between songs: tabs with their panels, a bar above and one below. What the
// panels show is their own affair. This joins the parts when the screen opens, decides which tabs there are, and hears
// the back key. Opened with a MergeSceneType it shows that tab, else the one that was left last:
//
//     SceneManager::Instance()->OpenScene(Scenes::MergeSceneUI_3, MergeSceneType::HOME);
//
// A running party lends it a picture, a colour and an effect.
#pragma once
#include "app/MessageBus.h"
#include "engine/base/Color.h"
#include "engine/draw/Sprite.h"
#include "ui/home/Room.h"
#include "ui/navigation/MergeSceneType.h"
#include "ui/navigation/SSController.h"

namespace engine {
class Image;
class RectTransform;
}  // namespace engine
namespace navigation {
class CanvasGroupController;
}

namespace home {

class ContentSceneController;
class HomeTabButton;
class LayoutController;
class LayoutSceneType;

// Covers the screen from the tap on a song until the board is there, and what hangs there is drawn up. Should the board
// fail to come, the menu shows again.
class MergeSceneUISmoothLoading : public Component {
public:
    Ref<SceneObject> plain;  // its picture, unless the loading screen has a show of its own
    Ref<RectTransform> leaving;

    void Activate();
    void Deactivate();

    void OnEnable() override { RunRoutine(WaitForBoard()); }
    static void Describe(TypeBuilder<MergeSceneUISmoothLoading>& t);

private:
    Routine WaitForBoard();
};

class MergeSceneUI_3 : public navigation::SSController {
public:
    using MergeSceneType = navigation::MergeSceneType;
    using NavigateData = navigation::NavigateData;

    Task<> Navigate(NavigateData data);  // to a place inside a tab
    void OnProfileClick();

    const Ref<RectTransform>& TopUIRoot() const { return _topUIRoot; }      // for widgets of events
    const Ref<RectTransform>& RootContent() const { return _rootContent; }  // holds the card of the last result

    void OnSet(const Value& data) override;
    void OnKeyBack() override;
    void OnStartWithoutSceneManager() override { OnSet({}); }
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void OnFocusApp(bool focused) override;
    static void Describe(TypeBuilder<MergeSceneUI_3>& t);

private:
    app::MessageBus::Listeners Listeners();
    void OnShowLoading(const app::Message&);
    void OnHideMergeSceneUI(const app::Message& message) { ShowInterface(false, message); }
    void OnShowMergeSceneUI(const app::Message& message) { ShowInterface(true, message); }
    void OnSwitchGameMode(const app::Message&);
    void OnPopupClose(const app::Message&);
    void OnClickSongsBanner(const app::Message& message);
    void OnChangeSceneType(const app::Message& message);
    void OnMergeSceneNavigate(const app::Message& message);
    void ShowInterface(bool isShown, const app::Message& message);
    Task<> Follow(Value data, std::string complaint);

    void CheckOrderBotItem();
    void CountLogin();
    void PlayNewSongShard();
    Routine PlaySongOfTheDay();
    void DressForParty();

    Ref<SceneObject> partyEffect;
    std::optional<std::pair<Asset<Sprite>, Color>> plainLook;  // of background and bottom bar, for after a party

    // ---- set by its scene; all but the first two may be none

    Ref<LayoutController> controlLayout;
    Ref<ContentSceneController> controlContentScene;
    Ref<SceneObject> _groupUserProfile;
    Ref<MergeSceneUISmoothLoading> SmoothSceneChange;
    Ref<navigation::CanvasGroupController> UICanvasGroup;
    std::vector<Ref<HomeTabButton>> _botBtnItems;      // of all tabs that there may be
    std::vector<Ref<LayoutSceneType>> _botSceneTypes;  // likewise
    Ref<Image> background, bottomImg;                  // a party changes them
    Ref<SceneObject> vfxParent;
    Ref<RectTransform> _topUIRoot, _rootContent;
};

}  // namespace home
