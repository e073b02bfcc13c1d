/*
 * Finds, reads and caches assets by type and path, and reads settings from JSON. Load looks in the
 * cache, picks a reader from a linked list that fills while the program loads, and passes the
 * result to Keep, which stores it. LoadAsync takes the same way but lets a worker do the reading
 * where the reader allows it. Trim, ReloadSettings and Clear take entries out again.
 */
#include "engine/scene/Assets.h"

#include "engine/data/Files.h"
#include "engine/data/Record.h"
#include "engine/scene/TreeReader.h"
#include "engine/task/Worker.h"

namespace engine {

namespace {

// Constant initialization sets this before constructors of static readers run, so they can
// register from other source files in whatever order these are initialized.
constinit AssetReader* lastReader = nullptr;

// The type is the one asked for, not the one found: a path loaded once as a base and once as a
// derived type has two entries.
struct Key {
    const Type* type;
    std::string path;
    bool operator==(const Key&) const = default;
};
struct KeyHash {
    std::size_t operator()(const Key& key) const {
        return std::hash<std::string>()(key.path) ^ reinterpret_cast<std::size_t>(key.type);
    }
};
using Cache = std::unordered_map<Key, Asset<AssetObject>, KeyHash>;

Cache& Cached() {
    static Cache cache;
    return cache;
}

Key KeyOf(const Type& type, std::string path) {
    // Through unsigned char, because std::tolower is undefined for negative values, which bytes
    // beyond ASCII can be.
    for (char& letter : path) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    return {&type, std::move(path)};
}

}  // namespace

// Puts itself at the head of the list and never takes itself out, so a reader must live as long as
// assets are loaded. The type stays a function, called first on lookup and not during static
// initialization.
AssetReader::AssetReader(const Type& (*type)(), Read read, Where where)
    : type(type), read(read), where(where), next(lastReader) {
    lastReader = this;
}

// The one for the type itself or for the nearest of its bases.
const AssetReader* Assets::ReaderOf(const Type& type) {
    for (const auto* asked = &type; asked; asked = asked->Base())
        for (const auto* reader = lastReader; reader; reader = reader->next)
            if (&reader->type() == asked) return reader;
    Log::Error("nobody reads assets of type " + std::string(type.Name()));
    return nullptr;
}

Asset<AssetObject> Assets::Keep(const Type& type, const std::string& path, Asset<AssetObject> asset) {
    // A missing asset is not remembered, so the next Load looks for it again.
    if (!asset) return nullptr;
    if (asset->Name().empty()) asset->SetName(path);
    auto& place = Cached()[KeyOf(type, path)];
    if (!place) place = std::move(asset);  // two loads of the same asset may have overtaken each other
    return place;
}

Asset<AssetObject> Assets::Load(const Type& type, const std::string& path) {
    if (path.empty()) return nullptr;
    const auto key = KeyOf(type, path);
    // An entry whose asset was destroyed reads as empty and is loaded anew.
    if (const auto known = Cached().find(key); known != Cached().end() && known->second) return known->second;
    const auto* reader = ReaderOf(type);
    if (!reader) return nullptr;

    static std::vector<Key> beingRead;  // each asks for the next
    // If a needs b and b needs a, the inner Load of a answers empty; b is finished without it,
    // then a.
    if (std::ranges::count(beingRead, key) > 0) {
        Log::Error(path + " leads back to itself: it stays out there");
        return nullptr;
    }
    // The destructor takes the key off even when the reader throws; otherwise that path would
    // count as a circle from then on.
    struct Reading {
        explicit Reading(const Key& key) { beingRead.push_back(key); }
        ~Reading() { beingRead.pop_back(); }
    } reading(key);
    return Keep(type, path, reader->read(path));
}

// Type and path come as pointer and value, because a reference parameter could dangle once the
// coroutine is suspended.
Task<Asset<AssetObject>> Assets::LoadAsync(const Type* type, std::string path) {
    const auto known = Cached().find(KeyOf(*type, path));
    const auto* reader = ReaderOf(*type);
    if ((known != Cached().end() && known->second) || !reader || reader->where == AssetReader::MainThread)
        co_return Load(*type, path);
    auto asset = co_await OnWorker([reader, path] { return reader->read(path); });
    co_return Keep(*type, path, std::move(asset));
}

// Asking loads the asset and leaves it in the cache.
bool Assets::Has(const Type& type, const std::string& path) { return static_cast<bool>(Load(type, path)); }

// Freeing one asset may let go of others: a template of its pictures.
Task<> Assets::Trim() {
    std::size_t before = 0;
    // Repeats until a pass frees nothing: with 10 entries, where one holds another, it may go to
    // 9, then 8, then once more at 8. Templates and settings stay even when just the cache holds
    // them.
    do {
        before = Cached().size();
        std::erase_if(Cached(), [](const auto& entry) {
            return !entry.second || (entry.second.IsLast() && !entry.second.template As<Template>() &&
                                     !entry.second.template As<SettingsAsset>());
        });
    } while (Cached().size() < before);
    co_return;
}

void Assets::ReloadSettings() {
    for (auto entry = Cached().begin(); entry != Cached().end();) {
        const auto settings = entry->second.As<SettingsAsset>();
        if (settings) Guarded([&] { settings->OnDisable(); });
        entry = settings || entry->second.As<Template>() ? Cached().erase(entry) : std::next(entry);
    }
}

void Assets::Clear() {
    // The cache is emptied before the loop, so an OnDisable that loads something fills a new one
    // and does not disturb the iteration.
    for (auto& [key, asset] : std::exchange(Cached(), {}))
        if (const auto settings = asset.As<SettingsAsset>()) Guarded([&] { settings->OnDisable(); });
}

// --- settings

void AssetObject::Describe(TypeBuilder<AssetObject>&) {}
void SettingsAsset::Describe(TypeBuilder<SettingsAsset>& t) { t.Base<AssetObject>(); }

namespace {

class AssetLinks : public Links {
    bool Read(const ValueType& type, void* value, const Json& json) override {
        return json.IsText() && ReadAssetLink(type, value, json.Text());
    }
};

Asset<AssetObject> ReadSettings(const std::string& path) {
    std::string file;
    for (const auto& place : {"settings/" + path, path})
        if (file = Files::Packaged(place, {".json"}); !file.empty()) break;
    if (file.empty()) return nullptr;
    auto json = ReadTreeFile(file);
    if (!json) return nullptr;
    const auto* type = Type::Find((*json)["is"].Text());
    // The file decides the kind. If it differs from the one asked for, the typed Load answers
    // empty.
    auto* made = type && type->Is(typeid(SettingsAsset)) ? dynamic_cast<SettingsAsset*>(type->make(nullptr)) : nullptr;
    if (!made) {
        Log::Error(file + ": \"is\" names no kind of settings");
        return nullptr;
    }
    Asset<AssetObject> asset(made);
    // Taken out because unknown fields are reported and "is" belongs to no field.
    json->Remove("is");
    AssetLinks links;
    ReadRules rules;
    rules.reportUnknown = true;
    rules.source = file;
    rules.links = &links;
    ReadFields(*json, *type, made, rules);
    // Comes after the fields are filled, so OnEnable sees the values from the file.
    Guarded([&] { made->OnEnable(); });
    return asset;
}

// Serves the derived kinds too, since ReaderOf climbs from the type asked for to its bases.
const AssetReader settings(&TypeOf<SettingsAsset>, &ReadSettings);

}  // namespace

}  // namespace engine
