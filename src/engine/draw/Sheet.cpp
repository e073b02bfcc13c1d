/*
 * Keeps pixels in memory until Send moves them into a texture, after which `waiting` is null and
 * the texture holds the picture. Write follows the same switch: it changes the waiting bytes
 * before that moment and the texture after it. Read sends first, then copies the picture back
 * through a frame. Names of sheets that end on other threads are collected and deleted later by
 * FreeDropped.
 */
#include "engine/draw/Sheet.h"

#include <GLES3/gl3.h>

#include "engine/base/Threads.h"
#include "engine/draw/Screen.h"

namespace engine {

namespace {

constexpr int smallWidth = 720;  // of the screen, in pixels; pictures are drawn for 1080

// Names whose sheets ended away from the main thread, where the graphics context can't be counted
// on. The lock guards the list, as several threads may add to it while it is emptied.
struct Dropped {
    std::mutex lock;
    std::vector<Sheet::Names> names;
};
Dropped& TheDropped() {
    static Dropped dropped;
    return dropped;
}

// Not by the graphics card: drawn in software, the first picture of each shape would keep the game for 50 ms.
std::unique_ptr<uint32_t[]> Halve(const uint8_t* pixels, int width, int height) {
    // An odd last column or row is left out: 5 pixels give 2. This is also how the second level of
    // a texture is measured, so the sizes agree in Send.
    const auto columns = static_cast<size_t>(width) / 2, rows = static_cast<size_t>(height) / 2;
    auto half = std::make_unique_for_overwrite<uint32_t[]>(columns * rows);
    for (size_t row = 0; row < rows; ++row) {
        const uint8_t* upper = pixels + row * 2 * static_cast<size_t>(width) * 4;
        const uint8_t* lower = upper + static_cast<size_t>(width) * 4;
        for (size_t column = 0; column < columns; ++column) {
            uint32_t four[4];
            std::memcpy(four, upper + column * 8, 8);
            std::memcpy(four + 2, lower + column * 8, 8);
            // Each channel has 16 bits to add up in. Four times 255 and the 2 for rounding make
            // 1022, so nothing spills into the neighbour. Values 10, 11, 11 and 11 give 45, and a
            // quarter of that is 11.
            uint32_t even = 0x00020002, odd = 0x00020002;  // two channels each, side by side
            for (const uint32_t pixel : four) {
                even += pixel & 0x00FF00FF;
                odd += pixel >> 8 & 0x00FF00FF;
            }
            // The shift pushes the lowest bits of the upper channel into the space above the lower
            // one; the mask removes them.
            half[row * columns + column] = (even >> 2 & 0x00FF00FF) | (odd >> 2 & 0x00FF00FF) << 8;
        }
    }
    return half;
}

// OpenGL ignores the name 0, so sheets without a frame or stencil can come here too.
void Free(const Sheet::Names& names) {
    glDeleteFramebuffers(1, &names.frame);
    glDeleteRenderbuffers(1, &names.stencil);
    glDeleteTextures(1, &names.texture);
}

}  // namespace

Sheet::Sheet(Picture picture) : Sheet(picture.width, picture.height, nullptr) {
    if (!picture) return;
    // The pointer shares ownership of the whole Picture but points at its pixels, so they stay
    // alive without being copied. The address is taken after the move, from the Picture that is
    // kept.
    const auto kept = std::make_shared<Picture>(std::move(picture));
    waiting = {kept, kept->pixels.data()};
}

Sheet::Sheet(int width, int height, std::shared_ptr<uint8_t[]> pixels)
    : width(width), height(height), kind(Kind::Colors), waiting(std::move(pixels)) {}

// The array is made with zeros, which is what makes the sheet clear. BytesPerPixel reads `kind`,
// so that field must stay declared before `waiting`.
Sheet::Sheet(int width, int height, Kind kind)
    : width(width),
      height(height),
      kind(kind),
      waiting(std::make_shared<uint8_t[]>(static_cast<size_t>(width) * height * BytesPerPixel())) {}

Sheet::~Sheet() {
    if (!names.texture || !Screen::IsOpen()) return;
    if (OnMainThread()) {
        Free(names);
    } else {
        std::scoped_lock guard(TheDropped().lock);
        TheDropped().names.push_back(names);
    }
}

// Must run where the graphics context is current. The list is cleared under the same lock, else
// names would be deleted twice, perhaps after OpenGL gave them to a new texture.
void Sheet::FreeDropped() {
    std::scoped_lock guard(TheDropped().lock);
    for (const Names& each : TheDropped().names) Free(each);
    TheDropped().names.clear();
}

// Counts atomically, so sheets made on several threads at once get different numbers. The first is
// 1.
uint64_t Sheet::NewVersion() {
    static std::atomic<uint64_t> last;
    return ++last;
}

void Sheet::Send() {
    if (!waiting || !Screen::IsOpen()) return;
    const bool coverage = kind == Kind::Coverage;
    if (!names.texture) glGenTextures(1, &names.texture);
    glBindTexture(GL_TEXTURE_2D, names.texture);
    // Rows lie close together. With the usual alignment of 4, a Coverage sheet 5 pixels wide would
    // be read as if its rows were 8 bytes apart.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glPixelStorei(GL_UNPACK_ROW_LENGTH, 0);
    // In small windows fine lines would break up. No less than half the size, for neighbours in an atlas would mix.
    const bool hasHalf = kind == Kind::Colors && Screen::Width() < smallWidth && width > 1 && height > 1;
    // Its levels are told beforehand, else drivers make room for all of them, and once more for those that come.
    glTexStorage2D(GL_TEXTURE_2D, hasHalf ? 2 : 1, coverage ? GL_R8 : GL_RGBA8, width, height);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, width, height, coverage ? GL_RED : GL_RGBA, GL_UNSIGNED_BYTE,
                    waiting.get());
    if (hasHalf)
        glTexSubImage2D(GL_TEXTURE_2D, 1, 0, 0, width / 2, height / 2, GL_RGBA, GL_UNSIGNED_BYTE,
                        Halve(waiting.get(), width, height).get());
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, hasHalf ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    // The one channel is read as all four, so a glyph's pixel comes out as white already
    // multiplied by its cover.
    if (coverage)
        for (const GLenum channel : {GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A})
            glTexParameteri(GL_TEXTURE_2D, channel, GL_RED);
    if (kind == Kind::Target) {
        glGenRenderbuffers(1, &names.stencil);
        glBindRenderbuffer(GL_RENDERBUFFER, names.stencil);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, width, height);
        glGenFramebuffers(1, &names.frame);
        glBindFramebuffer(GL_FRAMEBUFFER, names.frame);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, names.texture, 0);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, names.stencil);
    }
    // Frees the memory and marks the sheet as sent. A second Send then returns at once, which it
    // must, as the storage of a texture can't be laid out twice.
    waiting = nullptr;
}

void Sheet::Write(int x, int y, int partWidth, int partHeight, const uint8_t* pixels, int rowBytes) {
    assert(kind == Kind::Coverage);
    // Cuts the part to the sheet. With x = -3 and a width of 10, columns 0 to 6 are written and
    // the source is moved on by 3 bytes. A part wholly outside returns before the version changes.
    const int left = std::max(x, 0), top = std::max(y, 0);
    const int right = std::min(x + partWidth, width), bottom = std::min(y + partHeight, height);
    if (left >= right || top >= bottom) return;
    pixels += (top - y) * rowBytes + left - x;
    version = NewVersion();

    if (!names.texture) {
        for (int row = top; row < bottom; ++row, pixels += rowBytes)
            std::memcpy(&waiting[static_cast<size_t>(row) * width + left], pixels, static_cast<size_t>(right - left));
        return;
    }
    glBindTexture(GL_TEXTURE_2D, names.texture);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    // The row length is counted in pixels, which equals bytes here because Coverage has one byte a
    // pixel. It is set back to 0 so that later uploads don't take over this spacing.
    glPixelStorei(GL_UNPACK_ROW_LENGTH, rowBytes);
    glTexSubImage2D(GL_TEXTURE_2D, 0, left, top, right - left, bottom - top, GL_RED, GL_UNSIGNED_BYTE, pixels);
    glPixelStorei(GL_UNPACK_ROW_LENGTH, 0);
}

Picture Sheet::Read() {
    Send();
    if (!names.texture || kind == Kind::Coverage) return {};
    // Only a Target has a frame of its own. Other colours borrow one for the reading, deleted
    // again below.
    GLuint reading = names.frame;
    if (!reading) {
        glGenFramebuffers(1, &reading);
        glBindFramebuffer(GL_FRAMEBUFFER, reading);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, names.texture, 0);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, reading);
    Picture picture(width, height);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
    if (!names.frame) glDeleteFramebuffers(1, &reading);
    return picture;
}

}  // namespace engine
