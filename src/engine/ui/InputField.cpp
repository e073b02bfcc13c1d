/*
 * Holds the text as a list of whole characters with a caret between them, so that limits, deleting
 * and measuring go by what a reader sees as one. Feed only queues strokes for the focused field;
 * OnFrame applies them, shows the result, reports changes and then decides whether the focus ends.
 * Show breaks the text into lines and hands them to the label, and PlaceCaret works from those
 * same lines, so it has to come after. Handlers may destroy the field, which is why a reference to
 * it is tested after they ran.
 */
#include "engine/ui/InputField.h"

#include <unicode/uchar.h>

#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/device/Device.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Touches.h"

namespace engine {

namespace {

constexpr float BlinkSeconds = 1.06f;  // on and off

std::vector<std::string> CharactersOf(std::string_view text, int most) {
    constexpr std::size_t LongestCharacter = 256;  // bytes; a heap of accents is cut there
    std::vector<std::string> characters;
    while (!text.empty() && std::ssize(characters) < most) {
        characters.push_back(FirstCharacters(text.substr(0, LongestCharacter), 1));
        // At least one byte goes each time, or the loop might not end.
        text.remove_prefix(std::max<std::size_t>(characters.back().size(), 1));
    }
    return characters;
}

// As labels lay it out: the whole line goes the way of its first letter.
bool GoesLeft(std::string_view line) {
    for (std::size_t at = 0; at < line.size();) {
        const auto direction = u_charDirection(static_cast<UChar32>(NextCodePoint(line, at)));
        if (direction == U_LEFT_TO_RIGHT) return false;
        if (direction == U_RIGHT_TO_LEFT || direction == U_RIGHT_TO_LEFT_ARABIC) return true;
    }
    return false;
}

}  // namespace

// --- the text

std::string InputField::Text() const { return Join(characters, ""); }

void InputField::SetTextQuiet(const std::string& text) {
    characters.clear();
    caretAt = 0;
    // Goes the way of typed text, so the same filter and limit apply, and the caret ends up behind
    // it.
    Insert(text);
    Show();
}

void InputField::SetText(const std::string& text) {
    const auto before = characters;
    SetTextQuiet(text);
    // Compares what was let in: "12a" set on an integer field that holds "12" changes nothing.
    if (characters != before) Changed();
}

void InputField::SetError(const std::string& message) {
    engine::Show(errorMark, !message.empty());
    if (errorLabel) errorLabel->SetText(message);
}

bool InputField::Allows(const std::string& character) const {
    const bool isSigned = !characters.empty() && characters.front() == "-";
    if (contentType == ContentType::IntegerNumber) {
        // Nothing may stand before the minus: with "-5" and the caret in front, digits are refused
        // as well.
        if (caretAt == 0 && isSigned) return false;
        return character == "-" ? caretAt == 0 : character.size() == 1 && character[0] >= '0' && character[0] <= '9';
    }
    // Unsigned, as the bytes of letters beyond ASCII could be negative otherwise and pass for
    // control characters.
    const auto first = static_cast<unsigned char>(character.front());
    return character == "\n" ? multiLine : first >= ' ' && first != 0x7f;
}

void InputField::Insert(std::string_view text) {
    // A characterLimit of 0 or less means the general one.
    const int limit = characterLimit > 0 ? characterLimit : MostCharacters;
    const auto typed = RepairUtf8(Replace(Replace(text, "\r\n", "\n"), "\t", " "));
    // Refused characters do not use up the limit, so more are read than can be kept.
    for (auto& character : CharactersOf(typed, 2 * MostCharacters)) {
        if (!Allows(character)) continue;
        // An accent that is typed after its letter becomes part of it.
        if (caretAt > 0 && character.size() > 1 && CharacterCount(characters[caretAt - 1] + character) == 1) {
            characters[caretAt - 1] += character;
        } else if (Count() < limit) {
            characters.insert(characters.begin() + caretAt++, std::move(character));
        } else {
            break;
        }
    }
}

void InputField::Press(EditKey key) {
    switch (key) {
        case EditKey::Backspace:
            if (caretAt > 0) characters.erase(characters.begin() + --caretAt);
            break;
        case EditKey::Delete:
            if (caretAt < Count()) characters.erase(characters.begin() + caretAt);
            break;
        case EditKey::Left:
        case EditKey::Right:
            caretAt = Clamp(caretAt + (key == EditKey::Left ? -1 : 1), 0, Count());
            break;
        case EditKey::Home:
        case EditKey::End:
            caretAt = key == EditKey::Home ? 0 : Count();
            break;
        case EditKey::Paste:
            Insert(Clipboard());
            break;
        case EditKey::Enter:
            // Allows refuses this in a field of one line, where OnFrame takes Enter as submitting
            // before it gets here.
            Insert("\n");
            break;
    }
}

void InputField::Changed() {
    // Cleared before the handlers run, so an error that one of them sets stays.
    SetError("");
    const Ref<InputField> self(this);
    const auto text = Text();
    RunAll(onValueChanged, text);
    if (self) OnChanged.Raise(text);
}

// --- the keyboard

void InputField::Feed(std::string text) {
    // Texts and keys share one queue, which keeps their order; without a focused field they are
    // dropped.
    if (focused) focused->strokes.push_back({std::move(text), {}});
}

void InputField::Feed(EditKey key) {
    if (focused) focused->strokes.push_back({"", key});
}

void InputField::Focus() {
    if (IsFocused() || !IsInteractable()) return;
    // The former field reports its end before this one takes over.
    if (focused) focused->Unfocus();
    focused = Ref<InputField>(this);
    caretAt = Count();
    Show();
    OnFocused.Raise();
}

void InputField::Unfocus() {
    if (!IsFocused()) return;
    // Let go of first: a handler of OnEndEdit that calls Unfocus again returns at once. Strokes
    // still waiting are lost.
    focused = nullptr;
    strokes.clear();
    Show();
    OnEndEdit.Raise(Text());
}

bool InputField::IsTouchedElsewhere() const {
    if (!Touches::WasPointerPressed()) return false;
    const auto touched = Pointers::Pick(Touches::PointerPosition()).object;
    // A press on empty space counts as elsewhere; one on a part of this field, such as its clear
    // button, does not.
    return !touched || !touched->IsChildOf(Object());
}

void InputField::OnFrame() {
    // A new size may break the lines elsewhere.
    if (View()->Size() != shownSize) Show();
    if (!IsFocused()) return;

    const Ref<InputField> self(this);
    // Taken out before use, so strokes that a handler feeds wait for the next frame.
    const auto typed = std::exchange(strokes, {});
    const auto before = typed.empty() ? std::string() : Text();
    bool isSubmitted = false;
    for (const auto& stroke : typed) {
        isSubmitted = stroke.key == EditKey::Enter && !multiLine;
        // Strokes behind the submitting Enter are dropped.
        if (isSubmitted) break;
        stroke.key ? Press(*stroke.key) : Insert(stroke.text);
    }
    if (!typed.empty()) {
        Show();
        // Moving the caret alone is no change.
        if (Text() != before) Changed();
        if (!self) return;
    }

    blinkTime = Repeat(blinkTime + Time::UnscaledDelta(), BlinkSeconds);
    // Seen for the first 0.53 seconds of each turn, in unscaled time. PlaceCaret starts the turn
    // anew, so it stays visible while one types.
    caret->GetComponent<Element>()->SetAlpha(blinkTime < BlinkSeconds / 2 ? 1 : 0);
    // The focus ends before submitting is told, so OnEndEdit comes ahead of onSubmit and OnSubmit.
    if (isSubmitted || !IsInteractable() || IsTouchedElsewhere() || Touches::WasKeyPressed(Key::Back)) Unfocus();
    if (isSubmitted && self) RunAll(onSubmit, Text());
    if (isSubmitted && self) OnSubmit.Raise(Text());
}

void InputField::OnPointerClick(const PointerEvent& event) {
    const Ref<InputField> self(this);
    Focus();
    if (!self || !IsFocused()) return;
    const auto rect = textComponent->Transform();
    const auto place = rect->ScreenToLocal(event.now.screen, Canvas::Of(Object())->SeenBy());
    if (!place) return;
    Vector2 within{place->x - rect->Rect().x, rect->Rect().Max().y - place->y};
    // Places above the first line or below the last count for the nearest one.
    const Line line = lines[Clamp(FloorToInt(within.y / LineHeight()), 0, static_cast<int>(lines.size()) - 1)];
    // Such a line is measured from its right end.
    if (GoesLeft(Shown(line.begin, line.end))) within.x = WidthOf(line.begin, line.end) - within.x;
    // The first character whose middle lies behind the finger.
    int low = line.begin, high = line.end;
    while (low < high) {
        const int middle = (low + high) / 2;
        // The two widths add up to twice the middle of the character. If each is 10 wide, a finger
        // at 14 gives caret 1, before the middle at 15; at 16 it gives 2.
        if (WidthOf(line.begin, middle) + WidthOf(line.begin, middle + 1) < 2 * within.x) {
            low = middle + 1;
        } else {
            high = middle;
        }
    }
    caretAt = low;
    PlaceCaret();
}

// --- what is seen

Ref<RectTransform> InputField::View() const { return textComponent->Object()->Parent()->GetComponent<RectTransform>(); }

std::string InputField::Shown(int begin, int end) const {
    std::string text;
    for (int i = begin; i < end; ++i) text += contentType == ContentType::Password ? "•" : characters[i];
    return text;
}

// Blanks at the end of a line have no width, so something has to follow them.
float InputField::WidthOf(int begin, int end) {
    ruler.SetText("|");
    const float bar = ruler.PreferredWidth();
    ruler.SetText(Shown(begin, end) + "|");
    return ruler.PreferredWidth() - bar;
}

float InputField::LineHeight() {
    ruler.SetText("|");
    const float one = ruler.PreferredHeight();
    ruler.SetText("|\n|");
    // The difference takes in the line spacing, which a single line would not show. At least 1, as
    // OnPointerClick divides by it.
    return std::max(ruler.PreferredHeight() - one, 1.0f);
}

// The label could wrap by itself, but would not tell where.
void InputField::BreakLines(float width) {
    lines = {{0, Count()}};
    if (!multiLine) return;
    int afterBlank = 0;
    for (int i = 0; i < Count(); ++i) {
        const int begin = lines.back().begin;
        if (characters[i] == "\n") {
            lines.back().end = i;
            lines.push_back({i + 1, Count()});
        } else if (characters[i] == " ") {
            // A blank never starts a new line, but may hang over the edge.
            afterBlank = i + 1;
        } else if (i > begin && WidthOf(begin, i + 1) > width) {
            const int end = lines.back().end = afterBlank > begin ? afterBlank : i;
            lines.push_back({end, Count()});
        }
    }
}

void InputField::Show() {
    if (!textComponent || !caret) return;  // while the file is read
    Label& label = *textComponent;
    // Measures in the label's own style, or breaks and caret would not match what is drawn.
    ruler.SetStyle({.font = label.font,
                    .bold = label.fontStyle == FontStyle::Bold,
                    .size = label.fontSize,
                    .wrap = false,
                    .tags = false,
                    .letterSpacing = label.letterSpacing,
                    .lineSpacing = label.lineSpacing});
    shownSize = View()->Size();
    BreakLines(label.Transform()->Width());
    std::vector<std::string> texts;
    for (const Line& line : lines) texts.push_back(Shown(line.begin, line.end));
    // Tags that are typed are shown as they are, and the breaks made here are the only ones.
    label.richText = label.wrap = false;
    label.SetText(Join(texts, "\n"));

    if (placeholder) placeholder->SetEnabled(characters.empty());
    engine::Show(clearButton, !characters.empty());
    engine::Show(focusMark, IsFocused());
    caret->Object()->SetActive(IsFocused());
    PlaceCaret();
}

void InputField::PlaceCaret() {
    // Without focus the text scrolls back to its start.
    const int at = IsFocused() ? caretAt : 0;
    int line = 0;
    while (line + 1 < std::ssize(lines) && lines[line + 1].begin <= at) ++line;
    const auto [begin, end] = lines[line];
    const float written = WidthOf(begin, at);
    const float x = GoesLeft(Shown(begin, end)) ? WidthOf(begin, end) - written : written;
    const float height = LineHeight();
    const float top = static_cast<float>(line) * height;
    caret->SetAnchors({0, multiLine ? 1 : 0.5f});
    caret->SetAnchoredPosition({x, multiLine ? -top - height / 2 : 0});
    blinkTime = 0;

    // As little as shows the caret, and never so far that room stays empty behind the text.
    const auto rect = textComponent->Transform();
    // With 120 in sight of 200, a caret from 160 to 200 moves the scroll from 0 to 80. Going back
    // up to the line from 40 to 80 brings it to 40.
    const auto follow = [](float now, float from, float to, float whole, float seen) {
        return Clamp(Clamp(now, to - seen, from), 0, std::max(whole - seen, 0.0f));
    };
    if (multiLine) {
        scrolled.y = follow(scrolled.y, top, top + height, static_cast<float>(lines.size()) * height, rect->Height());
    } else {
        scrolled.x = follow(scrolled.x, x, x, WidthOf(0, Count()), rect->Width());
    }
    rect->SetAnchoredPosition({-scrolled.x, scrolled.y});
}

void InputField::Describe(TypeBuilder<InputField>& t) {
    using F = InputField;
    t.Base<Control>();
    t.Fields<&F::onValueChanged, &F::onSubmit, &F::characterLimit, &F::contentType, &F::multiLine, &F::textComponent,
             &F::caret, &F::placeholder, &F::focusMark, &F::clearButton, &F::errorMark, &F::errorLabel>();
    t.Operations<&F::SetText, &F::Clear, &F::Focus, &F::SetError>();
}
REGISTER_COMPONENT(InputField);

void Describe(EnumBuilder<ContentType>& e) {
    e.Values<ContentType::Standard, ContentType::IntegerNumber, ContentType::Password>();
}

}  // namespace engine
