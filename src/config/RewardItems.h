// What a player is given: by levels, quests, videos and the shop.
#pragma once
#include "config/Room.h"

namespace config {

// The kinds are texts, not an enum, so ItemBaseData can also hold a kind that isn't listed here,
// or the empty text of its default constructor.
struct ItemType {
    static constexpr const char* DIAMOND = "Diamond";
    static constexpr const char* COIN = "Coin";
    static constexpr const char* LIFE = "Life";
    static constexpr const char* LIFE_UNLIMIT = "Life_Unlimit";
    static constexpr const char* GACHA_KEY = "Gacha_Key";
    static constexpr const char* EXP = "Exp";
    static constexpr const char* EXP_MULTI = "Exp_Multi";
    static constexpr const char* UNLOCK_SONG = "Unlock_Song";
    static constexpr const char* UNLOCK_SONGPACK = "Unlock_SongPack";
};

struct ItemBaseData {
    // Explicit, so that a bare text doesn't turn into an item unnoticed. Value stays 0 and
    // Consumable false until somebody sets them.
    explicit ItemBaseData(std::string type = "") : ItemType(std::move(type)) {}
    // Virtual, so that an item of songs or experience may be deleted through a pointer to this
    // base.
    virtual ~ItemBaseData() = default;

    std::string ItemType;
    int Value = 0;
    bool Consumable = false;
};

// The inherited constructor takes just the kind; the songs are filled in afterwards.
struct ItemSongData : ItemBaseData {
    using ItemBaseData::ItemBaseData;
    std::vector<std::string> SongList;  // ids
};

// Its value is the pack's id.
struct ItemSongPackData : ItemSongData {
    using ItemSongData::ItemSongData;
};

struct ItemExpData : ItemSongData {
    using ItemSongData::ItemSongData;
    bool NeedForce = false;
    bool IsX2 = false;
    std::vector<int> result;
};

}  // namespace config
