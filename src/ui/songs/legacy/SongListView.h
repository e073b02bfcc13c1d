// The song list of the older menus.
// Stub: it has no rows yet; this is what the finger of its guided steps needs of it.
#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "ui/songs/Room.h"

namespace songcards {

class SongListView : public Component {
public:
    Vector2 posPoint;  // from the middle of the screen
    int currentStep = 1;
    Callback<Vector2, int> setPosPointTutorial;
};

}  // namespace songcards
