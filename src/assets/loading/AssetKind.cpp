/*
 * Loads what is packaged with the game according to the kind asked for: classes of assets through
 * the engine, text and bytes by reading the file on a worker. Finding nothing, or something of
 * another class, gives empty data instead of an exception.
 */
#include "assets/loading/AssetKind.h"

#include "assets/packs/AssetBundle.h"
#include "engine/data/Files.h"
#include "engine/task/Worker.h"

namespace assets {

namespace {

Task<LoadedData> LoadPackagedAs(const AssetKind* kind, std::string path) {
    // Bundles are not looked for among the packaged assets.
    if (kind->Is<AssetBundle>()) co_return LoadedData();
    if (kind->type) {
        LoadedData data{.object = co_await Assets::LoadAsync(kind->type, path)};
        co_return kind->Fits(data) ? data : LoadedData();
    }
    const auto file = Files::Packaged(path);
    if (file.empty()) co_return LoadedData();
    co_return co_await OnWorker([file] {
        auto content = Files::Read(file);
        // A failed read gives a null pointer, but an empty file a pointer to an empty string,
        // which still counts as found.
        return LoadedData{.bytes = content ? std::make_shared<std::string>(std::move(content.bytes)) : nullptr};
    });
}

}  // namespace

std::string LoadedData::ToString() const {
    if (bytes) return Format("{0} bytes", bytes->size());
    return object ? object->Name() : "";
}

const AssetKind& AssetKind::Bytes() {
    static const AssetKind kind{"string"};
    return kind;
}

Task<LoadedData> AssetKind::LoadPackaged(std::string path) const { return LoadPackagedAs(this, std::move(path)); }

// Without a slash rfind gives npos, and npos + 1 wraps to 0, so the whole path is returned.
std::string_view ShortName(std::string_view path) { return path.substr(path.rfind('/') + 1); }

}  // namespace assets
