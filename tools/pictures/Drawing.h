// One SVG source. Reading it checks what the renderer would pass over without a word: a gradient,
// filter or symbol that isn't there. Faults are thrown as Fault, with file and line.
// Each thread may work on drawings of its own.
#pragma once
#include <cstdint>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

namespace pictures {

struct Fault : std::runtime_error {
    using std::runtime_error::runtime_error;
};

struct Pixels {
    int width = 0, height = 0;
    std::vector<uint8_t> rgba;  // colours multiplied by alpha; top row first

    const uint8_t* At(int x, int y) const { return &rgba[(static_cast<size_t>(y) * width + x) * 4]; }
    uint8_t* At(int x, int y) { return &rgba[(static_cast<size_t>(y) * width + x) * 4]; }
};

class Drawing {
public:
    // `file` stands in messages.
    Drawing(std::string file, const std::string& text);
    ~Drawing();

    double Width() const { return width; }
    double Height() const { return height; }

    // The whole drawing in that many texels; `color` is what "currentColor" means in it.
    Pixels Bake(int texelsWide, int texelsHigh, const std::string& color);

private:
    struct Source;
    std::unique_ptr<Source> source;
    std::string file;
    double width = 0, height = 0;
};

std::string ReadFile(const std::string& path);
// Under a temporary name first, so that a reader never meets half a file.
void WriteFile(const std::string& path, const void* data, size_t size);
// Colours are plain in the file.
void WritePng(const std::string& path, const Pixels& pixels);

}  // namespace pictures
