/*
 * Fills the sheet with a run's numbers and plays them up from nothing. Write keeps a copy of the
 * run and leaves the sheet at share 0; CountUp then moves that share to 1, and ShowShare rewrites
 * score, accuracy, hits and bar from the copy at each step. ShowBest compares the same copy with
 * the old record, so Write has to come before both.
 */
#include "results/ResultSheet.h"

#include "engine/data/Localization.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "ui/navigation/widgets/pictures/Landing.h"

namespace results {

REGISTER_COMPONENT(ResultSheet);

void ResultSheet::Describe(TypeBuilder<ResultSheet>& t) {
    using S = ResultSheet;
    t.Base<Component>();
    t.Fields<&S::title, &S::artist, &S::score, &S::accuracy, &S::hits, &S::hitShares, &S::hitBar, &S::newBest,
             &S::newBestText, &S::oldBest, &S::praise, &S::praiseText>();
}

void ResultSheet::Write(const Shared<songs::ConfigSongDataItem>& song, const RunNumbers& numbers) {
    run = numbers;
    if (song) {
        title->SetText(song->songName);
        const auto difficulty = Localization::Get(song->difficulty);
        artist->SetText(difficulty.empty() ? song->singerName : Format("{0} · {1}", song->singerName, difficulty));
    }
    // Hits of 6, 2, 0 and 2 divide the bar as 6:2:2, with the third part switched off. A run holds
    // four counts, so there may be no more than four parts.
    for (size_t i = 0; i < hitShares.size(); ++i) {
        hitShares[i]->flexibleWidth = static_cast<float>(run.hits[i]);
        hitShares[i]->Object()->SetActive(run.hits[i] > 0);
    }
    // Measured before ShowShare(0) narrows the bar; the other way round the remembered width would
    // be 0 and the bar would never grow.
    hitBarWidth = hitBar->Width();
    ShowShare(0);
}

void ResultSheet::ShowShare(double share) {
    // Each step is worked out from the whole, so rounding does not add up: 900 at a share of 0.25
    // gives 225, and at 1 exactly 900.
    const auto part = [share](int whole) { return static_cast<int>(Round(whole * share)); };
    score->SetText(Format("{0:N0}", part(run.score)));
    accuracy->SetText(run.hasStar ? Format("{0}%", part(static_cast<int>(run.accuracy))) : "–");
    for (size_t i = 0; i < hits.size(); ++i) hits[i]->SetText(Format("{0:N0}", part(run.hits[i])));
    hitBar->SetWidth(hitBarWidth * static_cast<float>(share));
}

Tween ResultSheet::CountUp() { return TweenValue(this, 0, 1, 0.9f, &ResultSheet::ShowShare).With(Ease::OutCubic); }

bool ResultSheet::ShowBest() {
    // The number has come to rest, and its digits draw together.
    score->evenDigits = false;
    ScaleTo(score->Object(), 1, 0.18f).From(1.06f);
    // An equal score is no new best. Without a record the score must be above 0 and the run must
    // have stars.
    if (run.score > std::max(run.record, 0) && (run.hasStar || run.record > 0)) {
        const auto text = Localization::Get("result.new_best");
        newBestText->SetText(run.record > 0 ? Format("{0} · +{1:N0}", text, run.score - run.record) : text);
        navigation::Land(newBest);
        return true;
    }
    oldBest->SetText(run.record > 0 ? Format(Localization::Get("result.best"), run.record) : "");
    return false;
}

void ResultSheet::SetActivePointType(PointType type, bool isActive) const {
    // Climbs from the label to the direct child of the sheet, so that the whole column goes and
    // not just its number.
    auto column = hits[static_cast<int>(type)]->Object();
    while (column->Parent() != Object()) column = column->Parent();
    column->SetActive(isActive);
}

void ResultSheet::ShowPraise(Praise given) {
    // In the order of Praise, whose value is the index.
    static constexpr const char* Keys[] = {"", "result.all_perfect", "result.unbroken", "result.all_stars"};
    praiseText->SetTextKey(Keys[static_cast<int>(given)]);
    navigation::Land(praise);
}

}  // namespace results
