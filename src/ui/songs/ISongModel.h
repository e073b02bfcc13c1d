// What a card shows of the player's best run: from the profile, or from the challenge that it belongs to.
#pragma once
#include "ui/songs/Room.h"

namespace songcards {

class ISongModel {
public:
    virtual ~ISongModel() = default;
    virtual int Star() const = 0;
    virtual int Crown() const = 0;
    virtual int Score() const = 0;
};

}  // namespace songcards
