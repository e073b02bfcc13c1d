// One whole picture on the graphics card: an atlas, a page of glyphs, a cover from the web, or a picture
// that the game itself draws into. Sprites and textures show parts of it.
// A sheet can be made on any thread and without a window: its pixels wait until it is first drawn.
#pragma once
#include <memory>

#include "engine/draw/Picture.h"

namespace engine {

class Sheet {
public:
    enum class Kind {
        Colors,
        Coverage,  // one byte a pixel: how much of it white covers; for glyphs
        Target,    // drawn into by the game
    };

    explicit Sheet(Picture picture);
    // Colours that lie in memory as those of a Picture do, a mapped file for instance.
    Sheet(int width, int height, std::shared_ptr<uint8_t[]> pixels);
    Sheet(int width, int height, Kind kind);  // all clear
    ~Sheet();
    Sheet(const Sheet&) = delete;
    Sheet& operator=(const Sheet&) = delete;

    // What the graphics card calls it.
    struct Names {
        unsigned texture = 0, frame = 0, stencil = 0;
    };

    int Width() const { return width; }
    int Height() const { return height; }

    // Replaces a part of what is Coverage, given in pixels from the upper left; `pixels` begins with its first one, and
    // the rows of the source are `rowBytes` apart. Main thread only.
    void Write(int x, int y, int partWidth, int partHeight, const uint8_t* pixels, int rowBytes);

    // Sends waiting pixels now, so that the first draw does not have to. Nothing without a window.
    void Send();

    // Also for pictures that were drawn; nothing without a window.
    Picture Read();

private:
    friend class Painter;
    friend class Screen;
    // Frees what was dropped on other threads.
    static void FreeDropped();
    // Differs from all others.
    static uint64_t NewVersion();

    int BytesPerPixel() const { return kind == Kind::Coverage ? 1 : 4; }

    int width, height;
    Kind kind;
    uint64_t version = NewVersion();  // of what it shows: where two are equal, so are the pictures
    std::shared_ptr<uint8_t[]> waiting;
    Names names;
};

}  // namespace engine
