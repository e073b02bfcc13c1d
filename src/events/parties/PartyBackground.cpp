/*
 * Swaps the image's sprite for the main menu feature's picture if that is cached, and otherwise
 * puts the kept one back.
 */
#include "events/parties/PartyBackground.h"

#include "app/Helpers.h"
#include "assets/loading/Resources2.h"
#include "engine/ui/Image.h"
#include "events/PartyListener.h"
#include "ui/navigation/widgets/pictures/ImageFactory.h"

namespace events {

REGISTER_COMPONENT(PartyBackground);

void PartyBackground::Refresh() {
    const auto image = GetComponent<Image>();
    // Kept once only; at a later opening the image may already carry a party's picture.
    if (!own) own = image->sprite;
    const auto party = PartyListener::CurrentMainMenuFeature();
    if (!party || !PartyListener::IsDataCached(party->backgroundUrl)) {
        image->sprite = own;
        return;
    }
    const auto show = [image, party](const Asset<Texture>& picture) {
        // Another party may have taken over during the load.
        if (party == PartyListener::CurrentMainMenuFeature())
            image->sprite =
                navigation::ImageFactory::TryGetSprite(app::Helpers::GetFileNameInUrl(party->backgroundUrl), picture);
    };
    assets::Resources2::Load_WebCache<Texture>(party->backgroundUrl).Set_OnComplete({this, show});
}

}  // namespace events
