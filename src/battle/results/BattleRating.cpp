/*
 * Turns the order of a match into a rating change: RatingPlace finds the place to rate, and
 * RatingChange weighs the ratings below and above it. A place past the list passes from one to the
 * other and gives 0.
 */
#include "battle/results/BattleRating.h"

#include "config/ConfigManager.h"
#include "config/remote/GameConfigModel.h"
#include "engine/base/Log.h"

namespace battle {

int RatingPlace(const Standings& players, std::string_view ownSid, bool isFinished) {
    const int last = int(players.size()) - 1;
    const auto own = std::ranges::find_if(players, [&](const auto& player) { return player && player->sid == ownSid; });
    if (own == players.end() || (*own)->score <= 0) return last;
    const int place = int(own - players.begin());
    if (isFinished || place == last) return place;
    const auto runs = [](const auto& player) { return player && player->Status() == PLAYER_VIEW_STATUS::RUNNING; };
    // Counts from himself on: at place 1, with his own run over and two running below, 1 + 2 gives
    // 3.
    return place + int(std::count_if(own, players.end(), runs));
}

int RatingChange(const Standings& players, int place) {
    constexpr int Seats = 4;
    constexpr float LeastRating = 100, MostChange = 1e6f;  // ratings come from the server, and may be anything
    const int count = std::min(int(players.size()), Seats);
    if (place < 0 || place >= count) return 0;
    const auto settings = config::ConfigManager::Instance()->configs;
    const bool logs = settings && settings->ENABLE_LOG_ANALYTICS;

    float ratings[Seats]{};
    for (int i = 0; i < Seats; ++i) {
        const int elo = i < count && players[i] ? players[i]->elo : 0;
        ratings[i] = float(std::max(elo, 0));
        if (logs) Log::Error(Format("elo {0}: {1}", i, elo));
    }
    // The floor keeps the divisor above 0 and limits what a low rating can gain: 0 with 200 below
    // counts 200 / 100 * 10 = 20.
    const float own = std::max(ratings[place], LeastRating);
    float change = 0;
    for (int below = place + 1; below < Seats; ++below) change += ratings[below] / own * 10;
    for (int above = place - 1; above >= 0; --above)
        if (ratings[above] >= 1) change -= own / ratings[above] * 10;

    // Rounds the size up, so 10.1 becomes 11 and -10.1 becomes -11. The cap comes before the cast,
    // because an int cannot hold every float.
    const int amount = int(std::ceil(std::min(std::abs(change), MostChange)));
    if (logs) Log::Info(Format("elo_for_add : {0} index me: {1}", amount, place));
    return change > 0 ? amount : -amount;
}

}  // namespace battle
