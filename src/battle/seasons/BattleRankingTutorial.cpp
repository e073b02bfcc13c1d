/*
 * Leads the player through two steps, chosen by the number in PREF_BATTLE_TUT: one on the menu,
 * one on the results. OnSet makes hidden copies of the elements it is given; after the show,
 * RecalculatePosition lays them over their sources and brings in the hand or the congratulation.
 * Closing waits for AllowClosing, unless a button on a copy is clicked. The rules may open on top
 * meanwhile, with onRuleClicked set until the tutorial returns. ClosePopup and OnBeforeHide both
 * end in CleanUp.
 */
#include "battle/seasons/BattleRankingTutorial.h"

#include "app/MessageBus.h"
#include "battle/client/OnlineAnalyticHelper.h"
#include "battle/results/ResultOnlineItemView.h"
#include "config/AbtestController.h"
#include "config/GameConst.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "engine/draw/Camera.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/widgets/layout/ScreenShapes.h"

namespace battle {

using analytics::AnalyticsHelper;
using app::MessageBus;
using app::MessageBusType;
using config::GameConst;
using navigation::PopupID;
using navigation::SV_Root;

namespace {

// Compared with the name in the OnPopupClose message; if the two differed, the content would stay
// hidden after the rules.
constexpr auto RulesView = "BattleRankingSeasonRulePopup";

void SetViewCameraSize(float size) { SV_Root::Instance()->svCamera->orthographicSize = size; }

// In pixels: the lower left and the upper right corner.
std::pair<Vector2, Vector2> CornersOnScreen(const Ref<RectTransform>& element) {
    const auto camera = Canvas::Of(element->Object())->SeenBy();
    // Without a camera the corners are taken as pixels already.
    const auto pixels = [&](Vector2 world) { return camera ? camera->WorldToScreen(WithZ(world, 0)).XY() : world; };
    const auto corners = element->Corners();
    return {pixels(corners[0]), pixels(corners[2])};
}

}  // namespace

void BattleRankingTutorial::OnCreate() {
    abtestNewUI = config::AbtestController::IsIn(config::ABName::AB_BATTLE_RANKING_NEWUI);
    MessageBus::Subscribe(MessageBusType::OnPopupClose, {this, &BattleRankingTutorial::OnViewClosed});
}

// ---- the two steps

void BattleRankingTutorial::OnSet(const Value& data) {
    // Behind the rules the copies still stand, and the stored step has moved on, so setting up
    // again would add copies for the wrong step.
    if (onRuleClicked) return;
    dontSend = okToClose = false;
    scaleV = scaleRect->GetScaleVector();
    for (const auto& part : {handTxt->Object(), congratTxt->Object(), introTxt->Object(), gotObj})
        part->SetActive(false);
    const auto elements = data.Get<Elements>();
    if (!elements) return;
    // Read once, before the set-up stores the next number. With 0 stored, SetUpMenuStep writes 1,
    // but the second test still sees 0, so the two steps never run in one showing. With other
    // numbers no copies are made.
    step = Settings::GetInt(GameConst::PREF_BATTLE_TUT);
    if (step == 0) SetUpMenuStep(*elements);
    if (step == 1) SetUpResultStep(*elements);
}

// The second element is used only in the new look. A click on the first copy logs and announces
// the close; a click on the second closes without the log.
void BattleRankingTutorial::SetUpMenuStep(const Elements& elements) {
    source1 = elements.empty() ? nullptr : elements[0];
    source2 = abtestNewUI && elements.size() > 1 ? elements[1] : nullptr;
    newObj1 = CopyOf(source1);
    newObj2 = CopyOf(source2);
    AnalyticsHelper::LogNormalAnalytic("battleranking_tut_1_show");
    if (abtestNewUI) scaleV = Vector3::One;
    introTxt->Transform()->SetAnchoredPosition({0, abtestNewUI ? -170.0f : 58.0f});
    introTxt->Object()->SetActive(true);
    if (const auto button = newObj1 ? newObj1->GetComponent<Button>() : nullptr)
        button->OnClick.Add(this, [this] { SendEventAfterClicked(false); });
    if (const auto button = newObj2 ? newObj2->Object()->GetInChildren<Button>(true) : nullptr)
        button->OnClick.Add(this, &BattleRankingTutorial::JustClosePopup);
    SetViewCameraSize(5);
    // Stored when the step is set up, not when it is finished, so leaving early does not bring it
    // back.
    Settings::SetInt(GameConst::PREF_BATTLE_TUT, 1);
}

// With a wrong number of elements this returns before 2 is stored, so the step can be tried at the
// next showing. Only the first element is copied.
void BattleRankingTutorial::SetUpResultStep(const Elements& elements) {
    if (elements.size() != 2) return Log::Error("not enough data");
    source1 = elements[0];
    if ((newObj1 = CopyOf(source1))) {
        const auto card = newObj1->GetComponent<Image>();
        card->sprite = cardUser;
        card->color = Color::White;
        // The bar is filling just now; its copy would stand still.
        newObj1->GetComponent<ResultOnlineItemView>()->songShardSlider->Object()->SetActive(false);
        // True keeps CloseBattleRankingTut from being announced after this click.
        if (const auto fbLoginBtn = newObj1->Object()->GetInChildren<Button>(true))
            fbLoginBtn->OnClick.Add(this, [this] { SendEventAfterClicked(true); });
    }
    AnalyticsHelper::LogNormalAnalytic("battleranking_tut_2a_show");
    congratTxt->SetText(Localization::Get("920"));
    handTxt->SetText(Localization::Get("919"));
    SetViewCameraSize(10);
    Settings::SetInt(GameConst::PREF_BATTLE_TUT, 2);
}

// Hidden, until it has its place.
Ref<RectTransform> BattleRankingTutorial::CopyOf(const Ref<RectTransform>& element) {
    if (!element) return nullptr;
    const auto copy = Instantiate(element, parent);
    // Anchors and pivot in the middle let Cover place the copy by its centre alone. The scale of 0
    // is where its growth starts.
    copy->SetAnchors({0.5f, 0.5f});
    copy->SetPivot({0.5f, 0.5f});
    copy->SetSize(element->Size());
    copy->Object()->SetLocalScale(0);
    copy->Object()->SetActive(false);
    return copy;
}

// ---- placing

void BattleRankingTutorial::OnAfterShow() {
    // Called after the show and also by OnViewClosed when the rules have gone. In the second case
    // the copies have been handled already, so only the content returns, and closing is allowed at
    // once without a new wait of 3 seconds.
    if (std::exchange(onRuleClicked, false)) {
        content->SetActive(true);
        return AllowClosing();
    }
    SVView::OnAfterShow();
    closeDelay = After(this, 3, &BattleRankingTutorial::AllowClosing);
    if (newObj1 && source1) placing = RunRoutine(RecalculatePosition());
}

// The wait leaves time in which the source may go, hence the second look at it. The first copy has
// to be covered before the second, because it alone sets the parent's scale.
Routine BattleRankingTutorial::RecalculatePosition() {
    co_await Seconds(0.2);
    if (!source1) co_return;  // its screen has gone
    if (step == 0) {
        Cover(newObj1, source1, scaleV).OnComplete(this, &BattleRankingTutorial::ShowHand);
        if (newObj2 && source2) Cover(newObj2, source2, scaleV);
    } else {
        handTxt->Object()->SetActive(true);
        // The 0.91 does not shrink the copy on the screen, for Cover divides the parent's scale by
        // it. Other things under the parent grow by about a tenth instead.
        Cover(newObj1, source1, scaleV * 0.91f).OnComplete(this, &BattleRankingTutorial::ShowCongratulation);
    }
    SetViewCameraSize(9.6f);
}

// By the element's rectangle on the screen, for it lies on another canvas, with another camera and other units. The
// parent makes up for those: at `scale` the copy is as large as the element.
Tween BattleRankingTutorial::Cover(const Ref<RectTransform>& copy, const Ref<RectTransform>& element, Vector3 scale) {
    const auto [low, high] = CornersOnScreen(element);
    const auto canvas = Canvas::Of(parent);
    // An element 300 pixels wide and a copy of width 200, at scale 1 and factor 1, give the parent
    // 1.5. The second copy shares that scale.
    if (copy == newObj1) parent->SetLocalScale((high.x - low.x) / (copy->Width() * scale.x * canvas->ScaleFactor()));
    // Worked out after the parent has been scaled, since the local point depends on that scale. If
    // there is no such point, the copy goes to the middle.
    const auto middle = parent->GetComponent<RectTransform>()->ScreenToLocal((low + high) / 2, canvas->SeenBy());
    copy->SetAnchoredPosition(middle.value_or(Vector2()));
    copy->Object()->SetActive(true);
    return ScaleTo(copy->Object(), scale, 0.2f);
}

// Runs when the first copy has grown. The hand becomes its child and so keeps its place on it.
void BattleRankingTutorial::ShowHand() {
    handObj->SetParent(newObj1->Object(), Keep::Local);
    handObj->SetActive(true);
    const auto hand = handObj->GetComponent<RectTransform>();
    hand->SetAnchoredPosition({abtestNewUI ? -18.0f : 0.0f, 10});
    // Relative to the 10 set above, so the hand swings between 10 and 30 without end, until
    // CleanUp kills the tween.
    MoveAnchoredYTo(hand, 20, 0.35f).Relative().Loop(-1, Loops::BackAndForth);
}

// For index 3 and up the words are tied to the card's lower edge, for the others to its upper
// edge. The pivot takes the same point as the anchor, so the offset runs from edge to edge.
void BattleRankingTutorial::ShowCongratulation() {
    const int place = newObj1->GetComponent<ResultOnlineItemView>()->index;
    const bool isLow = place >= 3;
    const auto words = congratTxt->Transform();
    words->Object()->SetParent(newObj1->Object(), Keep::Local);
    words->SetAnchors({0.5f, isLow ? 0.0f : 1.0f});
    words->SetPivot(words->AnchorMin());
    words->SetAnchoredPosition({0, isLow ? 375.0f : 205.0f});
    words->Object()->SetActive(true);
    handTxt->Transform()->SetAnchoredPosition({0, place == 1 ? -425.0f : -325.0f});  // below the last row
}

// ---- the rules

// As an overlay: a second popup would wait for this one to close.
void BattleRankingTutorial::RuleClicked() {
    // Set before the overlay loads: from here on ClosePopup and OnSet do nothing, and OnViewClosed
    // waits for the rules to go.
    onRuleClicked = true;
    content->SetActive(false);
    MessageBus::Announce({MessageBusType::ChestRankingTap});
    OnlineAnalyticHelper::LogEventOnlineNormal(OnlineAnalyticHelper::BATTLERANKING_INFO_CLICK);
    SV_Root::Instance()->LoadOverlay(PopupID::BattleRankingSeasonRulePopup);
}

void BattleRankingTutorial::OnViewClosed(const app::Message& message) {
    if (onRuleClicked && message.data.Get(std::string()) == RulesView) OnAfterShow();
}

// ---- closing

void BattleRankingTutorial::AllowClosing() {
    gotObj->SetActive(true);
    okToClose = true;
}

// Does nothing behind the rules or before closing is allowed. The close is announced while the
// copies still exist.
void BattleRankingTutorial::ClosePopup() {
    if (onRuleClicked || !okToClose) return;
    if (!dontSend) MessageBus::Announce({MessageBusType::CloseBattleRankingTut});
    CleanUp();
    OnClose();
}

// Skips the wait of 3 seconds, for a click on a copy is an answer in itself.
void BattleRankingTutorial::JustClosePopup() {
    okToClose = true;
    ClosePopup();
}

// The setting has moved on by the time of a click: 1 means that the menu step is on show, 2 the
// result step. dontSend must be set before the close, as ClosePopup reads it.
void BattleRankingTutorial::SendEventAfterClicked(bool dontSendCloseMsg) {
    const int shown = Settings::GetInt(GameConst::PREF_BATTLE_TUT);
    if (shown == 1 || shown == 2)
        AnalyticsHelper::LogNormalAnalytic(shown == 1 ? "battleranking_tut_1_click" : "battleranking_tut_2a_click");
    dontSend = dontSendCloseMsg;
    JustClosePopup();
}

void BattleRankingTutorial::OnBeforeHide() {
    SVView::OnBeforeHide();
    // Only a change of scene hides it behind the rules.
    onRuleClicked = false;
    content->SetActive(true);
    CleanUp();
}

// May run twice for one closing, from ClosePopup and from OnBeforeHide, so it must bear copies
// that are already null. The delay and the routine are stopped first, or they could show gotObj or
// place copies after the view has gone.
void BattleRankingTutorial::CleanUp() {
    closeDelay.Cancel();
    placing.Stop();
    KillAllTweens(handObj);
    // Both may be children of the first copy by now. They go back to the parent before the copies
    // are destroyed, or they would be destroyed with it and be missing at the next showing.
    for (const auto& part : {handObj, congratTxt->Object()}) {
        part->SetActive(false);
        part->SetParent(parent, Keep::Local);
    }
    handTxt->Object()->SetActive(false);
    for (const auto& copy : {newObj1, newObj2}) {
        if (!copy) continue;
        KillAllTweens(copy->Object());
        Destroy(copy->Object());
    }
    newObj1 = newObj2 = source1 = source2 = nullptr;
    SetViewCameraSize(9.6f);  // also when it goes before the copies had their places
}

void BattleRankingTutorial::Describe(TypeBuilder<BattleRankingTutorial>& t) {
    using B = BattleRankingTutorial;
    t.Base<SVView>();
    t.Fields<&B::cardUser, &B::content, &B::parent, &B::handObj, &B::gotObj, &B::introTxt, &B::handTxt, &B::congratTxt,
             &B::scaleRect>();
    t.Operations<&B::ClosePopup, &B::JustClosePopup, &B::SendEventAfterClicked, &B::RuleClicked>();
}
REGISTER_COMPONENT(BattleRankingTutorial);

}  // namespace battle
