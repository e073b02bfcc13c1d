// A card that shows one song, as those see it who only want it redrawn or unlocked.
#pragma once
#include "app/Room.h"
#include "engine/base/Event.h"

namespace app {

template <class Song>
class ISongCard {
public:
    virtual ~ISongCard() = default;
    virtual Shared<Song> ConfigSongModel() const = 0;
    virtual void SetConfigSongModel(Shared<Song> song) = 0;
    virtual void RefreshItemView() = 0;
    virtual void PlayUnlockAnimation(Callback<> onComplete) = 0;
};

}  // namespace app
