// The menu of the online modes, with what new players are shown there.
// Stub: it is in no scene.
#pragma once
#include "battle/Room.h"
#include "engine/scene/Component.h"
#include "ui/navigation/MergeSceneType.h"

namespace battle {

class ModeMenuController : public Component {
public:
    void Navigate(const navigation::NavigateData& data) { data.onFail(); }
    void CheckShowMusicNoteGuideline() {}
    void CheckShowOnboarding() {}
};

}  // namespace battle
