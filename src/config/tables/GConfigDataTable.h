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
    void LoadFromAssetPath(std::string_view path) { LoadFromString(Files::Read(Files::Packaged(path)).bytes); }

    // Adds to what is there; what is wrong with the text, or "".
    std::string AppendConfigFromDataForCheck(std::string_view text) {
        BeginLoadAppend();
        try {
            LoadFromString(text);
        } catch (const std::exception& failure) {
            return std::string("Fail To Parse configSongData:") + failure.what() + "\n";
        }
        EndLoadAppend();
        return {};
    }
    bool AppendConfigFromData(std::string_view text) {
        const auto problem = AppendConfigFromDataForCheck(text);
        if (!problem.empty()) Log::Error(problem);
        return problem.empty();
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
        for (const auto& row : records) (*index)[(*row).*Field].push_back(row);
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
        const auto rows = FindRecordsByIndex<Field>(key);
        return rows.empty() ? Row() : rows.front();
    }
    template <auto Field>
    Rows FindRecordsByIndex(const KeyOf<Field>& key) const {
        const auto* index = IndexOf<Field>();
        if (!index) return {};
        const auto found = index->find(key);
        return found == index->end() ? Rows() : found->second;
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
    template <auto Field>
    using Index = std::unordered_map<KeyOf<Field>, Rows>;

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
