/*
 * Fills one card with the figures of a profile, either the cloud's or the device's. Both ways
 * share ShowNumbers and differ in where the name and the picture come from. The cloud's picture is
 * downloaded and arrives later through a callback, while the local one is taken from the player's
 * service at once.
 */
#include "social/account/ProfileCopyCard.h"

#include "app/sdk/WebRequestHelper.h"
#include "config/ConfigManager.h"
#include "config/remote/AbTestRecords.h"
#include "player/profile/PlayerDataService.h"
#include "rankings/rows/PlayerPictures.h"

namespace social {

REGISTER_COMPONENT(ProfileCopyCard);

void ProfileCopyCard::Describe(TypeBuilder<ProfileCopyCard>& t) {
    using P = ProfileCopyCard;
    t.Base<Component>();
    t.Fields<&P::avatar, &P::userName, &P::level, &P::crown, &P::coin, &P::ruby>();
}

// The stored level on both sides: that of the journey is the device's, whichever copy wins.
void ProfileCopyCard::ShowNumbers(player::PlayerDataModel& profile) {
    // The switch acts on the label's parent, so what surrounds the label goes with it; the text is
    // set in either case.
    level->Object()->Parent()->SetActive(!config::ConfigManager::Instance()->SongSuggestionOption().isRemoveLevel());
    level->SetText(ToText(profile.level));
    crown->SetText(ToText(profile.GetTotalCrown()));
    coin->SetText(ToText(profile.coin));
    ruby->SetText(ToText(profile.ruby));
}

void ProfileCopyCard::ShowCloud(player::PlayerDataModel& profile) {
    userName->SetText(profile.facebook_name);
    ShowNumbers(profile);
    if (profile.facebook_id.empty()) return;
    // The address holds a key, so it goes past the cache and its file names.
    const auto show = [this](const app::ResponseData& answer) {
        // An answer without a texture leaves the sprite as it was.
        if (const auto picture = answer.data.Get<Asset<Texture>>()) avatar->sprite = Sprite::Make(picture);
    };
    SharedRunner().RunRoutine(
        app::WebRequestHelper::DownloadImage(rankings::SocialPictureUrl(profile.facebook_id), {this, show}));
}

void ProfileCopyCard::ShowLocal() {
    const auto service = player::PlayerDataService::Instance();
    auto& profile = *service->GetPlayerData();
    userName->SetText(profile.facebook_name.empty() ? "Corvelle" : profile.facebook_name);
    ShowNumbers(profile);
    if (service->CurrentAvatarSprite) avatar->sprite = service->CurrentAvatarSprite;
}

}  // namespace social
