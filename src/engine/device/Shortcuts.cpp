/*
 * Answers for the launcher's shortcuts by noting the call and taking the text of the launch file
 * "shortcut".
 */
#include "engine/device/Shortcuts.h"

#include "engine/device/LaunchFile.h"

namespace engine {

std::shared_ptr<Shortcuts> Shortcuts::MakeStandIn() { return std::make_shared<ShortcutsStandIn>(); }

std::string ShortcutsStandIn::GetPendingShortcut() {
    Note("GetPendingShortcut");
    return LaunchFile::Take("shortcut").Text();
}

}  // namespace engine
