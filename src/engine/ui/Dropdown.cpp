/*
 * Keeps an index into a list of texts, and builds the rows anew at each opening. Show turns the
 * list on, fills it through MakeRows and fits it through PlaceSheet; Hide destroys the rows again.
 * A tap on a row ends in Set, which tells listeners, whereas changes of the options go through
 * SetQuiet, which tells none. Rows hold their index, so the options change only after Hide.
 */
#include "engine/ui/Dropdown.h"

#include "engine/scene/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"

namespace engine {

void Dropdown::SetOptions(std::vector<std::string> texts) {
    Hide();
    options = std::move(texts);
    SetQuiet(value);
}

void Dropdown::AddOption(std::string text) {
    Hide();
    options.push_back(std::move(text));
    SetQuiet(value);
}

std::string Dropdown::Chosen() const { return value >= 0 && value < std::ssize(options) ? options[value] : ""; }

void Dropdown::SetQuiet(int index) {
    // With three options 7 becomes 2 and -5 becomes -1. Without options the upper end is still 0,
    // and Chosen gives "" for it.
    value = Clamp(index, -1, std::max(static_cast<int>(options.size()) - 1, 0));
    captionText->SetText(Chosen());
}

void Dropdown::Set(int index) {
    const int before = value;
    SetQuiet(index);
    // Compared after clamping: with three options and the last chosen, Set(9) tells nobody.
    if (value == before) return;
    const Ref<Dropdown> self(this);
    RunAll(onValueChanged, value);
    // A bound call may have destroyed this dropdown.
    if (self) OnChanged.Raise(value);
}

void Dropdown::OnPointerClick(const PointerEvent&) { Show(); }

void Dropdown::Show() {
    if (IsOpen() || options.empty() || !IsInteractable()) return;
    constexpr int AboveItsScreen = 1000;
    list->GetComponent<Canvas>()->sortingOrder = Canvas::Of(Object())->sortingOrder + AboveItsScreen;
    list->SetActive(true);
    // Rows come before PlaceSheet, which lays them out and scrolls to the chosen one.
    MakeRows();
    PlaceSheet();
    OnOpened.Raise();
}

void Dropdown::Hide() {
    // The member is emptied before the first row goes, so whatever runs meanwhile finds no
    // half-destroyed rows.
    for (const auto& row : std::exchange(rows, {}))
        if (row) Destroy(row->Object());
    engine::Show(list, false);
}

void Dropdown::MakeRows() {
    for (int i = 0; i < std::ssize(options); ++i) {
        const auto row = rows.emplace_back(Instantiate(item, item->Object()->Parent()));
        const auto label = row->Object()->GetInChildren<Label>(true);
        label->SetText(options[i]);
        label->fontStyle = i == value ? FontStyle::Bold : FontStyle::Normal;
        // Marked before the handler is added, so that marking does not count as a choice.
        row->SetQuiet(i == value);
        row->Object()->SetActive(true);
        // The bool is ignored: a tap on the chosen row closes the list too, and Set then finds no
        // change.
        row->OnChanged.Add(this, [this, i](bool) {
            Hide();
            Set(i);
        });
    }
}

void Dropdown::PlaceSheet() {
    const auto scroll = sheet->GetComponent<ScrollView>();
    const float rim = sheet->Height() - scroll->View()->Height();
    // The sign of the offset turns with the side it opened to last time, so only its size counts.
    const float gap = std::abs(sheet->AnchoredPosition().y);
    const auto count = static_cast<float>(options.size());
    const float rowHeight = item->GetComponent<RectTransform>()->Height();
    // Ten options, 6.5 rows in sight, rows of 80 and a rim of 20 give 540; three options give 260.
    const float wanted = std::min(count, mostRows) * rowHeight + rim;

    const Rect own = GetComponent<RectTransform>()->Rect();
    const auto canvas = Canvas::Of(Object())->Root();
    const Rect screen = (Object()->Placement().Inverse() * canvas->Object()->Placement()).Around(canvas->LocalBounds());
    // One gap parts the sheet from the control, the other from the screen's edge.
    const float below = own.y - screen.y - 2 * gap;
    const float above = screen.Max().y - own.Max().y - 2 * gap;
    // If 540 are wanted, with 300 below and 700 above, it opens upwards; with 300 and 200 it opens
    // downwards, cut to 300.
    const bool isBelow = below >= wanted || below >= above;
    const float edge = isBelow ? 0 : 1;
    sheet->SetAnchors({0, edge}, {1, edge});
    sheet->SetPivot({0.5f, 1 - edge});
    sheet->SetAnchoredPosition({0, isBelow ? -gap : gap});
    sheet->SetHeight(std::min(wanted, isBelow ? below : above));

    scroll->content->LayoutNow();
    scroll->StopMovement();
    // The chosen row in the middle, as far as the ends allow.
    const float seen = scroll->View()->Height();
    // For index 5, rows of 80 and 520 in sight, this is 440 - 260 = 180.
    const float top = (static_cast<float>(value) + 0.5f) * rowHeight - seen / 2;
    scroll->SetVerticalPosition(1 - InverseLerp(0, std::max(count * rowHeight - seen, 0.0f), top));
}

void Dropdown::Describe(TypeBuilder<Dropdown>& t) {
    using D = Dropdown;
    t.Base<Control>();
    t.Fields<&D::onValueChanged, &D::captionText, &D::list, &D::sheet, &D::item, &D::mostRows, &D::options,
             &D::value>();
    t.Operations<&D::Set, &D::Show, &D::Hide>();
}
REGISTER_COMPONENT(Dropdown);

}  // namespace engine
