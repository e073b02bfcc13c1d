/*
 * Maps a challenge's mode or name to a pointer to the member that holds its score, so that getters
 * and setters share one choice, and reads a saved record back from the settings.
 */
#include "rankings/challenges/ChallengeBestScore.h"

#include "engine/data/Record.h"
#include "engine/data/Settings.h"

namespace rankings {

void ChallengeBestScore::Describe(TypeBuilder<ChallengeBestScore>& t) {
    t.Fields<&ChallengeBestScore::beginner, &ChallengeBestScore::skilled, &ChallengeBestScore::master>();
}

std::optional<ChallengeBestScore> ChallengeBestScore::Saved(const char* key) {
    return ReadRecord<ChallengeBestScore>(Settings::GetText(key));
}

ChallengeBestScore::Field ChallengeBestScore::FieldOf(player::GAME_PLAY_MODE mode) {
    using enum player::GAME_PLAY_MODE;
    // Goes through the name, which leaves one mapping to maintain: CHALLENGE_SKILLED becomes
    // "skilled" and so the member skilled.
    return FieldOf(mode == CHALLENGE_BEGINNER ? "beginner" : mode == CHALLENGE_SKILLED ? "skilled" : "master");
}

ChallengeBestScore::Field ChallengeBestScore::FieldOf(std::string_view name) {
    using C = ChallengeBestScore;
    return name == "beginner" ? &C::beginner : name == "skilled" ? &C::skilled : &C::master;
}

}  // namespace rankings
