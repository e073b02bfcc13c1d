// Tells analytics and attribution of every step of a rewarded video, and counts the milestones among them. It listens
// to the ad front while it is enabled. It also announces RewardClose, which screens wait for.
#pragma once
#include "ads/front/AdsEvent.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"

namespace songs {
class ConfigSongDataItem;
}

namespace ads {

class AdsAnalyticsHelper : public Component {
public:
    struct Cosmetic {
        int id = 0;
        int amount = 0;  // videos that unlock it
    };
    // What a video at the placement "shop" is watched for: the item that was chosen last in the cosmetic shop.
    static inline Static<Cosmetic> shopItem;

    // The song that the video unlocks, else the one being played, else none.
    static Shared<songs::ConfigSongDataItem> SongOfVideo();
    static std::string GetSongSessionId();
    static std::string getAF_Content(const std::string& networkId);

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<AdsAnalyticsHelper>& t);

private:
    void HandleTrackingEvent(const AdsEvent& event);
};

}  // namespace ads
