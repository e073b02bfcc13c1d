/*
 * Lists the values of the catalogue's enums for the engine, with one Describe for each enum. A
 * value added in the header is not in its list until it is named here too.
 */
#include "songs/SongTypes.h"

namespace songs {

void Describe(EnumBuilder<SongTypes>& e) {
    using enum SongTypes;
    e.Values<NONE, LEVEL, RUBY, COIN, VIP, LEVEL_REWARD, UNLOCK_BY_VIDEO, PACK_DIAMOND, PACK_COIN, PACK_VIDEO, PACK,
             EVENT, PREMIUM, CHALLENGE, POPULAR, PACK_POPULAR, PACK_POPULAR_NOR, VIDEO_REWARD, AUTO_GENERATED,
             AMAZON_PRIME, SONG_SHARD, TUTORIAL_REWARD, SOTD_POPUP>();
}

void Describe(EnumBuilder<SongConfigType>& e) {
    using enum SongConfigType;
    e.Values<Main, Genre, Package, Special, Online, Amazon, SongShard, Lyk, None>();
}

void Describe(EnumBuilder<Difficulty>& e) {
    using enum Difficulty;
    // NUM_TYPE, 5, stands in the list like a difficulty, although it is the number of those before
    // it.
    e.Values<SuperEasy, Easy, Normal, Advanced, SuperHard, NUM_TYPE>();
}

void Describe(EnumBuilder<ItemSongType>& e) {
    using enum ItemSongType;
    e.Values<SONG, VIPASS, CROSS, TAPJOY, CHARTLBL, LEADERBOARD, BTN_ONLINE, GIFT, SONGPACK, SONGPACKITEM, SONG_TRIAL,
             TAPJOYLIMITED, LOCAL_SONG_PACK, LOCAL_SONG, DISCOVERY_MORE, TOURNAMENT, EmptyOffsetHeader, CrossPromo,
             NewSongDiscoveryBanner, SongPackRewardBanner, SOTDBanner, SongChallengeMissionItem,
             SongChallengePromoteBanner, SeasonalBanner>();
}

void Describe(EnumBuilder<SongListTabType>& e) {
    using enum SongListTabType;
    // EVENT is 5 here but 11 in SongTypes; a using enum inside each function keeps such shared
    // names apart.
    e.Values<NORMAL, PREMIUM, FARIVOTE, NONE, SONGS, EVENT, CHART, ALBUM, VIP, DAILYMIX>();
}

}  // namespace songs
