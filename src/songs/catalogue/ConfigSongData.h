// A catalogue of songs: its rows in the order in which they are shown, found by id, difficulty and category, and the
// filtered lists behind the tabs of the song list. Several exist side by side; the main one is ConfigManager's.
// All lists hold the rows themselves, in catalogue order unless an order is stated. A face: lists are plain ones, tabs
// are not sorted out by country, and texts are not read.
#pragma once
#include "config/tables/GConfigDataTable.h"
#include "engine/task/Task.h"
#include "songs/ConfigSongDataItem.h"

namespace songs {

class ConfigSongData : public config::GConfigDataTable<ConfigSongDataItem> {
public:
    using Tabs = Dictionary<std::string, std::string>;  // key to name, as "Kpop" or "VN"

    ConfigSongData();

    SongConfigType mSongType = SongConfigType::Main;

    // ---- filling; the answer tells whether there are songs

    bool ManualParseFromString(std::string_view text);  // always true
    Task<bool> ManualParseDataSequenceInSteps(std::string text);
    bool ManualParseDataSequence(std::string_view text);
    bool ManualParseDataSequence(const std::vector<SongDataItemDTO>& songs);
    void SetData(const Rows& rows);
    void AppendAutoContentForTest(const Row& row, int position);

    // ---- finding

    Row GetSongDataItemById(int id);
    Row GetSongDataItemById(int id, std::string_view lykId);
    Row GetSongDataItemById(std::string_view id);
    int GetIndexSong(int id) const;  // from 1; 0 when it is not here
    Row GetLastSong() const { return records.back(); }
    bool CheckExistInRecord(int id) const { return GetIndexSong(id) > 0; }
    const Rows& GetAllSongInRecord() const { return records; }
    Rows GetAllSong() const { return records; }
    std::vector<std::string> GetAllSongIds() const;
    std::vector<std::string> GetAllIdSongs() const;  // by which records know them
    Rows GetAllLocalSong() const;
    Rows GetSongsUnlockByLevel(int level) const;
    Rows GetSongNormalWithLevel(int level) const;
    Rows GetListSongsWithCategory(int category);
    Rows GetAllSongDailyReward() const { return {}; }
    Rows GetSongEventOpenFromBox() const { return {}; }
    Rows GetAllHotSong() const { return {}; }
    Rows GetAllNewSong() const { return {}; }
    void RemoveFromIndex(Row row);

    // ---- what happens to a new main catalogue

    void SummarySongID();
    void FixWrongData();
    void FilterCountry();
    void FilterOutTutorialSongs();

    // ---- tabs

    const Tabs& GetFilterSongTab();  // in their order, only those that have songs
    void ParseDynamicCategoryTabs();
    static bool IsCountryTab(std::string_view key);
    const Rows& GetSongListFilter2(const std::string& key);

    // ---- lists

    Rows GetSongListFilter(SongListTabType tabType, int category);
    Rows GetListFavorite();
    Rows GetListChart();
    Rows GetSongsByGenre(std::string_view genre);
    const Rows& GetPopularSongs();
    Rows GetSongLockByAds(int count);
    int GetMinimumPriceSong();
    Rows GetAllSongCollected();
    Rows GetAllSongNewCollected();
    Rows GetSongListByCountry(std::string_view code);
    const Rows& FilterSong(std::string_view query);
    static bool ValidatorItemFilter(const Row& row, std::string_view query);  // a query in lower case

    // ---- orders

    void FilterOutSubSongs();
    void PushUnplayedSongsToTop();
    static int ParsePlayedSongsInsertIndex(int index) { return index > 3 ? index - 2 : std::max(index - 1, 0); }
    void SwapFirstSongs();

    Rows positions;  // the popular list

private:
    void OnDataLoaded() override;
    template <class Test>
    Rows Where(Test test) const;

    Tabs keyValuePairsGerneFilterCountry;
    Dictionary<std::string, Rows> cachedSongListFilter;
    Rows listPopularSong;
    Rows filterSongData;
};

}  // namespace songs
