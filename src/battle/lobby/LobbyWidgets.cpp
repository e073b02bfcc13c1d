/*
 * Registers the four components that the custom lobby needs beside its seats.
 */
#include "battle/lobby/LobbyWidgets.h"

namespace battle {

REGISTER_COMPONENT(SongItemChoose);
REGISTER_COMPONENT(ChatCharController);
REGISTER_COMPONENT(ChatInPlayerItem);
REGISTER_COMPONENT(InfoDropBoxController);

}  // namespace battle
