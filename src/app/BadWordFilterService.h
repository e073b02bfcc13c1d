// What players write to each other is shown without the words on this list, which is empty until somebody fills it.
#pragma once
#include "app/Room.h"
#include "engine/base/Static.h"

namespace app {

class BadWordFilterService {
public:
    using Words = std::vector<std::string>;

    static const Words& GetBadWords(std::string_view input);
    static bool IsContainsBadWords(std::string_view input) { return !GetBadWords(input).empty(); }
    // Each listed word becomes as many stars as it has characters.
    static std::string CensorBadWords(std::string_view input, const Words& badWords);

    static inline Static<Words> badWords;
};

}  // namespace app
