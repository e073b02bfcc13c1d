// The enumerations by which the catalogue sorts its songs. Numbers and names stand in song tables and saves.
#pragma once
#include "songs/Room.h"

namespace songs {

// How a song is unlocked.
enum class SongTypes : int {
    NONE = 0,
    LEVEL = 1,
    RUBY = 2,
    COIN = 3,
    VIP = 4,
    LEVEL_REWARD = 5,
    UNLOCK_BY_VIDEO = 6,
    PACK_DIAMOND = 7,
    PACK_COIN = 8,
    PACK_VIDEO = 9,
    PACK = 10,
    EVENT = 11,
    PREMIUM = 12,
    CHALLENGE = 13,
    POPULAR = 14,
    PACK_POPULAR = 15,
    PACK_POPULAR_NOR = 16,
    VIDEO_REWARD = 17,
    AUTO_GENERATED = 18,
    AMAZON_PRIME = 19,
    SONG_SHARD = 20,
    TUTORIAL_REWARD = 21,
    SOTD_POPUP = 22,
};
void Describe(EnumBuilder<SongTypes>& e);

// The list that a song comes from.
enum class SongConfigType : int {
    Main = 0,
    Genre = 1,
    Package = 2,
    Special = 3,
    Online = 4,
    Amazon = 5,
    SongShard = 6,
    Lyk = 7,
    None = 8,
};
void Describe(EnumBuilder<SongConfigType>& e);

enum class Difficulty : int { SuperEasy = 0, Easy = 1, Normal = 2, Advanced = 3, SuperHard = 4, NUM_TYPE = 5 };
void Describe(EnumBuilder<Difficulty>& e);

// What a cell of a song list shows.
enum class ItemSongType : int {
    SONG = 0,
    VIPASS = 1,
    CROSS = 2,
    TAPJOY = 3,
    CHARTLBL = 4,
    LEADERBOARD = 5,
    BTN_ONLINE = 6,
    GIFT = 7,
    SONGPACK = 8,
    SONGPACKITEM = 9,
    SONG_TRIAL = 10,
    TAPJOYLIMITED = 11,
    LOCAL_SONG_PACK = 12,
    LOCAL_SONG = 13,
    DISCOVERY_MORE = 14,
    TOURNAMENT = 15,
    EmptyOffsetHeader = 16,
    CrossPromo = 17,
    NewSongDiscoveryBanner = 18,
    SongPackRewardBanner = 19,
    SOTDBanner = 20,
    SongChallengeMissionItem = 21,
    SongChallengePromoteBanner = 22,
    SeasonalBanner = 23,
};
void Describe(EnumBuilder<ItemSongType>& e);

// Tabs of the older song list.
enum class SongListTabType : int {
    NORMAL = 0,
    PREMIUM = 1,
    FARIVOTE = 2,
    NONE = 3,
    SONGS = 4,
    EVENT = 5,
    CHART = 6,
    ALBUM = 7,
    VIP = 8,
    DAILYMIX = 9,
};
void Describe(EnumBuilder<SongListTabType>& e);

}  // namespace songs
