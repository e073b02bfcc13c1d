/*
 * Bakes groups of drawings, and skips a group whose mark still fits. BakeAll starts a mark from
 * the program and the plan; BakeGroup adds the names and sources of the group's sprites and
 * compares the outcome with the stored mark. If they differ, or the result is missing, Bake runs
 * for the sprites on several threads, and the pictures go to one atlas or to single PNG files. The
 * new mark is stored last.
 */
#include "Bakery.h"

#include <atomic>
#include <cmath>
#include <filesystem>
#include <functional>
#include <map>
#include <mutex>
#include <thread>

#include "Atlas.h"
#include "Grain.h"

namespace pictures {
namespace {

// FNV-1a
uint64_t Mix(uint64_t mark, const std::string& text) {
    for (const char c : text) mark = (mark ^ static_cast<uint8_t>(c)) * 0x100000001b3;
    // The length keeps texts apart: "ab" then "c" would otherwise give the same mark as "a" then
    // "bc".
    return (mark ^ text.size()) * 0x100000001b3;
}

void CheckEdges(const Baked& picture) {
    if (picture.sprite.rule.fills) return;
    const Pixels& pixels = picture.pixels;
    const auto check = [&](int x, int y, const char* side) {
        // Alpha up to 8 of 255 passes, so a faint trace at the edge is no fault.
        if (pixels.At(x, y)[3] > 8)
            throw Fault(
                picture.sprite.source + ": \"" + picture.sprite.name + "\" reaches its " + side +
                " edge, and would get stairs there: keep a texel clear, or let a rule say that it fills its frame");
    };
    for (int x = 0; x < pixels.width; ++x) check(x, 0, "upper"), check(x, pixels.height - 1, "lower");
    for (int y = 0; y < pixels.height; ++y) check(0, y, "left"), check(pixels.width - 1, y, "right");
}

Baked Bake(const Sprite& sprite, const std::string& text) {
    Drawing drawing(sprite.source, text);
    // 10 pixels at scale 0.5 give 5 texels; at 0.04 they round to 0, which is raised to 1.
    const auto texels = [](double size, double scale) {
        return std::max(1, static_cast<int>(std::lround(size * scale)));
    };
    Baked baked{sprite, drawing.Width(), drawing.Height(), {}};
    baked.pixels = drawing.Bake(texels(drawing.Width(), sprite.rule.scale[0]),
                                texels(drawing.Height(), sprite.rule.scale[1]), sprite.rule.color);
    if (sprite.rule.grain) AddGrain(baked.pixels);
    CheckEdges(baked);
    return baked;
}

// On all cores; the faults of all pictures are told together.
void ForEach(size_t count, const std::function<void(size_t)>& work) {
    std::atomic<size_t> next = 0;
    std::mutex lock;
    std::string faults;
    const auto run = [&] {
        for (size_t i; (i = next++) < count;) {
            // An exception that left a thread would end the program, so its message is kept for
            // the caller instead.
            try {
                work(i);
            } catch (const std::exception& e) {
                const std::lock_guard held(lock);
                // Sprites of one source can fail with the same message, which is told once.
                if (faults.find(e.what()) == faults.npos)
                    faults += (faults.empty() ? "" : "\n") + std::string(e.what());
            }
        }
    };
    std::vector<std::jthread> threads;
    for (unsigned i = 1; i < std::max(1u, std::thread::hardware_concurrency()); ++i) threads.emplace_back(run);
    run();
    // Destroying a jthread joins it. Before that, others may still add to the faults read below.
    threads.clear();
    if (!faults.empty()) throw Fault(faults);
}

bool BakeGroup(const Group& group, const std::string& out, const std::string& marks, uint64_t mark) {
    std::map<std::string, std::string> texts;
    for (const Sprite& sprite : group.sprites) {
        std::string& text = texts[sprite.source];
        // Sprites may share a source. It is read once, and the text that is marked is also the
        // text that is baked.
        if (text.empty()) text = ReadFile(sprite.source);
        mark = Mix(Mix(mark, sprite.name), text);
    }
    const std::string markFile = marks + "/" + group.name + ".mark", wanted = std::to_string(mark);
    const std::string made = group.atlas ? out + "/atlases/" + group.name + ".json" : out + "/" + group.name;
    if (std::filesystem::exists(made) && std::filesystem::exists(markFile) && ReadFile(markFile) == wanted)
        return false;

    if (!group.atlas) std::filesystem::remove_all(made);  // pictures whose source has gone
    std::vector<Baked> pictures(group.sprites.size());
    ForEach(pictures.size(), [&](size_t i) {
        pictures[i] = Bake(group.sprites[i], texts.at(group.sprites[i].source));
        if (!group.atlas) WritePng(out + "/" + group.sprites[i].name + ".png", pictures[i].pixels);
    });
    if (group.atlas) WriteAtlas(out + "/atlases/" + group.name, pictures);
    // Reached only when nothing has thrown, so a failed bake stores no new mark.
    WriteFile(markFile, wanted.data(), wanted.size());
    return true;
}

}  // namespace

std::vector<std::string> BakeAll(const std::string& art, const std::string& out, const std::string& marks) {
    // Goes into the mark of each group: a rebuilt program or an edited plan bakes them all again.
    const uint64_t start = Mix(Mix(0xcbf29ce484222325, ReadFile("/proc/self/exe")), ReadFile(art + "/atlases.json"));
    std::vector<std::string> baked;
    for (const Group& group : ReadPlan(art))
        if (BakeGroup(group, out, marks, start)) baked.push_back(group.name);
    return baked;
}

}  // namespace pictures
