// The bottom bar of the older menu: its tab buttons, and the form that it takes on screens with a notch.
// Stub: a tap
// says where the player wants to go, and nothing moves.
#pragma once
#include "engine/scene/Component.h"
#include "ui/navigation/MergeSceneType.h"

namespace navigation {

class MenuBtnControll : public Component {
public:
    MergeSceneType type = MergeSceneType::NONE;
    bool lockSwap = false;

    void OnClick();
    void SetActive() {}  // the bar slides here
    static void Describe(TypeBuilder<MenuBtnControll>& t);
};

class MenuButtonBarX : public Component {
public:
    bool IsNotchScreen = false;

    void SetTab(MergeSceneType) {}
};

}  // namespace navigation
