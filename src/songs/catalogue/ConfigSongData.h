// A catalogue of songs: its rows in the order in which they are shown, found by id, difficulty and category, and the
// filtered lists behind the tabs of the song list. Several exist side by side; the main one is ConfigManager's.
// All lists hold the rows themselves, in catalogue order unless an order is stated.
#pragma once
#include "config/tables/GConfigDataTable.h"
#include "engine/task/Task.h"
#include "songs/ConfigSongDataItem.h"

namespace songs {

class ConfigSongData : public config::GConfigDataTable<ConfigSongDataItem>,
                       public std::enable_shared_from_this<ConfigSongData> {
public:
    using Tabs = Dictionary<std::string, std::string>;  // key to name, as "Kpop" or "VN"

    ConfigSongData();

    SongConfigType mSongType = SongConfigType::Main;

    // ---- filling: texts have a header and a song in each line, its cells at fixed places (ConfigSongDataItemReading).
    // The answer tells whether there are songs.

    bool ManualParseFromString(std::string_view text);  // always true; songs without an id are left out
    // 65 songs a frame. Nobody reads the catalogue before the task has ended.
    Task<bool> ManualParseDataSequenceInSteps(std::string text);
    bool ManualParseDataSequence(std::string_view text);
    bool ManualParseDataSequence(const std::vector<SongDataItemDTO>& songs);  // on any thread
    void SetData(const Rows& rows);                                           // behind those that are here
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
    Rows GetAllHotSong() const { return {records.begin(), records.begin() + std::min<size_t>(records.size(), 5)}; }
    Rows GetAllNewSong() const { return {}; }
    void RemoveFromIndex(Row row);
    void RemoveFromList(Row row);  // it is still found by its id

    // ---- what happens to a new main catalogue

    void SummarySongID();
    void FixWrongData();
    void FilterCountry();
    void FilterOutTutorialSongs();
    static std::string PlayerCountry();  // as "VN"; "GL" when nobody knows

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
    Rows GetAllSongCollected();     // what the player owns
    Rows GetAllSongNewCollected();  // and has not played yet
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
    void FindPopularSongs();
    static bool IsCollected(const Row& row);
    template <class Test>
    Rows Where(Test test) const {
        Rows found;
        std::ranges::copy_if(records, std::back_inserter(found), test);
        return found;
    }

    Tabs keyValuePairsGerneFilter;         // all that there are
    Tabs keyValuePairsGerneFilterCountry;  // those that are shown, once somebody has asked
    Dictionary<std::string, Rows> cachedSongListFilter;
    std::optional<Rows> listPopularSong;
    Rows filterSongData;
};

}  // namespace songs
