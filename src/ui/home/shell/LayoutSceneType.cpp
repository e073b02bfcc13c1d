/*
 * Makes the content of one home panel on demand, slides it between left, centre and right, and
 * runs the bindings for opening and closing. PlaceFor turns orders into places by comparing
 * MyOrder with the order in the middle. Loading, sliding and opening run independently and meet in
 * isInit and middleOrder, so a tab change during a load still counts when the content arrives.
 * Wherever init places the animation, Hold has given it its anchors first.
 */
#include "ui/home/shell/LayoutSceneType.h"

#include "app/LogV2.h"
#include "ui/home/shell/AnimHorizontal.h"
#include "ui/home/shell/PrefabLoader.h"

namespace home {

using app::LogV2;
using navigation::PosCache;

REGISTER_COMPONENT(LayoutSceneContent);
REGISTER_COMPONENT(LayoutSceneType);

void LayoutSceneContent::Describe(TypeBuilder<LayoutSceneContent>& t) {
    using C = LayoutSceneContent;
    t.Base<Component>();
    t.Fields<&C::mySceneType, &C::myAnimHorizontal, &C::OnOpen, &C::OnClose>();
}

void LayoutSceneType::Describe(TypeBuilder<LayoutSceneType>& t) {
    t.Base<Component>();
    t.Field<&LayoutSceneType::mySceneType>();
}

// ---- content

void LayoutSceneType::LoadContent(Callback<> OnLoadFinish) {
    if (isInit) {
        // Already loaded: the caller is answered at once, and the content is searched for again
        // only while no animation is known.
        if (!animScrollview) FindContent();
        return OnLoadFinish();
    }
    if (!loader) loader = GetComponent<PrefabLoader>();
    if (!loader) {
        LogV2::LogError("No loader on the panel " + ToText(mySceneType));
        return OnLoadFinish();
    }
    loader->Load({this, [this, OnLoadFinish](const Ref<SceneObject>& made) {
                      // Two calls may both wait for a load, and isInit lets only the first result
                      // be taken. A null result leaves isInit false, so a later call tries again.
                      if (made && !isInit) TakeContent();
                      OnLoadFinish();
                  }});
}

void LayoutSceneType::TakeContent() {
    // Set before the search, so that Open stops waiting even when the template has no
    // LayoutSceneContent.
    isInit = true;
    FindContent();
    if (!content) return;
    content->Object()->SetActive(true);
    if (animScrollview) animScrollview->SetTarget(content->Object());
}

void LayoutSceneType::FindContent() {
    if (!content) content = Object()->GetInChildren<LayoutSceneContent>(true);
    if (content) {
        animScrollview = content->myAnimHorizontal;
    } else {
        LogV2::LogError("No LayoutSceneContent in the panel " + ToText(mySceneType));
    }
}

// ---- places

PosCache LayoutSceneType::PlaceFor(int currentOrder) const {
    // A panel of order 3 stands RIGHT while order 1 is in the middle, and LEFT once order 4 is.
    if (MyOrder == currentOrder) return PosCache::CENTER;
    return MyOrder > currentOrder ? PosCache::RIGHT : PosCache::LEFT;
}

void LayoutSceneType::Hold(const PanelAnchors& anchors) {
    animScrollview->centerPos = anchors.Center;
    animScrollview->topPos = anchors.Top;
    animScrollview->bottomPos = anchors.Bot;
    animScrollview->leftPos = anchors.Left;
    animScrollview->rightPos = anchors.Right;
}

void LayoutSceneType::InitAnimStatus(int currentOrder, const PanelAnchors& anchors) {
    middleOrder = currentOrder;
    if (!animScrollview) return LogV2::LogError("Fail to init animScrollview = Null");
    Hold(anchors);
    const auto place = PlaceFor(currentOrder);
    if (place == PosCache::CENTER || animScrollview->Destination() != place) animScrollview->init(place);
}

void LayoutSceneType::StartAnim(int currentOrder, const PanelAnchors& anchors) {
    middleOrder = currentOrder;
    if (animScrollview) return Slide();
    // The player may have gone on to another tab before the content comes.
    LoadContent({this, [this, anchors] {
                     if (!animScrollview) return LogV2::LogError("Fail to init animScrollview = Null");
                     Hold(anchors);
                     // Uses middleOrder, which later calls may have changed, not the currentOrder
                     // of this call. A panel still wanted in the middle starts at its side, so
                     // that Slide has a distance to cover.
                     const auto place = PlaceFor(middleOrder);
                     animScrollview->init(place == PosCache::CENTER ? side : place);
                     Slide();
                 }});
}

void LayoutSceneType::Slide() {
    const auto place = PlaceFor(middleOrder);
    if (place == PosCache::CENTER || animScrollview->Destination() != place) animScrollview->SwitchTo(place);
}

void LayoutSceneType::ComeFrom(int formerOrder) {
    side = MyOrder > formerOrder ? PosCache::RIGHT : PosCache::LEFT;
    if (animScrollview && animScrollview->posCacheType != PosCache::CENTER) animScrollview->posCacheType = side;
}

// ---- events

void LayoutSceneType::TriggerOpenEvent() {
    // Ends the wait of an earlier visit; otherwise two waits could both run OnOpen once the
    // content is there.
    _onOpenCancellationTokenSource.Cancel();
    _onOpenCancellationTokenSource = CancelSource(LifeToken());
    Open(_onOpenCancellationTokenSource.Token());
}

Task<> LayoutSceneType::Open(CancelToken token) {
    co_await Until([this] { return isInit; }, token);
    if (content) RunAll(content->OnOpen);
}

void LayoutSceneType::TriggerCloseEvent() {
    _onOpenCancellationTokenSource.Cancel();
    if (content) RunAll(content->OnClose);
}

}  // namespace home
