/*
 * Works out from atlases.json which pictures are baked and with which settings. ReadPlan finds the
 * SVG files of each listed folder and names them by their path; AddSprites lays the fitting rules
 * over the defaults, in the order of the file. Rules that fitted and names already taken are
 * remembered across all groups, so that an idle rule or a doubled name ends in a Fault.
 */
#include "Plan.h"

#include <algorithm>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <set>

#include "Drawing.h"

namespace pictures {
namespace {

using Json = nlohmann::ordered_json;

// "0.5" for both directions, or "[0.5, 1]".
std::array<double, 2> Pair(const Json& value) {
    if (value.is_number()) return {value.get<double>(), value.get<double>()};
    return value.get<std::array<double, 2>>();
}

// Sets only what the entry names, so rules applied in turn add up and the later one wins.
// AddSprites deals with "also".
void Apply(const Json& entry, Rule& rule) {
    for (const auto& [key, value] : entry.items()) {
        if (key == "scale")
            rule.scale = Pair(value);
        else if (key == "counts")
            rule.counts = Pair(value);
        else if (key == "pivot")
            rule.pivot = Pair(value);
        else if (key == "border")
            rule.border = value.get<std::array<double, 4>>();
        else if (key == "fills")
            rule.fills = value.get<bool>();
        else if (key == "grain")
            rule.grain = value.get<bool>();
        else if (key == "color")
            rule.color = value.get<std::string>();
        else if (key != "also")
            throw Fault("\"" + key + "\" is no entry of a rule");
    }
}

// The slash keeps a rule to whole folder names: "ui" covers "ui/button" but not "uikit/button".
bool Covers(const std::string& key, const std::string& name) {
    return name == key || (name.size() > key.size() && name.starts_with(key) && name[key.size()] == '/');
}

// The plain picture, then those that rules add under names of their own.
void AddSprites(const std::string& name, const std::string& source, const Json& rules, std::set<std::string>& used,
                std::vector<Sprite>& sprites) {
    Sprite plain{name, source, {}};
    Json also = Json::object();
    for (const auto& [key, entry] : rules.items()) {
        if (!Covers(key, name)) continue;
        used.insert(key);
        Apply(entry, plain.rule);
        // A later "also" replaces an earlier one; the two aren't merged.
        if (entry.contains("also")) also = entry["also"];
    }
    sprites.push_back(plain);
    // Copied after all rules are applied, so each variant starts from the finished settings.
    // "ui/button" with the ending "-down" becomes "ui/button-down", from the same source.
    for (const auto& [ending, entry] : also.items()) {
        Sprite other = plain;
        other.name += ending;
        Apply(entry, other.rule);
        sprites.push_back(other);
    }
}

std::vector<std::string> Sources(const std::string& folder) {
    if (!std::filesystem::is_directory(folder)) throw Fault("there is no folder " + folder);
    std::vector<std::string> found;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.path().extension() == ".svg") found.push_back(entry.path().generic_string());
    // Directories are walked in no specified order; sorting keeps the plan the same.
    std::sort(found.begin(), found.end());
    return found;
}

}  // namespace

std::vector<Group> ReadPlan(const std::string& art) {
    const std::string file = art + "/atlases.json";
    try {
        const Json plan = Json::parse(ReadFile(file), nullptr, true, true);
        const Json& rules = plan.at("rules");
        std::set<std::string> used, names;
        std::vector<Group> groups;
        // The 5 stands for the slash and ".svg": with art "data/art", the 22 characters of
        // "data/art/ui/button.svg" leave 22 - 8 - 5 = 9, "ui/button".
        const auto add = [&](const std::string& name, bool atlas, const std::vector<std::string>& folders) {
            Group group{name, atlas, {}};
            for (const std::string& folder : folders)
                for (const std::string& source : Sources(art + "/" + folder))
                    AddSprites(source.substr(art.size() + 1, source.size() - art.size() - 5), source, rules, used,
                               group.sprites);
            for (const Sprite& sprite : group.sprites)
                if (!names.insert(sprite.name).second) throw Fault("two pictures are called \"" + sprite.name + "\"");
            groups.push_back(std::move(group));
        };
        for (const auto& [name, folders] : plan.at("atlases").items()) add(name, true, folders);
        for (const std::string folder : plan.at("pictures")) add(folder, false, {folder});
        // This has to wait until all groups are added. Names made by "also" don't count as a fit.
        for (const auto& [key, entry] : rules.items())
            if (!used.contains(key)) throw Fault("the rule for \"" + key + "\" fits no picture");
        return groups;
    } catch (const std::exception& e) {
        const std::string what = e.what();
        throw Fault(what.starts_with(file) ? what : file + ": " + what);
    }
}

}  // namespace pictures
