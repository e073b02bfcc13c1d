/*
 * Scrolls a text too long for its box by moving two copies of it side by side. SetText() only
 * marks the box dirty; OnLateFrame() then lets Init() measure and reset everything, and in later
 * frames moves x and places both copies. Init() also runs when a label or the box changes its
 * size, and at the end of each round. Most work goes through A() and B(), which pick the plain
 * labels or, where those are missing, the rich ones.
 */
#include "ui/navigation/widgets/texts/MoveTextBox.h"

#include "config/ConfigManager.h"
#include "config/remote/DefaultConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/base/Time.h"
#include "engine/ui/Label.h"
#include "ui/navigation/widgets/texts/TextColorLerp.h"

namespace navigation {

REGISTER_COMPONENT(MoveTextBox);

void MoveTextBox::Describe(TypeBuilder<MoveTextBox>& t) {
    using M = MoveTextBox;
    t.Base<Component>();
    t.Fields<&M::textA, &M::textB, &M::textProA, &M::textProB, &M::rectTransform, &M::speed, &M::offset,
             &M::onlyLongCharacter, &M::timeDelayRunText, &M::partner>();
    t.Operations<&M::SetText, &M::SyncColorFromA>();
}

std::vector<Ref<Label>> MoveTextBox::Copies() const {
    std::vector<Ref<Label>> copies{textA, textB, textProA, textProB};
    // A box usually has just one of the two pairs, so the missing labels are removed and callers
    // need no null checks.
    std::erase(copies, nullptr);
    return copies;
}

// The label is asked first, since other code may have changed its text directly.
const std::string& MoveTextBox::Text() const { return A() ? A()->Text() : currentText; }

void MoveTextBox::SetText(const std::string& text) {
    if (text == Text()) return;
    currentText = text;
    for (const auto& copy : Copies()) copy->SetText(text);
    isDirty = true;
}

// ---- colours

Color MoveTextBox::GetColor() const {
    const auto copies = Copies();
    return copies.empty() ? Color::White : copies.front()->color;
}

void MoveTextBox::SetColor(Color color) {
    for (const auto& copy : Copies()) copy->color = color;
}

namespace {

// Labels that are missing or have no TextColorLerp are left out, so the colour calls do nothing
// for them.
std::vector<Ref<TextColorLerp>> BlendsOf(std::initializer_list<Ref<Label>> labels) {
    std::vector<Ref<TextColorLerp>> blends;
    for (const auto& label : labels)
        if (const auto blend = label ? label->GetComponent<TextColorLerp>() : nullptr) blends.push_back(blend);
    return blends;
}

}  // namespace

void MoveTextBox::AssignColorFrom(Color color) {
    for (const auto& blend : BlendsOf({textA, textB})) blend->SetColorFrom(color);
}

void MoveTextBox::AssignColorTo(Color color) {
    for (const auto& blend : BlendsOf({textA, textB})) blend->SetColorTo(color);
}

void MoveTextBox::ResetColor() {
    for (const auto& blend : BlendsOf({textA, textB})) blend->ResetColors();
}

void MoveTextBox::SyncColorFromA() {
    if (textA && textB) textB->color = textA->color;
    if (textProA && textProB) textProB->color = textProA->color;
}

// ---- running

void MoveTextBox::OnStart() {
    const auto& packaged = config::ConfigManager::Instance()->configsFrb->defaultConfig;
    // Without a packaged config the defaults of a new DefaultConfig apply. The speed is always
    // replaced, but a delay set in the template is kept unless it is 0.
    const auto& settings = packaged ? packaged : MakeShared<config::DefaultConfig>();
    speed = settings->speedMoveText;
    if (timeDelayRunText == 0) timeDelayRunText = settings->timeDelayRunText;
}

void MoveTextBox::Init() {
    currentText = A()->Text();
    for (const auto& copy : Copies())
        if (copy != A()) copy->SetText(currentText);
    // Measured only after every copy has the current text. The width is stored exactly as read,
    // because OnLateFrame() compares it for equality to notice changes.
    textWidth = A()->PreferredWidth();
    boxWidth = rectTransform->Width();
    for (const auto& copy : {A(), B()}) copy->Transform()->SetWidth(textWidth);

    isRun = isLongChar = boxWidth < textWidth;
    // A text of 100 in a box of 300 starts at (300 - 100) / 2 = 100. In a box of 180 it is more
    // than half as wide and starts at 0.
    x = !onlyLongCharacter && boxWidth > 2 * textWidth ? (boxWidth - textWidth) / 2 : 0;
    B()->Object()->SetActive(isLongChar);
    SyncColorFromA();
    Place();
    isDirty = false;
    // A delayed start belongs to the state before this reset, so it must not set isRun afterwards.
    delayedStart.Stop();
}

void MoveTextBox::Place() {
    // An odd number of tenths moves up to the next even one: 12.34 gives 123 and becomes 12.4.
    // With an even number the place is returned unchanged, as with 12.44.
    const auto snapped = [](float place) {
        const long tenths = std::lround(place * 10);
        return tenths % 2 == 0 ? place : static_cast<float>(tenths + 1) / 10;
    };
    A()->Transform()->SetAnchoredPosition({snapped(x), 0});
    B()->Transform()->SetAnchoredPosition({snapped(x + textWidth + offset), 0});
}

Routine MoveTextBox::StartWithPartner() {
    co_await Seconds(timeDelayRunText);
    isRun = true;
}

// Late, so that a text set in this frame is seen in its place at once.
void MoveTextBox::OnLateFrame() {
    if (!A() || !B()) return;
    if (!rectTransform) rectTransform = GetComponent<RectTransform>();
    // Init() stores these same values, so the next frame finds them equal and can go on to move
    // the text.
    if (isDirty || A()->Text() != currentText || A()->PreferredWidth() != textWidth ||
        rectTransform->Width() != boxWidth)
        return Init();

    const bool bothWait = partner && !isRun && !partner->isRun && isLongChar && partner->isLongChar;
    if (bothWait && !delayedStart.Running()) delayedStart = RunRoutine(StartWithPartner());
    if (!isRun || (!isLongChar && onlyLongCharacter)) return;

    x += speed * Time::Delta();
    // With a text of 200 and a gap of 50, x has reached -250 here and the second copy stands at 0,
    // where the first began. Resetting x to 0 therefore shows no jump. This needs a negative
    // speed.
    if (x + textWidth + offset <= 0) return Init();
    Place();
}

}  // namespace navigation
