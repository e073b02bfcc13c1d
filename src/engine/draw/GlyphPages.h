// Glyphs as pictures, drawn when a text first needs them, at the very size that they have on screen, and kept side by
// side on pages. TextLayout finds them here; whoever draws its quads takes their sheet. Main thread only.
#pragma once
#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/draw/Sheet.h"

namespace engine {

class GlyphPages {
public:
    static constexpr int Side = 1024;  // pixels of a page, both ways

    struct Area {
        int x = 0, y = 0, width = 0, height = 0;
    };
    struct Glyph {
        int page = 0;
        Area area;                // empty for a blank
        int left = 0, above = 0;  // from the pen on the base line to the picture's upper left corner, y up
    };

    static GlyphPages& Shared();

    // Before the first text of a frame. When glyphs fill too many pages, all begin anew with what is shown now.
    void StartFrame();
    // Grows when they did: what was drawn before lies nowhere any more.
    unsigned Generation() const { return generation; }

    // The page to draw from, with all glyphs found so far.
    Sheet* SheetOf(int page);
    // One byte of opacity a pixel, first row on top.
    const uint8_t* Pixels(int page) const { return pages[static_cast<size_t>(page)].pixels.data(); }

    // Sizes go by quarters of a pixel below 80 pixels, by whole ones above; so do places between two pixels, which
    // are given in quarters, 0 to 3.
    static float SizeStep(float pixels);
    const Glyph& Find(uint16_t face, uint32_t glyph, float pixels, int quarterRight = 0, int quarterUp = 0);

private:
    struct Shelf {
        int top, height, used;
    };
    struct Page {
        std::vector<uint8_t> pixels;
        std::vector<Shelf> shelves;
        int rowsUsed = 0;
        Area changes;  // since the sheet was last written
        std::unique_ptr<Sheet> sheet;
    };
    Glyph Draw(uint16_t face, uint32_t glyph, float pixels, int quarterRight, int quarterUp);
    void Place(Glyph& glyph);

    std::vector<Page> pages;
    size_t pagesUsed = 0;
    std::unordered_map<uint64_t, Glyph> glyphs;
    unsigned generation = 1;
};

}  // namespace engine
