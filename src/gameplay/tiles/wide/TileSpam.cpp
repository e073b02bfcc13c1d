/*
 * Runs a board-wide tile that is tapped again and again while it stands at the hit line. Once
 * reachedSync is set, OnFrame starts the tap phase, which moves the tile from its board to the
 * core's object. Hit counts taps there until the time is used up; then the tile bursts, goes back
 * to its board and completes. Time ends it, not the count. A loss, a replay or OnUnused can cut
 * the phase short, and these too go through LeaveTapPhase to give the tile back.
 */
#include "gameplay/tiles/wide/TileSpam.h"

#include "analytics/AnalyticsHelper.h"
#include "app/SignalBus.h"
#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/TileFlags.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/WorldText.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/ui/HitBox.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/tiles/wide/WideTile.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"
#include "songs/Session.h"

namespace gameplay {

namespace {

constexpr int AboveTheWater = 19;  // sorting orders

// Is sent without a session or song as well; the id is then an empty value and the song's texts
// are empty.
void LogRapidTaps(const std::string& event) {
    const auto service = player::GlobalService::Instance();
    const auto session = service->CurrentSessionSongPlay();
    const auto song = service->CurrentSongPlay();
    analytics::AnalyticsHelper::LogAnalyticDic(event, {{"song_session_id", session ? Value(session->GUID()) : Value()},
                                                       {"song_last_note", *Counter::tile_hit},
                                                       {"song_id", song ? song->IdToString() : ""},
                                                       {"song_name", song ? song->songName : ""}});
}

}  // namespace

void TileSpam::OnEnable() {
    if (_signalBus) subscriptions.Add(_signalBus->Subscribe<app::ReplaySignal>({this, &TileSpam::OnReplay}));
    const auto core = GamePlayCore::Instance();
    if (!core) return;
    subscriptions.Add(core->OnGameEndClickWrong.Add(this, [this](const Tile& tile, Vector3) { OnLose(tile); }));
    subscriptions.Add(core->OnGameEndTileGoOutOfScreen.Add(this, [this](const Tile& tile) { OnLose(tile); }));
    subscriptions.Add(core->OnContinueGame.Add(this, [this] { OnContinue(); }));
    // Resuming the music opens the box again, except on a tile whose time is over.
    subscriptions.Add(core->OnAudioResume.Add(this, [this] { SetEnableHitbox(!_isDurationExpired); }));
}

void TileSpam::OnDisable() { subscriptions.End(); }

void TileSpam::Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed, float scale,
                     const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) {
    // The window has another shape, and the taps go on.
    if (_isInTapPhase && note == noteData) return SetSize(sizeX, sizeY);
    TileBase::Setup(note, x, y, sizeX, sizeY, speed, scale, syncLine, index, manualContentSpeed);
    StopIdleVFX();
    SetSize(sizeX, sizeY);
    trans->SetPosition(Vector2{x, y});
    CenterWideTile(*this);
    KillTweens(sprite);
    sprite->SetAlpha(1);
    Show(_mainVisualGameObject, true);
    ShowMainSpriteOutsideFever();
    if (endHitEffect) endHitEffect->SetPosition(Vector2{endHitEffect->Position().x, GetYTop()});

    const auto core = GamePlayCore::Instance();
    const float unit = core ? core->NoteTimeUnit() / 1000 : 0;
    // The cutoff shortens the time, and the taps follow from what remains: a duration of 2, a unit
    // of 0.25 and a cutoff of 2 leave 1.5, which is 6 units, and a SpamAmount of 3 makes 18 taps.
    // Without a note or a core the count is 0. Both factors end at 999, so the product fits an
    // int.
    _maxDuration = note ? std::max(note->duration - unit * static_cast<float>(_noteTimeUnitCutoffCount), 0.f) : 0;
    const int units = unit > 0 ? RoundToInt(std::min(_maxDuration / unit, 999.f)) : 0;
    _maxTapCount = Clamp(app::Singleton::FeatureConfig()->SpamNote.Config().SpamAmount, 0, 999) * units;
    _currentTapCount = 0;
    _currentElapsedTime = 0;
    _isDurationExpired = false;
    if (!_tapCountText) return;
    _tapCountText->SetEnabled(true);
    _tapCountText->SetText(_maxTapCount);
}

void TileSpam::SetSize(float sizeX, float) { ScaleWidePicture(*this, _scaleX * sizeX); }
float TileSpam::GetYTop() const { return TopOfWideTile(*this); }

void TileSpam::OnFrame() {
    const auto core = GamePlayCore::Instance();
    if (!core || !core->isPlaying || _isDurationExpired) return;
    if (_isInTapPhase) return CheckLifeTime();
    reachedSync ? EnterTapPhase() : TryTriggerIdleVFX();
}

// --- it comes

void TileSpam::TryTriggerIdleVFX() {
    // Called in each frame until the tile reaches the line; a living tween means the pulse has
    // begun, and above the top mark it does not start.
    if (_idleTween.IsAlive() || trans->Position().y >= GamePlayCore::Instance()->top->Position().y) return;
    if (_idleVFX) _idleVFX->Play();
    _idleTween = ScaleTo(trans, 1.1f, 0.1f).With(Ease::InOutSine).Loop(-1, Loops::BackAndForth);
}

// The pulse repeats without end, so it has to be killed here, and it may stop at a scale between 1
// and 1.1, hence the return to 1.
void TileSpam::StopIdleVFX() {
    if (_idleVFX) _idleVFX->Stop();
    _idleTween.Kill();
    trans->SetLocalScale(1);
}

// --- it stands

void TileSpam::EnterTapPhase() {
    const auto core = GamePlayCore::Instance();
    _isInTapPhase = true;
    StopIdleVFX();
    // Remembered before the parent changes, as LeaveTapPhase needs it to find the way back.
    board = trans->Parent();
    trans->SetParent(core->trans);
    Lift(AboveTheWater);
    // With its flame on the line, wherever the frame has left it.
    trans->SetPosition(trans->Position().XY().WithY(syncPos->Position().y - tileSizeY / 2));
    // Needs _isInTapPhase to be set already, because the routine loops only while it is.
    if (core->isAutoplay()) RunRoutine(TriggerAutoTap());
}

void TileSpam::LeaveTapPhase() {
    _isInTapPhase = false;
    // The board, not the flag, tells whether there is something to undo, since TryKillingTile
    // clears the flag well before it calls this. Emptying it makes a second call harmless, so the
    // sorting orders are lowered once.
    if (!board) return;
    trans->SetParent(std::exchange(board, nullptr));
    Lift(-AboveTheWater);
}

void TileSpam::Lift(int orders) {
    // Shifts instead of setting, so the parts keep their order among themselves; each lift needs
    // its equal descent.
    for (const auto& part : trans->GetAllInChildren<Renderer>(true)) part->sortingOrder += orders;
}

float TileSpam::TapInterval() const {
    // The same pace as in CheckLifeTime, so that the automatic taps fit the window: 1.5 seconds at
    // pace 1.5 with 10 taps gives 0.1 seconds between them.
    const float pace = currentScale * (noteData ? noteData->speedBegin : 1);
    return _maxTapCount > 0 ? _maxDuration / pace / static_cast<float>(_maxTapCount) : Infinity;
}

Routine TileSpam::TriggerAutoTap() {
    while (_isInTapPhase && !isHit && GamePlayCore::Instance()->isAutoplay()) {
        Hit(trans->Position());
        // With no taps to count the interval is infinite, so one tap is made and the wait is
        // skipped.
        if (_maxTapCount == 0) break;
        co_await Seconds(_autoTapIntervalMultiplier * TapInterval());
    }
}

void TileSpam::Hit(Vector3 position) {
    const auto core = GamePlayCore::Instance();
    if (!core || _isDurationExpired) return;
    // A board that stands still for this tile would never bring it to the line.
    const bool isAwaited = core->noteStartClicked && !core->isPlaying && !core->isEnded && core->NextTile() == this;
    // During an interruption the press just asks the core to end the pause and is not counted as a
    // tap. In another standstill it starts the phase and goes on to count.
    if (isAwaited && core->IsPausedByInterupt() && !_isInTapPhase) return core->UnPauseInterup();
    if (isAwaited && !_isInTapPhase) EnterTapPhase();
    if (!_isInTapPhase) return;
    TileBase::Hit(position);
    if (isHit) TrackTapCount();
}

void TileSpam::TrackTapCount() {
    if (_currentTapCount++ == 0) LogRapidTaps("song_spam_note_click");
    // Left set, it would make Hit count a press that the base did not accept, and it would end the
    // automatic taps. The verdict on the whole tile falls in CheckLifeTime.
    isHit = false;
    if (hit_box) hit_box->rank = HitRank::Normal;
    if (_onTapVFX) _onTapVFX->Play();
    _tapSFX.PlayWithSong(_tapSFX.bsOffset);
    if (_tapCountText) {
        _tapCountText->SetText(TapsLeft());
        _tapCountText->SetEnabled(TapsLeft() > 0);
    }
    if (TapsLeft() == 0) LogRapidTaps("song_spam_note_finish");
}

// As quickly as the song is played, else it would still stand there when the next tiles come.
void TileSpam::CheckLifeTime() {
    // A frame of 0.02 at currentScale 1.5 and speedBegin 2 uses up 0.06 of the window.
    _currentElapsedTime += Time::Delta() * currentScale * (noteData ? noteData->speedBegin : 1);
    if (_currentElapsedTime < _maxDuration) return;
    _isDurationExpired = true;
    // Too few taps leave the tile not hit, but the burst follows in both cases.
    isHit = _currentTapCount >= MINIMUM_REQUIRED_TAP;
    TriggerFinalHitEffect();
}

// --- it bursts

void TileSpam::TriggerFinalHitEffect() {
    if (feverSprite) feverSprite->SetAlpha(0);
    sprite->SetAlpha(0);
    SetEnableHitbox(false);
    Show(_mainVisualGameObject, false);
    if (_tapCountText) _tapCountText->SetEnabled(false);
    for (const auto& particles : {_idleVFX, _onTapVFX})
        if (particles) particles->StopAndClear();
    RunRoutine(TryKillingTile());
}

Routine TileSpam::TryKillingTile() {
    constexpr double Longest = 2;  // seconds, for an explosion that loops
    // Ends the phase before the burst, so OnLose does not move the tile while it plays. The tile
    // returns to its board when the particles are gone or the longest wait is over.
    _isInTapPhase = false;
    _explosionSFX.PlayWithSong(_explosionSFX.bsOffset);
    if (const auto burst = _finalExplosionVFX) {
        burst->Play();
        co_await Until(
            [burst, end = Time::Game() + Longest] { return !burst || !burst->IsAlive() || Time::Game() > end; });
    }
    LeaveTapPhase();
    OnHitCompleted();
}

// --- the run is lost, or begins again

void TileSpam::OnLose(const Tile& loseTile) {
    // A loss on another kind of tile closes the box until OnContinue or the resumed music opens
    // it; a loss on a TileSpam leaves it as it is.
    if (!loseTile.As<TileSpam>()) SetEnableHitbox(false);
    reachedSync = false;  // the board may go back to a tile before it, and then it has to come to the line again
    if (!_isInTapPhase) return;
    // Board and music go back to its note, so it has to stand where that is, with all its time.
    LeaveTapPhase();
    trans->SetPosition(trans->Position().XY().WithY(startY));
    _currentElapsedTime = 0;
}

// The music waits for a press on the next tile, which may be this one.
void TileSpam::OnContinue() {
    if (GamePlayCore::Instance()->NextTile() == this) SetEnableHitbox(true);
}

void TileSpam::OnReplay(const app::ReplaySignal&) {
    StopIdleVFX();
    LeaveTapPhase();
}

void TileSpam::OnUnused() {
    // Stopped first, so that a waiting burst or automatic tap cannot go on in a tile that is out
    // of use; the calls below then do the tidying that the burst would have done.
    StopRoutines();
    StopIdleVFX();
    LeaveTapPhase();
}

void Describe(EnumBuilder<TileSpam::VisualVariantType>& e) {
    using enum TileSpam::VisualVariantType;
    e.Values<Default, Fire, ZOD>();
}

void TileSpam::Describe(TypeBuilder<TileSpam>& t) {
    using T = TileSpam;
    t.Base<TileBase>();
    t.Fields<&T::_visualVariant, &T::_tapCountText, &T::_mainVisualGameObject, &T::_idleVFX, &T::_onTapVFX,
             &T::_finalExplosionVFX, &T::_tapSFX, &T::_explosionSFX, &T::_scaleX, &T::_autoTapIntervalMultiplier,
             &T::_noteTimeUnitCutoffCount>();
    t.InjectOptional<&T::_signalBus>();
}
REGISTER_COMPONENT(TileSpam);

}  // namespace gameplay
