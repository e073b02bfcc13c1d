// Whoever promises a song gives the last one, too, and something else once the player has them all.
#include "app/actions/ActionSystem.h"
#include "events/IDailySongChoiceService.h"
#include "events/daily/SongOfTheDayBanner.h"
#include "events/notes/NoteCollectionModel.h"
#include "events/notes/NoteCollectionService.h"
#include "events/weekly/WeeklyChallengeController.h"
#include "player/quests/QuestRules.h"
#include "player/wallet/CurrencyService.h"
#include "start/roots/RootScopes.h"
#include "start/roots/SceneRoots.h"
#include "start/testing/EventPlayer.h"

namespace app {
namespace {

constexpr int Last = 21;  // a song for coins
constexpr auto ItsName = "A Little Night Music";

// What the player still lacks: nothing, the song Last, Last with a record although it isn't his,
// or Last while it is the song of the day. See puts the number of the value into the names of its
// pictures, so a new order would rename them.
enum class Left { None, One, OneThatWasTried, OneOfToday };

class LastSongs : public testing::TestWithParam<Left>, public EventPlayer {
protected:
    void SetUp() override {
        ASSERT_TRUE(Install(3));
        // Gives each song that isn't open yet, but leaves out Last unless the player is to have
        // them all.
        for (const auto& song : events::ChallengeSongs::All())
            if (!IsOpen(song->id) && (HasAll() || song->id != Last))
                events::ChallengeSongs::Give(song, player::UNLOCK_METHOD::COIN);
        if (GetParam() == Left::OneThatWasTried)
            Profile().UpdateSongDataScore(Last, 0, 2, 900, false, events::ChallengeSongs::Find(Last)->lykID);
        // Saved here because most tests come home again before they look, and the songs given
        // above have to be there then.
        player::PlayerDataService::Instance()->ForceSave(true);
        const auto home = Scenes::FindFirst<HomeSceneLifetimeScope>()->GetContainer();
        if (GetParam() == Left::OneOfToday) home->Resolve<events::IDailySongChoiceService>()->SelectSong(Last);
    }
    void See(const std::string& name) { Look(Format("{0}-{1}", name, int(GetParam()))); }
    // Goes by way of the home tab so that the duels are opened anew even if they were on the
    // screen already; the last test asks twice. It leaves the app at the duels.
    bool SeesShardsInDuels() {
        for (const auto tab : {navigation::MergeSceneType::HOME, navigation::MergeSceneType::ONLINE}) {
            MessageBus::Announce({MessageBusType::SetSceneType, tab});
            app->RunSeconds(1);
        }
        return bool(Find(Localization::Get("duel.shards")));
    }
    static bool HasAll() { return GetParam() == Left::None; }
    static Ref<Container> Root() { return Scenes::FindFirst<GameRootLifetimeScope>()->GetContainer(); }
    static int Coins() {
        return Root()->Resolve<player::CurrencyService>()->GetCurrencyBalance(player::CurrencyType::Coin);
    }
    // The song, or its price.
    static void ExpectGift(int coinsBefore) {
        EXPECT_TRUE(songs::SongUtilities::IsOpenForGood(events::ChallengeSongs::Find(Last)));
        EXPECT_EQ(Coins() - coinsBefore, HasAll() ? SongPrice() : 0);
    }
};

TEST_P(LastSongs, AreGivenByTheNoteCollection) {
    int spent = 0, last = 0;
    // Adds up the milestones and keeps the last one. With steps of 10, 20 and 30, spent is 60 and
    // last is 30, so the saved count of 90 leaves just enough for the last milestone once more.
    for (const auto& step : Singleton::FeatureConfig()->NoteCollection.Config().MileStones)
        spent += last = step.NoteCount;
    player::WriteSaved(events::NoteCollectionData{.NoteCount = spent + last, .SpentCount = spent},
                       events::NoteCollectionModel::SERVICE_DATA);
    ASSERT_TRUE(ComeHome());
    const int coins = Coins();
    app::KeshGDKServiceLoader::GetService<events::NoteCollectionService>()->ProcessMileStone({});
    app->RunSeconds(1);
    See("notes");
    EXPECT_TRUE(Find(HasAll() ? Format("{0} coins", SongPrice()) : ItsName));
    ExpectGift(coins);
}

TEST_P(LastSongs, AreGivenByTheThirdLevel) {
    const int coins = Coins();
    ASSERT_TRUE(Choose("tab.journey", 3) && Choose("journey.claim", 2));
    See("journey");
    EXPECT_TRUE(Find(HasAll() ? Format("×{0}", SongPrice()) : ItsName));
    ExpectGift(coins);
}

TEST_P(LastSongs, AreGivenByTheWeeklyChallenge) {
    ASSERT_TRUE(Choose("tab.events"));
    const auto weekly = events::WeeklyChallengeController::Instance();
    // Index 29 is the thirtieth entry, so the player gets exactly its score.
    weekly->UpdateSongDataScore(weekly->CurrentInfo()->CurrentChallengeConfig.SongIDs[0], 0, 3,
                                weekly->CurrentInfo()->WeeklyChallengeLeaderBoardItems->at(29).Scores, false, "");
    now = now.AddDays(4);
    ASSERT_TRUE(ComeHome());
    // Read after the new start and just before the reward is fetched, so that nothing else that
    // brings coins is taken for the gift.
    const int coins = Coins();
    ASSERT_TRUE(Choose("tab.events", 2));
    See("weekly");
    EXPECT_EQ(Popup(), "WeeklyChallengeRewardPopup");
    ExpectGift(coins);
}

TEST_P(LastSongs, AreOfferedOnlyWhileThereAreAny) {
    ASSERT_TRUE(ComeHome());
    See("home");
    // The banner is there for One and OneThatWasTried only: with None there is no song to offer,
    // and with OneOfToday it has been chosen already.
    EXPECT_EQ(bool(Scenes::FindFirst<events::SongOfTheDayBanner>()), !HasAll() && GetParam() != Left::OneOfToday);
    EXPECT_EQ(SeesShardsInDuels(), !HasAll());
    See("duels");

    const int coins = Coins(), shards = Profile().SyncLocalData()->CurrentSongShard;
    // Twenty shards stay shards while a song is missing. For a player who has them all they become
    // the price of a song in coins, and the number of shards doesn't move.
    player::Reward(player::QuestReward{player::QuestRewardType::SONG_SHARD, 20}, "tour");
    EXPECT_EQ(Coins() - coins, HasAll() ? SongPrice() : 0);
    EXPECT_EQ(Profile().SyncLocalData()->CurrentSongShard - shards, HasAll() ? 0 : 20);

    // Plenty of rubies, so that a missing button can't be put down to an empty purse.
    Profile().ruby = 100;
    ActionSystem::ExecuteAction(R"({"type": "Navigate", "param": {"path": "DISCOVERY/ALBUM/2"}})");
    app->RunSeconds(2);
    See("album");
    const auto buy = Scenes::Find("Buy");
    EXPECT_FALSE(buy && buy->IsActiveInScene()) << "both of its songs are his";
    // Now each of the four players has all songs, and the shards must go from the duels without a
    // restart.
    events::ChallengeSongs::Give(events::ChallengeSongs::Find(Last), player::UNLOCK_METHOD::COIN);
    EXPECT_FALSE(SeesShardsInDuels());
}

INSTANTIATE_TEST_SUITE_P(All, LastSongs,
                         testing::Values(Left::None, Left::One, Left::OneThatWasTried, Left::OneOfToday));

}  // namespace
}  // namespace app
