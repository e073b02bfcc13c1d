// Offers a song or a theme, to keep or to try. It is opened with a shared GiveAwayRewardsPopupModel, whose ResultAction
// hears once how the player has decided.
#pragma once
#include "engine/base/Event.h"
#include "events/Room.h"
#include "ui/navigation/viewstack/SVView.h"

namespace engine {
class Button;
class Image;
class Label;
}  // namespace engine

namespace events {

struct GiveAwayRewardsPopupModel {
    struct AnalyticData {
        std::string Reward;      // "song" or "theme"
        std::string RewardType;  // "free" or "trial"
        std::string SongID, SongName, ThemeID;
    };

    std::string Title, SubText;
    Event<bool> ResultAction;  // whether the player wants to play
    Callback<Ref<Image>> GetCoverImageAction;
    AnalyticData Analytic;
};

class GiveAwayRewardsPopup : public navigation::SVView {
public:
    void Init() override;
    void OnSet(const Value& data) override;
    void OnClose() override;
    void OnKeyBack() override { OnClickClose(); }

    static void Describe(TypeBuilder<GiveAwayRewardsPopup>& t);

private:
    void OnClickPlay();
    void OnClickClose();
    void LogClick(const std::string& action) const;

    Ref<Label> title, subText, claimLabel;
    Ref<Button> playButton, closeButton;
    Ref<Image> rewardIcon;
    Ref<CanvasGroup> notice;  // that the offer will be gone

    Shared<GiveAwayRewardsPopupModel> model;  // none once it has been answered
    bool wantsToPlay = false;
    bool isNoticeShown = false;
};

}  // namespace events
