/*
 * Turns the bytes of a pack into files that the engine can find by name, and loads objects from
 * them. Open checks and unpacks, Mount registers the files, and both public loaders go through
 * Load, which mounts first. A pack is unpacked into a folder named after its hash, so packs of
 * different content do not write over each other.
 */
#include "assets/packs/AssetBundle.h"

#include "assets/packs/PackFormat.h"
#include "engine/data/Files.h"
#include "engine/data/Lzma.h"
#include "engine/data/PackagedRoots.h"
#include "engine/task/TaskGroups.h"

namespace assets {

namespace {

// The folder of this run's packs. What an earlier run has unpacked goes before the first one is.
std::string UnpackedFolder() {
    static std::mutex lock;
    static std::string emptied;
    const std::lock_guard guard(lock);
    auto folder = Files::Temporary("packs");
    // The exchange gives back the previous path, empty at the first call, so the folder is deleted
    // then and later only if its path has changed. The lock is held meanwhile, or another thread
    // could unpack into a folder that is about to go.
    if (std::exchange(emptied, folder) != folder) Files::Delete(folder);
    return folder;
}

bool IsPictureFile(std::string_view name) { return name.ends_with(".png") || name.ends_with(".jpg"); }

}  // namespace

void AssetBundle::Describe(TypeBuilder<AssetBundle>& t) { t.Base<AssetObject>(); }

Asset<AssetBundle> AssetBundle::Open(std::string_view bytes, std::string_view expectedHash) {
    const auto hash = PackHash(bytes);
    if (!expectedHash.empty() && hash != expectedHash) return nullptr;
    const auto content = ReadZip(bytes, longestLzma);
    if (!content) return nullptr;

    Asset<AssetBundle> pack(new AssetBundle);
    pack->SetName(hash);
    pack->folder = UnpackedFolder() + "/" + hash;
    std::optional<Json> facts;
    // Checks all names before the loop below writes the first file, so one name that leads outside
    // refuses the pack with nothing unpacked.
    for (const auto& entry : *content) {
        const auto& name = entry.name;
        if (Files::Inside(pack->folder, name) != pack->folder + "/" + name) return nullptr;
        if (name == "pack.json") facts = ReadJson(entry.bytes);
    }
    if (!facts) return nullptr;
    for (const auto& object : (*facts)["objects"].Items()) pack->objects.push_back(object.Text());

    for (const auto& entry : *content) {
        const auto& name = entry.name;
        if (name == "pack.json") continue;
        if (const auto written = Files::Write(pack->folder + "/" + name, entry.bytes); !written)
            return Log::Warning("A pack cannot be unpacked: " + written.message), nullptr;
        pack->files.push_back(name);
    }
    return pack;
}

void AssetBundle::Mount() {
    if (!std::exchange(isMounted, true)) AddPackagedRoot(folder, files);
}

Task<LoadedData> AssetBundle::Load(const AssetKind* kind, std::string object) {
    Mount();
    // Templates and settings are read within a frame, with all their pictures: so workers decode those first.
    std::vector<Task<Asset<Sprite>>> pictures;
    if (kind->type && !kind->Is<Sprite>() && !kind->Is<Texture>())
        for (const auto& file : files)
            if (IsPictureFile(file)) pictures.push_back(Assets::LoadAsync<Sprite>(file.substr(0, file.rfind('.'))));
    // The sprites are held in this coroutine until the object is loaded, so what the workers
    // decoded is still in use when the load asks for it.
    const auto decoded = co_await WhenAll(std::move(pictures));
    co_return co_await kind->LoadPackaged(object);
}

Task<LoadedData> AssetBundle::LoadAsset(const AssetKind* kind, std::string name) {
    for (const auto& object : objects) {
        if (!EqualIgnoringCase(object, name) && !EqualIgnoringCase(ShortName(object), name)) continue;
        // A match that gives nothing of this kind does not end the search, since a later object
        // can have the same last part.
        if (auto data = co_await Load(kind, object)) co_return data;
    }
    co_return LoadedData();
}

Task<std::vector<std::pair<std::string, LoadedData>>> AssetBundle::LoadAllAssets(const AssetKind* kind) {
    std::vector<Task<LoadedData>> loads;
    for (const auto& object : objects) loads.push_back(Load(kind, object));
    const auto loaded = co_await WhenAll(std::move(loads));
    std::vector<std::pair<std::string, LoadedData>> found;
    for (size_t i = 0; i < loaded.size(); ++i)
        if (loaded[i]) found.emplace_back(objects[i], loaded[i]);
    co_return found;
}

}  // namespace assets
