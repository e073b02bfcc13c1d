// The steps of the start, from the first picture to the game. Until they exist, only what others call of it.
#pragma once

namespace app {

class GameInitializer {
public:
    static void CheckAndLogRetention() {}
};

}  // namespace app
