// Anything that is drawn on a canvas: images, texts, and what game code draws itself by deriving from here.
//
// The canvas asks each one in turn to draw itself, every frame, so fields can simply be set. An element fills the
// rectangle of its object, which gets one when the file names none.
#pragma once
#include "engine/draw/Material.h"
#include "engine/draw/Painter.h"
#include "engine/ui/RectTransform.h"

namespace engine {

class Canvas;
class ShapeChanger;

class Element : public Component, public Painted {
public:
    Color color = Color::White;
    // Fingers end here, whether or not somebody handles them.
    bool raycastTarget = true;
    // Makes the area that fingers find larger on each side; below 0 smaller.
    float raycastPadding = 0;

    // On its object, made when there is none.
    Ref<RectTransform> Transform() const;
    Ref<Canvas> GetCanvas() const;
    void SetAlpha(float alpha) { color.a = alpha; }

    // `place` leads from the rectangle's own space to pixels. `faded` is the element's colour with the opacity of all
    // groups around it.
    virtual void Draw(Painter& painter, const Affine& place, const Rect& rect, Color faded) = 0;
    // The size that suits its content, and what layouts and fitters go by; 0 where any will do. The height may
    // depend on the width that it is given.
    virtual float PreferredWidth() { return 0; }
    virtual float PreferredHeight(float width) { return (void)width, 0; }
    // What drawing may cover, in the rectangle's own space: what lies outside all that is seen is not asked to draw.
    virtual Rect DrawnArea(const Rect& rect) { return rect; }
    // Whether a finger at this place of the object's own space touches it.
    virtual bool Catches(Vector2 local) const;

    static void Describe(TypeBuilder<Element>& t);

protected:
    // Of its object, those that are switched on; the canvas knows them.
    std::vector<ShapeChanger*> ShapeChangers() const;

private:
    friend class CanvasTree;
    std::vector<ShapeChanger*> shapeChangers;
};

// A component on the object of an image that bends, cuts or colours the shapes that it is drawn with. Positions are in
// the rectangle's own space, `share` tells the place within the whole, and every four corners are a quad.
class ShapeChanger {
public:
    virtual void ChangeShape(std::vector<Corner>& corners, const Rect& rect) = 0;
};

}  // namespace engine
