// All that must not be lost: profile, wallet, levels, quests and settings. What is put within one frame reaches the
// disk together or not at all, whatever ends the game: a purchase is its price and its song.
//
//     Saves::Put(Files::Persistent("wallet"), [text] { return Encrypt(text); });
//
// Nobody waits for the disk, but for pause, quit and whoever asks for it. What the disk refuses stays in memory and is
// tried again every few seconds, all of it together. Each file has a copy beside it, named ".last". Callable from any
// thread.
#pragma once
#include <functional>
#include <string>

#include "engine/base/Event.h"
#include "engine/data/Files.h"

namespace engine {

class Saves {
public:
    // `text` is called by the thread that writes, maybe more than once. Of several for one path the last counts.
    static void Put(const std::string& path, std::function<std::string()> text);

    // Hands the newest text to `read`, then that of the copy, until it takes one. A file that it refuses is set aside
    // as ".damaged". False when none is left.
    static bool Load(const std::string& path, const std::function<bool(const std::string&)>& read);

    // What was put so far belongs together. The app's thread says so, and waits.
    static void EndFrame();
    // Raised before that: whoever has changed something and means to save it later puts it now.
    [[clang::no_destroy]] static inline Event<> OnSaving;
    // Ends the frame and returns when the disk has everything, or false when it refuses: for pause and quit, and before
    // a server hears of what was saved. Takes tens of milliseconds.
    static bool Wait();
    // Why the disk has refused what was put last; None while all is well.
    static FileFailure Problem();

    // What the disk does not have yet never comes: before a wipe of all data.
    static void Forget();
    // A new start within one process, for tests: takes up what was left in the save folder. The first use does so, too.
    static void Open();
};

}  // namespace engine
