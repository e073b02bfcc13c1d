/*
 * Starts a whole game on a simulated phone, hands it actions as JSON text and checks how they
 * answer. Each action begun through the fixture gets two callbacks, one adding "+" and one adding
 * "-" to a shared string, so the string shows both the outcome and how often it was told. Reading
 * the string lets game time run and then empties it, so a check sees just what came since the last
 * one. Addresses to be opened are caught in a list. The later tests let actions collide with
 * songs, scenes and one another, and one test builds actions without running them to check their
 * descriptions, numbers and origins.
 */
#include "app/actions/Actions.h"

#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/remote/ReadSetting.h"
#include "engine/device/Device.h"
#include "player/session/GlobalService.h"
#include "songs/audio/PlaySongPreviewManager.h"
#include "songs/catalogue/ConfigSongData.h"
#include "start/testing/Phone.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace app {
namespace {

// With the defaults the action still carries a "param" object, holding one member with an empty
// name and an empty value. The value is written as text, so a song number arrives as "2" and not
// as 2.
std::string ActionText(const char* type, const char* key = "", const std::string& value = "") {
    return Json::Object({{"type", type}, {"param", Json::Object({{key, value}})}}).Write();
}

class ActionJourney : public testing::Test, public Phone {
protected:
    void SetUp() override {
        KnowTheGame();
        TurnOn();
        ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
        app->RunSeconds(1);
        // Set after the start, so the list holds just the addresses that the test's own actions
        // open. The comma expression stores the address and then returns true to the caller.
        OpenAddressesWith([this](const std::string& address) { return opened.push_back(address), true; });
    }
    void Begin(const std::string& json) {
        ActionSystem::ExecuteAction(json, {app->Owner(), [this] { answers += "+"; }},
                                    {app->Owner(), [this] { answers += "-"; }});
    }
    // Runs the game first and takes the string afterwards, so late answers are included. An action
    // that answered twice would show as "++" or "+-" and fail the comparison.
    std::string Answers(double seconds = 3) {
        app->RunSeconds(seconds);
        return std::exchange(answers, "");
    }
    // The lower-case "playsong" has to work like "PlaySong". The final check also takes the "+" of
    // this start out of the string, so callers begin with an empty one. A failed ASSERT leaves
    // just this helper, which is why callers wrap it in ASSERT_NO_FATAL_FAILURE.
    void GoIntoASong() {
        Begin(ActionText("playsong", "songID", "2"));
        ASSERT_TRUE(WaitForSong());
        TapStartTile();
        PlayFor(1);
        ASSERT_EQ(Answers(0), "+");
    }

    std::string answers;
    std::vector<std::string> opened;
    // Built with the fixture, before SetUp turns the phone on, so what is logged during the start
    // can be checked too.
    LogLines lines;
};

TEST_F(ActionJourney, ThoseThatStayAnswerOnceAtHomeAndInASong) {
    // Unknown types, broken JSON, a "param" that is no object and empty text must all answer "-"
    // rather than stay silent. Keys and paths are matched by exact case: "songId" fails for
    // PlaySong where "songID" works, and "home" fails where "HOME" is a valid path.
    const std::pair<std::string, const char*> cases[] = {
        {ActionText("OpenUrl", "url", "https://example.invalid/a"), "+"},
        {ActionText("OpenUrl", "url", "smb://neighbour/share"), "-"},
        {ActionText("3"), "-"},
        {R"({"type": "OpenStore"})", "+"},
        {ActionText("PlayReviewSong", "songId", "fur-elise"), "-"},
        {ActionText("PlaySong", "songID", "no such song"), "-"},
        {ActionText("PlaySong", "songId", "2"), "-"},
        {R"({"type": "PlaySongAndUnlock", "param": 7})", "-"},
        {ActionText("Navigate", "path", "home"), "-"},
        {ActionText("RewardNextSong"), "-"},
        {ActionText("4"), "-"},
        {ActionText("Dance"), "-"},
        {R"({"type": "Navigate", )", "-"},
        {"[]", "-"},
        {"", "-"},
    };
    for (const bool isInSong : {false, true}) {
        if (isInSong) ASSERT_NO_FATAL_FAILURE(GoIntoASong());
        for (const auto& [json, expected] : cases) {
            Begin(json);
            EXPECT_EQ(Answers(0.05), expected) << json;
        }
        // Emptying the list here lets the second pass, in a song, expect the same two addresses
        // again. The smb address is absent because it is refused before it reaches the handler.
        EXPECT_THAT(std::exchange(opened, {}), testing::ElementsAre("https://example.invalid/a",
                                                                    testing::EndsWith("details?id=com.lampfall.game")));
        // None of the cases may move the player: he is still at home in the first pass and still
        // in his song in the second.
        EXPECT_TRUE(IsAt(isInSong ? "GamePlay" : "MergeSceneUI_3"));
    }
    // Two, because the list of cases runs once at home and once in a song.
    EXPECT_EQ(lines.Count("[AS] Cant get action for type: RewardNextSong"), 2);
    EXPECT_EQ(lines.Count("[AS] not found song with id:fur-elise"), 0);
}

TEST_F(ActionJourney, ASongLeavesTheSettingsBehind) {
    const auto views = navigation::SV_Root::Instance();
    // A full screen is put over the home first; starting the song has to take it down, so that no
    // screen name is left afterwards.
    views->LoadScreen(navigation::PopupID::SyncMusicPopup);
    ASSERT_TRUE(app->RunUntil([&] { return !views->CurrentScreen().empty(); }));
    ASSERT_NO_FATAL_FAILURE(GoIntoASong());
    EXPECT_EQ(views->CurrentScreen(), "");
}

TEST_F(ActionJourney, NoSongStartsDuringAnotherButItIsUnlocked) {
    ASSERT_NO_FATAL_FAILURE(GoIntoASong());
    // Writes the whole player data as text, so a change anywhere in it shows as a difference.
    const auto owned = [] { return WriteRecord(*player::PlayerDataService::Instance()->GetPlayerData()); };
    const auto before = owned();
    Begin(ActionText("PlaySong", "songID", "3"));
    EXPECT_EQ(owned(), before);
    // The unlocking happens at once, before any game time runs, although the action as a whole
    // fails because a song is already being played.
    Begin(ActionText("PlaySongAndUnlock", "songID", "3"));
    EXPECT_NE(owned(), before);
    // Nothing has read the string since the song began, so it holds the answers of both requests.
    EXPECT_EQ(Answers(0.1), "--");
    EXPECT_EQ(player::GlobalService::Instance()->CurrentSongPlay()->id, 2);
}

TEST_F(ActionJourney, NavigationsAnswerOnceAtHomeAndFromASong) {
    // A path may fail in its last part, as "HOME/NOWHERE" does, and the player still ends up at
    // home.
    const std::pair<const char*, const char*> cases[] = {
        {"HOME", "+"}, {"DISCOVERY", "+"}, {"HOME/SONG_LIST/fur-elise", "+"}, {"HOME/NOWHERE", "-"}, {"QUEST/1", "-"}};
    for (const bool isInSong : {false, true})
        for (const auto& [path, expected] : cases) {
            SCOPED_TRACE(Format("{0}, in a song: {1}", path, isInSong));
            // Entered anew for each path, since every one of these navigations, failed or not,
            // ends at home and so leaves the song.
            if (isInSong) ASSERT_NO_FATAL_FAILURE(GoIntoASong());
            Begin(ActionText("Navigate", "path", path));
            // The flag is up as soon as the action has begun, before a single frame runs, and must
            // be down again once the answer is in. A flag left standing would show in the last
            // check.
            EXPECT_TRUE(*ANavigate::isNavigating);
            EXPECT_EQ(Answers(4), expected);
            EXPECT_TRUE(IsAt("MergeSceneUI_3"));
            EXPECT_FALSE(*ANavigate::isNavigating);
        }
}

TEST_F(ActionJourney, NavigationsThatGetInEachOthersWayStillAnswer) {
    Begin(ActionText("Navigate", "path", "DISCOVERY"));
    // Opens another scene while the navigation is still on its way, so the page it wants can no
    // longer be reached.
    navigation::SceneManager::Instance()->OpenScene(navigation::Scenes::GamePlay, {}, false, true);
    EXPECT_EQ(Answers(), "-") << "the home was left on the way";
    Begin(ActionText("Navigate", "path", "DISCOVERY"));
    Begin(ActionText("Navigate", "path", "HOME"));
    // Which of the two wins is left open; what counts is that neither is left without an answer.
    EXPECT_EQ(Answers().size(), 2u);
}

TEST_F(ActionJourney, ThePageOfAnAlbumDoesNotOpenBehindADuel) {
    Begin(ActionText("Navigate", "path", "DISCOVERY/ALBUM/1"));
    // Lets the navigation get under way before the other scene replaces the home. The album's page
    // must then give up with "-" and without an exception.
    app->RunSeconds(0.1);
    navigation::SceneManager::Instance()->OpenScene(navigation::Scenes::Lobby);
    EXPECT_EQ(Answers(), "-");
    EXPECT_THAT(lines.Texts(LogKind::Exception), testing::IsEmpty());
}

TEST(Actions, AreNumberedAndTellWhereTheyLead) {
    TestApp game;
    const std::pair<const char*, const char*> cases[] = {{"DISCOVERY/ALBUM/3", "discover.album_single"},
                                                         {"DISCOVERY/GENRE", "discover.genre_all"},
                                                         {"DISCOVERY/OTHER", "discover"},
                                                         {"ONLINE/7", "battle.cm"},
                                                         {"HOME/x", "home.song"},
                                                         {"QUEST", "mission"},
                                                         {"", ""}};
    // A fresh game numbers its actions from 0 in the order they are generated, so the seventh path
    // gets "6". Generating another action before this loop would shift the numbers.
    int count = 0;
    for (const auto& [path, description] : cases) {
        // Generating builds the action without executing it, so no scenes are needed. An unknown
        // second part falls back to the page: "DISCOVERY/OTHER" is described as "discover".
        const auto action = ActionSystem::GenerateAction(ActionText("Navigate", "path", path));
        EXPECT_EQ(action->GetDescription(), description);
        EXPECT_EQ(action->GetID(), ToText(count++));
    }
    ActionSystem::GenerateAction(ActionText("PlaySong", "songID", "1"), "pn");
    ActionSystem::GenerateAction(ActionText("PlaySongAndUnlock", "songID", "1"), "ln");
    // The origin "pn" is logged as "trial.pn", while "ln" is logged unchanged.
    EXPECT_THAT(ActionSystemLogs::CurrentLogs(), testing::HasSubstr("From: trial.pn\n"));
    EXPECT_THAT(ActionSystemLogs::CurrentLogs(), testing::HasSubstr("From: ln\n"));
    for (const auto& [type, description] :
         {std::pair{"PlayReviewSong", "ap"}, {"OpenUrl", "web"}, {"OpenStore", "store"}})
        EXPECT_EQ(ActionSystem::GenerateAction(ActionText(type, "url", "a"))->GetDescription(), description);
    EXPECT_TRUE(ActionFrom::IsFromActionSystem("trial.pn"));
    EXPECT_FALSE(ActionFrom::IsFromActionSystem(ActionFrom::DEEPLINK));
}

// The options of "focusabtest" come with the remote values, which the start must wait for also without a network.
TEST_F(ActionJourney, TheStartDrawsWithTheRemoteValuesAlsoOffline) {
    EXPECT_EQ(lines.Count("fetchmissing"), 0);
    // As many tests must have been read as the packaged JSON has entries.
    EXPECT_EQ(config::AbtestController::Instance()->listAllAbtestModel.size(),
              config::PackagedJson("focusabtest").Size());
}

}  // namespace
}  // namespace app
