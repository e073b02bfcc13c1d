/*
 * Checks the text that says from where a song was started, the choice between cached, packaged and
 * downloaded files, the values that dress the screens, and short texts for ranks and times. The
 * tests set the state the service depends on directly, such as the current tab, the battle room,
 * files on disk and free space, and then read back its answers. Steps within a test build on each
 * other, so they can't be reordered freely.
 */
#include "battle/client/SocketIOManager.h"
#include "config/ConfigManager.h"
#include "config/remote/MenuConfig.h"
#include "engine/data/Files.h"
#include "engine/device/Device.h"
#include "engine/testing/TestApp.h"
#include "player/session/GlobalService.h"
#include "ui/navigation/SceneManager.h"

namespace player {
namespace {

class SessionHelpers : public ::testing::Test {
protected:
    // Members are built in the order they are declared, so the app has to stand before the service
    // that is fetched within it.
    TestApp game;
    const Ref<GlobalService> service = GlobalService::Instance();
};

TEST_F(SessionHelpers, TellFromWhereASongWasStarted) {
    using enum navigation::MergeSceneType;
    const auto on = [&](navigation::MergeSceneType tab, int place = 4, const char* location = "") {
        config::ConfigManager::Instance()->SetCurrentSceneType(tab);
        return service->GetDetailSongLoc(place, location);
    };
    EXPECT_EQ(on(HOME), "home.4");
    // A tab without a case of its own relies on the location passed in, and with none the text is
    // empty.
    EXPECT_EQ(on(PROFILE), "");
    EXPECT_EQ(on(PROFILE, 4, "favorites"), "favorites.4");

    EXPECT_EQ(on(DISCOVERY), "");
    const auto albums = MakeShared<config::DiscoveryCateModel>();
    albums->name = "New Albums";
    albums->pos = 2;
    service->SetDiscoverySubLoc(albums, "", 0);
    EXPECT_EQ(on(DISCOVERY), "discovery.(2)new_albums.4");
    service->SetDiscoverySubLoc(albums, "Night Tide", 3);
    service->discoverySeeAllClicked = true;
    service->AddSuggestionItem("Jazz", 1);
    EXPECT_EQ(on(SEARCH), "discovery.(2)new_albums.(0)see_all.(3)night_tide.(1)jazz.4");
    service->AddSuggestionItem("Slow Jazz", 5);
    EXPECT_EQ(on(SEARCH), "discovery.(2)new_albums.(0)see_all.(3)night_tide.(0)_multi_suggested.(5)slow_jazz.4");
    service->RemoveSuggestionItem();
    EXPECT_EQ(on(SEARCH), "discovery.(2)new_albums.(0)see_all.(3)night_tide.(1)jazz.4");
    service->ResetDiscoveryCache();
    EXPECT_EQ(on(SEARCH), "");

    // There is no room yet, which gives an empty text and not an error.
    EXPECT_EQ(on(ONLINE), "");
    const auto room = MakeShared<battle::RoomServerData>();
    battle::SocketIOManager::Room = room;
    // A new room counts as the player's own, because its owner equals the socket id until another
    // is set below.
    EXPECT_EQ(on(ONLINE), "battle_mode.(2)custom_match.4");
    EXPECT_EQ(on(ONLINE, -1), "battle_mode.(2)custom_match.(0)_random.0");
    room->owner = "somebody";
    EXPECT_EQ(on(ONLINE), "battle_mode.(2)custom_match.(0)_na.0");
    // The owner is still somebody else, which shows that the room type is looked at first.
    room->room_type = 2;
    EXPECT_EQ(on(ONLINE), "battle_mode.(1)quick_match.(0)_random.0");

    // This comes last, since an open result scene would override every tab tested above.
    navigation::SceneManager::Instance()->CurrentScene = navigation::Scenes::ResultUI;
    EXPECT_EQ(on(HOME), "result.4");
}

TEST_F(SessionHelpers, FindTheFilesOfASong) {
    const auto packaged = Files::Read(Files::Packaged("cached_songs/first-light.mid")).bytes;
    // Without packaged bytes the comparisons below would prove nothing, so the test stops here.
    ASSERT_FALSE(packaged.empty());
    const std::string link = "https://songs.invalid/charts/first-light.mid";
    const auto path = Files::Persistent("1_first-light.mid");
    // The first round starts without a copy and the second with an outdated one; both must end
    // with the packaged bytes on disk.
    for (const std::string before : {"", "an older chart"}) {
        if (!before.empty()) Files::Write(path, before);
        const auto file = service->CheckCachedData("1_first-light.mid", 0, link);
        EXPECT_EQ(file.url, "file://" + path);
        EXPECT_TRUE(file.isLocal);
        EXPECT_EQ(Files::Read(path).bytes, packaged);
    }
    // With the copy gone and no space to write another, the packaged file has to be played from
    // where it lies.
    Files::Delete(path);
    Files::PretendFree(0);
    const auto unkept = service->CheckCachedData("1_first-light.mid", 0, link);
    EXPECT_TRUE(unkept.isLocal);
    EXPECT_EQ(Files::Read(unkept.url.substr(7)).bytes, packaged);
    Files::PretendFree(-1);
    // The first case finds no packaged file named "3_first-light.mid". The second does have one,
    // but its name leads out of the writable folder, so both end at the link.
    for (const auto& [name, version] : {std::pair("2_first-light.mid", 3.f), {"../first-light.mid", 0.f}}) {
        const auto file = service->CheckCachedData(name, version, link);
        EXPECT_EQ(file.url, link) << name;
        EXPECT_FALSE(file.isLocal) << name;
    }
}

TEST_F(SessionHelpers, DressScreensForTheSong) {
    service->actionPhaseThemes = "LAGOON";
    EXPECT_EQ(service->GetStylesTiles(), 1);
    service->SetStylesTiles(0);
    // The style 0 set for LAGOON must not leak into another theme, and must still be there on the
    // way back.
    service->actionPhaseThemes = "DEFAULT";
    EXPECT_EQ(service->GetStylesTiles(), 1);
    service->actionPhaseThemes = "LAGOON";
    EXPECT_EQ(service->GetStylesTiles(), 0);

    for (const auto& [bpm, kept, speed] : {std::tuple(200, 170, 0.075f), {40, 60, 0.62f}}) {
        service->CalcSpeedAnimBG(bpm);
        EXPECT_EQ(service->SongBPM, kept);
        EXPECT_FLOAT_EQ(service->speedChangeBG, speed);
    }

    EXPECT_EQ(service->GetLoadingIcon(0), 1);
    service->CheckRandomLoadingIcon();
    int sum = 0;
    // Each icon sets its own bit. Five powers of two add up to 0b111110 just when icons 1 to 5
    // appear once each, in whatever order.
    for (int i = 0; i < 5; ++i) sum += 1 << service->GetLoadingIcon(i);
    EXPECT_EQ(sum, 0b111110);
    EXPECT_EQ(service->GetLoadingIcon(-1) + service->GetLoadingIcon(5), 2);
}

TEST_F(SessionHelpers, SayRanksAndTimesInShort) {
    // These ranks sit at the edges: 201 is in no band, 1100 closes one, 1300 gives 17.5 and is
    // cut, and 8000 reaches 120 and is capped.
    for (const auto& [rank, text] : {std::pair(200, "200"),
                                     {201, "TOP 1%"},
                                     {1100, "TOP 10%"},
                                     {1300, "TOP 17%"},
                                     {8000, "TOP 95%"},
                                     {8001, "TOP 95%"}})
        EXPECT_EQ(GlobalService::InterpolateRankToString(rank), text);
    EXPECT_EQ(GlobalService::GetTimeText(Span::Hours(23).ticks), "23:00:00");
    EXPECT_EQ(GlobalService::GetTimeText(Span::Hours(49.5).ticks), "2:01:30:00");
}

}  // namespace
}  // namespace player
