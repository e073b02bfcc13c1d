/*
 * Shows the default picture at once and swaps in the player's own when it arrives. ShowPictureOf
 * stores the id that the routine and its answer compare with their own copy, so a picture for a
 * former player is ignored. While loadAvatar is true, because no picture has been shown yet,
 * OnEnable starts the routine again.
 */
#include "rankings/rows/PlayerRow.h"

#include "assets/download/ResourceLoaderManager.h"
#include "rankings/rows/PlayerPictures.h"

namespace rankings {

void PlayerRow::Describe(TypeBuilder<PlayerRow>& t) {
    t.Base<Component>();
    t.Fields<&PlayerRow::avatar, &PlayerRow::flagIcon, &PlayerRow::defaultAvatar, &PlayerRow::flagParent>();
}

void PlayerRow::ShowPictureOf(const std::string& playerId) {
    currentID = playerId;
    avatar->sprite = defaultAvatar;
    loadAvatar = !playerId.empty();
    // Starts the routine now if the row is visible; otherwise that waits until the row is enabled.
    OnEnable();
}

void PlayerRow::OnEnable() {
    if (loadAvatar && Object()->IsActiveInScene()) RunRoutine(DownloadFacebookAvatar(currentID));
}

Routine PlayerRow::DownloadFacebookAvatar(std::string playerId) {
    co_await Seconds(0.5);
    if (currentID != playerId) co_return;
    const auto show = [=, this](const Asset<Sprite>& picture) {
        if (!picture || !avatar || currentID != playerId) return;
        avatar->sprite = picture;
        loadAvatar = false;
    };
    assets::ResourceLoaderManager::Instance()->DownloadSprite(SocialPictureUrl(playerId), {this, show});
}

void PlayerRow::AddFlag(const std::string& country) {
    if (!flagIcon) return;
    // Null without a flag, and then the parent, or the icon itself, is hidden below.
    flagIcon->sprite = PackagedFlag(country);
    (flagParent ? flagParent : flagIcon->Object())->SetActive(bool(flagIcon->sprite));
}

const Asset<Sprite>& BadgeOfRank(const std::vector<Asset<Sprite>>& badges, int rank) {
    // Rank 2 gives badges[1]; rank 4, or 0, gives the last. An empty list throws.
    return badges.at(rank >= 1 && rank <= 3 ? rank - 1 : badges.size() - 1);
}

void LoadSocialPicture(const std::string& socialId, const Ref<Image>& image) {
    const auto show = [image](const Asset<Sprite>& picture) {
        if (picture) image->sprite = picture;
    };
    if (image) assets::ResourceLoaderManager::Instance()->DownloadSprite(SocialPictureUrl(socialId), {image, show});
}

}  // namespace rankings
