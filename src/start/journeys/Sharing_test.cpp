#include "social/share/SharePopUp.h"

#include "app/actions/ActionSystem.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "events/IDailySongChoiceService.h"
#include "player/session/GlobalService.h"
#include "rankings/tournaments/NextRankResultView.h"
#include "social/share/SocialPost.h"
#include "start/testing/RankedPlayer.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace social {
namespace {

using navigation::SV_Root;

class Sharing : public testing::Test, public app::RankedPlayer {
protected:
    void SetUp() override {
        isDrawing = true;  // else pictures have no colours, and none could be kept
        ASSERT_TRUE(Install());
    }

    // The texts carry markup signs, braces and a control character, so one request covers escaping
    // in both the JSON and the picture. The rows are out of rank order on purpose, and PadBoard
    // has to run last, once they are in.
    static ShareDataRepones Board() {
        auto request = ShareDataRepones::Of(TYPESCENESHARE::globalSongLeaderboard);
        request.songName = "Für <Elise> & {rows}";
        request.rawDataUser = {{.rank = 7, .name = "<音\x01", .score = 8260, .me = true},
                               {.rank = 5, .name = SocialPost::ParseNameUserToShare("Bot Alder"), .score = 9100}};
        request.PadBoard();
        return request;
    }
    // Waits up to 45 seconds, longer than the slowest fault of 30, and then demands that the
    // loading shield is gone too. A message under a shield that stays would leave the player
    // stuck.
    bool Says(const char* key) {
        const bool isThere = app->RunUntil([&] { return Find(Localization::Get(key)) != nullptr; }, 45);
        app->RunSeconds(1);
        return isThere && !navigation::SceneManager::Instance()->GetIsLoadingShield();
    }
    void Leave() {
        app->Back();
        app->RunSeconds(1);
    }
    // Opens the result directly instead of playing the song to its end. A failed ASSERT in here
    // only leaves this helper, so callers wrap it in ASSERT_NO_FATAL_FAILURE.
    void PlayToResult() {
        ASSERT_TRUE(WaitForSong());
        TapStartTile();
        PlayFor(8);
        navigation::SceneManager::Instance()->OpenScene(navigation::Scenes::ResultUI);
        ASSERT_TRUE(WaitFor("ResultUI"));
        app->RunSeconds(1);
    }
};

TEST(ShareRequests, NamesAreShortenedAndShortListsPadded) {
    // Nine letters keep five, but a name of exactly five keeps only its first. Cutting goes by
    // characters and not bytes: 音 takes three bytes in UTF-8 and must come out whole.
    for (const auto& [name, shown] :
         {std::pair{"Alexandra", "Alexa..."}, {"Alexa", "A..."}, {"音楽", "音..."}, {"", "..."}})
        EXPECT_EQ(SocialPost::ParseNameUserToShare(name), shown);

    auto request = ShareDataRepones::Of(TYPESCENESHARE::globalLeaderboard);
    request.rawDataUser = {{.rank = 7, .me = true}, {.rank = 5}};
    // Deliberately wrong. Sorted by rank the rows are 5, 7 and the padded 8, so the player's
    // place, counted from one, must be worked out anew as 2.
    request.indexMe = 3;
    request.PadBoard();
    const auto sent = *ReadJson(SocialPost::ParseDatatoJson(request));
    EXPECT_EQ(sent["typeScene"].Text(), "globalLeaderboard");
    EXPECT_TRUE(sent.Has("fbToken") && sent["fbToken"].IsNull());
    EXPECT_EQ(sent["indexMe"].Int(), 2);
    EXPECT_EQ(sent["rawDataUser"][0]["rank"].Int(), 5);
    // The padding takes the rank after the last real one, 7 + 1 = 8. Comparing the written text
    // also fixes the order of the keys and the explicit null.
    EXPECT_EQ(sent["rawDataUser"][2].Write(),
              R"({"rank":8,"fbId":null,"name":"...","totalCrown":0,"level":0,"score":0,"me":false})");
}

TEST_F(Sharing, APictureIsShownForAnyNameAndFreedWhenItCloses) {
    for (int round = 1; round <= 3; ++round) {
        SocialPost::Instance()->ShareScreenshot(Board());
        // Asked for while the first is still under way, this must send nothing: the servers count
        // one call per round.
        SocialPost::Instance()->ShareScreenshot(Board());
        ASSERT_TRUE(WaitFor("ShowImageShare"));
        app->RunSeconds(1);
        Look("share-board");
        EXPECT_EQ(std::ssize(servers.Calls("share/shareResult")), round);
        const Ref<Texture> texture = Scenes::FindFirst<SharePopUp>()->picture->sprite->GetTexture();
        EXPECT_EQ(texture->Width(), 1080);
        // A picture kept earlier is not overwritten. The first gets the plain name, the next ones
        // " 2" and " 3".
        const auto kept =
            Files::Persistent(round == 1 ? "pictures/Lampfall.png" : Format("pictures/Lampfall {0}.png", round));
        EXPECT_EQ(ReadPicture(Files::Read(kept).bytes).width, 1080)
            << "a computer has no sheet that takes it to others";
        EXPECT_TRUE(Find(Format(Localization::Get("share.kept"), kept)));
        Leave();
        // The Ref does not keep the texture alive. It turns empty once the closing popup has
        // destroyed it, which is how a leak would show.
        EXPECT_FALSE(texture);
        EXPECT_TRUE(IsAt("MergeSceneUI_3"));
    }
}

TEST_F(Sharing, EveryFailureEndsInOneMessageAndLeavesTheScreenBelow) {
    struct Case {
        const char* route;
        standin::Fault fault;
        const char* text;
    };
    // An error status, an unreadable answer and one that comes too late share a message, while a
    // failed download of the picture has its own. The texts are localization keys.
    for (const auto& [route, fault, text] :
         {Case{"share/shareResult", {.status = 500}, "404"}, Case{"share/shareResult", {.garbage = true}, "404"},
          Case{"share/shareResult", {.delay = 30}, "404"}, Case{"share/pictures", {.status = 500}, "405"}}) {
        servers.Fault(route, fault);
        SocialPost::Instance()->ShareScreenshot(Board());
        ASSERT_TRUE(Says(text)) << route;
        TapText("answer.ok");
        app->RunSeconds(1);
        EXPECT_FALSE(navigation::SceneManager::Instance()->HasPopup());
        EXPECT_TRUE(IsAt("MergeSceneUI_3"));
        EXPECT_FALSE(SocialPost::Instance()->IsBusy());
        servers.Heal();
    }
}

TEST_F(Sharing, TheLateFailureOfAnEndedShareLeavesTheNextOneAlone) {
    // The fault counts for one call, so the second share gets a good answer. The first is given up
    // after one second and its failure arrives at two, in the middle of the second.
    servers.Fault("share/shareResult", {.delay = 2, .status = 500, .times = 1});
    SocialPost::Instance()->ShareScreenshot(Board());
    app->RunSeconds(1);
    SocialPost::Instance()->EndProgress();
    SocialPost::Instance()->ShareScreenshot(Board());
    ASSERT_TRUE(WaitFor("ShowImageShare"));
    EXPECT_FALSE(Find(Localization::Get("404")));
}

TEST_F(Sharing, TheResultSharesItsScore) {
    const auto song = Scenes::FindFirst<songcards::SongCardUGUI>()->ConfigSongModel();
    // The result is opened without a song being played, so the song it reports has to be set
    // first.
    player::GlobalService::Instance()->SetSongToPlay(song, song->ActionPhase, player::GAME_PLAY_MODE::NORMAL, "");
    navigation::SceneManager::Instance()->OpenScene(navigation::Scenes::ResultUI);
    ASSERT_TRUE(WaitFor("ResultUI"));
    app->RunSeconds(1);
    Look("share-result");
    ASSERT_TRUE(TapPart("ResultUI", "Canvas/Parts/Sheet/Paper/Share"));
    ASSERT_TRUE(WaitFor("ShowImageShare"));
    app->RunSeconds(1);
    Look("share-score");
    const auto sent = *ReadJson(servers.Calls("share/shareResult").at(0).Form("data"));
    EXPECT_EQ(sent["typeScene"].Text(), "normalResultScore");
    EXPECT_EQ(sent["songName"].Text(), song->songName);
    EXPECT_EQ(sent["rawDataUser"][0]["name"].Text(), Profile().username);
}

TEST_F(Sharing, WorksAlsoAfterASongWasBegunOverALeaderboard) {
    player::GlobalService::Instance()->SetCountSongStart(5);
    Scenes::FindFirst<songcards::SongCardUGUI>()->OnBtnUnlockAds();
    // A static that an earlier test in the same process may have left true, which would keep the
    // popup away.
    events::IDailySongChoiceService::HasShownSotdPopup = false;
    ASSERT_NO_FATAL_FAILURE(PlayToResult());
    Ref<Button> board;
    ASSERT_TRUE(app->RunUntil([&] {
        const auto card = Scenes::FindFirst<rankings::NextRankResultView>();
        board = card ? card->Object()->GetInChildren<Button>() : nullptr;
        return board && board->Object()->IsActiveInScene();
    }));
    Tap(board->Object());
    ASSERT_TRUE(app->RunUntil([] { return SV_Root::Instance()->CurrentPopup() == "SongOfTheDayPopup"; }, 10));
    app->RunSeconds(1);
    ASSERT_EQ(SV_Root::Instance()->CurrentScreen(), "LeaderboardPopup");
    // The song starts from the popup while the leaderboard still lies beneath it. The share from
    // the result that follows must show its picture all the same.
    SV_Root::Instance()->top->Object()->GetInChildren<songcards::SongCardUGUI>()->OnBtnUnlockAds();
    ASSERT_NO_FATAL_FAILURE(PlayToResult());
    ASSERT_TRUE(TapPart("ResultUI", "Canvas/Parts/Sheet/Paper/Share"));
    EXPECT_TRUE(WaitFor("ShowImageShare", 30));
}

TEST_F(Sharing, EndsWithTheScreenWhereItWasAskedFor) {
    readsLessons = false;
    servers.Fault("share/shareResult", {.delay = 3, .times = 1});
    SocialPost::Instance()->ShareScreenshot(Board());
    app->RunSeconds(0.5);
    // Leaves 0.5 seconds into a share whose answer takes 3. The answer then arrives during the
    // song and must neither open the popup nor leave the shield up.
    app::ActionSystem::ExecuteAction(R"({"type": "PlaySong", "param": {"songID": "3"}})");
    ASSERT_TRUE(WaitForSong());
    EXPECT_FALSE(navigation::SceneManager::Instance()->GetIsLoadingShield());
    EXPECT_FALSE(WaitFor("ShowImageShare", 15));
}

}  // namespace
}  // namespace social
