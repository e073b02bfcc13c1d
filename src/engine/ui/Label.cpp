#include "engine/ui/Label.h"

#include "engine/data/Localization.h"
#include "engine/draw/GlyphPages.h"
#include "engine/draw/Painter.h"
#include "engine/draw/SpriteShape.h"

namespace engine {

void Label::SetText(const std::string& newText) {
    if (!textKey.empty()) {
        Localization::OnChanged.Remove(this, &Label::TakeText);
        textKey.clear();
        isTextOld = false;
    }
    if (text != newText) text = newText;
}

void Label::SetTextKey(const std::string& key) {
    if (key.empty() || key == textKey) return;
    textKey = key;
    isTextOld = true;
    Localization::OnChanged.AddOnce(this, &Label::TakeText);
}

const std::string& Label::Text() const {
    if (isTextOld) {
        text = Localization::Get(textKey);
        isTextOld = false;
    }
    return text;
}

TextLayout& Label::Laid(Vector2 box) const {
    const bool bold = fontStyle == FontStyle::Bold;
    const TextStyle& now = layout.Style();
    const bool isSame = now.size == fontSize && now.smallest == smallestSize && now.alignment == alignment &&
                        now.bold == bold && now.wrap == wrap && now.tags == richText && now.evenDigits == evenDigits &&
                        now.lineSpacing == lineSpacing && now.letterSpacing == letterSpacing && now.font == font;
    if (!isSame) {
        layout.SetStyle({.font = font,
                         .bold = bold,
                         .size = fontSize,
                         .smallest = smallestSize,
                         .alignment = alignment,
                         .wrap = wrap,
                         .tags = richText,
                         .evenDigits = evenDigits,
                         .letterSpacing = letterSpacing,
                         .lineSpacing = lineSpacing});
    }
    layout.SetText(Text());
    layout.SetBox(box);
    return layout;
}

float Label::PreferredWidth() { return Laid(layout.Box()).PreferredWidth(); }
float Label::PreferredHeight(float width) { return Laid(layout.Box()).PreferredHeight(wrap ? width : 0); }
int Label::LineCount() { return Laid(Transform()->Size()).LineCount(); }

Rect Label::TextBounds() {
    const Rect rect = Transform()->Rect();
    return Laid(rect.Size()).Bounds().Moved(rect.Min());
}

// Lines end at the rectangle's sides only where they are wrapped, and there may be more of them than it has room for.
Rect Label::DrawnArea(const Rect& rect) {
    return Laid(rect.Size()).Bounds().Moved(rect.Min()).Union(rect).Grown(fontSize / 4 + outlineWidth);
}

void Label::Draw(Painter& painter, const Affine& place, const Rect& rect, Color faded) {
    UseMaterial(painter);
    Affine corner = place;
    for (float angle = 0; outlineWidth > 0 && angle < 360; angle += 45) {
        corner.origin = place.Point(rect.Min() + Rotate({outlineWidth, 0}, angle));
        Laid(rect.Size()).Draw(painter, corner, outlineColor.WithAlpha(outlineColor.a * faded.a));
    }
    corner.origin = place.Point(rect.Min());
    auto& laid = Laid(rect.Size());
    const auto changers = ShapeChangers();
    if (changers.empty()) return laid.Draw(painter, corner, faded);

    // Pictures within the text stay as they are.
    std::vector<Corner> corners;
    const auto& quads = laid.Quads(place.y.Length());
    for (const auto& quad : quads) {
        if (quad.page < 0) continue;
        for (const Vector2 share : {Vector2{0, 0}, {1, 0}, {1, 1}, {0, 1}})
            corners.push_back(
                {rect.Min() + quad.place.At(share), quad.part.At({share.x, 1 - share.y}), share, quad.ColorIn(faded)});
    }
    for (ShapeChanger* changer : changers) changer->ChangeShape(corners, rect);
    auto next = corners.begin();
    for (const auto& quad : quads) {
        if (quad.page >= 0 && corners.end() - next >= 4) {
            painter.UseSheet(GlyphPages::Shared().SheetOf(quad.page));
            const std::span letter(next, 4);
            for (auto& point : letter) point.position = place.Point(point.position);
            painter.Triangles(letter, std::array<std::uint32_t, 6>{0, 1, 2, 0, 2, 3});
            next += 4;
        } else if (quad.sprite) {
            UseSprite(painter, quad.sprite.Get());
            DrawSprite(painter, corner, quad.place, quad.sprite.Get(), quad.ColorIn(faded));
        }
    }
}

void Label::Describe(TypeBuilder<Label>& t) {
    t.Base<Element>();
    t.Fields<&Label::font, &Label::fontStyle, &Label::fontSize, &Label::smallestSize, &Label::alignment, &Label::wrap,
             &Label::richText, &Label::evenDigits, &Label::lineSpacing, &Label::letterSpacing, &Label::outlineWidth,
             &Label::outlineColor>();
    // The key comes last, for a text takes its place.
    t.Property<&Label::Text, static_cast<void (Label::*)(const std::string&)>(&Label::SetText)>("text");
    t.Property<&Label::TextKey, &Label::SetTextKey>("textKey");
    t.Operation<static_cast<void (Label::*)(const std::string&)>(&Label::SetText)>();
}
REGISTER_COMPONENT(Label);

void Describe(EnumBuilder<FontStyle>& e) { e.Values<FontStyle::Normal, FontStyle::Bold>(); }

}  // namespace engine
