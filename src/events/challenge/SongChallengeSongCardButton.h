// Stands on a song's card in the song challenge, in place of the play button: it plays, or tells how many stars the
// song waits for. Its states are those of SongChallengeController::ButtonState.
#pragma once
#include "app/SignalBus.h"
#include "events/challenge/SongChallengeController.h"
#include "ui/songs/buttons/ButtonPlaySongCard.h"

namespace engine {
class Image;
class Label;
}  // namespace engine
namespace navigation {
class VisualState;
}

namespace events {

class SongChallengeSongCardButton : public songcards::SongCardButton {
public:
    Event<> OnUnlockedButtonClick;

    void SetSate(int state, const Value& data) override;
    std::string CardLook() const override;
    void SetStarLockAmount(int star);

    void OnCreate() override;
    static void Describe(TypeBuilder<SongChallengeSongCardButton>& t);

private:
    void OnLockedButtonClick();

    Ref<navigation::VisualState> _visualState;
    Ref<Button> _lockedButton, _unlockedButton;
    Ref<Label> _starLockAmount;
    Ref<Image> _starLockButtonIcon;
    int _starLockCount = 0;
    Ref<app::SignalBus> _signalBus;
    Ref<SongChallengeController> _controller;
};

}  // namespace events
