// Sets the log up when its scene starts. Not for tests, which want to see every line.
#pragma once
#include "app/LogV2.h"
#include "engine/scene/Component.h"

namespace app {

class LogV2Helper : public Component {
public:
    bool NGTLog = false;  // shows the lines over the game

    void OnStart() override;
    static void Describe(TypeBuilder<LogV2Helper>& t);
};

// When the program had reached which point of its start, in seconds; written once, as one line.
class RuntimeTrace {
public:
    static void Write();
};

}  // namespace app
