/*
 * Turns pictures into textures and textures back into PNG files. Make and Read share one path,
 * MakeOf, which takes the thumbnail while the pixels are still in main memory and then moves them
 * into a new sheet. A target starts from a bare size instead, so its thumbnail stays empty.
 */
#include "engine/draw/Texture.h"

#include "engine/base/Type.h"

namespace engine {

Picture MakeThumbnail(const uint8_t* pixels, int across, int x, int y, int width, int height) {
    constexpr int side = 4, samples = 8;
    Picture small(side, side);
    for (int cell = 0; cell < side * side; ++cell) {
        std::array<int, 4> sum{};
        for (int sample = 0; sample < samples * samples; ++sample) {
            // Lays 8 x 8 samples into each cell, 32 columns and rows in all: cell 5, sample 9 is
            // column 1 * 8 + 1 = 9 and row 9.
            const int column = (cell % side) * samples + sample % samples,
                      row = cell / side * samples + sample / samples;
            // Aims at the middle of each step, which stays inside the area at any width above 0:
            // column 31 of an area 4 wide reads 63 * 4 / 64 = 3, its last pixel.
            const int right = x + (column * 2 + 1) * width / (side * samples * 2),
                      down = y + (row * 2 + 1) * height / (side * samples * 2);
            const uint8_t* pixel = pixels + (static_cast<size_t>(down) * across + right) * 4;
            for (size_t c = 0; c < 4; ++c) sum[c] += pixel[c];
        }
        for (size_t c = 0; c < 4; ++c)
            small.pixels[static_cast<size_t>(cell) * 4 + c] = static_cast<uint8_t>(sum[c] / (samples * samples));
    }
    return small;
}

Texture::Texture(const Shared<Sheet>& sheet)
    : Texture(sheet, {0, 0, 1, 1}, {static_cast<float>(sheet->Width()), static_cast<float>(sheet->Height())}, {}) {}

Texture::Texture(const Shared<Sheet>& sheet, const Rect& part, Vector2 size, const Picture& thumbnail)
    : sheet(sheet), part(part), size(size), thumbnail(thumbnail) {}

namespace {

Asset<Texture> MakeOf(Picture picture) {
    if (!picture) return nullptr;
    const Vector2 size(static_cast<float>(picture.width), static_cast<float>(picture.height));
    // Must come before the move below, which takes the pixels out of `picture`.
    const auto thumbnail = MakeThumbnail(picture.pixels.data(), picture.width, 0, 0, picture.width, picture.height);
    return Asset<Texture>(new Texture(Shared<Sheet>::Make(std::move(picture)), {0, 0, 1, 1}, size, thumbnail));
}

}  // namespace

Asset<Texture> Texture::Make(const Picture& picture) { return MakeOf(picture); }
Asset<Texture> Texture::Read(std::string_view bytes) { return MakeOf(ReadPicture(bytes)); }

Asset<Texture> Texture::MakeTarget(int width, int height) {
    return Asset<Texture>(new Texture(Shared<Sheet>::Make(width, height, Sheet::Kind::Target)));
}

std::string Texture::WritePng() const {
    const Picture all = sheet->Read();
    if (!all) return {};
    // The part is in shares of the sheet: 0.25 of one 512 wide begins at pixel 128.
    const int x = RoundToInt(part.x * all.width), y = RoundToInt(part.y * all.height);
    Picture own(RoundToInt(part.width * all.width), RoundToInt(part.height * all.height));
    for (int row = 0; row < own.height; ++row)
        std::memcpy(own.Row(row), all.Row(y + row) + x * 4, static_cast<size_t>(own.width) * 4);
    return engine::WritePng(own);
}

void Texture::Describe(TypeBuilder<Texture>& t) { t.Base<AssetObject>(); }

}  // namespace engine
