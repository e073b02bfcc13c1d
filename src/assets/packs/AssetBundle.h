// An opened pack, from which objects are loaded.
//
// The engine reads assets by path, so opening unpacks the pack into the temporary folder, and its files count as
// packaged from its first use to the end of the game. They stand behind the game's own: a pack replaces none of those.
#pragma once
#include "assets/loading/AssetKind.h"

namespace assets {

class AssetBundle : public AssetObject {
public:
    // Any thread. None for bytes that are no pack, have another hash than a given one, or name a file outside the pack.
    static Asset<AssetBundle> Open(std::string_view bytes, std::string_view expectedHash = {});

    // The paths of what it was made for; the pictures and sounds that those need are in it, too.
    const std::vector<std::string>& Objects() const { return objects; }
    // From now on its files are found by name. Loading an object does so by itself; the packs that it needs go first.
    void Mount();

    // By its path or the last part of that; empty when it has no such object of that kind.
    Task<LoadedData> LoadAsset(const AssetKind* kind, std::string name);
    // Those of that kind, each with its path.
    Task<std::vector<std::pair<std::string, LoadedData>>> LoadAllAssets(const AssetKind* kind);

    static void Describe(TypeBuilder<AssetBundle>& t);

private:
    Task<LoadedData> Load(const AssetKind* kind, std::string object);

    std::string folder;
    std::vector<std::string> files, objects;
    bool isMounted = false;
};

}  // namespace assets
