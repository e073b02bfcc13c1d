/*
 * Builds the web address of a player's social picture and loads the flags packed with the game.
 */
#include "rankings/rows/PlayerPictures.h"

#include "app/Deployment.h"
#include "config/GameConst.h"
#include "engine/base/Format.h"
#include "engine/data/WebRequest.h"
#include "engine/scene/Assets.h"

namespace rankings {

std::string SocialPictureUrl(const std::string& socialId) {
    // Dots alone would lead to another path.
    const auto id = socialId.find_first_not_of('.') == socialId.npos ? "0" : EscapeUrl(socialId);
    // %7C is a vertical bar, already escaped for use in an address.
    const auto token = app::PackagedKey("socialAppId") + "%7C" + app::PackagedKey("socialClientToken");
    constexpr auto formatFbAvatar = "/{0}/picture?type=normal&access_token={1}";
    return app::ServiceAddress("social", Format(formatFbAvatar, id, token));
}

Asset<Sprite> PackagedFlag(const std::string& country) {
    // Letters only, since the code becomes part of an asset path: "../ui/star" gives no flag.
    // Empty text would pass all_of, so it is tested first.
    if (country.empty() || !std::ranges::all_of(country, [](unsigned char c) { return std::isalpha(c); }))
        return nullptr;
    return Assets::Load<Sprite>(config::GameConst::FLAG + ("/" + country));
}

}  // namespace rankings
