/*
 * Writes a finished run into the player's profile and returns what changed: a new high score, and
 * the new and repeated stars and crowns. The order matters: the former record is read before the
 * update, the rest of the profile is changed after it, and one save at the end takes everything
 * along.
 */
#include "results/SongResultProcessor.h"

#include "app/registry/Singleton.h"
#include "config/flags/EventFlags.h"
#include "config/flags/FeatureConfig.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"

namespace results {

namespace {

// Who finishes enough songs before a video has opened him one is offered several for one video.
void CountForSongPack(player::PlayerDataModel& profile) {
    const auto& flag = app::Singleton::FeatureConfig()->SongPackReward;
    if (!flag.IsEnabled() || profile.IsUnlockSongByRewardAds()) return;
    // This run is counted in: with 2 songs stored, the flag's configuration is asked about 3. The
    // answer is written each time, so it can also take the mark away again.
    const int songs = profile.count_free_song_played_continues + 1;
    profile.SetTotalFreeSongPlayedContinues(songs);
    profile.SetIsUserInOfferSongPackReward(flag.Config().CanOfferSongPackReward(songs));
}

}  // namespace

app::SongResultProcessedData SongResultProcessor::Process(const app::SongResultContext& run) {
    app::SongResultProcessedData booked{.FinalScore = run.Score, .Accuracy = run.Accuracy};
    const auto song = player::GlobalService::Instance()->CurrentSongPlay();
    // Without a song there is no record to change; the caller still gets score and accuracy, with
    // nothing saved.
    if (!song || run.SongId.empty()) return booked;

    const auto service = player::PlayerDataService::Instance();
    const auto profile = service->GetPlayerData();
    const auto former = profile->GetPlayerSongData(run.SongId);
    const auto change = profile->UpdateSongDataScore(song->id, run.Crown, run.Star, run.Score,
                                                     former && former->isWatchRewarded, song->lykID);
    booked.IsNewHigh = change.IsNewHighScore;
    booked.RepeatedStarCount = change.RepeatedStar;
    booked.NewStarCount = change.NewStar;
    booked.RepeatedCrownCount = change.RepeatedCrown;
    booked.NewCrownCount = change.NewCrown;

    // Fetched anew, since former is null for a song that had no record before the update.
    const auto record = profile->GetPlayerSongData(run.SongId);
    // Keeps the best accuracy: 91 after 95 leaves 95. A run without a star doesn't touch it.
    if (run.Star > 0) record->Accuracy = std::max(record->Accuracy, booked.Accuracy);
    profile->MarkSongPlayed(run.SongId);  // only from now on do higher scores count as such
    CountForSongPack(*profile);
    service->ForceSave(true);
    return booked;
}

}  // namespace results
