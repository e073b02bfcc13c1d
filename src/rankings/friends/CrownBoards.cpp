/*
 * Small helpers for the crown boards: short numbers, the fan page, the viewed flag, sharing and
 * the text for an empty board. The two share functions turn their players into board entries, stop
 * quietly if CanShare refuses, and pass a completed request to SocialPost.
 */
#include "rankings/friends/CrownBoards.h"

#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"
#include "player/profile/PlayerDataService.h"
#include "rankings/OwnPlayer.h"
#include "rankings/songs/BoardSharing.h"
#include "rankings/songs/LevelRankingService.h"
#include "social/share/SocialPost.h"

namespace rankings {

std::string ConvertNumToText(int number) {
    const auto text = ToText(number);
    // Cuts and does not round: 999999 stays whole, while 1999999 becomes "1M" and 12345678 becomes
    // "12M".
    return text.size() < 7 ? text : text.substr(0, text.size() - 6) + "M";
}

void OpenFanPage() {
    constexpr auto key = "DidClickedLikeFanpageButton";
    // Written on the first click alone; later clicks just open the page.
    if (Settings::GetInt(key) == 0) Settings::SetInt(key, 1);
    OpenAddress(config::ConfigManager::Instance()->configsFrb->FAN_PAGE_URL);
}

void MarkLeaderboardViewed() { Settings::SetInt(config::GameConst::VIEW_LEADERBOARD, 0); }

void ShareFriendsBoard(const AllSongRanking::Players& friends) {
    const auto board = EntriesOf(friends);
    if (!CanShare(board)) return;
    auto& profile = OwnProfile();
    const BoardEntry own{profile.facebook_id, profile.facebook_name, int(board.size()) + 1, profile.GetTotalCrown(),
                         OwnLevel()};
    auto request = BoardShare(social::TYPESCENESHARE::friendLeaderboard, board, own);
    request.totalFriends = int(board.size());
    social::SocialPost::Instance()->ShareScreenshot(request);
}

void ShareWorldBoard(const WorldPlayers& world) {
    const auto board = EntriesOf(world);
    if (!CanShare(board)) return;
    // No own entry is passed for the world; the player's rank is taken from LevelRankingService
    // below.
    auto request = BoardShare(social::TYPESCENESHARE::globalLeaderboard, board, std::nullopt);
    const auto held = LevelRankingService::Instance()->globalRankingData;
    // The rank is 0 while no global ranking is held.
    request.myRank = held ? held->index_me : 0;
    social::SocialPost::Instance()->ShareScreenshot(request);
}

// An answer that came without rows gets text 126; a null one, where no answer is held, gets 127.
std::string TextForNoRows(const Shared<GlobalRankingData>& answer) { return Localization::Get(answer ? "126" : "127"); }

}  // namespace rankings
