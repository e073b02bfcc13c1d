// The made-up players that every service mixes among the real ones: those of text/bot_profiles.json, which the game's
// own daily and weekly boards show too.
#pragma once
#include <string>
#include <vector>

namespace standin {

struct Bot {
    std::string id;  // "bot_" and the name
    std::string name, avatarId, countryCode;
    int level = 0;
};

const std::vector<Bot>& Bots();
const Bot* FindBot(const std::string& id);  // null for anybody else

}  // namespace standin
