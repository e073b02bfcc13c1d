// Everything that the game loads from its files by name: pictures, clips, templates, settings.
//
//     Asset<Sprite> cover = Assets::Load<Sprite>("covers/moon");
//     Asset<GameInfo> info = Assets::Load<GameInfo>("GameInfo");
//
// Paths have no extension and ignore letter case; a path that names a file completely is tried first. "Not
// there" is an ordinary answer: an empty reference, and no line in the log. Each asset exists once and is
// shared; what nobody holds is freed by Trim(). How a kind is read is told by its own folder, with an AssetReader.
#pragma once
#include "engine/scene/Asset.h"
#include "engine/task/Task.h"

namespace engine {

// Settings that a file in data/settings fills and code may change in memory: { "is": "GameInfo", ... }.
class SettingsAsset : public AssetObject {
public:
    // When loaded, and when the program ends or a test reloads it.
    virtual void OnEnable() {}
    virtual void OnDisable() {}
    static void Describe(TypeBuilder<SettingsAsset>& t);
};

// How one kind of asset comes out of its file. Registered while the program loads:
//     static const AssetReader clips(&TypeOf<Clip>, &ReadClip, AssetReader::AnyThread);
class AssetReader {
public:
    enum Where { MainThread, AnyThread };
    using Read = Asset<AssetObject> (*)(const std::string& path);  // empty when there is no such file
    AssetReader(const Type& (*type)(), Read read, Where where = MainThread);

private:
    friend class Assets;
    const Type& (*type)();
    Read read;
    Where where;
    AssetReader* next;
};

class Assets {
public:
    template <class T>
    static Asset<T> Load(const std::string& path) {
        return Load(TypeOf<T>(), path).template As<T>();
    }
    static Asset<AssetObject> Load(const Type& type, const std::string& path);

    // Read beside the running game where the kind allows it; the answer is the same.
    template <class T>
    static Task<Asset<T>> LoadAsync(std::string path) {
        co_return (co_await LoadAsync(&TypeOf<T>(), std::move(path))).template As<T>();
    }
    static Task<Asset<AssetObject>> LoadAsync(const Type* type, std::string path);

    static bool Has(const Type& type, const std::string& path);

    // Frees what only the cache still holds; resumes when that is done.
    static Task<void> Trim();

    // For tests: settings that were changed in memory are read again.
    static void ReloadSettings();
    static void Clear();

private:
    static const AssetReader* ReaderOf(const Type& type);
    static Asset<AssetObject> Keep(const Type& type, const std::string& path, Asset<AssetObject> asset);
};

}  // namespace engine
