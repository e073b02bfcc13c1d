/*
 * Reads the packaged bot profiles into one list at the first call and finds bots in it by their
 * id.
 */
#include "standin/Bots.h"

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "standin/Room.h"

namespace standin {

const std::vector<Bot>& Bots() {
    static const auto all = [] {
        const auto profiles = ReadJson(Files::Read(Files::Packaged("bot_profiles", {".json"})).bytes).value_or(Json());
        std::vector<Bot> bots;
        for (const auto& bot : profiles.Items())
            bots.push_back({"bot_" + bot["name"].Text(), bot["name"].Text(), bot["avatarId"].Text(),
                            bot["countryCode"].Text(), bot["level"].Int()});
        return bots;
    }();
    return all;
}

const Bot* FindBot(const std::string& id) {
    const auto found = std::ranges::find(Bots(), id, &Bot::id);
    // The pointer leads into the static list, which is const and never refilled, so callers may
    // keep it while the program runs.
    return found == Bots().end() ? nullptr : &*found;
}

}  // namespace standin
