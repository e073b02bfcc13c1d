// The older song list with tabs over the catalogue's filters. Above its rows stands the next gift of a level, or
// on their tabs the head of the chart and the cell of the album.
#pragma once
#include "ui/songs/legacy/SongListView.h"

namespace rankings {
class lblChart;
}

namespace songcards {

class LevelRewardInfo;
class SongPack;

class SongListViewFillter : public SongListView {
public:
    using SongListTabType = songs::SongListTabType;

    static inline Static<Ref<SongListViewFillter>> Instance;
    static bool ShowsChart();

    SongListTabType TabType() const { return tabType; }
    void SetTab(SongListTabType type);
    bool SetDefaultTab();  // false when that is shown already
    void UpdateSongsList() override;

    void OnCreate() override;
    void OnEnable() override;
    static void Describe(TypeBuilder<SongListViewFillter>& t);

private:
    int RowCategory() const override { return tabType == SongListTabType::FARIVOTE ? 0 : indexCategory; }

    std::vector<Ref<Toggle>> tabs;
    std::vector<SongListTabType> tabTypes;  // of each; the first is the default
    Ref<LevelRewardInfo> levelReward;
    Ref<rankings::lblChart> chartHead;
    Ref<SongPack> album;
    SongListTabType tabType = SongListTabType::SONGS;
};

}  // namespace songcards
