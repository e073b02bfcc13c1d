/*
 * Handles a note that is done with a single press. Press locks the note first, then reports,
 * scores and changes the look, in that order. Setup must have run before, as the finishing step
 * reads the chart data.
 */
#include "notemode/notes/NoteSimpleSyncOp3.h"

#include "notemode/board/Surroundings.h"
#include "songs/audio/AudioEffectManager.h"

namespace notemode {

REGISTER_COMPONENT(NoteSimpleSyncOp3);

void NoteSimpleSyncOp3::Describe(TypeBuilder<NoteSimpleSyncOp3>& t) {
    t.Base<NoteBase>();
    t.Field<&NoteSimpleSyncOp3::notePoint>();
}

void NoteSimpleSyncOp3::Setup(const Shared<NoteData>& _data, Vector3 _spawnPos, int _coffLoop, int _tileIndex,
                              int _column, bool _isSilentNote) {
    // Done before the base Setup, so whatever that decides about the line stands.
    if (sptLine) {
        sptLine->SetEnabled(true);
        sptLine->Object()->SetActive(true);
    }
    Show(notePoint, true);
    NoteBase::Setup(_data, _spawnPos, _coffLoop, _tileIndex, _column, _isSilentNote);
}

void NoteSimpleSyncOp3::Press(const Finger& _touchCover, int mode, const Ref<Camera>& cam) {
    touchCover = _touchCover;
    if (!std::exchange(isClickable, false)) return;
    isFinish = true;
    if (addAvatar && addAvatar->IsEnabled()) songs::AudioEffectManager::Instance()->PlayEffectAddAvatar();
    ReportPress(cam);
    ScorePress(mode);
    EffectWhenFinish();
}

void NoteSimpleSyncOp3::EffectWhenFinish() {
    if (sprite && pressNoteSimple) sprite->sprite = pressNoteSimple;
    Show(notePoint, false);
    Board().UpdateNewPointInProgressShowFriend();
    // The second argument is true only for the event that closes a chart of three sections.
    CantivoGameplayData::NoteTouch(false, data->noteEvent == NoteEnd_Track3);
}

void NoteSimpleSyncOp3::SetVisible() {
    isSilentNote = isFinish = true;
    // Makes Press return early, so a touch neither scores nor plays anything.
    isClickable = false;
    sprite->SetAlpha(0.5f);
}

}  // namespace notemode
