/*
 * Fits a decoded picture to its import settings, in place. ApplyToTexture first bounds the longer
 * side, then treats the format: block formats only change the sides to powers of two, while the
 * formats with fewer channels are imitated within the four that each pixel has. Both changes of
 * size go through Redrawn, which builds a new picture and leaves its source as it was.
 */
#include "assets/pictures/TextureImportSetting.h"

#include <bit>

#include "engine/base/Number.h"

namespace assets {

namespace {

// Each new pixel is the mean of the area that it covers.
Picture Redrawn(const Picture& from, int width, int height) {
    // A side of 0 becomes 1: a picture of 1 by 2000 bounded to 512 would be 0.256 wide, which
    // rounds to 0.
    Picture to(std::max(width, 1), std::max(height, 1));
    if (to.width == from.width && to.height == from.height) return from;
    const double across = double(from.width) / to.width, down = double(from.height) / to.height;
    // The length that a source pixel shares with a target pixel along one axis. From 3 pixels to 2
    // the step is 1.5, so target 0 takes all of source 0 and half of source 1. The weights of a
    // target pixel add up to across * down, by which the sum is divided below.
    const auto share = [](int source, int target, double step) {
        return std::min(source + 1.0, (target + 1) * step) - std::max(double(source), target * step);
    };
    for (int y = 0; y < to.height; ++y)
        for (int x = 0; x < to.width; ++x) {
            double sum[4] = {};
            for (int row = int(y * down); row < from.height && row < (y + 1) * down; ++row)
                for (int column = int(x * across); column < from.width && column < (x + 1) * across; ++column) {
                    const double weight = share(row, y, down) * share(column, x, across);
                    for (int c = 0; c < 4; ++c) sum[c] += weight * from.Row(row)[column * 4 + c];
                }
            for (int c = 0; c < 4; ++c) to.Row(y)[x * 4 + c] = uint8_t(std::lround(sum[c] / (across * down)));
        }
    return to;
}

// A tie goes down.
int NearestPowerOfTwo(int side, int most) {
    // For 300 the candidates are 512 and 256, and 256 is nearer; 96 lies midway between 64 and 128
    // and gives 64. The clamp keeps a side that was rounded up within the limit: with 500 as the
    // most, 500 would give 512 but ends at 256.
    const int above = int(std::bit_ceil(unsigned(side)));
    const int nearest = above - side < side - above / 2 ? above : above / 2;
    return std::clamp(nearest, 1, int(std::bit_floor(unsigned(most))));
}

}  // namespace

void Describe(EnumBuilder<TextureFormat>& e) {
    using enum TextureFormat;
    e.Values<Alpha8, RGB24, RGBA32, ARGB32, DXT1, DXT5, BC7, ETC2_RGB, ETC2_RGBA8, ASTC_4x4, ASTC_6x6, ASTC_8x8>();
}

void Describe(EnumBuilder<TextureWrapMode>& e) {
    using enum TextureWrapMode;
    e.Values<Repeat, Clamp, Mirror>();
}

void Describe(EnumBuilder<TextureFilterMode>& e) {
    using enum TextureFilterMode;
    e.Values<Point, Bilinear, Trilinear>();
}

void ITextureImportSetting::Describe(TypeBuilder<ITextureImportSetting>& t) { t.Base<SettingsAsset>(); }

void TextureImportSetting::Describe(TypeBuilder<TextureImportSetting>& t) {
    using S = TextureImportSetting;
    t.Base<ITextureImportSetting>();
    t.Fields<&S::MaxSize, &S::TextureFormat, &S::UseCompression, &S::GenerateMipMaps, &S::AnisoLevel, &S::WrapMode,
             &S::FilterMode>();
}
REGISTER_TYPE(TextureImportSetting);

void TextureImportSetting::ApplyToTexture(Picture& texture) const {
    if (!texture) return;
    // A limit of zero or less counts as 1, which keeps the divisions and the clamp below valid.
    const int most = std::max(MaxSize, 1);
    if (texture.width > most || texture.height > most) {
        const float ratio = float(texture.width) / float(texture.height);
        // The longer side gets the limit and the other follows the ratio: 1024 by 768 becomes 512
        // by 384. A square takes the second branch, where both sides get the limit.
        texture = texture.width > texture.height ? Redrawn(texture, most, RoundToInt(float(most) / ratio))
                                                 : Redrawn(texture, RoundToInt(ratio * float(most)), most);
    }
    if (!UseCompression) return;

    using Formats = assets::TextureFormat;
    // Compares by the order of the enum, so a format that is not compressed in blocks must stand
    // before DXT1. The pixels keep their four channels; only the size changes.
    if (TextureFormat >= Formats::DXT1) {
        texture = Redrawn(texture, NearestPowerOfTwo(texture.width, most), NearestPowerOfTwo(texture.height, most));
        return Log::Warning(Format("Cannot use format {0} on this platform. Skipping conversion.", TextureFormat));
    }
    // The engine keeps four channels: a format with fewer shows as it would.
    for (size_t pixel = 0; pixel < texture.pixels.size(); pixel += 4) {
        auto* channels = &texture.pixels[pixel];
        if (TextureFormat == Formats::RGB24) channels[3] = 255;
        if (TextureFormat == Formats::Alpha8) channels[0] = channels[1] = channels[2] = channels[3];
    }
}

}  // namespace assets
