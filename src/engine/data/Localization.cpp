/*
 * Keeps a table of texts by key and answers from the column of the current language, falling back
 * to the first column. Load fills the table and picks the column by the language stored in
 * Settings; Select changes the column and stores the choice there. Both then raise OnChanged,
 * after the new state is in place, so listeners can ask for texts at once.
 */
#include "engine/data/Localization.h"

#include "engine/base/Static.h"
#include "engine/base/Text.h"
#include "engine/data/Settings.h"
#include "engine/data/TableReader.h"

namespace engine {
namespace {

constexpr std::string_view LanguageKey = "Language";

struct Texts {
    std::vector<std::string> languages;
    std::unordered_map<std::string, std::vector<std::string>> rows;  // a text for each language, or fewer

    // Gives languages.size() for an unknown language, which callers have to check before they use
    // it as a column.
    std::size_t ColumnOf(std::string_view language) const {
        return std::size_t(std::ranges::find(languages, language) - languages.begin());
    }
};

Static<Texts> texts;
Static<std::size_t> current;  // column

// Empty where neither the current language nor the first one has a text.
std::string_view Find(std::string_view key) {
    const auto found = texts->rows.find(std::string(key));
    if (found == texts->rows.end()) return {};
    const auto& row = found->second;
    // A row may be shorter than the list of languages, and an empty cell counts as a missing text.
    if (current < row.size() && !row[current].empty()) return row[current];
    return row.empty() ? std::string_view() : row[0];
}

}  // namespace

std::string Localization::Get(std::string_view key, std::string_view otherwise) {
    const auto text = Find(key);
    return std::string(text.empty() ? otherwise : text);
}

bool Localization::Has(std::string_view key) { return !Find(key).empty(); }

const std::vector<std::string>& Localization::Languages() { return texts->languages; }

std::string Localization::Language() { return current < texts->languages.size() ? texts->languages[current] : ""; }

void Localization::Select(std::string_view language) {
    if (const auto column = texts->ColumnOf(language); column < texts->languages.size()) {
        current = column;
        // Stored only for a language that has a column, so an unknown one does not displace the
        // earlier choice.
        Settings::SetText(LanguageKey, language);
    }
    OnChanged.Raise();
}

bool Localization::Load(std::string_view table) {
    TableReader reader(table, ',', TableReader::Quotes::Meant);
    if (!reader.Next() || reader.Cells().size() < 2) return false;
    Texts loaded;
    for (const auto& language : reader.Cells().subspan(1)) loaded.languages.emplace_back(Trim(language));
    while (reader.Next()) {
        auto& row = loaded.rows[reader.Cells()[0]];
        // When a key comes twice, the later row replaces the earlier one instead of being appended
        // to it.
        row.clear();
        for (const auto& cell : reader.Cells().subspan(1)) row.push_back(Replace(cell, "\\n", "\n"));
    }

    texts = std::move(loaded);
    // Columns may differ between tables, so the column is looked up anew by name.
    current = texts->ColumnOf(Settings::GetText(LanguageKey));
    if (current == texts->languages.size()) current = 0;
    OnChanged.Raise();
    return true;
}

}  // namespace engine
