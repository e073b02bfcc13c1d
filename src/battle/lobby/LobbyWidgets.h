// What the lobby of a custom room holds beside its seats, as far as lobby and seats call it.
// Stub: no song can be chosen or shown, there is no chat, and a seat has no menu.
#pragma once
#include "battle/client/ClientHandler.h"

namespace battle {

class SongItemChoose : public ClientHandler {
public:
    void CheckCurrentSong() {}
    int CheckPosSong() const { return -1; }
    static void Describe(TypeBuilder<SongItemChoose>& t) { t.Base<ClientHandler>(); }
};

class ChatCharController : public ClientHandler {
public:
    void AddChatItemToBox(const std::string& /*ownSid*/, const Shared<ServerPlayerView>& /*sender*/,
                          const std::string& /*text*/) {}
    void HideChatHistory() {}
    static void Describe(TypeBuilder<ChatCharController>& t) { t.Base<ClientHandler>(); }
};

class ChatInPlayerItem : public Component {
public:
    void InitChatShow(const std::string& /*text*/) {}
    static void Describe(TypeBuilder<ChatInPlayerItem>& t) { t.Base<Component>(); }
};

class InfoDropBoxController : public ClientHandler {
public:
    void ButtonCallBack() {}
    void ChangeNameTextMute() {}
    static void Describe(TypeBuilder<InfoDropBoxController>& t) { t.Base<ClientHandler>(); }
};

}  // namespace battle
