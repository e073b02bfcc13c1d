/*
 * Takes a tap note through waiting and pressed, with no score or board involved. Setup and Reset
 * both end in Wait, so a reused note starts with its unpressed look and can be pressed again.
 * Press leaves that state once and hands the change of look to the virtual EffectWhenFinish.
 */
#include "notemode/notes/NoteSimple.h"

#include "notemode/board/Surroundings.h"

namespace notemode {

REGISTER_COMPONENT(NoteSimple);

void NoteSimple::Describe(TypeBuilder<NoteSimple>& t) {
    using N = NoteSimple;
    t.Base<Component>();
    t.Fields<&N::sprite, &N::pressNoteSimple, &N::onNoteSimple, &N::notePoint, &N::poolRoot, &N::firstNote>();
}

void NoteSimple::Setup(const Shared<NoteData>& _data, Vector3 _spawnPos, int _coffLoop, int _tileIndex, int _column,
                       bool _isSilentNote) {
    data = _data;
    coffLoop = _coffLoop;
    tileIndex = _tileIndex;
    indexColumn = _column;
    isSilentNote = _isSilentNote;
    Object()->SetLocalPosition(_spawnPos);
    Object()->SetActive(true);
    Wait();
}

void NoteSimple::Reset() {
    // Without a pool the note stays under its present parent. Reset does not hide it either way.
    if (poolRoot) Object()->SetParent(poolRoot, Keep::Local);
    isSilentNote = false;
    Wait();
}

void NoteSimple::Wait() {
    isClickable = true;
    isFinish = false;
    if (onNoteSimple) sprite->sprite = onNoteSimple;
    Show(notePoint, true);
}

void NoteSimple::Press(const Shared<TouchCover>& _touchCover, int, const Ref<Camera>&) {
    touchCover = _touchCover;
    // A repeated press still renews touchCover, but changes nothing else.
    if (!std::exchange(isClickable, false)) return;
    isFinish = true;
    EffectWhenFinish();
}

void NoteSimple::EffectWhenFinish() {
    if (pressNoteSimple) sprite->sprite = pressNoteSimple;
    Show(notePoint, false);
}

int NoteSimple::GetModePerfect(Vector3 vecPerfect, Vector3 pressLocation) const {
    // The centre is taken from the local position, so both arguments must be in the parent's
    // units.
    return GradeOfPress(vecPerfect.y, pressLocation.y, Object()->LocalPosition().y + Config().NOTE_CENTER);
}

}  // namespace notemode
