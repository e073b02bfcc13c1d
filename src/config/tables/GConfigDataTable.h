// A table of the game's configuration: songs, packs, shops, levels. It reads tab-separated text into records, keeps
// them in the order of the file and finds them by the fields that it was told to index:
//
//     class ConfigSongPack : public GConfigDataTable<ConfigSongPackItem> { ... };
//     packs.RebuildIndexField<&ConfigSongPackItem::id>();
//     auto pack = packs.FindRecordByIndex<&ConfigSongPackItem::id>(17);
//
// Indexes know the records of their last rebuild; tables make them anew in OnDataLoaded. Main thread only.
#pragma once
#include <stdexcept>

#include "config/Room.h"
#include "engine/base/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Table.h"

namespace config {

namespace detail {
template <class Row, class Value>
Value ValueOf(Value Row::*);
}
// What the field of a record holds.
template <auto Field>
using KeyOf = decltype(detail::ValueOf(Field));

template <class T>
class GConfigDataTable {
public:
    using Row = Shared<T>;
    using Rows = std::vector<Row>;

    explicit GConfigDataTable(std::string name) : name(std::move(name)) {}
    virtual ~GConfigDataTable() = default;

    const std::string& GetName() const { return name; }
    bool IsLoaded() const { return isLoaded; }
    bool IsEmpty() const { return records.empty(); }
    int Count() const { return int(records.size()); }
    auto begin() const { return records.begin(); }
    auto end() const { return records.end(); }

    // What lies between the two counts as one load, however many texts it has.
    void BeginLoadAppend() { isAppendLoading = true; }
    void EndLoadAppend() {
        if (std::exchange(isAppendLoading, false)) FinishLoad();
    }

    // Takes the place of what was loaded before. Bad text throws std::invalid_argument and adds nothing.
    void LoadFromString(std::string_view text) {
        if (text.empty()) throw std::invalid_argument("Content is null or empty");
        Rows read;
        std::string problem;
        if (!ReadTable(text, read, &problem)) throw std::invalid_argument(problem);
        if (!isAppendLoading && isLoaded) Clear();
        records.insert(records.end(), read.begin(), read.end());
        if (!isAppendLoading) FinishLoad();
    }
    void LoadFromAssetPath(std::string_view path) {
        if (path.empty()) throw std::invalid_argument("Asset path is null or empty");
        const auto asset = Files::Packaged(path);
        if (asset.empty()) throw std::invalid_argument("Asset data is invalid");
        LoadFromString(Files::Read(asset).bytes);
    }

    // Adds to what is there, or logs what is wrong with the text, and the text.
    bool AppendConfigFromData(std::string_view text) {
        const auto problem = Append(text);
        if (problem)
            Log::Error(Unreadable + std::string(FullTypeName<T>()) + " " + *problem + "\n" + std::string(text));
        return !problem;
    }
    // The same without a word in the log: answers what is wrong, or "".
    std::string AppendConfigFromDataForCheck(std::string_view text) {
        const auto problem = Append(text);
        return problem ? Unreadable + *problem + "\n" : "";
    }

    virtual void Clear() {
        records.clear();
        indices.clear();
        isLoaded = false;
    }

    template <auto Field>
    void RebuildIndexField() {
        if (records.empty()) return;
        auto index = std::make_shared<Index<Field>>();
        for (const auto& row : records) {
            auto& entry = (*index)[(*row).*Field];
            if (entry.first)
                entry.others.push_back(row);
            else
                entry.first = row;
        }
        indices[NameOf<Field>()] = index;
    }
    template <auto... Fields>
    void RebuildIndexFields() {
        if (records.empty()) return;
        indices.clear();
        (RebuildIndexField<Fields>(), ...);
    }
    template <auto Field>
    bool IsFieldIndexed() const {
        return indices.contains(NameOf<Field>());
    }
    // The first with that key, or none.
    template <auto Field>
    Row FindRecordByIndex(const KeyOf<Field>& key) const {
        const auto* entry = EntryOf<Field>(key);
        return entry ? entry->first : Row();
    }
    // All with that key, in the order of the file.
    template <auto Field>
    Rows FindRecordsByIndex(const KeyOf<Field>& key) const {
        const auto* entry = EntryOf<Field>(key);
        if (!entry) return {};
        Rows rows = {entry->first};
        rows.insert(rows.end(), entry->others.begin(), entry->others.end());
        return rows;
    }
    // The record itself stays, and so do its other indexes.
    template <auto Field>
    void DeleteRecordByIndex(const KeyOf<Field>& key) {
        if (auto* index = IndexOf<Field>()) index->erase(key);
    }

    Rows records;

protected:
    virtual void OnDataLoaded() {}

private:
    static constexpr const char* Unreadable = "Fail To Parse configSongData:";

    // Most keys belong to a single record and need no list.
    struct Entry {
        Row first;
        Rows others;
    };
    template <auto Field>
    using Index = std::unordered_map<KeyOf<Field>, Entry>;

    // A load that fails stays open: the next one adds to what is there.
    std::optional<std::string> Append(std::string_view text) {
        BeginLoadAppend();
        try {
            LoadFromString(text);
        } catch (const std::exception& failure) {
            return failure.what();
        }
        EndLoadAppend();
        return {};
    }

    template <auto Field>
    static std::string_view NameOf() {
        return ConstantNames<Field>()[0];
    }
    template <auto Field>
    Index<Field>* IndexOf() const {
        const auto index = indices.find(NameOf<Field>());
        if (index != indices.end()) return static_cast<Index<Field>*>(index->second.get());
        Log::Error("Index not found 1: " + std::string(NameOf<Field>()));
        return nullptr;
    }
    template <auto Field>
    const Entry* EntryOf(const KeyOf<Field>& key) const {
        const auto* index = IndexOf<Field>();
        if (!index) return nullptr;
        const auto found = index->find(key);
        return found == index->end() ? nullptr : &found->second;
    }
    void FinishLoad() {
        isLoaded = true;
        OnDataLoaded();
    }

    std::string name;
    bool isLoaded = false;
    bool isAppendLoading = false;
    std::unordered_map<std::string_view, std::shared_ptr<void>> indices;  // by field
};

}  // namespace config
