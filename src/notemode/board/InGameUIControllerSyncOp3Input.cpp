// Touches, and the two ways in which a run is lost.
#include "app/LogV2.h"
#include "app/kit/CorHelpers.h"
#include "config/GameConst.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/ui/HitBox.h"
#include "notemode/board/Surroundings.h"
#include "notemode/effects/NoteDie.h"
#include "notemode/effects/PianoUtils.h"
#include "notemode/notes/NoteBonus.h"
#include "notemode/notes/NoteMultiSyncOp3.h"
#include "notemode/notes/NoteSimpleSyncOp3.h"
#include "notemode/notes/NoteStartSyncOp3.h"
#include "songs/audio/AudioEffectManager.h"

namespace notemode {

using NoteBoard = InGameUIControllerSyncOp3;
using GameState = DarezUzadidedaGamePlaySyncOp3::GameState;

namespace {

// HitTest tells the kinds of note apart by these name parts, so a renamed note object may no
// longer be pressed.
bool NameHas(const Ref<SceneObject>& object, std::string_view part) {
    return object->Name().find(part) != std::string::npos;
}

// Both edges belong to the row: a note at y 100 that is 300 high takes touches from 100 through
// 400.
bool IsInRow(const NoteBase& note, float y) { return y >= note.Y() && y <= note.Y() + float(note.height); }

}  // namespace

// ---- fingers

NoteBoard::Finger NoteBoard::RecordOf(int fingerId) {
    // The index operator makes an empty entry for a new finger, which is filled at once, so
    // callers never get null. Later calls return the same record until ResetTouch erases it.
    auto& record = dicTouchCover[fingerId];
    if (!record) record = MakeShared<TouchCover>(fingerId);
    return record;
}

void NoteBoard::OnProcessInputControl() {
    if (!canTouch) return;
    for (const auto& touch : Touches::All()) {
        const auto record = RecordOf(touch.id);
        record->position = WithZ(touch.position, 0);
        record->phase = touch.phase;
        ProcessControlTouch(record);
    }
}

void NoteBoard::ProcessControlTouch(const Finger& touch) {
    if (!touch || !gameStarted) return;
    // This leans on the order of TouchPhase: below Ended, anything but Began is a finger still
    // down; Ended and whatever follows it let go.
    if (touch->phase == TouchPhase::Began)
        HitTest(touch);
    else if (touch->phase < TouchPhase::Ended)
        OnHoldTouch(touch);
    else
        ResetTouch(touch);
}

void NoteBoard::OnHoldTouch(const Finger& touch) {
    const auto held = dicTouch.find(touch->fingerId);
    if (held == dicTouch.end() || !held->second) return;
    // Copied out of the map, since ResetTouch erases the entry that `held` points to and the note
    // is still used afterwards.
    const auto note = held->second;
    if (note->isMoveComplete) ResetTouch(touch);
    note->OnKeepTouch();
    note->ActiveNotes();
}

void NoteBoard::ResetTouch(const Finger& touch) {
    // The entry leaves the map before the note is told, so a note that calls back into dicTouch no
    // longer finds itself bound.
    if (const auto held = dicTouch.extract(touch->fingerId); held && held.mapped()) held.mapped()->OnKeepTouchEnd();
    dicTouchCover.erase(touch->fingerId);
}

void NoteBoard::LetGoOfHolds() {
    // The map is emptied first and the loop walks the old contents, so calls from the notes cannot
    // disturb the iteration.
    for (const auto& [finger, note] : std::exchange(dicTouch, {}))
        if (note) note->OnKeepTouchEnd();
}

void NoteBoard::CacheTouchForNote(const Finger& touch, const Ref<NoteMultiSyncOp3>& multi) {
    dicTouch[touch->fingerId] = multi;
}

void NoteBoard::ClearCacheTouchForNote(const Finger& touch, const Ref<NoteMultiSyncOp3>& multi) {
    // Both finger and note must match; a late call from one note leaves alone another that the
    // finger has taken since.
    std::erase_if(dicTouch, [&](const auto& held) { return held.first == touch->fingerId && held.second == multi; });
}

// ---- what a new finger hits

Vector3 NoteBoard::GetRootPositionHit(const Finger& touch) const {
    // Rows and lanes are compared in these board coordinates, while ObjectInStrip compares hit
    // boxes with the plain world position.
    return OnBoard(noteCamera->ScreenToWorld(touch->position));
}

// Hit boxes reach beyond their notes; of two that overlap, the one that still waits is meant.
Ref<SceneObject> NoteBoard::ObjectInStrip(Vector2 world) const {
    const auto isHit = [&](const Note& note) {
        if (!note || !note->Object()->IsActiveInScene()) return false;
        const auto bounds = note->GetComponent<HitBox>()->Bounds();
        // The right edge is left out, so boxes that touch side by side do not both claim a finger.
        // At the top, a touch up to overlapValue above the box still counts.
        return world.x >= bounds.x && world.x < bounds.x + bounds.width && world.y >= bounds.y &&
               world.y - overlapValue <= bounds.y + bounds.height;
    };
    // The order is the priority: start tile, unfinished bonus box, waiting note, pressed note, and
    // last a finished box.
    if (isHit(startObj->GetComponent<NoteBase>())) return startObj;
    if (const auto box = std::ranges::find_if(boxes, isHit); box != boxes.end() && !(*box)->isFinish)
        return (*box)->Object();
    // A pressed note is remembered and returned if nothing waits under the finger, so that HitTest
    // does not take the touch for a tap on the background.
    Ref<SceneObject> pressed;
    for (const auto& note : listNoteActive) {
        if (!isHit(note)) continue;
        if (note->isClickable) return note->Object();
        pressed = note->Object();
    }
    if (const auto box = std::ranges::find_if(boxes, isHit); !pressed && box != boxes.end()) return (*box)->Object();
    return pressed;
}

void NoteBoard::HitTest(const Finger& touch) {
    if (!noteCamera) return app::LogV2::Log("noteCamera null ??");
    if (!gameplay) return app::LogV2::LogError("gameplay null??");
    const auto hit = ObjectInStrip(noteCamera->ScreenToWorld(touch->position).XY());
    if (!hit) return BackGroundHit(touch);
    StartButtonHit(touch, hit);
    GoOnAfterContinue();
    // Asked only after the start tile and the continue have been handled, so the tap that sets a
    // run going can press a note in the same call.
    if (!gameplay->IsRunning()) return;
    if (NameHas(hit, "simple_"))
        SimpleNoteHit(touch, hit);
    else if (NameHas(hit, "multi_"))
        MultiNoteHit(touch, hit);
    else if (const auto box = NameHas(hit, "bonus") ? hit->GetComponent<NoteBonus>() : nullptr)
        box->Press(nullptr, 1, nullptr);
}

void NoteBoard::StartButtonHit(const Finger& touch, const Ref<SceneObject>& hit) const {
    if (gameplay->CurrentState() == GameState::Playing || !NameHas(hit, "start")) return;
    if (const auto start = hit->GetComponent<NoteStartSyncOp3>()) start->Press(touch, 1, nullptr);
}

void NoteBoard::GoOnAfterContinue() {
    if (gameplay->CurrentState() != GameState::Continue) return;
    // While this is set, IncreasePressSuccessSync anchors afresh at the press instead of measuring
    // drift from the old line.
    cacheForContinue = true;
    gameplay->OnStartGame(false);
}

bool NoteBoard::NoteHit(const Finger& touch, const Note& note) const {
    if (!note || !CanTouchNote(*note) || !Config().PERPECT_MODE) return false;
    // Read before Press, which may change it; MultiNoteHit needs to know how the note stood when
    // the finger came down.
    const bool wasWaiting = note->isClickable;
    note->Press(touch, offPerfect ? 3 : note->GetModePerfect(GetPerfectLocation(), GetRootPositionHit(touch)),
                noteCamera);
    return wasWaiting;
}

void NoteBoard::SimpleNoteHit(const Finger& touch, const Ref<SceneObject>& hit) const {
    NoteHit(touch, hit->GetComponent<NoteSimpleSyncOp3>());
}

// A second touch on the held half of a pair must not set it burning again, with no finger bound to it.
void NoteBoard::MultiNoteHit(const Finger& touch, const Ref<SceneObject>& hit) const {
    const auto note = hit->GetComponent<NoteMultiSyncOp3>();
    if (NoteHit(touch, note)) note->OnShowUIWhenPress(GetRootPositionHit(touch));
}

NoteBoard::Note NoteBoard::GetLastNoteCanTouch() const {
    // The first waiting note in list order, or null when none waits. ResetPosListNotes and
    // ShowWrongTap also take it as the note that is due.
    const auto first = std::ranges::find_if(listNoteActive, [](const Note& note) { return note && note->isClickable; });
    return first == listNoteActive.end() ? nullptr : *first;
}

bool NoteBoard::CanTouchNote(const NoteBase& note) const {
    const auto first = GetLastNoteCanTouch();
    // Notes go in order: if A, B and C wait, B is refused until A is pressed, unless B is silent.
    // When none waits, silent notes are refused too.
    return first && (first.Get() == &note || note.isSilentNote);
}

void NoteBoard::BackGroundHit(const Finger& touch) {
    // The fault is judged before a continue is resumed, so the tap that resumes a run is not
    // measured against the state it brings about.
    if (gameplay->IsRunning() && CheckGameOver(touch)) GameOverByPressWrong(touch);
    GoOnAfterContinue();
}

void NoteBoard::PlayAutoGame() {
    gameplay->isListenThisSong = true;
    startObj->SetActive(false);
    gameplay->OnStartGame(false);
}

void NoteBoard::SetEffectPerfect(const NoteBase& parent, int mode) const {
    // More than three entries are required because the column, 0 to 3, is used as the index below.
    if (mode != 3 || effectPerfect.size() <= 3) return;
    const auto& effect = effectPerfect[static_cast<size_t>(parent.indexColumn)];
    // The effect is placed once, on first use: column 0 at -405, 1 at -135, 2 at 135, 3 at 405.
    // After that it stays in its lane.
    if (effect->Object()->LocalPosition().x > 1200)  // where it waits
        app::CorHelpers::SetLocalX(effect->Object(), float(parent.indexColumn * 270 - 405));
    effect->Clear();
    effect->Play();
}

// ---- faults

// Wrong is only a tap beside a note that still waits.
bool NoteBoard::CheckGameOver(const Finger& touch) const {
    constexpr size_t looked = 6;
    const auto place = GetRootPositionHit(touch);
    if (place.y <= startObj->LocalPosition().y + NoteBase::TapHeight) return false;
    // The count is capped by the list's size, as a span must not be asked for more than it holds.
    for (const auto& note : std::span(listNoteActive).first(std::min(looked, listNoteActive.size()))) {
        if (!note || !IsInRow(*note, place.y)) continue;
        const float left = note->Object()->LocalPosition().x;
        // The first note whose row holds the tap decides alone. With its left edge at 270 and a
        // width of 270, a tap at 600 is wrong and one at 400 is not, and only while the note
        // waits.
        return (place.x < left || place.x > left + tileWidth()) && note->isClickable;
    }
    return false;
}

bool NoteBoard::CheckGameOver(Vector3 vecBottom) {
    // By index, for a press may shift notes and make new ones.
    for (size_t i = 0; i < listNoteActive.size(); ++i) {
        // A copy, because a reference into the list could dangle once Press changes it.
        const auto note = listNoteActive[i];
        if (!note || note->isFinish) continue;
        // The list runs from the bottom up, so the first unfinished note that has not yet passed
        // the edge ends the search.
        if (note->GetTopHeightForPass() >= vecBottom.y) return false;
        if (!NoteBase::PlaysItself()) {
            BeginGameOver();
            RunRoutine(ShowMissedNote(note));
            return true;
        }
        // When notes play themselves no finger is needed; the record of finger 0 stands in and is
        // made if absent.
        note->Press(RecordOf(0), 1, noteCamera);
        if (const auto hold = note.As<NoteMultiSyncOp3>()) hold->OnShowUIWhenPress({});
    }
    return false;
}

void NoteBoard::BeginGameOver() const {
    // Both faults begin here and finish in EndGameOver, which their routines call only after the
    // camera has shown the note.
    gameplay->ChangeStatusToGameOver();
    ForceStopSound();
    onMiss->Raise();
    songs::AudioEffectManager::Instance()->PlayMissNote();
}

void NoteBoard::EndGameOver() const { IsBattle() ? CallMeDieOnline() : gameplay->ProcessGameOverEvent(); }

void NoteBoard::CallMeDieOnline() const {
    gameplay->SetCurrentState(GameState::GameOver);
    app::MessageBus::Announce({app::MessageBusType::OnMeDieOnline});
}

void NoteBoard::GameOverByPressWrong(const Finger& touch) {
    BeginGameOver();
    GenerateNoteDie(touch);
    RunRoutine(ShowWrongTap());
}

void NoteBoard::GenerateNoteDie(const Finger& touch) const {
    const auto place = GetRootPositionHit(touch);
    // Must be found before it is used below. BackGroundHit comes here only after CheckGameOver has
    // met a note in this row; of several, the last one counts.
    Note row;
    for (const auto& note : listNoteActive)
        if (note && IsInRow(*note, place.y)) row = note;
    const auto marker = Instantiate(noteDie, lineRoot);
    marker->Object()->SetLocalScale(1);
    // The marker snaps to the left edge of the tapped lane: at a width of 270, a tap at 600 gives
    // 2 whole lanes and so 540.
    marker->Object()->SetLocalPosition(
        Vector3{tileWidth() * std::trunc(place.x / tileWidth()), row->Y(), row->Object()->LocalPosition().z});
    marker->Setup(row->height);
    // The two times add up to the 2 after which the marker is destroyed.
    marker->FadeOut(1.6f, 0.4f);
    Destroy(marker->Object(), 2);
}

// The note that was due comes to the line.
Routine NoteBoard::ShowWrongTap() {
    co_await Seconds(0.4);
    // With one note or none the camera stays where it is, but the run is still ended below.
    if (listNoteActive.size() > 1) {
        const auto waiting = GetLastNoteCanTouch();
        const auto note = waiting ? waiting : listNoteActive.front();
        const auto camera = noteCamera->Object();
        note->ResetClickable();
        // These are world positions, unlike the local ones used elsewhere. A note 3 above
        // perfectRoot with a NOTE_CENTER of 50 gives a way of 3.5.
        const float way = note->Object()->Position().y - perfectRoot->Position().y + Config().NOTE_CENTER / 100;
        MoveYTo(camera, camera->Position().y + way, 0.5f);
        co_await Seconds(0.8);
    }
    EndGameOver();
}

// The note is taken by value, since the caller returns long before this routine is done.
Routine NoteBoard::ShowMissedNote(Note missed) {
    co_await Seconds(0.4);
    const auto camera = noteCamera->Object();
    const float back = missed->GetDistanceAcceptPass() - Config().PERPECT_LOCATION -
                       Config().PERPECT_LOCATION_Y_SPRITE - Config().NOTE_CENTER;
    const auto from = camera->LocalPosition();
    PianoUtils::DoTweenMoveEasyType(camera, nullptr, from, from - Vector3{0, std::min(*scale, 1.0f) * back, 0}, "",
                                    Ease::InOutQuad, 0.5f);
    co_await Seconds(0.4);
    // Runs alongside: the blinking takes 0.9 seconds, while EndGameOver follows after 0.5.
    RunRoutine(EffectDieByMissing(missed));
    co_await Seconds(0.5);
    // Checked again, as the note may have gone during the waits.
    if (missed) missed->ResetClickable();
    EndGameOver();
}

// The board's own routine, for the note's would end when it is hidden.
Routine NoteBoard::EffectDieByMissing(Note blinking) {
    // Nine steps, shown on the even ones, so the note ends visible.
    for (int i = 0; i <= 8 && blinking; ++i) {
        blinking->Object()->SetActive(i % 2 == 0);
        co_await Seconds(0.1);
    }
}

}  // namespace notemode
