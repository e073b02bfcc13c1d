/*
 * Holds the one window with its OpenGL context and decides into how many pixels the game is drawn.
 * Open brings up SDL, the window and the context, then Resize settles the picture's size and makes
 * a target sheet where the window cannot be drawn into directly. Two version numbers carry each
 * frame on: painted tells what was drawn, and Show does nothing while shown equals it. Take reads
 * the same frame back as a Picture. Everything shares one State, whose sizes outlive Close.
 */
#include "engine/draw/Screen.h"

#include <SDL.h>

#include "engine/base/Log.h"
#include "engine/draw/Painter.h"
#include "engine/draw/ProgramsPrivate.h"
#include "engine/draw/RenderScale.h"
#include "engine/draw/ScreenDensity.h"

namespace engine {

namespace {

constexpr int widest = 1080;  // from the one long edge to the other: more costs much and shows little
constexpr float phoneShape = 2340.0f / 1080;

struct State {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    std::unique_ptr<Programs> programs;
    std::unique_ptr<Sheet> target;
    bool display = false;
    int width = 540, height = 1170;
    int windowWidth = 540, windowHeight = 1170;  // in pixels
    int firstWidth = 0, firstHeight = 0;         // without a display the window itself keeps its first size
    uint64_t painted = 0, shown = 0;             // versions of the last frame, as in Sheet
    GLsync lastFrame = nullptr;                  // without a display: told when it has been drawn
};
State& The() {
    static State state;
    return state;
}

// The message is put together before Close, whose own SDL calls could replace the error text.
bool Fail(const char* what) {
    Log::Error(std::string("nothing can be drawn: ") + what + ": " + SDL_GetError());
    Screen::Close();
    return false;
}

// The largest phone shape between the desktop's bars.
void ChooseSize(int& width, int& height) {
    SDL_Rect usable = {};
    if (!The().display || SDL_GetDisplayUsableBounds(0, &usable) != 0 || usable.h < 100) {
        width = 540;
        height = 1170;
        return;
    }
    height = usable.h - 40;  // the window's own title
    // With 1000 usable rows the height is first 960, the width 443, and the height then 959,
    // worked out anew because a narrow display may have limited the width.
    width = std::min(usable.w, static_cast<int>(height / phoneShape));
    height = static_cast<int>(width * phoneShape);
}

// The first use of a program, and of each way to go by a mask, costs 3 to 60 ms, which play must not feel.
void UseAllOnce() {
    Painter painter;
    Sheet picture(Picture(1, 1)), letters(1, 1, Sheet::Kind::Coverage);
    const auto draw = [&](std::initializer_list<Sheet*> sheets) {
        for (Sheet* sheet : sheets) {
            painter.UseSheet(sheet);
            painter.Quad({}, {0, 0, 2, 2}, Color::White);
        }
    };
    painter.Begin(Screen::Width(), Screen::Height());
    draw({nullptr, &picture, &letters});
    // The game's shaders are drawn with a picture alone, the built-in ways also without a sheet
    // and with letters.
    for (const Shader& shader : Shader::All()) {
        painter.UseShader(&shader);
        draw({&picture});
    }
    painter.UseShader(nullptr);
    painter.BeginMask();
    draw({nullptr, &picture});
    painter.EndMask();
    draw({nullptr, &picture, &letters});
    painter.DropMask();
    painter.BeginMask();  // else the one before would not be dropped in earnest
    painter.EndMask();
    draw({nullptr});
    painter.DropMask();
    painter.BeginSpriteMasks();
    draw({&picture});
    painter.EndSpriteMasks();
    painter.UseSpriteMask(Painter::SpriteMask::Inside);
    draw({&picture});
    painter.Clear(Color::Black);
    painter.End();
    // Waits until the card has done all this, else the cost would fall into the first frame.
    glFinish();
}

// From as much of the target as has been drawn into, to a whole frame, whose rows may run either way.
void StretchDrawn(GLuint from, GLuint to, int width, int firstRow, int lastRow) {
    const auto share = RenderScale::Current();
    // The scissor would cut a blit's destination as well.
    glDisable(GL_SCISSOR_TEST);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, from);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to);
    // At a share of 0.5, a target of 1080 x 2340 is read from its first 540 x 1170 pixels. Giving
    // firstRow above lastRow turns the picture upside down.
    glBlitFramebuffer(0, 0, RoundToInt(The().width * share.x), RoundToInt(The().height * share.y), 0, firstRow, width,
                      lastRow, GL_COLOR_BUFFER_BIT, GL_LINEAR);
}

}  // namespace

bool Screen::Open(const Options& options) {
    State& the = The();
    if (the.window) {
        if (options.width > 0 && options.height > 0) SDL_SetWindowSize(the.window, options.width, options.height);
        Resize();
        return true;
    }
    // Set before anything can fail, so that Width and Height answer with the wanted size even when
    // Open returns false.
    if (options.width > 0 && options.height > 0) Pretend(options.width, options.height);
    the.display = !options.hidden && (std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY"));
    if (!the.display) {
        // Must come before SDL_InitSubSystem, which picks the driver. The override priority also
        // beats a driver named in the environment.
        SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");  // else Ctrl+C would wait for somebody who reads events
    }
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return Fail("no video");
    // Where the display that is named does not answer, SDL goes on without one.
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    if (driver == "offscreen" || driver == "dummy") the.display = false;
    // SDL reads these attributes when it makes the window and the context, so they have to be set
    // before both.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);

    int width = options.width, height = options.height;
    if (width <= 0 || height <= 0) ChooseSize(width, height);
    the.window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                                  SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!the.window) return Fail("no window");
    the.context = SDL_GL_CreateContext(the.window);
    if (!the.context) return Fail("no OpenGL ES 3.0");
    // On a display each swap waits for its refresh; without one nothing holds frames back except
    // the fence in Show.
    SDL_GL_SetSwapInterval(the.display ? 1 : 0);
    // UseAllOnce needs the size from here and the programs from the next step, so this order has
    // to stay.
    Resize();
    the.programs = std::make_unique<Programs>();
    UseAllOnce();
    return true;
}

void Screen::Close() {
    State& the = The();
    // The target, the programs and the fence belong to the context and are released while it still
    // exists.
    the.target.reset();
    the.programs.reset();
    if (the.lastFrame) glDeleteSync(std::exchange(the.lastFrame, nullptr));
    if (the.context) SDL_GL_DeleteContext(the.context);
    if (the.window) SDL_DestroyWindow(the.window);
    the.context = nullptr;
    the.window = nullptr;
    // Lets the next window record a first size of its own in Resize.
    the.firstWidth = the.firstHeight = 0;
    the.display = false;
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Screen::Pretend(int width, int height) {
    State& the = The();
    // At least 1, since FromWindow divides by these when there is no window.
    the.width = the.windowWidth = std::max(width, 1);
    the.height = the.windowHeight = std::max(height, 1);
}

bool Screen::IsOpen() { return The().context != nullptr; }
bool Screen::HasDisplay() { return The().display; }
int Screen::Width() { return The().width; }
int Screen::Height() { return The().height; }

float Screen::FrameRate() {
    SDL_DisplayMode mode = {};
    if (!The().display || SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(The().window), &mode) != 0) return 60;
    return mode.refresh_rate > 0 ? static_cast<float>(mode.refresh_rate) : 60;
}

Vector2 Screen::FromWindow(float x, float y) {
    const State& the = The();
    int width = the.width, height = the.height;
    // Asks for the window's size in the units that events use, which on dense displays are not
    // pixels. In a window of 2160 x 4320 with a picture of 1080 x 2160, (1080, 1080) becomes (540,
    // 1620), as y is turned to count from below.
    if (the.window) SDL_GetWindowSize(the.window, &width, &height);
    return {x * the.width / width, the.height - y * the.height / height};
}

void Screen::Resize() {
    State& the = The();
    // Without a window the size given to Pretend stays.
    if (!the.window) return;
    Forget();
    SDL_GL_GetDrawableSize(the.window, &the.windowWidth, &the.windowHeight);
    if (the.firstWidth == 0) {
        the.firstWidth = the.windowWidth;
        the.firstHeight = the.windowHeight;
    }
    const int across = std::max(std::min(the.windowWidth, the.windowHeight), 1);
    // The shorter side is brought down to widest and the other follows: 3840 x 2160 has 2160
    // across, so the width is 3840 * 1080 / 2160 = 1920 and the height 2160 * 1920 / 3840 = 1080.
    the.width = std::max(the.windowWidth * std::min(across, widest) / across, 1);
    the.height = std::max(the.windowHeight * the.width / std::max(the.windowWidth, 1), 1);
    // Without a display the window's own buffer keeps its first size, so a picture of another size
    // needs a target even if the window was asked to change.
    const bool fits =
        the.display ? the.width == the.windowWidth : the.width == the.firstWidth && the.height == the.firstHeight;
    the.target = fits && RenderScale::Current() == Vector2::One
                     ? nullptr
                     : std::make_unique<Sheet>(the.width, the.height, Sheet::Kind::Target);
}

Sheet* Screen::Target() { return The().target.get(); }
uint64_t& Screen::PaintedVersion() { return The().painted; }
const Programs& Screen::ThePrograms() { return *The().programs; }

// Equal numbers also keep Show quiet until something has been painted again.
void Screen::Forget() { The().painted = The().shown = 0; }

bool Screen::Show() {
    State& the = The();
    if (!the.context || the.shown == the.painted) return false;
    the.shown = the.painted;
    // Frame 0 would name the window itself, so a target without a frame buffer is not copied.
    if (the.display && the.target && the.target->names.frame) {
        StretchDrawn(the.target->names.frame, 0, the.windowWidth, the.windowHeight, 0);
    }
    if (the.display) {
        SDL_GL_SwapWindow(the.window);
        return true;
    }
    // Nobody looks, and the picture stays for Take. Frames that come without a pause must not pile up undrawn, for each
    // of them holds memory.
    const auto former = std::exchange(the.lastFrame, glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0));
    // Sends the fence off to the card; the wait below does not flush by itself.
    glFlush();
    if (!former) return true;
    // Waits for the frame before this one, one second at most, so the card can work on one frame
    // while the next is prepared.
    glClientWaitSync(former, 0, 1'000'000'000);
    glDeleteSync(former);
    return true;
}

Picture Screen::Take() {
    State& the = The();
    if (!the.context) return {};
    if (the.target && RenderScale::Current() != Vector2::One) {
        Sheet whole(the.width, the.height, Sheet::Kind::Target);
        // Comes before the blit, which needs the sheet's frame buffer.
        whole.Send();
        StretchDrawn(the.target->names.frame, whole.names.frame, the.width, 0, the.height);
        return whole.Read();
    }
    if (the.target) return the.target->Read();
    Picture picture(the.width, the.height);
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, the.width, the.height, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
    const size_t row = static_cast<size_t>(the.width) * 4;
    // OpenGL hands over the bottom row first, so rows are swapped from both ends; with an odd
    // height the middle one stays.
    for (int y = 0; y < the.height / 2; ++y)
        std::swap_ranges(picture.Row(y), picture.Row(y) + row, picture.Row(the.height - 1 - y));
    for (size_t i = 3; i < picture.pixels.size(); i += 4) picture.pixels[i] = 255;  // a window is not seen through
    return picture;
}

float ScreenDotsPerInch() {
    float diagonal = 0;
    // Displays can be asked only while SDL's video part runs, thus not before Open or after Close.
    return SDL_WasInit(SDL_INIT_VIDEO) && SDL_GetDisplayDPI(0, &diagonal, nullptr, nullptr) == 0 ? diagonal : 0;
}

}  // namespace engine
