// Step 7 of a frame: tweens, then delayed calls, then clips. For the app and for tests below it.
#pragma once

namespace engine {

class Motion {
public:
    static void Step();
    // Everything ends, without a word.
    static void Clear();

private:
    static void StepCalls();
    static void ClearCalls();
};

}  // namespace engine
