// Lets the player choose the song of the day himself.
// Stub: nobody offers it. Ask the container, and expect none.
#pragma once
#include "events/Room.h"
#include "player/profile/PlayerDataModel.h"

namespace events {

class IDailySongChoiceService {
public:
    virtual ~IDailySongChoiceService() = default;
    virtual bool IsInitialized() const { return true; }
    virtual bool HasSelectedSongToday() { return GetSelectedSong().has_value(); }
    virtual std::optional<player::PlayerDataModel::SongPair> GetSelectedSong() = 0;
    virtual bool IsSongOfTheDay(int id) = 0;
};

}  // namespace events
