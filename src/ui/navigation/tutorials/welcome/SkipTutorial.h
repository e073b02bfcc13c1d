// For developers: makes a new player one who has finished the tutorial. Two songs count as played, and analytics gets
// the events that playing them would have brought.
#pragma once
#include <array>

#include "engine/base/Shared.h"
#include "engine/base/Static.h"
#include "ui/navigation/Room.h"

namespace songs {
class ConfigSongDataItem;
}

namespace navigation {

class SkipTutorial {
public:
    using Song = Shared<songs::ConfigSongDataItem>;
    using Songs = std::array<Song, 2>;  // the tutorial's song, and another

    // False, with nothing changed, where the catalogues do not have two such songs.
    static bool Skip();  // ends at home
    static bool SkipTutNoMainMenu();
    static void SetDoneDemogSurvey();

    static bool isSkipped() { return skipped; }  // in this run
    static const Songs& unlockedSongs() { return *unlocked; }

private:
    static inline Static<bool> skipped{false};
    static inline Static<Songs> unlocked;
};

class EventForSkipTutorial {
public:
    static void MakeUpEvents(const SkipTutorial::Songs& songs);
};

}  // namespace navigation
