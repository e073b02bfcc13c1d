/*
 * Fills the images of a player's portrait, first with defaults and then with downloaded sprites.
 * Show resets what each picture waits for, puts the defaults up and starts the downloads, which
 * end in Download or DownloadFacebookAvatar. Both note the wanted link or id before they ask, and
 * the callback compares that note with its own, so a picture for an earlier player does not
 * replace the present one. The set asked holds back a second request for a link that is still on
 * its way.
 */
#include "battle/players/PlayerPictures.h"

#include "assets/download/ResourceLoaderManager.h"
#include "assets/loading/Resources2.h"
#include "config/GameConst.h"
#include "engine/data/WebRequest.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "player/profile/PlayerDataService.h"
#include "rankings/rows/PlayerPictures.h"
#include "rankings/seasons/APIRankingController.h"
#include "ui/navigation/widgets/pictures/ImageFactory.h"

namespace battle {

using config::GameConst;
using navigation::ImageFactory;

void PlayerPictures::Show(const ServerPlayerView& player, bool isMe) {
    // Cleared first, so that a download still on its way for the former player finds no match when
    // it arrives. SetFrame does the same for the frame.
    wantedAvatar.clear();
    wantedMedal.clear();
    avatarSprite->sprite = isMe ? defaultAvatarMe : defaultAvatarOther;
    if (const auto& own = player::PlayerDataService::Instance()->CurrentAvatarSprite; isMe && own) {
        avatarSprite->sprite = own;
    } else if (!isMe && !IsGuest(player)) {
        player.avatarType.empty() ? DownloadFacebookAvatar(player.user_id) : DownloadAvatar(player.avatarType);
    }

    // SetFrame clears wantedFrame, so it must come before DownloadFrame, which sets it.
    SetFrame(defaultFrame);
    frame->color = tintsOwnFrame && isMe && player.avatarFrameType.empty() ? Color{0, 1, 0, 1} : Color::White;
    if (!player.avatarFrameType.empty()) DownloadFrame(player.avatarFrameType);

    medal->sprite = defaultFrame;
    medal->Object()->SetActive(!player.avatarFrameSubType.empty());
    if (!player.avatarFrameSubType.empty()) DownloadSubFrame(player.avatarFrameSubType);

    AddFlag(player.country);
    if (!rank) return;
    rank->SetText(player.battleRank);
    rank->Object()->Parent()->SetActive(player.battleRank > 0);
}

void PlayerPictures::ShowSocialPicture(const ServerPlayerView& player) {
    avatarSprite->sprite = defaultAvatarOther;
    // The empty id of a guest still goes through the call: it clears wantedAvatar, so a late
    // picture cannot land on him.
    DownloadFacebookAvatar(IsGuest(player) ? "" : player.user_id);
}

void PlayerPictures::SetFrame(const Asset<Sprite>& sprite) {
    wantedFrame.clear();
    frame->sprite = sprite;
}

void PlayerPictures::DownloadAvatar(const std::string& avatarId) {
    constexpr std::string_view social = GameConst::AVARTAR_FACEBOOK;
    if (avatarId.starts_with(social)) return DownloadFacebookAvatar(avatarId.substr(social.size()));
    Download(avatarSprite, wantedAvatar, rankings::APIRankingController::Instance()->GetUrlAvatar(avatarId));
}

void PlayerPictures::DownloadFacebookAvatar(const std::string& userId) {
    wantedAvatar = userId;  // its address holds a key, and so names nothing here
    if (userId.empty() || !asked.insert(userId).second) return;
    const auto arrive = [this, userId](const Asset<Sprite>& sprite) {
        // Freed even when no sprite came, so the next Show may ask again; Download keeps a failed
        // link in asked instead.
        asked.erase(userId);
        if (sprite && wantedAvatar == userId) avatarSprite->sprite = sprite;
    };
    assets::ResourceLoaderManager::Instance()->DownloadSprite(rankings::SocialPictureUrl(userId), {this, arrive});
}

void PlayerPictures::DownloadFrame(const std::string& frameId) {
    Download(frame, wantedFrame, Format(GameConst::formatRankedFrame(), EscapeUrl(frameId)));
}

void PlayerPictures::DownloadSubFrame(const std::string& frameId) {
    Download(medal, wantedMedal, Format(GameConst::formatRankedFrame(), EscapeUrl(frameId)));
}

void PlayerPictures::AddFlag(const std::string& country) {
    if (!flagIcon) return;
    flagIcon->Object()->Parent()->SetActive(!country.empty());
    flagIcon->sprite = rankings::PackagedFlag(country);
    flagIcon->Object()->SetActive(bool(flagIcon->sprite));
}

void PlayerPictures::Download(const Ref<Image>& image, std::string& wanted, const std::string& link) {
    // Set before the cache is tried, or an older request could still match and later replace the
    // cached picture.
    wanted = link;
    if (const auto known = ImageFactory::GetWithoutCheck(link)) {
        image->sprite = known;
        return;
    }
    if (!asked.insert(link).second) return;
    // wanted is held by reference because its value on arrival counts, so it has to be a member
    // and not a local string.
    const auto arrive = [this, image, &wanted, link](const Asset<Texture>& texture) {
        if (!texture) return;
        asked.erase(link);
        const auto sprite = ImageFactory::TryGetSprite(link, texture);
        if (image && wanted == link) image->sprite = sprite;
    };
    assets::Resources2::Load_WebCache<Texture>(link).Set_GlobalId(link).Set_OnComplete({this, arrive});
}

void PlayerPictures::Describe(TypeBuilder<PlayerPictures>& t) {
    using P = PlayerPictures;
    t.Base<Component>();
    t.Fields<&P::avatarSprite, &P::frame, &P::medal, &P::flagIcon, &P::rank, &P::defaultAvatarMe,
             &P::defaultAvatarOther, &P::defaultFrame, &P::tintsOwnFrame>();
}
REGISTER_COMPONENT(PlayerPictures);

}  // namespace battle
