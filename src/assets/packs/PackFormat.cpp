/*
 * Defines how packs, their manifest and the catalogue look as bytes, for reading and for writing.
 * PublishPacks checks each source, zips it, hashes the ZIP, and only then scrambles and compresses
 * it; a reader has to undo this in reverse before the hash fits. The manifest and the catalogue
 * are written after all packs, from what the loop has collected. On reading, AssetBundleManifest
 * brings names to small letters, so its lookups need only do the same with their argument.
 */
#include "assets/packs/PackFormat.h"

#include "engine/base/Text.h"
#include "engine/data/Cryptography.h"
#include "engine/data/Lzma.h"

namespace assets {

using namespace engine;

namespace {

constexpr size_t packHashDigits = 32, longestManifest = 4u << 20, longestDownload = 64u << 20;
constexpr const char* manifestFile = "assetbundlemanifest.json";

Json TextList(const std::vector<std::string>& texts) {
    return Json::List(std::vector<Json>(texts.begin(), texts.end()));
}

std::string Scrambled(std::string bytes, std::string_view key) {
    Scramble(bytes, key);
    return bytes;
}

void CheckPackSource(const PackSource& source, const std::vector<PackSource>& all) {
    const auto require = [&](bool holds, const std::string& otherwise) {
        if (!holds) throw std::invalid_argument("pack \"" + source.name + "\": " + otherwise);
    };
    const auto isObject = [&](const std::string& name) { return std::ranges::count(source.objects, name) > 0; };
    // Capitals are refused because the manifest looks names up in small letters, where two that
    // differ only in case would become one. "android" would likewise collide with the manifest,
    // which is served as "Android".
    const bool isPlain = source.name.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789_-/") == std::string::npos;
    require(isPlain && !source.name.empty() && source.name != "android", "a name has small letters, digits, _ - and /");
    require(std::ranges::count(all, source.name, &PackSource::name) == 1, "there are two of this name");
    for (const auto& needed : source.needs)
        require(std::ranges::count(all, needed, &PackSource::name) > 0,
                "it needs \"" + needed + "\", which is no pack");
    for (const auto& [address, object] : source.addresses)
        require(isObject(object), "\"" + address + "\" leads to none of its objects");
    for (const auto& [label, objects] : source.labels)
        require(std::ranges::all_of(objects, isObject), "\"" + label + "\" names what is none of its objects");
}

}  // namespace

std::string PackHash(std::string_view pack) { return ToHex(Sha256(pack)).substr(0, packHashDigits); }

bool IsPackHash(std::string_view text) {
    // Capital digits are refused too: hashes are compared as text, and PackHash is expected to
    // give small ones.
    return text.size() == packHashDigits && text.find_first_not_of("0123456789abcdef") == text.npos;
}

void Scramble(std::string& bytes, std::string_view key) {
    // XOR with the same key twice gives the old bytes back. With the key "spring", a ZIP's first
    // bytes "PK" become "#;" and only six bytes change in all. Slashes count as '-', so
    // "party/autumn" and "party-autumn" scramble alike.
    for (size_t i = 0; i < std::min({bytes.size(), key.size(), size_t(1024)}); ++i)
        bytes[i] ^= key[i] == '/' || key[i] == '\\' ? '-' : key[i];
}

// ---- the manifest

std::optional<AssetBundleManifest> AssetBundleManifest::FromJson(const Json& packs) {
    if (!packs.IsObject()) return std::nullopt;
    AssetBundleManifest manifest;
    for (const auto& [name, facts] : packs.Members()) {
        Entry entry{facts["hash"].Text(), {}};
        // One bad hash refuses the whole manifest, not just its own entry.
        if (!IsPackHash(entry.hash)) return std::nullopt;  // it will be the name of a file
        for (const auto& needed : facts["needs"].Items()) entry.needs.push_back(Lower(needed.TextView()));
        manifest.packs[Lower(name)] = std::move(entry);
    }
    return manifest;
}

std::optional<AssetBundleManifest> AssetBundleManifest::FromPack(std::string_view pack) {
    const auto files = ReadZip(pack, longestManifest);
    if (!files) return std::nullopt;
    const auto file = std::ranges::find(*files, manifestFile, &ZipEntry::name);
    const auto json = file == files->end() ? std::nullopt : ReadJson(file->bytes);
    return json ? FromJson(*json) : std::nullopt;
}

std::vector<std::string> AssetBundleManifest::GetAllAssetBundles() const {
    std::vector<std::string> names;
    for (const auto& [name, entry] : packs) names.push_back(name);
    return names;
}

std::string AssetBundleManifest::GetAssetBundleHash(std::string_view name) const {
    const auto entry = packs.find(Lower(name));
    // The zeros are as many as a hash has digits, so they pass IsPackHash; a caller cannot tell a
    // missing pack by the form of the answer.
    return entry == packs.end() ? std::string(packHashDigits, '0') : entry->second.hash;
}

std::vector<std::string> AssetBundleManifest::GetAllDependencies(std::string_view name) const {
    std::vector<std::string> found{Lower(name)};
    std::set<std::string> seen{found[0], ""};
    // The list grows while it is walked, hence an index, which stays valid when push_back moves
    // the elements. If top0 needs between, and between and base need each other, it grows from
    // top0 to between to base and stops, as between has been seen. The empty name counts as seen
    // from the start and is thus left out. A needed pack that the manifest lacks is still listed,
    // but leads no further.
    for (size_t next = 0; next < found.size(); ++next) {
        const auto entry = packs.find(found[next]);
        if (entry == packs.end()) continue;
        for (const auto& needed : entry->second.needs)
            if (seen.insert(needed).second) found.push_back(needed);
    }
    found.erase(found.begin());
    return found;
}

// ---- writing

std::map<std::string, std::string> PublishPacks(const std::vector<PackSource>& sources) {
    const std::string server = "standin/bundles/", platform = "Android";
    std::map<std::string, std::string> files;
    const auto serve = [&](const std::string& name, const std::string& scrambled) {
        const auto& served = files[server + "unc/" + platform + "/" + name + ".z"] = PackLzma(scrambled);
        if (served.size() > longestDownload)
            throw std::invalid_argument("pack \"" + name + "\" is a download of over 64 MB");
    };

    auto packs = Json::Object(), addresses = Json::Object(), labels = Json::Object();
    for (const auto& source : sources) {
        CheckPackSource(source, sources);
        auto content = source.files;
        content.push_back({"pack.json", Json::Object({{"objects", TextList(source.objects)}}).Write()});
        // The hash is taken from the plain ZIP, before scrambling, because that is what
        // AssetBundle::Open compares. The declarations run from left to right, so each can use the
        // one before.
        const auto pack = WriteZip(std::move(content)), hash = PackHash(pack), scrambled = Scrambled(pack, source.name);
        if (pack.empty() || pack.size() > longestLzma)
            throw std::invalid_argument("pack \"" + source.name + "\" has a file twice, or more than 200 MB");
        serve(source.name, scrambled);
        // The shipped file is named after the hash but scrambled with the pack's name, so reading
        // it takes both from the manifest.
        if (source.shipped) files["ab/" + hash] = scrambled;

        packs.Set(source.name, Json::Object({{"hash", hash}, {"needs", TextList(source.needs)}}));
        const auto place = [&](const std::string& object) {
            return Json::Object({{"pack", source.name}, {"object", object}});
        };
        for (const auto& [address, object] : source.addresses) {
            // An address leads to one object, so it must be unique among all packs. A label may
            // occur in several, and its list then gathers the objects of them all.
            if (addresses.Has(address)) throw std::invalid_argument("two packs have the address \"" + address + "\"");
            addresses.Set(address, place(object));
        }
        for (const auto& [label, objects] : source.labels)
            for (const auto& object : objects) labels.Edit(label).Add(place(object));
    }

    // The key is "Android" with its capital: scrambling minds letter case, though the lookup of
    // pack names does not.
    const auto manifest = Scrambled(WriteZip({{manifestFile, packs.Write()}}), platform);
    files["ab/" + platform] = manifest;
    serve(platform, manifest);
    files["aa/catalog.json"] = files[server + "aa/catalog.json"] =
        Json::Object({{"packs", packs}, {"addresses", addresses}, {"labels", labels}}).WriteIndented();
    return files;
}

}  // namespace assets
