// The names of the weekly challenge's bots; their scores are drawn by the game.
#include "standin/Bots.h"
#include "standin/Service.h"

namespace standin {

class WeeklyChallengeBots : public Service {
    void Routes(Router& r) override {
        r.Get("/spinoff/weekly-challenge-leaderboard.csv", [](const Call&) {
            std::string csv = "Id,Name,Avatar,CountryCode,Level\r\n";
            for (const auto& bot : Bots())
                csv += Format("{0},{1},{2},{3},{4}\r\n", bot.id, bot.name, bot.avatarId, bot.countryCode, bot.level);
            return Answer::Text(std::move(csv));
        });
    }
};
REGISTER_SERVICE("media", WeeklyChallengeBots);

}  // namespace standin
