/*
 * Fills in a reward's frame, medal and rank, and sizes a square to its target. The rank shows at
 * once, the pictures when LoadSeasonPicture brings them.
 */
#include "battle/seasons/FrameBox.h"

#include "battle/seasons/BattleRankingRewardPopup.h"
#include "battle/seasons/SeasonPictures.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"

namespace battle {

void FrameBox::UpdateUI(std::string frameUrl, std::string medalUrl, int rank) {
    // Stored before the loads start, which compare against these members by reference: a second
    // call drops pictures still on their way for other addresses.
    urlFrame = std::move(frameUrl);
    urlMedal = std::move(medalUrl);
    // Hidden until its picture arrives, so an empty medal address leaves it hidden.
    medal->Object()->SetActive(false);
    rankTxt->SetText(rank);
    const Callback<> tell{this, [] { BattleRankingRewardPopup::OnCallBackLoading->Raise(); }};
    LoadSeasonPicture(this, frame, urlFrame, tell);
    LoadSeasonPicture(this, medal, urlMedal, tell);
}

void FrameBox::Describe(TypeBuilder<FrameBox>& t) {
    t.Base<Component>();
    t.Fields<&FrameBox::frame, &FrameBox::medal, &FrameBox::rankTxt>();
}
REGISTER_COMPONENT(FrameBox);

void FitPosPreserveAspect::Fit() {
    // A target of 120 by 80 gives a square of 80.
    const float side = std::min(targetRect->Width(), targetRect->Height());
    myRect->SetSize({side, side});
    myRect->Object()->SetLocalPosition(Vector3{});
}

Routine FitPosPreserveAspect::DelayToFit() {
    co_await Seconds(0.25);
    Fit();
}

void FitPosPreserveAspect::Describe(TypeBuilder<FitPosPreserveAspect>& t) {
    t.Base<Component>();
    t.Fields<&FitPosPreserveAspect::myRect, &FitPosPreserveAspect::targetRect>();
}
REGISTER_COMPONENT(FitPosPreserveAspect);

}  // namespace battle
