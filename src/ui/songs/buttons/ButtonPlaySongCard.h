// Buttons that a song's card shows in place of its play button. The card makes them when they are first needed, keeps
// one of each type, and is used again for other songs: a button asks it for the song each time.
#pragma once
#include "app/ISongCard.h"
#include "engine/scene/Component.h"
#include "songs/ConfigSongDataItem.h"
#include "ui/songs/Room.h"

namespace engine {
class Button;
}

namespace songcards {

enum class SongCardButtonType : int { Coin = 0, Video = 1, Diamond = 2, Album = 3, SongChallenge = 4 };

class SongCardButton : public Component {
public:
    // Each time the card shows it.
    virtual void SetSate(int /*state*/, const Value& /*data*/) {}
    // For a button that brings a lock of its own: the state of the card's look beside it.
    virtual std::string CardLook() const { return ""; }
    static void Describe(TypeBuilder<SongCardButton>& t);
};

class ButtonPlaySongCard : public SongCardButton {
public:
    using SongCard = app::ISongCard<songs::ConfigSongDataItem>;

    Event<> OnClickPlayButton;

    void SetUp(Ref<SongCard> songCard) { _songCard = std::move(songCard); }

    void OnCreate() override;
    static void Describe(TypeBuilder<ButtonPlaySongCard>& t);

protected:
    Ref<Button> _button;
    Ref<SongCard> _songCard;
};

}  // namespace songcards
