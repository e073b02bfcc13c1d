// Asks the player to rate the game. The answer stays in the settings "rating" and "NUMSONGSLATER", by which
// PopupSessionController decides when to ask again.
#pragma once
#include "ui/home/Room.h"
#include "ui/navigation/viewstack/SVView.h"
#include "ui/navigation/widgets/buttons/RateButton.h"

namespace home {

class RateMessagePopup : public navigation::SVView {
public:
    void OnRateNowClick();
    void OnLaterClick();
    void OnCloseClick();
    void ShowFeedbackPopup();
    void OnRate(int star);
    static int GetMinStar() { return 3; }
    void CloseScene() { OnClose(); }

    void OnEnable() override;
    void OnKeyBack() override;  // puts it off, or it would come again after each song
    static void Describe(TypeBuilder<RateMessagePopup>& t);

private:
    static void SetRatingAfterSong(const std::string& status);
    static void LogAnswer(bool isCounted, const std::string& action, const std::string& score);
    static Task<> RequestReview(Ref<RateMessagePopup> popup);

    Ref<navigation::RateButton> RateButton;
};

}  // namespace home
