// By which of the five totals the leaderboard screen ranks. The manager keeps the choice, also across starts; the
// button on the screen shows it, and the popup changes it.
#pragma once
#include "app/Singletons.h"
#include "engine/draw/Sprite.h"
#include "rankings/Room.h"
#include "ui/navigation/viewstack/SVView.h"

namespace engine {
class Image;
class Label;
class ScrollView;
}  // namespace engine

namespace rankings {

// The numbers are saved in the settings and also serve as positions in the button's icon list and
// the leaderboard's table of orders. Renumbering would change the meaning of saved choices, and a
// new criterion needs an entry in both lists.
enum class LeaderboardSortCriteria : int {
    StarCount = 0,
    CrownCount = 1,
    HighestScore = 2,
    UniqueSongCount = 3,
    Level = 4
};
void Describe(EnumBuilder<LeaderboardSortCriteria>& e);

class LeaderboardSortSelectionManager : public app::MonoSingleton<LeaderboardSortSelectionManager> {
public:
    // The choice is stored under this key, so another name would lose what players have chosen.
    static constexpr auto KeyCurrentSortCriteria = "KeyCurrentLeaderboardSortSelection";

    // With every choice, also of the same one.
    Event<LeaderboardSortCriteria> OnSortCriteriaChanged;

    LeaderboardSortCriteria CurrentSortCriteria();  // damaged settings may give a number that is none
    void SetCurrentSortCriteria(LeaderboardSortCriteria criteria);
    static void Describe(TypeBuilder<LeaderboardSortSelectionManager>& t) { t.Base<MonoSingleton>(); }

private:
    // Empty until the first read or choice; afterwards the settings are not read again.
    std::optional<LeaderboardSortCriteria> _currentSortCriteria;
};

class LeaderboardSortSelectionButton : public Component {
public:
    // Serves both for the first drawing in OnEnable and as the listener of the manager's event,
    // hence the parameter.
    void RenderUI(LeaderboardSortCriteria criteria);

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<LeaderboardSortSelectionButton>& t);

private:
    Ref<SceneObject> _starIcon, _crownIcon, _scoreIcon, _songIcon, _levelIcon;
};

struct LeaderboardSortSelectionItemViewModel {
    Asset<Sprite> Icon;
    std::string Text;
    bool IsSelected = false;
    // Run by the row on a tap. The row knows nothing of the manager; the popup puts saving and
    // closing in here.
    Callback<> OnSelect;
};

class LeaderboardSortSelectionItem : public Component {
public:
    const LeaderboardSortSelectionItemViewModel& ViewModel() const { return _viewModel; }
    // Replaces the whole model and draws it at once, so no separate RenderUI() is needed.
    void SetViewModel(LeaderboardSortSelectionItemViewModel viewModel);
    void RenderUI();
    void OnSelect();
    static void Describe(TypeBuilder<LeaderboardSortSelectionItem>& t);

private:
    Ref<Image> _imgIcon;
    Ref<Label> _lblText;
    Ref<SceneObject> _goSelected;
    LeaderboardSortSelectionItemViewModel _viewModel;
};

class LeaderboardSortSelectionPopup : public navigation::SVView {
public:
    void OnCreate() override;
    void OnEnable() override;
    static void Describe(TypeBuilder<LeaderboardSortSelectionPopup>& t);

private:
    void RenderUI();
    static std::vector<LeaderboardSortCriteria> GetAvailableSortCriteria();
    LeaderboardSortSelectionItemViewModel CreateViewModel(LeaderboardSortCriteria criteria, Asset<Sprite> icon,
                                                          std::string text);
    Routine LetScrollOnceShown();

    Ref<SceneObject> _itemTemplate;
    Asset<Sprite> _starIcon, _crownIcon, _songIcon, _scoreIcon, _levelIcon;
    Ref<SceneObject> _container;
    Ref<ScrollView> _scrollRect;
    // The rows made so far, in the order of the criteria. They are kept and filled again whenever
    // the popup is enabled.
    std::vector<Ref<LeaderboardSortSelectionItem>> _items;
    std::map<LeaderboardSortCriteria, std::pair<Asset<Sprite>, std::string>> _criteriaMap;  // picture and text key
};

}  // namespace rankings
