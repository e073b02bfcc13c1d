/*
 * Fills and shares the popup about a passed friend. OnSet takes the friend's record, works out
 * both places and writes the labels. The record and the player's place stay in youBeatPlayer and
 * meRank, from which OnShareClick builds its two rows, so sharing does nothing until OnSet has had
 * a record.
 */
#include "rankings/friends/DefeatFriendPopupController.h"

#include "player/profile/PlayerDataService.h"
#include "rankings/OwnPlayer.h"
#include "rankings/rows/PlayerRow.h"
#include "rankings/songs/LevelRankingService.h"
#include "social/share/SocialPost.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace rankings {

REGISTER_COMPONENT(DefeatFriendPopupController);

void DefeatFriendPopupController::Describe(TypeBuilder<DefeatFriendPopupController>& t) {
    using D = DefeatFriendPopupController;
    t.Base<SSController>();
    // youBeatPlayer and meRank are not listed, for OnSet sets them while the popup runs.
    t.Fields<&D::myCrown, &D::myLv, &D::friendCrown, &D::friendLv, &D::myName, &D::friendName, &D::myRank,
             &D::friendRank>();
    t.Operations<&D::OnViewClick, &D::OnShareClick, &D::OnClose>();
}

void DefeatFriendPopupController::OnSet(const Value& data) {
    const auto passed = data.Get<Shared<OnePlayerRankingData>>();
    // Without a record no label is written, and youBeatPlayer keeps what it had, which is null on
    // a new popup.
    if (!passed) return;
    youBeatPlayer = passed;
    meRank = LevelRankingService::Instance()->infoAllSong.GetMeRankInFriendLeaderBoard();
    myName->SetText(OwnProfile().facebook_name);
    myCrown->SetText(OwnProfile().GetTotalCrown());
    myLv->SetText("Lv. " + ToText(OwnLevel()));
    myRank->SetText(meRank);
    friendName->SetText(passed->name);
    friendCrown->SetText(passed->totalCrown);
    friendLv->SetText("Lv. " + ToText(passed->level));
    // The friend's place is derived, not looked up: he is taken to stand right behind the player,
    // so a player at 4 puts him at 5.
    friendRank->SetText(meRank + 1);
}

void DefeatFriendPopupController::DownloadFacebookAvatar(const std::string& id, const Ref<Image>& image) {
    LoadSocialPicture(id, image);
}

// As a screen, for popups show one at a time and the board has messages of its own.
void DefeatFriendPopupController::OnViewClick() {
    navigation::SV_Root::Instance()->LoadScreen(navigation::PopupID::LeaderboardPopup);
}

void DefeatFriendPopupController::OnShareClick() {
    const auto post = social::SocialPost::Instance();
    if (!post->CheckNetwork() || !youBeatPlayer) return;
    auto& profile = OwnProfile();
    auto request = social::ShareDataRepones::Of(social::TYPESCENESHARE::rankUp);
    // The same two places as on the labels. An empty name of the player becomes "ME" here only;
    // the label shows it as it is.
    request.rawDataUser = {{.rank = meRank,
                            .fbId = profile.facebook_id,
                            .name = profile.facebook_name.empty() ? "ME" : profile.facebook_name,
                            .totalCrown = profile.GetTotalCrown(),
                            .level = OwnLevel(),
                            .me = true},
                           {.rank = meRank + 1,
                            .name = social::SocialPost::ParseNameUserToShare(youBeatPlayer->name),
                            .totalCrown = youBeatPlayer->totalCrown,
                            .level = youBeatPlayer->level}};
    post->ShareScreenshot(request);
}

void DefeatFriendPopupController::OnClose() { navigation::SceneManager::Instance()->CloseScene(); }

void DefeatFriendPopupController::OnKeyBack() { OnClose(); }

}  // namespace rankings
