// Keeps ConfigManager's ConfigOnlineSong, the songs that a room's host can choose: a catalogue of its own over the
// rows of the main list, made anew whenever that list changes.
#pragma once
#include "app/Message.h"
#include "app/Singletons.h"
#include "battle/Room.h"

namespace battle {

class OnlineSongs : public app::plain::Singleton<OnlineSongs> {
public:
    // Once the main list is there.
    void Initialize();

private:
    void Fill();
    void OnSongListChanged(const app::Message&) { Fill(); }
};

}  // namespace battle
