// The other ways to a locked song: a video where the game has no wallet, diamonds, or the album that it belongs to. Its
// state is the SongCardButtonType that it stands for.
#pragma once
#include "app/SignalBus.h"
#include "ui/songs/buttons/ButtonPlaySongCard.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace songcards {

class SongCardUnlockButton : public ButtonPlaySongCard {
public:
    static int DiamondPrice(const Shared<songs::ConfigSongDataItem>& song);

    void SetSate(int state, const Value&) override;
    void OnCreate() override;
    static void Describe(TypeBuilder<SongCardUnlockButton>& t);

private:
    void OnClick();
    void BuyWithDiamonds(const Shared<songs::ConfigSongDataItem>& song);

    Ref<Label> text;
    Ref<Image> icon;
    Ref<app::SignalBus> _signalBus;
    SongCardButtonType type = SongCardButtonType::Video;
};

}  // namespace songcards
