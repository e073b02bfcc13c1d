/*
 * Keeps a box level with the note it follows and ends it in one of two ways: a tap, which is
 * counted and animated, or being scrolled past, which is not. Both go through FinishBox, whose
 * isFinish stops the following and refuses further taps. noteFollow has to be set before the first
 * frame, since a box without it destroys its object.
 */
#include "notemode/notes/NoteBonus.h"

#include "analytics/AnalyticsHelper.h"
#include "engine/draw/DrawTweens.h"
#include "engine/ui/HitBox.h"
#include "notemode/board/Surroundings.h"

namespace notemode {

REGISTER_COMPONENT(NoteBonus);

void NoteBonus::Describe(TypeBuilder<NoteBonus>& t) {
    t.Base<NoteBase>();
    t.Field<&NoteBonus::body>();
}

// It keeps its template's small hit box, or it would take the taps of the notes before and behind it.
void NoteBonus::Setup(const Shared<NoteData>& _data, Vector3 _spawnPos, int _coffLoop, int _tileIndex, int _column,
                      bool _isSilentNote) {
    const auto size = GetComponent<HitBox>()->size;
    NoteBase::Setup(_data, _spawnPos, _coffLoop, _tileIndex, CantivoGameplayData::GetIndexOfCouple(_column),
                    _isSilentNote);
    // Put back only after the base Setup, so that whatever size that leaves is replaced.
    GetComponent<HitBox>()->size = size;
}

void NoteBonus::Press(const Finger&, int, const Ref<Camera>&) {
    if (isFinish) return;
    FinishBox();
    analytics::AnalyticsHelper::LogNormalAnalytic("EventBox_Click");
    ++Session().boxEventInGame;
    Board().PlayAnimGetBoxEvent(sprite->Object()->Position());
}

void NoteBonus::FinishBox() {
    isFinish = true;
    // Fades to a tenth of full alpha, not to nothing.
    for (const auto& picture : {sprite, body}) FadeTo(picture, 0.1f, 0.1f);
}

void NoteBonus::OnFrame() {
    if (!noteFollow) return Destroy(Object());
    if (isFinish) return;
    auto place = Object()->LocalPosition();
    if (const int lane = CantivoGameplayData::GetIndexOfCouple(noteFollow->indexColumn); lane != indexColumn) {
        indexColumn = lane;
        place.x = Board().tileWidth() * float(lane);
    }
    place.y = noteFollow->Y();
    Object()->SetLocalPosition(place);
    // A box at 1000 ends once the lower edge is above 1300.
    if (Board().GetBottomPosition().y > place.y + 300) FinishBox();
}

}  // namespace notemode
