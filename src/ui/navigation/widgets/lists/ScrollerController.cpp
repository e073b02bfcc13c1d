/*
 * Shows cell data as rows of a ListView. OnCreate notes in `kinds` which templates exist and how
 * high they are; SizeOf combines that with a cell's own state, and the list's height callback,
 * MakeRow and Resize all ask it, so that layout and rows agree. SetData passes on the count, and
 * the list calls back into MakeRow for the rows it needs. Unfolding changes the data first and
 * then animates the rows that are shown. A header added or resized later changes `kinds` and runs
 * SetData again.
 */
#include "ui/navigation/widgets/lists/ScrollerController.h"

#include "app/LogV2.h"
#include "app/kit/ExtendedGameObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ElementTweens.h"

namespace navigation {

REGISTER_COMPONENT(ScrollerController);

namespace {

constexpr float unfoldSeconds = 0.25f;

Ease EaseOf(TweenType type) {
    switch (type) {
        case TweenType::EaseIn:
            return Ease::InQuad;
        case TweenType::EaseOut:
            return Ease::OutCubic;
        case TweenType::BackEaseInOut:
            return Ease::InOutBack;
        case TweenType::Linear:
            return Ease::Linear;
    }
    return Ease::Unset;
}

}  // namespace

void ScrollerController::Describe(TypeBuilder<ScrollerController>& t) {
    using S = ScrollerController;
    t.Base<Component>();
    t.Fields<&S::scroller, &S::scrollRect>();
    t.InjectOptional<&S::_resolver>();
}

void ScrollerController::OnCreate() {
    if (!scroller) scroller = Object()->GetInChildren<ListView>(true);
    if (!scrollRect && scroller) scrollRect = scroller->Scroll();
    if (!scrollRect || !scrollRect->content) return;
    // The name of an enumerator is the name of the child looked for. A kind without such a child,
    // or whose child has no CellView, is left out of `kinds`.
    for (const auto& [name, number] : TypeOf<TypeCell>().Enumerators()) {
        const auto original = scrollRect->content->Object()->FindChild(name);
        const auto view = original ? original->GetComponent<CellView>() : nullptr;
        if (!view) continue;
        const float size = original->GetComponent<RectTransform>()->Height();
        kinds[static_cast<TypeCell>(number)] = {std::string(name), size, view->sizeDifference};
    }
    scroller->heights = {this, [this](int index) { return SizeOf(*cells[static_cast<size_t>(index)]); }};
}

// ---- cells

void ScrollerController::SetData(Cells newCells, bool keepPosition) {
    // Replaced before the list hears the new count, because the height callback and MakeRow use
    // its indices on `cells` unchecked.
    cells = std::move(newCells);
    if (cells.empty()) app::LogV2::LogWarning("No data to initialize scroller.");
    if (!scroller) return;
    const int count = static_cast<int>(cells.size());
    // MakeRow is handed over only at the first set-up, where keepPosition plays no part.
    if (scroller->IsSetUp())
        scroller->SetCount(count, !keepPosition);
    else
        scroller->SetUp(count, {this, &ScrollerController::MakeRow});
}

const ScrollerController::Kind* ScrollerController::KindOf(const BaseCellData& cell) const {
    const auto* kind = kinds.Find(cell.Type);
    return kind || cell.Type != TypeCell::SongSotd ? kind : kinds.Find(TypeCell::SongNormal);
}

float ScrollerController::SizeOf(const BaseCellData& cell) const {
    const auto* kind = KindOf(cell);
    if (!kind) return 0;
    // A cell's own sizes win over those of its kind. With a kind of 200 and a difference of 80, a
    // plain cell is 200 folded and 280 unfolded; one with its own 150 and 30 is 150 and 180.
    const float more = cell.SizeDifference > 0 ? cell.SizeDifference : kind->difference;
    return (cell.CollapsedSize > 0 ? cell.CollapsedSize : kind->size) + (cell.IsExpanded ? more : 0);
}

Ref<ListRow> ScrollerController::MakeRow(int index) {
    const auto& cell = cells[static_cast<size_t>(index)];
    const auto* kind = KindOf(*cell);
    const float size = SizeOf(*cell);
    // A cell of unknown kind or without height gets no row, and null goes back to the list.
    const auto row = kind && size > 0 ? scroller->NewRow(kind->templateName) : nullptr;
    const auto view = row ? row->GetComponent<CellView>() : nullptr;
    if (!view) return row;
    // A row can be bound many times; injection and the link back to this list are done only the
    // first time.
    if (!std::exchange(row->isInitialised, true)) {
        if (_resolver) _resolver->Inject(row->Object());
        view->list = this;
        app::ExtendedGameObject::Announce();
    }
    // A resize still running for the row's former cell would overwrite the height set next.
    view->resize.Kill();
    row->GetComponent<RectTransform>()->SetHeight(size);
    view->data = cell;
    view->dataIndex = index;
    view->Refresh();
    return row;
}

Ref<CellView> ScrollerController::ShownView(int index) const {
    const auto row = scroller ? scroller->ShownRow(index) : nullptr;
    return row ? row->GetComponent<CellView>() : nullptr;
}

// ---- unfolding

void ScrollerController::ExpandByIndex(int index) {
    const auto view = ShownView(index);
    if (view && !view->IsExpanded()) view->OnClickButtonCard();
}

void ScrollerController::SetExpanded(int index, bool on) {
    if (index < 0 || index >= static_cast<int>(cells.size())) return;
    const auto& chosen = cells[static_cast<size_t>(index)];
    // Folds cells out of sight as well. They need no animation, as SizeOf gives their new height
    // when it is next asked.
    if (on && chosen->CollapseOthers)
        for (const auto& cell : cells) cell->IsExpanded = false;
    chosen->IsExpanded = on;
    for (const auto& row : scroller->ShownRows()) Resize(row->GetComponent<CellView>());
    // IsExpanded is set by now, so Show reckons with the final height while the row is still
    // growing.
    if (on) Show(index, unfoldSeconds);
}

void ScrollerController::Resize(const Ref<CellView>& view) {
    if (!view) return;
    const auto rect = view->GetComponent<RectTransform>();
    const float size = SizeOf(*view->data);
    view->Refresh();
    view->resize.Kill();
    // Refresh has run by now, so a cell whose height stays the same still shows its new state.
    // Otherwise the tween starts at the height reached so far, and a fold reversed midway goes on
    // without a jump.
    if (rect->Height() == size) return;
    view->resize = TweenValue(view, rect->Height(), size, unfoldSeconds,
                              [rect](double height) { rect->SetHeight(static_cast<float>(height)); });
    view->resize.With(EaseOf(view->data->tweenType));
}

void ScrollerController::Show(int index, float seconds) {
    if (!scroller || !scrollRect || index < 0 || index >= scroller->Count()) return;
    const float length = scrollRect->View()->Height();
    const float size = SizeOf(*cells[static_cast<size_t>(index)]);
    // Distance from the view's upper edge: a row at 700 in content scrolled by 500 is at 200. If
    // it is 450 high in a view of 600, it ends at 650 and is brought up to 600 - 450 - spacing,
    // but never above `covered`; for a row too high to fit, its upper end wins.
    const float top = scroller->PlaceOf(index) - scrollRect->content->AnchoredPosition().y;
    if (top < covered)
        scroller->GoTo(index, covered, seconds);
    else if (top + size > length)
        scroller->GoTo(index, std::max(length - size - scroller->spacing, covered), seconds);
}

void ScrollerController::ComeIn(int firstIndex, float firstAlpha) const {
    if (!scroller) return;
    float delay = 0;
    for (const auto& row : scroller->ShownRows()) {
        if (!row || row->Index() < firstIndex) continue;
        const auto hanging = row->Object()->Child(0);
        const auto group = hanging ? hanging->GetComponent<CanvasGroup>() : nullptr;
        if (!group) continue;
        // A second call while the first still runs starts the row afresh.
        KillTweens(hanging->GetComponent<RectTransform>());
        KillTweens(group);
        MoveAnchoredYTo(hanging->GetComponent<RectTransform>(), 0, 0.32f).With(Ease::OutCubic).Delay(delay).From(60);
        FadeTo(group, 1, 0.2f).Delay(delay).From(firstAlpha);
        // Grows only for rows that take part, so skipped ones leave no gap; the third to move
        // starts after 0.08 s.
        delay += 0.04f;
    }
}

// ---- the header

float ScrollerController::HeaderSize() const {
    const auto* header = kinds.Find(TypeCell::Header);
    return header ? header->size : 0;
}

void ScrollerController::AddHeaderPrefab(const Ref<SceneObject>& headerPrefab, Vector2 size) {
    if (!headerPrefab || !scrollRect || kinds.Has(TypeCell::Header)) return;
    const auto header = app::ExtendedGameObject::Instantiate(headerPrefab, scrollRect->content->Object());
    // It serves as a template only, and the rows made from it are what is seen.
    header->SetActive(false);
    header->SetName("Header");
    header->GetOrAddComponent<CellView>();
    kinds[TypeCell::Header] = {header->Name(), size.y, 40};
    // SetData takes its cells by value, so a copy is passed and moved back into the member. The
    // call makes the list count again with the new kind.
    SetData(cells, true);
}

void ScrollerController::UpdateHeaderSize(Vector2 size) {
    auto* header = kinds.Find(TypeCell::Header);
    if (!header || header->size == size.y) return;
    header->size = size.y;
    SetData(cells, true);
}

}  // namespace navigation
