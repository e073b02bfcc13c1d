/*
 * Shows one of two boards, with panels for a shared picture and for reloading friends. OnSet keeps
 * the data it is given and picks the board from it; ReloadFriends later reads the same data to
 * know which board to refresh. A request held in r means that a picture is on show: it decides
 * what the back key does, and is handed back through RemoveTexture. A failure during setup ends in
 * OnClose, which undoes the flag set at the start.
 */
#include "rankings/friends/LeaderboardPopup.h"

#include "app/LogV2.h"
#include "config/ConfigManager.h"
#include "engine/data/Localization.h"
#include "events/parties/PartyBackground.h"
#include "rankings/OwnPlayer.h"
#include "rankings/songs/LevelRankingService.h"
#include "social/share/SocialPost.h"
#include "songs/ConfigSongDataItem.h"
#include "ui/navigation/MessageBoxDataModel.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/widgets/layout/CanvasGroupController.h"

namespace rankings {

using app::MessageBus;
using app::MessageBusType;

REGISTER_COMPONENT(LeaderboardPopup);

namespace {

// A controller answers only once it has been enabled.
void SwitchGroup(const Ref<navigation::CanvasGroupController>& group, bool isOn) {
    if (isOn) group->Object()->SetActive(true);
    group->ToggleOnOff(isOn, true);
    // Switching off hides the object only after the toggle has run.
    group->Object()->SetActive(isOn);
}

}  // namespace

void LeaderboardPopup::Describe(TypeBuilder<LeaderboardPopup>& t) {
    using L = LeaderboardPopup;
    t.Base<SVView>();
    t.Fields<&L::imgBackground, &L::texture, &L::SongLeaderboardCtrl, &L::GlobalLeaderboardCtrl, &L::ShareCanvas,
             &L::SongDataCtrl, &L::GlobalDataCtrl, &L::filterBtn, &L::reloadFriendBtn, &L::loadingBg>();
    t.Operations<&L::OnBtnShareFacebookClose, &L::RetryFriendList>();
}

void LeaderboardPopup::OnEnable() {
    SVView::OnEnable();
    MessageBus::Subscribe(MessageBusType::CallUserProfileShareFacebook,
                          {this, &LeaderboardPopup::CallUserProfileShareFacebook});
}

void LeaderboardPopup::OnDisable() {
    MessageBus::Unsubscribe(MessageBusType::CallUserProfileShareFacebook,
                            {this, &LeaderboardPopup::CallUserProfileShareFacebook});
}

void LeaderboardPopup::OnSet(const Value& newData) {
    data = newData;
    Object()->SetActive(true);  // the boards fill lists, and are switched by components
    loadingBg->SetActive(false);
    SwitchGroup(ShareCanvas, false);
    // Set outside the try block; a failure below ends in OnClose, which clears it.
    config::ConfigManager::Instance()->IsOpenUserProfile = true;
    try {
        reloadFriendBtn->SetActive(LevelRankingService::Instance()->dataNotMatch);
        // Null when the popup was opened without a song; the filter button is then hidden,
        // whatever IsMultiplierUsed would say.
        const auto song = data.Get<RankedSong>();
        filterBtn->SetActive(song && IsMultiplierUsed());
        song ? SetupSongLeaderboard(song) : SetupGlobaLeaderboard();
        imgBackground->Object()->GetOrAddComponent<events::PartyBackground>()->Refresh();
    } catch (const std::exception& failure) {
        app::LogV2::LogError(std::string("fail to show leaderboard, close right now: ") + failure.what());
        // This also announces OnShowMergeSceneUI, so a failed opening ends like a normal close.
        OnClose();
    }
}

void LeaderboardPopup::SetupGlobaLeaderboard() {
    SwitchGroup(GlobalLeaderboardCtrl, true);
    SwitchGroup(SongLeaderboardCtrl, false);
}

void LeaderboardPopup::SetupSongLeaderboard(const RankedSong& songModel) {
    SwitchGroup(GlobalLeaderboardCtrl, false);
    SwitchGroup(SongLeaderboardCtrl, true);
    // Comes after the switch, so the board is given its song once its group is on.
    SongDataCtrl->OnSet(songModel);
}

// With a picture open, the first press closes only that; r is null afterwards, so the next press
// closes the popup.
void LeaderboardPopup::OnKeyBack() { r ? OnBtnShareFacebookClose() : OnClose(); }

void LeaderboardPopup::OnClose() {
    // The picture is given back before the view closes.
    if (r) OnBtnShareFacebookClose();
    config::ConfigManager::Instance()->IsOpenUserProfile = false;  // first: a profile screen below sets it again
    SVView::OnClose();
    MessageBus::Announce({MessageBusType::OnShowMergeSceneUI});
}

// ---- a shared picture

void LeaderboardPopup::CallUserProfileShareFacebook(const app::Message& message) {
    r = message.data.Get<Shared<social::IResultShareRequest>>();
    // A message without a request opens nothing.
    if (!r) return;
    // The sprite is made from the request's texture, so r is held while the picture is shown.
    texture->sprite = Sprite::Make(r->texture);
    OnBtnShareFacebook();
}

void LeaderboardPopup::OnBtnShareFacebook() { SwitchGroup(ShareCanvas, true); }

void LeaderboardPopup::OnBtnShareFacebookClose() {
    SwitchGroup(ShareCanvas, false);
    RemoveTexture();
}

void LeaderboardPopup::RemoveTexture() {
    // The image drops the sprite first, since the release below hands back the request whose
    // texture it was made from.
    texture->sprite = nullptr;
    // The exchange empties r before the release, so a second call releases nothing.
    if (const auto shown = std::exchange(r, nullptr)) social::SocialPost::Instance()->Release(*shown);
}

// ---- the friends, anew

void LeaderboardPopup::RetryFriendList() {
    const navigation::MessageBoxDataModel box{.title = Localization::Get("325"),
                                              .message = Localization::Get("ranking.reload"),
                                              .messageYes = Localization::Get("264"),
                                              .messageNo = Localization::Get("265"),
                                              .OnYesButtonClicked = {this, &LeaderboardPopup::ReloadFriends}};
    navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::MessageBoxPopupNew, box);
}

void LeaderboardPopup::ReloadFriends() {
    // Shown before the request, so that even an answer that comes at once can hide it again.
    loadingBg->SetActive(true);
    // Success reloads the board that OnSet chose; failure leaves the old list as it is. The
    // loading cover goes in both cases.
    const auto show = [this](bool hasWorked) {
        if (hasWorked)
            data.Get<RankedSong>() ? SongDataCtrl->LoadFriendFromData() : GlobalDataCtrl->ReloadFriendBoard();
        loadingBg->SetActive(false);
    };
    LevelRankingService::Instance()->RetryInitFriendData({this, show});
}

}  // namespace rankings
