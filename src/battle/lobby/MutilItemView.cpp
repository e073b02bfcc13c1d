/*
 * Fills one seat of the lobby from a player's data, or shows it as waiting when there is none.
 * RefeshUI keeps the player in itemPlayer; the mute check, the profile popup and the id all read
 * it from there, so they follow the last refresh. A refresh also takes down the chat text.
 */
#include "battle/lobby/MutilItemView.h"

#include "app/LogV2.h"
#include "battle/chat/ChatLines.h"
#include "battle/lobby/InfoDropBoxController.h"
#include "battle/players/PlayerPictures.h"
#include "battle/players/SeatNames.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigModel.h"
#include "engine/data/Localization.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Label.h"
#include "player/profile/PlayerDataService.h"
#include "ui/navigation/SceneManager.h"

namespace battle {

void MutilItemView::OnEnable() { dropBox->ButtonCallBack(); }

void MutilItemView::RefeshUI(const std::string& meSid, const Shared<ServerPlayerView>& player, bool isCustomMatch,
                             int index) {
    // An open menu must not act on whoever moves up into the seat.
    if (!player || player->sid != M_idPlayer()) dropBox->ButtonCallBack();
    // Only now, since M_idPlayer above still has to give the previous player.
    itemPlayer = player;
    Object()->SetActive(true);
    groupPlayer->SetActive(bool(player));
    loadingObj->SetActive(!player);
    dropBox->Object()->SetActive(player && isCustomMatch);
    chatContent->SetActive(false);
    lbName->SetText(player ? InTwoLines(player->user_name) : Localization::Get("133"));
    lbName->color = player ? nameColor : emptyColor;
    // An empty seat ends here, as everything below reads the player; the record and pictures keep
    // their last values.
    if (!player) return;

    hostObj->SetActive(isCustomMatch && index == 0);
    lbElo->Object()->SetActive(!isCustomMatch && config::ConfigManager::Instance()->configs->isShowElo);
    lbElo->SetText(Localization::Get("501") + ToText(player->elo));
    lbWin->SetText(Format("{0}: {1}", Localization::Get("428"), player->win));
    lbLose->SetText(Format("{0}: {1}", Localization::Get("429"), player->lose));
    pictures->Show(*player, player->sid == meSid);
    CheckShowMuteIcon();
    app::LogV2::Log("--multi item refresh");
    reported = false;
}

// False for an empty seat and when there is no mute list. The list is asked with both the user's
// id and the device's.
bool MutilItemView::IsMuted() const {
    const auto& muted = player::PlayerDataService::Instance()->GetPlayerData()->SyncLocalData()->muteUser;
    return itemPlayer && muted && muted->CheckUserMute(itemPlayer->user_id, itemPlayer->device_id);
}

// To be called after a change of itemPlayer or of the mute list, since icon and menu don't follow
// by themselves.
void MutilItemView::CheckShowMuteIcon() {
    iconMute->SetActive(IsMuted());
    dropBox->ChangeNameTextMute();
}

void MutilItemView::ShowChat(const std::string& content) {
    // An empty text leaves the last one standing.
    if (content.empty()) return;
    itemChat->InitChatShow(content);
    chatContent->SetActive(true);
    chatAnm->Play();
}

void MutilItemView::ShowMeInfo() {
    if (itemPlayer) navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::ProfileOnlinePopup, itemPlayer);
}

void MutilItemView::Describe(TypeBuilder<MutilItemView>& t) {
    using M = MutilItemView;
    t.Base<Component>();
    t.Fields<&M::lbName, &M::nameColor, &M::emptyColor, &M::pictures, &M::loadingObj, &M::groupPlayer, &M::lbWin,
             &M::lbLose, &M::lbElo, &M::dropBox, &M::chatContent, &M::itemChat, &M::chatAnm, &M::hostObj,
             &M::iconMute>();
    t.Operation<&M::ShowMeInfo>();
}
REGISTER_COMPONENT(MutilItemView);

}  // namespace battle
