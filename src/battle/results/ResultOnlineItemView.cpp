/*
 * Draws one row of the result and keeps the player it last drew. RefreshItem feeds it during the
 * duel; ShowRubyResult adds the cup and the light of the place at the end. Both read `index`, so
 * SetIndex has to come first when a row's place changes. The player object is shared, not copied:
 * GetManualDataPlayer writes into it, and ViewPlayer hands it on to the game.
 */
#include "battle/results/ResultOnlineItemView.h"

#include "analytics/AnalyticsHelper.h"
#include "app/MessageBus.h"
#include "battle/players/PlayerPictures.h"
#include "battle/seasons/SeasonSettings.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/data/Localization.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "gameplay/core/GamePlayCore.h"
#include "player/profile/PlayerDataService.h"
#include "rankings/seasons/APIRankingController.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace battle {

using app::MessageBus;
using app::MessageBusType;
using config::ConfigManager;
using gameplay::GamePlayCore;

std::optional<int> BattlePointsOfPlace(int place) {
    const auto& points = ConfigManager::Instance()->configsFrb->pointForRankBattle;
    // Places count from 1 and the table from 0: with three entries, place 1 reads points[0] and
    // place 3 reads points[2], while 0 and 4 give nothing.
    if (place < 1 || place > std::ssize(points)) return std::nullopt;
    return points[place - 1];
}

void ResultOnlineItemView::OnCreate() {
    // Read once, so a later change of the setting does not reach a row that exists. Without
    // ranking neither caller shows the login button, so there is no sign-in to listen for.
    enableRanking = IsRankingEnabled();
    if (enableRanking)
        MessageBus::Subscribe(MessageBusType::FinishGetInfoFacebook, {this, &ResultOnlineItemView::OnSignedIn});
}

void ResultOnlineItemView::SetIndex(int place) {
    index = place;
    // Places 1 to 4 have a text of their own, as "duel.place.3" for the third; any other place
    // clears the label.
    lbIndex->SetText(place >= 1 && place <= 4 ? Localization::Get("duel.place." + ToText(place)) : "");
}

void ResultOnlineItemView::SetScore(int score) {
    // The cache starts at INT32_MIN, so a first score of 0 is still written. After that the label
    // is touched only when the number changes.
    if (std::exchange(cacheScore, score) != score) lbScore->SetText(Format("{0:N0}", score));
}

void ResultOnlineItemView::UpdateStatus(const ServerPlayerView& player) {
    pictures->AddFlag(player.country);
    switch (player.Status()) {
        case PLAYER_VIEW_STATUS::RUNNING:
            // The leader gets "Top" only while still running; a first place that has died or left
            // shows that instead.
            return statusVS->SetState(index == 1 ? "Top" : "Running");
        case PLAYER_VIEW_STATUS::DIE:
            return statusVS->SetState("Die");
        case PLAYER_VIEW_STATUS::OUT_ROOM:
            return statusVS->SetState("Out");
        default:
            return statusVS->SetState("Normal");
    }
}

void ResultOnlineItemView::RefreshItem(const std::string& meSid, const Shared<ServerPlayerView>& player,
                                       ROOM_TYPE roomType) {
    if (!player) return;
    SetScore(player->score);
    UpdateStatus(*player);
    const auto core = GamePlayCore::Instance();
    // Watching needs another player who is still running, and a game in spectator mode; without a
    // GamePlayCore the button stays hidden.
    viewMeBtn->SetActive(player->sid != meSid && player->Status() == PLAYER_VIEW_STATUS::RUNNING && core &&
                         core->isInSpectatorMode);
    // Has to follow the line above, because the height of the score depends on whether the button
    // is shown.
    PlaceTexts();
    const auto before = std::exchange(m_player, player);
    // Compared by sid and not by pointer: a new object for the same player is stored, but the
    // name, the look and the pictures are left alone.
    if (before && before->sid == player->sid) return;

    isMe = player->sid == meSid;
    look->SetState(isMe ? "Own" : "Other");
    lbName->SetText(isMe ? Localization::Get("569") : player->user_name);
    pictures->Show(*player, isMe);
    ShowLoginButton(roomType == ROOM_TYPE::RANK && enableRanking && isMe && PlayerPictures::IsGuest(*player));
}

void ResultOnlineItemView::ShowRubyResult(const Shared<RoomServerData>& room, const ServerPlayerView& player, bool me) {
    if (!room) return;
    viewMeBtn->SetActive(false);
    isMe = me;
    const bool isRanked = enableRanking && room->RoomType() == ROOM_TYPE::RANK;
    // Points need a ranked room, a score of at least 1 and an entry for the place. If one is
    // missing, the cup is hidden and its label left unwritten.
    const auto points = isRanked && player.score >= 1 ? BattlePointsOfPlace(index) : std::nullopt;
    cupObj->SetActive(points.has_value());
    if (points) lbCupShow->SetText("+" + ToText(*points));
    ShowLoginButton(isRanked && me && PlayerPictures::IsGuest(player));
    PlaceTexts();

    // A player without a score keeps the status that the row had before.
    if (player.score < 1) return;
    if (index == 1) return statusVS->SetState("Top");
    // The places that would win coins keep their light.
    const auto& coins = ConfigManager::Instance()->configsFrb->coinForOnlie;
    // With coins of 50, 20 and 0, place 2 reads 20 and lights up, and place 3 reads 0 and does
    // not. The room must also list at least as many players as the table has entries, so with two
    // players here not even place 2 is lit.
    if (index > 1 && index <= std::ssize(coins) && coins[index - 1] >= 1 &&
        room->list_player_view.size() >= coins.size())
        statusVS->SetState("Running");
}

// In the middle of the row, unless something stands below.
void ResultOnlineItemView::PlaceTexts() {
    // Only the height changes; x is read back from the text, so the layout's own value survives.
    const auto place = [](const Ref<RectTransform>& text, float y) {
        text->SetAnchoredPosition({text->AnchoredPosition().x, y});
    };
    place(lbName->Transform(), songShardSlider->Object()->IsActive() ? 33.0f : 0.0f);
    place(lbScore->Transform(), cupObj->IsActive() || viewMeBtn->IsActive() ? 36.0f : 0.0f);
}

void ResultOnlineItemView::ShowLoginButton(bool show) {
    // The remote config can turn the button off whatever the caller asks. Exactly one of loginObj
    // and normalObj is shown, and the shard bar moves up from 30 to 95 when it is the login.
    const bool isOn = show && ConfigManager::Instance()->configsFrb->useFacebookLogin();
    loginObj->SetActive(isOn);
    normalObj->SetActive(!isOn);
    songShardSlider->SetAnchoredPosition({songShardSlider->AnchoredPosition().x, isOn ? 95.0f : 30.0f});
}

void ResultOnlineItemView::RefreshAvatar() {
    const auto& socialId = player::PlayerDataService::Instance()->GetPlayerData()->facebook_id;
    if (socialId.empty()) return;
    const auto avatar = rankings::APIRankingController::Instance()->Avatar();
    // The avatar known to the ranking goes first; the Facebook picture is used only where that one
    // is empty.
    avatar.empty() ? pictures->DownloadFacebookAvatar(socialId) : pictures->DownloadAvatar(avatar);
}

Shared<ServerPlayerView> ResultOnlineItemView::GetManualDataPlayer() {
    // Everyone who holds this player sees the change. The cache is valid here, since RefreshItem
    // sets the score before it stores a player.
    if (m_player) m_player->score = cacheScore;
    return m_player;
}

void ResultOnlineItemView::ViewPlayer() {
    const auto core = GamePlayCore::Instance();
    if (!core || !m_player) return;
    analytics::AnalyticsHelper::LogSpectatorModeClick();
    // The game gets the same player object, and the score as it stands now, before the message
    // hides the result.
    core->inspectedPlayer = m_player;
    core->lastInspectedPlayerScore = m_player->score;
    core->StartFakeLoading(2, true);
    MessageBus::Announce({MessageBusType::HideOnlineResult, true});
}

void ResultOnlineItemView::SignIn() {
    navigation::SV_Root::Instance()->LoadPopup(navigation::PopupID::LoginMessagePopup);
}

void ResultOnlineItemView::Describe(TypeBuilder<ResultOnlineItemView>& t) {
    using R = ResultOnlineItemView;
    t.Base<Component>();
    t.Fields<&R::lbName, &R::lbScore, &R::lbIndex, &R::lbCupShow, &R::pictures, &R::statusVS, &R::look, &R::normalObj,
             &R::loginObj, &R::cupObj, &R::viewMeBtn, &R::songShardSlider, &R::index, &R::isMe>();
    t.Operations<&R::ViewPlayer, &R::SignIn>();
}
REGISTER_COMPONENT(ResultOnlineItemView);

}  // namespace battle
