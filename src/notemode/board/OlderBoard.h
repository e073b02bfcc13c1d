// The older twins of game state, board and music control, on which the older duel is played ("notemode/older_board").
// The developers' commands and the older tutorial reach them through their own static instances. They are the current
// classes but for what stands here.
#pragma once
#include "notemode/board/CantivoSoundControlSyncOp3.h"
#include "notemode/board/DarezUzadidedaGamePlaySyncOp3.h"
#include "notemode/board/InGameUIControllerSyncOp3.h"

namespace engine {
class Label;
}

namespace notemode {

class RecordView;

// Keeps six notes on the board, where the chart has them; shows its score in a label, and its stars in two rows.
class DarezUzadidedaGamePlay : public DarezUzadidedaGamePlaySyncOp3 {
public:
    static inline Static<Ref<DarezUzadidedaGamePlay>> m_Instance;

    Ref<RecordView> recordviewStars, recordviewCrowns;
    Ref<Label> lbScoreDisplay;
    Ref<Animator> bgAnimator;

    void ResetGame() override;
    bool CanContinue() const override;
    void ContinueGame(bool afterPausing) override;
    void ShowRecordProgress(int stars) override;

    // For developers, beside GMSetGameSpeed and GMSetAutoPlay. Nothing happens without such a board.
    static void GMPauseGame();
    static void GMContinueGame();

    void OnCreate() override;
    static void Describe(TypeBuilder<DarezUzadidedaGamePlay>& t);

protected:
    int NotesOnBoard() const override { return 6; }
    bool IsPassedOver(const NoteData&, float) const override { return false; }
    int LaneOf(const NoteData& note) const override { return note.laneIndex; }
    void ShowScore(bool isShown) override;
    void RenderScore() override;
    const char* StartOrigin(bool isOnline) const override;
};

// It reads touches from the beginning.
class InGameUIController : public InGameUIControllerSyncOp3 {
public:
    static inline Static<Ref<InGameUIController>> Instance;

    void OnCreate() override;
    static void Describe(TypeBuilder<InGameUIController>& t) { t.Base<InGameUIControllerSyncOp3>(); }
};

class CantivoSoundControl : public CantivoSoundControlSyncOp3 {
public:
    static void Describe(TypeBuilder<CantivoSoundControl>& t) { t.Base<CantivoSoundControlSyncOp3>(); }
};

}  // namespace notemode
