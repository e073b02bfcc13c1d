#include "gameplay/core/NoteHitPrecisionLogic.h"

#include "app/SignalBus.h"
#include "app/signals/GameplaySignals.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/tiles/TileBase.h"

namespace gameplay {

void NoteHitPrecisionLogic::OnGameStarted(int) {
    const auto core = GamePlayCore::Instance();
    distancePerfect = core->getDistantPerfect();
    distanceGreat = core->getDistantGreat();
    distanceGood = core->getDistantGood();
    _cacheNoteHitPrecisionDict.clear();
}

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
    Counter::perfect_streak = std::max<int>(Counter::perfect_streak, per_streak);
}

void NoteHitPrecisionLogic::ResetPerfectStreak() { Counter::current_perfect_streak = per_streak = 0; }

HitPrecision NoteHitPrecisionLogic::GetHitPrecisionForNote(int noteOrder) const {
    const auto found = _cacheNoteHitPrecisionDict.find(noteOrder);
    return found == _cacheNoteHitPrecisionDict.end() ? HitPrecision::NONE : found->second.Hit;
}

// --- still to come

void NoteHitPrecisionLogic::OnHit_Begin(const Ref<TileBase>&, Vector3) {}
void NoteHitPrecisionLogic::OnTileHold(const Ref<TileBase>&, Vector3) {}
void NoteHitPrecisionLogic::OnShieldHit_Fake(const Ref<TileBase>&, Vector3) {}
void NoteHitPrecisionLogic::OnMiss(const OnLoseContext&) {}
void NoteHitPrecisionLogic::OnReplay(const app::ReplaySignal&) {}
OnTileHit_PointerDownArgs NoteHitPrecisionLogic::ProcessNoteHitPrecision(const Ref<TileBase>& tile, Vector3 position) {
    return {tile, position};
}
bool NoteHitPrecisionLogic::GetSnapPosition(const Ref<TileBase>&, Vector3& position) const {
    position = Vector3::Zero;
    return false;
}

void NoteHitPrecisionLogic::Describe(TypeBuilder<NoteHitPrecisionLogic>& t) {
    t.Base<Component>();
    t.InjectOptional<&NoteHitPrecisionLogic::_signalBus>();
}
REGISTER_COMPONENT(NoteHitPrecisionLogic);

}  // namespace gameplay
