/*
 * Keeps the registry of developer entries and runs them. Registration happens during static
 * initialisation, one insertion per DEVELOPER_ENTRY; later the panel and the tests read the sorted
 * list. Running an entry checks the current screen, hides the panel and calls the function under a
 * guard.
 */
#include "devtools/DeveloperEntry.h"

#include "devtools/GMTool.h"
#include "engine/base/Guard.h"
#include "engine/base/Log.h"
#include "ui/navigation/Scenes.h"
#include "ui/navigation/stack/SSSceneManager.h"

namespace devtools {

namespace {

// A static inside a function is made at its first use, so it exists whichever source file
// registers first.
std::vector<DeveloperEntry>& RegisteredEntries() {
    [[clang::no_destroy]] static std::vector<DeveloperEntry> entries;
    return entries;
}

bool IsOnScreen(navigation::Scenes scene) {
    const auto stack = *navigation::SSSceneManager::m_Instance;
    return stack && stack->IsSceneActive(GetName(scene));
}

}  // namespace

const std::vector<DeveloperEntry>& DeveloperEntry::All() { return RegisteredEntries(); }

bool DeveloperEntry::Register(DeveloperEntry entry) {
    auto& entries = RegisteredEntries();
    // Inserting behind equal titles keeps the list sorted. Of two entries with one title, RunEntry
    // finds the one registered first.
    const auto place = std::ranges::upper_bound(entries, entry.title, {}, &DeveloperEntry::title);
    entries.insert(place, std::move(entry));
    return true;
}

bool DeveloperEntry::IsAvailable() const {
    using enum navigation::Scenes;
    switch (from) {
        case From::Anywhere:
            return true;
        case From::Home:
            return std::ranges::any_of(std::array{MergeSceneUI_1, MergeSceneUI_2, MergeSceneUI_3}, IsOnScreen);
        case From::Play:
            return IsOnScreen(GamePlay);
        case From::Result:
            return IsOnScreen(ResultUI);
    }
    return false;
}

bool RunEntry(std::string_view title) {
    const auto& entries = DeveloperEntry::All();
    const auto entry = std::ranges::find(entries, title, &DeveloperEntry::title);
    if (entry == entries.end() || !entry->IsAvailable()) {
        Log::Warning("This screen has no developer entry \"" + std::string(title) + "\"");
        return false;
    }
    // Hidden before the run, since an entry that calls ShowPage opens the panel again.
    if (const auto panel = GMTool::Instance()) panel->Back();
    return Guarded(entry->run);
}

void OpenSandbox(const std::string& scene) { navigation::SSSceneManager::m_Instance->AddScreen(scene); }

Ref<SceneObject> ShowPage(const std::string& page) {
    const auto panel = GMTool::Instance();
    return panel ? panel->ShowPage(page) : nullptr;
}

}  // namespace devtools
