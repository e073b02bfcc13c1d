// Picks a song for each day, which is open to everybody until midnight.
// Stub: nobody makes one yet, so ask before use.
#pragma once
#include "engine/base/DateTime.h"
#include "engine/base/Event.h"
#include "events/Room.h"

namespace events {

class SOTDService : public Tracked {
public:
    struct SongOfTheDay {
        int id = 0;
        std::string lykID;
        DateTime EndOfSOTD;
    };

    Event<> OnSOTDSet;  // another song
    std::optional<SongOfTheDay> sotdModel;

    bool IsSOTDExist() const { return false; }  // set, and in the catalogue
    bool IsSOTD(int, const std::string&) const { return false; }
    std::optional<SongOfTheDay> GetSOTD() { return sotdModel; }
    int GetSOTDPosition() const { return 2; }  // in the song list
};

}  // namespace events
