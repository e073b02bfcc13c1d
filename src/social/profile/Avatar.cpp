/*
 * Shows the player's own picture in an Image. Each time the component is enabled, and when
 * SetUserAvatar is announced while it is in sight, it puts up the default, works out the address
 * from the profile and starts loading. The picture comes from a download, from memory or from the
 * web cache, and each way ends in the same check that the address is still the player's.
 */
#include "social/profile/Avatar.h"

#include "analytics/AnalyticsHelper.h"
#include "app/MessageBus.h"
#include "assets/download/ResourceLoaderManager.h"
#include "assets/loading/Resources2.h"
#include "engine/base/Text.h"
#include "engine/ui/Image.h"
#include "player/profile/PlayerDataService.h"
#include "rankings/rows/PlayerPictures.h"
#include "rankings/seasons/APIRankingController.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/widgets/pictures/ImageFactory.h"

namespace social {

using navigation::ImageFactory;
using rankings::APIRankingController;

REGISTER_COMPONENT(Avatar);

void Avatar::Describe(TypeBuilder<Avatar>& t) {
    t.Base<Component>();
    t.Fields<&Avatar::avatar, &Avatar::defaultAvatar>();
}

// He may choose another while this one is in sight.
void Avatar::OnCreate() {
    const auto showAnew = [this](const app::Message&) {
        // A hidden one can ignore the message, because OnEnable reads the profile afresh when it
        // is shown again.
        if (Object()->IsActiveInScene()) OnEnable();
    };
    app::MessageBus::Subscribe(app::MessageBusType::SetUserAvatar, {this, showAnew});
}

void Avatar::OnEnable() {
    // Put up first, so that a former picture does not stay while the new one loads or when there
    // is none.
    SetDefaultAvatar();
    LoadAvatar(GetUrlAvatar());
}

void Avatar::SetDefaultAvatar() { avatar->sprite = defaultAvatar; }

std::string Avatar::GetUrlAvatar() {
    const auto profile = player::PlayerDataService::Instance()->GetPlayerData();
    const auto& id = profile->BattleModeRanking()->curAvatarType;
    // Without a chosen season avatar the social account decides, and without an account the result
    // is "", on which LoadAvatar does nothing.
    if (id.empty()) return profile->facebook_id.empty() ? "" : rankings::SocialPictureUrl(profile->facebook_id);
    // Such an id carries the account's id behind the word: "Facebook123" asks for the picture of
    // "123".
    if (APIRankingController::GetStorageAvatar(id) == "Facebook")
        return rankings::SocialPictureUrl(Replace(id, "Facebook", ""));
    return APIRankingController::GetUrlAvatar(id);
}

void Avatar::LoadAvatar(const std::string& url, Callback<> callback) {
    if (url.empty()) return;
    // The address is worked out again on arrival, since the player may have changed avatars
    // meanwhile. An address that is not his own is therefore not shown, and the callback runs only
    // after a picture has been set.
    const auto show = [=, this](const Asset<Sprite>& picture) {
        if (!avatar || url != GetUrlAvatar()) return;
        avatar->sprite = picture;
        avatar->Object()->SetActive(true);
        callback();
    };
    // An address with a token is kept out of the files.
    if (url.find('?') != url.npos) return assets::ResourceLoaderManager::Instance()->DownloadSprite(url, {this, show});
    if (ImageFactory::Contains(url)) return show(ImageFactory::GetWithoutCheck(url));
    assets::Resources2::Load_WebCache<Texture>(url).Set_OnComplete(
        {this, [=](const Asset<Texture>& texture) {
             // Tested before the sprite is made, so that none is made for a failed or outdated
             // load; the default then stays.
             if (texture && url == GetUrlAvatar()) show(ImageFactory::TryGetSprite(url, texture));
         }});
}

void Avatar::OpenSeasonAvatars() {
    analytics::AnalyticsHelper::LogNormal("avt_change_click");
    navigation::SV_Root::Instance()->LoadPopup(
        navigation::PopupID::BattleRankingSeasonAvatarPopup,
        player::PlayerDataService::Instance()->GetPlayerData()->BattleModeRanking()->allAvatar);
}

}  // namespace social
