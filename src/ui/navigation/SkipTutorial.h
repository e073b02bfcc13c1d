// Makes a new player one who has finished the tutorial. Stub: nobody does.
#pragma once
#include "ui/navigation/Room.h"

namespace navigation {

class SkipTutorial {
public:
    static bool isSkipped() { return false; }
};

}  // namespace navigation
