// The songs of the home tab: a row of tabs, and below it the list for the one that is chosen. Songs come from the
// filters of the scene's scope in the order of the catalogue, the song of the day stands among the first, and songs of
// other countries at the end. The list is made anew whenever the catalogue, the tab or the song of the day changes.
#pragma once
#include "app/SignalBus.h"
#include "app/signals/MenuSignals.h"
#include "engine/base/Static.h"
#include "ui/home/songlist/SongFilters.h"
#include "ui/navigation/MergeSceneType.h"
#include "ui/navigation/widgets/lists/SongListCells.h"

namespace app {
struct Message;
}
namespace engine {
class Image;
}
namespace events {
class IDailySongChoiceService;
}
namespace navigation {
class HeaderOffsetScrollView;
class ScrollerController;
class ScrollViewTabHome;
}  // namespace navigation

namespace home {

class HomeDoors;
class StickyTabs;

class UGUI_Home : public Component {
public:
    // The tab that is shown. Others read it, too: for analytics and as a filter.
    static inline Static<std::string> selectedSongTab{"All"};

    // To the song whose content id is the second part of the path; answers whether the list has it.
    void Navigate(const navigation::NavigateData& data);
    int GetIndexByLykID(const std::string& lykId) const;  // -1: not in the list
    bool IsCurrentSongExpanded(int songId) const { return songId == _currentExpandedIdSong; }
    // A copy of this template takes the place of the lit card, and the songs scroll over it.
    Ref<SceneObject> ReplaceLitCard(const std::string& path);

    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    void OnDisable() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<UGUI_Home>& t);

private:
    void BuildStrategies();
    void BuildTabs();
    SongRows FilteredSongs(const std::string& filter);
    void BuildCells();
    void AddSong(const Shared<songs::ConfigSongDataItem>& song, navigation::TypeCell type);
    void AddSongOfTheDay();
    void Refresh(bool keepPosition = true);
    void Rebuild();
    void TakeNewSongs();
    void ShowLastPlayed();

    void OnClickFilterItem(std::string id);
    void OnSongListChanged(const app::Message&);
    void OnSwitchGameMode(const app::Message&) { Rebuild(); }
    void OnAdHasReward(const app::Message&) { Refresh(); }
    void OnSongOfTheDaySet();
    void OnClickSongCard(const app::OnClickSongCardSignal& signal);

    // The player chooses the song of the day himself.
    bool IsDailyChoice() const;
    bool IsSongOfTheDay(const songs::ConfigSongDataItem& song) const;
    bool ListsSongOfTheDay(const std::string& filter) const;
    std::optional<int> TodaysCell() const;  // the id of its song, 0 for the banner
    Routine FollowSongOfTheDay();
    Routine ExpandOnce();

    void HandleNavigation(const navigation::NavigateData& data) const;
    void HideCategoryBar();
    void PlaceHeader();
    void OnLevelChanged(const app::Message&) { PlaceHeader(); }

    std::vector<Shared<navigation::BaseCellData>> mSongDataItem;
    Dictionary<std::string, std::string> keyValuePairsGerneFilter;
    Dictionary<std::string, Ref<ISongFilterStrategy>> _songFilterStrategiesDict;
    std::vector<Ref<ISongFilterCache>> _songFilterCaches;
    Ref<DefaultSongFilterStrategy> _defaultSongFilterStrategy;
    Ref<events::IDailySongChoiceService> _dailySongChoiceService;
    Ref<app::SignalBus> _signalBus;
    Ref<Container> _resolver;

    bool isInit = false;
    bool isOutdated = false;  // the catalogue has changed since the cells were made
    bool isListViewInited = false;
    std::optional<navigation::NavigateData> navigateData;
    int _currentExpandedIdSong = -1;
    bool _hasExpandedOnce = false;
    std::optional<int> listedToday;
    size_t runsShown = 0;
    static inline Static<std::pair<std::string, std::ptrdiff_t>> questsShown;  // day, and how many were done
    float headerHeight = 0;                                                    // without doors
    Ref<SceneObject> replacement;

    // Set by the file; any may be none.
    Ref<navigation::ScrollerController> listView;
    Ref<navigation::ScrollViewTabHome> tabs;
    Ref<StickyTabs> sticky;
    Ref<navigation::HeaderOffsetScrollView> header;
    Ref<HomeDoors> doors;  // of the header's template
    Ref<Image> scrollHandler;
    float scrollHandlerFadeDelay = 0;  // seconds
    bool stopHandlerAnim = false;
};

}  // namespace home
