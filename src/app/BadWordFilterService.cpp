/*
 * Masks listed words wherever they occur, also inside others: "ug" turns "ugly" into "**ly".
 */
#include "app/BadWordFilterService.h"

#include "engine/base/Text.h"

namespace app {

const BadWordFilterService::Words& BadWordFilterService::GetBadWords(std::string_view) { return *badWords; }

std::string BadWordFilterService::CensorBadWords(std::string_view input, const Words& badWords) {
    std::string censored(input);
    // An empty word has no characters to mask.
    for (const auto& word : badWords)
        if (!word.empty()) censored = Replace(censored, word, std::string(CharacterCount(word), '*'));
    return censored;
}

}  // namespace app
