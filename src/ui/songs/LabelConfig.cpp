/*
 * Looks up the colour and string count of a label in the settings table, with a default look where
 * the table or the label is missing.
 */
#include "ui/songs/LabelConfig.h"

#include "engine/base/Text.h"

namespace songcards {

REGISTER_TYPE(LabelConfig);

void LabelConfig::Describe(TypeBuilder<LabelConfig>& t) {
    t.Base<SettingsAsset>();
    t.Fields<&LabelConfig::looks, &LabelConfig::otherwise>();
}

const LabelConfig::Look& LabelConfig::Find(std::string_view label) {
    static const Look plain;
    const auto config = Api();
    if (!config) return plain;
    // Only the argument is lowered, so a row is found by a lower-case label.
    const auto found = std::ranges::find(config->looks, Lower(label), &Look::label);
    return found == config->looks.end() ? config->otherwise : *found;
}

Color LabelConfig::GetLabelColor(std::string_view label) { return Find(label).color; }
int LabelConfig::GetStrings(std::string_view label) { return Find(label).strings; }

}  // namespace songcards
