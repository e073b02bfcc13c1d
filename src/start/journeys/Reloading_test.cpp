// Lists and tables that come anew while the game runs.
#include "config/ConfigManager.h"
#include "config/ConfigUrlHelper.h"
#include "config/LazyConfigLoader.h"
#include "config/remote/GameConfigModel.h"
#include "config/tables/ArtistTables.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/catalogue/ConfigSongPack.h"
#include "standin/Songs.h"
#include "standin/testing/StandInForTests.h"
#include "start/testing/Phone.h"
#include "ui/navigation/cover/ChangeMainBG.h"

namespace app {
namespace {

using config::LazyConfigLoader;

// Being a base and not a member lets the servers come first: bases are built in the order listed,
// so they stand before Phone is built and go after it is destroyed.
struct WithServers {
    standin::StandInForTests servers;
};

class Reloading : public testing::Test, public WithServers, public Phone {
protected:
    static config::ConfigManager& Holder() { return *config::ConfigManager::Instance(); }
    // The asserts here end just this helper, so tests call it inside ASSERT_NO_FATAL_FAILURE to
    // stop as well. The listener is added once the home scene has run for a second, and the calls
    // made by the start are forgotten, so later counts begin at zero.
    void ComeHome() {
        KnowTheGame();
        TurnOn();
        ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
        app->RunSeconds(1);
        LazyConfigLoader::Instance()->NextLazyParseConfig.Add(app->Owner(), [this] { ++ends; });
        servers.ForgetCalls();
    }
    // True if the loader announces its end exactly once. A run that is still busy at the limit of
    // 35 leaves ends at 0, and a doubled announcement makes it 2; the extra half second gives such
    // a second one time to arrive.
    bool Finish() {
        ends = 0;
        LazyConfigLoader::IsStartLazyLoading = true;
        app->RunUntil([] { return !LazyConfigLoader::Instance()->IsUsingLazyConfigLoader; }, 35);
        app->RunSeconds(0.5);
        return ends == 1;
    }

    LogLines lines;
    int ends = 0;
};

TEST_F(Reloading, BehindTheTutorialsResultTheListBecomesTheServers) {
    TurnOn();
    ASSERT_TRUE(WaitForSong());
    TapStartTile();
    const auto packaged = Holder().configSongData();
    // The delay holds the new list back long enough for the loading circle to be seen: it still
    // turns one second after the result appears and is gone four seconds later.
    servers.Fault("media/ota", {.delay = 4});
    ASSERT_TRUE(PlayPass());
    app->RunSeconds(2);
    TapText("endless.no");
    ASSERT_TRUE(WaitFor("ResultUI"));
    app->RunSeconds(1);
    const auto sign = Scenes::Root("ResultUI")->FindChild("Canvas/Loading/Loading/Circle");
    EXPECT_TRUE(sign->IsActiveInScene());
    app->RunSeconds(4);
    EXPECT_FALSE(sign->IsActiveInScene());
    EXPECT_EQ(servers.Calls("media/ota/songs.tsv").size(), 1u);
    // A different list object shows that the packaged one was replaced; the loop below then checks
    // what is in it.
    EXPECT_NE(Holder().configSongData(), packaged);
    for (const auto& song : standin::Songs::Listed())
        EXPECT_TRUE(Holder().configSongData()->CheckExistInRecord(song.Id())) << song.Id();
}

TEST_F(Reloading, ASwitchWaitsForItsStartAndTheNextNeedsNoServer) {
    ASSERT_NO_FATAL_FAILURE(ComeHome());
    const auto before = Holder().configSongData();
    // The download begins at once, but the parsing waits for IsStartLazyLoading. After three
    // seconds the calls are made, the old list is already gone and no end has been announced.
    LazyConfigLoader::Instance()->SwitchToNormalMode();
    app->RunSeconds(3);
    EXPECT_EQ(servers.Calls("media/ConfigGenenal").size(), 3u);
    EXPECT_FALSE(Holder().configSongData());
    EXPECT_EQ(ends, 0);
    const auto sign = Scenes::FindFirst<navigation::ChangeMainBG>()->lazyBgLoading;
    EXPECT_FALSE(sign->IsActive());
    // Set by hand for a single step, so that the sign can be caught while the work is going on.
    // Finish sets the flag again and runs to the end.
    LazyConfigLoader::IsStartLazyLoading = true;
    app->Step();
    EXPECT_TRUE(sign->IsActive());
    ASSERT_TRUE(Finish());
    EXPECT_FALSE(sign->IsActive());

    const auto songs = Holder().configSongData();
    EXPECT_NE(songs, before);
    ASSERT_EQ(songs->Count(), before->Count());
    // The variable before still holds the list from ahead of the switch, so the two can be
    // compared song by song. The ids are matched, since the order need not be the same.
    for (const auto& song : *before) {
        const auto again = songs->GetSongDataItemById(song->id);
        EXPECT_EQ(std::tie(again->urlNoteData, again->lykID, again->noteTimeUnit, again->levelUnlock),
                  std::tie(song->urlNoteData, song->lykID, song->noteTimeUnit, song->levelUnlock));
    }
    EXPECT_FALSE(Holder().ConfigOnlineSong()->IsEmpty());
    EXPECT_FALSE(Holder().configSongPack->IsEmpty());
    EXPECT_FALSE(Settings::Has("Pref_Quest_Version")) << "albums do not mark the shop's table as new";

    servers.ForgetCalls();
    // Two switches before the start make one piece of work: Finish would return false if the end
    // came twice. The calls were forgotten just before, so the empty list of calls shows that no
    // media was fetched again.
    LazyConfigLoader::Instance()->SwitchToNormalMode();
    LazyConfigLoader::Instance()->SwitchToNormalMode();
    ASSERT_TRUE(Finish());
    EXPECT_TRUE(servers.Calls("media").empty());
    EXPECT_EQ(Holder().configSongData()->Count(), before->Count());

    const auto artists = Holder().configArtistDiscovery;
    // Called directly, without a switch, it still waits for the flag and ends once, and the artist
    // table becomes a new object.
    LazyConfigLoader::Instance()->LazyDownloadAndParseConfigData();
    ASSERT_TRUE(Finish());
    EXPECT_NE(Holder().configArtistDiscovery, artists);
    EXPECT_EQ(lines.Texts(LogKind::Exception), std::vector<std::string>());
}

TEST_F(Reloading, ASwitchThatFailsEndsWithTheOldListAndRunsWhatWaited) {
    ASSERT_NO_FATAL_FAILURE(ComeHome());
    const auto songs = Holder().configSongData();
    const int count = songs->Count();
    const auto albums = Holder().configSongPack;
    for (const standin::Fault& fault :
         {standin::Fault{.drop = true}, {.status = 500}, {.stall = 10}, {.cut = 300}, {.garbage = true}}) {
        // The fault of the round before is cleared first, so that a round meets one kind of
        // failure at a time.
        servers.Heal();
        servers.Fault("media", fault);
        LazyConfigLoader::Instance()->SwitchToNormalMode();
        ASSERT_TRUE(Finish());
        // The same object could still have been emptied by a failed parse, so the count is
        // compared besides the identity.
        EXPECT_EQ(Holder().configSongData(), songs);
        EXPECT_EQ(songs->Count(), count);
        EXPECT_EQ(Holder().configSongPack, albums);
    }
    EXPECT_EQ(lines.Count("Could not re download and reparse data, escape here, Step5_6"), 5);

    servers.Heal();
    // With the servers well again, the damaged file on the device still costs one round: the first
    // switch keeps the old list and the second brings a new one. Both end once.
    Files::Write(Files::Persistent("downloads/Cantivo_SongData_2019_Jan2_1"), "damaged\nfile");
    for (const bool isHealed : {false, true}) {
        LazyConfigLoader::Instance()->SwitchToNormalMode();
        ASSERT_TRUE(Finish());
        EXPECT_EQ(Holder().configSongData() != songs, isHealed);
    }
}

TEST_F(Reloading, TheAddressOfTheConfigIsAskedForUntilItIsKnown) {
    using config::ConfigUrlHelper;
    app.emplace(TestApp::Options{.saves = saves});
    const auto builtIn = ConfigUrlHelper::configUrl().url;
    std::string told;
    *ConfigUrlHelper::OnRequestConfigCompleted = {app->Owner(), [&](bool worked, auto) { told += worked ? "+" : "-"; }};
    servers.Fault("config", {.garbage = true, .times = 1});
    // Round 0 asks twice while one call is under way, gets garbage and reports one "-". Round 1
    // still has the built-in address, asks again and reports "+". Round 2 knows the address and
    // reports "+" without a call. Four requests thus give three answers and two calls.
    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(ConfigUrlHelper::configUrl().url == builtIn, i < 2);
        ConfigUrlHelper::RequestConfig();
        if (i == 0) ConfigUrlHelper::RequestConfig();
        app->RunSeconds(0.2);
    }
    EXPECT_EQ(told, "-++");
    EXPECT_EQ(servers.Calls("config/configUrl").size(), 2u);
    EXPECT_EQ(servers.Ask("GET", "config/configUrl").status, 403);

    TurnOff();
    // A second app on the same saves knows the address after Init alone; no request is made in
    // between.
    app.emplace(TestApp::Options{.saves = saves});
    ConfigUrlHelper::Init();
    EXPECT_EQ(ConfigUrlHelper::configUrl().url, "https://config.invalid/game-config.json");
}

}  // namespace
}  // namespace app
