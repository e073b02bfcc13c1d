// A font file as shaping and drawing see it. Only the sources of text layout and glyphs include this.
#pragma once
#include <fontconfig/fontconfig.h>
#include <ft2build.h>
#include <hb.h>
#include FT_FREETYPE_H

#include <string>

namespace engine {

struct FontFace {
    std::string file;
    int index = 0;                // within a collection
    FcCharSet* covers = nullptr;  // known before the file is opened

    FT_Face outlines = nullptr;  // none as long as nothing needs the face, and when the file is damaged
    hb_font_t* shapes = nullptr;
    float ascent = 1, descent = 0.25f;  // of an em, both above 0

    FontFace() = default;
    FontFace(const FontFace&) = delete;
    FontFace& operator=(const FontFace&) = delete;
    ~FontFace();
};

}  // namespace engine
