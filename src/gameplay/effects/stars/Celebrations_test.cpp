/*
 * Plays songs in a test scene and checks what the player would see of stars, crowns, praise,
 * rivals' marks and the sparks after a revive. Some tests play the song frame by frame, others set
 * a star through Reach or call an effect directly. What shows is then read from the icons and
 * words that are not transparent. The tests about records and rivals use another song and collect
 * the lamps that carry a picture.
 */
#include "app/Deployment.h"
#include "app/SignalBus.h"
#include "app/Singletons.h"
#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "config/AbtestController.h"
#include "config/flags/FeatureConfig.h"
#include "config/remote/AbTests.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/Picture.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/WorldText.h"
#include "engine/scene/LifetimeScope.h"
#include "engine/testing/LocalServer.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/prizes/BonusTile.h"
#include "gameplay/effects/StarCrownManager.h"
#include "gameplay/effects/hints/EffectTouchStart.h"
#include "gameplay/effects/rivals/ProgessFriendPointInTile.h"
#include "gameplay/effects/rivals/ProgressScoreInGame.h"
#include "gameplay/effects/stars/EffectGamePlayController.h"
#include "gameplay/effects/stars/EffectSongEnd.h"
#include "gameplay/effects/stars/ReachPointEffect.h"
#include "gameplay/effects/stars/StarCrown3DController.h"
#include "gameplay/testing/SongScene.h"
#include "gameplay/tiles/TileBase.h"
#include "gameplay/tiles/short/TileShort.h"
#include "gameplay/tiles/start/TileStart.h"
#include "player/profile/PlayerDataModel.h"
#include "player/profile/PlayerDataService.h"

namespace gameplay {
namespace {

class Celebrations : public testing::Test, protected SongScene {
protected:
    // The environment variable LOOK names a folder: when it is set the scene is drawn and Look
    // writes its pictures there, otherwise Look does nothing.
    explicit Celebrations(const char* name = "first-light")
        : SongScene(name, {.drawing = std::getenv("LOOK") != nullptr}) {
        app.drawsAll = false;
    }
    void Begin() {
        ASSERT_TRUE(Open());
        app.RunSeconds(2);
        TapStartTile();
    }
    void Look(const std::string& name) {
        if (const char* folder = std::getenv("LOOK")) app.WritePicture(folder + ("/" + name + ".png"));
    }
    // Needs an opened scene, because the bus is resolved from the scope on the play object.
    Ref<app::SignalBus> Signals() const {
        return play->GetComponent<LifetimeScope>()->GetContainer()->Resolve<app::SignalBus>();
    }
    // Sets the star directly, so a test can reach any star or crown without playing up to it.
    void Reach(int star, double seconds) {
        StarCrownManager::Instance()->UpdateStar(star, true);
        app.RunSeconds(seconds);
    }
    template <class T>
    static auto Seen(const Ref<Component>& root) {
        // Parts with an alpha below 0.01 are left out, since an icon that has faded may still be
        // in the scene.
        auto all = root->Object()->GetAllInChildren<T>();
        std::erase_if(all, [](const auto& part) { return part->color.a < 0.01f; });
        return all;
    }
    static auto Icons() { return Seen<SpriteRenderer>(Scenes::FindFirst<ReachPointEffect>()); }
    static auto Words() { return Seen<WorldText>(Scenes::FindFirst<EffectGamePlayController>()); }
};

TEST_F(Celebrations, EachStarHasItsRowOnceAndThePraiseMakesWayForTheCoinLamps) {
    Begin();
    // One entry for each time icons appear, holding the most that were seen together.
    std::vector<std::size_t> rows;
    bool wasShown = false;
    int praised = 0, coins = 0;
    while (core->isPlaying) {
        player->Frame();
        const auto icons = Icons();
        // A row begins on a frame with icons that follows one without. Its entry is pushed before
        // the next line reads rows.back(), which would otherwise fail on an empty list.
        if (!icons.empty() && !wasShown) rows.push_back(0);
        // The icons of a row come one by one, so the entry grows with them: the third row counts
        // 1, 2, 3 and stays at 3 while they fade.
        if (!icons.empty() && icons.size() > rows.back()) rows.back() = icons.size();
        if (icons.size() == 2 && rows.size() == 2 && icons[1]->color.a == 1) Look("stars");
        wasShown = !icons.empty();
        const auto words = Words();
        // Counts frames, not words; the fifteenth frame with praise is the one pictured.
        if (!words.empty() && ++praised == 15) Look("praise");
        for (const auto& lamp : Scenes::FindAll<BonusTile>(false)) {
            ++coins;
            // While the word shows, a coin lamp has to be higher than the word's upper edge, so
            // the two do not overlap.
            if (!words.empty()) EXPECT_GT(lamp->Object()->Position().y, words[0]->Bounds().Max().y);
        }
        EXPECT_TRUE(words.empty() || words[0]->Text() == "Unbroken");
        // The row of the third star may share the first four frames with the praise, and must be
        // gone by the fifth.
        EXPECT_TRUE(icons.empty() || praised < 5);
    }
    EXPECT_EQ(rows, (std::vector<std::size_t>{1, 2, 3}));
    // Between 38 and 44 frames with praise are accepted, counted only while the song is playing.
    EXPECT_NEAR(praised, 41, 3);
    EXPECT_GT(coins, 0);
    EXPECT_TRUE(app.RunUntil([&] { return play->IsEndLessPopupShowing(); }, 0.5)) << "the board no longer waits";
}

TEST_F(Celebrations, CrownsAreCentredAndAValueThatIsRepeatedIsNotCelebrated) {
    ASSERT_TRUE(Open());
    // After 0.03 seconds two of the three stars are still pending. Star 5 must cancel them, or
    // they would turn up among the two crowns.
    Reach(3, 0.03);
    Reach(5, 0.3);
    ASSERT_EQ(Icons().size(), 2u) << "the stars that were still to come have gone";
    EXPECT_EQ(Icons()[0]->sprite->Name(), "ui/crown");
    // Two icons stand at minus and plus half the range, so their x values are opposite.
    EXPECT_EQ(Icons()[0]->Object()->LocalPosition().x, -Icons()[1]->Object()->LocalPosition().x);
    app.RunSeconds(1);
    // EffectGamePlayController returns early for both: 5 is the value it heard last, and 0 is
    // below the first star.
    for (const int star : {5, 0}) {
        Reach(star, 0.2);
        EXPECT_TRUE(Icons().empty()) << star;
    }
}

TEST_F(Celebrations, TheBoardWaitsForThePraiseButNotForOneThatIsCutOff) {
    // The pairs sit on the borders of the groups, with 0 and 11 just outside the valid states.
    for (const auto& [state, index] : {std::pair{0, -1}, {1, 0}, {2, 1}, {5, 1}, {6, 2}, {9, 2}, {10, 3}, {11, -1}})
        EXPECT_EQ(EffectSongEnd::GetEffectStateIndex(state), index) << state;
    ASSERT_TRUE(Open());
    std::vector<bool> waits;
    auto listening = Signals()->Subscribe<app::SongEndEffectSignal>(
        {app.Owner(), [&](const app::SongEndEffectSignal& signal) { waits.push_back(signal.IsPlaying); }});
    const auto praise = Scenes::FindFirst<EffectSongEnd>();
    // State 11 has no word, yet the board is held for the delay and the duration all the same. The
    // checks after one and two seconds need the scene's two times to add up to something between
    // them, not to the defaults of 2 and 3.
    praise->ShowEffect(11);
    app.RunSeconds(1);
    EXPECT_TRUE(Words().empty() && waits.back());
    app.RunSeconds(1);
    EXPECT_FALSE(waits.back());
    praise->ShowEffect(1);
    // Disabling cuts the praise off before its routine can release the board, so the release has
    // to come from OnDisable.
    praise->Object()->SetActive(false);
    EXPECT_FALSE(waits.back());
    // The listener writes to a local vector, so it has to end before the test returns.
    listening.End();
}

TEST_F(Celebrations, WithoutItsFlagThePraiseComesWithTheStars) {
    // Set before the scene opens, because EffectSongEnd reads the flag in OnStart to decide
    // whether to hold the board.
    app::Singleton::FeatureConfig()->SongEndEffect.Set(false);
    ASSERT_TRUE(Open());
    // With one continue the expected word is "You made it", whereas the run played through in the
    // first test gets "Unbroken".
    Counter::continue_count = 1;
    Reach(3, 0.3);
    ASSERT_EQ(Words().size(), 1u);
    EXPECT_EQ(Words()[0]->Text(), "You made it");
    // A new star sets the visual state to 0 first, and only the third star sets a word again.
    Reach(4, 0.1);
    EXPECT_TRUE(Words().empty());
}

TEST_F(Celebrations, ASpinningStarLandsOnTheBarUnlessTheRunIsLost) {
    const auto test = MakeShared<config::AbTestModel>();
    test->abName = "AB_ANIM_STAR_CROWN_3D";
    // Puts the player in the test group, in which ReachPointEffect shows no row and the spinning
    // model takes its place.
    config::AbtestController::Instance()->listAllAbtestModel = {test};
    Begin();
    int ended = 0;
    StarCrown3DController::OnRunEffectComplete.Add(app.Owner(), [&] { ++ended; });
    const auto models = Scenes::FindFirst<StarCrown3DController>()->Object();
    Reach(2, 0.2);
    EXPECT_TRUE(Icons().empty());
    // The song is played on while the model jumps, so the bar moves and the landing is checked
    // against a moving goal.
    PlayFor(2.8);
    EXPECT_EQ(ended, 1);
    // The model is hidden by now but keeps its place under its parent, so it can still be compared
    // with the second star of the bar.
    EXPECT_LT(
        Distance(models->FindChild("Star")->Position().XY(), core->trans->FindChild("StarBar/Star2")->Position().XY()),
        0.01f);
    // The 0 only changes the remembered star; the 4 after it is the first crown.
    Reach(0, 0.02);
    Reach(4, 0.02);
    EXPECT_TRUE(models->FindChild("Crown")->IsActive());
    core->Lose();
    EXPECT_FALSE(models->GetInChildren<SpriteRenderer>());
    // Time enough for a run that was not really stopped to report its end again, which would make
    // the count 3.
    app.RunSeconds(3);
    EXPECT_EQ(ended, 2);
}

// --- the record, and rivals

class Rivals : public Celebrations {
protected:
    Rivals() : Celebrations("turkish-march") {}
    // The scores at which lamps were given a picture, and that picture.
    std::vector<std::pair<int, std::string>> PlayAndListMarks(int until) {
        std::vector<std::pair<int, std::string>> marks;
        // Called when a tile is set up, which is before it is tapped, so the score noted is the
        // one at that moment. Lamps without a visible picture are passed over.
        auto listening = core->OnTile_Setup.Add(app.Owner(), [&](const Ref<TileBase>& tile) {
            const auto lamp = tile.As<TileShort>();
            if (!lamp || !lamp->avtRer || !lamp->avtRer->Object()->IsActive()) return;
            marks.emplace_back(Counter::score, lamp->avtRer->sprite->Name());
            marked = lamp;
        });
        while (core->isPlaying && Counter::score < until) {
            player->Frame();
            // Waits until the marked lamp is more than 2 units below the core's own position
            // before the picture is taken. A marked lamp implies an entry in the list, so
            // marks.back() is valid here.
            if (marked && marked->trans->Position().y < core->trans->Position().y - 2) {
                if (marks.back().second == "board/best") Look("badge");
                marked = nullptr;
            }
        }
        // The listener refers to the local list, so it ends before the list is returned.
        listening.End();
        // The loop can stop in the middle of a held lamp, so all ten fingers are lifted.
        for (int finger = 0; finger < 10; ++finger) app.Release(finger);
        return marks;
    }
    static Ref<ProgressScoreInGame> Banner() { return Scenes::FindAll<ProgressScoreInGame>().at(0); }

    Ref<TileShort> marked;
};

TEST_F(Rivals, TheOwnRecordGetsItsBadgeInASecondRunAndAgainInAReplay) {
    Begin();
    EXPECT_TRUE(PlayAndListMarks(110).empty());
    EXPECT_FALSE(Banner()->Object()->IsActiveInScene());
    // 150 lies beyond the 110 points of the first run and within the 400 of the next ones, so the
    // mark must turn up there.
    player::PlayerDataService::Instance()->GetPlayerData()->UpdateSongDataScore(song->id, 0, 0, 150, false,
                                                                                song->lykID);
    play->BackToMainMenu();
    app.RunUntil([&] { return !core; });
    app.RunSeconds(0.5);
    Begin();
    for (int run = 0; run < 2; ++run) {
        EXPECT_EQ(Banner()->lbName->Text() + " " + Banner()->lbScore->Text(), "You 150");
        EXPECT_TRUE(Banner()->Object()->IsActive());
        const auto marks = PlayAndListMarks(400);
        ASSERT_EQ(marks.size(), 1u) << run;
        // A range around 150, because the score is noted when the lamp is set up and not when it
        // is tapped.
        EXPECT_GE(marks[0].first, 120);
        EXPECT_LT(marks[0].first, 220);
        EXPECT_EQ(marks[0].second, "board/best");
        EXPECT_FALSE(Banner()->Object()->IsActive()) << "it has been beaten";
        // Prepares the next pass: the restarted core gets a new player, and the game is started
        // directly instead of by tapping the start tile.
        Signals()->Fire(app::ReplaySignal());
        core->ReplayGame();
        player.emplace(app, core);
        core->noteStartClicked = core->StartGame();
    }
}

TEST_F(Rivals, ThoseTooNearAreDroppedAndTheOthersComeInTurnWithTheirPictures) {
    LocalServer server;
    // The slash in the id "a/b" has to arrive escaped. This is the one picture the server has, so
    // Dora keeps the default one.
    server.Answer("/a%2Fb/picture", {.body = WritePng(Picture(50, 20))});
    app::UseHost("social", server.Address(""));
    ASSERT_TRUE(Open());
    const auto rivals = Scenes::FindFirst<ProgessFriendPointInTile>();
    // Of the four, 90 and 170 are dropped, the latter only 20 points after Ann; 150 and 200 stay.
    rivals->listPlayer = {{"", "low", 90}, {"a/b", "<b>Ann", 150}, {"c", "near", 170}, {"d", "Dora", 200}};
    rivals->OnInitFriendCtrl();
    ASSERT_EQ(rivals->listPlayer->size(), 2u);
    EXPECT_EQ(Banner()->lbName->Text(), "<b>Ann");
    // Rich text is off, so the tag in a player's name is shown as typed and does not format the
    // label.
    EXPECT_FALSE(Banner()->lbName->richText);
    ASSERT_TRUE(app.RunUntil([&] { return Banner()->avatar->sprite->PixelSize().x == 50; }));
    // The scale evens out the picture's shape: 50 times 174 and 20 times 435 both give 8700, so it
    // appears square.
    EXPECT_EQ(Banner()->avatar->Object()->LocalScale().XY(), (Vector2{174, 435}));
    app.RunSeconds(2);
    TapStartTile();
    const auto marks = PlayAndListMarks(400);
    ASSERT_EQ(marks.size(), 2u);
    EXPECT_EQ(marks[1].second, "ui/avatar") << "that picture has not come";
    EXPECT_EQ(Banner()->lbName->Text(), "Dora");

    // A start at 160 lies past Ann's 150 and before Dora's 200, so the next mark has to be Dora's.
    TileStart::onStartInCheckPoint.Raise(1, 160);
    Counter::score = 190;
    Ref<TileShort> lamp;
    for (const auto& tile : core->activeTiles)
        if (!lamp) lamp = tile.As<TileShort>();
    ASSERT_TRUE(lamp);
    // Cleared so that the check below can only pass if the setup event assigns a picture anew.
    lamp->avtRer->sprite = nullptr;
    core->OnTile_Setup.Raise(lamp);
    EXPECT_EQ(lamp->avtRer->sprite, Assets::Load<Sprite>("ui/avatar")) << "Ann is behind that start";
}

// --- after a revive

TEST_F(Celebrations, SparksShowTheWaitingLampUntilItIsTapped) {
    Begin();
    // After four seconds nothing is tapped any more, so the run ends by itself.
    PlayFor(4);
    const auto sparks = [] {
        return Scenes::FindFirst<EffectTouchStart>()->Object()->GetAllInChildren<ParticleSystem>();
    };
    ASSERT_TRUE(app.RunUntil([&] { return core->isEnded; }));
    app.RunSeconds(0.6);
    EXPECT_TRUE(sparks().empty());
    core->Continue();
    // No frame is run after Continue, so the sparks must be there as soon as it returns.
    ASSERT_EQ(sparks().size(), 1u);
    const auto lamp = core->NextTile();
    // The sparks belong 2.4 units above the lamp's position.
    EXPECT_LT(Distance(sparks()[0]->Object()->Position().XY(), lamp->trans->Position().XY() + Vector2{0, 2.4f}), 0.05f);
    lamp->Hit({});
    EXPECT_TRUE(sparks().empty());
}

}  // namespace
}  // namespace gameplay
