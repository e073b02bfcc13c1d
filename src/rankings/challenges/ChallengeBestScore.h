// The best scores of the three fixed challenges, the player's or the world's, as the server last told them. They are
// kept among the settings, so that cards and the start of a challenge can show them offline.
#pragma once
#include "player/PlayModes.h"
#include "rankings/Room.h"

namespace rankings {

struct ChallengeBestScore {
    int beginner = 0, skilled = 0, master = 0;

    // By GameConst::LOCAL_CHALLENGE_MYSCORE or LOCAL_CHALLENGE_WORLDSCORE; none while nothing is known.
    static std::optional<ChallengeBestScore> Saved(const char* key);

    // Whatever is not one of the first two is the master's.
    int GetBestScoreByType(player::GAME_PLAY_MODE mode) const { return this->*FieldOf(mode); }
    void SetScoreByType(player::GAME_PLAY_MODE mode, int score) { this->*FieldOf(mode) = score; }
    bool IsNewBestScore(player::GAME_PLAY_MODE mode, int score) const { return GetBestScoreByType(mode) < score; }
    int GetScoreByName(std::string_view name) const { return this->*FieldOf(name); }
    void SetScoreByName(std::string_view name, int score) { this->*FieldOf(name) = score; }

    static void Describe(TypeBuilder<ChallengeBestScore>& t);

private:
    using Field = int ChallengeBestScore::*;
    static Field FieldOf(player::GAME_PLAY_MODE mode);
    static Field FieldOf(std::string_view name);
};

using ChallengeWorldBestScore = ChallengeBestScore;

}  // namespace rankings
