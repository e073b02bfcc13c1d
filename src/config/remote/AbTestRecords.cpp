/*
 * Describes the records that test options fill, and orders the entries of AbTestRedTileData. The
 * Describe methods hand member pointers to a builder, so a new member has to be added to its list
 * to become part of the described data. Config is the one method with logic of its own: it sorts
 * anew on each call.
 */
#include "config/remote/AbTestRecords.h"

namespace config {

void TutorialFlowConfig::Describe(TypeBuilder<TutorialFlowConfig>& t) {
    t.Fields<&TutorialFlowConfig::genreSelect, &TutorialFlowConfig::newSong1m, &TutorialFlowConfig::phases,
             &TutorialFlowConfig::freeRecmd, &TutorialFlowConfig::skipTutorial, &TutorialFlowConfig::freeRevive,
             &TutorialFlowConfig::resultScreen>();
}

void TutorialSongList::Describe(TypeBuilder<TutorialSongList>& t) {
    t.Fields<&TutorialSongList::id, &TutorialSongList::name, &TutorialSongList::song_ids>();
}

void AbTestNextEvolution::Describe(TypeBuilder<AbTestNextEvolution>& t) {
    t.Fields<&AbTestNextEvolution::isUsingMultiplier, &AbTestNextEvolution::isUsingMission,
             &AbTestNextEvolution::isUsingLeaderboard, &AbTestNextEvolution::isUsingResultScreen,
             &AbTestNextEvolution::isUsingReviveScreen, &AbTestNextEvolution::isUsingBooster,
             &AbTestNextEvolution::isUsingTournament, &AbTestNextEvolution::isUsingEmoticon,
             &AbTestNextEvolution::isUsingSpectator, &AbTestNextEvolution::isUsingCustomMatch,
             &AbTestNextEvolution::isUsingSongShard, &AbTestNextEvolution::shardClaimPerRank,
             &AbTestNextEvolution::shardClaim, &AbTestNextEvolution::unlockShard, &AbTestNextEvolution::dailyShard,
             &AbTestNextEvolution::maxSongResult>();
}

void ABPerfectLineOptimization::Describe(TypeBuilder<ABPerfectLineOptimization>& t) {
    t.Fields<&ABPerfectLineOptimization::numSongsToOnboardingAP,
             &ABPerfectLineOptimization::alwaysShowOnboardingSetting>();
}

void ABCosmeticShop::Describe(TypeBuilder<ABCosmeticShop>& t) {
    t.Fields<&ABCosmeticShop::enable, &ABCosmeticShop::idRewardTile, &ABCosmeticShop::idRewardTheme,
             &ABCosmeticShop::requiredME, &ABCosmeticShop::version, &ABCosmeticShop::url>();
}

void ABTestSongOfTheDay::Describe(TypeBuilder<ABTestSongOfTheDay>& t) {
    t.Fields<&ABTestSongOfTheDay::enabled, &ABTestSongOfTheDay::quantity, &ABTestSongOfTheDay::promotedByDaydiff>();
}

void AbTestRedTileData::Describe(TypeBuilder<AbTestRedTileData>& t) {
    t.Fields<&AbTestRedTileData::songDataUrl, &AbTestRedTileData::config>();
}

std::vector<std::string> AbTestRedTileData::Config() const {
    // Sorting a copy leaves config in its stored order, which is what Describe exposes.
    auto sorted = config;
    // atoi reads the digits before the colon and gives 0 for an entry that does not start with a
    // number. Comparing numbers matters: as text, "2:a" would come before "10:b" in falling order.
    // Equal numbers keep their stored order, so {"2:a", "10:b", "2:c"} becomes {"10:b", "2:a",
    // "2:c"}.
    std::ranges::stable_sort(sorted, std::greater(), [](const std::string& entry) { return std::atoi(entry.c_str()); });
    return sorted;
}

}  // namespace config
