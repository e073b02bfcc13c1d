// Coins, songs and levels, as a player meets them.
#include "ads/AdHelper.h"
#include "analytics/testing/SentEvents.h"
#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "config/ConfigManager.h"
#include "devtools/DeveloperEntry.h"
#include "engine/base/Text.h"
#include "engine/ui/Button.h"
#include "gameplay/core/revive/CoinReviveTile.h"
#include "player/level/IPlayerLevelService.h"
#include "player/level/LevelSignals.h"
#include "player/level/PlayerLevelModel.h"
#include "player/session/GlobalService.h"
#include "player/wallet/CurrencyService.h"
#include "results/ResultSongListController.h"
#include "results/RewardSongUINew.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/unlock/SongUtilities.h"
#include "start/roots/RootScopes.h"
#include "start/testing/Phone.h"
#include "ui/home/songlist/UGUI_Home.h"
#include "ui/navigation/MergeSceneType.h"
#include "ui/navigation/tutorials/steps/TutorialStepSystem.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/widgets/lists/ScrollerController.h"
#include "ui/songs/buttons/SongCardCoinButton.h"

namespace app {
namespace {

// Carries a player through coins, levels and unlocks on a simulated phone. Balances, level and
// open songs are read from the game's own services, so a check does not depend on a counter that
// is still moving on screen.
class Progress : public testing::Test, protected Phone {
protected:
    // Looks the container up at each call instead of keeping it, so that the helpers built on it
    // work again after the app was killed and started anew.
    template <class T>
    static Ref<T> Service() {
        return Scenes::FindFirst<GameRootLifetimeScope>()->GetContainer()->Resolve<T>();
    }
    static int Coins() { return Service<player::CurrencyService>()->GetCurrencyBalance(player::CurrencyType::Coin); }
    static int Level() { return player::PlayerDataService::Instance()->GetPlayerData()->LevelNew(); }
    // Asks the catalogue for the song and then the unlock rule, which is the same question for
    // bought songs and for those won by videos.
    static bool IsOpen(int id) {
        return songs::SongUtilities::IsSongUnlock(
            config::ConfigManager::Instance()->configSongData()->GetSongDataItemById(id));
    }
    // Places count from 0 among the cards of the result scene, so that scene must be loaded.
    static Ref<songcards::SongCardUGUI> Suggested(int place) {
        return Scenes::Root("ResultUI")->GetAllInChildren<songcards::SongCardUGUI>().at(place);
    }
    // A failed assertion ends just this helper. Callers wrap it in ASSERT_NO_FATAL_FAILURE to stop
    // as well, and the same goes for the two helpers below.
    void ComeHome() {
        TurnOn();
        ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
        app->RunSeconds(2);
    }
    // One pass of the song that is loading, up to its result.
    void PlayToResult() {
        ASSERT_TRUE(WaitForSong());
        TapStartTile();
        ASSERT_TRUE(PlayPass());
        app->RunSeconds(2);
        // The answer is ignored on purpose of the flow: a run that gets no such question goes
        // straight on to its result.
        TapText("endless.no");
        ASSERT_TRUE(WaitFor("ResultUI"));
    }
    // The hand points at something; a tap anywhere follows it.
    void FollowTheHand(const std::string& picture) {
        ASSERT_TRUE(app->RunUntil(navigation::TutorialStepSystem::IsRunning, 10)) << picture;
        // Gives the hand time to arrive before the picture is taken and the tap lands.
        app->RunSeconds(1.6);
        Look(picture);
        app->Tap({30, 600});
    }
};

// The first song pays for a purchase, the next ones bring the first level, and the hand then leads
// home, to the journey and to its gift. Amounts are compared with the balance just before each
// step, because what a song pays may vary.
TEST_F(Progress, FromTheFirstCoinsToTheFirstGift) {
    TurnOn();
    // Recording starts before the first song, since the events checked at the end are spread over
    // the whole journey.
    const analytics::SentEvents sent;
    ASSERT_NO_FATAL_FAILURE(PlayToResult());
    app->RunSeconds(1.9);
    Look("01-coins-fly");
    app->RunSeconds(1.5);
    Look("02-first-result");
    ASSERT_GE(Coins(), SongPrice());
    // What must be left after exactly one purchase, whatever the first song brought beyond the
    // price.
    const int change = Coins() - SongPrice();

    Drag({270, 300}, {0, 300});
    Look("03-suggestions");
    const auto card = Suggested(1);
    const int bought = card->ConfigSongModel()->id;
    const auto price = card->Object()->GetInChildren<songcards::SongCardCoinButton>();
    ASSERT_TRUE(price && !IsOpen(bought));
    // Both clicks come without any app time between them. The second must neither charge again nor
    // undo the first.
    for (int tap = 0; tap < 2; ++tap) price->GetComponent<Button>()->Click();
    EXPECT_TRUE(IsOpen(bought));
    EXPECT_EQ(Coins(), change);
    app->RunSeconds(1.2);

    // Song after song, until the first level comes.
    Tap(card->Object()->FindChild("Hanging/Play"));
    ASSERT_NO_FATAL_FAILURE(PlayToResult());
    EXPECT_LT(Coins() - change, SongPrice()) << "only the tutorial pays a whole song";
    // One further song may or may not be enough for the first level, so another is played just
    // when it is needed.
    if (Level() == 0) {
        app->RunSeconds(3);
        Tap(Suggested(0)->Object()->FindChild("Hanging/Play"));
        ASSERT_NO_FATAL_FAILURE(PlayToResult());
    }
    ASSERT_EQ(Level(), 1);
    // Taken after the last result, so that the 50 coins of the gift are the one difference.
    const int before = Coins();
    ASSERT_NO_FATAL_FAILURE(FollowTheHand("04-hand-home"));
    ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
    ASSERT_NO_FATAL_FAILURE(FollowTheHand("05-hand-journey"));
    ASSERT_NO_FATAL_FAILURE(FollowTheHand("06-hand-gift"));
    app->RunSeconds(1);
    Look("07-gift");
    // The coins are already there while the gift is still on show. Collecting merely closes it,
    // and the balance after the restart is the same.
    EXPECT_EQ(Coins(), before + 50);
    EXPECT_TRUE(TapText("journey.collect"));
    app->RunSeconds(1);
    EXPECT_FALSE(Find(Localization::Get("journey.collect")) || navigation::SV_Root::Instance()->HavePopup());
    Look("08-journey");
    for (const char* event : {"currency_balance_changed", "Normal song purchase", "journey_level_up",
                              "journey_ob_start", "journey_ob_click", "journey_tab_open", "journey_reward_claim"})
        EXPECT_FALSE(sent.Last(event).IsEmpty()) << event;

    Kill();
    ASSERT_NO_FATAL_FAILURE(ComeHome());
    EXPECT_EQ(Level(), 1);
    EXPECT_EQ(Coins(), before + 50);
    EXPECT_TRUE(IsOpen(bought));
    // The lesson with the hand belongs to the first level and must not begin again after a
    // restart.
    EXPECT_FALSE(navigation::TutorialStepSystem::IsRunning());
    Look("09-home");
}

// The tab stays as it is while songs are played.
TEST_F(Progress, AGiftIsThereAlsoForWhoHasSeenTheJourneyBefore) {
    KnowTheGame();
    ASSERT_NO_FATAL_FAILURE(ComeHome());
    // Visits the journey and returns, so that the tab is already built when the level comes.
    for (const auto tab : {navigation::MergeSceneType::LEVEL_JOURNEY, navigation::MergeSceneType::HOME}) {
        MessageBus::Announce({MessageBusType::SetSceneType, tab});
        app->RunSeconds(1);
    }
    const int before = Coins();
    // Grants the experience directly instead of playing for it. As the player is at home already,
    // the hand starts with the journey and skips the step that leads there.
    Service<SignalBus>()->Fire(player::AddExpSignal{160});
    ASSERT_NO_FATAL_FAILURE(FollowTheHand("seen-hand-journey"));
    ASSERT_NO_FATAL_FAILURE(FollowTheHand("seen-hand-gift"));
    EXPECT_EQ(Coins(), before + 50);
}

// The message belongs to one song, while the card that shows it is lent to other songs as the list
// moves.
TEST_F(Progress, APriceThatCannotBePaidSaysSoOnItsOwnCard) {
    KnowTheGame();
    ASSERT_NO_FATAL_FAILURE(ComeHome());
    const auto songs = Scenes::FindFirst<home::UGUI_Home>()->Object()->GetInChildren<navigation::ScrollerController>();
    // Scrolls to where a card with a price is in view. The waits stay at 0.2 seconds so that the
    // message cannot have run out by itself before it is checked.
    songs->scroller->GoTo(9);
    app->RunSeconds(0.2);
    const auto price = songs->Object()->GetInChildren<songcards::SongCardCoinButton>();
    ASSERT_TRUE(price);
    price->GetComponent<Button>()->Click();
    app->RunSeconds(0.2);
    EXPECT_TRUE(Find(Localization::Get("coins.not_enough")));
    songs->scroller->GoTo(16);  // on cards that are used again
    app->RunSeconds(0.2);
    EXPECT_FALSE(Find(Localization::Get("coins.not_enough")));
}

TEST_F(Progress, EachResultOffersTheNextOpenSongFromGentleToQuick) {
    KnowTheGame();
    TurnOn();
    ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
    const auto session = player::GlobalService::Instance();
    // Stands in for playing: it stores a score and makes the song the current one, which are the
    // two things the next offer is worked out from.
    const auto finish = [&](const Shared<songs::ConfigSongDataItem>& song) {
        player::PlayerDataService::Instance()->GetPlayerData()->UpdateSongDataScore(song->id, 0, 3, 500, false, "");
        session->SetCurrentSongPlay(song);
    };
    finish(config::ConfigManager::Instance()->configSongData()->GetSongDataItemById(1));
    std::vector<std::string> offered;
    // Each offer is finished at once and becomes the start of the next, so seven rounds follow the
    // chain a player would walk.
    for (int result = 0; result < 7; ++result) {
        const auto next = results::ResultSongListController().GetSongList().front();
        offered.push_back(next->difficulty);
        finish(next);
    }
    // The difficulties are compared as text, and the names in use have to sort in the order in
    // which they should be offered.
    EXPECT_TRUE(std::ranges::is_sorted(offered)) << Join(offered, " ");
    EXPECT_EQ(offered.back(), "Normal");
}

// The same first song is left twice: at once, then after three seconds of hits. The first leaves
// the prize, the tutorial and the count of songs untouched, and the second earns all three.
TEST_F(Progress, WhoLeavesBeforeALampWasHitGetsNothing) {
    TurnOn();  // a new player, so that the first song's prize is at stake, too
    for (const bool hits : {false, true}) {
        ASSERT_TRUE(WaitForSong());
        TapStartTile();
        if (hits) PlayFor(3);
        app->RunSeconds(0.3);
        app->Back();
        app->RunSeconds(0.6);
        ASSERT_TRUE(TapText("song.leave.yes"));
        ASSERT_TRUE(WaitFor("ResultUI"));
        // Long enough for coins that are still flying to arrive, so that a zero really means
        // nothing was paid.
        app->RunSeconds(4);
        Look(hits ? "left-after-some-lamps" : "left-at-once");
        // The player starts with no coins. Some hits are enough for the full first prize, even
        // though the song was not finished.
        EXPECT_EQ(Coins(), hits ? SongPrice() : 0);
        EXPECT_EQ(player::PlayerDataService::Instance()->isTutorialDone(), hits);
        // The flag is compared as a number: no song counted after the first round, one after the
        // second.
        EXPECT_EQ(player::PlayerDataService::Instance()->GetPlayerData()->GiveAwayRewardsData.CountSongStart, hits);
        // The second round needs the song loading again, which this button does.
        if (!hits) TapText("result.again");
    }
}

// Goes from a refused purchase to a video that pays coins, and on to three videos that pay with a
// song.
TEST_F(Progress, TooFewCoinsAreToldAndVideosBringMore) {
    KnowTheGame();
    ASSERT_NO_FATAL_FAILURE(ComeHome());
    // Pulls the list until the song's card exists, at most four times. One shorter pull then
    // brings its price into reach.
    for (int pull = 0; pull < 4 && !Card("Canon in D"); ++pull) Drag({270, 300}, {0, 450});
    Drag({270, 300}, {0, 300});
    const auto price = Scenes::FindFirst<songcards::SongCardCoinButton>();
    ASSERT_TRUE(price);
    // The second round shows that the bubbles come back after they have gone, and that the first
    // refusal did not leave the button dead.
    for (const char* tap : {"first", "once the bubbles have gone by themselves"}) {
        price->GetComponent<Button>()->Click();
        app->RunSeconds(0.5);
        Look("10-too-few");
        EXPECT_TRUE(Find("Not enough coins.") && Find("Get more coins!")) << tap;
        app->RunSeconds(3);
        EXPECT_FALSE(Find("Not enough coins."));
    }
    price->GetComponent<Button>()->Click();
    app->RunSeconds(0.5);

    // The bubble's text is not the button itself, so the tap goes to the button above it in the
    // tree.
    Tap(Find("Get more coins!")->Object()->GetInParents<Button>()->Object());
    app->RunSeconds(1);
    Look("11-more-coins");
    ASSERT_TRUE(TapText("coins.more.watch"));
    EXPECT_TRUE(app->RunUntil([] { return Coins() == 25; }, 10));
    app->RunSeconds(2);

    ASSERT_TRUE(devtools::RunEntry("Rewards/Songs for videos"));
    for (int video = 1; video <= 3; ++video) {
        app->RunSeconds(1);
        Look("12-song-for-videos");
        EXPECT_FALSE(IsOpen(4));
        ASSERT_TRUE(TapText("coins.more.watch"));
        // The count runs 1, 2 and then 0, because the third video opens the song and the count
        // starts afresh.
        ASSERT_TRUE(app->RunUntil([&] { return results::RewardSongUINew::CurrentWatched() == video % 3; }, 10));
    }
    EXPECT_TRUE(IsOpen(4));
    EXPECT_TRUE(app->RunUntil([] { return !navigation::SV_Root::Instance()->HavePopup(); }, 10)) << "left alone";
}

TEST_F(Progress, CoinsPayForARevive) {
    KnowTheGame();
    ASSERT_NO_FATAL_FAILURE(ComeHome());
    // The revive takes 30 of these 100, which leaves the 70 checked below.
    Service<player::CurrencyService>()->ModifyCurrency(player::CurrencyType::Coin, 100, {});
    Tap(Card("Clair de lune")->Object()->FindChild("Hanging/Play"));
    ASSERT_TRUE(WaitForSong());
    TapStartTile();
    PlayFor(4);
    ASSERT_TRUE(Miss());
    ASSERT_TRUE(app->RunUntil([] { return bool(Scenes::FindFirst<gameplay::CoinReviveTile>()); }, 5));
    app->RunSeconds(1);
    Tap(Scenes::FindFirst<gameplay::CoinReviveTile>()->Object());
    app->RunSeconds(0.5);
    Look("13-revive");
    EXPECT_EQ(Coins(), 70);
    // The price is gone as soon as the tile is tapped, but the run resumes a little later.
    EXPECT_TRUE(app->RunUntil([&] { return !core->isEnded; }, 1)) << "once the coins have flown";
}

}  // namespace
}  // namespace app
