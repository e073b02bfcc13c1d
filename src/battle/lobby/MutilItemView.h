// A seat of the lobby: a lamp that is lit while somebody sits there. It shows his name, pictures and record, whether he
// is the host or muted, and what he has just said.
#pragma once
#include "battle/client/ServerPlayerView.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"

namespace engine {
class ClipPlayer;
class Label;
}  // namespace engine

namespace battle {

class ChatInPlayerItem;
class InfoDropBoxController;
class PlayerPictures;

class MutilItemView : public Component {
public:
    Ref<Label> lbName;
    Color nameColor, emptyColor;  // of lbName, on the lit lamp and on the dark one
    Ref<PlayerPictures> pictures;
    Ref<SceneObject> loadingObj, groupPlayer;  // the empty seat, and the taken one
    Ref<Label> lbWin, lbLose, lbElo;
    Ref<InfoDropBoxController> dropBox;
    Ref<SceneObject> chatContent;
    Ref<ChatInPlayerItem> itemChat;
    Ref<ClipPlayer> chatAnm;
    Ref<SceneObject> hostObj, iconMute;

    Shared<ServerPlayerView> itemPlayer;  // none while it is empty
    bool reported = false;                // since the last refresh

    std::string M_idPlayer() const { return itemPlayer ? itemPlayer->sid : ""; }
    // Seat 0 of a custom room is the host's.
    void RefeshUI(const std::string& meSid, const Shared<ServerPlayerView>& player, bool isCustomMatch, int index);
    bool IsMuted() const;
    void CheckShowMuteIcon();
    void ShowChat(const std::string& content);
    void ShowMeInfo();

    void OnEnable() override;
    static void Describe(TypeBuilder<MutilItemView>& t);
};

}  // namespace battle
