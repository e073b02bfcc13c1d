// videos DRAWING CLIP: bakes an SVG drawing into an animated WebP file that loops, a quarter of its size. What moves in
// it says so by attributes, and goes to and fro once in the length of the clip; the phase is a share of that:
//
//     <g data-sway="X Y PHASE">       so many pixels to either side
//     <g data-glow="LEAST PHASE">     between this opacity and 1
#include <webp/encode.h>
#include <webp/mux.h>

#include <cmath>
#include <cstdio>
#include <functional>
#include <numbers>
#include <sstream>

#include "../pictures/Drawing.h"

namespace {

constexpr int Frames = 60;
constexpr int Milliseconds = 4000;
constexpr double Scale = 0.25;
constexpr float Quality = 92;

// Puts another attribute in the place of each one of this name.
void Replace(std::string& text, const std::string& name, const std::function<std::string(std::istream&)>& other) {
    const std::string opening = name + "=\"";
    for (size_t at; (at = text.find(opening)) != text.npos;) {
        const size_t from = at + opening.size(), end = text.find('"', from);
        if (end == text.npos) throw pictures::Fault(name + " has no end");
        std::istringstream numbers(text.substr(from, end - from));
        text.replace(at, end + 1 - at, other(numbers));
        if (!numbers) throw pictures::Fault(name + " has too few numbers");
    }
}

std::string Pose(std::string text, double share) {
    const auto wave = [share](double phase) { return std::sin(2 * std::numbers::pi * (share + phase)); };
    Replace(text, "data-sway", [&](std::istream& numbers) {
        double x = 0, y = 0, phase = 0;
        numbers >> x >> y >> phase;
        return "transform=\"translate(" + std::to_string(x * wave(phase)) + " " + std::to_string(y * wave(phase)) +
               ")\"";
    });
    Replace(text, "data-glow", [&](std::istream& numbers) {
        double least = 0, phase = 0;
        numbers >> least >> phase;
        return "opacity=\"" + std::to_string(std::lerp(least, 1.0, (1 + wave(phase)) / 2)) + "\"";
    });
    return text;
}

void Check(bool worked) {
    if (!worked) throw pictures::Fault("the clip can't be encoded");
}

// Each picture stands alone, for the differences of such soft ones would be no smaller.
void AddFrame(WebPMux* clip, const pictures::Pixels& pixels, int milliseconds) {
    WebPConfig config;
    WebPPicture picture;
    Check(WebPConfigInit(&config) && WebPPictureInit(&picture));
    config.quality = Quality;
    config.method = 1;
    WebPMemoryWriter written;
    WebPMemoryWriterInit(&written);
    picture.width = pixels.width;
    picture.height = pixels.height;
    picture.writer = WebPMemoryWrite;
    picture.custom_ptr = &written;
    Check(WebPPictureImportRGBX(&picture, pixels.rgba.data(), pixels.width * 4) && WebPEncode(&config, &picture));
    const WebPMuxFrameInfo frame{.bitstream = {written.mem, written.size},
                                 .duration = milliseconds,
                                 .id = WEBP_CHUNK_ANMF,
                                 .blend_method = WEBP_MUX_NO_BLEND};
    Check(WebPMuxPushFrame(clip, &frame, true) == WEBP_MUX_OK);
    WebPPictureFree(&picture);
    WebPMemoryWriterClear(&written);
}

void Bake(const std::string& source, const std::string& out) {
    const std::string text = pictures::ReadFile(source);
    const std::unique_ptr<WebPMux, decltype(&WebPMuxDelete)> clip(WebPMuxNew(), WebPMuxDelete);
    for (int i = 0; i < Frames; ++i) {
        pictures::Drawing drawing(source, Pose(text, static_cast<double>(i) / Frames));
        const auto pixels = drawing.Bake(static_cast<int>(drawing.Width() * Scale),
                                         static_cast<int>(drawing.Height() * Scale), "#FFFFFF");
        AddFrame(clip.get(), pixels, Milliseconds * (i + 1) / Frames - Milliseconds * i / Frames);
    }
    const WebPMuxAnimParams endless{};
    WebPData file;
    Check(WebPMuxSetAnimationParams(clip.get(), &endless) == WEBP_MUX_OK &&
          WebPMuxAssemble(clip.get(), &file) == WEBP_MUX_OK);
    pictures::WriteFile(out, file.bytes, file.size);
    WebPDataClear(&file);
}

}  // namespace

int main(int argc, char** argv) {
    if (argc != 3) {
        std::fprintf(stderr, "usage: videos DRAWING CLIP\n");
        return 2;
    }
    try {
        Bake(argv[1], argv[2]);
        return 0;
    } catch (const std::exception& e) {
        std::fprintf(stderr, "%s: %s\n", argv[1], e.what());
        return 1;
    }
}
