#include "player/session/FinishedPass.h"

#include "engine/data/Record.h"
#include "engine/data/Settings.h"
#include "player/profile/PlayerDataService.h"

namespace player {

constexpr auto key = "FINISHED_PASS";

void FinishedPass::Describe(TypeBuilder<FinishedPass>& t) {
    using P = FinishedPass;
    t.Fields<&P::song, &P::lykId, &P::star, &P::crown, &P::score, &P::accuracy>();
}

void FinishedPass::Keep() const {
    Settings::SetText(key, WriteRecord(*this));
    Settings::Flush();
}

void FinishedPass::Forget() {
    if (!Settings::Has(key) || PlayerDataService::Instance()->GetPlayerData()->is_need_save) return;
    Settings::Delete(key);
    Settings::Flush();
}

void FinishedPass::BookLeftOver() {
    if (!Settings::Has(key)) return;
    const auto pass = ReadRecord<FinishedPass>(Settings::GetText(key));
    const auto service = PlayerDataService::Instance();
    const auto profile = service->GetPlayerData();
    const auto id = !pass ? "" : pass->song >= 1 ? ToText(pass->song) : pass->lykId;
    const auto record = profile->GetPlayerSongData(id);
    // The game may also have been killed just after the result was booked.
    if (!id.empty() && (!record || pass->score > std::max(record->score, record->scoreMult) ||
                        pass->star > record->star || pass->crown > record->crown)) {
        profile->UpdateSongDataScore(pass->song, pass->crown, pass->star, pass->score,
                                     record && record->isWatchRewarded, pass->lykId);
        if (const auto booked = profile->GetPlayerSongData(id))
            booked->Accuracy = std::max(booked->Accuracy, pass->accuracy);
        profile->MarkSongPlayed(id);
    }
    service->ForceSave(true);
    Forget();
}

}  // namespace player
