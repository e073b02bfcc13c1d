/*
 * Turns presses into grades and passes them on. OnGameStarted takes the allowed distances from the
 * core; after that OnHit_Begin has ProcessNoteHitPrecision judge a press and stores the result by
 * note order, where OnTileHold, GetHitPrecisionForNote and GetSnapPosition find it. The streak is
 * kept in per_streak and mirrored in Counter. In spectator mode a press isn't measured:
 * ShowWatchedHit derives its grade from the score gained.
 */
#include "gameplay/core/NoteHitPrecisionLogic.h"

#include "app/SignalBus.h"
#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "config/ConfigManager.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/TileFlags.h"
#include "config/remote/GameConfigModel.h"
#include "engine/base/Time.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/revive/GamePlayLoseLogic.h"
#include "gameplay/effects/HapticFeedbackController.h"
#include "gameplay/tiles/long/TileLong.h"

namespace gameplay {

void NoteHitPrecisionLogic::OnCreate() {
    core = GamePlayCore::Instance();
    if (core) perfecLine = core->perfectLine;
}

// Each subscription here has its removal in OnDisable, and the two lists have to stay alike.
void NoteHitPrecisionLogic::OnEnable() {
    GamePlayLoseLogic::OnGameLose.AddOnce(this, &NoteHitPrecisionLogic::OnMiss);
    if (_signalBus) _signalBus->Subscribe<app::ReplaySignal>({this, &NoteHitPrecisionLogic::OnReplay});
    if (!core) return;
    core->OnTileHit_PointerDown.AddOnce(this, &NoteHitPrecisionLogic::OnHit_Begin);
    core->OnGameStart.AddOnce(this, &NoteHitPrecisionLogic::OnGameStarted);
    core->OnAudioResume.AddOnce(this, &NoteHitPrecisionLogic::OnResumed);
    core->OnShieldHit_Completed.AddOnce(this, &NoteHitPrecisionLogic::OnShieldHit_Fake);
    core->OnTileHoldEvent.AddOnce(this, &NoteHitPrecisionLogic::OnTileHold);
}

void NoteHitPrecisionLogic::OnDisable() {
    _cacheNoteHitPrecisionDict.clear();
    GamePlayLoseLogic::OnGameLose.Remove(this, &NoteHitPrecisionLogic::OnMiss);
    if (_signalBus) _signalBus->Unsubscribe<app::ReplaySignal>({this, &NoteHitPrecisionLogic::OnReplay});
    if (!core) return;
    core->OnTileHit_PointerDown.Remove(this, &NoteHitPrecisionLogic::OnHit_Begin);
    core->OnGameStart.Remove(this, &NoteHitPrecisionLogic::OnGameStarted);
    core->OnAudioResume.Remove(this, &NoteHitPrecisionLogic::OnResumed);
    core->OnShieldHit_Completed.Remove(this, &NoteHitPrecisionLogic::OnShieldHit_Fake);
    core->OnTileHoldEvent.Remove(this, &NoteHitPrecisionLogic::OnTileHold);
}

void NoteHitPrecisionLogic::OnGameStarted(int) {
    distancePerfect = core->getDistantPerfect();
    distanceGreat = core->getDistantGreat();
    distanceGood = core->getDistantGood();
    // If a grade were left from an earlier pass, try_emplace in OnHit_Begin would keep it, and
    // holds in the new pass would repeat it.
    _cacheNoteHitPrecisionDict.clear();
    partnerOfResume.reset();
}

// --- presses and ticks

void NoteHitPrecisionLogic::OnResumed() { resumedAt = Time::Unscaled(); }

// No timing can be judged on a standing board: neither of the press that sets it going, nor of the other of a pair.
bool NoteHitPrecisionLogic::IsOnStandingBoard(const Ref<TileBase>& tile) {
    // The remembered partner counts for the very next judged press only, whichever tile that is.
    // If 7 and 8 are a pair and 7 resumes the board, a press of 8 next is let off; if 9 comes
    // next, the memory is gone.
    if (std::exchange(partnerOfResume, std::nullopt) == tile->noteData->noteOrder) return true;
    // The press that resumed the board is judged while the clock still reads the time that
    // OnResumed noted.
    if (resumedAt != Time::Unscaled()) return false;
    if (tile->dual_tile && tile->dual_tile->noteData) partnerOfResume = tile->dual_tile->noteData->noteOrder;
    return true;
}

void NoteHitPrecisionLogic::OnHit_Begin(const Ref<TileBase>& tile, Vector3 position) {
    if (core->isInSpectatorMode) return ShowWatchedHit(tile, position);
    // Listeners run inside this call, before the grade is stored, so GetHitPrecisionForNote
    // doesn't know a first press yet; they take the grade from the arguments.
    const auto graded = ProcessNoteHitPrecision(tile, position);
    _cacheNoteHitPrecisionDict.try_emplace(tile->noteData->noteOrder, graded);
    ++*Counter::tile_hit;
    const auto& haptic = app::Singleton::FeatureConfig()->NoteHapticFeedBack;
    // With the feature off, long tiles are left out here and the others still get their haptic.
    if (haptic.IsEnabled() || !tile.As<TileLong>())
        tile->Haptic(graded.Hit, HapticFeedbackController::GetMMHapticTypes(haptic.Config().DefaultHapticTypeConfig));
}

OnTileHit_PointerDownArgs NoteHitPrecisionLogic::ProcessNoteHitPrecision(const Ref<TileBase>& tile, Vector3 position) {
    // The distance from the line to the tile's middle, positive while the middle is above. A hit
    // position of 1, a size of 2 and a line at 1.5 give 0.5; less a HitPrecisionOffset of 0.1 that
    // is 0.4, which is GREAT if distancePerfect is 0.3 and distanceGreat 0.6.
    const float offset =
        IsOnStandingBoard(tile) ? 0 : tile->PositionOnHit().y + tile->tileSizeY / 2 - perfecLine->Position().y;
    const float distance = std::abs(offset) - tile->HitPrecisionOffset();
    const auto grade = distance <= distancePerfect ? HitPrecision::PERFECT
                       : distance <= distanceGreat ? HitPrecision::GREAT
                       : distance <= distanceGood  ? HitPrecision::GOOD
                                                   : HitPrecision::BAD;
    OnHitPrecisionDetermined.Raise(tile->lane, grade);
    core->CheckFeverModeCond();
    // Streak and counts move before OnTileHit_PointerDown is raised, so its listeners read them
    // with this press included.
    PerfectStreak(grade);
    CountHitStatus(grade);
    const OnTileHit_PointerDownArgs graded{tile, position, grade, offset > 0};
    OnTileHit_PointerDown.Raise(graded);
    return graded;
}

void NoteHitPrecisionLogic::OnTileHold(const Ref<TileBase>& tile, Vector3 position) {
    const int order = tile->noteData->noteOrder;
    const auto found = _cacheNoteHitPrecisionDict.find(order);
    // A held tile without a stored press is judged now, and its later ticks repeat that grade.
    if (found == _cacheNoteHitPrecisionDict.end()) {
        _cacheNoteHitPrecisionDict.insert_or_assign(order, ProcessNoteHitPrecision(tile, position));
        return;
    }
    const auto graded = found->second;
    OnTileHit_PointerDown.Raise(graded);
    // A tick lengthens or breaks the streak but adds nothing to the counts per grade: a GREAT
    // press with three ticks adds 4 to the streak and 1 to Counter::great.
    PerfectStreak(graded.Hit);
}

void NoteHitPrecisionLogic::OnShieldHit_Fake(const Ref<TileBase>& tile, Vector3) {
    // Counts as a BAD press, but isn't stored, and OnTileHit_PointerDown isn't raised, so
    // InCreaseScore gives no points for it.
    ++*Counter::bad;
    ++*Counter::tile_hit;
    ResetPerfectStreak();
    core->CheckFeverModeCond();
    OnHitPrecisionDetermined.Raise(tile->lane, HitPrecision::BAD);
}

// Of a watched run only the score is known.
void NoteHitPrecisionLogic::ShowWatchedHit(const Ref<TileBase>& tile, Vector3 position) {
    if (!core->spectatorReady || !core->inspectedPlayer) return;
    const auto& points = *config::ConfigManager::Instance()->configs;
    const int gain = core->GetLastSpectatorScore();
    // GOOD is never given. With 50 points for PERFECT and 30 for GREAT, a gain of 60 shows
    // PERFECT, 40 GREAT and 20 BAD.
    const auto grade = gain > points.SCORE_PERFECT ? HitPrecision::PERFECT
                       : gain < points.SCORE_GREAT ? HitPrecision::BAD
                                                   : HitPrecision::GREAT;
    PerfectStreak(grade);
    tile->Haptic(grade, std::nullopt);  // so it knows its word; a watched board doesn't vibrate
    OnTileHit_PointerDown.Raise({tile, position, grade});
}

// --- counts

void NoteHitPrecisionLogic::CountHitStatus(HitPrecision grade) {
    switch (grade) {
        case HitPrecision::PERFECT:
            ++*Counter::perfect;
            break;
        case HitPrecision::GREAT:
            ++*Counter::great;
            break;
        case HitPrecision::GOOD:
            ++*Counter::good;
            break;
        case HitPrecision::BAD:
            ++*Counter::bad;
            break;
        case HitPrecision::NONE:
            break;
    }
}

void NoteHitPrecisionLogic::PerfectStreak(HitPrecision grade) {
    if (!CheckIsPassStreak(grade)) return ResetPerfectStreak();
    Counter::current_perfect_streak = ++per_streak;
    // The best streak survives a break: 5 good presses, a BAD and 3 more leave 3 as the current
    // and 5 as the best.
    Counter::perfect_streak = std::max<int>(Counter::perfect_streak, per_streak);
}

void NoteHitPrecisionLogic::ResetPerfectStreak() { Counter::current_perfect_streak = per_streak = 0; }
void NoteHitPrecisionLogic::OnMiss(const OnLoseContext&) { ResetPerfectStreak(); }
void NoteHitPrecisionLogic::OnReplay(const app::ReplaySignal&) { per_streak = 0; }

// --- questions

HitPrecision NoteHitPrecisionLogic::GetHitPrecisionForNote(int noteOrder) const {
    const auto found = _cacheNoteHitPrecisionDict.find(noteOrder);
    return found == _cacheNoteHitPrecisionDict.end() ? HitPrecision::NONE : found->second.Hit;
}

bool NoteHitPrecisionLogic::GetSnapPosition(const Ref<TileBase>& tile, Vector3& position) const {
    position = Vector3::Zero;
    // Only tiles graded PERFECT or GREAT snap; for others, and for null, the position stays zero.
    if (!tile || !CheckIsPassStreak(GetHitPrecisionForNote(tile->noteData->noteOrder))) return false;
    const auto line = perfecLine->Position();
    position = {core->GetXByLane(tile->lane), line.y, line.z};
    return true;
}

void NoteHitPrecisionLogic::Describe(TypeBuilder<NoteHitPrecisionLogic>& t) {
    t.Base<Component>();
    t.InjectOptional<&NoteHitPrecisionLogic::_signalBus>();
}
REGISTER_COMPONENT(NoteHitPrecisionLogic);

}  // namespace gameplay
