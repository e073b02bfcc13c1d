/*
 * Runs the shop's popup: which page is shown, how the pages change, and how the balances, the
 * notice and the scroll hint follow. A page can be asked for before the first layout; GoTo then
 * parks the request in delayScrollType, and FirstStart carries it out. Later changes go through
 * setShowTab, which either swaps the pages at once or slides one out and the other in. Messages
 * from the bus move the two counters while the popup is enabled, and OnLateFrame keeps the hint in
 * step with the scroll position.
 */
#include "ads/shop/ShopPopup.h"

#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "devtools/DeveloperEntry.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "player/profile/PlayerDataService.h"
#include "songs/audio/AudioEffectManager.h"
#include "themes/UseCurrencyWithConfig.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace ads {

using player::PlayerDataService;

namespace {

constexpr float TimeDelayBetween2Tab = 0.1f;
constexpr float TimeTweenShow = 0.5f, TimeDelayFadeOut = 5, TimeFadeOut = 0.5f;
// Tweens are stopped by name. The hint's bobbing and its fade have separate names, so that one can
// end while the other runs on.
constexpr const char* HintBob = "TweenScrollShop";
constexpr const char* HintFade = "TweenFadeScroll";
constexpr const char* NoticeFade = "ShopTweenNotifyId";

}  // namespace

DEVELOPER_ENTRY("Shop/Too few diamonds", From::Home, [] { ShopPopup::OpenForLackOf(ShopItemType::Diamond); });

void ShopPopup::Describe(TypeBuilder<ShopPopup>& t) {
    using S = ShopPopup;
    t.Base<SVView>();
    t.Fields<&S::txtCoin, &S::txtRuby, &S::txtNotEnough, &S::imgScroll, &S::tabs, &S::tabButtons, &S::profileCoins,
             &S::useCurrencyWithConfig>();
    t.Operations<&S::showTabCurrentcies, &S::showTabItems, &S::setShow>();
}
REGISTER_COMPONENT(ShopPopup);

void ShopPopup::OpenForLackOf(ShopItemType currency) {
    const auto key = currency == ShopItemType::Coin ? LOCALIZE_NotEnoughCoin : LOCALIZE_NotEnoughDiamond;
    const auto reason = OpenShopData::Create(currency, Localization::Get(key));
    // The view stack drops a request for a popup while one is open.
    if (const auto shop = navigation::SV_Root::Instance()->top.As<ShopPopup>()) return shop->OnSet(reason);
    navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::ShopPopup, reason);
}

// ---- opening

void ShopPopup::OnSet(const Value& openedWith) {
    // Without data no GoTo follows: the current page stays where it is, and this position waits
    // for the next page that comes in.
    CachePosScrollTabDisplay = 1;
    const bool hasWallet = app::Singleton::FeatureConfig()->CurrencyConfig.IsEnabled();
    for (const auto& part : profileCoins) part->SetActive(!hasWallet);
    // A bare ShopItemType is no OpenShopData, so it brings no notice, but it still leads to the
    // currencies below.
    if (const auto* reason = openedWith.Exactly<OpenShopData>(); reason && !reason->notify.empty())
        showNotify(reason->notify);
    if (openedWith) GoTo(TabShopType::Currencies);
    if (useCurrencyWithConfig) useCurrencyWithConfig->Refresh();
}

void ShopPopup::OnStart() {
    SVView::OnStart();
    // Button and page are paired by index, and the page's type is captured by value. There must be
    // a page for each button, or at() throws.
    for (std::size_t i = 0; i < tabButtons.size(); ++i)
        tabButtons[i]->OnChanged.Add(this, [this, type = tabs.at(i)->type()](bool isOn) {
            // A toggle reports being switched off as well; only the one switched on may choose the
            // page.
            if (isOn) setShowTab(type, false);
        });
}

void ShopPopup::OnEnable() {
    SVView::OnEnable();
    app::MessageBus::Subscribe(Listeners());
    // Written straight from the profile, without counting: changes made while the popup was
    // disabled were not heard.
    txtCoin->SetText(Format("{0:N0}", PlayerDataService::Instance()->GetCoin()));
    txtRuby->SetText(Format("{0:N0}", PlayerDataService::Instance()->GetRuby()));
    // It may have been closed in the middle of a slide.
    if (isLaidOut) return ShowOnlyCurrentPage();
    // Runs again at the next opening if the popup was closed before the layout was finished, as
    // isLaidOut is still false then.
    RunRoutine(FirstStart());
}

void ShopPopup::OnDisable() {
    app::MessageBus::Unsubscribe(Listeners());
    coinCount.Kill();
    rubyCount.Kill();
    KillTweens(NoticeFade);
    // The notice is hidden here directly, since the fade that would have hidden it at its end has
    // just been killed.
    if (txtNotEnough) Notice()->Object()->SetActive(false);
}

Routine ShopPopup::FirstStart() {
    // Every page is laid out before ShowOnlyCurrentPage switches off the others.
    for (const auto& page : tabs) page->LayoutNow();
    co_await FrameEnd();
    ShowOnlyCurrentPage();
    // Must be set before GoTo, which would otherwise park the request again instead of carrying it
    // out.
    isLaidOut = true;
    if (const auto type = std::exchange(delayScrollType, std::nullopt)) GoTo(*type);
}

// ---- pages

Ref<TabScrollBase> ShopPopup::Page(TabShopType type) const {
    for (const auto& page : tabs)
        if (page->type() == type) return page;
    // Callers use the result unchecked, so tabs must hold a page of each type that is asked for.
    return nullptr;
}

void ShopPopup::ShowOnlyCurrentPage() {
    for (const auto& page : tabs) {
        page->Object()->SetActive(page->type() == curDisplayTab);
        page->resetItemsMovePos();
    }
}

void ShopPopup::GoTo(TabShopType type) {
    // Three cases: before the layout the request waits, the page already shown only scrolls, and
    // another page is swapped in without a slide.
    if (!isLaidOut)
        delayScrollType = type;
    else if (type == curDisplayTab)
        Page(type)->scrollTo(CachePosScrollTabDisplay);
    else
        setShowTab(type, true);
}

void ShopPopup::setShowTab(TabShopType type, bool isForce) {
    if (type == curDisplayTab) return;
    // Changed before the toggle is set below: if that raises OnChanged, the nested call finds the
    // type already current and returns.
    const auto before = std::exchange(curDisplayTab, type);
    // The page chosen before may still be waiting to slide in; without this it would arrive over
    // the new one.
    delayMove.Stop();
    for (std::size_t i = 0; i < tabButtons.size(); ++i)
        if (tabs.at(i)->type() == type) tabButtons[i]->Set(true);
    if (isForce) {
        // Also puts the items back to their resting place, in case a slide was under way.
        ShowOnlyCurrentPage();
        return Page(type)->scrollTo(CachePosScrollTabDisplay);
    }
    // The enum's order is the order on screen. From Currencies (2) to Items (3) both pages move
    // left: the old one leaves from 0, the new one starts on the right. The way back is the mirror
    // image.
    const bool isLeft = type > before;
    isLeft ? Page(before)->MoveTabToLeft(0, false) : Page(before)->MoveTabToRight(0, false);
    delayMove = RunRoutine(SlideIn(Page(type), isLeft));
}

Routine ShopPopup::SlideIn(Ref<TabScrollBase> page, bool isLeft) {
    // The new page sets off 0.1 seconds after the old one, whose slide takes up to 0.39, so the
    // two overlap.
    co_await Seconds(TimeDelayBetween2Tab);
    isLeft ? page->MoveTabToLeft(1, true) : page->MoveTabToRight(-1, true);
}

// ---- the wallet

app::MessageBus::Listeners ShopPopup::Listeners() {
    return {{app::MessageBusType::CoinChanged, {this, &ShopPopup::OnChangedCoin}},
            {app::MessageBusType::DiamondChanged, {this, &ShopPopup::OnChangedRuby}}};
}

Tween ShopPopup::Count(const Ref<Label>& label, int from, int to) {
    return TweenValue(this, from, to, 1, [label](double value) { label->SetText(Format("{0:N0}", value)); });
}

void ShopPopup::OnChangedCoin(const app::Message&) {
    const auto profile = PlayerDataService::Instance();
    coinCount.Kill();
    // Starts from the profile's old balance, unlike the diamonds, which start from the number on
    // screen.
    coinCount = Count(txtCoin, profile->GetOldCoin(), profile->GetCoin());
}

void ShopPopup::OnChangedRuby(const app::Message&) {
    // The label itself is the starting point, so a change in the middle of a count goes on from
    // the number shown. "1,250" loses its comma and gives 1250; text that is no number gives 0.
    const int shown = ParseInt(Replace(txtRuby->Text(), ",", "")).value_or(0),
              owned = PlayerDataService::Instance()->GetRuby();
    // The sound is for a gain only; spending counts down silently.
    if (shown < owned) songs::AudioEffectManager::Instance()->PlayRubyEffect();
    rubyCount.Kill();
    rubyCount = Count(txtRuby, shown, owned);
}

// ---- notice and hint

Ref<CanvasGroup> ShopPopup::Notice() const { return txtNotEnough->Object()->Parent()->GetComponent<CanvasGroup>(); }

void ShopPopup::showNotify(const std::string& text) {
    const auto notice = Notice();
    const auto fade = [notice](double alpha) { notice->alpha = static_cast<float>(alpha); };
    // Stops both fades of an earlier notice; its pending fade-out would otherwise hide the new
    // text too soon.
    KillTweens(NoticeFade);
    txtNotEnough->SetText(text);
    notice->Object()->SetActive(true);
    fade(0);
    TweenValue(this, 0, 1, TimeTweenShow, fade).Named(NoticeFade);
    // Begins after 0.5 + 5 = 5.5 seconds, so the notice is gone 6 seconds after it was called for.
    TweenValue(this, 1, 0, TimeFadeOut, fade)
        .Delay(TimeTweenShow + TimeDelayFadeOut)
        .Named(NoticeFade)
        .OnComplete(this, [notice] { notice->Object()->SetActive(false); });
}

void ShopPopup::OnLateFrame() {
    const bool hasMore = isLaidOut && Page(curDisplayTab)->HasMoreBelow();
    // Only a change calls setShow; calling it each frame would restart the tweens over and over.
    if (hasMore != isHintShown) setShow(hasMore);
}

void ShopPopup::setShow(bool isShow) {
    isHintShown = isShow;
    const auto hint = imgScroll->Transform();
    // The resting height is taken once, at the first call, before any bobbing has moved the hint.
    // Read later, it could be a point halfway.
    if (!curPos) curPos = hint->AnchoredPosition().y;
    KillTweens(HintFade);
    const auto fade = FadeTo(imgScroll, isShow ? 1 : 0, 0.5f).Named(HintFade);
    if (!isShow) {
        // The bobbing goes on until the hint has faded out, so it does not freeze while still
        // visible.
        fade.OnComplete(this, [] { KillTweens(HintBob); });
        return;
    }
    KillTweens(HintBob);
    // Back to rest first, or a hint caught in mid-move would bob from there; it swings between the
    // resting height and 20 below.
    hint->SetAnchoredPosition({hint->AnchoredPosition().x, *curPos});
    MoveAnchoredYTo(hint, *curPos - 20, 0.5f).Loop(-1, Loops::BackAndForth).Named(HintBob);
}

}  // namespace ads
