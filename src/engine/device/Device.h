// What the game runs on. One record, filled at the first look at it; tests and developers change any field:
//
//     if (!Device().IsOnline()) UsePackagedSongs();
//
// A file "platform/device.json", in the save folder or packaged, replaces what it names. The window sets the
// screen's fields.
#pragma once
#include <string>
#include <string_view>

#include "engine/base/Rect.h"
#include "engine/base/Type.h"

namespace engine {

enum class Reachability { None, Mobile, Local };
void Describe(EnumBuilder<Reachability>& e);

struct DeviceFacts {
    std::string id;  // stays the same as long as the installation: 32 hexadecimal digits
    std::string platform = "Android";
    std::string model, name;
    std::string system = "Android OS 13 / API-33";
    std::string language = "English";  // "French", "ChineseSimplified", "ChineseTraditional", ...
    std::string appId = "com.lampfall.game";
    std::string appVersion = "1.0.0";
    bool debugBuild = false;

    std::string processor;
    int processorCount = 1;
    int processorMhz = 0;
    int memoryMegabytes = 0;

    // All in pixels of the rendered picture, but for the width in dp, by which tablets are told from phones.
    int screenWidth = 1080, screenHeight = 2340;
    Rect safeArea{0, 0, 1080, 2340};
    float dpi = 420;
    int smallestWidth = 411;

    Reachability reachability = Reachability::None;
    bool IsOnline() const { return reachability != Reachability::None; }

    // The picture's new size; the safe area keeps its share of it.
    void SetScreen(int width, int height);

    static void Describe(TypeBuilder<DeviceFacts>& t);
};

DeviceFacts& Device();

// Hands the address to the program that the player has chosen for it. Only web and mail addresses and those of
// other apps ("market://...") are opened, never files of this device; the answer tells whether it was tried.
bool OpenAddress(const std::string& address);
// Receives the addresses instead of the system; an empty function gives them back to it.
void OpenAddressesWith(std::function<bool(const std::string&)> open);

void CopyToClipboard(const std::string& text);
std::string Clipboard();

// The screen stays on though nobody touches it.
void KeepAwake(bool awake);

}  // namespace engine
