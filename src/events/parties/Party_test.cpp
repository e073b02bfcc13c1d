// Party files, and their way through the manager and the listener, with a server of the test's own.
#include "analytics/store/SQLiteService.h"
#include "analytics/store/SQLiteTableEvent.h"
#include "analytics/testing/SentEvents.h"
#include "app/kit/ExtendedGameObject.h"
#include "config/device/TimeManager.h"
#include "engine/data/Settings.h"
#include "engine/device/RemoteConfiguration.h"
#include "events/AlbumPromoFeature.h"
#include "events/EventTools.h"
#include "events/PartyListener.h"
#include "events/SOTDFeature.h"
#include "events/parties/PartyConstants.h"
#include "events/parties/PartyManager.h"
#include "standin/testing/StandInForTests.h"

namespace events {
namespace {

// Looked up at each request, so a test can change what is served while the game runs.
std::map<std::string, std::string> servedParties;

// Serves these texts by file name and answers 404 for a name that isn't in the map.
class PartyFiles : public standin::Service {
    void Routes(standin::Router& r) override {
        r.Get("/{file}", [](const standin::Call& call) {
            const auto file = servedParties.find(call.Part("file"));
            return file == servedParties.end() ? standin::Answer::Text("", 404) : standin::Answer::Text(file->second);
        });
    }
};

// It runs for the first minute of May 2030.
std::string PartyFile(const std::string& id, const std::string& features, const std::string& condition = "") {
    // Start and end are written in two different notations on purpose; 12:01 AM is one minute past
    // midnight. Id and condition go into the JSON as they are, so they must hold no quotation
    // marks or backslashes.
    return R"({"partyID": ")" + id + R"(", "startAt": "2030-05-01T00:00:00Z", "endAt": "5/1/2030 12:01:00 AM", )" +
           R"("conditionBegin": ")" + condition + R"(", "features": [)" + features + "]}";
}
const std::string menuFeature = R"({"type": "Main_menu"})";

// Each test plays one or more runs of the game on one save folder. The usual order is to fill
// servedParties, call Init with a time and a list, let seconds pass and ask Running.
class PartyTest : public testing::Test {
protected:
    PartyTest() {
        servedParties.clear();
        Restart();
    }
    ~PartyTest() override {
        // The game goes before its save folder is deleted, so it can't write there afterwards.
        app.reset();
        Files::Delete(saves);
    }
    // The next run of the game: a new app and a new manager, while settings, kept files and the
    // saved list stay in the folder. The manager then still waits for Init.
    void Restart() {
        app.reset();
        app.emplace(TestApp::Options{.saves = saves});
        analytics::SQLiteService::SetDatabasePathNative();
        manager = app->Instantiate<PartyManager>("services/parties");
        app->Step();
    }
    static RemoteConfigurationStandIn& Remote() {
        return dynamic_cast<RemoteConfigurationStandIn&>(RemoteConfiguration::Current());
    }
    // So many seconds into May, with these files listed.
    void Init(double second, const std::vector<std::string>& files, const char* key = "PARTY_EVENT") {
        auto list = Json::List();
        for (const auto& file : files) list.Add("https://fair.invalid/" + file);
        Remote().values.Set(key, list.Write());
        // The clock starts at the given second and runs with real time. With -5, from lies five
        // seconds ahead of now, so the party's start is five seconds away.
        manager->Init([from = Time::Real() - second] { return DateTime(2030, 5, 1).AddSeconds(Time::Real() - from); });
        // Long enough for the remote list and for files that are served without delay.
        app->RunSeconds(0.2);
    }
    std::string Running() const {
        // A set gives the ids in alphabetical order, whatever order the downloads finished in.
        std::set<std::string> ids;
        for (const auto& party : manager->Parties())
            if (party->IsActivated()) ids.insert(party->Id);
        return Join(std::vector(ids.begin(), ids.end()), " ");
    }

    standin::StandInForTests servers{{standin::ServiceEntry::Of<PartyFiles>("fair")}};
    // The process id keeps test processes that run side by side out of each other's saves.
    const std::string saves = "/tmp/lampfall-party-" + std::to_string(getpid());
    std::optional<TestApp> app;
    Ref<PartyManager> manager;
    LogLines log;
};

TEST_F(PartyTest, OneFaultCostsTheWholeFile) {
    // A file that is odd but valid: a key in lower case, a null, an unknown key and a theme of
    // spaces. All of it has to be accepted.
    const auto party = Party::ParseFromJSON(PartyFile("p", R"(
        {"type": "Sfx", "soundplayclickurl": "a", "bgmLoadingUrl": null, "listBundles": [{"bundleName": "b", "targetToReplace": "c"}]},
        {"type": "Ap", "themeBundleName": "   ", "unknown": 3},
        {"type": "CrossPromo", "backgroundUrl": "https://fair.invalid/list"})"));
    ASSERT_TRUE(party);
    EXPECT_EQ(party->EndAt - party->StartAt, Span::Minutes(1));
    EXPECT_EQ(party->First<SfxFeature>()->soundPlayClickUrl, "a");
    EXPECT_EQ(party->Features[0]->ListBundles.at(0)->TargetToReplace, "c");
    EXPECT_FALSE(IsBlank(party->First<APFeature>()->themeBundleName));
    EXPECT_EQ(party->First<APFeature>()->tileBundleName, "default");
    // CrossPromo doesn't know the key backgroundUrl, so the value is ignored and doesn't land in
    // the similar field.
    EXPECT_EQ(party->First<AlbumPromoFeature>()->listBackgroundUrl, "");

    // Among these are cut JSON, a missing list of features, an unknown type, a type in the wrong
    // case, and values of the wrong kind. Keys may vary in case, but the names of types may not.
    const std::string bad[] = {"",
                               "[]",
                               "{",
                               R"({"partyID": 1, "startAt": "soon", "endAt": "2030-01-01", "features": []})",
                               R"({"partyID": 1, "startAt": "2030-01-01", "endAt": "2030-01-02"})",
                               PartyFile("p", menuFeature + R"(, {"type": "Weather"})"),
                               PartyFile("p", R"({"type": "sotd"})"),
                               PartyFile("p", "7"),
                               PartyFile("p", R"({"type": "Sotd", "position": "first"})"),
                               PartyFile("p", R"({"type": "Result", "backgroundUrl": []})"),
                               PartyFile("p", R"({"type": "Result", "listBundles": null})")};
    for (const auto& text : bad) EXPECT_FALSE(Party::ParseFromJSON(text)) << text;
    // One message for each bad text, which also shows that the good file above logged none.
    EXPECT_EQ(log.Count("Error parsing party: "), std::ssize(bad));
}

TEST_F(PartyTest, NamesAndColoursFromOutside) {
    // The query is cut off first, so the slash in it doesn't count as part of the path, and the
    // encoded space becomes an underscore.
    EXPECT_EQ(PartyCache::PathOf("https://a.invalid/p/Party%20One.json?v=1/2"),
              Files::Persistent("Party/Party_One.json"));
    // Encoded slashes are decoded before the last part is taken, so no folder is left in the name.
    EXPECT_EQ(FileNameOfUrl("https://a.invalid/p/..%2F..%2Fsettings.txt"), "settings.txt");
    // No path, an empty last part, or one that decodes to two dots: none of these names a file.
    for (const char* url : {"party.json", "https://a.invalid", "https://a.invalid/p/", "https://a.invalid/p/%2E%2E"})
        EXPECT_EQ(PartyCache::PathOf(url), "") << url;

    // A fourth pair of digits is accepted, but the colour stays opaque.
    for (const char* red : {"FF0000", "#ff0000", "0xFF0000", "#FF000080"})
        EXPECT_EQ(PartyListener::HextoColor(red), (Color{1, 0, 0, 1})) << red;
    for (const char* white : {"", "#F00F", "#FG0000"})
        EXPECT_EQ(PartyListener::HextoColor(white), Color::White) << white;
}

TEST_F(PartyTest, WaitsForItsStartAndItsConditionAndEndsOnTime) {
    analytics::SentEvents sent;
    servedParties["a"] =
        PartyFile("a", R"({"type": "Loading", "loadingUrl": "https://events.invalid/art/indicator.png"})");
    servedParties["b"] = PartyFile("b", menuFeature, "select count(*) from song_start");
    Init(-5, {"a", "b"});
    EXPECT_TRUE(manager->IsInitialized());
    // Preloading begins as soon as the party is known. The picture is there within three seconds,
    // while the start is still ahead and nothing runs.
    EXPECT_TRUE(
        app->RunUntil([] { return PartyListener::IsDataCached("https://events.invalid/art/indicator.png"); }, 3));
    EXPECT_EQ(Running(), "");
    // The clock is now past the start. Party a has no condition and runs; b has counted no songs,
    // and zero doesn't fulfil its condition.
    app->RunSeconds(8);
    EXPECT_EQ(Running(), "a");
    EXPECT_TRUE(Settings::Has(PartyListener::PrefLoadingUrl));

    analytics::SQLiteTableEvent::Insert("song_start", {{"song_id", 1}});
    // Just over the pause of 2 s between two checks, so at least one check has seen the new row.
    app->RunSeconds(2.2);
    EXPECT_EQ(Running(), "a b");
    EXPECT_TRUE(PartyListener::CurrentMainMenuFeature());
    EXPECT_EQ(sent.Take(),
              "party_start(party_id='a' accumulated_count=1) party_start(party_id='b' accumulated_count=2)");

    // Passes the end of both parties, which has to clear the current feature and the stored splash
    // address as well.
    app->RunSeconds(60, 0.1);
    EXPECT_EQ(Running(), "");
    EXPECT_FALSE(PartyListener::CurrentMainMenuFeature() || Settings::Has(PartyListener::PrefLoadingUrl));
}

TEST_F(PartyTest, RubbishAndWritingConditionsCostOnlyTheirParty) {
    analytics::SQLiteTableEvent::Insert("song_start", {{"song_id", 1}});
    servedParties = {{"rubbish", "<html>"},
                     {"writes", PartyFile("writes", "", "delete from song_start returning 1")},
                     {"twice", PartyFile("twice", "", "select 1; delete from song_start")},
                     {"good", PartyFile("good", menuFeature, "select count(*) from song_start")}};
    // Two of the entries name no file, one isn't served and one is no party. They must not keep
    // the good one at the end of the list from starting.
    Init(1, {"rubbish", "../", "..", "missing", "writes", "twice", "good"});
    app->RunSeconds(5);
    EXPECT_EQ(Running(), "good");
    // The row is still there, so neither condition that tries to delete has changed the table.
    EXPECT_EQ(analytics::SQLiteService::ExecuteQuery("select count(*) from song_start").GetIntValueInRow(0, 0), 1);
    // The parties with refused conditions are kept, because their files parse; the page and the
    // missing file leave nothing behind.
    EXPECT_THAT(Files::List(PartyConstants::PartyDataDirectory()), testing::ElementsAre("good", "twice", "writes"));
}

// A network's page to sign in came in its place, or a loss of power has cut its file.
TEST_F(PartyTest, WhatGivesNoPartyIsAskedForAgain) {
    const std::string url = "https://fair.invalid/a";
    servedParties["a"] = "<html>";
    Init(1, {"a"});
    EXPECT_FALSE(PartyCache::LoadPartyFile(url));
    servedParties["a"] = PartyFile("a", menuFeature);
    // A web page, an empty file and the first 50 characters of a real one stand in the cache in
    // turn. Each time the next run has to download the file and replace them.
    for (const auto& damaged : {std::string("<html>"), std::string(), servedParties["a"].substr(0, 50)}) {
        PartyCache::SavePartyFile(url, damaged);
        Restart();
        Init(1, {"a"});
        EXPECT_EQ(Running(), "a");
        EXPECT_EQ(PartyCache::LoadPartyFile(url), servedParties["a"]);
    }
}

TEST_F(PartyTest, AHeavyConditionIsSeldomAsked) {
    analytics::SQLiteTableEvent::Insert("song_start", {{"song_id", 1}});
    servedParties["a"] =
        PartyFile("a", "", "WITH RECURSIVE c(x) AS (SELECT 1 UNION ALL SELECT x+1 FROM c) SELECT count(*) FROM c");
    Init(1, {"a"});
    app->RunSeconds(20);
    // The query has no end of its own and has to be interrupted. As it took longer than 0.4 s, the
    // next try comes after 60 s; with the usual pause of 2 s there would be several within these
    // 20.
    EXPECT_EQ(log.Count("interrupted"), 1);
}

TEST_F(PartyTest, GoesOnInTheNextRunUntilTheListWithdrawsIt) {
    servedParties["a"] = PartyFile("a", menuFeature);
    // The second file isn't served yet, so this run saves an address for which no file is kept.
    Init(1, {"a", "late"});
    // From now on a can only come from its kept file, while the other can be downloaded.
    servedParties = {{"late", PartyFile("late", "")}};
    // The failing fetch comes first because it leaves the saved list as it is. A successful one
    // saves a list without the late file, and the second pass needs that file to be asked for once
    // more.
    for (const bool fetchFails : {true, false}) {
        Restart();
        analytics::SentEvents sent;
        Remote().failing = fetchFails;
        servers.Fault("fair/late", {.delay = 1});
        Init(5, {"a"});
        EXPECT_TRUE(PartyListener::CurrentMainMenuFeature() && manager->IsInitialized());
        EXPECT_EQ(sent.Take(), "") << "it is no new start";
    }
    // The late file takes a second and arrives after the remote list has replaced the saved one:
    // it is kept on the device but starts no party.
    app->RunSeconds(2);
    EXPECT_EQ(Running(), "a") << "what came late was asked for by the old list";
    EXPECT_TRUE(PartyCache::LoadPartyFile("https://fair.invalid/late"));

    Restart();
    Init(9, {});
    EXPECT_FALSE(PartyListener::CurrentMainMenuFeature());
    // The default of -1 would show a setting that was never written; 0 means that the end of the
    // party was recorded.
    EXPECT_EQ(Settings::GetInt("party_active_a", -1), 0);
}

TEST_F(PartyTest, DevelopersChooseListClockAndFile) {
    servedParties["a"] = PartyFile("a", "");
    // The switches have no effect before Init, so an empty list is enough to wake them.
    Init(0, {});
    manager->SetTestPartyEnabled(2);
    // Before the fake time, because switching the cheats on or off empties it.
    manager->SetCheatEnabled(true);
    manager->SetFakeTime("1.02:00:00");
    manager->SaveEditedParty("a", PartyFile("a", R"({"type": "Sotd"})"));
    Restart();
    // The clock stands 26 hours before the start, and the fake time of one day and two hours makes
    // up for just that. List 2 is read from the key given here.
    Init(-26 * 3600, {"a"}, "PARTY_EVENT_Test");
    // The served file has no features, so this one can only come from the edited file.
    EXPECT_TRUE(*SOTDFeature::Current);
    manager->SetCheatEnabled(false);
    // Without the cheats the clock falls back to the evening of 29 April.
    EXPECT_LT(manager->CurrentTime(), DateTime(2030, 4, 30));
}

TEST_F(PartyTest, AnObjectIsReplacedOnlyWhileItsPartyRuns) {
    // The first bundle name leads out of its folder and must replace nothing; the second is an
    // ordinary one.
    servedParties["a"] = PartyFile("a", R"({"type": "Result", "listBundles": [
        {"bundleName": "../Singleton", "targetToReplace": "Buoy"}, {"bundleName": "GridLight", "targetToReplace": "Boat"}]})");
    const auto lake = SceneObject::Make("Lake");
    // The scale of 2 shows below that the new object takes over the size of the one it replaces.
    SceneObject::Make("Boat", lake)->SetLocalScale(2);
    SceneObject::Make("Buoy", lake);
    Init(50, {"a"});
    // Repeated announcements must not replace the object again or add a second one.
    for (int pass = 0; pass < 3; ++pass) app::ExtendedGameObject::Announce();
    app->RunSeconds(2);
    ASSERT_EQ(lake->ChildCount(), 2);
    // The new object also takes the old one's place among its siblings.
    EXPECT_EQ(lake->Child(0)->Name(), "GridLight");
    EXPECT_EQ(lake->Child(0)->LocalScale().x, 2);
    EXPECT_EQ(lake->Child(1)->Name(), "Buoy");

    // Init began at second 50, so the party is over by now, and a new object with the same name
    // has to stay.
    app->RunSeconds(10, 0.1);
    const auto second = SceneObject::Make("Boat", lake);
    app::ExtendedGameObject::Announce();
    app->RunSeconds(1);
    EXPECT_TRUE(second);
}

TEST_F(PartyTest, BackgroundsTakeTurnsByTheClock) {
    // Three lines of 60 s make a round of 180 s. The line ends also check that carriage returns
    // are taken off.
    servedParties["list"] = "one\r\ntwo\r\nthree";
    const auto promotion = [&](int period) {
        const auto party = Party::ParseFromJSON(PartyFile(
            "p", R"({"type": "CrossPromo", "listBackgroundUrl": "https://fair.invalid/list", "backgroundCycleTime": )" +
                     std::to_string(period) + "}"));
        return party->First<AlbumPromoFeature>();
    };
    // Ten thousand whole rounds and two and a half minutes after the start.
    config::TimeManager::Instance()->SetGameTime(DateTime(2030, 5, 1).AddSeconds(180 * 10'000 + 150));
    // The whole rounds drop out and 150 s remain, which is the third line with 30 s to go. The
    // other feature has a cycle of 0 and stays on its first line.
    const auto turning = promotion(60), still = promotion(0);
    app->RunSeconds(29, 0.1);
    EXPECT_EQ(turning->currentBgUrl, "three");
    // Now 181 s into the round, so the list has begun again; 60 s later it is the second line's
    // turn.
    app->RunSeconds(2, 0.1);
    EXPECT_EQ(turning->currentBgUrl, "one");
    app->RunSeconds(60, 0.1);
    EXPECT_EQ(turning->currentBgUrl + " " + still->currentBgUrl, "two one");
}

}  // namespace
}  // namespace events
