// The game with the stand-in server beside it, as ./play starts it.
#include "assets/loading/Resources2.h"
#include "config/ConfigManager.h"
#include "devtools/DeveloperEntry.h"
#include "engine/base/Text.h"
#include "engine/device/RemoteConfiguration.h"
#include "results/LevelUpVFXPopup.h"
#include "songs/catalogue/ConfigSongData.h"
#include "standin/Songs.h"
#include "standin/testing/StandInForTests.h"
#include "start/roots/RootScopes.h"
#include "start/testing/Phone.h"

namespace app {
namespace {

// The same songs under names that the package does not have, so that all of them must be downloaded.
class OtherSongs : public standin::Service {
    // The table keeps its contents but points every //songs.invalid/ address at
    // //other.invalid/far-, so clair-de-lune.mid is asked for as far-clair-de-lune.mid.
    void Routes(standin::Router& r) override {
        r.Get("/table.tsv", [](const standin::Call&) {
            return standin::Answer::Text(
                Replace(standin::Songs::TableText(), "//songs.invalid/", "//other.invalid/far-"));
        });
        r.Get("/{file}", [](const standin::Call& call) { return standin::Songs::File(call.Part("file").substr(4)); });
    }
};

// A base, so that it outlives the phone.
struct WithStandIn {
    standin::StandInForTests servers{{standin::ServiceEntry::Of<OtherSongs>("other")}};
};

// Bases are built in the order listed and destroyed in reverse, so WithStandIn has to stay before
// Phone.
class OnlineJourney : public testing::Test, protected WithStandIn, protected Phone {
protected:
    // From home through its first seconds.
    void BeginClairDeLune() {
        // An ASSERT in here leaves only this helper, which is why callers wrap it in
        // ASSERT_NO_FATAL_FAILURE.
        app->RunSeconds(2);
        Drag({270, 300}, {0, 250});
        const auto card = Card("Clair de lune");
        ASSERT_TRUE(card);
        Tap(card->Object()->FindChild("Hanging/Play"));
        ASSERT_TRUE(WaitForSong());
        TapStartTile();
        PlayFor(3);
        ASSERT_TRUE(IsPlaying());
    }
    // Down the list at home, until this card is in its middle or the list ends.
    Ref<songcards::SongCardUGUI> ScrollTo(const std::string& title) {
        // Gives up after 30 drags. The card may then be null or not yet in the middle, so the
        // caller has to check it.
        app->RunSeconds(2);
        for (int drag = 0; drag < 30; ++drag) {
            if (const auto card = Card(title); card && PlaceOf(card->Object()).y > 400) break;
            Drag({270, 300}, {0, 250});
        }
        return Card(title);
    }
};

// The first start goes straight into a song and may ask only where the player is. The tables are
// due at the second start, after one finished song.
TEST_F(OnlineJourney, TheListComesOverTheAirOnceTheFirstSongIsPlayed) {
    TurnOn();
    ASSERT_TRUE(WaitForSong());
    EXPECT_EQ(servers.Calls("geolocation/ip").size(), 1u);
    EXPECT_TRUE(servers.Calls("media/ota").empty());
    TapStartTile();
    ASSERT_TRUE(PlayPass());
    app->RunSeconds(2);
    TapText("endless.no");
    ASSERT_TRUE(WaitFor("ResultUI"));
    app->RunSeconds(5);
    TurnOff();

    // From here on only the calls of the second start count.
    servers.ForgetCalls();
    TurnOn();
    ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
    EXPECT_LT(Time::Unscaled(), 3.2) << "about as soon as offline";
    for (const char* table : {"song-metadata.tsv", "songs.tsv", "albums.tsv"})
        EXPECT_FALSE(servers.Calls(std::string("media/ota/") + table).empty()) << table;
    // A table that was fetched but not taken over would pass the checks above, so each served song
    // is also looked up in the catalogue.
    const auto songs = config::ConfigManager::Instance()->configSongData();
    for (const auto& song : standin::Songs::Listed()) EXPECT_TRUE(songs->CheckExistInRecord(song.Id())) << song.Id();
}

TEST_F(OnlineJourney, NoFaultOfTheServersKeepsAPlayerFromHisSongs) {
    // Each case sets one field and leaves the others at their defaults, so a failure points to a
    // single kind of fault.
    const std::pair<const char*, standin::Fault> cases[] = {
        {"delay", {.delay = 4}},        {"status", {.status = 500}}, {"cut", {.cut = 300}},    {"stall", {.stall = 10}},
        {"garbage", {.garbage = true}}, {"page", {.page = true}},    {"drop", {.drop = true}},
    };
    for (const auto& [name, fault] : cases) {
        SCOPED_TRACE(name);
        // Every case starts afresh. A list stored during the case before could otherwise hide that
        // this fault keeps the songs away.
        Forget();
        KnowTheGame();
        // Takes back the fault of the case before, so that faults do not add up.
        servers.Heal();
        servers.Fault("", fault);
        TurnOn();
        // The longer limit leaves room for the slow cases, such as the stall of 10.
        ASSERT_TRUE(WaitFor("MergeSceneUI_3", 30));
        ASSERT_NO_FATAL_FAILURE(BeginClairDeLune());
        TurnOff();
    }
}

// It answers everything with that page, which may be taken for any file.
TEST_F(OnlineJourney, ANetworkThatAsksToSignInLeavesNothingBehind) {
    KnowTheGame();
    meetsEvents = true;
    // Starts the game, searches every saved file for the text of the sign-in page and returns how
    // many songs the catalogue has. It uses EXPECT because a fatal ASSERT cannot stand in a
    // function that returns a value.
    const auto songs = [&] {
        TurnOn();
        EXPECT_TRUE(WaitFor("MergeSceneUI_3", 30));
        app->RunSeconds(5);
        for (const auto& file : Files::List(saves, true))
            EXPECT_EQ(Files::Read(saves + "/" + file).bytes.find("sign in to use this network"), std::string::npos)
                << file;
        return config::ConfigManager::Instance()->configSongData()->Count();
    };
    // Three starts follow: behind the page only the packaged songs are there, with healthy servers
    // there are more, and behind the page again the served number must remain.
    servers.Fault("", {.page = true});
    const int packaged = songs();
    servers.Heal();
    const int served = songs();
    EXPECT_GT(served, packaged);
    // Shows that files were stored at all; with empty folders the search for the page would prove
    // nothing.
    for (const char* folder : {"Party", "configs"}) EXPECT_FALSE(Files::List(Files::Persistent(folder)).empty());
    servers.Fault("", {.page = true});
    EXPECT_EQ(songs(), served);
}

TEST_F(OnlineJourney, ASongThatIsNotPackagedIsDownloadedOnce) {
    KnowTheGame();
    // The number of calls expected for each file: one in the first run, none in the second.
    // Nothing is forgotten in between, so the second run has to play from what the first one
    // stored.
    for (const std::size_t downloads : {1, 0}) {
        servers.ForgetCalls();
        TurnOn();
        // Set anew after each TurnOn, and before WaitFor lets the game run on to its list.
        dynamic_cast<RemoteConfigurationStandIn&>(RemoteConfiguration::Current()).values = {
            {"song_metadata_ota_url", "https://other.invalid/table.tsv"}};
        ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
        ASSERT_NO_FATAL_FAILURE(BeginClairDeLune());
        EXPECT_EQ(servers.Calls("other/far-clair-de-lune.mid").size(), downloads);
        EXPECT_EQ(servers.Calls("other/far-clair-de-lune.ogg").size(), downloads);
        TurnOff();
    }
}

TEST_F(OnlineJourney, SongsThatOnlyTheServersHaveArePlayedThroughThreePasses) {
    for (const int id : {901, 902, 903}) {
        SCOPED_TRACE(id);
        Forget();  // a finished song leads to a gift, before all others
        KnowTheGame();
        servers.ForgetCalls();
        const auto& song = *standin::Songs::Find(id);
        TurnOn();
        ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
        const auto card = ScrollTo(song["SongName"]);
        ASSERT_TRUE(card);
        // Equal, not just at least as many: the served list is the whole catalogue.
        EXPECT_EQ(config::ConfigManager::Instance()->configSongData()->Count(), standin::Songs::Listed().size());
        Tap(card->Object()->FindChild("Hanging/Play"));
        ASSERT_TRUE(WaitForSong());
        TapStartTile();
        // LastLoop is itself a pass, hence <=. The question whether to go on comes only after pass
        // 0; later passes follow without one.
        for (int pass = 0; pass <= gameplay::GamePlayCore::LastLoop; ++pass) {
            ASSERT_TRUE(app->RunUntil([&] { return IsPlaying(); }));
            ASSERT_TRUE(PlayPass());
            ASSERT_FALSE(core->isEnded) << "lost in pass " << pass;
            if (pass > 0) continue;
            app->RunSeconds(2);
            ASSERT_TRUE(TapText("endless.yes"));
        }
        // Exactly one call each, though the card at home and the three passes use the same song.
        for (const char* file : {".mid", ".ogg", ".png"})
            EXPECT_EQ(servers.Calls("songs/" + song["lyk_id_v3"] + file).size(), 1u) << file;
        TurnOff();
    }
}

TEST_F(OnlineJourney, EveryRunTakesTheSameFrames) {
    // Equal runs fall together in the set, so a single entry at the end means that all 20 had the
    // same frame count and the same calls in the same order.
    std::set<std::pair<std::int64_t, std::string>> runs;
    for (int run = 0; run < 20; ++run) {
        Forget();
        KnowTheGame();
        servers.ForgetCalls();
        // One late answer in every run, so that the order in which downloads end has a chance to
        // matter.
        servers.Fault("media/ota/songs.tsv", {.delay = 0.51, .times = 1});
        TurnOn();
        ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
        ASSERT_NO_FATAL_FAILURE(BeginClairDeLune());
        std::string calls;
        for (const auto& call : servers.Calls()) calls += call.Where() + " ";
        runs.emplace(Time::Frame(), calls);
        TurnOff();
    }
    EXPECT_EQ(runs.size(), 1u) << testing::PrintToString(runs);
}

TEST_F(OnlineJourney, TheFirstScreenWaitsForServicesThatSlowRemoteValuesHoldUp) {
    KnowTheGame();
    TurnOn();
    // The values come late, yet the container of the game must exist by the time the first screen
    // is there.
    dynamic_cast<RemoteConfigurationStandIn&>(RemoteConfiguration::Current()).delay = 6;
    ASSERT_TRUE(WaitFor("MergeSceneUI_3", 30));
    const auto game = Scenes::FindFirst<GameRootLifetimeScope>();
    EXPECT_TRUE(game && game->GetContainer());
}

TEST_F(OnlineJourney, ANewLevelChangesTheFrameOfTheAvatar) {
    KnowTheGame();
    TurnOn();
    ASSERT_TRUE(WaitFor("MergeSceneUI_3", 30));
    app->RunSeconds(2);
    ASSERT_TRUE(devtools::RunEntry("Rewards/Level up"));
    ASSERT_TRUE(app->RunUntil([&] { return bool(Find("Level 10!")); }, 5));
    app->RunSeconds(1.2);
    Look("level-up");
    // Nothing is tapped here; the popup has to go away by itself.
    EXPECT_TRUE(app->RunUntil([] { return !Scenes::FindFirst<results::LevelUpVFXPopup>(); }, 5));
}

TEST_F(OnlineJourney, FiveStalledDownloadsDoNotHoldUpHome) {
    KnowTheGame();
    // Counts the frames until the card is at home, with the given number of covers requested one
    // frame after the start.
    const auto framesToHome = [&](int stalled) {
        TurnOn();
        app->Step();
        for (int i = 0; i < stalled; ++i)
            assets::Resources2::Load_WebCache<Texture>(Format("https://other.invalid/far-cover{0}.png", i));
        int frames = 0;
        // The condition is also the counter: the comma raises frames at each check and then hands
        // on whether the card is there.
        EXPECT_TRUE(app->RunUntil([&] { return ++frames, bool(Card("Clair de lune")); }));
        TurnOff();
        return frames;
    };
    servers.Fault("other", {.delay = 100});
    framesToHome(0);  // the first one stores the list
    // Both measured starts find the stored list, so the stalled covers are the only difference
    // between them.
    EXPECT_EQ(framesToHome(5), framesToHome(0));
    EXPECT_EQ(servers.Calls("other").size(), 5u);
    // One catalogue for each of the three starts; the five calls above all come from the one start
    // with stalled covers.
    EXPECT_EQ(servers.Calls("bundles/aa/catalog.json").size(), 3u);
}

}  // namespace
}  // namespace app
