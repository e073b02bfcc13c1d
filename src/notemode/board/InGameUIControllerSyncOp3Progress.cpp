// The way through the chart. A note's event is 1 on the first one, 2k on the last of section k and 2k + 1 on the one
// after it; so above 5 a pass ends.
#include "app/LogV2.h"
#include "app/MainThread.h"
#include "engine/draw/Camera.h"
#include "notemode/board/CantivoSoundControlSyncOp3.h"
#include "notemode/board/Surroundings.h"
#include "songs/audio/CantivoNativeAudio.h"

namespace notemode {

using NoteBoard = InGameUIControllerSyncOp3;
using songs::CantivoNativeAudio;

// Notes that the board has passed over are counted first, so that no star is lost with them.
void NoteBoard::IncreasePressSuccess(const Shared<NoteData>& noteData) {
    if (!std::ranges::count(LProgressNoteEvent, noteData->noteOrder)) {
        const auto& notes = *CantivoGameplayData::notesData;
        const int firstMissing = LProgressNoteEvent.empty() ? noteData->noteOrder : LProgressNoteEvent.back() + 1;
        for (int order = firstMissing; order < std::min<int>(noteData->noteOrder, int(notes.size())); ++order) {
            LProgressNoteEvent.push_back(order);
            CountNote(notes[static_cast<size_t>(order)]);
        }
        LProgressNoteEvent.push_back(noteData->noteOrder);
    }
    CountNote(noteData);
}

void NoteBoard::CountNote(const Shared<NoteData>& noteData) {
    auto& game = GameData();
    const int event = noteData->noteEvent;
    ++game.inGamePointPress;
    if (event <= 0 || (event == 1 && game.inGameTrack == 0)) return;
    if (event % 2 == 0) return EndSection(noteData);
    if (event == 1) game.SetSpeed(Song().GetSpeedinGameTrack(game.inGameTrack));
    game.SetCameraSpeed();
}

// Three stars in the first pass, two crowns in the second, and the last at the end of the third.
void NoteBoard::EndSection(const Shared<NoteData>& noteData) {
    auto& game = GameData();
    if (noteData->noteEvent > 5) {
        LProgressNoteEvent.clear();
        RunRoutine(StopAudioSong(noteData));
    }
    const int track = ++game.inGameTrack;
    const int star = track <= 4 ? track : track == 6 ? 5 : track == 9 ? 6 : 0;
    if (star == 0 || game.Star() >= CantivoGameplayData::MostStars || CantivoGameplayData::IsChallengeMode()) return;
    game.SetStar(star);
    gameplay->EffectStar();
}

// ---- from pass to pass

Routine NoteBoard::StopAudioSong(Shared<NoteData> ntdata) {
    co_await Seconds((ntdata && ntdata->duration > 0 ? ntdata->duration : 0.5f) / GameData().Speed() - 0.1f);
    CantivoNativeAudio::Instance()->PlayChangeSpeedAndVolume(0, 1);
}

Routine NoteBoard::waitForLoopGame() {
    gameplay->PauseGame();
    co_await Seconds(0.2);
    app::MainThread::Do([board = Ref<NoteBoard>(this)] {
        if (board) board->ResetForNewLoop();
    });
    co_await Seconds(1.5);
    // A trip to the background may have moved the state on.
    if (gameplay->CurrentState() == DarezUzadidedaGamePlaySyncOp3::GameState::Paused) gameplay->StartGame();
}

void NoteBoard::ResetForNewLoop() {
    app::LogV2::Log("ResetForNewLoop");
    distanTouchFalse = 0;
    tileOderSync = 0;
    GameData().SetSpeed(Song().GetSpeedinGameTrack(GameData().inGameTrack));
    CantivoNativeAudio::Instance()->PlayMuteAtStart();
    CantivoNativeAudio::Instance()->SetPlayingSpeed(GameData().Speed());
    ResetPosContinue();
}

// The note that is due keeps its place on the screen.
void NoteBoard::ResetPosContinue() {
    const float offset = ResetPosListNotes();
    if (!noteCamera) return;
    const auto camera = noteCamera->Object();
    camera->SetLocalPosition(camera->LocalPosition() + Vector3{0, offset * scale, 0});
}

// Those that are still to be made must lie in step with these.
float NoteBoard::ResetPosListNotes() {
    const auto due = GetLastNoteCanTouch();
    const float offset = due ? due->posNative.y - due->Y() : 0;
    for (const auto& note : listNoteActive) {
        if (!note) continue;
        note->isNotSyncNote = false;
        note->distanTouchFalse = 0;
        note->Object()->SetLocalPosition(Vector3{note->Object()->LocalPosition().x, note->posNative.y, 0});
    }
    distanTouchFalse = 0;
    return offset;
}

// ---- music

void NoteBoard::PlaySound(const Shared<NoteData>& noteData, float fromTime, float timeKeepSong, float speed) const {
    if (audio1) audio1->PlaySound(noteData, fromTime + Config().AUDIO_DELAY_PLAY, timeKeepSong, speed);
}

void NoteBoard::PlaySoundStart() const {
    if (audio1) audio1->ResetOnStart();
}

void NoteBoard::ForceStopSound() const {
    if (audio1) audio1->ForceStopSound();
}

void NoteBoard::FadeOutSound() const {
    if (audio1) audio1->FadeOutMusic();
}

float NoteBoard::GetFormTime(const NoteData& data) const { return GameData().sections.MusicTime(data.timeAppear); }

Routine NoteBoard::WaitForPressSilentTiles(std::vector<Shared<NoteData>> obj) {
    for (const auto& note : obj) {
        if (note->noteOrder < tileOderSync - 5) continue;
        while (audio1->GetTimeInPlayNow() < GetFormTime(*note)) co_await NextFrame();
        IncreasePressSuccess(note);
    }
}

}  // namespace notemode
