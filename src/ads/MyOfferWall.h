// Offers diamonds to a player who runs short: by a video, or, while the remote config asks for an offerwall, by saying
// that there is none. It also credits what an offerwall would report; no network is connected to those handlers.
#pragma once
#include "ads/Room.h"
#include "app/Singletons.h"

namespace ads {

class MyOfferWall : public app::MonoSingleton<MyOfferWall> {
public:
    // After a song was bought with diamonds: makes the offer at the 2nd, 5th, 8th ... call, to who has few left.
    void CheckShowOfferWall();
    void ShowOfferwallButtonClicked(const std::string& eventSource);
    void ShowOfferwallButtonClickedOnceTime(const std::string& eventSource);
    void TimeOufOfferWallMessage();
    Routine TimeOutOfferWall();

    void OfferwallOpenedEvent();
    void OfferwallClosedEvent();
    void OfferwallAdCreditedEvent(const Dictionary<std::string, Value>& data);
    void OfferwallAvailableEvent(bool isAvailable);
    void CheckOfferWallCredit() {}

    static void Describe(TypeBuilder<MyOfferWall>& t);
};

}  // namespace ads
