// Reads all pictures of a scene on workers while the game goes on, and gives them to the graphics card one a frame, so
// that the scene need not when it opens. Its templates are followed. A scene that opens sooner waits for the rest.
//
//     ReadPicturesAhead("GamePlay");
#pragma once
#include "engine/task/Task.h"

namespace engine {

// Ends some seconds later: until then nothing of it is freed, whether the scene has opened or not.
Task<> ReadPicturesAhead(std::string scene);

}  // namespace engine
