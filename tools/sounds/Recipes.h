// Sound effects out of recipe lines, see data/sounds/effects.txt. Faults are thrown as
// std::runtime_error, with file and line.
#pragma once
#include <string>
#include <vector>

#include "Recording.h"

namespace sounds {

struct Effect {
    std::string name;
    Recording recording;
};

std::vector<Effect> Cook(const std::string& file, const std::string& text);

}  // namespace sounds
