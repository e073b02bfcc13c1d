// Whatever is seen in the world: sprites, meshes, lines, particles, texts, and canvases that stand among them.
//
// All of them lie in one order: by sorting layer, then sorting order, then z, the smaller in front; what is equal in
// all of these is drawn in the order of the tree, children after their parent, later siblings in front.
// Each frame DrawFrame asks those that a camera sees to draw themselves, back to front.
#pragma once
#include "engine/draw/Material.h"
#include "engine/draw/Painter.h"
#include "engine/scene/Component.h"

namespace engine {

class Camera;

enum class MaskInteraction { None = 0, VisibleInsideMask = 1, VisibleOutsideMask = 2 };

void Describe(EnumBuilder<MaskInteraction>& e);

// Names of sorting layers, the one at the back first. Until somebody names them there is only "Default", number 0.
class SortingLayers {
public:
    static void SetNames(std::vector<std::string> names);  // from app.json
    static int NumberOf(std::string_view name);            // "Default" for an unknown one
    static std::string NameOf(int number);
};

class Renderer : public Component, public Painted {
public:
    int sortingLayer = 0;
    int sortingOrder = 0;
    MaskInteraction maskInteraction = MaskInteraction::None;
    // Only brightens what lies behind it, as glows and sparks do.
    bool light = false;

    std::string SortingLayerName() const { return SortingLayers::NameOf(sortingLayer); }
    void SetSortingLayerName(const std::string& name) { sortingLayer = SortingLayers::NumberOf(name); }

    // The upright rectangle around it, in the object's own space and in the world; also while it is switched off.
    virtual Rect LocalBounds() const = 0;
    virtual Rect Bounds() const { return Object()->Placement().Around(LocalBounds()); }

    // Draws it; `view` leads from the world to the picture's pixels. Asked only for what lies in the picture.
    virtual void Draw(Painter& painter, const Affine& view) = 0;
    // A canvas that hangs on one camera is seen by no other.
    virtual bool IsShownBy(const Camera&) const { return true; }
    // Lies above what all cameras show, and is placed in pixels; only the sorting order counts there.
    virtual bool IsOverlay() const { return false; }

    static void Describe(TypeBuilder<Renderer>& t);

protected:
    Tint TintOf(Color color) const { return light ? Tint::Light(color) : Tint(color); }
};

}  // namespace engine
