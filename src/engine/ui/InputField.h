// A place to write in. A tap gives it the keyboard, until Enter, the back key or a touch elsewhere.
//
//     field->OnChanged.Add(this, &Search::Filter);
//     field->Focus();
//
// It counts, deletes and moves by characters as a player sees them. The system, scripts and tests all type through
// Feed; what comes while no field has the keyboard is dropped. Templates: parts/text_field and its kin.
#pragma once
#include "engine/base/Static.h"
#include "engine/draw/TextLayout.h"
#include "engine/ui/Control.h"

namespace engine {

class Label;
class RectTransform;

enum class ContentType { Standard = 0, IntegerNumber = 1, Password = 2 };
void Describe(EnumBuilder<ContentType>& e);

enum class EditKey { Backspace, Delete, Left, Right, Home, End, Enter, Paste };

class InputField : public Control, public PointerClickHandler {
public:
    // Without a limit of its own, so that nothing pasted can stall the game.
    static constexpr int MostCharacters = 10000;

    // With the text. onValueChanged and onSubmit are the same for data.
    Event<std::string> OnChanged;
    Event<std::string> OnSubmit;   // Enter, in a field of one line
    Event<std::string> OnEndEdit;  // the keyboard has gone, for whatever reason
    Event<> OnFocused;
    std::vector<Binding> onValueChanged;
    std::vector<Binding> onSubmit;

    int characterLimit = 0;
    ContentType contentType = ContentType::Standard;
    bool multiLine = false;

    Ref<Label> textComponent;  // fills a RectMask, in which it is moved to keep the caret in sight
    Ref<RectTransform> caret;  // a child of the text
    // Optional; each is seen only in its time.
    Ref<Label> placeholder;
    Ref<SceneObject> focusMark;
    Ref<SceneObject> clearButton;
    Ref<SceneObject> errorMark;
    Ref<Label> errorLabel;

    std::string Text() const;
    // Limit and kind of content hold here, too. SetTextQuiet tells nobody.
    void SetText(const std::string& text);
    void SetTextQuiet(const std::string& text);
    void Clear() { SetText(""); }
    // Why the text was refused; it goes with the next change, or with "".
    void SetError(const std::string& message);

    void Focus();
    void Unfocus();
    bool IsFocused() const { return *focused == Ref<InputField>(const_cast<InputField*>(this)); }
    int CaretPosition() const { return caretAt; }  // characters before it

    static Ref<InputField> Focused() { return focused; }
    static void Feed(std::string text);
    static void Feed(EditKey key);

    void OnEnable() override { Show(); }
    void OnDisable() override { Unfocus(); }
    void OnFrame() override;
    void OnPointerClick(const PointerEvent& event) override;
    static void Describe(TypeBuilder<InputField>& t);

private:
    struct Stroke {
        std::string text;
        std::optional<EditKey> key;
    };
    struct Line {
        int begin, end;  // characters, without the line feed
    };

    int Count() const { return static_cast<int>(characters.size()); }
    void Insert(std::string_view text);
    bool Allows(const std::string& character) const;
    void Press(EditKey key);
    void Changed();
    bool IsTouchedElsewhere() const;

    void Show();
    void BreakLines(float width);
    void PlaceCaret();
    std::string Shown(int begin, int end) const;
    float WidthOf(int begin, int end);
    float LineHeight();
    Ref<RectTransform> View() const;

    std::vector<std::string> characters;
    std::vector<Stroke> strokes;  // not yet taken in
    std::vector<Line> lines;
    TextLayout ruler;
    int caretAt = 0;
    float blinkTime = 0;
    Vector2 shownSize;
    Vector2 scrolled;

    static inline Static<Ref<InputField>> focused;
};

}  // namespace engine
