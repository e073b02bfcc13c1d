// An album that the running party promotes, with the texts and pictures of its card.
// Stub: no party sets one yet.
#pragma once
#include "engine/base/Static.h"
#include "events/Room.h"

namespace events {

struct AlbumPromoFeature {
    static inline Static<Shared<AlbumPromoFeature>> Current;

    std::string PartyId;
    std::string logoUrl, buttonImgUrl, currentBgUrl;
    std::string featureName, description, buttonContent;  // keys of texts
    std::string descriptionColor, textButtonColor;        // as "#FFC27F"
    std::string buttonAction;                             // an action, in JSON
    Event<std::string> OnBgChanged;
};

}  // namespace events
