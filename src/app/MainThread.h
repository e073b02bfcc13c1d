// How work on other threads gets back to the game: answers of servers, databases and services are handed over here.
//
//     MainThread::Do([view, answer] { if (view) view->Show(answer); });
//
// The action runs in the next step for posted actions, in the order of posting, never inside the call. Any thread.
#pragma once
#include <functional>

#include "app/Room.h"

namespace app {

class MainThread {
public:
    static void Do(std::function<void()> action);
};

}  // namespace app
