/*
 * Shows the held shards in the own row and trades enough of them for a random song. The
 * constructor draws the count as it stands then; SaveSong may spend shards and set songData;
 * UpdateProgress slides the bar and, if a song was opened, leads on to the popup. The popup runs a
 * slide of its own, whose end uncovers the song. A null songData stops the popup and the play
 * button, and the count itself lives in the player's profile.
 */
#include "battle/results/ResultSongShardSystem.h"

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "battle/results/ResultOnlineControllerSyncOp3.h"
#include "config/ABTestManager.h"
#include "config/ConfigManager.h"
#include "config/remote/AbTestRecords.h"
#include "engine/base/Random.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/catalogue/ConfigSongDataSummary.h"
#include "songs/unlock/SongGift.h"
#include "ui/navigation/widgets/pictures/LoadWebImage.h"
#include "ui/songs/SongImpressions.h"

namespace battle {

using config::ConfigManager;
using player::PlayerDataService;

namespace {

// A reference into the profile, so the subtraction in SaveSong changes the stored count itself.
int& HeldShards() { return PlayerDataService::Instance()->GetPlayerData()->SyncLocalData()->CurrentSongShard; }

}  // namespace

ResultSongShardSystem::ResultSongShardSystem(ResultSongShardComponent parts, Ref<ResultOnlineControllerSyncOp3> result,
                                             int meIndex)
    : resultSongShardComp(std::move(parts)),
      result(std::move(result)),
      unlockShard(config::ABTestManager::Instance()->ABTestNextEvolution().unlockShard) {
    const auto& bars = resultSongShardComp.sliderSongShards;
    for (const auto& bar : bars) bar->SetRange(0, float(unlockShard));
    resultSongShardComp.sldInUnlock->SetRange(0, float(unlockShard));
    resultSongShardComp.sldInUnlock->Set(float(HeldShards()));
    const auto& toWin = ConfigManager::Instance()->ConfigSongShard();
    // The cast turns a negative index into a huge one, so -1 fails the size test just as an index
    // past the last row does. An empty catalogue also leaves the row without a bar, but a missing
    // one does not. In these cases ownBar stays null, which the later steps test.
    if (std::size_t(meIndex) >= bars.size() || (toWin && toWin->GetAllSongInRecord().empty())) return;
    ownBar = bars[meIndex];
    // Uses the same index with no test of its own, so there must be a label for every slider.
    ownText = resultSongShardComp.txtProgress1st[meIndex];
    ownBar->Set(float(HeldShards()));
    ownBar->Object()->SetActive(true);
    WriteProgress(HeldShards());
}

void ResultSongShardSystem::FillCatalogue() {
    const auto catalogue = MakeShared<songs::ConfigSongData>();
    catalogue->SetData(songs::SongGift::LeftForCoins());
    ConfigManager::Instance()->SetConfigSongShard(catalogue);
}

void ResultSongShardSystem::SaveSong() {
    // With unlockShard at 10, 9 shards do nothing and 12 open a song and leave 2. One call opens
    // one song at most: 25 would leave 15.
    if (HeldShards() < unlockShard) return;
    songData = nullptr;
    const auto service = PlayerDataService::Instance();
    const auto& catalogue = ConfigManager::Instance()->ConfigSongShard();
    if (!catalogue) return;
    // A copy, so the filter below does not remove songs from the shared catalogue. The filter is
    // needed because a song may have been bought since FillCatalogue ran.
    auto candidates = catalogue->GetAllSongInRecord();
    std::erase_if(candidates, [&](const auto& song) { return service->IsSongPurchased(song); });
    // With no song left to win, the shards are kept.
    if (candidates.empty()) return;

    songData = Random::Pick(candidates);
    analytics::AnalyticsHelper::LogSongShardUnlock();
    HeldShards() -= unlockShard;  // first: the song is saved at once, and must be paid for in that file
    service->UnlockWithShard(songData);
}

// Needs ownText, which is set together with ownBar; callers outside the constructor test ownBar
// first.
void ResultSongShardSystem::WriteProgress(int shards) { ownText->SetText(Format("{0}/{1}", shards, unlockShard)); }

void ResultSongShardSystem::UpdateProgress(ProgressPlace place) {
    if (place == ProgressPlace::UnlockPopup) {
        SlideTo(resultSongShardComp.sldInUnlock, float(unlockShard), 1)
            .OnComplete(this, &ResultSongShardSystem::OnProgressUnlockDone);
        return;
    }
    app::LogV2::Log("rivo UpdateProgress");
    if (!ownBar) return;
    // An earlier slide could still be running, and two would pull the same bar to different ends.
    KillTweens(ownBar);
    // SaveSong has already taken the price, so the stored count is too low to show: 12 shards at a
    // threshold of 10 are now 2, yet the bar should fill to 10/10. The remaining 2/10 is written
    // in OnProgressUnlockDone.
    const int shown = songData ? unlockShard : HeldShards();
    const auto filling = SlideTo(ownBar, float(shown), 1);
    if (songData) filling.OnComplete(this, &ResultSongShardSystem::OnUpdateProgressDone);
    WriteProgress(shown);
}

void ResultSongShardSystem::ShowUnlockPopup() {
    if (!songData) return;
    const auto& parts = resultSongShardComp;
    // Undoes the fade that OnProgressUnlockDone ends with. The cover and the claim button stay
    // hidden until the slide has finished.
    parts.imgShard->color.a = 1;
    parts.imgSongClaim->Object()->SetActive(false);
    parts.btnClaim->SetActive(false);
    parts.PopupUnlock->SetActive(true);
    parts.sldInUnlock->Object()->SetActive(true);
    UpdateProgress(ProgressPlace::UnlockPopup);
}

// The shard fades and bursts while the cover grows from nothing in its place. Only now can the
// song be claimed, so songData is set whenever this runs.
void ResultSongShardSystem::OnProgressUnlockDone() {
    const auto& parts = resultSongShardComp;
    FadeTo(parts.imgShard, 0, 0.4f);
    parts.vfxBroken->Play();

    const auto cover = parts.imgSongClaim->Object();
    cover->SetActive(true);
    songcards::PicturedSong::Put(cover, songData);
    parts.imgSongClaim->ForceUpdateImgUrl(songData->squareCover);
    parts.txtSongClaim->SetText(songData->songName);
    parts.txtArtist->SetText(songData->singerName);
    ScaleTo(cover, 1, 0.2f).From(0).With(Ease::OutBack);

    parts.btnClaim->SetActive(true);
    parts.sldInUnlock->Object()->SetActive(false);
    if (!ownBar) return;
    // The popup has shown the full bar, so the row drops back to the shards that were left after
    // the payment.
    ownBar->Set(float(HeldShards()));
    WriteProgress(HeldShards());
}

// Home starts it.
void ResultSongShardSystem::OnClickPlay() {
    if (!songData) return;
    const auto session = player::GlobalService::Instance();
    // The shard catalogue's entry is exchanged for the summary's entry of the same id. Both
    // session fields are set before CloseResult, because this panel does not survive the way home.
    session->SongShardPlayCache = ConfigManager::Instance()->ConfigSongDataSummary->GetSongDataItem(songData->id);
    session->isPlayNewSongShard = true;
    result->CloseResult();
}

void ResultSongShardComponent::Describe(TypeBuilder<ResultSongShardComponent>& t) {
    using C = ResultSongShardComponent;
    t.Fields<&C::sliderSongShards, &C::txtProgress1st, &C::PopupUnlock, &C::btnClaim, &C::imgShard, &C::imgSongClaim,
             &C::sldInUnlock, &C::txtSongClaim, &C::txtArtist, &C::vfxBroken>();
}

}  // namespace battle
