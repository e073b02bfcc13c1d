// What the tests of events share: the player's services with the facade among them, a song, and ears on the sink path
// and on the attribution service.
#pragma once
#include <gtest/gtest.h>

#include "analytics/testing/SentEvents.h"
#include "config/ConfigManager.h"
#include "engine/data/Settings.h"
#include "engine/device/Attribution.h"
#include "engine/testing/TestApp.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"
#include "ui/navigation/SceneManager.h"

namespace analytics {

class FacadeTest : public testing::Test {
protected:
    using A = AnalyticsHelper;

    FacadeTest() {
        Scenes::KeepAcrossScenes(Instantiate("services/scenes_root"));
        config::ConfigManager::Instance();
        navigation::SceneManager::Instance();
        Player()->Init();
        Attribution::Use(attribution);
        song->id = 7;
        song->songName = "Moon";
        song->difficulty = "Easy";
        song->genre = "Pop";
        song->indexSong = 4;
        Sent();
    }

    static Ref<player::PlayerDataService> Player() { return player::PlayerDataService::Instance(); }
    static Ref<player::GlobalService> Session() { return player::GlobalService::Instance(); }
    player::PlayerSongModel& Record() {
        return *Player()->GetPlayerData()->new_song_data.Set("7", MakeShared<player::PlayerSongModel>());
    }
    // What has gone out since the last question, the list form included.
    std::string Sent() {
        game.Step();
        return sent.Take();
    }
    std::string SentNames() {
        game.Step();
        const auto names = Join(sent.Names(), " ");
        sent.Take();
        return names;
    }
    std::string Attributed() { return Replace(Join(std::exchange(attribution->calls, {}), " "), "LogEvent ", ""); }

    TestApp game;
    SentEvents sent;
    std::shared_ptr<AttributionStandIn> attribution = std::make_shared<AttributionStandIn>();
    Shared<songs::ConfigSongDataItem> song = MakeShared<songs::ConfigSongDataItem>();
};

}  // namespace analytics
