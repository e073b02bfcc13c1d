/*
 * Turns the reward bands of a season into a text of rules. RulesOf makes a block for each band
 * with a title and the lines from RewardLines, and RulesText joins them. Dressed then tells titles
 * from rewards by the first character of a line, so it depends on the dash that RewardLines
 * writes. Japanese asks for a text of its own and skips Dressed.
 */
#include "battle/seasons/BattleRankingSeasonRulePopup.h"

#include "battle/client/OnlineAnalyticHelper.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/ui/Label.h"
#include "rankings/seasons/APIRankingController.h"

namespace battle {

using rankings::APIRankingController;

namespace {

constexpr int TopBand = 10;

std::string RewardLines(const rankings::SeasonReward& band, int weeks) {
    std::string lines;
    const auto add = [&](const char* key, const auto&... values) {
        lines += "-" + Format(Localization::Get(key), values...) + "\n";
    };
    add("914", weeks);
    if (band.rank != TopBand) {
        for (const auto& id : band.avatar) {
            const auto rarity = APIRankingController::GetStorageAvatar(id);
            const auto isAsRare = [&](const std::string& other) { return other.find(rarity) != other.npos; };
            add("915", rarity, int(std::ranges::count_if(band.avatar, isAsRare)));
        }
    } else if (!band.avatar.empty()) {
        // The top band gets a single line for all its avatars: the first gives the rarity and the
        // size of the list the number, so three ids read as 3 of that rarity.
        add("915", APIRankingController::GetStorageAvatar(band.avatar.front()), int(band.avatar.size()));
    }
    if (band.diamond > 0) add("917", band.diamond);
    if (band.coin > 0) add("925", band.coin);
    return lines;
}

// The bands' names bold, and a dot before each thing that they win.
std::string Dressed(const std::string& rules) {
    // "-5 diamonds" becomes "•  5 diamonds", a line without a dash becomes bold, and an empty line
    // stays empty to part the blocks.
    std::string text;
    for (const auto& line : Split(rules, '\n'))
        text += line.empty() ? "\n" : line[0] == '-' ? "•  " + line.substr(1) + "\n" : "<b>" + line + "</b>\n";
    return text;
}

}  // namespace

// The bands must come with their ranks rising, for each begins after the one before it. Ranks 3,
// 10, 50 and 100 give "1-10", "11-50" and, for the last, a title made from 50 alone. Weeks are
// whole: 30 days count as 4.
auto BattleRankingSeasonRulePopup::RulesOf(const std::vector<rankings::SeasonReward>& bands, int days)
    -> RuleRewardConfig {
    std::vector<PattenReward> rules;
    for (std::size_t i = 0; i < bands.size(); ++i) {
        const auto& band = bands[i];
        if (band.rank < TopBand) continue;
        const bool isTop = band.rank == TopBand;
        // The top band starts at rank 1 whatever stands before it, as the better bands get no
        // block.
        const std::int64_t before = isTop || i == 0 ? 0 : bands[i - 1].rank;
        const auto title = !isTop && i + 1 == bands.size()
                               ? Upper(Format(Localization::Get("918"), before))
                               : Format("{0} {1}-{2}", Localization::Get("926"), before + 1, band.rank);
        // Of bands with the same title only the first is told.
        if (!std::ranges::count(rules, title, &PattenReward::id))
            rules.push_back({title, title + "\n" + RewardLines(band, days / 7)});
    }
    return {std::move(rules)};
}

std::string BattleRankingSeasonRulePopup::RulesText(const std::vector<rankings::SeasonReward>& bands, int days) {
    std::string text;
    for (const auto& rule : RulesOf(bands, days).ruleRewards) text += rule.content + "\n";
    return text;
}

void BattleRankingSeasonRulePopup::OnSet(const Value&) {
    const auto season = APIRankingController::Instance();
    if (season->seasonRewards.size() < 4) return;
    const auto text = RulesText(season->seasonRewards, season->SeasonDuration);
    contentRewardTxt->SetText(Localization::Language() == "Japanese" ? Localization::Get("898", text) : Dressed(text));
}

void BattleRankingSeasonRulePopup::OnClose() {
    OnlineAnalyticHelper::LogEventOnlineNormal(OnlineAnalyticHelper::BATTLERANKING_INFO_CLOSE);
    SVView::OnClose();
}

void BattleRankingSeasonRulePopup::Describe(TypeBuilder<BattleRankingSeasonRulePopup>& t) {
    t.Base<SVView>();
    t.Field<&BattleRankingSeasonRulePopup::contentRewardTxt>();
}
REGISTER_COMPONENT(BattleRankingSeasonRulePopup);

}  // namespace battle
