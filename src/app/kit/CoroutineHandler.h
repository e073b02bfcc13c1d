// Where routines run that outlive the screen that starts them, and actions that wait a while:
//
//     CoroutineHandler::GetStaticCoroutineRunner().RunRoutine(LoadSongs());
//     CoroutineHandler::CreateCoroutine({this, &StartTile::Show}, 0.5f);
#pragma once
#include "app/Room.h"
#include "engine/scene/Component.h"

namespace app {

// Runs one action after a while and takes its object away; with its scene the action goes, too.
class CoroutineRunner : public Component {
public:
    void StartCoroutine(Callback<> action, float delay);  // seconds of game time
    static void Describe(TypeBuilder<CoroutineRunner>& t);

private:
    Routine DelayedAction(Callback<> action, float delay);
};

class CoroutineHandler {
public:
    static RoutineHost& GetStaticCoroutineRunner() { return SharedRunner(); }
    static void CreateCoroutine(Callback<> action, float delay);
};

}  // namespace app
