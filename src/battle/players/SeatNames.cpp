/*
 * Puts a zero-width space into a long name without blanks, so that a label may break it there.
 */
#include "battle/players/SeatNames.h"

#include <algorithm>
#include <cctype>

namespace battle {

namespace {

constexpr std::size_t Line = 10;  // letters that fit

// "User#" "123", "Moonlight_" "Walker", "Lake" "Lover"
bool IsSeam(char before, char after) { return !std::isalnum(before) || (std::islower(before) && std::isupper(after)); }

}  // namespace

std::string InTwoLines(std::string name) {
    const bool isPlain = std::ranges::all_of(name, [](char letter) { return letter > ' ' && letter < 127; });
    if (!isPlain || name.size() <= Line) return name;
    std::size_t place = name.size() / 2;
    // Both parts must fit, and the last seam wins: with 15 letters, end runs from 5 to 10. Above
    // 20 letters nothing is tried and the middle stands.
    for (std::size_t end = name.size() - std::min(name.size() - 1, Line); end <= Line && end < name.size(); ++end)
        if (IsSeam(name[end - 1], name[end])) place = end;
    return name.insert(place, "\u200B");
}

}  // namespace battle
