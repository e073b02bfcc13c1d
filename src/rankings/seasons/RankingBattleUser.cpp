/*
 * Fills a player's row in a season's list and the simpler row that describes a reward. The texts,
 * the flag and a default picture are set at once; the real picture may come later from the image
 * cache, the web or a Facebook account. Rows are used again, so a picture request remembers whom
 * it was made for and compares that with the row's current data before it shows anything.
 */
#include "rankings/seasons/RankingBattleUser.h"

#include "assets/download/ResourceLoaderManager.h"
#include "assets/loading/Resources2.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "rankings/rows/PlayerPictures.h"
#include "rankings/seasons/APIRankingController.h"
#include "ui/navigation/widgets/pictures/ImageFactory.h"

namespace rankings {

// Stores the row before anything else, because the picture callbacks read their id and avatar from
// _data.
void RankingBattleUser::SetData(Shared<RankingBattleModeModel> row) {
    _data = std::move(row);
    playerLvl->SetText(LVL + ToText(_data->level));
    // Zero points or rank zero both count as unranked, and then both labels show the dashes. A
    // player at rank 5 with 0 points therefore shows no rank either.
    const bool isRanked = _data->battlePoints != 0 && _data->rank != 0;
    playerRank->SetText(isRanked ? ToText(_data->rank) : NO_DATA);
    playerPoint->SetText(isRanked ? Format("{0:N0}", _data->battlePoints) : NO_DATA);
    // A row that is used again must not lend the last player's name to one who has none.
    if (!_data->name.empty() || !_data->id.empty()) playerName->SetText(_data->name);
    AddFlag(_data->country);

    if (!playerAvatar) return;
    // Set before any download, so the last player's picture is gone at once and the default stays
    // if no new one arrives.
    playerAvatar->sprite = defaultAvatar;
    // A chosen avatar goes before the Facebook picture. Without an id nothing is loaded, even if
    // an avatar is named.
    if (!_data->id.empty()) _data->avatar.empty() ? DownloadFacebookAvatar(_data->id) : DownloadAvatar(_data->avatar);
}

// Copies the id and avatar at the time of asking. If the row has moved from player A to player B
// when A's picture arrives, the comparison fails and the picture is dropped. An empty picture is
// dropped too.
Callback<const Asset<Sprite>&> RankingBattleUser::ShowWhileWanted() {
    return {this, [this, id = _data->id, avatar = _data->avatar](const Asset<Sprite>& picture) {
                if (picture && _data->id == id && _data->avatar == avatar) playerAvatar->sprite = picture;
            }};
}

void RankingBattleUser::DownloadAvatar(const std::string& avatarId) {
    using navigation::ImageFactory;
    const auto show = ShowWhileWanted();
    const auto url = APIRankingController::GetUrlAvatar(avatarId);
    // A picture that is already loaded is shown at once, without a flash of the default.
    if (ImageFactory::Contains(url)) return show(ImageFactory::GetWithoutCheck(url));
    const auto make = [=](const Asset<Texture>& texture) {
        if (texture) show(ImageFactory::TryGetSprite(url, texture));
    };
    assets::Resources2::Load_WebCache<Texture>(url).Set_GlobalId(url).Set_OnComplete({this, make});
}

// The address holds a key, so it stays out of the web cache and its file names. The loader keeps one sprite for all.
void RankingBattleUser::DownloadFacebookAvatar(const std::string& id) {
    const auto arrive = [show = ShowWhileWanted()](const Asset<Sprite>& picture) { show(picture); };
    assets::ResourceLoaderManager::Instance()->DownloadSprite(SocialPictureUrl(id), {this, arrive});
}

void RankingBattleUser::AddFlag(const std::string& country) {
    // For an empty country the hidden parent hides the flag as well, whatever the lookup returns.
    playerFlag->Object()->Parent()->SetActive(!country.empty());
    playerFlag->sprite = PackagedFlag(country);
    playerFlag->Object()->SetActive(bool(playerFlag->sprite));
}

void RankingBattleUser::Describe(TypeBuilder<RankingBattleUser>& t) {
    using R = RankingBattleUser;
    t.Base<Component>();
    t.Fields<&R::defaultAvatar, &R::playerName, &R::playerRank, &R::playerLvl, &R::playerPoint, &R::playerAvatar,
             &R::playerFlag>();
}
REGISTER_COMPONENT(RankingBattleUser);

// This row borrows the player's model: id carries the title and name carries the text of the
// reward.
void RankPromotion::SetData(const RankingBattleModeModel& model) {
    title->SetText(model.id);
    content->SetText(model.name);
}

void RankPromotion::Describe(TypeBuilder<RankPromotion>& t) {
    t.Base<Component>();
    t.Fields<&RankPromotion::title, &RankPromotion::content>();
}
REGISTER_COMPONENT(RankPromotion);

}  // namespace rankings
