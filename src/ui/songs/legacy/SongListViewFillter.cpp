/*
 * Fills the song list by the chosen tab. A toggle that turns on, SetDefaultTab or newly arrived
 * chart songs lead to UpdateSongsList, which asks the catalogue for the tab's songs, sets up the
 * one header that fits and hands the songs to ShowSongs. Instance holds the view created last, so
 * that ShowsChart can answer without a reference.
 */
#include "ui/songs/legacy/SongListViewFillter.h"

#include "config/ConfigManager.h"
#include "config/tables/RewardTables.h"
#include "player/profile/PlayerDataService.h"
#include "rankings/chart/ChartCells.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/catalogue/ConfigSongPack.h"
#include "ui/songs/legacy/SongPack.h"
#include "ui/songs/rewards/LevelRewardItemUGUI.h"

namespace songcards {

REGISTER_COMPONENT(SongListViewFillter);

void SongListViewFillter::Describe(TypeBuilder<SongListViewFillter>& t) {
    using S = SongListViewFillter;
    t.Base<SongListView>();
    t.Fields<&S::tabs, &S::tabTypes, &S::levelReward, &S::chartHead, &S::album>();
}

bool SongListViewFillter::ShowsChart() { return *Instance && (*Instance)->tabType == SongListTabType::CHART; }

void SongListViewFillter::OnCreate() {
    *Instance = Ref<SongListViewFillter>(this);
    tabType = tabTypes.front();
    // There must be a type for each toggle, as at() throws where tabTypes is shorter than tabs.
    for (size_t i = 0; i < tabs.size(); ++i)
        tabs[i]->OnChanged.Add(this, [this, type = tabTypes.at(i)](bool isOn) {
            if (isOn) SetTab(type);
        });
    *rankings::ChartRankingManager::onCallbackGetCharSong = {this, [this] {
                                                                 if (ShowsChart()) UpdateSongsList();
                                                             }};
    // The callback above is set first, so songs that come during this call are not missed.
    if (const auto chart = rankings::ChartRankingManager::Instance()) chart->InitRankChart();
}

void SongListViewFillter::OnEnable() {
    SongListView::OnEnable();
    const auto gifts = config::ConfigManager::Instance()->config_level_reward;
    const auto levels = gifts ? gifts->GetDataLevel() : std::vector<int>();
    if (levels.empty()) return;
    // The first level whose gift is unclaimed, in the table's order. Of 5, 10 and 15 with 5
    // claimed it is 10; with all claimed, the last, 15.
    const auto next = std::ranges::find_if(levels, [](int level) {
        return player::PlayerDataService::Instance()->GetStateLevelReward(level) != player::RewardLevelState::Claimed;
    });
    levelReward->Init(next == levels.end() ? levels.back() : *next);
}

void SongListViewFillter::SetTab(SongListTabType type) {
    if (std::exchange(tabType, type) != type) UpdateSongsList();
}

bool SongListViewFillter::SetDefaultTab() {
    if (tabType == tabTypes.front()) return false;
    // The type changes before the toggle does, so SetTab finds nothing new if the toggle reports
    // back, and the list is built once.
    SetTab(tabTypes.front());
    tabs.front()->Set(true);
    return true;
}

void SongListViewFillter::UpdateSongsList() {
    const auto holder = config::ConfigManager::Instance();
    const auto catalogue = holder->configSongData();
    const auto packs = holder->configSongPack;
    const auto pack = tabType == SongListTabType::ALBUM && packs && !packs->GetSortedPack().empty()
                          ? packs->GetSortedPack().front()
                          : nullptr;
    auto songs = catalogue->GetSongListFilter(tabType, static_cast<int>(SongListTabCategory::ALL));
    if (pack) {
        album->SetUp(*pack);
        for (const auto& id : pack->SongIDs())
            if (const auto song = catalogue->GetSongDataItemById(id)) songs.push_back(song);
    }
    album->Object()->SetActive(bool(pack));
    chartHead->Object()->SetActive(ShowsChart());
    if (ShowsChart()) chartHead->SetUp({});
    levelReward->Object()->SetActive(!pack && !ShowsChart());
    // Two tabs can hold equally many songs, which alone would not cause a rebuild.
    needUpdate = true;
    ShowSongs(std::move(songs));
}

}  // namespace songcards
