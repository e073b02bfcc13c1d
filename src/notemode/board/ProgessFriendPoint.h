// Marks the coming notes at which the player reaches his own best score or a friend's.
// Stub: it marks nothing, and is in no scene.
#pragma once
#include "engine/scene/Component.h"
#include "notemode/Room.h"

namespace notemode {

class NoteBase;

class ProgessFriendPoint : public Component {
public:
    void Init() {}
    void GetFriendToShow(NoteBase&) {}
    void UpdateProgress() {}
    static void Describe(TypeBuilder<ProgessFriendPoint>& t) { t.Base<Component>(); }
};

}  // namespace notemode
