// An event in which players collect notes that lie on the tiles of their songs.
// Stub: nobody makes one yet, so ask before use.
#pragma once
#include "events/Room.h"

namespace events {

class NoteCollectionService : public Tracked {
public:
    bool IsEnabledTileOverlay() const { return false; }
};

}  // namespace events
