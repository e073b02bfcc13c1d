// How a song is being played, and what is told when a level was gained.
#pragma once
#include "player/Room.h"

namespace player {

enum class GAME_PLAY_MODE : int {
    NORMAL = 0,
    CHALLENGE_BEGINNER = 1,
    CHALLENGE_SKILLED = 2,
    CHALLENGE_MASTER = 3,
    ONLINE = 4,
    TRIALTHEMES = 5,
    DAILY_QUEST = 6,
    WEEKLY_CHALLENGE = 7,
    SONG_CHALLENGE = 8,
    GIVE_AWAY_REWARDS = 9,
};
void Describe(EnumBuilder<GAME_PLAY_MODE>& e);

// Set for each song, but nothing reads it: the difficulty that counts is the song's own.
enum class GameDifficulty : int { Easy = 0, Normal = 1, Hard = 2 };
void Describe(EnumBuilder<GameDifficulty>& e);

// Comes with the message UserLevelChanged.
struct LevelUpVFXData {
    int OldLevel = 0;
    int NewLevel = 0;
    bool IsInQueue = false;  // waits for the popup that shows it
};

}  // namespace player
