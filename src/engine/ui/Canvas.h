// The sheet on which screen elements lie. Everything below its object belongs to it and is drawn in the order of the
// tree: children over their parent, later siblings in front.
//
// An overlay canvas lies above what all cameras show. A camera canvas fills one camera's picture and rides along with
// it; its elements have true places in the world, so sprites and particles with a sorting order between two canvases
// are drawn between them. A world canvas is a thing like any other.
//
// A canvas below another one is part of it. With overrideSorting it has an order of its own and is drawn and touched
// by that.
#pragma once
#include "engine/draw/Renderer.h"

namespace engine {

class RectTransform;

enum class CanvasMode { Overlay = 0, Camera = 1, World = 2 };
void Describe(EnumBuilder<CanvasMode>& e);

class Canvas : public Renderer {
public:
    CanvasMode mode = CanvasMode::Overlay;
    Ref<Camera> camera;       // of a camera canvas; without one it lies on top, as an overlay
    float planeDistance = 0;  // z of a camera canvas, seen from its camera
    bool overrideSorting = false;

    // The canvas to which an object belongs, and the outermost one around that.
    static Ref<Canvas> Of(const Ref<SceneObject>& object);
    Ref<Canvas> Root() const;
    bool IsRoot() const { return Root().Get() == this; }

    // The camera that its elements are seen by: none for an overlay, the main one for a world canvas.
    Ref<Camera> SeenBy() const;
    // Pixels of the screen for one unit of its elements.
    float ScaleFactor() const;

    // What it fills, in units of its elements; none where its own rectangle tells.
    std::optional<Vector2> FilledSize() const;

    // Step 9 of a frame: canvases take the size of what they fill, scroll views and lists move on, layouts arrange.
    static void LayoutAll();

    Rect LocalBounds() const override;
    Rect Bounds() const override;  // of all that belongs to the outermost canvas around it
    void Draw(Painter& painter, const Affine& view) override;
    bool IsShownBy(const Camera& other) const override;
    bool IsOverlay() const override;
    void OnCreate() override { Fit(); }
    static void Describe(TypeBuilder<Canvas>& t);

private:
    void Fit();
    Vector2 FilledPixels() const;
};

enum class ScreenMatchMode { MatchWidthOrHeight = 0, Expand = 1, Shrink = 2 };
void Describe(EnumBuilder<ScreenMatchMode>& e);

// Beside a canvas: its elements are made for a screen of this size, and grow and shrink with the true one. Without it
// a unit is a pixel.
class CanvasScaler : public Component {
public:
    // All of that has room on any screen: tall phones have more of it above and below, tablets beside.
    Vector2 referenceResolution{1080, 1920};
    ScreenMatchMode screenMatchMode = ScreenMatchMode::Expand;
    float matchWidthOrHeight = 0;  // 0: the width is always the reference's, 1: the height
    float widestShape = 0;         // width by height; on a wider screen the canvas is a column in its middle. 0: any

    float FactorFor(Vector2 pixels) const;
    static void Describe(TypeBuilder<CanvasScaler>& t);
};

// Fades, locks or lets through all elements at and below its object.
class CanvasGroup : public Component {
public:
    float alpha = 1;
    bool interactable = true;    // off: buttons and the like do not react, but keep fingers from what is behind
    bool blocksRaycasts = true;  // off: fingers go through to what is behind
    bool ignoreParentGroups = false;

    static void Describe(TypeBuilder<CanvasGroup>& t);
};

}  // namespace engine
