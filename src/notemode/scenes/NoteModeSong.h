// How a song of the catalogue comes onto a note board. The board reads a chart of its own, "name.notes" beside
// "name.mid", and gives a star for each of three sections; so it gets a copy of the row.
#pragma once
#include "engine/base/Static.h"
#include "notemode/Room.h"
#include "player/PlayModes.h"
#include "songs/ConfigSongDataItem.h"
#include "ui/navigation/Scenes.h"

namespace notemode {

// What the developers' page "Note mode" has chosen, until the game ends.
struct NoteModeChoices {
    static inline Static<bool> ownContinuePopup{false};
    static inline Static<navigation::Scenes> battleScene{navigation::Scenes::GamePlayOnline};  // or a note board's
    static inline Static<std::string> battleTheme;  // one of those that are drawn ten times as large; may be empty

    static std::string BattleTheme();  // that one, else what the console's command "bg" has chosen
};

// The copy; its ActionPhase is that theme of the note mode. A song whose chart is not packaged has one section.
Shared<songs::ConfigSongDataItem> ForNoteBoard(const songs::ConfigSongDataItem& song, const std::string& theme);
// Makes such a copy the current song. The theme is its own, whatever the tile mode would choose.
void ChooseNoteSong(const Shared<songs::ConfigSongDataItem>& copy, player::GAME_PLAY_MODE mode);
// And opens the single player's scene.
void PlayNoteSong(const Shared<songs::ConfigSongDataItem>& copy, player::GAME_PLAY_MODE mode);

}  // namespace notemode
