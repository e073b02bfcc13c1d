/*
 * Opens the song of the day popup when the banner is tapped, with a short bounce of the banner,
 * and keeps the caption's title and countdown up to date. The banner passes its service on in the
 * popup's context. The caption runs by itself: from enabling on, its routine sets both labels
 * again every quarter of a second.
 */
#include "events/daily/SongOfTheDayBanner.h"

#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/task/Wait.h"
#include "engine/ui/Label.h"
#include "events/EventTools.h"
#include "events/IDailySongChoiceService.h"
#include "events/SOTDFeature.h"
#include "player/session/GlobalService.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace events {

REGISTER_COMPONENT(SongOfTheDayBanner);
REGISTER_COMPONENT(SongOfTheDayCaption);

void SongOfTheDayBanner::Describe(TypeBuilder<SongOfTheDayBanner>& t) {
    using B = SongOfTheDayBanner;
    t.Base<ItemInSongList>();
    t.Fields<&B::_bounceDuration, &B::_scaleUpX, &B::_scaleUpY, &B::_scaleDownX, &B::_scaleDownY, &B::_easeType>();
    t.InjectOptional<&B::_dailySongChoiceService>();
    t.Operation<&B::OnClickButtonCard>();
}

void SongOfTheDayBanner::OnClickButtonCard() {
    PlayBounceEffect();
    navigation::SV_Root::Instance()->LoadPopup(navigation::PopupID::SongOfTheDayPopup,
                                               DailySongChoiceContext{_dailySongChoiceService, false});
}

// The factors apply to the resting scale, so a banner resting at x = 2 goes to 2.06, 1.94 and back
// to 2. A tap during a bounce keeps the scale stored earlier, which is why the check comes before
// Kill.
void SongOfTheDayBanner::PlayBounceEffect() {
    // A bounce that is cut short must not leave the banner bent.
    if (!_bounceTween.IsPlaying()) restingScale = Object()->LocalScale();
    _bounceTween.Kill();
    const auto to = [this](float x, float y) {
        return ScaleTo(Object(), Vector3{restingScale.x * x, restingScale.y * y, restingScale.z}, _bounceDuration);
    };
    _bounceTween = Sequence(this);
    _bounceTween.Append(to(_scaleUpX, _scaleUpY).With(_easeType))
        .Append(to(_scaleDownX, _scaleDownY).With(_easeType))
        .Append(to(1, 1));
}

void SongOfTheDayCaption::Describe(TypeBuilder<SongOfTheDayCaption>& t) {
    t.Base<Component>();
    t.Fields<&SongOfTheDayCaption::title, &SongOfTheDayCaption::timeLeft>();
}

Routine SongOfTheDayCaption::CountDown() {
    // The wait stands in the loop's step, so the labels are filled at once on enabling.
    for (;; co_await RealSeconds(0.25)) {
        const auto party = *SOTDFeature::Current;
        title->SetText(Localization::Get(party && !IsBlank(party->featureName) ? party->featureName : "sotd.title"));
        // Once the end has passed the difference is negative, and the caption stays at zero.
        const auto left = player::GlobalService::Instance()->endOfSOTD() - GameTimeNow();
        timeLeft->SetText(ToText(std::max(left, Span()), R"(hh\:mm\:ss)"));
    }
}

}  // namespace events
