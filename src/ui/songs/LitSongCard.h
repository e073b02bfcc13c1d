// The one card of paper at the top of the list: what to play tonight. That is the song of the day, else the next one
// on which the player has no star, else the one that he played last.
#pragma once
#include "ui/songs/SongCardUGUI.h"

namespace songcards {

class LitSongCard : public SongCardUGUI {
public:
    void Refresh() override;
    void OnClickButtonCard() override {}  // it has no details
    static void Describe(TypeBuilder<LitSongCard>& t);

private:
    Song Choose() const;
};

}  // namespace songcards
