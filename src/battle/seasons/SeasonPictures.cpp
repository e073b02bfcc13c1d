/*
 * Fetches pictures by two routes, the web cache and, for social avatars, ResourceLoaderManager.
 * Both end in the callback from ShowIfWanted, which decides on arrival whether the picture still
 * belongs in the image.
 */
#include "battle/seasons/SeasonPictures.h"

#include "assets/download/ResourceLoaderManager.h"
#include "assets/loading/Resources2.h"
#include "config/GameConst.h"
#include "engine/ui/Image.h"
#include "rankings/rows/PlayerPictures.h"
#include "rankings/seasons/APIRankingController.h"
#include "ui/navigation/widgets/pictures/ImageFactory.h"

namespace battle {

namespace {

using SpriteTaker = Callback<const Asset<Sprite>&>;

// Holds `wanted` by reference and a copy of its value at the time of asking. If the member goes
// from "a" to "b" meanwhile, the picture for "a" is dropped and the one for "b" shown. The string
// must therefore outlive the load; a local one would dangle.
SpriteTaker ShowIfWanted(const Ref<Component>& owner, const Ref<Image>& image, const std::string& wanted,
                         Callback<> onShown) {
    return {owner, [image, &wanted, asked = wanted, onShown](const Asset<Sprite>& sprite) {
                // A failed load leaves the image as it was and doesn't call `onShown`.
                if (!sprite || !image || wanted != asked) return;
                image->sprite = sprite;
                image->Object()->SetActive(true);
                onShown();
            }};
}

void FetchSprite(const Ref<Component>& owner, const std::string& link, SpriteTaker take) {
    const auto arrive = [link, take](const Asset<Texture>& texture) {
        take(navigation::ImageFactory::TryGetSprite(link, texture));
    };
    assets::Resources2::Load_WebCache<Texture>(link).Set_GlobalId(link).Set_OnComplete({owner, arrive});
}

}  // namespace

void LoadSeasonPicture(const Ref<Component>& owner, const Ref<Image>& image, const std::string& wanted,
                       Callback<> onShown) {
    if (!wanted.empty()) FetchSprite(owner, wanted, ShowIfWanted(owner, image, wanted, std::move(onShown)));
}

void LoadSeasonAvatar(const Ref<Component>& owner, const Ref<Image>& image, const std::string& wanted) {
    constexpr std::string_view social = config::GameConst::AVARTAR_FACEBOOK;
    if (wanted.empty()) return;
    // Compares the avatar's id as the owner stores it, not the address made from it, so one check
    // serves both routes.
    const auto show = ShowIfWanted(owner, image, wanted, {});
    if (!wanted.ends_with(social))
        return FetchSprite(owner, rankings::APIRankingController::GetUrlAvatar(wanted), show);
    // Its address holds a key, which must not name a file of the cache.
    assets::ResourceLoaderManager::Instance()->DownloadSprite(
        rankings::SocialPictureUrl(Replace(wanted, social, "")),
        {owner, [show](const Asset<Sprite>& sprite) { show(sprite); }});
}

}  // namespace battle
