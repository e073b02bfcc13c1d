// What addresses and labels mean, for AddressablesLoader: packaged assets first, then what the catalogue says about
// packs. The catalogue is the newest that the bundle server has sent to this version of the game, else the packaged
// one. Its packs are cached in a folder of their own.
#pragma once
#include "assets/packs/PackFormat.h"
#include "assets/packs/R2_AssetBundle.h"

namespace assets {

struct ResourceLocation {
    std::string pack;  // "" for what is packaged
    std::string object;
    bool operator==(const ResourceLocation&) const = default;
};

class PackCatalog : public std::enable_shared_from_this<PackCatalog> {
public:
    using Locations = std::vector<ResourceLocation>;

    // Reads the catalogue of this device, once; false when there is none that can be read.
    bool Open();
    // Asks the server for a newer one, for 3 s at most.
    Task<> Update();
    // Deletes cached packs and catalogues that this one does not name.
    Task<> CleanCache();

    // A key is an address or a label. A label is a folder: it holds what lies directly in it.
    static Locations LocatePackaged(const std::string& key);
    Locations LocateInPacks(const std::string& key);

    // The opened pack, once all that it needs are there too; none when one of them cannot be had.
    Task<Asset<AssetBundle>> Fetch(std::string pack);
    float Progress(const std::string& pack) const;

private:
    bool Use(std::string_view text);
    std::shared_ptr<R2_AssetBundle> Request(const std::string& pack);

    bool isOpened = false;
    std::string savedFile;
    Json catalog;
    std::optional<AssetBundleManifest> manifest;
    std::map<std::string, std::shared_ptr<R2_AssetBundle>> bundles;
};

}  // namespace assets
