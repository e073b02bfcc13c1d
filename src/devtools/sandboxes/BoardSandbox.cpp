/*
 * Plays a fixed list of notes on the board, round after round, and lets three shows take the place
 * of a round. Begin lays out the board through SetUp, starts it and adds the extra templates; the
 * board's events for a loss and for the end of a round lead through BeginSoon back to Begin. Each
 * show first passes Interrupt, which stops the round and lays out a fresh board. Meanwhile the
 * session holds a made-up song, and OnDestroy puts the former one back.
 */
#include "devtools/sandboxes/BoardSandbox.h"

#include "devtools/DeveloperEntry.h"
#include "engine/motion/After.h"
#include "engine/sound/AudioClip.h"
#include "gameplay/effects/SkipTileEffect.h"
#include "gameplay/effects/hints/TutorialInGameManager.h"
#include "gameplay/tiles/drag/LongNoteHoldCut.h"
#include "gameplay/tiles/start/TileStart.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"

namespace devtools {

DEVELOPER_ENTRY("Sandboxes/Board", From::Home, [] { OpenSandbox("BoardSandbox"); });

void BoardSandbox::OnStart() {
    const auto session = player::GlobalService::Instance();
    songBefore = session->CurrentSongPlay();
    songStarts = session->CountSongStart();
    song = MakeShared<songs::ConfigSongDataItem>();
    song->songName = "Sandbox";
    song->singerName = "Developers";
    song->noteTimeUnit = 500;
    session->SetCurrentSongPlay(song);
    session->moodMapListNew.clear();
    board->OnGameStart.Add(this, [this](int) {
        isShowRunning = false;
        After(board, 0, &Component::StopRoutines);  // one of them would keep the start in the player's records
        // songStarts was read once in OnStart, so each start writes back that same number, however
        // many rounds have gone by.
        After(this, 0, [this] { player::GlobalService::Instance()->SetCountSongStart(songStarts); });
    });
    board->OnLoseGame.Add(this, [this] { RunRoutine(BeginSoon()); });
    board->OnGameEndRound.Add(this, [this](int) { RunRoutine(BeginSoon()); });
    Begin();
}

void BoardSandbox::OnDestroy() {
    const auto session = player::GlobalService::Instance();
    // A song that something else has made current meanwhile is left alone.
    if (session && song && session->CurrentSongPlay() == song) session->SetCurrentSongPlay(songBefore);
}

// Before the pass is over, for that would lead to a result.
Routine BoardSandbox::BeginSoon() {
    board->ForcePause();
    co_await Seconds(1);
    Begin();
}

void BoardSandbox::SetUp() {
    gameplay::NoteList played;
    float end = 0;
    for (const auto& written : notes) {
        const auto& note = played.emplace_back(MakeShared<gameplay::NoteData>(written));
        note->noteOrder = static_cast<int>(played.size()) - 1;
        note->timeAppearScaleApplied = note->timeAppear;
        note->durationScaleApplied = note->duration;
        note->nodeID = 96 + note->laneIndex;
        note->forceLanePos = true;
        // The largest end counts, not that of the last note listed, for a long early note may
        // outlast it.
        end = std::max(end, note->timeAppear + note->duration);
    }
    constexpr int Rate = 1000, FourTilesASecond = 1900;
    // The length is rounded up to whole seconds first: an end of 12.3 gives 18 * 1000 samples, or
    // 18 s. Without notes it is 5 s.
    const auto silence = AudioClip::FromSamples("silence", std::vector<float>(CeilToInt(end + 5) * Rate), 1, Rate);
    board->Setup("0", "1", false, played, silence, nullptr, {}, FourTilesASecond / 2, 1, nullptr);

    // What was laid on the board goes with its parent, so nothing piles up; at the first call
    // there is none yet.
    if (copies) Destroy(copies);
    copies = SceneObject::Make("Extras", Object());
}

void BoardSandbox::Begin() {
    SetUp();
    board->StartGame();
    copies->SetPosition(board->syncLine->Position().XY());
    for (const auto& extra : extras) Instantiate(extra, copies);
    for (const auto& cut : copies->GetAllInChildren<gameplay::LongNoteHoldCut>())
        cut->HoldTriggerAtYPosition = board->syncLine;
}

bool BoardSandbox::Interrupt() {
    // The exchange sets the flag and yields its old value in one step: the first call goes on, a
    // second finds true and leaves the running show alone.
    if (std::exchange(isShowRunning, true)) return false;
    // Ends a BeginSoon that still waits out its second and would start a round in the midst of the
    // show.
    StopRoutines();
    board->Stop();
    SetUp();
    return true;
}

void BoardSandbox::Practise() {
    if (!Interrupt()) return;
    const auto tutorial = Instantiate(practice, copies);
    tutorial->SetPosition(board->trans->Position().XY());
    tutorial->GetComponent<gameplay::TutorialInGameManager>()->SetupTutorial();
}

void BoardSandbox::Skip() {
    if (!Interrupt()) return;
    // Assigned, not added, so that skipping again leaves one callback and one Begin.
    gameplay::SkipTileEffect::Instance()->OnCompleted = {this, &BoardSandbox::Begin};
    board->PlaySkipEffect();
}

void BoardSandbox::Announce() {
    if (!Interrupt()) return;
    const auto tile = Instantiate(announcement, copies)->GetComponent<gameplay::TileStart>();
    tile->ShowAtLane(2);
    tile->ToggleInteractableState(true);
}

void BoardSandbox::Describe(TypeBuilder<BoardSandbox>& t) {
    t.Base<Component>();
    t.Fields<&BoardSandbox::board, &BoardSandbox::notes, &BoardSandbox::extras, &BoardSandbox::practice,
             &BoardSandbox::announcement>();
    t.Operations<&BoardSandbox::Practise, &BoardSandbox::Skip, &BoardSandbox::Announce>();
}
REGISTER_COMPONENT(BoardSandbox);

}  // namespace devtools
