// Shows a sprite in the world.
#pragma once
#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"

namespace engine {

enum class SpriteDrawMode {
    Simple = 0,  // at its own size
    Sliced = 1,  // at `size`: the border keeps its width, the middle is stretched
    Tiled = 2,   // at `size`: the middle is repeated
};

void Describe(EnumBuilder<SpriteDrawMode>& e);

class SpriteRenderer : public Renderer {
public:
    Asset<Sprite> sprite;
    Color color = Color::White;
    bool flipX = false;
    bool flipY = false;
    SpriteDrawMode drawMode = SpriteDrawMode::Simple;
    Vector2 size{-1, -1};  // units, before the object's scale; below 0: the sprite's own

    // The size that it is drawn at, before the object's scale; nothing without a sprite.
    Vector2 DrawnSize() const;
    void SetAlpha(float alpha) { color.a = alpha; }
    // Takes over how another looks: everything here but its material and whether it is enabled.
    void CopyLook(const SpriteRenderer& other);

    Rect LocalBounds() const override;
    void Draw(Painter& painter, const Affine& view) override;
    static void Describe(TypeBuilder<SpriteRenderer>& t);
};

// Sprites with maskInteraction show only inside (or outside) of the shapes of all of these.
class SpriteMask : public Component {
public:
    Asset<Sprite> sprite;

    void Draw(Painter& painter, const Affine& view);
    static void Describe(TypeBuilder<SpriteMask>& t);
};

}  // namespace engine
