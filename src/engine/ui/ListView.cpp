/*
 * Keeps rows alive only for the part of a long list that is in sight, and scrolls so that what is
 * seen does not jump when heights turn out other than guessed. The heights in `sizes` add up to
 * places; Fill takes an anchor row, asks the provider for rows around it until the view is full,
 * corrects their heights, then places them and shifts the content to hold the anchor. Step does
 * this in each frame, before and after a glide moves. Rows that leave are marked free and NewRow
 * hands them out again, so an anchor must be taken before heights change or rows are freed.
 */
#include "engine/ui/ListView.h"

#include "engine/base/Guard.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/CanvasTree.h"

namespace engine {

void ListRow::Describe(TypeBuilder<ListRow>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(ListRow);

Ref<ScrollView> ListView::Scroll() const { return GetComponent<ScrollView>(); }

Ref<RectTransform> ListView::Content() const {
    const auto scroll = Scroll();
    return scroll ? scroll->content : nullptr;
}

// --- what it holds

void ListView::SetUp(int count, Handler<Ref<ListRow>(int)> newProvider) {
    // The provider has to be there first, for SetCount does nothing without one. The content then
    // hangs from its upper edge, so that a change of its height leaves the places of the rows
    // above alone.
    provider = std::move(newProvider);
    if (const auto content = Content()) {
        content->SetAnchors(content->AnchorMin().WithY(1), content->AnchorMax().WithY(1));
        content->SetPivot(content->Pivot().WithY(1));
    }
    SetCount(count, true);
}

void ListView::SetCount(int newCount, bool toStart) {
    const auto scroll = Scroll();
    // `making` is 0 or more while the provider runs; a call from inside it is ignored, as it would
    // free rows that Fill is still gathering.
    if (!IsSetUp() || !scroll || !scroll->content || making >= 0) return;
    const Anchor anchor = toStart ? Anchor() : FirstInSight();
    glideLength = 0;
    FreeShown();
    if (toStart) sizes.clear();
    // Rows that remain keep the heights known so far; only added ones get the guess.
    sizes.resize(static_cast<std::size_t>(std::max(newCount, 0)), GuessHeight());
    if (heights)
        for (int i = 0; i < Count(); ++i) sizes[static_cast<std::size_t>(i)] = heights(i);
    placesKnown = 0;
    PlaceRows();
    // The way depends on the content's height, which PlaceRows has just set. A shorter list can
    // leave the view beyond its end: then it moves back and Fill looks for a new anchor. Under a
    // finger the content is left where it is.
    const float gone = scroll->Gone(1), allowed = toStart ? 0 : Clamp(gone, 0, scroll->Way(1));
    if (toStart) scroll->StopMovement();
    if (gone == allowed || scroll->IsDragged()) return Fill(anchor);
    scroll->Go(1, allowed);
    Fill({});
}

void ListView::RefreshShown() {
    if (!IsSetUp() || making >= 0) return;
    const Anchor anchor = FirstInSight();
    FreeShown();
    Fill(anchor);
}

Ref<ListRow> ListView::ShownRow(int index) const {
    const int place = index - firstShown;
    return place >= 0 && place < static_cast<int>(shown.size()) ? shown[static_cast<std::size_t>(place)] : nullptr;
}

std::vector<Ref<ListRow>> ListView::ShownRows() const {
    std::vector<Ref<ListRow>> rows = shown;
    std::erase_if(rows, [](const Ref<ListRow>& row) { return !row; });
    return rows;
}

// --- templates and the rows made from them

Ref<SceneObject> ListView::FindTemplate(std::string_view name) const {
    const auto content = Content();
    if (!content) return nullptr;
    for (SceneObject* child : content->Object()->ChildrenInPlace()) {
        const ListRow* row = FindPart<ListRow>(*child);
        // Free copies are inactive children too; their template name tells them from the
        // templates.
        if (child->IsActive() || (row && !row->templateName.empty())) continue;
        if (name.empty() || child->Name() == name) return child;
    }
    return nullptr;
}

float ListView::GuessHeight() const {
    const auto first = FindTemplate("");
    const RectTransform* rect = first ? FindPart<RectTransform>(*first) : nullptr;
    return std::max(rect ? rect->Height() : 100, 1.0f);
}

Ref<ListRow> ListView::NewRow(std::string_view templateName) {
    const auto original = FindTemplate(templateName);
    if (!original) {
        Log::Error(Object()->Path() + " has no row template " + std::string(templateName));
        return nullptr;
    }
    std::erase_if(made, [](const Ref<ListRow>& row) { return !row; });
    // The one that showed this very row before is best, for its state fits.
    Ref<ListRow> row;
    // The first free row of this template will do, but a later one that last had the same index
    // replaces it.
    for (const auto& each : made)
        if (each->isFree && each->templateName == original->Name() && (!row || each->index == making)) row = each;
    if (!row) {
        row = Instantiate(original, Content()->Object())->GetOrAddComponent<ListRow>();
        row->templateName = original->Name();
        made.push_back(row);
    }
    row->isFree = false;
    // Set before the provider gets the row, so that Index() is already right while it fills it in.
    row->index = making;
    row->Object()->SetActive(true);
    return row;
}

Ref<ListRow> ListView::Make(int index) {
    making = index;
    Ref<ListRow> row;
    Guarded([&] { row = provider(index); });
    making = -1;
    if (!row) return nullptr;
    row->index = index;
    // The provider may answer with a row that did not come from NewRow, so index and parent are
    // set here for either kind.
    if (row->Object()->Parent() != Content()->Object()) row->Object()->SetParent(Content()->Object(), Keep::Local);
    // Fill reads the height straight after this, so the layout has to be settled now.
    row->Object()->GetOrAddComponent<RectTransform>()->LayoutNow();
    return row;
}

void ListView::FreeShown() {
    // They stay active for now: Fill switches off only those that nobody has taken up again.
    for (const auto& row : shown)
        if (row) row->isFree = true;
    shown.clear();
}

// --- where rows lie

float ListView::PlaceOf(int index) const {
    index = Clamp(index, 0, Count());
    places.resize(sizes.size() + 1);
    places[0] = padding.top;
    for (; placesKnown < index; ++placesKnown) {
        const auto i = static_cast<std::size_t>(placesKnown);
        places[i + 1] = places[i] + sizes[i] + (sizes[i] > 0 ? spacing : 0);
    }
    return places[static_cast<std::size_t>(index)];
}

ListView::Anchor ListView::FirstInSight() const {
    const auto scroll = Scroll();
    const float gone = scroll ? scroll->Gone(1) : 0;
    for (int i = firstShown; i < firstShown + static_cast<int>(shown.size()); ++i)
        if (PlaceOf(i + 1) > gone) return {i, PlaceOf(i) - gone};
    return {};
}

void ListView::Hold(const Anchor& anchor) {
    if (anchor.index < 0 || anchor.index >= Count()) return;
    const auto scroll = Scroll();
    // If row 6999 was guessed at 100 and proves to be 250 high, row 7000 lies 150 lower in the
    // content, and the content must scroll by 150 to keep it still in the view.
    const float moved = PlaceOf(anchor.index) - anchor.offset - scroll->Gone(1);
    if (std::abs(moved) < 0.001f) return;
    scroll->Shift(1, moved);
    // A glide under way starts from a shifted point as well, or it would jump.
    glideFrom += moved;
}

void ListView::SetSize(int index, float height) {
    float& size = sizes[static_cast<std::size_t>(index)];
    if (size == height) return;
    size = height;
    // The row's own upper edge still holds; only the places after it are out of date.
    placesKnown = std::min(placesKnown, index);
}

void ListView::PlaceRows() {
    const float length = PlaceOf(Count()) - (Count() > 0 ? spacing : 0) + padding.bottom;
    Content()->SetHeight(std::max(length, 0.0f));
    for (std::size_t i = 0; i < shown.size(); ++i) {
        RectTransform* rect = shown[i] ? FindPart<RectTransform>(*shown[i]->Object()) : nullptr;
        if (!rect) continue;
        rect->SetAnchors(rect->AnchorMin().WithY(1), rect->AnchorMax().WithY(1));
        // Measured down to the pivot: a row at 450 with a height of 250 and its pivot in the
        // middle gets 450 + 125, as -575.
        const float below = PlaceOf(firstShown + static_cast<int>(i)) + rect->Height() * (1 - rect->Pivot().y);
        rect->SetAnchoredPosition(rect->AnchoredPosition().WithY(-below));
    }
}

// Rows come into sight one by one, from the anchor downwards and upwards, each with its true height: so none is asked
// for that would not be seen. Those that leave are free before.
void ListView::Fill(Anchor anchor) {
    const auto scroll = Scroll();
    if (!scroll || !scroll->content || !scroll->View() || making >= 0) return;
    const float length = scroll->View()->Height();
    if (anchor.index < 0 && Count() > 0) {
        const float gone = scroll->Gone(1);
        PlaceOf(Count());
        // Finds the last row that starts at or before the view's upper edge. With places 0, 250,
        // 350 and 300 units scrolled away, that is row 1 with an offset of -50.
        const auto next = std::upper_bound(places.begin(), places.end() - 1, gone);
        anchor.index = std::max(static_cast<int>(next - places.begin()) - 1, 0);
        anchor.offset = PlaceOf(anchor.index) - gone;
    }

    const int before = firstShown;
    auto old = std::exchange(shown, {});
    // Counted from the anchor and not from the scroll position, which lags behind until Hold has
    // run.
    const auto topOf = [&](int index) { return PlaceOf(index) - PlaceOf(anchor.index) + anchor.offset; };
    const auto isSeen = [&](int index) { return topOf(index + 1) > 0 && topOf(index) < length; };
    // Kept apart from `old`, since a row without an object that stays in sight must not be asked
    // for again. Rows that leave are freed before any is made, so that these can be used for the
    // new ones.
    std::vector<bool> stays(old.size());
    for (std::size_t i = 0; i < old.size(); ++i) {
        const int index = before + static_cast<int>(i);
        stays[i] = index < Count() && isSeen(index);
        if (old[i] && !stays[i]) std::exchange(old[i], nullptr)->isFree = true;
    }
    const auto take = [&](int index) {
        const auto place = static_cast<std::size_t>(index - before);
        const bool isThere = index >= before && place < old.size() && stays[place];
        const auto row = isThere ? std::exchange(old[place], nullptr) : Make(index);
        // Also for rows that stay, which is how a row that has grown is noticed.
        SetSize(index, row ? row->GetComponent<RectTransform>()->Height() : 0);
        return row;
    };
    std::vector<Ref<ListRow>> above;
    firstShown = std::max(anchor.index, 0);
    for (int i = firstShown; i < Count() && topOf(i) < length; ++i) shown.push_back(take(i));
    // Goes upwards while there is room above the anchor. `above` thus holds the nearest row first
    // and is put in backwards.
    for (float top = anchor.offset; firstShown > 0 && top > 0;) {
        above.push_back(take(--firstShown));
        top -= PlaceOf(firstShown + 1) - PlaceOf(firstShown);
    }
    shown.insert(shown.begin(), above.rbegin(), above.rend());
    for (const auto& row : old)
        if (row) row->isFree = true;  // others have grown and pushed it out of sight

    PlaceRows();
    Hold(anchor);
    for (const auto& row : made)
        if (row && row->isFree && row->Object()->IsActive()) row->Object()->SetActive(false);
}

// --- moving

void ListView::GoTo(int index, float offset, float seconds) {
    const auto scroll = Scroll();
    if (!IsSetUp() || !scroll || Count() == 0) return;
    goal = {Clamp(index, 0, Count() - 1), offset};
    scroll->StopMovement();
    glideFrom = scroll->Gone(1);
    glideTime = 0;
    glideLength = std::max(seconds, 0.0f);
    if (seconds > 0) return;
    // Near the end the true heights of the rows there move it once more.
    for (int round = 0; round < 3; ++round) {
        // Near the end a row cannot reach the view's upper edge. With a way of 2000 and a row at
        // 2900 it stops at 2000, and the row is anchored at 900.
        const float wanted = Clamp(PlaceOf(goal.index) - offset, 0, scroll->Way(1));
        scroll->Go(1, wanted);
        Fill({goal.index, PlaceOf(goal.index) - wanted});
    }
}

void ListView::Step(float seconds) {
    const auto scroll = Scroll();
    if (!IsSetUp() || !scroll || !scroll->content) return;
    const Anchor anchor = FirstInSight();
    if (anchor.index >= 0) Fill(anchor);  // shown rows may have grown
    if (scroll->IsDragged()) glideLength = 0;
    if (glideLength > 0) {
        glideTime = std::min(glideTime + seconds, glideLength);
        const float left = 1 - glideTime / glideLength;
        // Worked out anew in each frame, as rows on the way change from guessed to true heights.
        const float end = Clamp(PlaceOf(goal.index) - goal.offset, 0, scroll->Way(1));
        // Fast at first and slow at the end: after half the time 1 - 0.125 = 0.875 of the way is
        // done.
        scroll->Go(1, Lerp(glideFrom, end, 1 - left * left * left));
        if (glideTime >= glideLength) glideLength = 0;
    }
    Fill(FirstInSight());
}

void ListView::Describe(TypeBuilder<ListView>& t) {
    t.Base<Component>();
    t.Fields<&ListView::padding, &ListView::spacing>();
}
REGISTER_COMPONENT(ListView);

}  // namespace engine
