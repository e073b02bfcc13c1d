/*
 * Keeps the chosen sort order and lets the player change it. The popup builds one row per
 * criterion, and a tap on a row runs the callback in its view model, which hands the choice to the
 * manager and closes the popup. The manager saves it and raises OnSortCriteriaChanged, on which
 * the button switches its icon. The button listens only while it is enabled, so it reads the
 * current choice afresh each time it is enabled.
 */
#include "rankings/boards/LeaderboardSortSelection.h"

#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"

namespace rankings {

REGISTER_COMPONENT(LeaderboardSortSelectionButton);
REGISTER_COMPONENT(LeaderboardSortSelectionItem);
REGISTER_COMPONENT(LeaderboardSortSelectionPopup);

void Describe(EnumBuilder<LeaderboardSortCriteria>& e) {
    using enum LeaderboardSortCriteria;
    // The popup takes its rows from these registered values, so a new criterion has to be added
    // here as well as to the enum.
    e.Values<StarCount, CrownCount, HighestScore, UniqueSongCount, Level>();
}

LeaderboardSortCriteria LeaderboardSortSelectionManager::CurrentSortCriteria() {
    // Read from the settings on first use and kept from then on. The cast checks nothing, so a
    // caller that uses the result as an index has to test its range.
    if (!_currentSortCriteria) _currentSortCriteria = LeaderboardSortCriteria(Settings::GetInt(KeyCurrentSortCriteria));
    return *_currentSortCriteria;
}

void LeaderboardSortSelectionManager::SetCurrentSortCriteria(LeaderboardSortCriteria criteria) {
    Settings::SetInt(KeyCurrentSortCriteria, int(criteria));
    Settings::Flush();
    // Set before the event is raised, because a listener may ask CurrentSortCriteria() instead of
    // using the argument, as the leaderboard screen does when it reloads.
    _currentSortCriteria = criteria;
    OnSortCriteriaChanged.Raise(criteria);
}

// ---- the button

void LeaderboardSortSelectionButton::Describe(TypeBuilder<LeaderboardSortSelectionButton>& t) {
    using L = LeaderboardSortSelectionButton;
    t.Base<Component>();
    t.Fields<&L::_starIcon, &L::_crownIcon, &L::_scoreIcon, &L::_songIcon, &L::_levelIcon>();
}

void LeaderboardSortSelectionButton::OnEnable() {
    const auto manager = LeaderboardSortSelectionManager::Instance();
    // The event tells only of later changes, so a choice made while the button was disabled has to
    // be drawn here.
    RenderUI(manager->CurrentSortCriteria());
    manager->OnSortCriteriaChanged.Add(this, &LeaderboardSortSelectionButton::RenderUI);
}

void LeaderboardSortSelectionButton::OnDisable() {
    // The manager may already be gone when the button is disabled, and then there is nothing to
    // unsubscribe from.
    if (const auto manager = LeaderboardSortSelectionManager::Instance())
        manager->OnSortCriteriaChanged.Remove(this, &LeaderboardSortSelectionButton::RenderUI);
}

void LeaderboardSortSelectionButton::RenderUI(LeaderboardSortCriteria criteria) {
    // The icons stand in the order of the enum's numbers: HighestScore is 2 and lights the third,
    // _scoreIcon. A number outside 0 to 4 switches all five off.
    for (int index = 0; const auto& icon : {_starIcon, _crownIcon, _scoreIcon, _songIcon, _levelIcon})
        icon->SetActive(index++ == int(criteria));
}

// ---- a row of the popup

void LeaderboardSortSelectionItem::Describe(TypeBuilder<LeaderboardSortSelectionItem>& t) {
    using L = LeaderboardSortSelectionItem;
    t.Base<Component>();
    t.Fields<&L::_imgIcon, &L::_lblText, &L::_goSelected>();
    t.Operation<&L::OnSelect>();
}

void LeaderboardSortSelectionItem::SetViewModel(LeaderboardSortSelectionItemViewModel viewModel) {
    _viewModel = std::move(viewModel);
    RenderUI();
}

void LeaderboardSortSelectionItem::RenderUI() {
    _imgIcon->sprite = _viewModel.Icon;
    _lblText->SetText(_viewModel.Text);
    _goSelected->SetActive(_viewModel.IsSelected);
}

void LeaderboardSortSelectionItem::OnSelect() {
    // Marks the tapped row at once. The mark of the row chosen before is not touched here; it goes
    // when the popup renders its rows again.
    _goSelected->SetActive(true);
    _viewModel.OnSelect();
}

// ---- the popup

void LeaderboardSortSelectionPopup::Describe(TypeBuilder<LeaderboardSortSelectionPopup>& t) {
    using L = LeaderboardSortSelectionPopup;
    t.Base<SVView>();
    t.Fields<&L::_itemTemplate, &L::_starIcon, &L::_crownIcon, &L::_songIcon, &L::_scoreIcon, &L::_levelIcon,
             &L::_container, &L::_scrollRect>();
}

void LeaderboardSortSelectionPopup::OnCreate() {
    using enum LeaderboardSortCriteria;
    // Holds text keys rather than texts, so RenderUI looks up the wording each time the popup is
    // enabled.
    _criteriaMap = {{StarCount, {_starIcon, "1572"}},
                    {CrownCount, {_crownIcon, "1573"}},
                    {HighestScore, {_scoreIcon, "1574"}},
                    {UniqueSongCount, {_songIcon, "1575"}},
                    {Level, {_levelIcon, "1576"}}};
}

void LeaderboardSortSelectionPopup::OnEnable() {
    SVView::OnEnable();
    RunRoutine(LetScrollOnceShown());
    RenderUI();
}

Routine LeaderboardSortSelectionPopup::LetScrollOnceShown() {
    // Scrolling is off for the first 0.7 s after each enabling. The routine has to reach its last
    // line to give it back.
    _scrollRect->SetEnabled(false);
    co_await RealSeconds(0.7);
    _scrollRect->SetEnabled(true);
}

std::vector<LeaderboardSortCriteria> LeaderboardSortSelectionPopup::GetAvailableSortCriteria() {
    std::vector<LeaderboardSortCriteria> all;
    for (const auto& member : TypeOf<LeaderboardSortCriteria>().Enumerators())
        all.push_back(LeaderboardSortCriteria(member.number));
    return all;
}

void LeaderboardSortSelectionPopup::RenderUI() {
    for (size_t index = 0; const auto criteria : GetAvailableSortCriteria()) {
        // Rows are made only when there are too few: the first showing makes five, and later ones
        // fill the same five again.
        if (index == _items.size()) {
            const auto row = Instantiate(_itemTemplate, _container);
            row->SetLocalScale(1);
            _items.push_back(row->GetComponent<LeaderboardSortSelectionItem>());
        }
        const auto item = _items[index++];
        item->Object()->SetActive(true);
        if (const auto known = _criteriaMap.find(criteria); known != _criteriaMap.end())
            item->SetViewModel(CreateViewModel(criteria, known->second.first, Localization::Get(known->second.second)));
    }
}

LeaderboardSortSelectionItemViewModel LeaderboardSortSelectionPopup::CreateViewModel(LeaderboardSortCriteria criteria,
                                                                                     Asset<Sprite> icon,
                                                                                     std::string text) {
    const auto manager = LeaderboardSortSelectionManager::Instance();
    // Saves and announces the choice before closing, so listeners have already been told when the
    // popup goes.
    const auto choose = [=, this] {
        manager->SetCurrentSortCriteria(criteria);
        OnClose();
    };
    // Whether the row is selected is settled now, from the choice at the time of rendering.
    return {std::move(icon), std::move(text), criteria == manager->CurrentSortCriteria(), {this, choose}};
}

}  // namespace rankings
