// A button on the page "More" of the developers' panel. One statement in the source file of what it opens; it registers
// itself, as components do:
//
//     DEVELOPER_ENTRY("Sandboxes/Board", From::Home, [] { devtools::OpenSandbox("BoardSandbox"); });
//
// An entry only leads to what is built: it has no logic of its own, and never quits or wipes. DeveloperEntries_test
// taps every one. To get there: ./play --developer, then three quick taps in the upper left corner.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "devtools/Room.h"
#include "engine/scene/SceneObject.h"

namespace devtools {

// The screen that an entry needs; on any other its button is grey.
enum class From { Anywhere, Home, Play, Result };

struct DeveloperEntry {
    std::string title;  // "Heading/Button"
    From from = From::Anywhere;
    void (*run)() = nullptr;

    std::string Heading() const { return title.substr(0, title.find('/')); }
    std::string Caption() const { return title.substr(title.find('/') + 1); }
    bool IsAvailable() const;

    static const std::vector<DeveloperEntry>& All();  // sorted by title
    static bool Register(DeveloperEntry entry);
};

// Hides the panel and runs the entry, as a tap on it does. False when there is none of that title, when the screen is
// not its own, or when it throws. Only for the panel and for tests.
bool RunEntry(std::string_view title);

// Lays a scene over the current screen until the back key drops it. Its root bears SSRoot and SandboxController.
void OpenSandbox(const std::string& scene);
// Shows the panel with this template inside it, under a back button. Gives the copy; none where there is no panel.
Ref<SceneObject> ShowPage(const std::string& page);

}  // namespace devtools

#define DEVELOPER_ENTRY(title, from, ...) DEVELOPER_ENTRY_NUMBERED(__COUNTER__, title, from, __VA_ARGS__)
#define DEVELOPER_ENTRY_NUMBERED(number, ...) DEVELOPER_ENTRY_NAMED(number, __VA_ARGS__)
#define DEVELOPER_ENTRY_NAMED(number, title, from, ...)         \
    [[maybe_unused]] static const bool developerEntry##number = \
        ::devtools::DeveloperEntry::Register({title, ::devtools::from, __VA_ARGS__})
