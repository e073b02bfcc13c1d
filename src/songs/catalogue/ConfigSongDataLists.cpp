// What song screens show of a catalogue: tabs, lists behind them, search, and a few changes of the order.
#include <unordered_map>
#include <unordered_set>

#include "app/LogV2.h"
#include "app/registry/Singleton.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/MenuFlags.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/base/Text.h"
#include "player/profile/PlayerDataService.h"
#include "rankings/chart/ChartRankingManager.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/catalogue/ConfigSongPack.h"

namespace songs {

using config::GameConst;
using Rows = ConfigSongData::Rows;
using Row = ConfigSongData::Row;

namespace {

Shared<player::PlayerDataModel> Profile() { return player::PlayerDataService::Instance()->GetPlayerData(); }

// Songs of albums are sold with them and stand in no list of their own.
bool IsSingle(const Row& row) {
    return row->types_Str.find("PACK") == std::string::npos && row->Types_S() != SongTypes::POPULAR;
}

}  // namespace

// Those of two capital letters are countries, and shown there only. Songs name them among their genres.
ConfigSongData::ConfigSongData()
    : GConfigDataTable("ConfigSongData"),
      keyValuePairsGerneFilter{
          {"All", "All"},           {"SA", "العرب"},
          {"TW", "台灣人"},         {"CA", "Canadian"},
          {"MX", "Mexicana"},       {"BR", "Brasileira"},
          {"TR", "Türkçe"},         {"IN", "हिंदी"},
          {"GB", "British"},        {"VN", "Việt Nam"},
          {"TH", "แบบไทย"},         {"FR", "Français"},
          {"ID", "Bahasa"},         {"DE", "Deutsch"},
          {"RU", "Русский"},        {"IT", "Italiano"},
          {"AU", "Australian"},     {"BE", "Belgen"},
          {"ES", "Español"},        {"NL", "Nederlands"},
          {"IL", "יִשׂרְאֵלִי"},         {"AT", "Österreichisch"},
          {"AR", "Argentino"},      {"Ramadan", "Ramadan"},
          {"Kpop", "Kpop"},         {"USUK", "US-UK"},
          {"TikTok", "TikTok"},     {"Jpop", "Anime/Jpop"},
          {"Rock", "Rock"},         {"Country", "Country"},
          {"EDM", "EDM"},           {"Hiphop", "Hiphop"},
          {"Latin", "Latin"},       {"FNF", "FNF"},
          {"Dance", "Dance"},       {"Pop", "Pop"},
          {"Children", "Children"}, {"Classical", "Classical"},
          {"Others", "Others"},
      } {}

// ---- tabs

const ConfigSongData::Tabs& ConfigSongData::GetFilterSongTab() {
    const auto& main = config::ConfigManager::Instance()->configSongData();
    auto& tabs = keyValuePairsGerneFilterCountry;
    // An empty list stands for one not built yet: without a main catalogue the answer is empty,
    // and the next call tries again.
    if (!tabs.IsEmpty() || !main) return tabs;

    // Has to come before the loop, which walks the very list that this call rebuilds.
    ParseDynamicCategoryTabs();
    const auto country = PlayerCountry();
    app::LogV2::Log("ConfigSongData GetFilterSongTab contryCode = " + country);
    for (const auto& [key, name] : keyValuePairsGerneFilter) {
        // In VN the tab VN passes, TH does not, and Kpop does, being no country. "GL" matches none
        // of the built-in tabs.
        const bool isForPlayer = IsCountryTab(key) ? key == country : key != "Ramadan";
        if (isForPlayer && !main->GetSongListFilter2(key).empty()) tabs.Set(key, name);
    }
    // Jpop moves to second place: All, Kpop, Jpop becomes All, Jpop, Kpop. It is taken out first,
    // so that the loop does not meet it at its old place.
    if (country == "JP") {
        tabs.Remove("Jpop");
        Tabs reordered;
        for (const auto& [key, name] : tabs) {
            if (reordered.Count() == 1) reordered.Set("Jpop", "Anime/Jpop");
            reordered.Set(key, name);
        }
        tabs = reordered;
    }
    return tabs;
}

void ConfigSongData::ParseDynamicCategoryTabs() {
    const auto& flag = app::Singleton::FeatureConfig()->DynamicCategoryTab;
    if (!flag.IsEnabled()) return;
    std::vector<Tabs::Entry> tabs(keyValuePairsGerneFilter.begin(), keyValuePairsGerneFilter.end());
    const auto isCountry = [](const Tabs::Entry& tab) { return IsCountryTab(tab.first); };
    for (const auto& wanted : flag.Config().CategoryTabs) {
        // The old tab of this key goes in either case: with a text it comes back at its new place,
        // without one it is gone.
        std::erase_if(tabs, [&](const Tabs::Entry& tab) { return tab.first == wanted.ID; });
        if (wanted.DisplayText.empty()) continue;
        // Places are counted as a player sees them: the tabs of countries, which come early, do not count.
        auto place = std::size_t(std::max(wanted.InsertPosition - 1, 0));
        // With the built-in tabs and a new key, InsertPosition 3 gives place 2, and the 22
        // countries make it 24: behind All, the countries and Ramadan, just before Kpop. Positions
        // 1 and 2 give places 0 and 1 and are not shifted.
        if (place >= 2) place += std::ranges::count_if(tabs, isCountry);
        // A place beyond the end means the end.
        tabs.insert(tabs.begin() + std::min(place, tabs.size()), {wanted.ID, wanted.DisplayText});
    }
    keyValuePairsGerneFilter.Clear();
    for (const auto& [key, name] : tabs) keyValuePairsGerneFilter.Set(key, name);
}

// "VN" is a country; "Vn", "Pop" and an empty key are not. A genre with a key of two capitals
// would be taken for a country and hidden from players elsewhere.
bool ConfigSongData::IsCountryTab(std::string_view key) {
    return key.size() == 2 && std::ranges::all_of(key, [](char letter) { return letter >= 'A' && letter <= 'Z'; });
}

// Searches once for a key and keeps the result, even an empty one. What is kept is a copy, for
// "All" too: a later change of records shows only after the entry has been removed.
const Rows& ConfigSongData::GetSongListFilter2(const std::string& key) {
    if (!cachedSongListFilter.Has(key))
        cachedSongListFilter[key] =
            key == "All" ? records : Where([&](const Row& row) { return std::ranges::count(row->SongGenres(), key); });
    return cachedSongListFilter[key];
}

// ---- lists

Rows ConfigSongData::GetSongListFilter(SongListTabType tabType, int category) {
    // Category -2 asks for all songs whose category is 0 or above; other negative categories come
    // up only when exactly their number is asked for.
    const auto isOfCategory = [&](const Row& row) {
        return row->Category == category || (category == -2 && row->Category >= 0);
    };
    switch (tabType) {
        case SongListTabType::NORMAL:
            return Where([&](const Row& row) { return row->priceRuby < 1 && isOfCategory(row); });
        case SongListTabType::PREMIUM:
            return Where([&](const Row& row) {
                return (row->priceRuby > 0 || row->priceCoin > 0) && !row->UnlockWithVideo() && isOfCategory(row);
            });
        case SongListTabType::FARIVOTE: {
            auto favourites = GetListFavorite();
            std::erase_if(favourites, std::not_fn(isOfCategory));
            return favourites;
        }
        case SongListTabType::SONGS:
            return Where([&](const Row& row) { return IsSingle(row) && isOfCategory(row); });
        case SongListTabType::EVENT:
            return Where([](const Row& row) { return row->IsSongEvent(); });
        case SongListTabType::CHART:
            return GetListChart();
        default:
            return {};
    }
}

Rows ConfigSongData::GetListFavorite() {
    const auto profile = Profile();
    return Where([&](const Row& row) { return profile->IsFavorite(row->GetCorrectSongId()); });
}

// Follows the order of the chart, not that of the catalogue.
Rows ConfigSongData::GetListChart() {
    Rows songs;
    const auto chart = rankings::ChartRankingManager::Instance();
    if (!chart) return songs;
    for (const auto& entry : chart->data) {
        const auto place = GetIndexSong(entry->id);
        // Places count from 1 and 0 means missing, so place 1 is records[0]. Without this test a
        // missing song would be read from before the first row.
        if (place == 0) continue;
        songs.push_back(records[place - 1]);
        // Written to the row that all lists share, so the chart data is seen wherever this row is
        // shown.
        songs.back()->chartData = entry;
    }
    return songs;
}

Rows ConfigSongData::GetSongsByGenre(std::string_view genre) {
    return Where([&](const Row& row) { return IsSingle(row) && EqualIgnoringCase(row->genre, genre); });
}

const Rows& ConfigSongData::GetPopularSongs() {
    // The optional tells "not searched yet" from "searched and none found", so a catalogue without
    // such songs is not searched at every call.
    if (!listPopularSong)
        listPopularSong = Where([](const Row& row) { return row->Types_S() == SongTypes::PACK_POPULAR; });
    return *listPopularSong;
}

Rows ConfigSongData::GetSongLockByAds(int count) {
    Rows songs;
    const auto service = player::PlayerDataService::Instance();
    for (const auto& row : records) {
        if (int(songs.size()) >= count) break;
        if (row->UnlockWithVideo() && !service->GetSongData(row)) songs.push_back(row);
    }
    return songs;
}

int ConfigSongData::GetMinimumPriceSong() {
    constexpr int withoutPrices = 50;
    int lowest = 0;
    // A lowest of 0 means that no price has been seen yet, and songs without a ruby price do not
    // count: 0, 30 and 20 give 20, no prices at all give 50.
    for (const auto& row : records)
        if (row->priceRuby > 0 && (lowest == 0 || row->priceRuby < lowest)) lowest = row->priceRuby;
    if (lowest == 0) lowest = withoutPrices;
    app::LogV2::Log("GetMinimumPriceSong " + ToText(lowest));
    return lowest;
}

bool ConfigSongData::IsCollected(const Row& row) {
    const auto profile = Profile();
    switch (row->Types_S()) {
        case SongTypes::LEVEL:
            return profile->LevelNew() >= row->levelUnlock;
        case SongTypes::RUBY:
        case SongTypes::COIN:
        case SongTypes::VIP:
            return true;
        case SongTypes::LEVEL_REWARD:
        case SongTypes::PACK_DIAMOND:
        case SongTypes::PACK_COIN:
        case SongTypes::EVENT:
            return profile->song_buy.Has(row->IdToString());
        case SongTypes::PACK: {
            const auto& packs = config::ConfigManager::Instance()->configSongPack;
            // Owned through the first pack that lists the song. While the pack table is missing,
            // or when no pack lists it, the song counts as not owned.
            const auto pack = packs ? packs->GetPackContanSongId(row->GetCorrectSongId()) : nullptr;
            return pack && packs->SongPackBought(pack->id);
        }
        default:
            return false;
    }
}

Rows ConfigSongData::GetAllSongCollected() { return Where(IsCollected); }

Rows ConfigSongData::GetAllSongNewCollected() {
    const auto profile = Profile();
    // Songs of type PACK stay in this list after they have been played; the played test decides
    // for the other types alone.
    return Where([&](const Row& row) {
        return IsCollected(row) && (row->Types_S() == SongTypes::PACK || !profile->SongPlayed(row->GetCorrectSongId()));
    });
}

Rows ConfigSongData::GetSongListByCountry(std::string_view code) {
    return Where([&](const Row& row) {
        const auto& territory = row->Territory;
        // Japan gets everything but the songs for China, whatever else the cell says. Elsewhere it
        // must hold a known value: free and global songs pass in each country, and the last
        // comparison adds China's own in China and "global without China" in the others.
        if (code == GameConst::COUNTRY_CODE_JAPAN) return territory != GameConst::TERRITORY_CHINA;
        return territory == GameConst::TERRITORY_FREE || territory == GameConst::TERRITORY_GLOBAL ||
               territory == (code == GameConst::COUNTRY_CODE_CHINA ? GameConst::TERRITORY_CHINA
                                                                   : GameConst::TERRITORY_GLOBAL_EX_CHINA);
    });
}

// The answer refers to a list of this catalogue, so the next search changes what an earlier caller
// still holds. A query of blanks alone gives the whole catalogue.
const Rows& ConfigSongData::FilterSong(std::string_view query) {
    filterSongData.clear();
    const auto wanted = Lower(Trim(query));
    if (wanted.empty()) return records;
    filterSongData = Where([&](const Row& row) { return ValidatorItemFilter(row, wanted); });
    return filterSongData;
}

// Only the song's texts are lowered here, so a query with capitals finds nothing. A missing row
// does not match.
bool ConfigSongData::ValidatorItemFilter(const Row& row, std::string_view query) {
    return row && (Lower(row->songName).find(query) != std::string::npos ||
                   Lower(row->singerName).find(query) != std::string::npos);
}

// ---- orders

void ConfigSongData::FilterOutSubSongs() {
    const auto songs = Where([](const Row& row) { return !row->SubSongIDs().empty(); });
    if (songs.empty()) return;

    std::unordered_map<std::string, Rows> rowsById;  // the first one last
    // Walking from the end puts the first row of an id at the back of its list. With rows A and B
    // of one id, the first song to name it takes A and the next one B, so no row is folded twice.
    for (auto row = records.rbegin(); row != records.rend(); ++row) rowsById[(*row)->IdToString()].push_back(*row);
    std::unordered_set<Row> folded;
    for (const auto& song : songs) {
        for (const auto& id : song->SubSongIDs()) {
            auto& rows = rowsById[id];
            // Two songs that name each other would both vanish.
            if (rows.empty() || rows.back() == song || std::ranges::count(rows.back()->SubSongs, song)) continue;
            rows.back()->IsSubSong = true;
            song->SubSongs.push_back(rows.back());
            folded.insert(rows.back());
            rows.pop_back();
        }
    }
    std::erase_if(records, [&](const Row& row) { return folded.contains(row); });
}

void ConfigSongData::PushUnplayedSongsToTop() {
    const auto& flag = app::Singleton::FeatureConfig()->PromoteNewSongs;
    if (!flag.IsEnabled()) return;
    // This list is a copy of records and would go on showing the old order.
    cachedSongListFilter.Remove("All");
    const auto ids = Profile()->GetPlayedSongIDs();
    const std::unordered_set<std::string> playedIds(ids.begin(), ids.end());
    const auto isNew = [&](const Row& row) { return !playedIds.contains(row->GetCorrectSongId()); };
    const auto played = std::ranges::stable_partition(records, isNew);
    // Not beyond the number of unplayed songs, or the rotation would begin behind its own middle.
    const auto place =
        std::min<std::ptrdiff_t>(ParsePlayedSongsInsertIndex(flag.Config().Index), played.begin() - records.begin());
    // Brings the played songs forward to that place. Index 5 gives place 3, so N1 N2 N3 N4 N5 P1
    // P2 becomes N1 N2 N3 P1 P2 N4 N5.
    std::rotate(records.begin() + place, played.begin(), records.end());
}

void ConfigSongData::SwapFirstSongs() {
    const auto& flow = config::ConfigManager::Instance()->configsFrb->TutorialFlow;
    // No row moves: the second song, and with freeRecmd the first one too, becomes one that is
    // unlocked by video. In a shorter catalogue the loop just ends sooner.
    for (int place = flow && flow->freeRecmd ? 0 : 1; place < std::min(2, Count()); ++place) {
        records[place]->levelUnlock = -1;
        records[place]->types_Str = GameConst::UNLOCK_TYPE_VIDEO;
        records[place]->SetTypes_S(SongTypes::UNLOCK_BY_VIDEO);
    }
}

}  // namespace songs
