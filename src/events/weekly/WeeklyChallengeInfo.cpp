/*
 * Turns the text of a bot list into a ranked board and describes the fields by which the weekly
 * data is stored. Parse cuts the text into lines and lets ReadData fill one bot from each; once
 * all are read, it redraws the weakest scores and sorts again, the best first.
 */
#include "events/weekly/WeeklyChallengeInfo.h"

#include "engine/base/Random.h"

namespace events {

void WeeklyChallengeData::Describe(TypeBuilder<WeeklyChallengeData>& t) {
    using D = WeeklyChallengeData;
    t.Fields<&D::Id, &D::SeasonNumber, &D::StartDate, &D::EndDate, &D::SongIDs>();
}

void PlayerWeeklyChallengeInfo::Describe(TypeBuilder<PlayerWeeklyChallengeInfo>& t) {
    using P = PlayerWeeklyChallengeInfo;
    t.Fields<&P::CurrentChallengeID, &P::PlayerSongData>();
    // The total goes out with the rest, but one read back is dropped, as it is summed anew from
    // PlayerSongData.
    t.Property<&P::PlayerTotalScore, &P::IgnoreTotal>("PlayerTotalScore").Json("PlayerTotalScore");
}

void WeeklyChallengeLeaderBoardItem::Describe(TypeBuilder<WeeklyChallengeLeaderBoardItem>& t) {
    using I = WeeklyChallengeLeaderBoardItem;
    t.Fields<&I::Name, &I::CountryCode, &I::Level, &I::Scores, &I::AvatarId>();
}

void WeeklyChallengeInfo::Describe(TypeBuilder<WeeklyChallengeInfo>& t) {
    using I = WeeklyChallengeInfo;
    t.Fields<&I::CurrentChallengeConfig, &I::PlayerInfo, &I::WeeklyChallengeLeaderBoardItems>();
}

int PlayerWeeklyChallengeInfo::PlayerTotalScore() const {
    double total = 0;
    for (const auto& [id, record] : PlayerSongData)
        if (record) total += record->score;
    return ToInt(total);
}

void WeeklyChallengeLeaderBoardItem::ReadData(const std::vector<std::string>& fields) {
    const auto text = [&](std::size_t column) -> std::optional<std::string> {
        if (column >= fields.size() || IsBlank(fields[column])) return std::nullopt;
        std::string_view field = fields[column];
        while (field.starts_with('"')) field.remove_prefix(1);
        while (field.ends_with('"')) field.remove_suffix(1);
        return RepairUtf8(field);
    };
    Name = text(1);
    CountryCode = text(3);
    Level = fields.size() > 4 ? ParseInt(fields[4]).value_or(0) : 0;
    // At least 1000, so that only the scores redrawn in Parse lie at 500 or below.
    Scores = Random::Int(1000, 20'001);
    AvatarId = Format("avatar_{0}", Random::Int(1, 58));
}

Task<WeeklyChallengeLeaderBoardData::Bots> WeeklyChallengeLeaderBoardData::Parse(std::string csv, CancelToken token) {
    constexpr std::size_t RowsInAFrame = 65;
    Bots bots;
    bool isHeader = true;
    for (std::size_t from = 0, to = 0; from < csv.size(); from = to + 1) {
        to = std::min(csv.find_first_of("\r\n", from), csv.size());
        // Emptiness is tested first, so a blank line before the header does not use up isHeader;
        // the gap within "\r\n" is skipped as well.
        if (to == from || std::exchange(isHeader, false)) continue;
        bots.emplace_back().ReadData(Split(std::string_view(csv).substr(from, to - from), ','));
        if (bots.size() % RowsInAFrame == 0) co_await NextFrame(token);
    }
    constexpr auto scores = &WeeklyChallengeLeaderBoardItem::Scores;
    std::ranges::stable_sort(bots, {}, scores);
    const float weak = static_cast<float>(bots.size()) * 0.3f;
    // The ascending sort has put the weakest in front. For 10 bots weak is 3 and places 0 to 2 are
    // redrawn; for 100 it rounds to just above 30, so place 30 is too, 31 in all.
    for (std::size_t place = 0; static_cast<float>(place) < weak; ++place) bots[place].Scores = Random::Int(1, 501);
    std::ranges::stable_sort(bots, std::greater(), scores);
    co_return bots;
}

}  // namespace events
