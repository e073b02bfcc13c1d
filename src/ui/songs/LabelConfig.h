// What short labels, such as those of difficulties, look like: "so/LabelConfig".
#pragma once
#include "engine/base/Color.h"
#include "ui/navigation/widgets/pictures/PackagedSheet.h"
#include "ui/songs/Room.h"

namespace songcards {

class LabelConfig : public navigation::PackagedSheet<LabelConfig> {
public:
    // Letter case doesn't matter; a label that the table lacks has the default colour.
    static Color GetLabelColor(std::string_view label);
    // How many of the four strings a difficulty lights; 0 for any other label.
    static int GetStrings(std::string_view label);

    static void Describe(TypeBuilder<LabelConfig>& t);

private:
    struct Look {
        std::string label;
        Color color;
        int strings = 0;
        static void Describe(TypeBuilder<Look>& t) { t.Fields<&Look::label, &Look::color, &Look::strings>(); }
    };
    static const Look& Find(std::string_view label);

    std::vector<Look> looks;
    Look otherwise;
};

}  // namespace songcards
