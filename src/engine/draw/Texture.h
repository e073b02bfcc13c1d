// A picture to draw with: a whole sheet, or the part of one that a sprite shows. Its size is that of the part in
// pixels of its source, whatever it was baked with, and places on it, 0..1 from the lower left, cover that part only.
#pragma once
#include "engine/base/Rect.h"
#include "engine/draw/Sheet.h"
#include "engine/scene/Asset.h"

namespace engine {

class Texture : public AssetObject {
public:
    // Everything of a sheet.
    explicit Texture(const Shared<Sheet>& sheet);
    Texture(const Shared<Sheet>& sheet, const Rect& part, Vector2 size, const Picture& thumbnail);

    static Asset<Texture> Make(const Picture& picture);
    // From a PNG or JPEG file, of the web for instance; none when it is damaged or too large.
    static Asset<Texture> Read(std::string_view bytes);
    // What a camera or a Painter can draw into.
    static Asset<Texture> MakeTarget(int width, int height);

    int Width() const { return static_cast<int>(size.x + 0.5f); }
    int Height() const { return static_cast<int>(size.y + 0.5f); }
    Vector2 Size() const { return size; }  // exactly, for baked sizes may have fractions

    // Its colours on a grid of 4 x 4, at hand without asking the graphics card; for picking colours from it.
    const Picture& Thumbnail() const { return thumbnail; }
    std::string WritePng() const;

    const Shared<Sheet>& OnSheet() const { return sheet; }
    // In shares of the sheet, counted from its upper left corner, as Painter takes it.
    const Rect& Part() const { return part; }

    static void Describe(TypeBuilder<Texture>& t);

private:
    Shared<Sheet> sheet;
    Rect part;
    Vector2 size;
    Picture thumbnail;
};

// Four by four colours, each the mean of its share of the area, given in pixels from the upper left. `pixels` are those
// of a picture that is `across` wide.
Picture MakeThumbnail(const uint8_t* pixels, int across, int x, int y, int width, int height);

}  // namespace engine
