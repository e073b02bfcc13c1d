// Packs as files, for the game that reads them and the tool that writes them (data/packs/README.md). Any thread.
//
// A pack is a ZIP of files laid out like data/, with "pack.json", which lists its objects. It is known by its hash.
// Shipped and cached packs are scrambled with their name; on the server they are compressed with LZMA on top of that.
// The manifest is a pack with one file that gives each pack's hash and needs; the catalogue says the same in plain
// JSON, and which object an address or a label means.
#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/data/Json.h"
#include "engine/data/Zip.h"

namespace assets {

// The first half of its SHA-256, as 32 hexadecimal digits.
std::string PackHash(std::string_view pack);
bool IsPackHash(std::string_view text);
// Its own inverse. It changes as many bytes as the key has, 1024 at most, and keeps no secret.
void Scramble(std::string& bytes, std::string_view key);

// Which packs there are. Letter case of their names does not matter.
class AssetBundleManifest {
public:
    // Both give none for what is no manifest.
    static std::optional<AssetBundleManifest> FromJson(const engine::Json& packs);
    static std::optional<AssetBundleManifest> FromPack(std::string_view pack);

    std::vector<std::string> GetAllAssetBundles() const;
    std::string GetAssetBundleHash(std::string_view name) const;  // 32 zeros for one that it lacks
    // Direct and indirect ones, without the pack itself.
    std::vector<std::string> GetAllDependencies(std::string_view name) const;

private:
    struct Entry {
        std::string hash;
        std::vector<std::string> needs;
    };
    std::map<std::string, Entry> packs;
};

struct PackSource {
    std::string name;
    std::vector<engine::ZipEntry> files;
    std::vector<std::string> objects, needs;
    std::map<std::string, std::string> addresses;            // to one of its objects
    std::map<std::string, std::vector<std::string>> labels;  // likewise
    bool shipped = false;
};

// All files that these packs become, by their packaged names: those of the stand-in's bundle server, and the game's own
// manifest, catalogue and shipped packs. Throws std::invalid_argument for sources that do not fit together.
std::map<std::string, std::string> PublishPacks(const std::vector<PackSource>& sources);

}  // namespace assets
