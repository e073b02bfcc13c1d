/*
 * Fills the rows of the small friends panels. Init writes what the kinds of row share and starts
 * the picture, then hands over to Dress, where each kind sets its own colours, names or
 * background. The picture arrives through a callback that checks the address in wanted.
 */
#include "rankings/friends/FriendsPanelItem.h"

#include "assets/download/ResourceLoaderManager.h"
#include "rankings/OwnPlayer.h"
#include "rankings/rows/PlayerPictures.h"
#include "ui/navigation/widgets/texts/MoveTextBox.h"

namespace rankings {

void FriendsPanelItem::Describe(TypeBuilder<FriendsPanelItem>& t) {
    using F = FriendsPanelItem;
    t.Base<Component>();
    t.Fields<&F::avatar, &F::lblTotalCrown, &F::lblTotalStars, &F::lblIndex>();
}

void FriendsPanelItem::Init(const OnePlayerRankingData& data, const std::string& index) {
    DownloadFacebookAvatar(SocialPictureUrl(data.id));
    if (lblTotalCrown) lblTotalCrown->SetText(data.totalCrown);
    if (lblTotalStars) lblTotalStars->SetText(data.totalStar);
    if (lblIndex) lblIndex->SetText(index);
    Dress(data, IsOwnSocialId(data.id));
}

void FriendsPanelItem::DownloadFacebookAvatar(const std::string& link) {
    const auto show = [=, this](const Asset<Sprite>& picture) {
        // A row may be given another player before his picture arrives: after links A and then B,
        // wanted is B and A's late picture is dropped. A missing picture leaves the sprite as it
        // was.
        if (picture && avatar && wanted == link) avatar->sprite = picture;
    };
    // wanted is set before the download starts, so even an answer that comes at once matches.
    assets::ResourceLoaderManager::Instance()->DownloadSprite(wanted = link, {this, show});
}

void LeaderBoardHomeItem::Describe(TypeBuilder<LeaderBoardHomeItem>& t) {
    t.Base<FriendsPanelItem>();
    t.Field<&LeaderBoardHomeItem::clDefault>();
}

void LeaderBoardHomeItem::Dress(const OnePlayerRankingData&, bool isOwn) {
    GetComponent<Image>()->color = isOwn ? clDefault : Color::White;
    lblTotalCrown->color = lblTotalStars->color = isOwn ? Color::White : Color::Black;
}

void LeaderboardProfileItemUGUI::Describe(TypeBuilder<LeaderboardProfileItemUGUI>& t) {
    using L = LeaderboardProfileItemUGUI;
    t.Base<FriendsPanelItem>();
    t.Fields<&L::lblName, &L::lblNameMove, &L::ImgBg, &L::FriendBg, &L::OwnerBg>();
}

void LeaderboardProfileItemUGUI::Dress(const OnePlayerRankingData& data, bool isOwn) {
    if (lblName) lblName->SetText(data.name);
    if (lblNameMove) lblNameMove->SetText(data.name);
    if (ImgBg) ImgBg->sprite = isOwn ? OwnerBg : FriendBg;
}

REGISTER_COMPONENT(LeaderBoardHomeItem);
REGISTER_COMPONENT(LeaderBoardHomeItemUGUI);
REGISTER_COMPONENT(LeaderboardProfileItemUGUI);

}  // namespace rankings
