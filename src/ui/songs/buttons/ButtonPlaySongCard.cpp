/*
 * Turns a click on _button into OnClickPlayButton, to which derived buttons add their action; one
 * that overrides OnCreate must call this one too.
 */
#include "ui/songs/buttons/ButtonPlaySongCard.h"

#include "engine/ui/Button.h"

namespace songcards {

void SongCardButton::Describe(TypeBuilder<SongCardButton>& t) { t.Base<Component>(); }

void ButtonPlaySongCard::Describe(TypeBuilder<ButtonPlaySongCard>& t) {
    t.Base<SongCardButton>();
    t.Field<&ButtonPlaySongCard::_button>();
}

void ButtonPlaySongCard::OnCreate() {
    _button->OnClick.Add(this, [this] { OnClickPlayButton.Raise(); });
}

}  // namespace songcards
