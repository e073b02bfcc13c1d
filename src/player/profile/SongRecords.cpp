/*
 * Tells the engine which members of the song records are written to JSON and read back. The
 * members' own names become the stored names, so renaming one would lose its value from profiles
 * already saved.
 */
#include "player/profile/SongRecords.h"

namespace player {

void Describe(EnumBuilder<UNLOCK_METHOD>& e) {
    using enum UNLOCK_METHOD;
    // Stored as a number, so an existing method has to keep its value.
    e.Values<NORMAL, WORD_HUNT, MISSION, INTERSTITIAL_ADS_REWARD_SONG4, ACTION_REWARD_SONG,
             INTERSTITIAL_ADS_REWARD_SONG3, REWARD_AD, WEEKLY_CHALLENGE_REWARD, APP_SHORTCUT_RETURN_GIFT,
             APP_SHORTCUT_RETURN_MISSION_REWARD, GIVE_AWAY_REWARD, NOTE_COLLECTION_REWARD, SONG_CHALLENGE, COIN,
             LEVEL_REWARD, FREE_TUTORIAL>();
}

void SmallPlayerSongModel::Describe(TypeBuilder<SmallPlayerSongModel>& t) {
    t.Fields<&SmallPlayerSongModel::star, &SmallPlayerSongModel::crown, &SmallPlayerSongModel::score,
             &SmallPlayerSongModel::scoreMult>();
}

void PlayerSongModel::Describe(TypeBuilder<PlayerSongModel>& t) {
    t.Fields<&PlayerSongModel::id, &PlayerSongModel::star, &PlayerSongModel::crown, &PlayerSongModel::score,
             &PlayerSongModel::Accuracy, &PlayerSongModel::scoreMult, &PlayerSongModel::numAdsCheckPoint,
             &PlayerSongModel::unlockMethod, &PlayerSongModel::songUnlockType, &PlayerSongModel::lykId,
             &PlayerSongModel::isFavourite, &PlayerSongModel::isWatchRewarded, &PlayerSongModel::highScoreCount,
             &PlayerSongModel::playedCount, &PlayerSongModel::played>();
    // These four are written for readers of the JSON but worked out from the fields above. Reading
    // passes them to Ignore, so a stored Star of 5 beside a star of 3 leaves 3. Their names differ
    // from the fields' only in case, so names must be matched exactly.
    t.Property<&PlayerSongModel::IdToString, &PlayerSongModel::Ignore<std::string>>("IdToString").Json("IdToString");
    t.Property<&PlayerSongModel::Star, &PlayerSongModel::Ignore<int>>("Star").Json("Star");
    t.Property<&PlayerSongModel::Crown, &PlayerSongModel::Ignore<int>>("Crown").Json("Crown");
    t.Property<&PlayerSongModel::Score, &PlayerSongModel::Ignore<int>>("Score").Json("Score");
}

void RankPlayerSongModel::Describe(TypeBuilder<RankPlayerSongModel>& t) {
    // One entry of a song list stored as pairs, hence the capital letters.
    t.Fields<&RankPlayerSongModel::Key, &RankPlayerSongModel::Value>();
}

void SongHistoryData::Describe(TypeBuilder<SongHistoryData>& t) {
    // The ids are spelled songID and lykID here but songId and lykId in other records; the stored
    // names depend on that.
    t.Fields<&SongHistoryData::songID, &SongHistoryData::lykID, &SongHistoryData::lastTimePlayed>();
}

void CheckpointDataModel::Describe(TypeBuilder<CheckpointDataModel>& t) {
    t.Fields<&CheckpointDataModel::songId, &CheckpointDataModel::score, &CheckpointDataModel::star>();
}

}  // namespace player
