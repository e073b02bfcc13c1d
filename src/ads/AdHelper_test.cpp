/*
 * Runs AdHelper against scripted videos and checks what an outcome puts on the message bus, pays
 * into the profile, logs for analytics and shows as a popup. A test sets the script, asks for a
 * video, lets game time run and compares the messages, written as number and payload: 2024 with a
 * kind is VideoAdsRewarded, 2026 is ShowRewardFail. Time matters throughout, since attempts,
 * time-outs and leaving a popup are noticed at set seconds. Steps within a test build on each
 * other, so boxes are closed and messages read before the next request.
 */
#include "ads/AdsAnalyticsHelper.h"
#include "ads/MyOfferWall.h"
#include "ads/ShopItemType.h"
#include "ads/testing/AdsTest.h"
#include "engine/sound/Sound.h"
#include "gameplay/core/Counter.h"
#include "songs/ConfigSongDataItem.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/songs/legacy/SongRowActions.h"

namespace ads {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

class Video : public AdsTest {
protected:
    // GoogleTest builds the fixture anew for each test, so this setup runs before each body.
    Video() { SetUpVideos(game); }
};

TEST_F(Video, EachKindGrantsItsReward) {
    // The three counted kinds make 100 hits. The 500 great ones would show at once in the coins if
    // they were added.
    gameplay::Counter::perfect = 70, gameplay::Counter::good = 20, gameplay::Counter::bad = 10;
    gameplay::Counter::great = 500;
    // Zero forces the fallback of 10 diamonds for a request without a placement.
    Remote().videoAdsRewardRuby = 0;
    using enum TypeReward;
    // Ruby stands here twice because its placement chooses the amount: 5 with one, 10 without. It
    // also has 2013 before 2024, the announcement that the daily count went down.
    const struct {
        TypeReward type;
        const char *placement, *messages;
        int diamonds, coins;
    } cases[] = {{Ruby, "shop_row", "2013 2024:Ruby", 5, 0},
                 {Ruby, "", "2013 2024:Ruby", 10, 0},
                 {RubyOnceTime, "", "2024:RubyOnceTime", 50, 0},
                 {DubbleCoin, "", "2024:DubbleCoin", 0, 53},
                 {DailyReward, "", "2024:DailyReward", 5, 500},
                 {ContinueGame, "", "2012 2024:ContinueGame", 0, 0},
                 {ExtraRevivePackage, "", "2162 2024:ExtraRevivePackage", 0, 0}};
    for (const auto& [type, placement, messages, diamonds, coins] : cases) {
        SCOPED_TRACE(messages);
        const int hadDiamonds = Profile()->GetRuby(), hadCoins = Profile()->GetCoin();
        AdHelper::ShowRewardedVideoAds(type, "test", placement);
        Watch(type, placement);  // a double tap
        EXPECT_EQ(Heard(), messages);
        EXPECT_EQ(Profile()->GetRuby() - hadDiamonds, diamonds);
        EXPECT_EQ(Profile()->GetCoin() - hadCoins, coins);
        // Nothing is left to save, because RewardFinishVideoAd forces a save after paying.
        EXPECT_FALSE(Profile()->IsCheckNeedSave());
    }
    // With an empty list neither entry may be read; the reward is announced all the same.
    Remote().DailyAdOfferReward.clear();
    Watch(DailyReward);
    EXPECT_EQ(Heard(), "2024:DailyReward");

    // The first pass finds song 12 not owned and hears its unlock message. BuySong at the end of
    // that pass makes the second hear VideoAdsRewarded alone.
    for (const char* messages : {"2007:12 2024:UnlockSong", "2024:UnlockSong"}) {
        AdHelper::UnlockSongsWithVideo(12, "test");
        game.RunSeconds(1.1);
        EXPECT_EQ(Heard(), messages);
        Profile()->BuySong("12");
    }
}

TEST_F(Video, EachWayToAskTellsWhatWasWatchedFor) {
    using H = AdHelper;
    // The order matters at the end: GMIronVideoAds names no kind and repeats the song pack asked
    // for just before it.
    const std::pair<const char*, void (*)()> requests[] = {
        {"2024:UnlockSpecialSong", [] { H::UnlockSpecialSongsWithVideo(3, "test", "list"); }},
        {"2034:4 2024:WatchRewardAdsToPlayEndless", [] { H::WatchRewardAdsToPlayEndless(4, "test", "result"); }},
        {"2043:Moon 2024:UnlockSelectionThemeV2", [] { H::WatchAdsSelectionThemeV2("Moon", "test", "theme"); }},
        {"2023:5 2024:AbTrialSong", [] { H::TrialSongWithVideo("5", "Album"); }},
        {"2042 2024:X2GiftBox", [] { H::WatchRWToX2GiftBox("test", "gift"); }},
        {"2157 2024:SongPackReward", [] { H::UnlockSongPackRewardVideo({}, "test", "songpack_reward"); }},
        {"2157 2024:SongPackReward", H::GMIronVideoAds}};
    for (const auto& [messages, ask] : requests) {
        ask();
        game.RunSeconds(1.1);
        EXPECT_EQ(Heard(), messages);
    }
    // TrialSongWithVideo chose this placement because the request came from "Album".
    EXPECT_THAT(Events("videoads_show"), Contains(HasSubstr("from = trial_albumtab")));
}

TEST_F(Video, OnlyOneThatWasWatchedOpensASong) {
    const auto song = MakeShared<songs::ConfigSongDataItem>();
    song->id = 12;
    // The failure comes first: songIdToUnlock still holds its initial 0 then, whereas after a
    // success it would hold 12 whatever the failure did.
    for (const bool fails : {true, false}) {
        Videos().script.showFailure = fails;
        AdHelper::UnlockSongsWithVideo(song, "test", "");
        game.RunSeconds(1.1);
        EXPECT_EQ(AdHelper::songIdToUnlock->first, fails ? 0 : 12);
        if (fails) ClosePopup();
    }
}

TEST_F(Video, WhatGoesWrongIsToldAndTheNextRequestWorks) {
    // One fault is that no video is there, the other that showing it fails. Both must end alike,
    // with a message and a box.
    for (auto* fault : {&Videos().script.none, &Videos().script.showFailure}) {
        *fault = true;
        Watch(TypeReward::ContinueGame);
        EXPECT_EQ(Heard(), "2026");
        EXPECT_EQ(Popup(), "MessageBoxPopup");
        ClosePopup();
        *fault = false;
        // Succeeds only if the failure has released isClicked; otherwise the request would be
        // ignored.
        Watch(TypeReward::ContinueGame);
        EXPECT_EQ(Heard(), "2012 2024:ContinueGame");
    }

    AdHelper::ShowRewardedVideoAds(TypeReward::ContinueGame, "test", "");
    game.RunSeconds(0.3);
    EXPECT_TRUE(Sound::IsPaused());
    game.Back();
    // Longer than the seven seconds of the time-out, so a wait still running behind the video
    // would add a message to the list.
    game.RunSeconds(8);
    // Compares the raw list. The strings expected from Heard() elsewhere in these tests do not
    // contain these two entries.
    EXPECT_THAT(heard, ElementsAre("2072:True", "2027")) << "closed early";
    EXPECT_FALSE(Sound::IsPaused());

    // The close arrives before the reward here. JUST_CLOSE must not use up the request, or a
    // watched video would go unpaid.
    Videos().script.rewardAfterClosing = true;
    Watch(TypeReward::ContinueGame);
    EXPECT_EQ(Heard(), "2012 2024:ContinueGame");
}

TEST_F(Video, TheSixthForDiamondsOfADayIsRefused) {
    DateTime now(2025, 6, 2, 12, 0, 0, 0, DateTime::Kind::Utc);
    // The clock reads the local variable now, so the test can move the day. The zero offset keeps
    // local and UTC days the same.
    WallClock::Use({.utcNow = [&] { return now; }, .offset = [](DateTime) { return Span(); }});
    const int before = Profile()->GetRuby();
    AdHelper::ShowRewardedVideoAds(TypeReward::Ruby, "test", "");
    game.RunSeconds(0.3);
    game.Back();  // does not count
    game.RunSeconds(0.3);
    // Five watched videos use up the day's allowance; the one closed early above has taken nothing
    // from it.
    for (int i = 0; i < 5; ++i) Watch(TypeReward::Ruby);
    Heard();
    Watch(TypeReward::Ruby);
    EXPECT_EQ(Heard(), "2026");
    EXPECT_EQ(Popup(), "MessageBoxPopup");
    // Five payments of 5 make 25, so the refused sixth paid nothing.
    EXPECT_EQ(Profile()->GetRuby() - before, 25);
    ClosePopup();

    now = now.AddDays(1);
    Watch(TypeReward::Ruby);
    // The new day starts again with 5, and the video just watched leaves 4.
    EXPECT_EQ(AdHelper::DiamondVideosLeft(), 4);
    // Without a limit the video still pays, but 2013 is missing, since there is no count to lower.
    Remote().limitWatchVideoReward = 0;
    Heard();
    Watch(TypeReward::Ruby);
    EXPECT_EQ(Heard(), "2024:Ruby");
    // The installed clock refers to the local variable now and must not outlive it.
    WallClock::Use({});
}

TEST_F(Video, ThePopupWaitsUntilOneComesThePlayerCancelsOrTheTimeIsUp) {
    Join("AB_WAITING_ADS_POPUP");
    const auto wait = [&] {
        Videos().script.none = true;
        Watch(TypeReward::ContinueGame);
        // Past the first second and its retry, so the popup is seen while the loop is already
        // running.
        game.RunSeconds(2);
        EXPECT_EQ(Popup(), "WaitingAdsPopup");
        EXPECT_EQ(Heard(), "");
    };
    wait();
    navigation::SV_Root::Instance()->OnKeyBack();
    game.RunSeconds(1);
    // The cancel is followed by ShowRewardFail without a 2072:False between them. The text ends
    // there because Popup() is empty: a player who cancels gets no box.
    EXPECT_EQ(Heard() + Popup(), "2073 2026");

    wait();
    // Together with the next 1.5 seconds this brackets the end of the wait: silence just before
    // it, the failure just after.
    game.RunSeconds(11.5);
    EXPECT_EQ(Heard(), "");
    game.RunSeconds(1.5);
    EXPECT_EQ(Heard() + Popup(), "2072:False 2026");

    wait();
    Videos().script.none = false;
    // Long enough for the next attempt, which comes within a second, and for the video to play to
    // its end.
    game.RunSeconds(2.5);
    EXPECT_EQ(Heard() + Popup(), "2012 2024:ContinueGame");

    Videos().script.showFailure = true;
    Watch(TypeReward::ContinueGame);
    EXPECT_EQ(Heard() + Popup(), "2072:False 2026");
    Videos().script.showFailure = false;
    Watch(TypeReward::ContinueGame);
    EXPECT_EQ(Heard() + Popup(), "2012 2024:ContinueGame") << "a failed show locks nothing";
}

TEST_F(Video, TheWaitForOneIsToldAlsoInAPopupAndEndsWithIt) {
    Join("AB_WAITING_ADS_POPUP");
    const auto overlays = [] { return navigation::SV_Root::Instance()->Layer(navigation::TypeView::OVERLAY); };
    const auto ask = [&] {
        // The popup layer is busy now, so the waiting popup has to go to the overlay layer.
        // Otherwise it would compete with the shop for the one place there.
        navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::ShopPopup, ShopItemType::Diamond);
        game.RunSeconds(1.5);
        Videos().script.none = true;
        Watch(TypeReward::Ruby);
        EXPECT_EQ(overlays()->svview_stack.size(), 1u);
    };
    ask();
    // Outlasts the whole wait. The overlay must then be gone and the shop below it still open.
    game.RunSeconds(15);
    EXPECT_TRUE(overlays()->svview_stack.empty());
    EXPECT_EQ(Popup(), "ShopPopup");
    ClosePopup();

    ask();
    // Closing the shop counts as leaving, which the loop notices at its next pass.
    ClosePopup();
    // Forgets the attempts made while the shop was open. Videos become available right after, so a
    // loop that went on would show one and leave a Show call.
    Videos().calls.clear();
    Videos().script.none = false;
    game.RunSeconds(5);
    EXPECT_THAT(Videos().calls, testing::Not(testing::Contains(testing::StartsWith("Show"))));
    EXPECT_TRUE(overlays()->svview_stack.empty());
}

TEST_F(Video, IsWaitedForAlsoWhenItsPopupClosesWithTheAnswer) {
    Join("AB_WAITING_ADS_POPUP");
    navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::ShopPopup, ShopItemType::Diamond);
    game.RunSeconds(1.5);
    Videos().script.none = true;
    AdHelper::ShowRewardedVideoAds(TypeReward::Life, "test", "life");
    // Closes before WaitForVideo reads the popup's name after 0.1 seconds. The name stays empty,
    // and the wait goes on as long as the scene is the same.
    navigation::SV_Root::Instance()->Close();
    game.RunSeconds(3);
    EXPECT_EQ(Heard(), "");
    Videos().script.none = false;
    game.RunSeconds(4);
    EXPECT_EQ(Heard(), "2024:Life");
}

TEST_F(Video, ARequestThatNobodyAnswersTimesOut) {
    // Without the front an attempt fails and no event follows, so the routine runs through its
    // retry to the end.
    Destroy((*AdsV2::Api)->Object());
    Watch(TypeReward::ContinueGame);
    game.RunSeconds(5.5);
    EXPECT_EQ(Heard(), "");
    game.RunSeconds(1);
    EXPECT_EQ(Heard(), "2025");
    EXPECT_EQ(Popup(), "MessageBoxPopup");

    ClosePopup();
    Watch(TypeReward::ContinueGame);
    // Stops the wait silently. The 8 seconds after it would otherwise contain both the message and
    // the box.
    AdHelper::ResetVideoRewardRetry();
    game.RunSeconds(8);
    EXPECT_EQ(Heard() + Popup(), "") << "unless somebody ends the wait";
}

TEST_F(Video, AHundredLeaveNothingBehindAndPassTheirMilestones) {
    Videos().script.length = 0.02;
    std::size_t afterFirst = 0;
    for (int i = 0; i < 100; ++i) {
        AdHelper::ShowRewardedVideoAds(TypeReward::Life, "test", "life");
        game.RunSeconds(0.15);
        // The first request may create objects that stay for good, so the count after it is the
        // measure for the other 99.
        if (i == 0) afterFirst = Scenes::FindAll<Component>().size();
    }
    EXPECT_EQ(Scenes::FindAll<Component>().size(), afterFirst);
    EXPECT_EQ(Events("videoads_finish").size(), 100u);
    // Pairs of neighbours: the number on the list of milestones is logged once, the one beside it
    // not at all.
    for (const auto& [name, count] : {std::pair{"videoads_show_16", 1u},
                                      {"videoads_show_17", 0u},
                                      {"Video_Ads_4", 0u},
                                      {"Video_Ads_5", 1u},
                                      {"videoads_click_12", 1u},
                                      {"videoads_click_13", 0u}})
        EXPECT_EQ(Events(name).size(), count) << name;
    // Index 1 is the second video shown, so its running count is 2.
    EXPECT_THAT(Events("videoads_show").at(1), HasSubstr("accumulated_count = 2,"));
}

TEST_F(Video, EventsTellWhereAndWhatFor) {
    navigation::SceneManager::Instance()->sceneLocation = navigation::SceneLocationForAnalytics::revive;
    Watch(TypeReward::ContinueGame, "reborn");
    Watch(TypeReward::ExtraRevivePackage, "package");
    AdsAnalyticsHelper::shopItem = AdsAnalyticsHelper::Cosmetic{.id = 102, .amount = 3};
    Watch(TypeReward::ShopItem_Tile, "shop");
    EXPECT_THAT(Events("videoads_show"),
                ElementsAre(HasSubstr("location = death_screen"), HasSubstr("location = package"),
                            HasSubstr("unlock_cost = 3, unlock_progress = 0, cosmetic_id = 102")));
    EXPECT_THAT(Events("videoads_finish").at(0),
                HasSubstr("reward = revive, ad_source = stand-in, from = reborn, adsid = IronSource"));
    // The same item reported progress 0 when its video was shown and has 1 after it was watched.
    EXPECT_THAT(Events("videoads_finish").at(2), HasSubstr("unlock_progress = 1"));

    Videos().script.none = true;
    Watch(TypeReward::Life);
    // With no video found there is no network to name, so the field must be absent.
    EXPECT_THAT(Events("videoads_show_notready"), ElementsAre(Not(HasSubstr("adsid"))));
}

TEST_F(Video, APoorPlayerIsOfferedDiamondsEveryThirdTime) {
    const auto offer = MyOfferWall::Instance();
    Remote().useOfferWall = false;
    // Brings the balance to exactly 40, whatever the profile started with.
    Profile()->AddRuby(40 - Profile()->GetRuby());
    std::vector<int> diamonds;
    for (int check = 1; check <= 8; ++check) {
        offer->CheckShowOfferWall();
        game.RunSeconds(1.1);
        diamonds.push_back(Profile()->GetRuby());
    }
    // The second and fifth checks each bring a video worth 5. The eighth would be next in that
    // rhythm, but at 50 diamonds nothing is offered.
    EXPECT_THAT(diamonds, ElementsAre(40, 45, 45, 45, 50, 50, 50, 50));

    const auto song = MakeShared<songs::ConfigSongDataItem>();
    song->id = 601;
    song->priceRuby = 1;
    song->SetTypes_S(songs::SongTypes::RUBY);
    songcards::BuySongOfRow(song, "SongList", true);
    game.RunSeconds(1.1);
    // Eight checks in the loop and one by the purchase.
    EXPECT_EQ(Settings::GetInt("COUNT_BUY_PREMIUMSONGS"), 9) << "a purchase is a check";
    // The purchase may have changed the balance, so it is set to 50 for the sums that follow.
    Profile()->AddRuby(50 - Profile()->GetRuby());

    // Zero, text that is no number, and a negative amount must add nothing; "25" is accepted
    // although it is text.
    for (const Value& credits : {Value("0"), Value("many"), Value(-3), Value("25")})
        offer->OfferwallAdCreditedEvent({{"credits", credits}, {"totalCredits", 100}});
    EXPECT_FALSE(Profile()->IsCheckNeedSave());
    offer->OfferwallAdCreditedEvent({{"credits", 7}});
    Remote().useOfferWall = true;
    offer->ShowOfferwallButtonClicked("test");
    game.RunSeconds(1.1);
    // 50 and the accepted 25. The 7 credits that came without a total are not in it.
    EXPECT_EQ(Profile()->GetRuby(), 75);
    EXPECT_EQ(Popup(), "MessageBoxPopup");
    ClosePopup();

    offer->RunRoutine(offer->TimeOutOfferWall());
    game.RunSeconds(6.5);
    EXPECT_EQ(Popup(), "MessageBoxPopup");
    ClosePopup();
    for (const auto answer : {&MyOfferWall::OfferwallOpenedEvent, &MyOfferWall::OfferwallClosedEvent}) {
        // Raised anew for each answer, so that each has a shield to take down.
        navigation::SceneManager::Instance()->SetLoadingVisible(true);
        ((*offer).*answer)();
        EXPECT_FALSE(navigation::SceneManager::Instance()->GetIsLoadingShield());
    }
    offer->OfferwallAvailableEvent(false);
    offer->ShowOfferwallButtonClickedOnceTime("test");
    game.RunSeconds(1.1);
    // 75 and the 50 of RubyOnceTime: with the offerwall unavailable, the button leads to a video
    // instead.
    EXPECT_EQ(Profile()->GetRuby(), 125);

    for (int launch = 0; launch < 2; ++launch) {
        AdHelper::ShowOfferWall("test");
        // The launches come at seconds 0 and 5, and the loop ends at 10. The first timer has run
        // out at 8 without a box, and the second is due at 13.
        game.RunSeconds(5);
    }
    EXPECT_EQ(Popup(), "") << "only the newer launch times out";
    game.RunSeconds(3.5);
    EXPECT_EQ(Popup(), "MessageBoxPopup");
}

}  // namespace
}  // namespace ads
