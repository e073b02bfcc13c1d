// Tells what each band of final ranks wins in the season that was fetched last. With fewer than four bands its text
// stays as it is.
#pragma once
#include "battle/Room.h"
#include "rankings/seasons/SeasonRecords.h"
#include "ui/navigation/viewstack/SVView.h"

namespace engine {
class Label;
}

namespace battle {

class BattleRankingSeasonRulePopup : public navigation::SVView {
public:
    // What a band of ranks wins: its title, and the text with that title.
    struct PattenReward {
        std::string id;
        std::string content;
    };
    struct RuleRewardConfig {
        std::vector<PattenReward> ruleRewards;
    };

    Ref<Label> contentRewardTxt;

    // A block for each band from rank 10 on; the better ones are told as part of that.
    static RuleRewardConfig RulesOf(const std::vector<rankings::SeasonReward>& bands, int days);
    static std::string RulesText(const std::vector<rankings::SeasonReward>& bands, int days);

    void OnSet(const Value&) override;
    void OnClose() override;
    static void Describe(TypeBuilder<BattleRankingSeasonRulePopup>& t);
};

}  // namespace battle
