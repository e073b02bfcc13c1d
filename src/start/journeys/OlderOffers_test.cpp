// The older continue popup with its tile, and the other ways into the first song: all behind flags and A/B tests.
#include "ads/testing/VideosForTests.h"
#include "app/registry/OffloadFeaturesManager.h"
#include "app/registry/Singleton.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/MenuFlags.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/ReviveConfig.h"
#include "devtools/DeveloperEntry.h"
#include "engine/device/Device.h"
#include "engine/ui/Image.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/revive/older/ContinuePopUpAB_Apr1.h"
#include "gameplay/core/revive/older/ExtraRevivePackageManager.h"
#include "gameplay/core/revive/older/FreeReviveTile.h"
#include "gameplay/core/revive/older/ReviveTile.h"
#include "gameplay/effects/hints/UITutorial2.h"
#include "gameplay/tiles/start/NewTutorialController.h"
#include "notemode/scenes/NoteModeSong.h"
#include "notemode/testing/NotePlayer.h"
#include "notemode/tutorial/TutorialJun2.h"
#include "songs/Session.h"
#include "songs/catalogue/ConfigSongData.h"
#include "start/testing/Phone.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/loading/SongLoadingScreenConfig.h"

namespace gameplay {
namespace {

using Popup = ContinuePopUpAB_Apr1;

// Each test sets flags or A/B tests first and only then loses a song, so the values are in place
// when the offer opens. The usual path is ComeHome, Remote() or Join, PlayAndLose, Choose, GoesOn.
// WaitForOffer fills popup, so popup may be used only after a loss.
class OlderOffers : public testing::Test, protected app::Phone {
protected:
    // ReviveVisual is switched off last, with the home scene up and before a song starts. The
    // helpers below wait for the older popup's own flag, so a loss has to lead to that popup.
    void ComeHome() {
        KnowTheGame();
        TurnOn();
        Device().debugBuild = true;
        ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
        app->RunSeconds(1);
        app::Singleton::FeatureConfig()->ReviveVisual.Set(false);
    }
    // Adds an assignment and takes none away, so the calls of one test add up. The same data goes
    // into both slots of listData and into dataJsonStr, so a reader gets the same text from each
    // of them.
    static void Join(const std::string& test, int option = 0, const std::string& data = "") {
        const auto model = MakeShared<config::AbTestModel>();
        model->abName = test;
        model->focusOp = option;
        model->listData = {data, data};
        model->dataJsonStr = data;
        config::AbtestController::Instance()->listAllAbtestModel.push_back(model);
    }
    void OpenSong() {
        Tap(Card("Clair de lune")->Object()->FindChild("Hanging/Play"));
        ASSERT_TRUE(WaitForSong());
    }
    // Needs a song that is running. Four seconds of proper play come before the miss, so the run
    // has some progress when the offer appears.
    void Lose() {
        PlayFor(4);
        ASSERT_TRUE(Miss());
        WaitForOffer();
    }
    // The static flag goes up first; the 0.7 seconds after it let the popup open before it is
    // looked up. The lookup is repeated at each loss, so popup belongs to the latest offer. Those
    // 0.7 seconds also count when a test reads the ring.
    void WaitForOffer() {
        ASSERT_TRUE(app->RunUntil([] { return *Popup::isActivePopup; }));
        app->RunSeconds(0.7);
        popup = Scenes::FindFirst<Popup>();
    }
    void PlayAndLose() {
        OpenSong();
        TapStartTile();
        Lose();
    }
    // The way is an object path below the popup's content, such as "Ways/Video" or "Close".
    void Choose(const std::string& way) { ASSERT_TRUE(TapPart("ContinuePopupABApr1", "Canvas/Content/" + way)); }
    // Both conditions are needed: the popup's flag goes down while the run is no longer ended. A
    // popup that merely closes and leaves the run lost does not pass.
    bool GoesOn() {
        return app->RunUntil([&] { return !core->isEnded && !*Popup::isActivePopup; }, 5);
    }
    // Aims 2.4 world units above the tile's own position and turns that into pixels. The tests
    // call it half a second after a continue, before they play on to the next loss.
    void TouchLowest() { app->Tap(Pixels(core->NextTile()->trans->Position().XY() + Vector2{0, 2.4f})); }
    void TapBeside() { app->Tap({20, float(height) * 0.9f}); }
    // Starts the first song of the catalogue directly, without a card on the home screen. The wait
    // tests Instance before it asks Board(), so the board is not used before its screen exists.
    void OpenNoteSong() {
        const auto row = config::ConfigManager::Instance()->configSongData()->GetAllSong().front();
        notemode::PlayNoteSong(notemode::ForNoteBoard(*row, "NO_SUCH"), player::GAME_PLAY_MODE::NORMAL);
        ASSERT_TRUE(
            app->RunUntil([] { return *notemode::InGameUIControllerSyncOp3::Instance && notemode::Board().canTouch; }));
        app->RunSeconds(1.2);
    }
    // A reference to the live settings: what a test writes here is seen by game code that reads
    // them afterwards.
    static config::GameConfigFirebase& Remote() { return *config::ConfigManager::Instance()->configsFrb; }
    static Ref<player::PlayerDataService> Profile() { return player::PlayerDataService::Instance(); }

    Ref<Popup> popup;
};

// Follows one run through two losses. The first is continued by a video; at the second the ring
// runs out and the player has to close the popup himself.
TEST_F(OlderOffers, AVideoContinuesAnEmptyRingWaitsAndTheCloseButtonEndsTheRun) {
    ASSERT_NO_FATAL_FAILURE(ComeHome());
    ASSERT_NO_FATAL_FAILURE(PlayAndLose());
    Look("popup");
    app::MessageBus::Announce(app::MessageBusType::RewardForContinueGame);
    app->RunSeconds(0.1);
    EXPECT_TRUE(core->isEnded) << "a video that it has not asked for";
    const float before = popup->getFillAmount();
    // A touch beside the buttons and the Back key both shorten the wait. The first takes one
    // second and the second two, so a ring of five seconds drops by 3/5, for example from 0.85 to
    // 0.25.
    TapBeside();
    app->Back();
    EXPECT_NEAR(popup->getFillAmount(), before - 3.0f / 5, 0.05) << "one second, then two";
    ads::Videos().script.length = 0.9;
    Choose("Ways/Video");
    ASSERT_TRUE(GoesOn());
    EXPECT_EQ(*Counter::cache_ads_continue, 1);

    app->RunSeconds(0.5);
    TouchLowest();
    ASSERT_NO_FATAL_FAILURE(Lose());
    // Six seconds outlast the ring of five. At zero the popup stays open and decides nothing; the
    // result screen comes only after Close.
    app->RunSeconds(6);
    EXPECT_EQ(popup->getFillAmount(), 0);
    EXPECT_TRUE(*Popup::isActivePopup);
    Choose("Close");
    EXPECT_TRUE(WaitFor("ResultUI"));
}

// The first continue costs 5 and the second 10. From 12 diamonds the first leaves 7, which is too
// few for the second, so the same button opens the shop and takes nothing.
TEST_F(OlderOffers, DiamondsAreTakenOnceAndTooFewOpenTheShop) {
    ASSERT_NO_FATAL_FAILURE(ComeHome());
    Remote().highValueUserContinueConfig = MakeShared<config::HighValueUserConfig>(true);
    Join("AB_CONTINUE_V2", 1);
    // AddRuby adds, so the difference is passed: a balance of 30 gives -18, and one of 0 gives 12.
    Profile()->AddRuby(12 - Profile()->GetRuby());
    ASSERT_NO_FATAL_FAILURE(PlayAndLose());
    Look("diamonds");
    EXPECT_TRUE(Popup::showCloseButtonAfterTime());
    Choose("Ways/Diamonds");
    // A second request on top of the tap, before the popup has gone. If it were paid as well, 2
    // diamonds would be left instead of 7, and NumContinue would be 2.
    popup->ContinueGame();
    ASSERT_TRUE(GoesOn());
    EXPECT_EQ(Profile()->GetRuby(), 7);
    EXPECT_EQ(core->session->NumContinue, 1);

    app->RunSeconds(0.5);
    TouchLowest();
    ASSERT_NO_FATAL_FAILURE(Lose());
    EXPECT_EQ(popup->GetPriceForContinuePlaying(), 10);
    Choose("Ways/Diamonds");
    app->RunSeconds(1);
    Look("shop");
    EXPECT_TRUE(Find(Localization::Get("609")));
    EXPECT_TRUE(core->isEnded);
    EXPECT_EQ(Profile()->GetRuby(), 7);
}

// With the forcing test joined, the touch beside, which elsewhere only shortens the ring, counts
// as a click for a video. After a failed video the popup must stop forcing, or the player would be
// sent to the same failure again.
TEST_F(OlderOffers, ATapBesideForcesAVideoUntilOneHasFailed) {
    ASSERT_NO_FATAL_FAILURE(ComeHome());
    Join("AB_FORCE_WATCH_RW_CONTINUE", 0, "3, 1");
    Join("AB_CONTINUE_2_BUTTON", 0, R"({ "enable": true, "all_time": true })");
    ASSERT_NO_FATAL_FAILURE(PlayAndLose());
    EXPECT_TRUE(Popup::GetContinue2ButtonConfig(true));
    EXPECT_TRUE(Popup::GetOptionShowBtn(1).video && Popup::GetOptionShowBtn(1).diamonds);
    // Joined while the popup is already open, so the static function has to read the list at each
    // call. Before it, argument 1 allows both buttons; after it, 0 allows only the video and 1
    // only the diamonds.
    Join("AB_CONTINUE_OCT3", 2);
    EXPECT_TRUE(Popup::GetOptionShowBtn(0).video && !Popup::GetOptionShowBtn(0).diamonds);
    EXPECT_TRUE(!Popup::GetOptionShowBtn(1).video && Popup::GetOptionShowBtn(1).diamonds);
    ASSERT_TRUE(popup->CanForceShowReward());
    TapBeside();
    EXPECT_EQ(*Popup::numClickAds, 1);
    app::MessageBus::Announce(app::MessageBusType::ShowRewardFail);
    // One frame is enough for the failure to take effect.
    app->Step();
    EXPECT_FALSE(popup->CanForceShowReward());
}

// Two tiles can carry on a lost run: the one that stands in the lost lane during the countdown,
// and the free one that is brought up later through the developer entries.
TEST_F(OlderOffers, TheTileInTheLostLaneContinuesForNothing) {
    ASSERT_NO_FATAL_FAILURE(ComeHome());
    for (const auto test : {"AB_CONTINUE_TILE", "AB_ANIM_BUTTON_CONTINUE", "AB_EXPAND_CONTINUE_TOUCH_ZONE"}) Join(test);
    // Both records are replaced as a whole before the loss, as the three A/B tests above are
    // joined before it.
    Remote().revive_ui = MakeShared<config::ReviveUIConfig>("", true, true);
    Remote().restart_revive = MakeShared<config::RestartReviveConfig>(true, 0);
    ASSERT_NO_FATAL_FAILURE(PlayAndLose());
    const auto tile = Scenes::FindFirst<ReviveTile>();
    ASSERT_TRUE(tile);
    TapBeside();
    Look("tile");
    EXPECT_LT(popup->getFillAmount(), 0.8f);
    // The tile fills as the ring empties, and the two always sum to one: a ring at 0.7 means a
    // tile at 0.3.
    EXPECT_FLOAT_EQ(tile->Object()->GetInChildren<SpriteFill>()->fill, 1 - popup->getFillAmount());
    EXPECT_NEAR(tile->Object()->Position().x, core->GetXByLane(core->NextTile()->lane), 0.01);
    app->Tap(Pixels({0, tile->Object()->Position().y}));  // its touch zone is as wide as the board
    ASSERT_TRUE(GoesOn());
    EXPECT_FALSE(tile->Object()->IsActiveInScene());

    // Once for each installation, a tile of another colour plays the note below it.
    app->RunSeconds(0.5);
    ASSERT_TRUE(devtools::RunEntry("Revive/Free tile"));
    ASSERT_TRUE(devtools::RunEntry("Revive/Package and hearts"));
    app->RunSeconds(0.5);
    Look("free-tile");
    // Writes the hearts in child order, x for an active one and a dot for an inactive one. "..x"
    // is one heart out of three; the two that the video adds make it "xxx".
    const auto hearts = [] {
        std::string row;
        for (const auto& heart : Scenes::FindFirst<HeartGroup>()->Object()->GetAllInChildren<ReviveHeart>())
            row += heart->IsActive() ? 'x' : '.';
        return row;
    };
    EXPECT_EQ(hearts(), "..x");
    ads::Videos().script.length = 0.9;
    ASSERT_TRUE(Find("+ 2"));
    Tap(Find("+ 2")->Object());
    EXPECT_TRUE(app->RunUntil([&] { return hearts() == "xxx"; }, 5));
    app->RunSeconds(1);

    const auto free = Scenes::FindFirst<FreeReviveTile>();
    EXPECT_TRUE(player::GlobalService::Instance()->isBlockOnFreeRevive);
    app->Tap(Pixels(free->Object()->Position().XY() + Vector2{0, 2.4f}));
    EXPECT_TRUE(IsPlaying());
    // The second Show must do more than stay hidden: it also has to leave the block down, since no
    // tile is there to be tapped.
    free->Show();
    EXPECT_FALSE(free->Object()->IsActive());
    EXPECT_FALSE(player::GlobalService::Instance()->isBlockOnFreeRevive);
}

// Goes through the start hints on a fresh installation each time. Kind 1 starts from a video tile
// and kind 2 shows its own text; video 1 adds the rule in words, while 2 and 0 leave it out.
TEST_F(OlderOffers, ANewPlayerStartsFromEachHint) {
    for (const auto [kind, video] : {std::pair(1, 1), {1, 2}, {2, 0}, {3, 0}}) {
        SCOPED_TRACE(kind);
        // The phone is off while its data is forgotten, so the next start finds no player and goes
        // straight into the first song.
        TurnOff();
        Forget();
        TurnOn();
        ASSERT_TRUE(app->RunUntil([] { return bool(GamePlayCore::Instance()); }, 30));
        // This has to fall between the core's appearance and the end of loading: the hint is set,
        // then the feature status is fetched again, and only then does the song become ready with
        // its start tile.
        app::Singleton::FeatureConfig()->OnboardingHint.Set(true, {kind, video});
        Ref<app::OffloadFeaturesManager>(app::Singleton::OffloadFeaturesManager)->FetchFeaturesEnableStatus();
        ASSERT_TRUE(WaitForSong());
        app->RunSeconds(2.5);
        Look(Format("hint-{0}-{1}", kind, video));
        EXPECT_EQ(bool(play->startTile.As<TileStartVideo>()), kind == 1);
        EXPECT_EQ(bool(Find("TAP TILE TO START")), kind == 2);
        EXPECT_EQ(bool(Find(Localization::Get("first_song.rule"))), video == 1);
        // The video tile is started by its Pop child, the other kinds by the usual touch on the
        // start tile.
        if (kind == 1)
            Tap(play->startTile->Object()->FindChild("Canvas/Video/Pop"));
        else
            TapStartTile();
        EXPECT_TRUE(IsPlaying());
    }
}

TEST_F(OlderOffers, TheTutorialInPhasesHintsCountsAndCanBeSkipped) {
    ASSERT_NO_FATAL_FAILURE(ComeHome());
    // One assignment turns on both the phases and the button that skips them.
    Remote().TutorialFlow->phases = Remote().TutorialFlow->skipTutorial = true;
    Settings::SetInt(config::GameConst::IS_NEW_USER, -1);
    // Sets the temporary step and the stored one to 1 together. A player who has come home is past
    // his first start, so these lines make him a beginner again before the song is opened.
    Profile()->SetTutorial2Step(Profile()->tempTutorial2Step = 1);
    ASSERT_NO_FATAL_FAILURE(OpenSong());
    const auto overlay = Scenes::FindFirst<UITutorial2>();
    ASSERT_TRUE(overlay);
    // The same call is made twice. Here, before ShowPhase, it must bring no praise; after
    // ShowPhase it must.
    overlay->OnGameEndRound(0);
    EXPECT_FALSE(Find("EXCELLENT!\nTIME FOR REAL ACTION!")) << "outside the step phase";
    overlay->ShowPhase(core->perfectLine->Position(), core->tileSizeY);
    app->RunSeconds(0.1);
    Look("phase");
    // The seconds are rounded up: 1.3 reads 2 and 0.5 reads 1. Just before the moment, at 0.1, the
    // words change to "TAP NOW" instead of staying at 1.
    for (const auto [seconds, said] : {std::pair(1.3f, "TAP IN 2"), {0.5f, "TAP IN 1"}, {0.1f, "TAP NOW"}}) {
        overlay->ShowCount(seconds);
        EXPECT_TRUE(Find(said));
    }
    overlay->OnGameEndRound(0);
    EXPECT_TRUE(Find("EXCELLENT!\nTIME FOR REAL ACTION!"));
    overlay->TextReady();
    app->RunSeconds(1.2);
    EXPECT_TRUE(Find("GET READY"));
    overlay->HidePhase();
    app->RunSeconds(1.2);
    EXPECT_FALSE(overlay->IsInStepPhase());

    ASSERT_TRUE(TapText("first_song.skip"));
    EXPECT_TRUE(IsPlaying());
    EXPECT_EQ(Profile()->Tutorial2Step(), 2);
    ASSERT_TRUE(Miss());
    const auto hint = overlay->Object()->FindChild("Hint")->GetComponent<Label>();
    // The hint fades in, so the text alone is not enough; an alpha of 1 says that it can be read.
    EXPECT_TRUE(app->RunUntil([&] { return hint->Text().starts_with("TAP") && hint->color.a == 1; }, 5));
    Look("phase-hint");
}

TEST_F(OlderOffers, TheTutorialInPhasesBeginsWithAWarmUp) {
    TurnOn();
    // Unlike the test above, this one hands in the setting as JSON text before the game has
    // loaded, so it also covers the reading of it.
    dynamic_cast<RemoteConfigurationStandIn&>(RemoteConfiguration::Current())
        .values.Set("TutorialFlow", R"({ "phases": true, "skipTutorial": true })");
    ASSERT_TRUE(WaitForSong());
    // Two songs are held at once: the warm-up in its own field, and the first real song, already
    // entered as the current one.
    EXPECT_EQ(player::GlobalService::Instance()->tutorialSongDataItem->songName, "Warm-up");
    EXPECT_EQ(player::GlobalService::Instance()->CurrentSongPlay()->songName, "First Light");
    Look("warm-up");
    TapStartTile();
    app->RunSeconds(4);
    Look("warm-up-waits");
    EXPECT_FALSE(core->isPlaying || core->isEnded) << "it waits for the first lamp";
    EXPECT_TRUE(Find("TAP NOW"));
    // After the start tile the warm-up stands still, neither playing nor ended, until its first
    // tile is tapped. That is why the tap is made by hand before PlayFor.
    app->Tap(Pixels(core->NextTile()->trans->Position().XY() + Vector2{0, 2.4f}));
    app->RunSeconds(0.1);
    EXPECT_TRUE(core->isPlaying);
    PlayFor(5);
    Look("warm-up-played");
    // A miss in the warm-up brings no offer. The game asks for a tap, and touching the next tile
    // carries on.
    ASSERT_TRUE(Miss());
    EXPECT_TRUE(app->RunUntil([&] { return bool(Find("TAP TO CONTINUE")); }, 9));
    app->RunSeconds(1);
    Look("warm-up-missed");
    player->TouchNext();
    ASSERT_TRUE(IsPlaying());

    std::string told;
    // Listening begins before the praise, so that the entry written at the change to the first
    // song is caught.
    Log::OnEntry.Add(app->Owner(), [&](const LogEntry& entry) { told += entry.text + "\n"; });
    const auto isPraised = [&] { return bool(Find(Localization::Get("first_song.excellent"))); };
    while (IsPlaying() && !isPraised()) player->Frame();
    ASSERT_TRUE(IsPlaying());
    EXPECT_EQ(*Counter::score, 0);
    PlayFor(1.2);
    Look("warm-up-praised");
    EXPECT_THAT(told, testing::HasSubstr("FN Song Start Tutorial"));
    PlayFor(5);
    Look("first-song");
    EXPECT_FALSE(Scenes::FindFirst<UITutorial2>()->IsInStepPhase());
    EXPECT_LT(*Counter::tile_hit, 28) << "those of the warm-up count no longer";
    EXPECT_TRUE(PlayPass());
    // The first song alone gives 42 hits. If those of the warm-up were still counted, the sum
    // would be higher.
    EXPECT_EQ(*Counter::tile_hit, 42);
    EXPECT_EQ(*Counter::star, 3);
    EXPECT_TRUE(WaitFor("ResultUI"));
    app->RunSeconds(4);
    Look("warm-up-end");
}

// Three kinds of entry: a picture that can be had, no picture at all, and a picture that cannot be
// fetched. The first two are shown and the third is dropped, so two views remain.
TEST_F(OlderOffers, TheWaitForASongHasPicturesAndWords) {
    TurnOn();
    dynamic_cast<RemoteConfigurationStandIn&>(RemoteConfiguration::Current())
        .values.Set("loadingScreenConfig", R"({ "icons": [
            { "label": "Tap the lamps", "imageUrl": "https://songs.invalid/air.png" },
            { "label": "Hold the long ones" },
            { "label": "Nobody has it", "imageUrl": "https://media.invalid/none.png" }] })");
    ASSERT_TRUE(app->RunUntil([&] { return bool(Find("Tap the lamps")); }, 12));
    EXPECT_TRUE(Find("Hold the long ones"));
    const auto isShown = [](const auto& view) { return view->Object()->IsActiveInScene(); };
    EXPECT_EQ(std::ranges::count_if(Scenes::FindAll<navigation::LoadingIconView>(), isShown), 2);
    app->RunSeconds(0.2);
    Look("wait");
}

TEST_F(OlderOffers, TheNoteModesLessonEndsWithAPerfectTapAndALossThereIsOfferedAContinue) {
    using namespace notemode;
    ASSERT_NO_FATAL_FAILURE(ComeHome());
    ASSERT_NO_FATAL_FAILURE(OpenNoteSong());
    ASSERT_TRUE(devtools::RunEntry("Note mode/First lesson"));
    const auto lesson = Scenes::FindFirst<TutorialJun2>();
    const auto note = Scenes::FindFirst<noteTutorialJun2>();
    // Waits until the note takes taps and its middle is within 20 units of the given height above
    // the perfect line, then taps that middle. At 700 the tap counts as bad, at 330 as good, and
    // at 0 it ends the lesson.
    const auto tapAbove = [&](float above) {
        const float line = Board().GetPerfectLocation().y;
        const auto middle = [&] { return note->Object()->LocalPosition().XY() + Vector2{136, 240}; };
        ASSERT_TRUE(
            app->RunUntil([&] { return note->isTutorialClickAble && std::abs(middle().y - line - above) < 20; }));
        app->Tap(NotePlayer::Pixels(middle()));
    };
    tapAbove(700);
    tapAbove(330);
    Look("lesson");
    EXPECT_EQ(std::pair(lesson->bad, lesson->good), std::pair(1, 1));
    lesson->Otions2();
    app->RunSeconds(0.5);
    EXPECT_TRUE(lesson->Object()->FindChild("Done")->IsActive());
    // The panel is put away by hand, so that the lesson goes on to the perfect tap.
    lesson->Object()->FindChild("Done")->SetActive(false);
    tapAbove(0);
    // The board is still held 1.3 seconds after the perfect tap and runs 0.4 seconds later, so the
    // pause ends between the two checks.
    app->RunSeconds(1.3);
    Look("lesson-perfect");
    EXPECT_FALSE(Board().gameplay->IsRunning());
    app->RunSeconds(0.4);
    ASSERT_TRUE(Board().gameplay->IsRunning());
    EXPECT_FALSE(note->Object()->IsActiveInScene());

    // Turned off before the song is lost, so that the older popup makes the offer here too. Nobody
    // plays, so the loss comes by itself.
    Remote().improveContinue = false;
    ASSERT_NO_FATAL_FAILURE(WaitForOffer());
    ads::Videos().script.length = 0.9;
    Choose("Ways/Video");
    EXPECT_TRUE(app->RunUntil([] { return Board().gameplay->GetNumContinue() == 1 && Board().canTouch; }, 5));
}

}  // namespace
}  // namespace gameplay
