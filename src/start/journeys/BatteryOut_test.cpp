/*
 * Simulates a loss of power by copying the save folder at a chosen moment and starting the game
 * again from that copy. The copy is made inside a signal handler, so it holds what was on the disk
 * in the middle of a purchase, a gift or the booking of a result. Other tests kill the game at a
 * given screen or pretend that the disk is full. After the next start the tests compare coins with
 * songs, levels and quests, to see that nothing was paid twice, lost or half done.
 */
#include "app/SignalBus.h"
#include "app/signals/ProjectSignals.h"
#include "engine/data/Saves.h"
#include "engine/ui/Button.h"
#include "player/level/IPlayerLevelService.h"
#include "player/level/PlayerLevelRewardService.h"
#include "player/quests/DailyQuestService.h"
#include "player/wallet/CurrencyService.h"
#include "results/SongBooking.h"
#include "results/SongResultProcessor.h"
#include "songs/unlock/SongUtilities.h"
#include "start/roots/RootScopes.h"
#include "start/testing/Phone.h"
#include "ui/navigation/tutorials/steps/TutorialStepSystem.h"
#include "ui/songs/buttons/SongCardCoinButton.h"

namespace app {
namespace {

using player::CurrencyType;

// The battery is taken out in the middle of something, and the next start finds what was on the disk then.
class BatteryOut : public testing::Test, protected Phone {
protected:
    // Removes the copy if a test stopped before it was moved into place; otherwise the next test
    // would find it and take no copy of its own.
    ~BatteryOut() override { Files::Delete(then); }
    void ComeHome() {
        TurnOn();
        ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
        app->RunSeconds(1);
    }
    void ComeHomeAsOneWhoKnowsTheGame() {
        KnowTheGame();
        ASSERT_NO_FATAL_FAILURE(ComeHome());
    }
    // Looks the service up at each call, because a restart builds a new root scope with new
    // services.
    template <class T>
    static Ref<T> Service() {
        return Scenes::FindFirst<GameRootLifetimeScope>()->GetContainer()->Resolve<T>();
    }
    static int Coins() { return Service<player::CurrencyService>()->GetCurrencyBalance(CurrencyType::Coin); }

    // Coins are on their way whenever the wallet tells of a change.
    void AsTheWalletChanges(const std::function<void()>& action) {
        Service<SignalBus>()->Subscribe<player::CurrencyBalanceChangedSignal>(
            {app->Owner(), [this](const auto&) { RememberTheDisk(); }});
        // Lets earlier writes finish first, so the copy differs from a settled state just by what
        // the action itself has written so far.
        Saves::Wait();
        action();
        ASSERT_NO_FATAL_FAILURE(GoOnFromThere());
    }
    void RememberTheDisk() {
        // Keeps the first moment: a second signal finds the folder and leaves it alone. Moving the
        // copy away later makes room for another.
        if (!Files::Exists(then)) std::filesystem::copy(saves, then, std::filesystem::copy_options::recursive);
    }
    // The game is turned off before its folder is replaced, so it cannot write into the new one.
    // The old folder has to go first, since a rename does not replace a folder that has content.
    // If no signal came there is no copy, and the rename throws, which fails the test.
    void GoOnFromThere() {
        TurnOff();
        Files::Delete(saves);
        std::filesystem::rename(then, saves);
        ComeHome();
    }
    // Pulls the list up to eight times until a card with a coin price exists, and returns null if
    // none turns up, so callers must check.
    Ref<songcards::SongCardCoinButton> FindAPrice() {
        Ref<songcards::SongCardCoinButton> price;
        for (int pull = 0; pull < 8 && !price; ++pull) {
            Drag({270, 300}, {0, 450});
            price = Scenes::FindFirst<songcards::SongCardCoinButton>();
        }
        return price;
    }
    // Ends at the question whether to play on, before the player has gone to the result.
    void PlayPassOf(const std::string& title) {
        Tap(Card(title)->Object()->FindChild("Hanging/Play"));
        ASSERT_TRUE(WaitForSong());
        TapStartTile();
        ASSERT_TRUE(PlayPass());
        app->RunSeconds(2);
    }
    // Lies beside the save folder and not in it, so the recursive copy does not take in itself.
    const std::string then = saves + "-then";
};

TEST_F(BatteryOut, ASongIsBoughtOrNot) {
    ASSERT_NO_FATAL_FAILURE(ComeHomeAsOneWhoKnowsTheGame());
    // Gives exactly the price of one song, so that the balance afterwards can be just nothing or
    // the full price.
    Service<player::CurrencyService>()->ModifyCurrency(CurrencyType::Coin, SongPrice(), {});
    const auto price = FindAPrice();
    ASSERT_TRUE(price);
    const auto song = price->Object()->GetInParents<songcards::SongCardUGUI>()->ConfigSongModel();
    ASSERT_FALSE(songs::SongUtilities::IsSongUnlock(song));
    AsTheWalletChanges([&] { price->GetComponent<Button>()->Click(); });
    // Both outcomes are right as long as they match: the song and 0 coins, or no song and the
    // whole price. Coins gone without the song, or the song with the coins kept, fails.
    EXPECT_EQ(Coins(), songs::SongUtilities::IsSongUnlock(song) ? 0 : SongPrice());
}

TEST_F(BatteryOut, ALevelsGiftComesOnce) {
    ASSERT_NO_FATAL_FAILURE(ComeHomeAsOneWhoKnowsTheGame());
    Service<player::IPlayerLevelService>()->AddExp(200);
    const auto take = [] { Service<player::PlayerLevelRewardService>()->GrantAllCachedReward(); };
    AsTheWalletChanges(take);
    // Taken again after the restart. If the copy already held the gift, this must add nothing; if
    // not, it must pay now. Either way the sum is 50, not 0 or 100.
    take();
    EXPECT_EQ(Coins(), 50);
}

TEST_F(BatteryOut, AResultIsKeptTogetherWithItsPay) {
    ASSERT_NO_FATAL_FAILURE(ComeHomeAsOneWhoKnowsTheGame());
    ASSERT_NO_FATAL_FAILURE(PlayPassOf("Clair de lune"));
    // A bus of the test's own carries the signal, so the copy is taken at the moment the result
    // has been processed. The signal is declared before anything subscribes to it.
    SignalBus results;
    results.DeclareSignal<SongResultProcessedSignal>();
    results.Subscribe<SongResultProcessedSignal>({app->Owner(), [this](const auto&) { RememberTheDisk(); }});
    results::SongResultProcessor processor;
    Saves::Wait();
    results::SongBooking::Run(&processor, &results);
    ASSERT_NO_FATAL_FAILURE(GoOnFromThere());
    EXPECT_GT(Coins(), 0);
}

// At "play on?": the song counts like any other.
TEST_F(BatteryOut, AFinishedSongBringsAllAtTheNextStart) {
    ASSERT_NO_FATAL_FAILURE(ComeHomeAsOneWhoKnowsTheGame());
    const auto levels = Service<player::IPlayerLevelService>();
    levels->AddExp(149);
    ASSERT_NO_FATAL_FAILURE(PlayPassOf("Clair de lune"));
    // Killed at the question, before any result screen, so the next start has to book the song by
    // itself.
    Kill();
    ASSERT_NO_FATAL_FAILURE(ComeHome());
    EXPECT_GT(Coins(), 0);
    const auto& quests = player::DailyQuestService::Instance()->GetDailyQuest()->quest_data;
    EXPECT_TRUE(std::ranges::any_of(quests, [](const auto& quest) { return quest.value > 0; }));
    EXPECT_EQ(Service<player::IPlayerLevelService>()->GetPlayerLevel(), 1);
    EXPECT_TRUE(app->RunUntil(navigation::TutorialStepSystem::IsRunning, 15)) << "the hand leads to the level's gift";
}

// It buys the second one.
TEST_F(BatteryOut, TheFirstSongPaysInFullAtTheNextStart) {
    // Without KnowTheGame the start leads straight into a song, so waiting for the home has to
    // come after it.
    TurnOn();
    ASSERT_TRUE(WaitForSong());
    TapStartTile();
    ASSERT_TRUE(PlayPass());
    Kill();
    ASSERT_NO_FATAL_FAILURE(ComeHome());
    EXPECT_EQ(Coins(), SongPrice());
}

// ---- a full disk

TEST_F(BatteryOut, AFullDiskIsNotTakenForPoverty) {
    ASSERT_NO_FATAL_FAILURE(ComeHomeAsOneWhoKnowsTheGame());
    Service<player::CurrencyService>()->ModifyCurrency(CurrencyType::Coin, SongPrice(), {});
    const auto price = FindAPrice();
    ASSERT_TRUE(price);
    const auto song = price->Object()->GetInParents<songcards::SongCardUGUI>()->ConfigSongModel();
    LogLines log;
    // Set just before the click, so all that led up to it was still saved normally.
    Files::PretendFree(0);
    price->GetComponent<Button>()->Click();
    app->RunSeconds(0.5);
    // The purchase has to go through in memory even though it cannot be written, and the failed
    // write must not be reported as a lack of coins.
    EXPECT_FALSE(Find(Localization::Get("coins.not_enough")));
    EXPECT_TRUE(songs::SongUtilities::IsSongUnlock(song));
    // Ends the pretence. No game time runs before the kill, yet song and payment must both be
    // there at the next start.
    Files::PretendFree(-1);
    Kill();
    ASSERT_NO_FATAL_FAILURE(ComeHome());
    EXPECT_TRUE(songs::SongUtilities::IsSongUnlock(song));
    EXPECT_EQ(Coins(), 0);
}

TEST_F(BatteryOut, AFullDiskIsToldOnceOnTheResult) {
    ASSERT_NO_FATAL_FAILURE(ComeHomeAsOneWhoKnowsTheGame());
    ASSERT_NO_FATAL_FAILURE(PlayPassOf("Clair de lune"));
    LogLines log;
    Files::PretendFree(0);
    ASSERT_TRUE(TapText("endless.no"));
    ASSERT_TRUE(WaitFor("ResultUI"));
    const auto isTold = [this] { return bool(Find(Localization::Get("354"))); };
    EXPECT_TRUE(app->RunUntil(isTold, 20));
    app->RunSeconds(1);
    // The balance as the running game knows it, paid while nothing could be written; the restart
    // below has to find the same amount.
    const int coins = Coins();
    EXPECT_GT(coins, 0);
    Files::PretendFree(-1);
    Look("full-disk");
    ASSERT_TRUE(TapText("answer.ok"));
    app->RunSeconds(2);
    // After the message is confirmed it must not come back.
    EXPECT_FALSE(isTold());
    Kill();
    ASSERT_NO_FATAL_FAILURE(ComeHome());
    EXPECT_EQ(Coins(), coins);
}

}  // namespace
}  // namespace app
