/*
 * Adds up and resets the results of the song being played, and derives the accuracy and the
 * closing praise from them. The score is kept apart from the named counts: AddScore sets it, while
 * Count on the score's key fills only the map and listScore.
 */
#include "gameplay/core/Counter.h"

namespace gameplay {

int Counter::Count(const std::string& key, int value) {
    if (key == KeyScore) listScore->push_back(value);
    return (*countData)[key] += value;
}

int Counter::GetQuantity(const std::string& key) {
    if (key == KeyScore) return score;
    // Looking up with find leaves no zero entry behind, as operator[] would.
    const auto found = countData->find(key);
    return found == countData->end() ? 0 : found->second;
}

void Counter::Remove(const std::string& key) {
    countData->erase(key);
    if (key == KeyScore) listScore->clear();
}

void Counter::AddScore(int value) { score = value; }

void Counter::Clear() {
    countData->clear();
    listScore->clear();
    for (auto* count : {&touches, &perfect, &great, &good, &bad, &tile_hit, &perfect_streak, &current_perfect_streak,
                        &continue_count, &cache_ads_continue, &coin_collected, &diamond_collected, &score, &star})
        *count = 0;
    time_played = 0.0f;
    user_not_play_endless = false;
}

float Counter::Accuracy() {
    const int taps = perfect + great + good + bad;
    const int worth = 5 * perfect + 3 * great + 2 * good + bad;
    // 8 perfect, 1 great and 1 bad press give 44 of 50 points, so 88.
    return taps > 0 ? 100.0f * static_cast<float>(worth) / static_cast<float>(5 * taps) : 0;
}

int Counter::GetTextStateWhenFinishSong() {
    // The upper bound is not drawn: 6 to 9 here, 2 to 5 below.
    if (continue_count > 0 || star < 3) return Random::Int(6, 10);
    if (good == 0 && bad == 0) {
        // The streak after a loss may well be the longest.
        if (perfect_streak == current_perfect_streak && GetQuantity(KeyLoss) == 0) return 10;
        if (great == 0) return 1;
    }
    return Random::Int(2, 6);
}

}  // namespace gameplay
