// One thing that a season has paid, in BattleRankingRewardPopup.
#pragma once
#include "battle/Room.h"
#include "engine/scene/Component.h"
#include "rankings/seasons/SeasonRecords.h"

namespace engine {
class Image;
class Label;
}  // namespace engine
namespace navigation {
class VisualState;
}

namespace battle {

class FitPosPreserveAspect;
class FrameBox;

class BattleRankingRewardItem : public Component {
public:
    enum class TYPE_REWARD { coin = 0, diamond = 1, rank_frame = 3, avatar = 4 };

    Ref<Image> icon;  // of an avatar
    Ref<Label> titleRewardTxt, rewardTxt;
    Ref<FrameBox> frameBox;
    Ref<navigation::VisualState> state;  // named like the kinds
    Ref<FitPosPreserveAspect> fitPosPreserveAspect;

    // The reply has a band.
    void InitUI(const rankings::ResultDataUserSeason& reply, TYPE_REWARD kind, const std::string& avatarId);
    void Active() { Object()->SetActive(true); }
    void DeActive() { Object()->SetActive(false); }
    std::string GetUrlFrame() const { return UrlOfFramePart(0); }
    std::string GetUrMedal() const { return UrlOfFramePart(1); }  // "" for a frame without one

    static void Describe(TypeBuilder<BattleRankingRewardItem>& t);

private:
    void GetFormatValueReward();
    void Write(const char* titleKey, const std::string& value);
    std::string UrlOfFramePart(std::size_t part) const;

    rankings::ResultDataUserSeason resultDataUserSeason;
    TYPE_REWARD type{};
    std::string id, urlAvatar;
};

void Describe(EnumBuilder<BattleRankingRewardItem::TYPE_REWARD>& e);

}  // namespace battle
