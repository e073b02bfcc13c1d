// bots PROFILES FOLDER: writes the twenty boards of the bots, the same at every run. The higher a bot's level, the
// better it does, give or take a few places. "minScore" is its value on a board; "maxScore" is what it has in all time.
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <random>
#include <sstream>

#include "engine/data/Json.h"

using engine::Json;

namespace {

struct Metric {
    std::string name;
    int least, daily, weekly, allTime;  // of the last bot, and of the first ones
};

// Daily stars leave no gap, or a player's first rank-up might never come.
const Metric metrics[] = {{"star_crown", 1, 45, 75, 78},
                          {"crown_star", 0, 36, 60, 69},
                          {"score_star", 420, 54'000, 90'000, 126'000},
                          {"unique_song_star", 1, 15, 24, 26},
                          {"user_level", 0, 0, 0, 0}};

// By name, spread evenly from `least` to `most`.
std::map<std::string, int> Values(const Json& bots, unsigned seed, int least, int most) {
    std::minstd_rand chance(seed);
    std::vector<std::pair<int, std::string>> order;
    for (const auto& bot : bots.Items())
        order.emplace_back(bot["level"].Int() * 10 + chance() % 45, bot["name"].Text());
    std::ranges::sort(order);
    std::map<std::string, int> values;
    for (int place = 0, last = std::max(int(order.size()) - 1, 1); const auto& [strength, name] : order)
        values[name] = least + (most - least) * place++ / last;
    return values;
}

bool WriteBoards(const Json& bots, const Metric& metric, unsigned seed, const std::filesystem::path& folder) {
    const auto daily = Values(bots, seed, metric.least, metric.daily);
    const auto weekly = Values(bots, seed + 100, metric.least, metric.weekly);
    const auto allTime = Values(bots, seed + 200, metric.least, metric.allTime);
    std::map<std::string, Json> boards;
    for (const auto& bot : bots.Items()) {
        const auto name = bot["name"].Text();
        const int day = metric.name == "user_level" ? bot["level"].Int() : daily.at(name);
        const int week = std::max(day, weekly.at(name)), ever = std::max(week, allTime.at(name));
        for (const auto& [scope, value] : {std::pair{"daily_", day}, {"weekly_", week}})
            for (const std::string region : {"global", "us"})
                if (region == "global" || region == bot["countryCode"].Text())
                    boards[scope + region].Edit("bots").Add(
                        Json::Object({{"name", name}, {"minScore", value}, {"maxScore", ever}}));
    }
    return std::ranges::all_of(boards, [&](const auto& board) {
        std::ofstream file(folder / (board.first + "_" + metric.name + ".json"));
        return bool(file << board.second.Write() << std::endl);
    });
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 3) return std::cerr << "usage: bots PROFILES FOLDER\n", 2;
    std::stringstream text;
    text << std::ifstream(arguments[1]).rdbuf();
    std::string problem = "no list of bots";
    const auto bots = engine::ReadJson(text.str(), &problem);
    if (!bots || !bots->IsList()) return std::cerr << arguments[1] << ": " << problem << "\n", 1;
    std::filesystem::create_directories(arguments[2]);
    for (unsigned seed = 1; const auto& metric : metrics)
        if (!WriteBoards(*bots, metric, seed++, arguments[2]))
            return std::cerr << "cannot write to " << arguments[2] << "\n", 1;
}
