// The older home shell with its four tabs.
// Stub: nothing opens it, so there is never one.
#pragma once
#include "ui/home/Room.h"
#include "ui/navigation/MergeSceneType.h"
#include "ui/navigation/SSController.h"

namespace home {

class MergeSceneUGUI : public navigation::SSController {
public:
    static Ref<MergeSceneUGUI> Instance() { return nullptr; }

    navigation::MergeSceneType GetCurrenTab() const { return navigation::MergeSceneType::SONGLIST; }
    void OpenObjecScene(navigation::MergeSceneType, const Value&) {}
    void OpenOnlineMenuForce() {}
    void LeaderBoardBack() {}
    void LvRankingBack() {}
};

}  // namespace home
