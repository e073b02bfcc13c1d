// The texts that players read, by key, in the language that they chose.
//
//     title->SetText(Localization::Get("364"));
//     Localization::OnChanged.Add(this, &SongCard::ShowTexts);
//
// They come from a table with a column for each language, headed by its English name. A text that a language
// lacks is taken from the first column. Main thread only.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Event.h"

namespace engine {

class Localization {
public:
    // The text, else the key itself or what is given instead.
    static std::string Get(std::string_view key) { return Get(key, key); }
    static std::string Get(std::string_view key, std::string_view otherwise);
    static bool Has(std::string_view key);

    // In the order of the columns.
    static const std::vector<std::string>& Languages();
    // The one chosen last, also in an earlier run; at first that of the first column. "" without a table.
    static std::string Language();
    // Always raises OnChanged, but a language without a column changes nothing.
    static void Select(std::string_view language);

    // Replaces all texts by those of a table in CSV form, whose cells may be quoted and hold "\n" for a line break.
    // One without languages is refused, and the old texts stay.
    static bool Load(std::string_view table);

    // After a language was selected or texts were loaded.
    static inline Event<> OnChanged;
};

}  // namespace engine
