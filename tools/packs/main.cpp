// packs SOURCES OUT: makes a pack of each folder in SOURCES, see data/packs/README.md. Says nothing when all is well.
#include <cmath>
#include <cstdio>

#include "assets/packs/PackFormat.h"
#include "engine/data/Files.h"
#include "engine/draw/Picture.h"
#include "pictures/Drawing.h"

namespace {

using engine::Files;
using engine::Json;

std::vector<std::string> Texts(const Json& list) {
    std::vector<std::string> texts;
    for (const auto& item : list.Items()) texts.push_back(item.Text());
    return texts;
}

std::string Bake(const std::string& file, double scale) {
    pictures::Drawing drawing(file, pictures::ReadFile(file));
    // Sizes are rounded to whole texels, but never to none: 10.4 at scale 0.5 gives 5, and 0.3 at
    // scale 1 gives 1 instead of 0.
    const auto texels = [&](double size) { return std::max(1, int(std::lround(size * scale))); };
    auto pixels = drawing.Bake(texels(drawing.Width()), texels(drawing.Height()), "#FFFFFF");
    engine::Picture picture(pixels.width, pixels.height);
    picture.pixels = std::move(pixels.rgba);
    return engine::WritePng(picture);
}

// Whether one of the files is found under this name, in the places where the engine looks for assets.
bool Holds(const assets::PackSource& source, const std::string& object) {
    // The file "icons/star.png" answers to its full name, to "icons/star" and to "star". Only the
    // first folder is cut off; without a slash, find gives npos, and npos + 1 is 0, which leaves
    // the whole name.
    return std::ranges::any_of(source.files, [&](const engine::ZipEntry& file) {
        const auto name = file.name.substr(0, file.name.rfind('.'));
        return file.name == object || name == object || name.substr(name.find('/') + 1) == object;
    });
}

// Builds one pack's source from its pack.json and the files around it. Any problem is thrown with
// the folder's name, which ends the whole run.
assets::PackSource ReadSource(const std::string& folder) {
    std::string problem;
    const auto facts = engine::ReadJson(pictures::ReadFile(folder + "/pack.json"), &problem);
    if (!facts) throw std::invalid_argument(folder + "/pack.json: " + problem);

    assets::PackSource source{.name = (*facts)["name"].Text(),
                              .objects = Texts((*facts)["objects"]),
                              .needs = Texts((*facts)["needs"]),
                              .shipped = (*facts)["shipped"].Bool()};
    for (const auto& [address, object] : (*facts)["addresses"].Members()) source.addresses[address] = object.Text();
    for (const auto& [label, objects] : (*facts)["labels"].Members()) source.labels[label] = Texts(objects);

    for (const auto& name : Files::List(folder, true)) {
        const auto file = folder + "/" + name;
        if (name.starts_with("art/") && name.ends_with(".svg")) {
            // The 8 stands for "art/" and ".svg": "art/star.svg" has 12 characters, which leaves
            // the 4 of "star". The drawing goes in as "star.png", at scale 1 unless pack.json
            // names another.
            const auto picture = name.substr(4, name.size() - 8);
            source.files.push_back({picture + ".png", Bake(file, (*facts)["scales"][picture].Number(1))});
        } else if (name != "pack.json") {
            source.files.push_back({name, pictures::ReadFile(file)});
        }
    }
    // A listed object without a file is caught here, before anything is published.
    for (const auto& object : source.objects)
        if (!Holds(source, object)) throw std::invalid_argument(folder + ": no file is the object \"" + object + "\"");
    return source;
}

// All sources are read and packed before the first deletion, so a mistake in one of them leaves
// the earlier output as it was.
void Publish(const std::string& from, const std::string& out) {
    std::vector<assets::PackSource> sources;
    for (const auto& folder : Files::Folders(from)) sources.push_back(ReadSource(from + "/" + folder));
    const auto files = assets::PublishPacks(sources);
    // Clearing these folders removes the files of packs that are no longer in the sources.
    // Anything else in OUT stays, unless a new file has the same name.
    for (const char* own : {"/ab", "/aa", "/standin/bundles"}) Files::Delete(out + own);
    for (const auto& [name, bytes] : files)
        if (const auto written = Files::Write(out + "/" + name, bytes); !written)
            throw std::runtime_error(written.message);
}

}  // namespace

int main(int argc, char** argv) {
    if (argc != 3) {
        std::fprintf(stderr, "usage: packs SOURCES OUT\n");
        return 2;
    }
    // ReadSource and Publish report problems by throwing, and here each becomes one message and
    // exit code 1. Wrong usage gives 2.
    try {
        Publish(argv[1], argv[2]);
        return 0;
    } catch (const std::exception& e) {
        std::fprintf(stderr, "%s\n", e.what());
        return 1;
    }
}
