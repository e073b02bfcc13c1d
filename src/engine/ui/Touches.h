// The fingers on the screen, one record a frame for each, and the keys. Most code has no need of them: what is
// touched hears of it by itself, see PointerEvents.h.
//
// System, mouse and scripts all report through Feed, and the records change only in BeginFrame. Nothing gets lost
// between two frames: a finger that came and went meanwhile is there in two of them, first begun, then ended.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/base/Vector.h"

namespace engine {

enum class TouchPhase { Began = 0, Moved = 1, Stationary = 2, Ended = 3, Canceled = 4 };

struct Touch {
    int id = 0;  // from 0, the lowest that is free
    TouchPhase phase = TouchPhase::Began;
    Vector2 position;  // pixels from the lower left
    Vector2 delta;     // since the frame before
    float after = 0;   // seconds after that frame began: when the finger came down

    bool IsHeld() const { return phase < TouchPhase::Ended; }
};

// What a system, a mouse or a script has to say. `finger` is its own name for it, the same until it is lifted.
struct FingerReport {
    enum Kind { Down, Move, Up, Cancel };
    std::int64_t finger = 0;
    Kind kind = Down;
    Vector2 position;
    float after = 0;  // seconds after the last frame began
};

// By the characters that they bear; other keys have SDL's numbers.
enum class Key : int { Back = 27, Enter = 13, Space = 32, Tab = 9, Backspace = 8, F1 = 0x4000003A };

class Touches {
public:
    static constexpr std::int64_t Mouse = -1;

    static void Feed(const FingerReport& report);
    static void FeedKey(Key key, bool down);
    // D F J K, by their places on the keyboard: numbered from 0, down or up, seconds after the last frame began. Who
    // has places for them feeds fingers.
    [[clang::no_destroy]] static inline Event<int, bool, float> OnFingerKey;
    static inline Static<std::vector<std::string>> fingerKeys;  // what they bear; none where a screen can be touched
    // All fingers and keys are let go, as when the app loses the player's attention.
    static void CancelAll();
    // Step 2 of a frame: takes in what came since the last one.
    static void BeginFrame();

    // In the order in which they came. Stands still within a frame.
    static const std::vector<Touch>& All();
    static int Count() { return static_cast<int>(All().size()); }
    static const Touch* Find(int id);
    // Off: while one finger is down, others are not noticed at all.
    static inline Static<bool> multiTouch{true};

    // Finger 0, which is also the mouse; its last place when it is not there.
    static Vector2 PointerPosition();
    static bool IsPointerHeld();
    static bool WasPointerPressed();   // in this frame
    static bool WasPointerReleased();  // likewise

    // The phone's back key and Escape are the same one.
    static bool IsKeyHeld(Key key);
    static bool WasKeyPressed(Key key);
    static bool WasKeyReleased(Key key);
};

}  // namespace engine
