// "Your own music": a head with the button that adds a song, and below it, while it is unfolded, a card for each song
// that the player has imported. It stands in a column and takes the height that it needs; where the feature is off it
// hides.
#pragma once
#include "app/MessageBus.h"
#include "ui/songs/SongCardUGUI.h"

namespace songcards {

class LocalSongPack : public Component {
public:
    void OnClickHead();  // folds and unfolds
    void OnClickAdd();
    std::vector<Ref<SongCardUGUI>> ShownCards() const;

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<LocalSongPack>& t);

private:
    void OnSongsChanged(const app::Message&) { Reload(); }
    void Reload();
    Routine AskForPermission();

    Ref<Label> count;
    Ref<navigation::VisualState> look;  // "Empty", "Folded", "Unfolded"
    Ref<SongCardUGUI> cardOriginal;     // inactive; its copies stand beside it
    std::vector<Ref<SongCardUGUI>> cards;
};

}  // namespace songcards
