/*
 * Shows a run's result on a card at home. SetupData fills in the texts, mostly at zero, and keeps
 * the data; PlayAnimation then locks input and counts the figures up from that data, so it needs
 * SetupData first. The end of the score's tween releases the lock, tells the base class and, with
 * the currency feature on, sends coins flying. Apart from that, scrolling moves and fades the
 * card, and the replay button fires a signal.
 */
#include "results/card/HomeUISongResultCardView.h"

#include "app/kit/EventSystemController.h"
#include "app/registry/Singleton.h"
#include "app/signals/MenuSignals.h"
#include "config/flags/FeatureConfig.h"
#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "engine/ui/Image.h"
#include "player/level/LevelSignals.h"
#include "player/wallet/CurrencyService.h"

namespace results {

using app::Message;
using app::MessageBus;
using app::MessageBusType;

REGISTER_COMPONENT(SongResultCardView);

void SongResultCardView::Describe(TypeBuilder<SongResultCardView>& t) {
    using S = SongResultCardView;
    t.Base<Component>();
    t.Fields<&S::_scoreTextView, &S::_songCoverImageView, &S::_songTitleText, &S::_artistNameText>();
}

REGISTER_COMPONENT(HomeUISongResultCardView);

void HomeUISongResultCardView::Describe(TypeBuilder<HomeUISongResultCardView>& t) {
    using H = HomeUISongResultCardView;
    t.Base<SongResultCardView>();
    t.Fields<&H::_canvasGroup, &H::_backgroundVFXRect, &H::_songCoverVFXRect, &H::_statsTweenCurve,
             &H::_statTweenDuration, &H::_statTweenDelayBetween, &H::_starGroupUI, &H::_accuracyText,
             &H::_perfectCountText, &H::_maxStreakText, &H::_noteTappedText, &H::_replayButton>();
    // May stay null, so it is checked before each signal is fired.
    t.InjectOptional<&H::_signalbus>();
}

void HomeUISongResultCardConfig::Describe(TypeBuilder<HomeUISongResultCardConfig>& t) {
    using C = HomeUISongResultCardConfig;
    t.Fields<&C::OutlineColor, &C::BackgroundVFX, &C::SongCoverVFX>();
}

void SongResultCardView::SetScore(int score, Color outline) const {
    if (!_scoreTextView) return;
    // Fully transparent black stands for "no colour given" and leaves the outline as it is.
    if (outline != Color{0, 0, 0, 0}) _scoreTextView->SetOutlineColor(outline);
    _scoreTextView->SetScore(score);
}

void HomeUISongResultCardView::OnCreate() {
    _starGroupUI->OnStarAppear.Add(this, &HomeUISongResultCardView::OnStarCrownAppear);
    _starGroupUI->OnCrownAppear.Add(this, &HomeUISongResultCardView::OnStarCrownAppear);
    _replayButton->OnClick.Add(this, &HomeUISongResultCardView::OnReplayButtonClicked);
}

void HomeUISongResultCardView::OnEnable() {
    MessageBus::Subscribe(MessageBusType::DraggingResultSuggestScroll,
                          {this, &HomeUISongResultCardView::OnDraggingSuggestScroll});
}

void HomeUISongResultCardView::OnDisable() {
    // Names the same object and method as the subscription in OnEnable, so a disabled card no
    // longer follows the dragging.
    MessageBus::Unsubscribe(MessageBusType::DraggingResultSuggestScroll,
                            {this, &HomeUISongResultCardView::OnDraggingSuggestScroll});
}

void HomeUISongResultCardView::SetupData(const HomeUIResultCardData& data) {
    _data = data;
    const auto& stats = data.SongResultStats;
    SetScore(0, data.OutlineColor);
    _songTitleText->SetText(data.SongName);
    _artistNameText->SetText(data.ArtistName);
    _songCoverImageView->UpdateImageURL(data.CoverUrl);
    _starGroupUI->SetupStarIcons(stats.Star, stats.Crown, data.DifficultyTag);
    if (_accuracyText) _accuracyText->SetText("0%");
    if (_perfectCountText) _perfectCountText->SetText(0);
    if (_maxStreakText) _maxStreakText->SetText(0);
    // Unlike its neighbours this one shows its final value at once; PlayAnimation counts it up
    // from 0 again.
    if (_noteTappedText) _noteTappedText->SetText(Format("{0:N0}", stats.NoteTappedCount));
    if (data.BackgroundVFX) Instantiate(data.BackgroundVFX->Root(), _backgroundVFXRect);
    if (data.SongCoverVFX) Instantiate(data.SongCoverVFX->Root(), _songCoverVFXRect);
}

// ---- the show

void HomeUISongResultCardView::PlayAnimation() {
    const auto& stats = _data.SongResultStats;
    // Held until OnAnimationComplete, so each way through this method has to end there.
    app::EventSystemController::Instance()->AddEventSystemLocker(this);
    _starGroupUI->PlayAnimation(stats.Star, stats.Crown);
    // A run without a tapped note has nothing to count, and so sends no experience effect either.
    if (stats.NoteTappedCount > 0)
        TweenStat(_noteTappedText, stats.NoteTappedCount, 0, "×").OnComplete(this, [this] {
            if (_signalbus) _signalbus->Fire(player::PlayExpChangeEffectSignal{_noteTappedText->Object()->Position()});
        });
    TweenStat(_accuracyText, stats.Accuracy, 1, "", "%");
    // The figures start one after the other: with a delay between of 0.2, accuracy starts at 1
    // second, perfects at 1.2 and the streak at 1.4.
    TweenStat(_perfectCountText, stats.PerfectCount, 1 + _statTweenDelayBetween);
    TweenStat(_maxStreakText, stats.MaxStreakCount, 1 + 2 * _statTweenDelayBetween);
    if (!_scoreTextView) return OnAnimationComplete();
    // Only the score's tween decides when the show is over; the other figures may still be
    // counting then.
    _scoreTextView->GetScoreTweener(stats.Score).OnKill(this, &HomeUISongResultCardView::OnAnimationComplete);
}

Tween HomeUISongResultCardView::TweenStat(const Ref<Label>& text, double to, float delay, std::string prefix,
                                          std::string suffix) {
    if (!text) return {};
    // Rounds to the nearest whole number before formatting: an accuracy of 88.6 ends as "89%".
    // Everything is captured by copy, as the tween outlives this call.
    const auto write = [=](double value) {
        text->SetText(prefix + Format("{0:N0}", static_cast<int>(std::lround(value))) + suffix);
    };
    // The target is written once more when the tween is killed, so a count that is cut short still
    // ends on the right figure.
    return TweenValue(this, 0, to, _statTweenDuration, write).With(_statsTweenCurve).Delay(delay).OnKill(text, [=] {
        write(to);
    });
}

void HomeUISongResultCardView::OnStarCrownAppear(int index) {
    // The index counts from 0: with a MaxStarCount of 3, only index 2 shakes the card.
    if (index + 1 != _starGroupUI->MaxStarCount()) return;
    const auto rect = GetComponent<RectTransform>();
    const float angle = Random::Float(0, 6.28f);
    TweenValue(this, 0, 1, 0.5f, [rect, angle](double time) {
        // Swings two and a half times along one random direction while dying down: 9 units at time
        // 0.1, -7 at 0.3, and 0 at the end. The position is set outright, so the card comes to
        // rest at anchored position zero.
        const float swing = static_cast<float>(10 * (1 - time) * std::sin(time * 5 * std::numbers::pi));
        rect->SetAnchoredPosition(Vector2{std::cos(angle), std::sin(angle)} * swing);
    }).With(Ease::Linear);
}

void HomeUISongResultCardView::OnAnimationComplete() {
    Unlock();
    SongResultCardView::OnAnimationComplete();
    // Not awaited: the coins fly on their own after completion has been reported.
    if (app::Singleton::FeatureConfig()->CurrencyConfig.IsEnabled()) FlyCoins();
}

void HomeUISongResultCardView::Unlock() { app::EventSystemController::Instance()->RemoveEventSystemLocker(this); }

Task<> HomeUISongResultCardView::FlyCoins() {
    std::vector<Ref<SceneObject>> sources;
    // Gathered before the first wait, so later changes to the star group don't disturb the loop.
    // All its stars are sources, however many were won; with none won, the cover is the only one.
    for (const auto& star : _starGroupUI->Stars) sources.push_back(star->Object());
    if (_data.SongResultStats.Star == 0) sources = {_songCoverImageView->Object()};
    for (const auto& source : sources) {
        if (_signalbus) _signalbus->Fire(player::PlayCoinEffect{.FromTransform = source});
        // Spaces the effects: three sources fire at 0, 0.25 and 0.5 seconds.
        co_await Seconds(0.25, LifeToken());
    }
}

// ---- the player

void HomeUISongResultCardView::OnReplayButtonClicked() {
    if (_signalbus) _signalbus->Fire(app::SongResultReplaySignal());
}

void HomeUISongResultCardView::OnDraggingSuggestScroll(const Message& message) {
    const float offset = message.data.Get<float>(0);
    // Moves the parent, not the card, and never below 0 or beyond its own height. The fade goes by
    // the card's height: at 800, an offset of 200 gives alpha 0.75. A negative offset leaves the
    // card in place and fully visible.
    ParentRect()->SetAnchoredPosition({0, std::clamp(offset, 0.0f, ParentRect()->Height())});
    _canvasGroup->alpha = Clamp01(1 - offset / GetComponent<RectTransform>()->Height());
}

void HomeUISongResultCardView::OnHeaderScroll(const navigation::ScrollData& data) {
    // The share of the parent's height that has been scrolled. At 600 of 1,000 the alpha is 0.4
    // and the card no longer takes touches, while the cover's effect stays until the share reaches
    // 1.
    const float covered = data.Distance / ParentRect()->Height();
    _canvasGroup->alpha = Clamp01(1 - covered);
    _canvasGroup->blocksRaycasts = covered < 0.5f;
    Show(_songCoverVFXRect, covered < 1);
}

}  // namespace results
