// Shows what the player has won, one reward after the other, each until it is claimed or passed over.
//
//     SV_Root::Instance()->LoadPopup(PopupID::SingleRewardPopup, RewardPopupModel{.Rewards = won});
#pragma once
#include "results/RewardPopupModel.h"
#include "ui/navigation/viewstack/SVView.h"

namespace engine {
class Label;
}

namespace results {

class SingleRewardPopup : public navigation::SVView {
public:
    void OnClickClaim();
    void OnClickClose();

    void OnSet(const Value& data) override;
    void OnAfterShow() override;
    void OnClose() override;
    void OnAfterHide() override;
    void OnKeyBack() override { OnClickClose(); }
    static void Describe(TypeBuilder<SingleRewardPopup>& t);

private:
    void ShowNext();

    Ref<Label> title, subText, difficulty;
    Ref<Image> cover;  // copied for each reward: a picture that comes late finds its own gone

    RewardPopupModel model;
    Ref<Image> shownCover;
};

}  // namespace results
