/*
 * Holds what the kinds of notes share: their way from the pool to the board and back, and the
 * report of a press. Setup must renew whatever an earlier use may have changed, since the same
 * object serves again. A press is graded by its distance from the perfect line, and ReportPress
 * and ScorePress then hand it to the board, the sound, the signs and the score.
 */
#include "notemode/notes/NoteBase.h"

#include "config/GameConst.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawTweens.h"
#include "engine/ui/HitBox.h"
#include "notemode/board/Surroundings.h"

namespace notemode {

int GradeOfPress(float perfectLine, float finger, float noteCenter) {
    // A finger too far from the line gets 1, wherever the note is. Otherwise the note's centre
    // counts, and the limits are exclusive: with limits of 50 and 120, 49 gives 3, 50 gives 2 and
    // 120 gives 1.
    if (std::abs(finger - perfectLine) >= Config().DISTANCE_WITH_NOTE) return 1;
    const float distance = std::abs(perfectLine - noteCenter);
    return distance < Config().DISTANCE_PERFECT ? 3 : distance < Config().DISTANCE_GOOD ? 2 : 1;
}

void NoteBase::Describe(TypeBuilder<NoteBase>& t) {
    using N = NoteBase;
    t.Base<Component>();
    t.Fields<&N::sprite, &N::pressNoteSimple, &N::onNoteSimple, &N::sptLine, &N::addAvatar,
             &N::hideLineNoteWhenBestScore>();
}

// ---- pool and board

void NoteBase::SetupInPool(const Ref<SceneObject>& _rootPool) {
    poolRoot = _rootPool;
    Reset();
}

// The link to a dual partner must go, or TakesLane would still claim the partner's lane in the
// next use.
void NoteBase::Reset() {
    Object()->SetParent(poolRoot, Keep::Local);
    Object()->SetLocalScale(1);
    Object()->SetLocalPosition(Vector3{});
    dual_note_referen = nullptr;
    isClickable = true;
    isFinish = isSilentNote = isNotSyncNote = false;
}

void NoteBase::Setup(const Shared<NoteData>& _data, Vector3 _spawnPos, int _coffLoop, int _tileIndex, int _column,
                     bool _isSilentNote) {
    const auto& board = Board();
    Object()->SetActive(true);
    isNotSyncNote = false;
    distanTouchFalse = board.distanTouchFalse;
    isSilentNote = _isSilentNote;
    coffLoop = _coffLoop;
    tileIndex = _tileIndex;
    indexColumn = _column;
    // A bonus note keeps its own data; the given one serves just for its height on the board.
    if (!isBonus) data = _data;

    Object()->SetParent(board.lineRoot, Keep::Local);
    Object()->SetLocalScale(1);
    posNative = {board.tileWidth() * float(indexColumn), board.HeightOf(*_data, _spawnPos.y)};
    Object()->SetLocalPosition(Vector3{posNative.x, posNative.y + distanTouchFalse, 0});
    // Speeds below 1 are raised to 1, so the box never gets smaller than 680. A speed of 1.5 gives
    // 800, and from 2 on it stays at 920.
    SizeHitBox(680, std::max(GameData().GetSpeedSoundTrack(), 1.0f));
    height = TapHeight;
    isClickable = true;
    isFinish = false;
    if (onNoteSimple) RefeshUI();
    // Undoes the FadeOut of an earlier use.
    sprite->SetAlpha(1);
    if (isLongNote || isBonus) return;
    // The old marker goes before the board is asked; in the other order a new one would be
    // switched off again. tileIndex has to be set by now, as the spacing of friends depends on it.
    if (addAvatar) addAvatar->SetEnabled(false);
    board.CanAddAvatarToNextNotes(*this);
}

void NoteBase::SizeHitBox(float atRest, float speed) const {
    constexpr float MAX_COLLIDER_ADDITIONAL_SIZE = 240;
    GetComponent<HitBox>()->size.y = atRest + std::min(speed - 1, 1.0f) * MAX_COLLIDER_ADDITIONAL_SIZE;
}

void NoteBase::RefeshUI() const {
    if (sprite) sprite->sprite = onNoteSimple;
}

void NoteBase::FadeOut(float fadeDuration) { FadeTo(sprite, 0, fadeDuration); }

bool NoteBase::TakesLane(int lane) const {
    return indexColumn == lane || (dual_note_referen && dual_note_referen->indexColumn == lane);
}

// ---- presses

bool NoteBase::PlaysItself() { return *config::GameConst::isPlayAuto || Board().gameplay->isListenThisSong; }

int NoteBase::GetModePerfect(Vector3 vecPerfect, Vector3 pressLocation) const {
    return GradeOfPress(vecPerfect.y, pressLocation.y, Y() + Config().NOTE_CENTER);
}

void NoteBase::ReportPress(const Ref<Camera>& cam) const {
    auto& board = Board();
    const auto note = data;  // a shift may park this one
    // Read before the board is called, for the same reason as the data.
    const bool isSilent = isSilentNote;
    if (!isNotSyncNote)
        board.IncreasePressSuccessSync(
            *note, cam && touchCover ? cam->ScreenToWorld(touchCover->position) : Object()->Position());
    // A silent note has been reported to the sync above, but adds no counted press and no sound.
    if (isSilent) return;
    board.IncreasePressSuccess(note);
    board.PlaySound(note, note->timeAppear, note->timeKeepSong, GameData().Speed());
    CantivoGameplayData::NoteTouch(true, false);
}

void NoteBase::ScorePress(int mode) {
    // Automatic play gets the best grade whatever was measured. The same grade goes to the signs
    // and to the score.
    const int grade = *config::GameConst::isPlayAuto ? 3 : mode;
    InGameUIControllerSyncOp3::onTappedNote->Raise(grade);
    Board().gameplay->IncreaseAndShowScore(grade, 1);
}

}  // namespace notemode
