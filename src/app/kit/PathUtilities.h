// The kit's rules for names of files, as code of the kit calls them.
#pragma once
#include "app/Helpers.h"

namespace app {

using PathUtilities = Helpers;

}  // namespace app
