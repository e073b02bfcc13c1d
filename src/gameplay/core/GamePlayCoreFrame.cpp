// The board's clock, speed and sizes.
#include "gameplay/core/GamePlayCore.h"

#include "analytics/AnalyticsHelper.h"
#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/TileFlags.h"
#include "devtools/GMTool.h"
#include "engine/base/Text.h"
#include "engine/draw/Camera.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/PointerEvents.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/shield/ShieldActivation.h"
#include "gameplay/tiles/TileBase.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/FinishedPass.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"
#include "songs/Session.h"
#include "songs/audio/AudioEffectManager.h"

namespace gameplay {

using analytics::AnalyticsHelper;

namespace {

// Width by height: that of an upright tablet. In a wider window the board is a column, and so are the canvases over it
// (their "widestShape").
constexpr float WidestBoard = 0.75f;

}  // namespace

// --- a frame

void GamePlayCore::OnFrame() {
    // The window's shape is checked before the play test, so a paused or finished board is still
    // laid out anew when the window changes.
    if (cam && cam->Aspect() != alignedShape) FollowWindow();
    if (!isPlaying || isEnded) return;
    // A press resumes play with the note's own stroke, so its frame takes no time. Neither does one in which the device
    // hung: nobody could have played meanwhile. The music went on and is fetched back.
    const bool hung = Time::Cut() != 0;
    // The exchange stands to the left of the "or", so the resuming flag is used up by this frame
    // even when the device hung as well. A zero here stops everything below that counts time, not
    // just the scrolling.
    deltaTime = std::exchange(isResuming, false) || hung ? 0 : Time::SmoothDelta();
    *Counter::time_played += deltaTime;
    if (!meStartDidLogged && Counter::time_played >= 15) {
        meStartDidLogged = true;
        const auto service = player::GlobalService::Instance();
        const bool isNormal = service->PlayMode() == player::GAME_PLAY_MODE::NORMAL;
        AnalyticsHelper::Log_Me_Start(service->CurrentSongPlay(), isNormal ? "normal" : "battle_mode");
    }
    accumulatedDeltaTimeCurrentLoop += deltaTime;
    // The test comes before elapsedTime moves on and before tiles are updated, so on the frame
    // that ends a pass no tile can be lost.
    if (HasPassEnded()) {
        if (IsInTutorialSong()) return SkipTutorial();  // now comes the song itself
        Stop();
        player::FinishedPass::KeepCurrent();
        endOfPass = RunRoutine(WaitEffectThenNextLoop());
        return;
    }

    // The distance has to be taken while elapsedTime still holds the frame's start and before
    // speedByTempoIdx is raised below. ScrolledBetween uses speedBegin for the time before the
    // next step, so with the step already taken the whole frame would count at the new speed.
    const double climbed = ScrolledBetween(elapsedTime, elapsedTime + deltaTime);
    elapsedTime += deltaTime;
    if (hung && hasMusicBegun) PlaceMusicSoon();
    // Rather a frame early than without the stroke of the first note, and the next one may be long; but not before the
    // file begins.
    if (playAudioPoint <= elapsedTime + std::max(deltaTime, 0.06f) && elapsedTime >= -delaySync) PlaceMusic();
    CheckPlayMoodChangeAutomatically();
    CalculateThresholdHit();
    // At most one tempo step is taken in a frame. If two fall due together, the second waits for
    // the next frame, and ScrolledBetween still counts it in time because
    // GetCorrectSpeedByNoteTime searches the steps not yet taken.
    if (speedByTempoIdx < static_cast<int>(speedTempo.size()) && elapsedTime >= speedTempo[speedByTempoIdx].x)
        speedBegin = speedTempo[speedByTempoIdx++].y;
    // This is the speed at the frame's end, which the tiles are given. The board itself moves by
    // the distance measured above, which also holds for a frame that crosses a change of speed.
    currentCameraSpeed = GetCameraSpeedWithScale(speedBegin, static_cast<float>(elapsedTime), contentSpeed);
    if (!isTutorialDone && IsTutorial2_Step1()) {
        lockTap = false;
        Pause();
        currentCameraSpeed = 0;
    } else {
        Climb(climbed);
    }

    UpdateActiveTiles();
    RecycleTiles();
    // UpdateActiveTiles can lose the run, so isEnded is asked again before shield time is counted
    // or new tiles are spawned.
    if (isEnded) return;
    if (abtestShield && shield) shield->CountDownShield(deltaTime);
    SpawnNewTiles();
    // The list is looked at after spawning. Before it, a mere gap between two tiles would pass for
    // the end of the round.
    if (activeTiles.empty()) EndLastTile();
}

// Songs with their own start and end time are over when the music gets there. For the others the
// pass lasts the length of the audio plus endLoopTime, which OnTileHit sets to the time spent
// before the first hit plus one second: a first hit at 3 s in audio of 60 s ends the pass at 64 s.
bool GamePlayCore::HasPassEnded() const {
    // The music is in step with the clock, whichever player plays it.
    if (bIsUsedSongHaveStartEndTime) return MusicTime() >= MusicEnd();
    return accumulatedDeltaTimeCurrentLoop >= currentAudioLength + endLoopTime;
}

// The height is summed up in cameraHeight and only rounded to float when it is written to the
// transform, so small steps are not lost high up in a long run. The transform wins when its height
// differs from the rounded sum, so a jump made elsewhere is kept and climbed on from.
void GamePlayCore::Climb(double distance) {
    const auto place = trans->Position().XY();
    if (place.y != static_cast<float>(cameraHeight)) cameraHeight = place.y;  // somebody else has moved it
    cameraHeight += distance;
    trans->SetPosition(place.WithY(static_cast<float>(cameraHeight)));
}

void GamePlayCore::UpdateActiveTiles() {
    // Whoever hears of a hit may take tiles away.
    for (std::size_t i = 0; i < activeTiles.size(); ++i) {
        // The handle is copied, because a reference into activeTiles would dangle once a listener
        // removes an entry.
        const Tile tile = activeTiles[i];
        if (!tile) continue;
        tile->UpdatePosition(deltaTime, currentCameraSpeed);
        // Auto play hits the tile in this call, so it has its chance before the check for missed
        // tiles below.
        if (tile->reachedSyncThisFrame) TileReachSyncPos(tile);
        const float edge = bottom->Position().y;
        if (!tile->isHit && !tile->isShieldHit && tile->IsTouchableAreaOutOfScreen(edge)) {
            // Asking for the shield also switches it on. If there is none to be had, the run is
            // lost and the remaining tiles are left as they are.
            if (!CheckShieldStatus(tile)) return LoseTileGoOutOfScreen(tile);
            newShieldGameplay ? tile->ShieldHit(tile->trans->Position()) : tile->Hit(syncLine->Position());
            // The shield saves the run but not the streak, and the fever condition is checked
            // after the reset because it is given the streak.
            Counter::current_perfect_streak = 0;
            CheckFeverModeCond();
        }
        // Tiles are only collected here. RecycleTiles hands them on after the loop, so none is
        // reused while the list is being walked.
        if (tile->IsTotallyOutOfScreen(edge)) recycledTiles.push_back(tile);
    }
}

void GamePlayCore::TileReachSyncPos(const Tile& tile) {
    if (_isAutoPlay) tile->Hit(syncLine->Position());
}

void GamePlayCore::RecycleTiles() {
    for (const auto& tile : recycledTiles) ReuseTile(tile);
    recycledTiles.clear();
}

void GamePlayCore::EndLastTile() {
    // OnFrame calls this on each frame without active tiles, and the flag lets only the first call
    // through until it is reset.
    if (std::exchange(isEndLastTile, true)) return;
    if (!IsInTutorialSong()) player::FinishedPass::KeepCurrent();
    OnGameEndRound.Raise(currentLoop);
    if (currentLoop == 0) songs::AudioEffectManager::Instance()->PlayEndLess();
}

void GamePlayCore::CalculateThresholdHit() {
    if (!session || (!useSuperpowered && !session->Source)) return;
    session->Refresh();
    const double position = MusicPosition();
    if (position >= 1) CounterTime(ToInt(position - _startTime));
}

// One threshold is reported per call, so several passed at once are told on successive frames.
// With thresholds 10 and 30 and 31 seconds played, the first call reports 10000 and the next
// 30000. They must be in ascending order, since a large one holds back those behind it.
void GamePlayCore::CounterTime(int seconds) {
    const int next = session->ThresholdIndex;
    if (next >= static_cast<int>(_thresholds.size()) || seconds < _thresholds[next]) return;
    ++session->ThresholdIndex;
    session->HitThreshold(_thresholds[next] * 1000);
}

// --- speed

void GamePlayCore::SetBeginSpeed(float newSpeed) {
    // The speed comes from the song's tempo steps if it has any, else from speedByNoteBot, else
    // from the argument. In a step, x is the time from which it holds and y the speed.
    const auto song = SongRow();
    speedTempo = song ? song->speedByTempo : std::vector<Vector2>();
    // Written as a negation so that a speed that is not a number is dropped along with zero and
    // negative ones.
    std::erase_if(speedTempo, [](Vector2 step) { return !(step.y > 0); });
    // The first step gives the starting speed whatever its time, so the next one to wait for is
    // number 1.
    speedByTempoIdx = speedTempo.empty() ? 0 : 1;
    if (!speedTempo.empty()) {
        speedBegin = speedTempo.front().y;
    } else if (song && song->speedByNoteBot > 0) {
        speedBegin = song->speedByNoteBot;
    } else {
        // The old speed is turned into a ratio, and a ratio of 1 means four tile heights a second.
        // A newSpeed of twice oldReferenceSpeed gives eight; zero or less counts as 1.
        speedConvertedFromOldLogic = newSpeed > 0 ? newSpeed / oldReferenceSpeed : 1;
        speedBegin = speedConvertedFromOldLogic * 4 * tileSizeY;
    }
    currentCameraSpeed = speedBegin;
}

// speedBegin is held in board units and does not follow tileSizeY by itself. This works it out
// again from the ratio SetBeginSpeed kept, and replaces a speed taken from the song.
void GamePlayCore::CalculateSpeed() { speedBegin = currentCameraSpeed = tileSizeY * 4 * speedConvertedFromOldLogic; }

// Section starts are parsed on first use and kept until ForgetSections. An unreadable entry
// becomes 0 so that later ones keep their index: "0;x;60" gives 0, 0, 60 and one logged error.
const std::vector<float>& GamePlayCore::TrackDuration() {
    if (!_trackDuration.empty()) return _trackDuration;
    const auto& text = IsInTutorialSong() ? tutSongData->str_SongClip : strTrackDuration;
    bool isDamaged = false;
    for (const auto& entry : Split(text, ';')) {
        const auto start = ParseFloat(entry);
        isDamaged |= !start;
        _trackDuration.push_back(start.value_or(0));
    }
    if (isDamaged) AnalyticsHelper::LogDevError("trackDuration:" + text + ":" + (SongRow() ? SongRow()->songName : ""));
    return _trackDuration;
}

// A section that says nothing sensible is played as written.
const std::vector<float>& GamePlayCore::SpeedTracks() {
    if (_speedTracks.empty())
        for (const auto& entry : Split(IsInTutorialSong() ? tutSongData->str_SongSpeed : strTrackScale, ';')) {
            // Zero and negative factors become 1 as well as unreadable ones, because
            // TrackDurationScaled divides by them.
            const float factor = ParseFloat(entry).value_or(1);
            _speedTracks.push_back(factor > 0 ? factor : 1);
        }
    return _speedTracks;
}

const std::vector<float>& GamePlayCore::TrackDurationScaled() {
    if (!_trackDurationScaled.empty()) return _trackDurationScaled;
    const auto& starts = TrackDuration();
    const auto& speeds = SpeedTracks();
    // Speeds beyond the last start reuse that start. Such sections have no length, and
    // GetCurrentTrackIndex settles on the last of them.
    const auto startOf = [&](std::size_t section) { return starts[std::min(section, starts.size() - 1)]; };
    float begin = startOf(0);
    for (std::size_t i = 0; i < speeds.size(); ++i) {
        if (i > 0) begin += (startOf(i) - startOf(i - 1)) / speeds[i - 1];
        _trackDurationScaled.push_back(begin / _currentScale);
    }
    return _trackDurationScaled;
}

// The scaled begins are built from the other two lists and _currentScale, so a change to any of
// these calls for clearing them.
void GamePlayCore::ForgetSections() {
    _trackDuration.clear();
    _speedTracks.clear();
    _trackDurationScaled.clear();
}

int GamePlayCore::GetCurrentTrackIndex(float time) {
    const auto& begins = TrackDurationScaled();
    int index = static_cast<int>(begins.size()) - 1;
    while (index > 0 && time < begins[index]) --index;
    return index;
}

// Unlike GetCurrentTrackIndex, a time exactly on a border still belongs to the section before it:
// with begins 0, 30, 50, time 30 gives 0 here and 1 there. It does not build the list either, and
// answers 0 while that is empty.
int GamePlayCore::GetTrackIndexBaseOnTime(float time) const {
    int index = std::max(static_cast<int>(_trackDurationScaled.size()) - 1, 0);
    while (index > 0 && time <= _trackDurationScaled[index]) --index;
    return index;
}

float GamePlayCore::GetCameraSpeed(float beginSpeed, float time) {
    return SpeedTracks()[GetCurrentTrackIndex(time)] * beginSpeed * _currentScale;
}

float GamePlayCore::GetCameraSpeedWithScale(float beginSpeed, float time, float scale) {
    return GetCameraSpeed(beginSpeed, time) * scale;
}

// Looks through the steps not yet taken, latest first, so they must be sorted by time. With steps
// (10, 8) and (20, 12) waiting, a note at 15 gets 8, one at 25 gets 12 and one at 5 gets
// speedBegin.
float GamePlayCore::GetCorrectSpeedByNoteTime(float noteTime) const {
    for (int i = static_cast<int>(speedTempo.size()) - 1; i >= speedByTempoIdx; --i)
        if (speedTempo[i].x <= noteTime) return speedTempo[i].y;
    return speedBegin;
}

// Cuts the time at each section border and tempo step and adds up the pieces, each at one speed.
// With a step from speed 8 to 12 at time 10 and factors of 1, the way from 9 to 11 is 8 + 12 = 20.
// Going back in time gives a negative distance.
double GamePlayCore::ScrolledBetween(double from, double to) {
    if (to < from) return -ScrolledBetween(to, from);
    double distance = 0;
    while (from < to) {
        double until = to;
        for (const double begin : TrackDurationScaled())
            if (begin > from) until = std::min(until, begin);
        for (std::size_t i = speedByTempoIdx; i < speedTempo.size(); ++i)
            if (speedTempo[i].x > from) until = std::min<double>(until, speedTempo[i].x);
        const auto time = static_cast<float>(from);
        distance += (until - from) * GetCameraSpeedWithScale(GetCorrectSpeedByNoteTime(time), time, contentSpeed);
        // Only borders later than "from" were considered, so each round moves forward. The borders
        // are floats, so casting one back is exact and the next piece is looked up on its far
        // side.
        from = until;
    }
    return distance;
}

// How far the board scrolls from elapsedTime up to the moment of the press, at most one frame's
// worth. It is 0 whenever OnFrame would not move the board either.
float GamePlayCore::ScrolledBefore(const PointerEvent& press) {
    if (!isPlaying || isEnded || Time::Cut() != 0) return 0;
    return static_cast<float>(ScrolledBetween(elapsedTime, elapsedTime + std::min(press.after, Time::SmoothDelta())));
}

// --- sizes

void GamePlayCore::AlignTiles() {
    if (!cam || !left || !right || !top || !bottom) return;
    alignedShape = cam->Aspect();
    // Both viewHeight and this width are half extents, measured from the middle. With viewHeight
    // 10, a window of shape 0.5 gives 5, and one of shape 1.8 is held at 7.5.
    const float width = viewHeight * std::min(alignedShape, WidestBoard);
    if (autoCalculateAnchors) {
        const auto middle = cam->Object()->Position().XY();
        left->SetPosition(middle - Vector2{width, 0});
        right->SetPosition(middle + Vector2{width, 0});
        bottom->SetPosition(middle - Vector2{0, viewHeight});
        top->SetPosition(middle + Vector2{0, viewHeight});
    }
    if (backCollider) backCollider->size = {2 * width, 2 * viewHeight};
    // Lane width is read from the anchors, so they must be in place first, whether set above or by
    // hand.
    tileSizeX = (right->Position().x - left->Position().x) / MAX_LANE;
    for (int lane = 0; lane < static_cast<int>(tiles.size()); ++lane) {
        const auto& tile = tiles[lane];
        if (!tile) continue;
        // These are parked a full window width to the left of their lanes. That uses the window's
        // real shape, not the capped one, so they stay out of view in a wide window too.
        tile->Object()->SetPosition(
            Vector2{GetXByLane(lane) - 2 * viewHeight * alignedShape, bottom->Position().y + tileSizeY * lane});
        tile->SetSize(tileSizeX, tileSizeY);
    }
    OnLaneSizeCalculated.Raise();
}

// The window has another shape now. Tiles keep their lanes and their time; those that are over fade where they stand.
void GamePlayCore::FollowWindow() {
    // Tile sizes come first, because the hit boxes are multiples of them and SetupTile needs both.
    AlignTiles();
    CalculateHitBox();
    // Walks a copy, so changes to activeTiles during the loop cannot disturb it.
    for (const auto& tile : Tiles(activeTiles)) {
        if (!tile || !tile->noteData || tile->isHit || tile->isShieldHit) continue;
        const auto [sizeY, offsetY] = HitBoxFor(*tile->noteData);
        SetupTile(tile, tile->noteData, tile->lane, tile->startY, Tile(tile->dual_tile), sizeY, offsetY);
    }
    if (IsResumeNoteShown()) ShowResumeNote(Tile(markedTile));
}

// Height and offset.
std::pair<float, float> GamePlayCore::HitBoxFor(const NoteData& note) const {
    if (note.duration < 0.01f) return {sizeYHitboxShort, offsetYHitboxShort};
    return {sizeYHitboxLong, offsetYHitboxLong};
}

void GamePlayCore::CalculateHitBox() {
    // Hit boxes grow with each loop up to a cap of their own for long and short notes. If
    // DEFAULT_HIT_SCALE were 1 and the increase 0.1, loop 3 would give 1.3 tile heights, or 1.2
    // where that is the cap.
    const float factor = hitboxLoopIncrease * static_cast<float>(currentLoop) + DEFAULT_HIT_SCALE;
    sizeYHitboxLong = tileSizeY * std::min(factor, maxHitBoxLong);
    sizeYHitboxShort = tileSizeY * std::min(factor, maxHitBoxShort);
    sizeXHitBox = tileSizeX;
    // Type 2 keeps the offset the same in all loops, while type 1 lets it grow with the box. Any
    // other type replaces the sizes from above with fixed ones that follow neither loop nor tile
    // height.
    if (offsetHitboxType == 2) {
        offsetYHitboxLong = offsetYHitboxShort = tileSizeY * DEFAULT_HIT_SCALE * 0.5f * SCALE_NUMBER;
    } else if (offsetHitboxType == 1) {
        offsetYHitboxLong = sizeYHitboxLong * 0.5f * SCALE_NUMBER;
        offsetYHitboxShort = sizeYHitboxShort * 0.5f * SCALE_NUMBER;
    } else {
        sizeYHitboxLong = sizeYHitboxShort = 7.6f;
        offsetYHitboxLong = offsetYHitboxShort = 3.2f;
    }
    const auto& feature = app::Singleton::FeatureConfig()->TileColliderSizeConfig;
    const auto config = feature.IsEnabled() ? feature.Config() : config::TileColliderSizeConfig();
    // The feature's values and the developer tool's exclude each other. They are applied last, so
    // the multiplier can take a box beyond its cap, and the offset is added in board units.
    const float larger = feature.IsEnabled() ? config.SizeYMultiplier : *devtools::GMTool::additionSize;
    const float higher = feature.IsEnabled() ? config.OffsetYAddition : *devtools::GMTool::yOffset;
    for (float* size : {&sizeYHitboxLong, &sizeYHitboxShort}) *size *= larger;
    for (float* offset : {&offsetYHitboxLong, &offsetYHitboxShort}) *offset += higher;
}

}  // namespace gameplay
