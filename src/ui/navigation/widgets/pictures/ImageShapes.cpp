/*
 * Changes an image's corners before they are drawn, either their colours or their places and
 * picture parts. Both changers go by each corner's share, its place in the rectangle from 0 to 1
 * counted from the lower left, so they also work for shapes with more than four corners.
 */
#include "ui/navigation/widgets/pictures/ImageShapes.h"

#include "engine/ui/Image.h"

namespace navigation {

REGISTER_COMPONENT(CornerGradient);
REGISTER_COMPONENT(VImage);

namespace {

// Both are multiplied by their own opacity, so that each channel is simply the product.
Tint Product(Tint a, Tint b) {
    // Multiplies byte by byte and rounds: 128 with 128 gives (16384 + 127) / 255 = 64, and 255
    // leaves the other value as it is. No result exceeds 255, so none spills into the next
    // channel.
    std::uint32_t product = 0;
    for (int shift = 0; shift < 32; shift += 8)
        product |= ((a.bytes >> shift & 255) * (b.bytes >> shift & 255) + 127) / 255 << shift;
    return Tint(product);
}

}  // namespace

void CornerGradient::Describe(TypeBuilder<CornerGradient>& t) {
    using C = CornerGradient;
    t.Base<Component>();
    t.Fields<&C::upperLeft, &C::upperRight, &C::lowerRight, &C::lowerLeft>();
}

// Fewer than four colours leave the remaining corners alone; what goes beyond four is ignored.
void CornerGradient::SetCorners(const std::vector<Color>& colors) {
    Color* const own[] = {&upperLeft, &upperRight, &lowerRight, &lowerLeft};
    for (std::size_t i = 0; i < std::min(colors.size(), std::size(own)); ++i) *own[i] = colors[i];
}

void CornerGradient::ChangeShape(std::vector<Corner>& corners, const Rect&) {
    for (auto& [position, part, share, tint] : corners) {
        const Color lower = Lerp(lowerLeft, lowerRight, share.x), upper = Lerp(upperLeft, upperRight, share.x);
        tint = Product(tint, Lerp(lower, upper, share.y));
    }
}

void Describe(EnumBuilder<FillType>& e) { e.Values<FillType::Strecth, FillType::Fill, FillType::Fit>(); }

void VImage::Describe(TypeBuilder<VImage>& t) {
    t.Base<Component>();
    t.Fields<&VImage::fillType, &VImage::alignX, &VImage::alignY>();
}

void VImage::ChangeShape(std::vector<Corner>& corners, const Rect& rect) {
    const auto image = GetComponent<Image>();
    if (!image || !image->sprite || image->type != ImageType::Simple || fillType == FillType::Strecth) return;
    const Vector2 own = image->sprite->PixelSize();
    // Both sizes are divided by further down, or would give a picture without area.
    if (own.x <= 0 || own.y <= 0 || rect.Empty()) return;
    const Vector2 factors{rect.width / own.x, rect.height / own.y}, align{alignX, alignY};
    if (fillType == FillType::Fit) {
        // The smaller factor lets the whole picture in: 200 x 100 in a square of 100 becomes 100 x
        // 50, and an alignY of 0.5 leaves 25 free below and above.
        const Vector2 size = own * std::min(factors.x, factors.y);
        const Vector2 corner = rect.Min() + (rect.Size() - size) * align;
        for (auto& each : corners) each.position = corner + size * each.share;
    } else {
        // Here the corners stay and the picture part shrinks. For the same 200 x 100 in a square
        // of 100 the larger factor is 1, shown is (0.5, 1), and in the middle x runs from 0.25 to
        // 0.75.
        const Vector2 shown = rect.Size() / (own * std::max(factors.x, factors.y));
        const Rect part = image->sprite->GetTexture()->Part();  // counted from the upper left
        for (auto& each : corners) {
            const Vector2 place = each.share * shown + (Vector2{1, 1} - shown) * align;
            // Shares count from below but the part from above, hence 1 - place.y.
            each.part = {part.x + place.x * part.width, part.y + (1 - place.y) * part.height};
        }
    }
}

}  // namespace navigation
