#include "player/session/FinishedPass.h"

#include "engine/data/Record.h"
#include "engine/data/Settings.h"
#include "events/weekly/WeeklyChallengeController.h"
#include "gameplay/core/Counter.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "results/SongBooking.h"

namespace player {

constexpr auto key = "FINISHED_PASS";

void FinishedPass::Describe(TypeBuilder<FinishedPass>& t) {
    using P = FinishedPass;
    t.Fields<&P::song, &P::lykId, &P::star, &P::crown, &P::score, &P::accuracy, &P::notes, &P::perfect, &P::coins,
             &P::diamonds, &P::isWeekly, &P::isTutorial, &P::plays>();
}

int FinishedPass::BookedPlays() const {
    const auto record = PlayerDataService::Instance()->GetPlayerData()->GetPlayerSongData(Key());
    return record ? record->playedCount : 0;
}

void FinishedPass::Keep() {
    plays = BookedPlays();
    Settings::SetText(key, WriteRecord(*this));
    Settings::Flush();
}

void FinishedPass::Forget() {
    if (!Settings::Has(key)) return;
    Settings::Delete(key);
    Settings::Flush();
}

void FinishedPass::BookLeftOver(const Ref<app::SignalBus>& signalBus) {
    if (!Settings::Has(key)) return;
    const auto pass = ReadRecord<FinishedPass>(Settings::GetText(key));
    const auto service = PlayerDataService::Instance();
    const auto id = pass ? pass->Key() : "";
    // The game may also have been killed just after the result was booked.
    if (id.empty() || pass->BookedPlays() > pass->plays) return Forget();

    const auto profile = service->GetPlayerData();
    const auto former = profile->GetPlayerSongData(id);
    const auto change = profile->UpdateSongDataScore(pass->song, pass->crown, pass->star, pass->score,
                                                     former && former->isWatchRewarded, pass->lykId);
    const auto record = profile->GetPlayerSongData(id);
    record->Accuracy = std::max(record->Accuracy, pass->accuracy);
    profile->MarkSongPlayed(id);
    if (pass->isWeekly)
        events::WeeklyChallengeController::Instance()->UpdateSongDataScore(pass->song, pass->crown, pass->star,
                                                                           pass->score, false, pass->lykId);
    if (pass->diamonds > 0) service->AddRuby(pass->diamonds);
    service->ForceSave(true);
    if (pass->isTutorial) service->SetTutorialDone(true);  // first: Forget saves the settings
    Forget();

    using gameplay::Counter;
    Counter::star = pass->star + pass->crown;
    Counter::score = pass->score;
    Counter::perfect = pass->perfect;
    Counter::coin_collected = pass->coins;
    auto& isTutorialDone = GlobalService::Instance()->cacheIsTutorialDone;  // the price goes by it
    isTutorialDone = !pass->isTutorial;
    results::SongBooking::Reward(
        {.SongId = id, .Score = pass->score, .Star = pass->star, .Crown = pass->crown, .NoteTappedCount = pass->notes},
        {.IsNewHigh = change.IsNewHighScore,
         .FinalScore = pass->score,
         .Accuracy = pass->accuracy,
         .RepeatedStarCount = change.RepeatedStar,
         .NewStarCount = change.NewStar,
         .RepeatedCrownCount = change.RepeatedCrown,
         .NewCrownCount = change.NewCrown},
        pass->isTutorial, signalBus);
    isTutorialDone = service->isTutorialDone();
    Counter::Clear();
}

}  // namespace player
