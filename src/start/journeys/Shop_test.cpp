// The shop and its videos, in the whole game and by fingers.
#include "ads/platform/StandInVideoCard.h"
#include "ads/shop/DiscountSongsService.h"
#include "ads/shop/ShopPopup.h"
#include "ads/testing/VideosForTests.h"
#include "app/LogV2.h"
#include "app/registry/Singleton.h"
#include "config/ConfigManager.h"
#include "config/flags/FeatureConfig.h"
#include "config/remote/CorGlobalConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "devtools/DeveloperEntry.h"
#include "engine/base/Format.h"
#include "engine/sound/Sound.h"
#include "engine/ui/ScrollView.h"
#include "start/testing/Phone.h"
#include "ui/home/bars/TopBarController.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace app {
namespace {

// Plays the shop on a started phone with real taps. Open stores the popup in shop, and Part and
// Offer look up their objects below it, so a test has to call Open before either.
class Shop : public testing::Test, protected Phone {
protected:
    void SetUp() override {
        KnowTheGame();
        TurnOn();
        ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
        app->RunSeconds(1);
        // Half a second lets a video end within the default wait of TapAndWait, while a wait of
        // 0.2 leaves it still running.
        ads::Videos().script.length = 0.5;
    }
    // The clock is shared by the whole process, so it is put back here even when a test stops
    // early.
    void TearDown() override { WallClock::Use({}); }
    static void UseWallet(bool isOn) { Singleton::FeatureConfig()->CurrencyConfig.Set(isOn); }
    // The data picks the page: Diamond leads to the currencies, an empty value to the page that
    // was open last.
    void Open(Value data = ads::ShopItemType::Diamond) {
        navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::ShopPopup, std::move(data));
        app->RunSeconds(1);
        shop = navigation::SV_Root::Instance()->top.As<ads::ShopPopup>();
    }
    void Close() {
        app->Back();
        app->RunSeconds(0.8);
    }
    Ref<SceneObject> Part(const std::string& path) const { return shop->Object()->FindChild("Box/" + path); }
    Ref<SceneObject> Offer(const std::string& path) const { return Part("Pages/Currencies/Rows/" + path); }
    void TapAndWait(const Ref<SceneObject>& object, double seconds = 1.5) {
        Tap(object);
        app->RunSeconds(seconds);
    }
    static Ref<player::PlayerDataService> Profile() { return player::PlayerDataService::Instance(); }
    // Adds the difference, which may be negative, so the sum is exact whatever the profile held
    // before.
    static void SetDiamonds(int amount) { Profile()->AddRuby(amount - Profile()->GetRuby()); }

    Ref<ads::ShopPopup> shop;
};

TEST_F(Shop, AGamePlayedWithoutCurrenciesShowsNone) {
    const auto wallet = [] { return Scenes::FindFirst<home::TopBarController>()->Object()->FindChild("Meta/Wallet"); };
    EXPECT_TRUE(wallet()->IsActiveInScene());
    TurnOff();
    TurnOn();
    dynamic_cast<RemoteConfigurationStandIn&>(RemoteConfiguration::Current())
        .values.Set("defaultConfig", R"({"removeAllCurrency": true})");
    ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
    app->RunSeconds(1);
    EXPECT_FALSE(wallet()->IsActiveInScene());
}

TEST_F(Shop, FiveVideosADayBringDiamondsAndWithTheWalletThereIsNoExchange) {
    UseWallet(true);
    SetDiamonds(0);
    Open();
    Look("free");
    EXPECT_FALSE(Offer("Option1")->IsActiveInScene() || Part("Wallet/Coins")->IsActiveInScene());
    TapAndWait(Offer("FreeDiamonds/Card/Watch"), 0.2);
    Look("video");
    Close();
    EXPECT_TRUE(shop->Object()->IsActiveInScene()) << "the back key was the video's";
    TapAndWait(Offer("FreeDiamonds/Card/Watch"), 0.2);
    // Coming back from the background must not restart the sound while the video has it paused.
    // Only closing the video does that.
    App::PauseApp(true);
    App::PauseApp(false);
    EXPECT_TRUE(Sound::IsPaused()) << "the video still covers the game";
    TapAndWait(Scenes::FindFirst<ads::StandInVideoCard>()->Object()->FindChild("Close"), 0.2);
    EXPECT_FALSE(Sound::IsPaused());
    // Six taps go one past the daily limit of five. Whatever the two videos before have brought,
    // the sum ends at 5 x 5 = 25 and the last tap is refused.
    for (int video = 1; video <= 6; ++video) TapAndWait(Offer("FreeDiamonds/Card/Watch"));
    Look("refused");
    EXPECT_EQ(Profile()->GetRuby(), 25);
    EXPECT_TRUE(Find("Watch (0/5)") && Find(Localization::Get("529")));
    EXPECT_EQ(Part("Wallet/Diamonds/Number")->GetComponent<Label>()->Text(), "25");

    // The first function gives UTC and the second the offset. Local time goes in with an offset of
    // zero, so the game's date is exactly one day on, and the captured value keeps the clock
    // still.
    WallClock::Use({[now = DateTime::Now().AddDays(1)] { return now; }, [](DateTime) { return Span(); }});
    app->RunSeconds(1.5);
    EXPECT_TRUE(Find("Watch (5/5)")) << "the shop stands open over midnight";
    WallClock::Use({});
}

TEST_F(Shop, WithoutTheWalletDiamondsBecomeCoins) {
    UseWallet(false);
    // Enough for one exchange of 100 but not two. Option2 takes 199 to 99 for 1100 coins, Option1
    // takes 99 to 89 for 100 more, and Option3 is then too dear.
    SetDiamonds(199);
    const int coins = Profile()->GetCoin();
    Open();
    Look("more-below");
    const auto row = Offer("Option2");
    // The row lies below the visible part, so it has to be dragged into view before a finger can
    // reach it.
    const auto scrollDown = [&] { Drag(PlaceOf(Part("Pages")) - Vector2{0, 100}, {0, 320}); };
    scrollDown();
    TapAndWait(row);
    Look("exchanged");
    EXPECT_EQ(Profile()->GetRuby(), 99);
    EXPECT_EQ(Profile()->GetCoin(), coins + 1100);
    EXPECT_EQ(Part("Wallet/Coins/Number")->GetComponent<Label>()->Text(), Format("{0:N0}", coins + 1100));

    TapAndWait(Offer("Option1"));
    TapAndWait(Offer("Option3"), 1);
    Look("too-poor");
    EXPECT_EQ(Profile()->GetRuby(), 89);
    EXPECT_EQ(Profile()->GetCoin(), coins + 1200);
    EXPECT_TRUE(Find(Localization::Get("609")));
    // The list was dragged before, yet after the refusal it must rest at position 1 again.
    EXPECT_NEAR(Part("Pages/Currencies")->GetComponent<ScrollView>()->VerticalPosition(), 1, 0.01);
    // The message has to go away by itself, without a tap.
    app->RunSeconds(5.2);
    EXPECT_FALSE(Find(Localization::Get("609")));
}

TEST_F(Shop, WithVideosSwitchedOffDiamondsAreCollectedOnceADay) {
    auto now = DateTime::UtcNow();
    // Captured by reference, so each AddHours below moves the game's clock at once.
    WallClock::Use({.utcNow = [&] { return now; }, .offset = [](DateTime) { return Span(); }});
    config::ConfigManager::Instance()->configsFrb->globalConfig->enableRewardVideo = false;
    SetDiamonds(0);
    // The steps add up to 0, 23 and 24 hours after the first collection. At 23 nothing new is
    // given, though the date has usually changed by then, so a full day has to pass.
    for (const auto& [hours, diamonds] : {std::pair{0, 5}, {23, 5}, {1, 10}}) {
        now = now.AddHours(hours);
        Open();
        // The second tap must add nothing to the five of the first.
        for (int tap = 0; tap < 2; ++tap) TapAndWait(Offer("FreeDiamonds/Card/Collect"), 0.2);
        EXPECT_EQ(Profile()->GetRuby(), diamonds);
        // Nothing is left unsaved, so closing the game right after collecting loses neither the
        // diamonds nor the time of the collection.
        EXPECT_FALSE(Profile()->IsCheckNeedSave());
        EXPECT_TRUE(Find(Localization::Get("shop.collected")));
        Close();
    }
    WallClock::Use({});
}

TEST_F(Shop, TheLastPageAskedForEndsUpShownAndInPlace) {
    int impressions = 0;
    LogV2::OnLogCallback.Add(app->Owner(), [&](LogKind, const std::string&, const std::string& line) {
        // The condition adds 0 or 1, so only the analytics lines that show the free diamonds are
        // counted.
        impressions += line.starts_with("shop_item_show") && line.find("free_diamonds") != line.npos;
    });
    LogV2::Init(LogV2::Tags{LogV2Type::EVENT_ANALYTICS}, true);
    Open();
    // The page must be the only active one and also stand in the middle, since a broken slide can
    // leave it active but off to the side.
    const auto expectOnly = [&](const std::string& page, const std::string& card) {
        for (const std::string each : {"Currencies", "Items"})
            EXPECT_EQ(Part("Pages/" + each)->IsActiveInScene(), each == page) << each;
        EXPECT_NEAR(PlaceOf(Part("Pages/" + page + "/Rows/" + card + "/Card")).x, PlaceOf(Part("Pages")).x, 1);
    };
    // 0.03 seconds is still within the slide, so the second tap turns it round. The last choice
    // wins, and coming back this way counts as no new showing.
    TapAndWait(Part("Segments/Items"), 0.03);
    TapAndWait(Part("Segments/Currencies"));
    expectOnly("Currencies", "FreeDiamonds");
    EXPECT_EQ(impressions, 1);
    TapAndWait(Part("Segments/Items"));
    Look("items");
    expectOnly("Items", "Albums");
    Close();
    Open({});
    expectOnly("Items", "Albums");
    Close();
    // Overrides the remembered page: the last one was Items, but lacking diamonds leads to the
    // currencies and says why.
    ads::ShopPopup::OpenForLackOf(ads::ShopItemType::Diamond);
    app->RunSeconds(1);
    expectOnly("Currencies", "FreeDiamonds");
    EXPECT_TRUE(Find(Localization::Get("609")));
    EXPECT_EQ(impressions, 2);

    TapAndWait(Part("Segments/Items"), 0);
    // The next opening must not inherit a page stopped halfway.
    Close();  // in the middle of the slide
    Open({});
    expectOnly("Items", "Albums");
}

TEST_F(Shop, WhoPlaysFreeSongsIsOfferedSeveralMoreForAVideo) {
    Singleton::FeatureConfig()->SongPackReward.Set(true);
    Tap(Card("Clair de lune")->Object()->FindChild("Hanging/Play"));
    ASSERT_TRUE(WaitForSong());
    TapStartTile();
    ASSERT_TRUE(Miss());
    app->RunSeconds(3);
    ASSERT_TRUE(TapText("revive.end") && WaitFor("ResultUI"));
    app->RunSeconds(4);
    ASSERT_TRUE(TapPart("ResultUI", "Canvas/Parts/Ways/Home") && WaitFor("MergeSceneUI_3"));
    app->RunSeconds(2);
    // Read before claiming, so that the songs promised can be compared with those the profile has
    // afterwards.
    const auto songs = Profile()->GetListSongPackReward(false);
    EXPECT_EQ(songs.size(), 2u);
    EXPECT_TRUE(Find(Localization::Get("reward.song_pack")));
    ASSERT_TRUE(TapText("reward.claim"));
    app->RunSeconds(2);
    for (const auto& song : songs) EXPECT_TRUE(Profile()->GetSongData(song)) << song->songName;
}

TEST_F(Shop, ABoughtSongIsPlayedFromItsPopup) {
    // Half the price, rounded up: 25 gives 13 and 99 gives 50, while 1 stays 1 and never becomes
    // free.
    for (const auto& [price, discounted] : {std::pair{0, 0}, {1, 1}, {25, 13}, {99, 50}})
        EXPECT_EQ(ads::DiscountSongsService::SafeSong(price), discounted);
    Settings::SetInt("TUTORIAL_BUY_PREMIUM_SONG", 1);
    EXPECT_FALSE(ads::DiscountSongsService::Instance()->SongDiscount());
    ASSERT_TRUE(devtools::RunEntry("Shop/Song purchased"));
    app->RunSeconds(1);
    // Closed once without an answer, to show that the popup goes away and can be opened again.
    Close();
    EXPECT_FALSE(IsAt("SongPurchasedPopup"));
    ASSERT_TRUE(devtools::RunEntry("Shop/Song purchased"));
    app->RunSeconds(1);
    Look("purchased");
    // The default of -1 tells a setting that was written as 0 from one that is missing.
    EXPECT_EQ(Settings::GetInt("TUTORIAL_BUY_PREMIUM_SONG", -1), 0);
    ASSERT_TRUE(TapPart("SongPurchasedPopup", "Canvas/Box/Answers/Play"));
    EXPECT_TRUE(WaitFor("GamePlay") && WaitForSong());
}

}  // namespace
}  // namespace app
