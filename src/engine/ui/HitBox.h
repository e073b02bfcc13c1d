// Where things of the world can be touched. Boxes may overlap: the one that is drawn in front gets the finger, by
// sorting layer and order of the renderer on its own object, then by the smaller z. What has been dealt with, and
// the backdrop behind all, come last.
#pragma once
#include "engine/base/Rect.h"
#include "engine/scene/Component.h"

namespace engine {

enum class HitRank {
    Normal = 0,
    Done = 1,      // wants no more presses, but keeps them from the backdrop
    Backdrop = 2,  // hears only what touches nothing else
};
void Describe(EnumBuilder<HitRank>& e);

class HitArea : public Component {
public:
    HitRank rank = HitRank::Normal;

    virtual Rect LocalBounds() const = 0;
    virtual bool Contains(Vector2 local) const = 0;
    // The upright rectangle around it in the world.
    Rect Bounds() const { return Object()->Placement().Around(LocalBounds()); }

    static void Describe(TypeBuilder<HitArea>& t);
};

class HitBox : public HitArea {
public:
    Vector2 size{1, 1};  // units of the object
    Vector2 offset;      // of its middle from the object

    Rect LocalBounds() const override { return Rect::Around(offset, size); }
    bool Contains(Vector2 local) const override { return LocalBounds().Contains(local); }
    static void Describe(TypeBuilder<HitBox>& t);
};

// Any shape, given by its corners in their order; it may be replaced each frame.
class HitPolygon : public HitArea {
public:
    std::vector<Vector2> points;

    Rect LocalBounds() const override;
    bool Contains(Vector2 local) const override;
    static void Describe(TypeBuilder<HitPolygon>& t);
};

}  // namespace engine
