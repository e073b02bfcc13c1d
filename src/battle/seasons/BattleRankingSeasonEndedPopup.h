// Announces the end of a season with the player's final rank and a gift, which opens BattleRankingRewardPopup. Its data
// is the ResultDataUserSeason, whose reward has been paid already.
#pragma once
#include "battle/Room.h"
#include "engine/draw/Sprite.h"
#include "rankings/seasons/SeasonRecords.h"
#include "ui/navigation/viewstack/SVView.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace battle {

class BattleRankingSeasonEndedPopup : public navigation::SVView {
public:
    Ref<Label> contentRewardTxt, rankTxt, numRankTxt;
    Ref<Image> giftImg;
    std::vector<Asset<Sprite>> listGift;  // the best first; the last serves for all below

    // Counted from the season's last band upwards, for the best bands may share a gift.
    int GetStateGift(int final_rank) const;
    void BtnOpen_Click();

    void OnSet(const Value& data) override;
    static void Describe(TypeBuilder<BattleRankingSeasonEndedPopup>& t);

private:
    void InitUI();

    rankings::ResultDataUserSeason reply;
};

}  // namespace battle
