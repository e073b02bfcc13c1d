// A tab panel of the older menus: it knows its tab, gets what the tab was opened with, and slides in and out. Panels
// with content of their own derive from it. The home shell of today has LayoutSceneType instead.
#pragma once
#include "ui/home/Room.h"
#include "ui/navigation/widgets/buttons/AnimSwichTabControll.h"

namespace engine {
class Animator;
}

namespace home {

class ObjecSceneType : public Component {
public:
    using MergeSceneType = navigation::MergeSceneType;

    MergeSceneType type = MergeSceneType::NONE;
    Ref<Animator> anmController;
    Ref<navigation::AnimSwichTabControll> animSwich;

    virtual void OnSet(const Value&) {}
    const Ref<navigation::AnimSwichTabControll>& GetAnimSwich() const { return animSwich; }
    // The menu goes from lastTab to newTab; `active` on the panel that comes.
    void OnChangeScene(MergeSceneType newTab, MergeSceneType lastTab, bool active);

    static void Describe(TypeBuilder<ObjecSceneType>& t);
};

}  // namespace home
