// Moods that change with the song, notes to collect, watching another player, and the tutorial's steps.
#include "gameplay/core/GamePlayCore.h"

#include "analytics/AnalyticsHelper.h"
#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "battle/client/ServerPlayerView.h"
#include "config/ABTestManager.h"
#include "config/ConfigManager.h"
#include "config/flags/EventFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/data/Settings.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/scene/GamePlaySceneController.h"
#include "gameplay/tiles/TileBase.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"
#include "songs/Session.h"
#include "songs/audio/CantivoNativeAudio.h"
#include "songs/audio/DSPHelper.h"

namespace gameplay {

namespace {

// Marks a note in its dataDic. SetupMoodChangeNotes writes it; MeasureLoudness and
// SetUpCollectNotes look for it, so they must run after the marking. The tests spell the key out.
constexpr const char* MoodChangeCode = "moodChangeCode";
constexpr float SpectatorAside = 20;  // world units: the own tiles that were in view stay behind

}  // namespace

// --- moods

void GamePlayCore::SetupMoodChangeNotes() {
    // Each change marks the first note within 0.1 s of it. With notes on whole seconds, a change
    // at 12 marks the note at 12, while one at 6.5 marks none. It is still announced, since
    // CheckPlayMoodChangeAutomatically goes by the map and not by the marks.
    for (const auto& [time, mood] : moodMap) {
        // Both are times of the song, however fast it is played.
        const auto note = std::ranges::find_if(
            noteDatas, [time](const Note& each) { return std::abs(each->timeAppearScaleApplied - time) <= 0.1f; });
        if (note != noteDatas.end()) (*note)->dataDic.Set(MoodChangeCode, static_cast<int>(mood));
    }
}

// Announces at most one change a call, so two that fall due together go out in successive calls.
// The map holds song time and the clock board time: at scale 1.25 a change at 6.5 is due at 5.2.
// moodCounter is the index of the next entry and has to go back to 0 for each new pass.
void GamePlayCore::CheckPlayMoodChangeAutomatically() {
    if (moodCounter >= MaxMoodLevel() || elapsedTime < moodMap[moodCounter].x / _currentScale) return;
    app::MessageBus::Announce({app::MessageBusType::MoodChange, static_cast<int>(moodMap[moodCounter++].y)});
}

// The mood of the first change still ahead, which needs the map to be in order of time. After the
// last change it is the first mood again, and without a map it is 0.
int GamePlayCore::GetNextMoodValue() const {
    if (moodMap.empty()) return 0;
    for (const auto& [time, mood] : moodMap)
        if (time / _currentScale > elapsedTime) return static_cast<int>(mood);
    return static_cast<int>(moodMap.front().y);
}

// Neighbouring entries of the same mood become one range, and the last entry lasts until Never.
// For mood 1, the entries (0, 1), (5, 1), (9, 2), (12, 1) give 0 to 9 and 12 to Never.
std::vector<Vector2> GamePlayCore::FindMoodRange(int moodId) const {
    std::vector<Vector2> ranges;
    bool isInside = false;
    for (std::size_t i = 0; i < moodMap.size(); ++i) {
        const auto [from, mood] = moodMap[i];
        const float to = i + 1 < moodMap.size() ? moodMap[i + 1].x : Never;
        if (static_cast<int>(mood) != moodId) {
            isInside = false;
        } else if (std::exchange(isInside, true)) {
            // isInside was true, so the entry before this one had the same mood and a range exists
            // to be lengthened.
            ranges.back().y = to;
        } else {
            ranges.push_back({from, to});
        }
    }
    return ranges;
}

// --- loudness

// The stretching player decodes beside the game, so its samples may come after the set-up.
Routine GamePlayCore::MeasureLoudness() {
    using songs::DSPHelper;
    // Taken on both sides of a marked note, so each level is the average of four seconds.
    constexpr float Around = 2;  // seconds
    songAveragedBs.clear();
    _currentBgmAvgdBs.Clear();
    auto music = clip;
    while (!music && useSuperpowered && !(music = songs::CantivoNativeAudio::Instance()->GetClip()))
        co_await NextFrame();
    if (!music) co_return;
    for (const auto& note : noteDatas) {
        if (!note->dataDic.Has(MoodChangeCode)) continue;
        const float time = note->timeAppearScaleApplied;
        const float level = DSPHelper::CalculateAverageDB(music, time - Around, time + Around);
        songAveragedBs.push_back(level);
        // Two marked notes at the same time share the first record, though both levels go into
        // songAveragedBs.
        if (!_currentBgmAvgdBs.Has(time)) _currentBgmAvgdBs.Set(time, {time, level, {time - Around, time + Around}});
    }
    // Without a marked note the whole song is measured. No window is recorded then, so
    // GetBGMCurrentAvgdB stays at 0.
    if (songAveragedBs.empty()) songAveragedBs.push_back(DSPHelper::CalculateAverageDB(music));
}

// The level around the first marked note, or of the whole song if none is marked. It is 0 until
// MeasureLoudness has got its samples.
float GamePlayCore::CurrengSongAVGdB() const { return songAveragedBs.empty() ? 0 : songAveragedBs.front(); }

// Finds the level for this moment: that of the first window around it, else that of the nearest
// marked note. Records are kept in song time, so the clock is multiplied by the scale first. With
// notes at 2 and 12, the moment 6.9 is in neither window and takes the level at 2, while 7.1 takes
// the one at 12.
float GamePlayCore::GetBGMCurrentAvgdB() const {
    const double now = elapsedTime * _currentScale;
    const AudioAverageDecibelData* nearest = nullptr;
    for (const auto& [time, record] : _currentBgmAvgdBs) {
        if (record.TimeSampleRange.x <= now && now <= record.TimeSampleRange.y) return record.AverageDecibel;
        if (!nearest || std::abs(time - now) <= std::abs(nearest->TimeFrame - now)) nearest = &record;
    }
    return nearest ? nearest->AverageDecibel : 0;
}

// --- collecting

void GamePlayCore::SetUpCollectNotes() {
    // Old marks are wiped first, so this can be called again after the limit has changed. Notes
    // that change the mood are left out.
    NoteList candidates;
    for (const auto& note : noteDatas) {
        note->canCollect = false;
        const bool isTap = note->type == NoteDataType::Single || note->type == NoteDataType::Dual_Single;
        if (isTap && !note->dataDic.Has(MoodChangeCode)) candidates.push_back(note);
    }
    // A negative limit becomes 0 before the cast; as an unsigned number it would be huge and let
    // all notes through.
    const auto most =
        static_cast<std::size_t>(std::max(app::Singleton::FeatureConfig()->NoteCollection.Config().MaximumNotes, 0));
    // Shuffled before the cut, so the chosen notes are spread at random over the song instead of
    // being its first ones.
    if (most < candidates.size()) {
        Random::Shuffle(candidates);
        candidates.resize(most);
    }
    for (const auto& note : candidates) note->canCollect = true;
}

// --- watching another player

void GamePlayCore::MoveViewAside() {
    // Shifts the view sideways and takes along only the tiles far above it. Those nearer stay
    // where they are and so drop out of sight.
    const Vector2 aside{SpectatorAside, 0};
    trans->SetPosition(trans->Position().XY() + aside);
    // One screen height and two tiles above the top edge. With the top at 10, the bottom at -10
    // and tiles 4 high, that is 10 + 20 + 8 = 38.
    const float farAbove = 2 * top->Position().y - bottom->Position().y + 2 * tileSizeY;
    for (const auto& tile : activeTiles) {
        if (!tile || tile->trans->Position().y <= farAbove) continue;
        // startX has to move together with the position, so that both speak of the same lane.
        tile->startX += aside.x;
        tile->trans->SetPosition(tile->trans->Position().XY() + aside);
    }
}

// Turns a lost or interrupted run into one that plays by itself. The clock, the view and the tiles
// are first brought forward by the real time since timeDie, and the music is placed last, by the
// new clock.
void GamePlayCore::StartSpectatorMode() {
    if (!config::ABTestManager::Instance()->ABTestNextEvolution().isUsingSpectator || !trans || !top) return;
    if (isEnded) OnContinueGame.Raise();  // the lamps that the loss has put out are lit again
    // The others have played on meanwhile.
    const double away = std::max(Time::Real() - timeDie, 0.0);
    // Must come before the clock is moved, as the way to climb is measured from the old time.
    Climb(ScrolledBetween(elapsedTime, elapsedTime + away));
    elapsedTime += away;
    accumulatedDeltaTimeCurrentLoop += away;
    MoveViewAside();
    for (const auto& tile : Tiles(activeTiles)) {
        if (!tile) continue;
        tile->UpdatePosition(static_cast<float>(away), currentCameraSpeed);
        // Tiles that reached the line during the absence count as hit where they are. They are
        // gathered here and recycled after the loop.
        if (!tile->reachedSync) continue;
        tile->Hit(tile->trans->Position());
        recycledTiles.push_back(tile);
    }
    RecycleTiles();
    // Set before the music is let go, because LetMusicPlay reads it to keep the sound off until
    // spectatorReady.
    isInSpectatorMode = true;
    StartFakeLoading(2, isPlayerChosen);
    Enter(BoardState::Playing);
    _firstHit = false;
    _isAutoPlay = true;
    PlaceMusicSoon();
}

// Mutes the music and starts the wait afresh. The earlier routine is stopped, or it would turn the
// sound on in the middle of the new wait.
void GamePlayCore::StartFakeLoading(float seconds, bool withSound) {
    spectatorReady = false;
    isPlayerChosen = withSound;
    SetAudioVolume(0);
    viewing.Stop();
    viewing = RunRoutine(ViewPlayer(seconds, withSound));
}

Routine GamePlayCore::ViewPlayer(float seconds, bool withSound) {
    const auto show = [](std::string name) {
        app::MessageBus::Announce({app::MessageBusType::FakeLoadingSpectator, std::move(name)});
    };
    // No player has been chosen yet: the board plays on mute, and spectatorReady stays false until
    // a call with sound.
    if (!withSound) co_return;
    _isAutoPlay = true;  // the board plays already, or waits for its next pass
    MoveViewAside();
    // The message with the name opens the loading, and the one with an empty name closes it.
    show(inspectedPlayer ? inspectedPlayer->user_name : "");
    co_await Seconds(seconds);
    SetAudioVolume(1);
    show("");
    spectatorReady = true;
}

// The points gained since the last call. Asking changes the answer: a score of 7 gives 7, then 0,
// and after it has risen to 12 gives 5.
int GamePlayCore::GetLastSpectatorScore() {
    return inspectedPlayer ? inspectedPlayer->score - std::exchange(lastInspectedPlayerScore, inspectedPlayer->score)
                           : 0;
}

// The board stays in its state; it only stops playing by itself.
void GamePlayCore::FakeDieOnline(int) {
    _isAutoPlay = false;
    app::MessageBus::Announce(app::MessageBusType::FakeDieOnline);
}

// --- the tutorial's phases

bool GamePlayCore::IsTutorial2_Step1() const {
    return !noteDatasTutorial.empty() && elapsedTime >= DueTime(*noteDatasTutorial.front()) &&
           player::PlayerDataService::Instance()->Tutorial2Step() == 0;
}

// Sets note to the next tutorial note whatever the step, or to null when none is left. The result
// also needs the stored step to be 1, so note can be set although the answer is false.
bool GamePlayCore::IsTutorial2_Step2(Note& note) const {
    const auto next =
        std::ranges::find_if(noteDatasTutorial, [this](const Note& each) { return DueTime(*each) >= elapsedTime; });
    note = next == noteDatasTutorial.end() ? nullptr : *next;
    return note && player::PlayerDataService::Instance()->Tutorial2Step() == 1;
}

// Drops the tutorial in the middle of its song and starts the real one. The tiles and counters of
// the tutorial are cleared before LeaveTutorialSong, and the clock is rewound just before
// StartGame.
void GamePlayCore::SkipTutorial() {
    // A board that still plays the tutorial's song would not start.
    LetMusicPlay(false);
    HideResumeNote();
    CleanUpTiles();
    Enter(BoardState::Standing);
    lockTap = isEndLastTile = false;
    Counter::Clear();
    if (_signalBus) _signalBus->Fire(app::ReplaySignal());
    LeaveTutorialSong();
    firstOrderNode = indexCurrentNote = moodCounter = 0;
    // Checked only after the tutorial's song has been left; with no notes to play, the board stays
    // standing.
    if (curListNote.empty()) return;
    if (gamePlaySceneController) gamePlaySceneController->SetUpStars();
    RewindClock();
    StartGame();
}

// --- what is told of a start

Routine GamePlayCore::DelayedAnalytics() {
    using analytics::AnalyticsHelper;
    // The events are spread over 0.65 s after the start (0.25 + 0.25 + 0.15), and the settings are
    // written out at the end, when SetTapStarted has been called.
    co_await Seconds(0.25);
    const auto service = player::GlobalService::Instance();
    const auto profile = player::PlayerDataService::Instance();
    const bool hasPhases = tutorialFlow && tutorialFlow->phases;
    if (service->IsNewUser() && !profile->isTutorialDone()) {
        AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::EVENT_FUNNEL_11_TUTORIAL_TAP_SUCCESS);
        // With phases, "phases_start" below is sent in place of these two.
        if (!hasPhases) {
            AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::EVENT_FUNNEL_12_SONG_START_TUTORIAL, "From", "Origin");
            AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::EVENT_FUNNEL_14_SONG_START_ALL, "From", "Tutorial");
        }
    }
    if (hasPhases && !profile->isTutorialDone()) AnalyticsHelper::LogNormalAnalytic("phases_start");
    // The mark in the profile makes this event go out once for each song, not for each start.
    if (const auto song = service->CurrentSongPlay(); song && !profile->IsTapStarted(song->id)) {
        profile->SetTapStarted(song->id);
        AnalyticsHelper::LogSongTapStartUnique(song, "normal");
    }
    co_await Seconds(0.25);
    // Later passes of the same run are not reported as a new play.
    if (currentLoop == 0) LogEventSongPlayed(true);
    co_await Seconds(0.15);
    Settings::Flush();
}

void GamePlayCore::LogEventSongPlayed(bool isNormal) {
    using analytics::AnalyticsHelper;
    // 0 sends the general event, 1 the one for the song, 2 both, and another value neither.
    const int option = AnalyticsHelper::AnalyticOption();
    if (option == 0 || option == 2)
        AnalyticsHelper::LogNormalAnalytic("song_played", "from", isNormal ? "normal" : "checkpoint");
    if (option == 1 || option == 2)
        AnalyticsHelper::LogSongTapStart(player::GlobalService::Instance()->CurrentSongPlay(), "normal");
    if (isNormal && session) session->Start("song_start_first");
}

}  // namespace gameplay
