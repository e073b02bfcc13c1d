/*
 * Registers the manager as a component; its loading methods are empty.
 */
#include "rankings/friends/LeaderBoardManager.h"

namespace rankings {

REGISTER_COMPONENT(LeaderBoardManager);

}  // namespace rankings
