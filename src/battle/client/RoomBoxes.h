// The message box of all battle screens: a text and one button. For errors that may be the network's fault see
// BattleModeLogin::ShowErrorBox.
#pragma once
#include "battle/Room.h"
#include "engine/base/Event.h"

namespace battle {

class ClientHandler;
enum class ResponseType;

// `action` runs once the box has been confirmed and closed.
void ShowRoomBox(std::string message, Callback<> action = {});
// Leads home, whatever has become of the screen that opened it.
void ShowBoxAndGoHome(std::string message);
// A popup with a headline, which only informs; both by the keys of their texts.
void ShowNotice(std::string_view titleKey, std::string_view contentKey);

// Logs why the client could not join a room, and gives the key of the text that tells the player.
const char* ReportRefusedJoin(ClientHandler& client, ResponseType result);

void OpenHome();

}  // namespace battle
