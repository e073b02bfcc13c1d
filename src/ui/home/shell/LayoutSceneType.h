// One panel of the home screen, for one tab. Its content is a template that is made when the tab is first shown, so
// that opening home costs only what the player sees. ContentSceneController owns the panels, numbers them from left to
// right and moves them; nobody else calls them.
//
// Content has a LayoutSceneContent at its root: what slides, and what is to happen when the player comes and goes.
#pragma once
#include "engine/scene/Binding.h"
#include "engine/task/CancelToken.h"
#include "ui/home/Room.h"
#include "ui/navigation/MenuState.h"
#include "ui/navigation/MergeSceneType.h"

namespace home {

class AnimHorizontal;
class PrefabLoader;

// The places between which panels slide.
struct PanelAnchors {
    Ref<SceneObject> Center, Top, Bot, Left, Right;
};

class LayoutSceneContent : public Component {
public:
    navigation::MergeSceneType mySceneType = navigation::MergeSceneType::NONE;
    Ref<AnimHorizontal> myAnimHorizontal;
    std::vector<Binding> OnOpen;   // the tab is entered, and all this is there
    std::vector<Binding> OnClose;  // it is left

    static void Describe(TypeBuilder<LayoutSceneContent>& t);
};

class LayoutSceneType : public Component {
public:
    navigation::MergeSceneType mySceneType = navigation::MergeSceneType::NONE;
    int MyOrder = 0;

    // Answers also when there is no content to be had; the panel then stays empty.
    void LoadContent(Callback<> OnLoadFinish);
    bool IsLoaded() const { return isInit; }
    void ChangeAnimScrollview(const Ref<AnimHorizontal>& newAnim) { animScrollview = newAnim; }

    // To where it belongs while the panel of that order is in the middle: at once, or sliding.
    void InitAnimStatus(int currentOrder, const PanelAnchors& anchors);
    void StartAnim(int currentOrder, const PanelAnchors& anchors);
    // The panel of that order makes way for this one, which then comes from its own side of it.
    void ComeFrom(int formerOrder);

    void TriggerOpenEvent();  // as soon as the content is there, unless the tab is left before
    void TriggerCloseEvent();

    static void Describe(TypeBuilder<LayoutSceneType>& t);

private:
    void TakeContent();
    void FindContent();
    void Hold(const PanelAnchors& anchors);
    void Slide();
    navigation::PosCache PlaceFor(int currentOrder) const;
    Task<> Open(CancelToken token);

    Ref<AnimHorizontal> animScrollview;
    Ref<PrefabLoader> loader;
    Ref<LayoutSceneContent> content;
    bool isInit = false;
    int middleOrder = 0;                                      // of the panel in the middle, as it was said last
    navigation::PosCache side = navigation::PosCache::RIGHT;  // from which it comes
    CancelSource _onOpenCancellationTokenSource;
};

}  // namespace home
