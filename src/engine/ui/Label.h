// Shows a text, in any script, or the one that the player's language has for a key. See TextLayout.h for what a text
// may hold.
#pragma once
#include "engine/draw/TextLayout.h"
#include "engine/ui/Element.h"

namespace engine {

enum class FontStyle { Normal = 0, Bold = 1 };
void Describe(EnumBuilder<FontStyle>& e);

class Label : public Element {
public:
    std::string font;  // a name in data/settings/fonts.json; empty is the game's own
    FontStyle fontStyle = FontStyle::Normal;
    float fontSize = 36;
    float smallestSize = 0;  // above 0: the text shrinks as far as this to fit its rectangle, then ends early in "…"
    Alignment alignment = Alignment::MiddleCenter;
    bool wrap = true;
    bool richText = true;  // off for what players have written
    bool evenDigits = false;
    float lineSpacing = 1;
    float letterSpacing = 0;
    float outlineWidth = 0;  // a few pixels at most; the text is drawn nine times for it
    Color outlineColor = Color::Black;

    Label() { raycastTarget = false; }

    // Setting the same text again costs nothing. It takes the place of a text key.
    virtual void SetText(const std::string& text);
    void SetText(int number) { SetText(std::to_string(number)); }
    const std::string& Text() const;
    // The text then follows the language.
    void SetTextKey(const std::string& key);
    const std::string& TextKey() const { return textKey; }

    // Known at once, before anything is drawn.
    float PreferredWidth() override;
    float PreferredHeight(float width) override;
    float PreferredHeight() { return PreferredHeight(Transform()->Width()); }
    int LineCount();
    // What the lines fill, in the object's own space.
    Rect TextBounds();

    Rect DrawnArea(const Rect& rect) override;
    void Draw(Painter& painter, const Affine& place, const Rect& rect, Color faded) override;
    static void Describe(TypeBuilder<Label>& t);

private:
    TextLayout& Laid(Vector2 box) const;
    void TakeText() { isTextOld = true; }
    std::string textKey;
    mutable std::string text;
    mutable bool isTextOld = false;
    mutable TextLayout layout;
};

}  // namespace engine
