// Shows a part of the world on the screen, or on a texture. A scene without one shows nothing of its world.
//
// Several screens may lie loaded over each other at the same place, so a camera shows and picks only what came with
// the same scene as itself, and what belongs to none.
#pragma once
#include "engine/draw/Texture.h"
#include "engine/scene/Component.h"

namespace engine {

enum class CameraClear { Color = 0, DepthOnly = 1, Nothing = 2 };  // the last two leave what lies behind

void Describe(EnumBuilder<CameraClear>& e);

class Camera : public Component {
public:
    float orthographicSize = 5;  // half the height that it shows, in units
    float aspect = 0;            // width by height; 0: that of what it draws on
    float depth = 0;             // a camera with more of it draws later, above the others
    CameraClear clear = CameraClear::Color;
    Color backgroundColor = Color::Black;
    // A bit for each layer that it shows. Layer 31 is for what one camera alone shows, above all others' pictures.
    int cullingMask = 0x7fffffff;
    Rect rect{0, 0, 1, 1};  // its share of the screen, from the lower left
    Asset<Texture> target;  // draws there in place of the screen

    // The first active one with the tag "MainCamera"; else the one that draws first.
    static Ref<Camera> Main();

    // Pixels, shares of this camera's own picture, and the world. z stays as it is.
    Vector3 ScreenToWorld(Vector3 pixels) const;
    Vector3 WorldToScreen(Vector3 world) const;
    Vector3 ViewportToWorld(Vector3 share) const;
    Vector3 WorldToViewport(Vector3 world) const;
    Vector3 ScreenToViewport(Vector3 pixels) const;

    Rect PixelRect() const;
    float Aspect() const;
    Rect WorldBounds() const;
    // From the world to pixels of its picture.
    Affine View() const;
    // By layer and scene; nothing else keeps it from picking or showing an object.
    bool Sees(const SceneObject& object) const;

    static void Describe(TypeBuilder<Camera>& t);
};

// Draws one frame: each camera in its order, then overlays. The app calls it once a frame and then shows it.
void DrawFrame();

}  // namespace engine
