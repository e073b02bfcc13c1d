// The small things that the game remembers from one start to the next: numbers and texts under a key.
//
//     if (Settings::GetInt("IS_NEW_USER", 1) == 1) OpenTutorial();
//
// Reads and changes happen in memory and cost next to nothing. A change is saved with whatever else is saved in its
// frame (Saves.h). Flush, which may be called at every turn, sees to it that something is; what nobody has flushed
// waits for a later frame. A killed game finds the state of one such frame at the next start, never half of one.
//
// Keys are taken as they are, blanks included. A key that is absent, 0 and "" are three different things, and a value
// of another kind reads as absent.
#pragma once
#include <string>
#include <string_view>

namespace engine {

class Settings {
public:
    static int GetInt(std::string_view key, int fallback = 0);
    static float GetFloat(std::string_view key, float fallback = 0);
    static std::string GetText(std::string_view key, std::string_view fallback = "");

    static void SetInt(std::string_view key, int value);
    static void SetFloat(std::string_view key, float value);
    static void SetText(std::string_view key, std::string_view value);

    static bool Has(std::string_view key);
    static void Delete(std::string_view key);
    static void DeleteAll();

    static void Flush();
    // Returns when all that was flushed is on the disk, or false when it could not be written: pause and quit end so.
    static bool Wait();

    // Reads the file at `path` and keeps everything there from now on. Without it, the first use of any operation
    // opens "settings.txt" in the save folder. What was flushed before is written first, what was not is forgotten.
    static void Open(const std::string& path);
};

}  // namespace engine
