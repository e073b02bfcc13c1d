// What a message box says and what its buttons do. Given to SceneManager::OpenPopup as data.
#pragma once
#include "engine/base/Event.h"
#include "ui/navigation/Room.h"

namespace navigation {

struct MessageBoxDataModel {
    std::string title;
    std::string message;
    std::string messageYes;
    std::string messageNo;
    bool yesLeaves = false;         // then the other answer is the lit one
    Callback<> OnYesButtonClicked;  // before the box closes
    Callback<> OnNoButtonClicked;
    Callback<> OnYesButtonComplete;  // once it has begun to close
    Callback<> OnNoButtonComplete;   // also after the back key
    Callback<> keyBack;              // takes the place of closing, and hides the exit button
    std::string p1;
    std::string p2;
    Callback<> action;
    bool needBackBtn = false;
    bool useKeyBackEvent = false;
    float timeAutoClose = -1;  // seconds after it has appeared; 0 or less: never
};

}  // namespace navigation
