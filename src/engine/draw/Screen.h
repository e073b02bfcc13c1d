// The window, or what stands for it: a picture on a machine without a display, nothing but a size where a
// test skips drawing. There is one. The app opens it before anything is drawn, and asks it each frame for
// the picture's size; sizes and touches everywhere are pixels of that picture, not of the window.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/draw/Picture.h"

namespace engine {

class Painter;
class Programs;
class Sheet;

class Screen {
public:
    struct Options {
        std::string title = {};
        int width = 0;  // 0: the largest phone shape that fits the display, 540 x 1170 without one
        int height = 0;
        bool hidden = false;  // draws without a window, even where there is a display
    };

    // False when nothing can be drawn here; the cause is logged, and the size still stands.
    // Opening it again with the same options changes nothing but the size.
    static bool Open(const Options& options);
    // For the end of the program: pictures that were drawn before do not come back in a new window.
    static void Close();
    // A size without any window: nothing will be drawn.
    static void Pretend(int width, int height);

    static bool IsOpen();
    static bool HasDisplay();  // open, and someone can see it
    static int Width();
    static int Height();
    static float FrameRate();  // the display's; 60 where it names none

    // Window coordinates, as the system reports them, to pixels from the lower left.
    static Vector2 FromWindow(float x, float y);

    // To be called on each change of the window's size.
    static void Resize();
    // Shows what has been drawn since the last call. False where that is shown already: then nothing happens.
    static bool Show();
    // The next frame is painted and shown even if it equals the last one: for when the window may have lost that.
    static void Forget();
    // What has been drawn since then; once shown, it may be gone.
    static Picture Take();

private:
    friend class Painter;
    // What is drawn into in place of the window itself, where the two differ in size.
    static Sheet* Target();
    static uint64_t& PaintedVersion();  // see Sheet::version
    static const Programs& ThePrograms();
};

}  // namespace engine
