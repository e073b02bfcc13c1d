// The song of the day during a party: its card and banner bear the party's title, and analytics tell it apart.
#pragma once
#include "engine/base/DateTime.h"
#include "engine/base/Static.h"
#include "events/parties/PartyFeatures.h"

namespace songs {
class ConfigSongDataItem;
}

namespace events {

struct SOTDFeature : BaseFeature {
    static inline Static<Shared<SOTDFeature>> Current;

    SOTDFeature();
    void Read(const FeatureKeys& keys) override;
    std::vector<PreloadProperty> PreloadProperties() const override;

    std::string featureName;  // the key of the title
    std::string logoUrl, textLogo, albumName;
    std::string bgColorSOTD, bgColorRefresh, bgColorLogo, textColorSOTD, textColorRefresh, textColorLogo;
    int position = 0, countdown = 0;
    DateTime Start;  // of its party
    std::vector<Shared<songs::ConfigSongDataItem>> Songs;
};

}  // namespace events
