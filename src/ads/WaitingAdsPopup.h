// Shown while AdHelper looks for a video, to players of the test AB_WAITING_ADS_POPUP. It goes when the wait is over,
// for whatever reason; its button and the back key cancel the wait.
#pragma once
#include "ads/Room.h"
#include "ui/navigation/viewstack/SVView.h"

namespace ads {

class WaitingAdsPopup : public navigation::SVView {
public:
    void OnKeyBack() override;
    // The wait may end before this is shown, so it asks, where a message could be missed.
    void OnFrame() override;
    static void Describe(TypeBuilder<WaitingAdsPopup>& t);
};

}  // namespace ads
