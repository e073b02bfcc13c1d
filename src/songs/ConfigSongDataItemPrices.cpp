/*
 * Works out what a song costs and which label its difficulty gets, and fills rows for automatic
 * tests. FullPriceOf() picks the currency for both GetPriceWithOffer() and IsSafe(). IsSafe() may
 * write an offer from the chart into the row, so a price asked for after it can differ from one
 * asked for before.
 */
#include "songs/ConfigSongDataItem.h"

#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/remote/AbTests.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/base/Number.h"
#include "engine/base/Static.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "rankings/chart/ChartRankingManager.h"
#include "songs/SongTypes.h"

namespace songs {

using config::ABName;
using config::AbtestController;
using config::ConfigManager;

// With index 3 the row becomes 20003, "auto_20003". Missing cells count as blank and empty their
// fields; only autoContentSpeed keeps its value then.
void ConfigSongDataItem::ParseFromAutoTestFile(const std::vector<std::string>& cells, int index) {
    const auto cell = [&](size_t at) { return at < cells.size() ? cells[at] : std::string(); };
    id = 20000 + index;
    lykID = "auto_" + ToText(id);
    country = "GL";
    songName = cell(1);
    tmpCover = cell(2);
    singerName = cell(3);
    urlAudioFile = cell(4);
    urlPreview = cell(5);
    urlNoteData = cell(6);
    if (!IsBlank(cell(13))) autoContentSpeed = ParseFloat(cell(13)).value_or(0);
    forceLinkS3 = levelUnlock = 1;

    const ConfigSongDataItem plain;
    str_SongSpeed = plain.str_SongSpeed;
    str_SongClip = plain.str_SongClip;
    types_Str = plain.types_Str;
    beginDistanceBySecond = plain.beginDistanceBySecond;
    gameSpeedBegin = plain.gameSpeedBegin;
    gameSpeedIncrease = plain.gameSpeedIncrease;
    addExtraDistance = plain.addExtraDistance;
}

namespace {

// None for a song that is not sold.
std::optional<int> FullPriceOf(ConfigSongDataItem& song) {
    using enum SongTypes;
    // Throws when types_Str names no type, and so do both callers.
    const auto type = song.Types_S();
    if (type == RUBY || type == PACK_DIAMOND) return song.priceRuby;
    if (type == COIN || type == PACK_COIN) return song.priceCoin;
    return {};
}

}  // namespace

int ConfigSongDataItem::GetPriceWithOffer() {
    const auto price = static_cast<float>(FullPriceOf(*this).value_or(0));
    // Rounds up: 99 with an offer of 0.5 costs 50. An offer above 1 ends at 0, not below.
    return static_cast<int>(std::ceil(std::max(price - offer * price, 0.0f)));
}

bool ConfigSongDataItem::IsSafe() {
    // A price of 0 still counts as sold, since the optional is tested and not its number.
    if (ConfigManager::Instance()->configsFrb->saleSongInChart && !isCheckInChart && offer <= 0 && FullPriceOf(*this)) {
        const auto chart = rankings::ChartRankingManager::Instance();
        if (const float sale = chart ? chart->SongInTopChart(id) : 0; sale > 0) offer = std::trunc(sale);
        isCheckInChart = true;
    }
    return offer > 0;
}

std::string ConfigSongDataItem::GetDifficultTextByBeginDistance(float distance) {
    static Static<std::vector<float>> cacheBoundDifficulty;
    auto& bounds = *cacheBoundDifficulty;
    // Bounds are kept once read; unless there are exactly two, the label is empty.
    if (bounds.empty()) {
        if (!AbtestController::IsIn(ABName::AB_SHOW_DIFFICULTY)) return {};
        const auto parts = Split(AbtestController::Instance()->GetDataOptionAb(ABName::AB_SHOW_DIFFICULTY), ',');
        if (parts.size() != 2) return {};
        for (const auto& part : parts) bounds.push_back(ParseFloat(part).value_or(0));
    }
    // With bounds 1000 and 2000, 1500 gives "955", and 2000 already "956".
    return Localization::Get(distance < bounds[0] ? "954" : distance < bounds[1] ? "955" : "956");
}

}  // namespace songs
