/*
 * Keeps cells for just the visible part of a long row. SetUp sizes the content for all entries,
 * and each late frame works out which indices are in sight, retires the cells outside and places
 * and fills those that are missing. Retired cells wait in a spare list, so new ones are made only
 * when it is empty.
 */
#include "themes/shop/StripList.h"

#include "engine/scene/Scenes.h"
#include "engine/ui/ScrollView.h"

namespace themes {

float StripList::Pitch() const { return cellTemplate->SizeDelta().x + spacing; }

void StripList::SetUp(int newCount, Filler newFiller) {
    count = newCount;
    filler = std::move(newFiller);
    // The last cell has no spacing behind it: three cells of 100 with spacing 10 and padding 5
    // need 10 + 330 - 10 = 330.
    GetComponent<ScrollView>()->content->SetWidth(2 * padding + Pitch() * static_cast<float>(count) - spacing);
    ShowWhatIsInSight();
}

Ref<SceneObject> StripList::ShownCell(int index) const {
    const auto found = shown.find(index);
    return found == shown.end() ? nullptr : found->second->Object();
}

void StripList::Refresh(int index) const {
    if (const auto cell = ShownCell(index)) filler(cell, index);
}

void StripList::RefreshShown() const {
    for (const auto& [index, cell] : shown) filler(cell->Object(), index);
}

void StripList::GlideToStart(float seconds) const { GetComponent<ScrollView>()->ScrollTo({0, 1}, seconds); }

// With one more on each side, whose picture is then there when it comes in.
void StripList::ShowWhatIsInSight() {
    const auto scroll = GetComponent<ScrollView>();
    // The content moves to negative x as the row is scrolled. With pitch 110, padding 5, a view of
    // 300 and x at -335, left is 330, so first is 3 - 1 = 2 and last is 5 + 1 = 6, if there are
    // that many.
    const float left = -scroll->content->AnchoredPosition().x - padding;
    const int first = std::max(FloorToInt(left / Pitch()) - 1, 0);
    const int last = std::min(FloorToInt((left + scroll->View()->Width()) / Pitch()) + 1, count - 1);
    // Cells are retired before new ones are placed, so that one that left can serve again in the
    // same pass.
    std::erase_if(shown, [&](const auto& entry) {
        if (entry.first >= first && entry.first <= last) return false;
        entry.second->Object()->SetActive(false);
        spare.push_back(entry.second);
        return true;
    });
    for (int index = first; index <= last; ++index) {
        // A cell that stays in sight is not filled again here; Refresh and RefreshShown do that.
        if (shown.contains(index)) continue;
        if (spare.empty()) spare.push_back(Instantiate(cellTemplate, scroll->content->Object()));
        const auto cell = shown[index] = spare.back();
        spare.pop_back();
        cell->SetAnchoredPosition({padding + Pitch() * static_cast<float>(index) + cell->Width() * cell->Pivot().x, 0});
        cell->Object()->SetActive(true);
        filler(cell->Object(), index);
    }
}

void StripList::Describe(TypeBuilder<StripList>& t) {
    t.Base<Component>();
    t.Fields<&StripList::cellTemplate, &StripList::spacing, &StripList::padding>();
}
REGISTER_COMPONENT(StripList);

}  // namespace themes
