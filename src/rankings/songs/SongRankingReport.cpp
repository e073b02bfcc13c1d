/*
 * Ties a finished run to the ranking among friends and to the song's top list. FriendsToBeat
 * copies the friends' scores out of LevelRankingService; ReportSongResult sends the best score and
 * enters it in the same store; ShowPassedFriend asks that store who was passed, and so belongs
 * after the report. Songs that IsRanked refuses leave the store untouched.
 */
#include "rankings/songs/SongRankingReport.h"

#include "config/GameConst.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"
#include "player/profile/PlayerDataService.h"
#include "rankings/OwnPlayer.h"
#include "rankings/songs/LevelRankingService.h"
#include "rankings/tournaments/NextRankResultView.h"
#include "songs/ConfigSongDataItem.h"
#include "ui/navigation/SceneManager.h"

namespace rankings {

std::vector<gameplay::InfoPlayerInSong> FriendsToBeat(const RankedSong& song) {
    std::vector<gameplay::InfoPlayerInSong> rivals;
    if (!IsRanked(song) || !LevelRankingService::IsInstanceValid()) return rivals;
    for (const auto& entry :
         LevelRankingService::Instance()->infoAllSong.GetListPlayerBySongId(song->GetCorrectSongId()))
        if (!IsOwnSocialId(entry->player_id))
            rivals.push_back(
                {entry->player_id, entry->player_name, IsMultiplierUsed() ? entry->scoreMult : entry->score});
    std::ranges::reverse(rivals);
    return rivals;
}

void ReportSongResult(const RankedSong& song) {
    // Reset ahead of the check on the song, so that an unranked song does not keep the decision of
    // the result before; a value left here would make NextRankResultView::OnEnable return early.
    NextRankResultView::FinishRankProcess = std::nullopt;
    if (!IsRanked(song)) return;
    const auto service = LevelRankingService::Instance();
    if (Device().IsOnline()) service->FetchGlobalLeaderboard(song->id, song->lykID, BestScoreOf(song));
    const auto record = OwnProfile().GetPlayerSongData(song->GetCorrectSongId());
    if (record && service->IsSyncFinish())
        service->AddorUpdateMeScore(song->GetCorrectSongId(), record->crown, record->star, BestScoreOf(song));
}

bool ShowPassedFriend(const RankedSong& song) {
    const auto service = LevelRankingService::Instance();
    if (!IsRanked(song) || !service->IsSyncFinish() || BestScoreOf(song) == 0) return false;
    const auto passed = service->GetYouBeatPlayerBySong(song->GetCorrectSongId());
    // The service names the friend, but the popup needs the stored record; without one nothing is
    // opened.
    const auto record = passed ? service->infoAllSong.dicFriend.Get(passed->player_id) : nullptr;
    if (!record) return false;
    Settings::SetInt(config::GameConst::VIEW_LEADERBOARD, 1);
    navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::DefeatFriendPopup, record);
    return true;
}

}  // namespace rankings
