// How a song of the catalogue comes onto a note board. The board reads a chart of its own, "name.notes" beside
// "name.mid", and gives a star for each of three sections; so it gets a copy of the row.
#pragma once
#include "notemode/Room.h"
#include "player/PlayModes.h"
#include "songs/ConfigSongDataItem.h"

namespace notemode {

// The copy; its ActionPhase is that theme of the note mode. A song whose chart is not packaged has one section.
Shared<songs::ConfigSongDataItem> ForNoteBoard(const songs::ConfigSongDataItem& song, const std::string& theme);
// Makes such a copy the current song. The theme is its own, whatever the tile mode would choose.
void ChooseNoteSong(const Shared<songs::ConfigSongDataItem>& copy, player::GAME_PLAY_MODE mode);
// And opens the single player's scene.
void PlayNoteSong(const Shared<songs::ConfigSongDataItem>& copy, player::GAME_PLAY_MODE mode);

}  // namespace notemode
