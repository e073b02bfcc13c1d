// An album that the running party promotes, with the texts and pictures of its card in Discover. The card's backgrounds
// take turns by the clock, counted from the party's start, so that all players see the same one.
#pragma once
#include "engine/base/DateTime.h"
#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "events/parties/PartyFeatures.h"

namespace events {

struct AlbumPromoFeature : BaseFeature {
    static inline Static<Shared<AlbumPromoFeature>> Current;

    AlbumPromoFeature();
    void Read(const FeatureKeys& keys) override;
    std::vector<PreloadProperty> PreloadProperties() const override;
    // Sets the background that is due, and comes again for the next one while the feature lives.
    void RefreshBg();

    std::string PartyId;
    DateTime StartAt;
    std::string logoUrl, buttonImgUrl, currentBgUrl;
    std::string featureName, description, buttonContent;  // keys of texts
    std::string descriptionColor, textButtonColor;        // as "#FFC27F"
    std::string buttonAction;                             // an action, in JSON
    std::string listBackgroundUrl;                        // of a text with one address on each line
    int backgroundCycleTime = 0;                          // seconds; below 1 the first one stays
    int position = 0;
    std::string layoutType;
    Event<std::string> OnBgChanged;

private:
    void OnBackgroundList(std::string list);
};

}  // namespace events
