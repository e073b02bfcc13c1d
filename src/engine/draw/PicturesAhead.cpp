/*
 * Gathers what a scene names on a worker, then loads and sends the pictures from a coroutine, one
 * step a frame. Named walks the scene file and the templates it leads to, and sorts what it finds
 * into atlas sprites and single files. ReadPicturesAhead sends the sheets of the atlases first,
 * then the single files, and holds on to all of them until it ends.
 */
#include "engine/draw/PicturesAhead.h"

#include "engine/data/Files.h"
#include "engine/draw/AtlasFiles.h"
#include "engine/scene/Assets.h"
#include "engine/scene/TreeReader.h"
#include "engine/task/Worker.h"

namespace engine {

namespace {

// What the files of a scene name. Their texts do not tell what they are, so each is looked up as one thing after the
// other.
class Named {
public:
    explicit Named(const std::string& scene) { Follow(SceneFile(scene)); }

    std::vector<Asset<Sprite>> ofAtlases;  // one of each sheet
    std::vector<std::string> files;

private:
    void Follow(const std::string& file) {
        // Templates may name each other or themselves; a file seen before is not entered again,
        // which ends the recursion.
        if (file.empty() || !seen.insert(file).second) return;
        if (const auto json = ReadTreeFile(file)) Look(*json);
    }
    void Look(const Json& json) {
        if (json.IsText()) return Look(json.ToText());
        for (const Json& item : json.Items()) Look(item);
        for (const auto& [name, value] : json.Members()) Look(value);
    }
    void Look(const std::string& text) {
        if (text.empty() || text.starts_with('@') || !seen.insert(text).second) return;
        if (const auto sprite = AtlasFiles::Find(text)) {
            // Sending acts on whole sheets, so one sprite stands for all the others on the same
            // one.
            if (sheets.insert(sprite->GetTexture()->OnSheet().Get()).second) ofAtlases.push_back(sprite);
        } else if (!Files::Packaged(text, {".png", ".jpg", ".jpeg"}).empty()) {
            files.push_back(text);
        } else {
            Follow(TemplateFile(text));
        }
    }

    std::set<std::string> seen;
    std::set<const Sheet*> sheets;
};

}  // namespace

Task<> ReadPicturesAhead(std::string scene) {
    const auto named = co_await OnWorker([scene] { return Named(scene); });
    std::vector<Task<Asset<Sprite>>> loads;
    // Starts all loads before the first is awaited, so they can overlap; below they are taken in
    // this order, whichever is done first.
    for (const auto& file : named.files) loads.push_back(Assets::LoadAsync<Sprite>(file));
    std::vector<Asset<Sprite>> held;
    const auto send = [&](const Asset<Sprite>& sprite) {
        // A load that gave nothing is passed over and the rest go on.
        if (!sprite) return;
        sprite->GetTexture()->OnSheet()->Send();
        held.push_back(sprite);
    };
    for (const auto& sprite : named.ofAtlases) {
        send(sprite);
        co_await NextFrame();
    }
    for (const auto& load : loads) {
        send(co_await load);
        co_await NextFrame();
    }
    co_await RealSeconds(5);
}

}  // namespace engine
