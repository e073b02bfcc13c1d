/*
 * Swaps the drawing of the plain notes and leaves timing and points to the base classes. For
 * holds, SetUpTileUI lays out the whole block and ActiveTouchUI the held part, both from heights
 * in board units. The BLUESKY hold scales a middle piece between two ends, while the POPULAR one
 * sets the size of sliced pictures. The POPULAR notes also pass their tileIndex along with touches
 * and the end of a hold, so that the two can be matched.
 */
#include "notemode/notes/ThemedNotes.h"

#include "engine/draw/Camera.h"
#include "notemode/board/Surroundings.h"

namespace notemode {

REGISTER_COMPONENT(BLUESKY_simple_note);
REGISTER_COMPONENT(BLUESKY_multi_note);
REGISTER_COMPONENT(POPULAR_simple_note);
REGISTER_COMPONENT(POPULAR_multi_note);
REGISTER_COMPONENT(NoteMulti_SliceSprite);

namespace {

void PlaceAtHeight(const Ref<SceneObject>& object, float y, float z) {
    object->SetLocalPosition(Vector3{object->LocalPosition().x, y, z});
}

}  // namespace

// ---- of three pieces

void BLUESKY_multi_note::Describe(TypeBuilder<BLUESKY_multi_note>& t) {
    using B = BLUESKY_multi_note;
    t.Base<NoteMultiSyncOp3>();
    t.Fields<&B::topNew, &B::middleNew, &B::botNew, &B::pointTop, &B::touchKeepNew, &B::mtile>();
}

void BLUESKY_multi_note::SetUpTileUI(Vector3 scale) {
    // For a height of 960 the stretch is (960 - 180) / 3 = 260, the pattern repeats 2.6 times and
    // the top piece lies at 260 * 3 + 90 = 870, which is 90 below the upper end.
    const float whole = float(height), stretch = (whole - 2 * sizeTopBot) / sizeMidtile;
    const auto rend = middleNew->GetComponent<SpriteRenderer>();
    // The repeat count depends on this note's height, so it is set on a copy and not on the
    // material that other notes may share.
    rend->material = mtile->Copy();
    rend->material->SetFloat("_Repeats", stretch / 100);
    middleNew->SetLocalScale({scale.x, stretch, scale.z});
    PlaceAtHeight(topNew, stretch * sizeMidtile + sizeTopBot, 0);
    PlaceAtHeight(pointTop, whole - 160, -50);
    lineSpriteTranform->SetLocalScale({100, (whole - 380) / 0.98f, 1});
    // The held part stays hidden until ActiveTouchUI first runs.
    touchKeepNew[1]->Parent()->SetActive(false);
    ShowPieces(true);
}

void BLUESKY_multi_note::ActiveTouchUI(float heightActive) {
    const float stretch = (heightActive - 2 * sizeTopBot) / sizeMidtile - 10 / InGameUIControllerSyncOp3::scale;
    touchKeepNew[1]->Parent()->SetActive(true);
    SetScaleY(touchKeepNew[1], stretch);
    // Uses the same stretch as the bar, so the cap stays on its end while it grows. The list needs
    // at least three entries.
    PlaceAtHeight(touchKeepNew[2], stretch * sizeMidtile + sizeTopBot, -100);
}

void BLUESKY_multi_note::ShowPieces(bool isShown) const {
    for (const auto& piece : {middleNew, topNew, botNew}) piece->SetActive(isShown);
}

// ---- a tap that is reported

void POPULAR_simple_note::Describe(TypeBuilder<POPULAR_simple_note>& t) {
    t.Base<NoteSimpleSyncOp3>();
    t.Fields<&POPULAR_simple_note::useNotePos, &POPULAR_simple_note::midlePoint>();
}

void POPULAR_simple_note::SetAlphaOfAll(float alpha) {
    // Gathered on first use and then kept, so renderers added later are not reached.
    if (spts.empty()) spts = Object()->GetAllInChildren<SpriteRenderer>(true);
    for (const auto& picture : spts) picture->SetAlpha(alpha);
}

void POPULAR_simple_note::Setup(const Shared<NoteData>& _data, Vector3 _spawnPos, int _coffLoop, int _tileIndex,
                                int _column, bool _isSilentNote) {
    NoteSimpleSyncOp3::Setup(_data, _spawnPos, _coffLoop, _tileIndex, _column, _isSilentNote);
    // Undoes the alpha 0 that Press may have left; a reused note would otherwise be invisible.
    SetAlphaOfAll(1);
    if (sptLine) sptLine->SetEnabled(true);
}

// The played half of a pair can be touched again, which is no hit.
void POPULAR_simple_note::Press(const Finger& _touchCover, int mode, const Ref<Camera>& cam) {
    // Read before the base Press, which clears isClickable.
    const bool wasWaiting = isClickable;
    NoteSimpleSyncOp3::Press(_touchCover, mode, cam);
    if (!wasWaiting) return;
    // Without a finger the place is zero, unless useNotePos and a camera give the note's own place
    // on the screen.
    Vector3 place = _touchCover ? _touchCover->position : Vector3{};
    if (useNotePos && cam) place = cam->WorldToScreen((midlePoint ? midlePoint : Object())->Position());
    CantivoGameplayData::NoteTouch(WithZ(place.XY(), 0), tileIndex, false);
    if (useNotePos) SetAlphaOfAll(0);
}

// ---- a hold that is reported

void POPULAR_multi_note::Describe(TypeBuilder<POPULAR_multi_note>& t) {
    using P = POPULAR_multi_note;
    t.Base<NoteMultiSyncOp3>();
    t.Fields<&P::lineScaleX, &P::addHeightLine, &P::topTails>();
}

void POPULAR_multi_note::Press(const Finger& _touchCover, int mode, const Ref<Camera>& cam) {
    NoteMultiSyncOp3::Press(_touchCover, mode, cam);
    // Kept for ActiveTouchUI, which is given no camera.
    myCam = cam;
}

void POPULAR_multi_note::OnReleaseTouch() {
    NoteMultiSyncOp3::OnReleaseTouch();
    CantivoGameplayData::NoteEnded(tileIndex);
}

void POPULAR_multi_note::OnKeepTouchEnd() {
    NoteMultiSyncOp3::OnKeepTouchEnd();
    CantivoGameplayData::NoteEnded(tileIndex);
}

void POPULAR_multi_note::SetUpTileUI(Vector3) {
    // Also arms the report in ActiveTouchUI, which takes an inactive held part as the sign of a
    // new hold.
    objActive->SetActive(false);
    sprite->Object()->SetLocalScale(1);
    sprite->size = {CACHE_WIDTH_NOTE, float(height) / 100};
    lineSprite->size = {lineScaleX, float(height) / 100 - CACHE_HEIGHT_LINE + addHeightLine};
    bgSprite->Object()->SetActive(true);
}

void POPULAR_multi_note::ActiveTouchUI(float heightActive) {
    // Divided by the parent's extra stretch to cancel it: 380 becomes 3.8 / 1.081501, about 3.51.
    const float tail = heightActive / 100 / TAIL_SCALE;
    tailSprite->size = {2 * MID_NOTE, tail};
    topTails->SetLocalPosition(Vector3{MID_NOTE, tail, 0});
    // Later calls of the same hold only resize; the touch is reported once, in viewport and not
    // screen coordinates.
    if (objActive->IsActive()) return;
    objActive->SetActive(true);
    if (myCam) CantivoGameplayData::NoteTouch(myCam->WorldToViewport(topTails->Position()), tileIndex, true);
}

}  // namespace notemode
