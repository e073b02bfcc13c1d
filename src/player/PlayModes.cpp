/*
 * Lists the values of both enums for their builders; a value added in the header must be added
 * here too.
 */
#include "player/PlayModes.h"

namespace player {

void Describe(EnumBuilder<GAME_PLAY_MODE>& e) {
    using enum GAME_PLAY_MODE;
    e.Values<NORMAL, CHALLENGE_BEGINNER, CHALLENGE_SKILLED, CHALLENGE_MASTER, ONLINE, TRIALTHEMES, DAILY_QUEST,
             WEEKLY_CHALLENGE, SONG_CHALLENGE, GIVE_AWAY_REWARDS>();
}

void Describe(EnumBuilder<GameDifficulty>& e) {
    using enum GameDifficulty;
    e.Values<Easy, Normal, Hard>();
}

}  // namespace player
