// Albums: named groups of songs with their own picture and price, and the table of them, in which they are found by
// their id, their songs or their price. AlbumManager loads it into ConfigManager's configSongPack.
#pragma once
#include "config/tables/GConfigDataTable.h"
#include "songs/ConfigSongDataItem.h"

namespace songs {

enum class TypesPack : int { NONE = 0, CASH = 1, DIAMOND = 2, FREE = 3, VIP = 4 };
void Describe(EnumBuilder<TypesPack>& e);

struct GROUP_PACK {
    static constexpr std::string_view NORMAL = "NORMAL";
    static constexpr std::string_view POPULAR = "POPULAR ";  // so it stands in the tables
};

class ConfigSongPackItem {
public:
    using Song = Shared<ConfigSongDataItem>;

    int id = 0;
    int position = 0;
    std::string albumName;
    std::string description;
    std::string backgroundUrl;
    std::string priceIAP;
    int priceDiamond = 15;
    std::string eventName;
    std::string str_songID;
    std::string str_typeP;
    float trialTime = 0;
    std::string group_pack;
    float countDownTime = 0;  // days
    int priceET = 0;
    std::string coverimage;
    std::string trialimage;
    std::string backgroundUrlspecial;
    std::string country;
    std::string str_promoteSongIds;

    TypesPack typeP = TypesPack::NONE;
    bool state = false;
    bool isSale = false;
    std::string party_id;
    std::vector<Song> ChildSongItems;

    // Those that the catalogue lacks go as soon as the songs are looked up.
    const std::vector<std::string>& SongIDs();
    const std::vector<std::string>& PromoteSongIds();
    TypesPack TypeP();
    const std::vector<std::string>& ListCountrySupport();
    void RefreshSongDataItems();  // ChildSongItems: rows of their own, which know this album
    Song GetSongChildByIndex(int index);
    int FindSongIndex(std::string_view songId);  // -1 when it is not in here
    bool IsMatchID(std::string_view text) const { return text == ToText(id); }
    bool checkPackIsPopular() const { return priceIAP.find("popular") != std::string::npos; }
    void ValidateSongIDs();

    static void Describe(TypeBuilder<ConfigSongPackItem>& t);

private:
    template <class Take>
    void FindSongs(Take take);

    std::optional<std::vector<std::string>> songIDs;
    std::optional<std::vector<std::string>> promoteSongIds;
    std::vector<std::string> listCountrySupport;
};

class ConfigSongPack : public config::GConfigDataTable<ConfigSongPackItem> {
public:
    ConfigSongPack() : GConfigDataTable("ConfigSongPack") {}

    const Rows& GetAllPacks() const { return records; }
    const Rows& GetSortedPack();  // those of other countries last
    void SortCountry();
    Row GetPackContanSongId(std::string_view songId);
    Row GetPackContainsPromoteSongId(std::string_view songId);
    Row GetPackByPrice(std::string_view price);
    Row GetPackById(int id);
    Row GetPackById(std::string_view id);
    Rows GetAllPacksByGroup(std::string_view group);     // by position
    Rows GetPacksByGroupActive(std::string_view group);  // the popular ones whose turn it is
    bool SongPackBought(int packId);
    void RefreshAllPacks();

private:
    template <class Test>
    Row First(Test test) const;

    Rows sortedPacks;
};

}  // namespace songs
