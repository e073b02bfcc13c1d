// A text among the sprites of the world: it lies in their order and moves, turns and grows with its object. Sizes are
// those of labels, 100 to a unit of the world. On screens use a Label.
#pragma once
#include "engine/draw/Renderer.h"
#include "engine/draw/TextLayout.h"

namespace engine {

class WorldText : public Renderer {
public:
    std::string font;  // a name in data/settings/fonts.json; empty is the game's own
    bool bold = false;
    float fontSize = 36;
    float smallestSize = 0;  // above 0: the text shrinks as far as this to fit `size`
    Color color = Color::White;
    // How it lies within `size`, or about the object's place without one.
    Alignment alignment = Alignment::MiddleCenter;
    Vector2 size;  // units, around the object's place; 0: as large as the text
    bool richText = true;
    bool evenDigits = false;
    float letterSpacing = 0;

    // Setting the same text again costs nothing.
    void SetText(std::string_view text) { layout.SetText(text); }
    void SetText(int number) { SetText(std::to_string(number)); }
    const std::string& Text() const { return layout.Text(); }
    void SetAlpha(float alpha) { color.a = alpha; }

    Rect LocalBounds() const override;
    void Draw(Painter& painter, const Affine& view) override;
    static void Describe(TypeBuilder<WorldText>& t);

private:
    TextLayout& Laid() const;
    std::string PlainText() const { return Text(); }
    void SetPlainText(const std::string& text) { SetText(text); }

    mutable TextLayout layout;
};

}  // namespace engine
