// What the song that is being played has brought so far. The board, grading and bonuses write it; labels, effects,
// revive and result screens read it. One game counts on through revives and further passes, until Clear().
//
//     ++*Counter::tile_hit;        int score = Counter::score;
#pragma once
#include "engine/base/Static.h"
#include "gameplay/Room.h"

namespace gameplay {

class Counter {
public:
    static constexpr const char* KeyScore = "Score";
    static constexpr const char* KeyHeart = "Heart";
    static constexpr const char* KeyBonus = "Bonus";
    static constexpr const char* KeyStar = "Star";
    static constexpr const char* KeyCrown = "Crown";
    static constexpr const char* KeyLoss = "Loss";

    static inline Static<int> touches{0};  // fingers on the board, counted at each press
    // Graded presses. What the shield absorbed counts as bad.
    static inline Static<int> perfect{0};
    static inline Static<int> great{0};
    static inline Static<int> good{0};
    static inline Static<int> bad{0};
    static inline Static<int> tile_hit{0};
    // Presses in a row that were GREAT or better: the most in this song, and now.
    static inline Static<int> perfect_streak{0};
    static inline Static<int> current_perfect_streak{0};
    static inline Static<float> time_played{0.0f};  // seconds
    static inline Static<int> continue_count{0};
    static inline Static<int> cache_ads_continue{0};  // those paid with a video
    static inline Static<int> coin_collected{0};
    static inline Static<int> diamond_collected{0};
    static inline Static<bool> user_not_play_endless{false};  // the player ended it at the endless prompt

    static inline Static<int> score{0};
    static inline Static<int> star{0};          // 1 to 3 stars, 4 to 6 crowns
    static inline Static<int> bonusTileHit{0};  // boxes, at most 3; Clear() leaves it

    // --- counts by name
    static inline Static<std::map<std::string, int>> countData;
    static inline Static<std::vector<int>> listScore;  // everything that Count added to the score's key

    static int Count(const std::string& key, int value);  // gives the new count
    static int GetQuantity(const std::string& key);       // for KeyScore the score itself
    static void Remove(const std::string& key);
    static void AddScore(int value);  // sets it
    static int GetHideScore() { return score; }

    static void Clear();
    static float Accuracy();  // percent, of the graded presses

    // Which praise the end of the song shows: 10 for a streak that never broke, 1 for nothing but perfect presses,
    // 2 to 5 for three stars, 6 to 9 for less or after a continue.
    static int GetTextStateWhenFinishSong();
};

}  // namespace gameplay
