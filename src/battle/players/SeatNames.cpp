#include "battle/players/SeatNames.h"

#include <algorithm>

namespace battle {

std::string InTwoLines(std::string name) {
    const bool isPlain = std::ranges::all_of(name, [](char letter) { return letter > ' ' && letter < 127; });
    if (constexpr std::size_t InOne = 10; !isPlain || name.size() <= InOne) return name;
    const auto afterSign = name.find('#') + 1;
    return name.insert(afterSign > 0 ? afterSign : name.size() / 2, "\u200B");
}

}  // namespace battle
