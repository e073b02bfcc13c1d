// The profile's fields under the names of its saved form.
#include "player/profile/PlayerDataModel.h"

namespace player {

// Ties each listed member to the saved form. Of the data members only service is left out, because
// it belongs to the running profile and not to the player's data. A new field has to be added to
// this list as well as to the class.
void PlayerDataModel::Describe(TypeBuilder<PlayerDataModel>& t) {
    using P = PlayerDataModel;
    t.Fields<&P::is_need_save, &P::is_need_sync, &P::device_id, &P::device_sync_name, &P::device_model, &P::device_name,
             &P::device_os, &P::facebook_id, &P::facebook_name, &P::facebook_firstName, &P::facebook_middleName,
             &P::facebook_lastName, &P::facebook_location, &P::birth_day, &P::email, &P::country, &P::username,
             &P::avatarId, &P::isCreated, &P::unlockedAvatars, &P::account_type, &P::linked_accounts, &P::total_friend,
             &P::one_signal, &P::one_signal_user_id, &P::push_id, &P::last_login, &P::index_update, &P::kidModeAvatarId,
             &P::kidProfileName, &P::demographicData, &P::coin, &P::coin_achive, &P::ruby, &P::total_ruby,
             &P::rubies_achive, &P::rubies_spend, &P::gacha_key, &P::level, &P::exp_next_level, &P::levelNew, &P::xp,
             &P::IsMigrated, &P::level_reward_claimed, &P::elo_system, &P::online_win, &P::online_lose,
             &P::last_time_disconnect, &P::song_data, &P::new_song_data, &P::song_data_kid, &P::songCheckpointsMap,
             &P::songCheckpointsMapKid, &P::song_buy, &P::songpack_buy, &P::last_song_played_id,
             &P::last_song_played_id_new, &P::count_free_song_played_continues, &P::is_user_in_offer_song_pack_reward,
             &P::lastTimeClaimSongPackReward, &P::numDayClaimSongPackReward, &P::listSongPlayed, &P::listSongPlayedKid,
             &P::favorite, &P::favoriteKid, &P::dailyMix_ListSongPlayed, &P::dailyMix_ListSong, &P::countAlbums,
             &P::countArtist, &P::countGenre, &P::AppShortcutReturnData, &P::GiveAwayRewardsData, &P::currentQuests,
             &P::questCycle, &P::inventory, &P::multiplier, &P::huntingWord, &P::huntedLetters, &P::countCycleWordHunt,
             &P::claimedWordHunts, &P::wordHuntLastCycleTime, &P::sotdList, &P::firstDateSOTD, &P::tutorial2Step,
             &P::isQuestTutDone, &P::lastNewSongPlayed, &P::last3StarsPlayed, &P::userFirstPlayDate, &P::tournament_id,
             &P::crownsTournament, &P::crownsOldTournament, &P::claimedPersonalReward, &P::oldClaimedPersonalReward,
             &P::first_score, &P::tournamentUsername, &P::appsflyer_id, &P::cacheRatingPopupCount,
             &P::ratingPopupShowCount, &P::dailyRewardAds, &P::dailyRewardNormal, &P::sync_local_data>();
    // The number is worked out from the records when the profile is written. When one is read,
    // Ignore drops it, so a stale count in a file can't override the records.
    t.Property<&P::RatingPopupCount, &P::Ignore>("ratingPopupCount").Json("ratingPopupCount");
    t.AfterRead<&P::AfterRead>();
}

// Adds plays and high score counts over new_song_data alone; the kid records don't enter. Two
// records with 3 plays and 2 high scores, and 4 plays and none, give 9.
int PlayerDataModel::RatingPopupCount() const {
    int count = 0;
    for (const auto& [key, record] : new_song_data)
        if (record) count += record->played + record->highScoreCount;
    return count;
}

// Files may hold null where a record should be; everybody else relies on there being one.
void PlayerDataModel::AfterRead() {
    const auto clean = [](Dictionary<std::string, Shared<PlayerSongModel>>& records) {
        // Usually nothing is null, and then the dictionary stays as it is without being rebuilt.
        if (std::ranges::all_of(records, [](const auto& entry) { return bool(entry.second); })) return;
        // The exchange empties the member first and the loop walks the old content, so Set never
        // changes the dictionary that is being iterated.
        for (const auto& [key, record] : std::exchange(records, {}))
            if (record) records.Set(key, record);
    };
    clean(new_song_data);
    clean(song_data_kid);
    // A profile without the older list keeps none here; it doesn't turn into an empty list.
    if (song_data) std::erase_if(*song_data, [](const auto& entry) { return !entry.Value; });
}

}  // namespace player
