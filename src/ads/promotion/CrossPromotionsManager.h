// The other apps that the game recommends, from the remote config "crossPromotionStore". Those whose link the player
// has tapped are left out of the single cells; when all have been tapped, the first stays on offer.
#pragma once
#include "ads/Room.h"
#include "app/Singletons.h"

namespace ads {

// An entry is these fields, joined by "#". The later ones may be missing.
enum CrossField : std::size_t {
    CrossBanner,
    CrossIcon,
    CrossLink,
    CrossSecondLink,
    CrossClickEvent,
    CrossTitleKey,
    CrossBannerEvent,
    CrossIconEvent
};

class CrossPromotionsManager : public app::plain::Singleton<CrossPromotionsManager> {
public:
    using Entries = std::vector<std::string>;

    // Only the first call counts. It fetches the pictures ahead.
    void Init(const Entries& entries);
    bool IsInit() const { return isInit; }
    bool CheckHaveCross() const { return !newData.empty(); }
    const Entries& GetNewDataCross();  // not yet tapped, as of now
    static Entries GetAllData();
    static void RememberClick(const std::string& link);

private:
    void RefeshData(const Entries& entries);

    Entries newData;
    bool isInit = false;
};

}  // namespace ads
