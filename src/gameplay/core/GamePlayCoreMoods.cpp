// Moods that change with the song, notes to collect, watching another player, and the tutorial's steps.
#include "gameplay/core/GamePlayCore.h"

#include "app/MessageBus.h"

namespace gameplay {

int GamePlayCore::GetNextMoodValue() const {
    if (moodMap.empty()) return 0;
    for (const auto& [time, mood] : moodMap)
        if (time / _currentScale > elapsedTime) return static_cast<int>(mood);
    return static_cast<int>(moodMap.front().y);
}

std::vector<Vector2> GamePlayCore::FindMoodRange(int moodId) const {
    std::vector<Vector2> ranges;
    bool isInside = false;
    for (std::size_t i = 0; i < moodMap.size(); ++i) {
        const auto [from, mood] = moodMap[i];
        const float to = i + 1 < moodMap.size() ? moodMap[i + 1].x : Never;
        if (static_cast<int>(mood) != moodId) {
            isInside = false;
        } else if (std::exchange(isInside, true)) {
            ranges.back().y = to;
        } else {
            ranges.push_back({from, to});
        }
    }
    return ranges;
}

// --- still to come

void GamePlayCore::SetupMoodChangeNotes() {}
void GamePlayCore::CheckPlayMoodChangeAutomatically() {}
float GamePlayCore::CurrengSongAVGdB() const { return songAveragedBs.empty() ? 0 : songAveragedBs.front(); }
float GamePlayCore::GetBGMCurrentAvgdB() const { return 0; }
void GamePlayCore::SetUpCollectNotes() {}

void GamePlayCore::StartSpectatorMode() {}
void GamePlayCore::StartFakeLoading(float, bool) { spectatorReady = false; }
int GamePlayCore::GetLastSpectatorScore() { return 0; }
void GamePlayCore::FakeDieOnline(int) {
    _isAutoPlay = false;
    app::MessageBus::Announce(app::MessageBusType::FakeDieOnline);
}

bool GamePlayCore::IsTutorial2_Step1() const { return false; }
bool GamePlayCore::IsTutorial2_Step2(Note&) const { return false; }
void GamePlayCore::SkipTutorial() {}

Routine GamePlayCore::DelayedAnalytics() { co_return; }
void GamePlayCore::LogEventSongPlayed(bool) {}

}  // namespace gameplay
