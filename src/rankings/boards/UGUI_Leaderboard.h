// The tab "Ranking": one board at a time, chosen by time, region and order. The first three stand on a podium, the
// others in a list, and the player's own row is pinned below it. Ranks are those of its own sorting, not the server's.
#pragma once
#include "engine/base/Dictionary.h"
#include "rankings/boards/LeaderboardItem.h"

namespace engine {
class ListRow;
class ListView;
}  // namespace engine
namespace navigation {
class FilterTab;
}

namespace rankings {

// A place of the podium. The texts of the five totals may be one label.
struct TopPlayerUI {
    Ref<SceneObject> container;
    Ref<Label> playerNameText;
    Ref<Image> avatarImage;
    Ref<SceneObject> starMetricGroup, crownMetricGroup, scoreMetricGroup, uniqueSongMetricGroup, levelMetricGroup;
    Ref<Label> starCountText, crownCountText, scoreCountText, uniqueSongCountText, levelCountText;
    static void Describe(TypeBuilder<TopPlayerUI>& t);
};

class UGUI_Leaderboard : public Component {
public:
    using Board = LeaderboardServices::Board;

    void OnRegionTabChange(int tabId);  // 0 is the world, any other the player's country
    void OnTimeScopeTabChange(int scope);
    void OnSortSelectionClick();
    void RefreshData();
    void UpdateLeaderboard(std::optional<Board> list);  // none also takes the player's row away

    // As shown: from rank 4 on without the player.
    const Board& Shown() const { return _leaderboardData; }

    void OnCreate() override;
    void OnStart() override { MarkTabs(); }
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<UGUI_Leaderboard>& t);

private:
    void SetUpTimeScopeTabs();
    void MarkTabs();
    void OnSortCriteriaChanged(LeaderboardSortCriteria) { RefreshData(); }
    void OnLoaded(Board list);
    void OnLoadFailed(std::string error);
    void ShowWaiting(bool isWaiting);
    bool IsLive() const;
    void PopulateTopPlayerUI(const TopPlayerUI& place, const LeaderboardServices::LeaderboardItem& item);
    Routine RefreshListView();
    Ref<ListRow> MakeRow(int index);
    void UpdateMyRank(int rank, float rankPercentage);
    static LeaderboardItemViewModel CreateMyLeaderboardItemViewModel(int rank, float rankPercentage);
    void LogTabClickAnalytics() const;
    Routine LogLeaderboardEngagement();
    Routine LogStay();

    std::vector<TopPlayerUI> _top3UIList;
    Ref<ListView> _loopListView;
    std::vector<Ref<navigation::FilterTab>> _listTabs;
    Dictionary<TimeScope, Ref<navigation::FilterTab>> _listTimeScopeTabs;
    Ref<LeaderboardItem> _leaderboardItemSelf;
    Ref<SceneObject> _loadingIndicator;
    Ref<CanvasGroup> _board;  // podium and list, which are dim while another board loads
    Ref<SceneObject> _empty, _noConnection;

    Board _leaderboardData;
    int _currentTabId = 0;
    TimeScope _currentTimeScope = TimeScope::Daily;
    RoutineHandle load;  // stopped by the next one, whose answer alone counts
    Tween fade;
};

}  // namespace rankings
