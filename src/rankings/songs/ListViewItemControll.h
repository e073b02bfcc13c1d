// The list of a ranking screen: it feeds a ListView with players ("meGlobalRanking") or with a song's entries
// ("itemSongRanking"), in the form that typeTab tells, and shows a scroll bar's handle while the list moves.
#pragma once
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/ListView.h"
#include "rankings/songs/RankingRecords.h"

namespace rankings {

class ListViewItemControll : public Component {
public:
    // Both put the list back to its start.
    template <class Rows>
    void InitData(const Rows& rows) {
        listdata.assign(rows.begin(), rows.end());
        Fill(listdata.size(), {this, &ListViewItemControll::OnGetItemByIndex});
    }
    template <class Rows>
    void InitSongData(const Rows& rows) {
        listSongData.assign(rows.begin(), rows.end());
        Fill(listSongData.size(), {this, &ListViewItemControll::OnGetItemSongRankingByIndex});
    }
    void ClearSongRanking() { InitSongData(decltype(listSongData)()); }
    Shared<DataRanking> GetItemDataByIndex(int index) const;  // none outside the list

    LDTabType typeTab = LDTabType::FRIENDS;
    Ref<ListView> mLoopListView;

    void OnStart() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<ListViewItemControll>& t);

private:
    void Fill(size_t count, Handler<Ref<ListRow>(int)> provider);
    Ref<ListRow> OnGetItemByIndex(int index);
    Ref<ListRow> OnGetItemSongRankingByIndex(int index);
    void ScrollRect_OnValueChanged(Vector2 position);

    std::vector<Shared<DataRanking>> listdata;
    std::vector<Shared<SongDataRanking>> listSongData;
    Ref<Image> scrollBarHandler;
    float scrollHandlerFadeDelay = 0;  // seconds
    bool stopHandlerAnim = false;      // its fade has begun
    Tween fade;
};

}  // namespace rankings
