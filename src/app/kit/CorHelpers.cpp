/*
 * Changes one coordinate, scale or size of an object by reading the present value, replacing a
 * part and writing the result back. Sizes are reached by proportion: the wanted size divided by
 * the seen one gives a factor for the scale, or for the drawn size of sprites that are not simple.
 * The size setters check for a missing sprite and log it, while the other helpers expect objects
 * that exist. The rest reads the edges of a camera's view, copies one sprite's look and place to
 * another, and sums up a picture in one colour.
 */
#include "app/kit/CorHelpers.h"

#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"

namespace app {

namespace {

Vector3 WithX(Vector3 place, float x) { return {x, place.y, place.z}; }
Vector3 WithY(Vector3 place, float y) { return {place.x, y, place.z}; }

// By what a size must be multiplied to become another one; 1 where there is none.
float Factor(float size, float wanted) { return size != 0 && std::isfinite(size) ? wanted / size : 1; }

// Callers return at once on false, so a missing sprite costs a log line that names the operation,
// and nothing is changed.
bool IsThere(const Ref<SpriteRenderer>& sprite, const char* operation) {
    if (sprite) return true;
    Log::Error(std::string("CorHelpers => ") + operation + ": SpriteRenderer is null.");
    return false;
}

}  // namespace

// Two coordinates only: notes next to each other lie less apart in depth than a float can tell.
void CorHelpers::SetX(Object object, float x) { object->SetPosition(Vector2(x, object->Position().y)); }
void CorHelpers::SetY(Object object, float y) { object->SetPosition(Vector2(object->Position().x, y)); }
void CorHelpers::AddX(Object object, float delta) { SetX(object, object->Position().x + delta); }
void CorHelpers::AddY(Object object, float delta) { SetY(object, object->Position().y + delta); }
void CorHelpers::SetLocalX(Object object, float x) { SetLocalPosition(object, x, object->LocalPosition().y); }
void CorHelpers::SetLocalY(Object object, float y) { SetLocalPosition(object, object->LocalPosition().x, y); }

void CorHelpers::SetLocalScaleX(Object object, float scale) {
    object->SetLocalScale(WithX(object->LocalScale(), scale));
}
void CorHelpers::SetLocalScaleY(Object object, float scale) {
    object->SetLocalScale(WithY(object->LocalScale(), scale));
}
void CorHelpers::SetLocalScaleZ(Object object, float scale) {
    const auto old = object->LocalScale();
    object->SetLocalScale({old.x, old.y, scale});
}

void CorHelpers::SetSizeX(Sprite sprite, float newSizeX) {
    if (!IsThere(sprite, "SetSizeX")) return;
    const auto& object = sprite->Object();
    // A sprite seen 2 wide at local scale 1 that shall be 3 wide gets the factor 1.5 and so the
    // local scale 1.5. Working from the seen width means that the parents' scale need not be
    // known.
    SetLocalScaleX(object, object->LocalScale().x * Factor(sprite->Bounds().width, newSizeX));
}

void CorHelpers::SetSizeY(Sprite sprite, float newSizeY) {
    if (!IsThere(sprite, "SetSizeY")) return;
    const float factor = Factor(sprite->Bounds().height, newSizeY);
    if (sprite->drawMode == SpriteDrawMode::Simple) {
        SetLocalScaleY(sprite->Object(), sprite->Object()->LocalScale().y * factor);
    } else {
        // The scale stays and the drawn height takes the factor: seen 4 high and wanted 8, it
        // doubles. The width is written back as it is drawn now, because size holds both.
        const auto drawn = sprite->DrawnSize();
        sprite->size = {drawn.x, drawn.y * factor};
    }
}

void CorHelpers::SetSize(Sprite sprite, float x, float y) {
    SetSizeX(sprite, x);
    SetSizeY(sprite, y);
}

float CorHelpers::GetSizeY(Sprite sprite) {
    // Drawn height times the object's own local scale; the scale of its parents does not enter
    // here.
    if (sprite->drawMode == SpriteDrawMode::Sliced) return sprite->DrawnSize().y * sprite->Object()->LocalScale().y;
    return sprite->Bounds().height;
}

void CorHelpers::GetViewMinMax(const Ref<Camera>& camera, Vector3& min, Vector3& max) {
    const auto place = camera->Object()->Position();
    // orthographicSize is half the height of the view. With size 5 and aspect 0.5 a camera at the
    // origin sees from (-2.5, -5) to (2.5, 5). A turned camera is not accounted for.
    const Vector2 half{camera->Aspect() * camera->orthographicSize, camera->orthographicSize};
    min = {place.x - half.x, place.y - half.y, 0};
    max = {place.x + half.x, place.y + half.y, 0};
}

// The source is the one that changes, and targetToCopy is the model. Position and rotation are
// taken from the model's own getters, but the scale is the local one, so both look equally large
// only under parents of equal scale.
void SpriteRendererExtensions::CopyProperties(const Ref<SpriteRenderer>& source,
                                              const Ref<SpriteRenderer>& targetToCopy) {
    source->CopyLook(*targetToCopy);
    const auto &object = source->Object(), &copied = targetToCopy->Object();
    object->SetLayer(copied->Layer());
    object->SetPosition(Vector2(copied->Position().x, copied->Position().y));
    object->SetZ(copied->Z());
    object->SetRotation(copied->Rotation());
    object->SetLocalScale(copied->LocalScale());
}

// Works on the texture's thumbnail. Without a texture there are no colours, which gives Black for
// Dominant and Clear for the average.
Color Texture2DExtensions::SampleColor(const Asset<Texture>& source, ColorSampleType sampleType) {
    std::vector<Color> colors;
    if (source) {
        const auto& grid = source->Thumbnail();
        for (int y = 0; y < grid.height; ++y)
            for (int x = 0; x < grid.width; ++x) colors.push_back(grid.At(x, y));
    }
    if (sampleType == ColorSampleType::Dominant) {
        // Fully transparent pixels have no vote, or the empty surroundings of an icon could win.
        std::erase_if(colors, [](const Color& color) { return color.a == 0; });
        if (colors.empty()) return Color::Black;
        // Counts through the whole list for each pixel, so the work grows with the square of their
        // number. Among equally frequent colours the first in reading order wins.
        const auto count = [&](const Color& color) { return std::ranges::count(colors, color); };
        return std::ranges::max_element(colors, {}, count)->WithAlpha(1);
    }
    if (colors.empty()) return Color::Clear;
    Color sum = Color::Clear;
    // Transparent pixels count here like any other, and the result is opaque whatever their alpha
    // was.
    for (const auto& color : colors) sum = {sum.r + color.r, sum.g + color.g, sum.b + color.b, 1};
    const float count = static_cast<float>(colors.size());
    return {sum.r / count, sum.g / count, sum.b / count, 1};
}

float DeviceIdentifier::GetAspectRatio() {
    // Divided as floats: in whole numbers a portrait screen of 540 by 1170 would give 0 instead of
    // about 0.46, and IsTablet compares with 0.5.
    return static_cast<float>(Device().screenWidth) / static_cast<float>(Device().screenHeight);
}

}  // namespace app
