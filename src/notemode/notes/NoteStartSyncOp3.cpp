/*
 * Starts the game when pressed and picks between a plain and a themed look. Messages about themes
 * lead to RedeshUI, which shows exactly one of the two. ResetForNewGame brings the note back after
 * Press has hidden it.
 */
#include "notemode/notes/NoteStartSyncOp3.h"

#include "notemode/board/Surroundings.h"
#include "notemode/themes/ActionPhaseBGMainGameController.h"

namespace notemode {

REGISTER_COMPONENT(NoteStartSyncOp3);

void NoteStartSyncOp3::Describe(TypeBuilder<NoteStartSyncOp3>& t) {
    using N = NoteStartSyncOp3;
    t.Base<NoteBase>();
    t.Fields<&N::UIcurrent, &N::UIThemes, &N::tileStyles>();
}

// Subscribing and unsubscribing both build their list here, so the two stay matched.
app::MessageBus::Listeners NoteStartSyncOp3::Listeners() {
    return {{app::MessageBusType::finishInitThemes, {this, &NoteStartSyncOp3::OnChangeTilesThems}},
            {app::MessageBusType::ChangeTilesThems, {this, &NoteStartSyncOp3::OnChangeTilesThems}}};
}

// Also plain where the theme has no picture for it: an unseen start note would leave the player stranded.
void NoteStartSyncOp3::RedeshUI() const {
    const auto theme = *CantivoGameplayData::currentThemes;
    const bool isStyled = !HasPlainNotes() && theme && theme->noteStart;
    UIcurrent->SetActive(!isStyled);
    UIThemes->SetActive(isStyled);
    if (isStyled) tileStyles->sprite = theme->noteStart;
}

void NoteStartSyncOp3::Press(const Finger&, int, const Ref<Camera>&) {
    // Stands before the check, so a repeated press reaches it too; the sound and the hiding happen
    // once.
    Board().gameplay->OnStartGame(false);
    if (!std::exchange(isClickable, false)) return;
    Board().PlaySoundStart();
    Object()->SetActive(false);
}

void NoteStartSyncOp3::ResetForNewGame() {
    Object()->SetActive(!IsBattle());
    // A tween still running would go on changing the note after its reset.
    KillTweens(Object());
    isClickable = true;
    isFinish = false;
}

}  // namespace notemode
