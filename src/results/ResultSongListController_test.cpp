/*
 * Checks the suggestions against a catalogue of six songs, first without a promotion and then with
 * one for the player's country. The ids are strung together, so a single comparison covers both
 * choice and order.
 */
#include "results/ResultSongListController.h"

#include "app/registry/Singleton.h"
#include "config/ConfigManager.h"
#include "config/device/GeoLocationManager.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/MenuFlags.h"
#include "engine/base/Text.h"
#include "engine/testing/TestApp.h"
#include "player/session/GlobalService.h"
#include "songs/catalogue/ConfigSongData.h"

namespace results {
namespace {

TEST(ResultSongListController, PromotesSongsOfThePlayersCountry) {
    const TestApp game;
    std::vector<Shared<songs::ConfigSongDataItem>> rows;
    for (int id = 1; id <= 6; ++id) {
        rows.push_back(MakeShared<songs::ConfigSongDataItem>());
        rows.back()->id = id;
        // Song 6 is the one for coins, which is why it is expected in second place below.
        rows.back()->levelUnlock = id == 6 ? -1 : 0;
    }
    const auto catalogue = MakeShared<songs::ConfigSongData>();
    catalogue->SetData(rows);
    config::ConfigManager::Instance()->SetConfigSongData(catalogue);
    player::GlobalService::Instance()->SetCurrentSongPlay(rows[0]);
    const auto suggested = [] {
        std::string ids;
        for (const auto& song : ResultSongListController().GetSongList()) ids += ToText(song->id);
        return ids;
    };
    EXPECT_EQ(suggested(), "263");

    const auto country = Upper(config::GeoLocationManager::Instance()->GetCountryCode());
    // Song 1 was just played and 99 is not in the catalogue, so neither uses up a place. Song 5
    // takes place 1 and song 3 place 2, which leaves no room for 4.
    const config::SongPromotionConfig promotion{
        .Position = 1,
        .SongPromoteDatas = {{.CountryCode = "XX", .SongIds = {"4"}},
                             {.CountryCode = country, .SongIds = {"1", "99", "5", "3", "4"}}}};
    app::Singleton::FeatureConfig()->SongPromotion.Set(true, promotion);
    EXPECT_EQ(suggested(), "253") << "neither the song just played nor one that is not there";
}

}  // namespace
}  // namespace results
