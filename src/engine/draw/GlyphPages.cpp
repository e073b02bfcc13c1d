/*
 * Turns glyphs of a font into small coverage pictures with FreeType and packs them side by side on
 * pages of bytes. Find looks a glyph up by a key of face, glyph, size and offset; on a miss Draw
 * renders it, Place finds it a spot, and the bytes are copied there. The page remembers the
 * rectangle that changed, and SheetOf writes just that part when somebody asks for the sheet.
 * StartFrame must come between frames, for it drops the places that Find has handed out.
 */
#include "engine/draw/GlyphPages.h"

#include "engine/draw/FontFacePrivate.h"
#include "engine/draw/FontSet.h"
#include FT_OUTLINE_H

namespace engine {
namespace {

constexpr size_t PagesKept = 6;     // of a megabyte each
constexpr float LargestSize = 512;  // larger letters are stretched

using Area = GlyphPages::Area;

// A width of 0 marks a as empty, so the first change is taken as it is. Otherwise the box about
// both: x 10 with width 5 and x 30 with width 4 give x 10 with width 24.
Area Around(const Area& a, const Area& b) {
    if (a.width == 0) return b;
    const int x = std::min(a.x, b.x), y = std::min(a.y, b.y);
    return {x, y, std::max(a.x + a.width, b.x + b.width) - x, std::max(a.y + a.height, b.y + b.height) - y};
}

}  // namespace

GlyphPages& GlyphPages::Shared() {
    static auto& shared = *new GlyphPages;  // its sheets outlive the window
    return shared;
}

// Pages past PagesKept may be opened in the middle of a frame; they are counted here, where no
// text holds a place yet. The page objects stay with their memory and sheets, and Place wipes each
// one when it comes into use again.
void GlyphPages::StartFrame() {
    if (pagesUsed <= PagesKept) return;
    glyphs.clear();
    pagesUsed = 0;
    ++generation;
}

Sheet* GlyphPages::SheetOf(int number) {
    Page& page = pages[static_cast<size_t>(number)];
    if (!page.sheet) page.sheet = std::make_unique<Sheet>(Side, Side, Sheet::Kind::Coverage);
    // The exchange empties the record, so a second call without new glyphs writes nothing. Side is
    // the length of a row in the page's bytes, as the changed part is narrower.
    if (const Area changed = std::exchange(page.changes, {}); changed.width > 0)
        page.sheet->Write(changed.x, changed.y, changed.width, changed.height,
                          page.pixels.data() + changed.y * Side + changed.x, Side);
    return page.sheet.get();
}

float GlyphPages::SizeStep(float pixels) {
    // 13.1 becomes 52.4 quarters, then 52, thus 13.0; 90.4 becomes 90. Fewer distinct sizes mean
    // fewer pictures of the same glyph.
    const float step = pixels < 80 ? std::round(pixels * 4) / 4 : std::round(pixels);
    return std::clamp(step, 1.0f, LargestSize);
}

const GlyphPages::Glyph& GlyphPages::Find(uint16_t face, uint32_t glyph, float pixels, int quarterRight,
                                          int quarterUp) {
    const auto size = static_cast<uint64_t>(SizeStep(pixels) * 4);
    // From the top: 16 bits of face, the glyph from bit 20, four times the size from bit 4 (at
    // most 2048), then two bits for each offset. Offsets outside 0 to 3 would spill into their
    // neighbours and find the wrong picture.
    const uint64_t key =
        uint64_t{face} << 48 | uint64_t{glyph} << 20 | size << 4 | static_cast<uint64_t>(quarterRight << 2 | quarterUp);
    // A glyph that could not be drawn is kept too, as an empty area, and is not tried again until
    // the map is cleared. References into the map outlast later insertions, but not StartFrame.
    const auto [entry, isNew] = glyphs.try_emplace(key);
    if (isNew) entry->second = Draw(face, glyph, static_cast<float>(size) / 4, quarterRight, quarterUp);
    return entry->second;
}

GlyphPages::Glyph GlyphPages::Draw(uint16_t face, uint32_t glyph, float pixels, int quarterRight, int quarterUp) {
    Glyph drawn;
    FT_Face outlines = FontSet::Shared().Open(face).outlines;
    // FreeType takes sizes in 64ths of a point, and at 72 dots per inch a point is a pixel.
    if (!outlines || FT_Set_Char_Size(outlines, 0, std::lround(pixels * 64), 72, 72) != 0) return drawn;
    if (FT_Load_Glyph(outlines, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0) return drawn;
    if (outlines->glyph->format != FT_GLYPH_FORMAT_OUTLINE) return drawn;
    // Outlines are in 64ths of a pixel, so 16 is a quarter. The shift has to come before
    // rendering, while there is still an outline to move.
    FT_Outline_Translate(&outlines->glyph->outline, quarterRight * 16, quarterUp * 16);
    if (FT_Render_Glyph(outlines->glyph, FT_RENDER_MODE_NORMAL) != 0) return drawn;

    const FT_Bitmap& picture = outlines->glyph->bitmap;
    drawn.left = outlines->glyph->bitmap_left;
    drawn.above = outlines->glyph->bitmap_top;
    drawn.area.width = std::min(static_cast<int>(picture.width), Side - 2);
    drawn.area.height = std::min(static_cast<int>(picture.rows), Side - 2);
    if (drawn.area.width == 0 || drawn.area.height == 0) return drawn;
    Place(drawn);

    Page& page = pages[static_cast<size_t>(drawn.page)];
    for (int row = 0; row < drawn.area.height; ++row)
        std::copy_n(picture.buffer + row * picture.pitch, drawn.area.width,
                    page.pixels.data() + (drawn.area.y + row) * Side + drawn.area.x);
    page.changes = Around(page.changes, drawn.area);
    return drawn;
}

// Pages are filled in shelves of glyphs of nearly one height, with a clear pixel around each glyph.
void GlyphPages::Place(Glyph& glyph) {
    const int width = glyph.area.width + 1, height = glyph.area.height + 1;
    for (size_t i = 0;; ++i) {
        if (i == pages.size()) pages.emplace_back();
        Page& page = pages[i];
        // A page is wiped on coming into use, whether it is new or left from before StartFrame.
        // Marking all of it as changed overwrites old glyphs on its sheet as well.
        if (i == pagesUsed) {
            page.pixels.assign(Side * Side, 0);
            page.shelves.clear();
            page.rowsUsed = 1;
            page.changes = {0, 0, Side, Side};
            ++pagesUsed;
        }
        Shelf* best = nullptr;
        for (Shelf& shelf : page.shelves)
            if (shelf.height >= height && shelf.used + width <= Side && (!best || shelf.height < best->height))
                best = &shelf;
        // Rounded up to a multiple of 4: height 21 asks for a shelf of 24. A shelf higher than 30
        // (24 * 5 / 4) is then passed over for a new one, as long as the page has rows left.
        const int wanted = (height + 3) / 4 * 4;
        const bool roomForShelf = page.rowsUsed + wanted <= Side;
        if ((!best || best->height > wanted * 5 / 4) && roomForShelf) {
            page.shelves.push_back({page.rowsUsed, wanted, 1});
            page.rowsUsed += wanted;
            best = &page.shelves.back();
        }
        if (!best) continue;
        glyph.page = static_cast<int>(i);
        glyph.area.x = best->used;
        glyph.area.y = best->top;
        best->used += width;
        return;
    }
}

}  // namespace engine
