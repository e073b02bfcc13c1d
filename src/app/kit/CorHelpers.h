// Places, sizes and colours of things in the world, one coordinate at a time. Sizes are those that are seen, in units
// of the world, whatever the picture's own.
#pragma once
#include "app/Room.h"
#include "engine/data/Record.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Camera;
class SpriteRenderer;
class Texture;
}  // namespace engine

namespace app {

class CorHelpers {
public:
    using Object = const Ref<SceneObject>&;
    using Sprite = const Ref<SpriteRenderer>&;

    static void SetX(Object object, float x);
    static void SetY(Object object, float y);
    static void AddX(Object object, float delta);
    static void AddY(Object object, float delta);
    static void SetLocalX(Object object, float x);
    static void SetLocalY(Object object, float y);
    static void SetLocalZ(Object object, double z) { object->SetLocalZ(z); }
    static void SetLocalPosition(Object object, float x, float y) { object->SetLocalPosition(Vector2(x, y)); }
    static void SetLocalScaleX(Object object, float scale);
    static void SetLocalScaleY(Object object, float scale);
    static void SetLocalScaleZ(Object object, float scale);

    // Of whatever has a colour: a sprite, an image, a text.
    template <class T>
    static void SetAlpha(const Ref<T>& painted, float alpha) {
        painted->color.a = alpha;
    }

    // By the object's scale; a sliced or tiled sprite is made higher by its drawn size. What has no size stays as it
    // is.
    static void SetSizeX(Sprite sprite, float newSizeX);
    static void SetSizeY(Sprite sprite, float newSizeY);
    static void SetSize(Sprite sprite, float x, float y);
    static void SetSize(Sprite sprite, Vector2 size) { SetSize(sprite, size.x, size.y); }
    static float GetSizeY(Sprite sprite);

    // The corners of what the camera shows.
    static void GetViewMinMax(const Ref<Camera>& camera, Vector3& min, Vector3& max);

    // From {"items": [...]}.
    template <class T>
    static std::optional<std::vector<T>> FromJsonToList(std::string_view json) {
        const auto tree = ReadJson(json);
        if (!tree || !tree->IsObject()) return {};
        std::vector<T> items;
        ReadRecord((*tree)["items"], items);
        return items;
    }
};

class SpriteRendererExtensions {
public:
    // The first looks like the second from now on, and lies where it lies.
    static void CopyProperties(const Ref<SpriteRenderer>& source, const Ref<SpriteRenderer>& targetToCopy);
};

enum class ColorSampleType { Average, Dominant };

class Texture2DExtensions {
public:
    // The colour of a picture as a whole.
    static Color SampleColor(const Asset<Texture>& source, ColorSampleType sampleType);
};

class DeviceIdentifier {
public:
    static float GetAspectRatio();  // width by height
    static bool IsTablet() { return GetAspectRatio() > 0.5f; }
};

}  // namespace app
