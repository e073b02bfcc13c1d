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
    provider = std::move(newProvider);
    if (const auto content = Content()) {
        content->SetAnchors(content->AnchorMin().WithY(1), content->AnchorMax().WithY(1));
        content->SetPivot(content->Pivot().WithY(1));
    }
    SetCount(count, true);
}

void ListView::SetCount(int newCount, bool toStart) {
    const auto scroll = Scroll();
    if (!IsSetUp() || !scroll || !scroll->content || making >= 0) return;
    const Anchor anchor = toStart ? Anchor() : FirstInSight();
    glideLength = 0;
    FreeShown();
    if (toStart) sizes.clear();
    sizes.resize(static_cast<std::size_t>(std::max(newCount, 0)), GuessHeight());
    if (heights)
        for (int i = 0; i < Count(); ++i) sizes[static_cast<std::size_t>(i)] = heights(i);
    placesKnown = 0;
    PlaceRows();
    if (toStart) {
        scroll->StopMovement();
        scroll->Go(1, 0);
    }
    Fill(anchor);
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
    for (const auto& each : made)
        if (each->isFree && each->templateName == original->Name() && (!row || each->index == making)) row = each;
    if (!row) {
        row = Instantiate(original, Content()->Object())->GetOrAddComponent<ListRow>();
        row->templateName = original->Name();
        made.push_back(row);
    }
    row->isFree = false;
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
    if (row->Object()->Parent() != Content()->Object()) row->Object()->SetParent(Content()->Object(), Keep::Local);
    row->Object()->GetOrAddComponent<RectTransform>()->LayoutNow();
    return row;
}

void ListView::FreeShown() {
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
    const float moved = PlaceOf(anchor.index) - anchor.offset - scroll->Gone(1);
    if (std::abs(moved) < 0.001f) return;
    scroll->Shift(1, moved);
    glideFrom += moved;
}

// Takes over the heights that shown rows have now.
bool ListView::Measure() {
    bool changed = false;
    for (std::size_t i = 0; i < shown.size(); ++i) {
        const RectTransform* rect = shown[i] ? FindPart<RectTransform>(*shown[i]->Object()) : nullptr;
        const float height = rect ? rect->Height() : 0;
        const int index = firstShown + static_cast<int>(i);
        float& size = sizes[static_cast<std::size_t>(index)];
        if (size == height) continue;
        size = height;
        placesKnown = std::min(placesKnown, index);
        changed = true;
    }
    return changed;
}

void ListView::PlaceRows() {
    const float length = PlaceOf(Count()) - (Count() > 0 ? spacing : 0) + padding.bottom;
    Content()->SetHeight(std::max(length, 0.0f));
    for (std::size_t i = 0; i < shown.size(); ++i) {
        RectTransform* rect = shown[i] ? FindPart<RectTransform>(*shown[i]->Object()) : nullptr;
        if (!rect) continue;
        rect->SetAnchors(rect->AnchorMin().WithY(1), rect->AnchorMax().WithY(1));
        const float below = PlaceOf(firstShown + static_cast<int>(i)) + rect->Height() * (1 - rect->Pivot().y);
        rect->SetAnchoredPosition(rect->AnchoredPosition().WithY(-below));
    }
}

// Those that leave are free before new ones are asked for.
void ListView::ShowRange(int from, int to) {
    std::vector<Ref<ListRow>> next(static_cast<std::size_t>(to - from));
    std::vector<bool> isKnown(next.size());
    for (std::size_t i = 0; i < shown.size(); ++i) {
        const int place = firstShown + static_cast<int>(i) - from;
        if (place >= 0 && place < to - from) {
            next[static_cast<std::size_t>(place)] = shown[i];
            isKnown[static_cast<std::size_t>(place)] = true;
        } else if (shown[i]) {
            shown[i]->isFree = true;
        }
    }
    for (std::size_t i = 0; i < next.size(); ++i)
        if (!isKnown[i]) next[i] = Make(from + static_cast<int>(i));
    shown = std::move(next);
    firstShown = from;
}

// Rows that come into sight take their true heights, which may bring others into sight or out of it.
void ListView::Fill(const Anchor& anchor) {
    const auto scroll = Scroll();
    if (!scroll || !scroll->content || !scroll->View() || making >= 0) return;
    for (int round = 0; round < 8; ++round) {
        const float start = scroll->Gone(1), end = start + scroll->View()->Height();
        PlaceOf(Count());
        const auto first = std::upper_bound(places.begin() + 1, places.end(), start) - places.begin() - 1;
        const auto last = std::lower_bound(places.begin(), places.end() - 1, end) - places.begin();
        const int from = std::min(static_cast<int>(first), Count());
        const int to = std::max(static_cast<int>(last), from);
        if (from == firstShown && to == from + static_cast<int>(shown.size())) break;
        ShowRange(from, to);
        Measure();
        PlaceRows();
        Hold(anchor);
    }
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
    scroll->Go(1, Clamp(PlaceOf(goal.index) - offset, 0, scroll->Way(1)));
    Fill(goal);
    scroll->Go(1, Clamp(scroll->Gone(1), 0, scroll->Way(1)));
    Fill({});
}

void ListView::Step(float seconds) {
    const auto scroll = Scroll();
    if (!IsSetUp() || !scroll || !scroll->content) return;
    const Anchor anchor = FirstInSight();
    if (Measure()) {
        PlaceRows();
        Hold(anchor);
    }
    if (scroll->IsDragged()) glideLength = 0;
    if (glideLength > 0) {
        glideTime = std::min(glideTime + seconds, glideLength);
        const float left = 1 - glideTime / glideLength;
        const float end = Clamp(PlaceOf(goal.index) - goal.offset, 0, scroll->Way(1));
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
