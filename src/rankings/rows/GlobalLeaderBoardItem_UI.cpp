/*
 * Fills one row of a ranking from either a friend's or a world player's record. Both InitUI
 * overloads note which list the record came from and pass its fields to ResetUI, which writes
 * texts, badge and flag at once and leaves the picture for later. A visible row starts the picture
 * routine itself; a hidden one leaves it to OnEnable. A row can be filled again for another
 * player, so the id and the kind of list are checked once more before a picture is shown.
 */
#include "rankings/rows/GlobalLeaderBoardItem_UI.h"

#include "assets/download/ResourceLoaderManager.h"
#include "config/ConfigManager.h"
#include "config/remote/AbTestRecords.h"
#include "player/profile/PlayerDataService.h"
#include "rankings/rows/PlayerPictures.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace rankings {

REGISTER_COMPONENT(GlobalLeaderBoardItem_UI);

void GlobalLeaderBoardItem_UI::Describe(TypeBuilder<GlobalLeaderBoardItem_UI>& t) {
    using G = GlobalLeaderBoardItem_UI;
    t.Base<Component>();
    t.Fields<&G::lbIndex, &G::avatar, &G::lblUserName, &G::lblTotalGrown, &G::lblLevel, &G::imgBGIndex, &G::iconTop,
             &G::defaultAvatar, &G::flagParent, &G::flagIcon, &G::vsMe>();
}

void GlobalLeaderBoardItem_UI::InitUI(int index, const Shared<OnePlayerRankingData>& userTop) {
    isLeadderBoardFriend = true;
    if (!userTop) return;
    // Written into the shared record, so its other holders see this name as well.
    if (userTop->name.empty()) userTop->name = "Unknown";
    ResetUI(userTop->country, index, userTop->id, userTop->name, userTop->level, userTop->totalCrown);
}

void GlobalLeaderBoardItem_UI::InitUI(int index, const Shared<GlobalRankingPlayer>& userTop) {
    isLeadderBoardFriend = false;
    if (!userTop) return;
    if (userTop->user_name.empty()) userTop->user_name = "Unknown";
    ResetUI(userTop->country, index, userTop->user_id, userTop->user_name, userTop->level, userTop->total_crown);
}

void GlobalLeaderBoardItem_UI::ResetUI(const std::string& country, int index, const std::string& player_id,
                                       const std::string& player_name, int level, int totalCrown) {
    inited = true;
    isFriendCache = isLeadderBoardFriend;
    AddFlag(country);
    currentID = cachePLayerId = player_id;
    // Ranks 1 to 3 take sprites 0 to 2; rank 5, or 0, takes the last. An empty list throws here.
    iconTop->sprite = index >= 1 && index <= 3 ? imgBGIndex.at(index - 1) : imgBGIndex.at(imgBGIndex.size() - 1);
    lblUserName->SetText(player_name);
    lbIndex->SetText(index);
    lblTotalGrown->SetText(totalCrown);
    const bool showsLevels = !config::ConfigManager::Instance()->SongSuggestionOption().isRemoveLevel();
    lblLevel->SetText(showsLevels ? "Lv. " + ToText(level) : "");
    // Replaces the former player's picture until the new one comes.
    if (avatar) avatar->sprite = defaultAvatar;

    // Also set for an empty id, but OnEnable asks for nothing then, as cachePLayerId is empty too.
    loadAvatar = !Object()->IsActiveInScene() || currentID.empty();
    if (!loadAvatar) RunRoutine(DownloadFacebookAvatar(currentID, isFriendCache));
    const auto& ownId = player::PlayerDataService::Instance()->GetPlayerData()->facebook_id;
    // State 1 is for the player's own row; an entry without an id counts as his.
    vsMe->SetStateWithoutTransition(currentID.empty() || currentID == ownId ? 1 : 0);
}

void GlobalLeaderBoardItem_UI::OnEnable() {
    if (loadAvatar && !cachePLayerId.empty()) RunRoutine(DownloadFacebookAvatar(cachePLayerId, isFriendCache));
}

void GlobalLeaderBoardItem_UI::AddFlag(const std::string& country) {
    const auto flag = PackagedFlag(country);
    flagParent->SetActive(bool(flag));
    if (flag) flagIcon->sprite = flag;
}

Routine GlobalLeaderBoardItem_UI::DownloadFacebookAvatar(std::string id, bool isFriend) {
    co_await Seconds(0.2);
    // The row was filled for another player during the wait.
    if (currentID != id) co_return;
    const auto show = [=, this](const Asset<Sprite>& picture) {
        // The same player can stand in both lists, so his id alone does not tell whether the row
        // still shows the entry that asked.
        if (picture && avatar && isLeadderBoardFriend == isFriend && currentID == id) avatar->sprite = picture;
    };
    assets::ResourceLoaderManager::Instance()->DownloadSprite(SocialPictureUrl(id), {this, show});
}

}  // namespace rankings
