/*
 * Builds one button for each pair of id and text, lays them side by side and adds their widths up
 * in contentWidth. A choice, by name or by tap, sets selectItemIndex and goes through
 * RefreshLayout, which sets up all buttons again and then scrolls; only the tap calls back. Init
 * has to come before a choice, since ids are looked up in what it stored. The scroll target needs
 * the viewport's width, which all strips share and which is waited for while it is still 0.
 */
#include "ui/navigation/widgets/lists/ScrollViewTabHome.h"

#include "app/LogV2.h"
#include "app/kit/ExtendedGameObject.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "ui/navigation/widgets/buttons/FilterTab.h"

namespace navigation {

REGISTER_COMPONENT(ScrollViewTabHome);

namespace {
constexpr float besideText = 45;  // units that stay free on each side
constexpr int lanes = 4;          // of more tabs than these, half of the next one looks in
}  // namespace

void ScrollViewTabHome::Describe(TypeBuilder<ScrollViewTabHome>& t) {
    using S = ScrollViewTabHome;
    t.Base<Component>();
    t.Fields<&S::scroll, &S::tabButton, &S::content, &S::searchPanel, &S::songList, &S::Height>();
}

void ScrollViewTabHome::OnEnable() {
    if (!scroll) scroll = GetComponent<ScrollView>();
}

int ScrollViewTabHome::IndexOf(const std::string& id) const {
    const auto found = std::ranges::find(mSongTabIDItem, id);
    return found == mSongTabIDItem.end() ? -1 : static_cast<int>(found - mSongTabIDItem.begin());
}

// ---- the tabs

void ScrollViewTabHome::Init(const Tabs& tabs) {
    for (const auto& button : tabItemButton) Destroy(button);
    tabItemButton.clear();
    mSongTabItem.clear();
    mSongTabIDItem.clear();
    contentWidth = 0;
    keyValuePairsFilter = tabs;
    for (const auto& [id, text] : tabs) {
        mSongTabIDItem.push_back(id);
        mSongTabItem.push_back(text);
    }
    if (searchPanel) searchPanel->SetActive(false);
    if (!tabButton || !content) return;
    for (int i = 0; i < static_cast<int>(mSongTabItem.size()); ++i) {
        const auto button = app::ExtendedGameObject::Instantiate(tabButton, content->Object());
        tabItemButton.push_back(button);
        button->SetActive(true);
        // Needs the button in tabItemButton already, and has to run before the placing below,
        // because it sets the width. selectItemIndex is kept from before Init, so the tab with
        // that number is lit until the next choice.
        SetDataButtonGO(i);
        const auto rect = button->GetComponent<RectTransform>();
        // With pivot 0.5 and widths of 200 and 300, the second tab begins at 200 and is anchored
        // at 350; contentWidth ends at 500.
        rect->SetAnchoredPosition({contentWidth + rect->Width() * rect->Pivot().x, rect->AnchoredPosition().y});
        contentWidth += rect->Width();
    }
    content->SetWidth(contentWidth);
}

void ScrollViewTabHome::SetDataButtonGO(int index) {
    if (index < 0 || index >= static_cast<int>(tabItemButton.size())) return;
    const auto& button = tabItemButton[static_cast<size_t>(index)];
    if (const auto control = button->GetComponent<Button>())
        control->OnClick.Assign(this, [this, index] { OnClickFilterItem(index); });
    if (const auto text = button->FindChild("Text")) {
        const auto label = text->GetComponent<Label>();
        label->SetText(mSongTabItem[static_cast<size_t>(index)]);
        const auto rect = button->GetComponent<RectTransform>();
        const float lane = tabButton->GetComponent<RectTransform>()->Width();
        // With a template 225 wide, four tabs fill 900 units. From five tabs on the least width
        // drops to 900 / 4.5 = 200, so that four and a half fit into the same 900.
        const float least = std::ssize(mSongTabItem) > lanes ? lane * lanes / (lanes + 0.5f) : lane;
        rect->SetWidth(std::max(least, label->PreferredWidth() + 2 * besideText));
    }
    if (const auto look = button->GetComponent<FilterTab>()) look->SetActive(index == selectItemIndex);
}

void ScrollViewTabHome::SetTabActiveByName(const std::string& id) {
    // An unknown id gives -1: no tab is lit and nothing scrolls.
    selectItemIndex = IndexOf(id);
    RefreshLayout();
}

void ScrollViewTabHome::OnClickFilterItem(int index) {
    // The -1 that IndexOf gives for an unknown id ends here too, as does a tap on the tab already
    // chosen.
    if (index == selectItemIndex || index < 0 || index >= static_cast<int>(mSongTabIDItem.size())) return;
    selectItemIndex = index;
    RefreshLayout();
    OnClickFilterItemCB(mSongTabIDItem[static_cast<size_t>(index)]);
}

// ---- the chosen one in the middle

void ScrollViewTabHome::RefreshLayout() {
    for (int i = 0; i < static_cast<int>(tabItemButton.size()); ++i) SetDataButtonGO(i);
    if (m_viewportWidthCached > 0)
        ScrollToSelected();
    else
        RunRoutine(ScrollWhenMeasured());
}

Routine ScrollViewTabHome::ScrollWhenMeasured() {
    // Right after enabling, the layout may not have given the view a width yet. The choice is read
    // only after the wait, so the latest one counts.
    co_await Until([this] { return scroll && scroll->View()->Width() > 0; });
    m_viewportWidthCached = scroll->View()->Width();
    ScrollToSelected();
}

void ScrollViewTabHome::ScrollToSelected() {
    if (scroll && selectItemIndex >= 0) scroll->ScrollTo({CalculateTargetNormalizedPosition(), 1}, 0.5f);
}

float ScrollViewTabHome::CalculateTargetNormalizedPosition() const {
    if (selectItemIndex < 0 || selectItemIndex >= static_cast<int>(tabItemButton.size())) return 0;
    const auto tab = tabItemButton[static_cast<size_t>(selectItemIndex)]->GetComponent<RectTransform>();
    // The anchored position is that of the pivot: with pivot 0 half the width is added, with 0.5
    // nothing.
    const float middle = tab->AnchoredPosition().x + tab->Width() * (0.5f - tab->Pivot().x);
    const float room = contentWidth - m_viewportWidthCached;
    // Content of 1000 in a view of 400 leaves 600 to scroll: a tab with its middle at 500 gives
    // (500 - 200) / 600 = 0.5, one at 100 is clamped to 0. Content that fits stays at 0.
    return room > 0 ? Clamp01((middle - m_viewportWidthCached * 0.5f) / room) : 0;
}

void ScrollViewTabHome::ApplyHeight() {
    const auto rect = GetComponent<RectTransform>();
    // Taken before the height changes. From 100 to 140 it is 40, and the list's upper edge goes
    // down by 40; a second call finds 0 and moves nothing.
    const float growth = Height - rect->Height();
    rect->SetHeight(Height);
    app::LogV2::Log("offset: " + ToText(growth));
    if (songList) songList->SetOffsetMax(songList->OffsetMax() - Vector2{0, growth});
}

}  // namespace navigation
