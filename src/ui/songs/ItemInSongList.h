// The base of what stands between the songs of a list without being one, such as a recommended app.
#pragma once
#include "engine/scene/Component.h"
#include "ui/songs/Room.h"

namespace songcards {

class ItemInSongList : public Component {
public:
    virtual void OnClickPlay() {}
    // Whether a part of it lies on the screen, and within every mask around it.
    bool IsInView() const;

    static void Describe(TypeBuilder<ItemInSongList>& t);
};

}  // namespace songcards
