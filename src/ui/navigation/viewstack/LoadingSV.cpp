/*
 * Registers the waiting view, which adds no behaviour to SVView.
 */
#include "ui/navigation/viewstack/LoadingSV.h"

namespace navigation {

REGISTER_COMPONENT(LoadingSV);

}  // namespace navigation
