// A ranked frame with its medal and a rank, as a season's reward shows it; and what keeps it square.
#pragma once
#include "battle/Room.h"
#include "engine/scene/Component.h"

namespace engine {
class Image;
class Label;
class RectTransform;
}  // namespace engine

namespace battle {

class FrameBox : public Component {
public:
    Ref<Image> frame, medal;
    Ref<Label> rankTxt;

    // Either address may be empty. Each picture that arrives raises BattleRankingRewardPopup::OnCallBackLoading.
    void UpdateUI(std::string frameUrl, std::string medalUrl, int rank);

    static void Describe(TypeBuilder<FrameBox>& t);

private:
    std::string urlFrame, urlMedal;
};

// Makes one rectangle the largest square that fits into another, at the origin of its parent.
class FitPosPreserveAspect : public Component {
public:
    Ref<RectTransform> myRect, targetRect;

    void Fit();
    Routine DelayToFit();  // once layouts have come to rest

    static void Describe(TypeBuilder<FitPosPreserveAspect>& t);
};

}  // namespace battle
