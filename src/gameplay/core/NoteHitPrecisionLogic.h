// Grades each press by how far its tile stands from the hit line, counts the grades and the streak of good ones, and
// tells score, combo and effects:
//
//     NoteHitPrecisionLogic::OnTileHit_PointerDown.Add(this, &Score::OnPress);   // OnTileHit_PointerDownArgs
//
// A held tile is told again at each of its ticks, with the grade of its press.
#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "gameplay/core/HitPrecision.h"
#include "gameplay/core/revive/LoseContexts.h"
#include "gameplay/tiles/ISnapPosition.h"

namespace app {
class SignalBus;
struct ReplaySignal;
}  // namespace app

namespace gameplay {

class GamePlayCore;

class NoteHitPrecisionLogic : public Component, public ISnapPosition {
public:
    [[clang::no_destroy]] static inline Event<const OnTileHit_PointerDownArgs&> OnTileHit_PointerDown;
    // With the lane; also BAD for each press that the shield took.
    [[clang::no_destroy]] static inline Event<int, HitPrecision> OnHitPrecisionDetermined;
    [[clang::no_destroy]] static inline Event<const Ref<TileBase>&, Vector3, float> OnTileHit_PointerUp;
    [[clang::no_destroy]] static inline Event<const Ref<TileBase>&, Vector3, HitPrecision> OnShieldHit_FakeScore;

    void OnGameStarted(int loop);
    void OnHit_Begin(const Ref<TileBase>& tile, Vector3 position);
    void OnTileHold(const Ref<TileBase>& tile, Vector3 position);
    void OnShieldHit_Fake(const Ref<TileBase>& tile, Vector3 position);
    void OnMiss(const OnLoseContext& context);
    void OnReplay(const app::ReplaySignal& signal);

    OnTileHit_PointerDownArgs ProcessNoteHitPrecision(const Ref<TileBase>& tile, Vector3 position);
    static void CountHitStatus(HitPrecision grade);
    void PerfectStreak(HitPrecision grade);
    void ResetPerfectStreak();
    static bool CheckIsPassStreak(HitPrecision grade) {
        return grade == HitPrecision::PERFECT || grade == HitPrecision::GREAT;
    }
    HitPrecision GetHitPrecisionForNote(int noteOrder) const;  // NONE for a note that was not pressed
    bool GetSnapPosition(const Ref<TileBase>& tile, Vector3& position) const override;

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<NoteHitPrecisionLogic>& t);

private:
    void OnResumed();
    bool IsOnStandingBoard(const Ref<TileBase>& tile);
    void ShowWatchedHit(const Ref<TileBase>& tile, Vector3 position);

    Ref<GamePlayCore> core;
    // How far from the line a press may be, in world units.
    float distancePerfect = 0;
    float distanceGreat = 0;
    float distanceGood = 0;
    Ref<SceneObject> perfecLine;
    std::map<int, OnTileHit_PointerDownArgs> _cacheNoteHitPrecisionDict;  // of this pass, by the note's order
    Ref<app::SignalBus> _signalBus;
    int per_streak = 0;
    double resumedAt = -1;
    std::optional<int> partnerOfResume;  // the order of its note
};

}  // namespace gameplay
