/*
 * Adds a developers' entry that opens the sandbox named TextSandbox.
 */
#include "devtools/DeveloperEntry.h"

namespace devtools {

DEVELOPER_ENTRY("Sandboxes/Texts", From::Home, [] { OpenSandbox("TextSandbox"); });

}  // namespace devtools
