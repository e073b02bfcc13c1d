// What the menu of duels shows of a season: its introduction, its rules, its end and its avatars.
#include "battle/menus/ModeMenuController.h"
#include "battle/seasons/AvatarNotification.h"
#include "battle/seasons/BattleRankingPromotePopup.h"
#include "battle/seasons/BattleRankingRewardPopup.h"
#include "battle/seasons/BattleRankingSeasonAvatarPopup.h"
#include "battle/seasons/BattleRankingSeasonEndedPopup.h"
#include "battle/seasons/BattleRankingSeasonRulePopup.h"
#include "battle/seasons/BattleRankingTutorial.h"
#include "battle/seasons/FrameBox.h"
#include "config/AbtestController.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "rankings/seasons/APIRankingController.h"
#include "start/testing/RankedPlayer.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace app {
namespace {

using battle::BattleRankingPromotePopup;
using battle::ModeMenuController;
using navigation::PopupID;
using navigation::SV_Root;
using rankings::APIRankingController;

class SeasonPopups : public testing::Test, public RankedPlayer {
protected:
    // A fatal failure in SetUp makes GoogleTest skip the body, so the tests can rely on a finished
    // installation.
    void SetUp() override { ASSERT_TRUE(Install()); }

    // The settings have to be written before the door is tapped, as they decide what the menu
    // shows. Step 0 brings the introduction, closing it stores 1, and the default of 2 opens the
    // menu without it.
    void OpenDuels(int tutorialStep = 2) {
        Settings::SetInt(ModeMenuController::GUIDELINE_SHOWN, 1);
        Settings::SetInt(ModeMenuController::TUTORIAL_STEP, tutorialStep);
        ASSERT_TRUE(TapText("door.duels"));
        app->RunSeconds(2);
    }
    // The view is read from the top of the stack after a second, so this works for a popup that
    // nothing else covers by then. The data is moved into the call.
    template <class View>
    Ref<View> Open(PopupID id, Value data = {}) {
        SV_Root::Instance()->LoadPopup(id, std::move(data));
        app->RunSeconds(1);
        return SV_Root::Instance()->top.As<View>();
    }
    // The result tells whether the text was there to tap, not what came of it. Time runs on in
    // both cases, so that a closing popup is gone before the caller looks.
    bool Answer(const std::string& key) {
        const bool isThere = TapText(key);
        app->RunSeconds(1.2);
        return isThere;
    }
    static std::string Popup() { return SV_Root::Instance()->CurrentPopup(); }
    // Returns the live model, so a change made through it acts on the running game. The name has
    // to be in the list, because the iterator found is dereferenced without a check, and the
    // controller must already exist.
    static auto& Option(const std::string& name) {
        auto& tests = config::AbtestController::Instance()->listAllAbtestModel;
        return **std::ranges::find(tests, name, [](const auto& test) { return test->abName; });
    }
};

TEST_F(SeasonPopups, TheIntroductionCoversItsButtonsOnAnyScreenAndOutlastsTheRules) {
    // A tall phone and a wide tablet with the new menu, then a phone with the old one. The size is
    // set before ComeHome, so that the scenes are laid out for it.
    for (const auto& [wide, high, isOld] : {std::tuple(540, 1170, false), {900, 1200, false}, {540, 960, true}}) {
        width = wide, height = high;
        ASSERT_TRUE(ComeHome());
        // This has to come between the start, which brings the list of options, and the opening of
        // the menu. With -1 the introduction points at rankBtnRect instead of newRankBtn and has
        // no second object.
        if (isOld) Option("AB_BATTLE_RANKING_NEWUI").focusOp = -1;
        ASSERT_NO_FATAL_FAILURE(OpenDuels(0));
        Look(Format("season-intro-{0}", high));
        const auto tutorial = SV_Root::Instance()->top.As<battle::BattleRankingTutorial>();
        const auto menu = Scenes::FindFirst<ModeMenuController>();
        ASSERT_TRUE(tutorial && tutorial->newObj1);
        // The introduction and the menu may be drawn by different cameras, so their world
        // positions are not comparable. Each corner goes through the camera of its own canvas, and
        // the distance is measured on the screen.
        const auto corner = [](const Ref<RectTransform>& rect, int which) {
            return Canvas::Of(rect->Object())->SeenBy()->WorldToScreen(WithZ(rect->Corners()[which], 0)).XY();
        };
        // Two corners check the size of the cover as well as its place. The old and new menus
        // differ in which button is covered.
        for (const int which : {0, 2}) {
            const auto button = isOld ? menu->rankBtnRect : menu->newRankBtn;
            EXPECT_LT((corner(tutorial->newObj1, which) - corner(button, which)).Length(), 1);
        }
        EXPECT_EQ(bool(tutorial->newObj2), !isOld);
        EXPECT_FLOAT_EQ(SV_Root::Instance()->svCamera->orthographicSize, 9.6f);
        // OpenDuels has let two seconds pass, so this call comes too early and has to leave the
        // introduction open.
        tutorial->ClosePopup();
        EXPECT_EQ(Popup(), "BattleRankingTutorial") << "not within three seconds";

        Tap(tutorial->content->FindChild("Rules"));
        app->RunSeconds(0.8);
        Look(Format("season-rules-{0}", high));
        ASSERT_TRUE(Find(Localization::Get("season.rules")));
        // Back takes away the rules alone; the introduction beneath them must be visible again.
        app->Back();
        app->RunSeconds(0.5);
        EXPECT_TRUE(tutorial->gotObj->IsActiveInScene() && !Find(Localization::Get("season.rules")));
        // By now 2 + 0.8 + 0.5 = 3.3 seconds have been run, which is past the three, so this tap
        // does close the introduction and the step is stored.
        Tap(tutorial->newObj1->Object());
        app->RunSeconds(1);
        EXPECT_TRUE(IsAt("Lobby") && Popup().empty());
        EXPECT_EQ(Settings::GetInt(ModeMenuController::TUTORIAL_STEP), 1);
    }
}

TEST_F(SeasonPopups, TheRulesTellEachBandFromTheTenthRankOn) {
    const auto text = [](std::vector<rankings::SeasonReward> bands) {
        // The frame line is the same in all bands, so it is shortened to a star to keep the
        // expected texts readable.
        return Replace(battle::BattleRankingSeasonRulePopup::RulesText(bands, 20), "-A frame for 2 weeks\n", "*");
    };
    // The band that ends at 5 gets no heading, and the first one shown starts at 1 and not at 6.
    // The next starts one above the limit before it, 10 + 1 = 11. The last is named after the
    // limit before it, so its own 100 does not appear.
    EXPECT_EQ(text({{.rank = 5},
                    {.rank = 10, .avatar = {"EpicKoi", "RareMoth"}, .diamond = 3, .coin = 40},
                    {.rank = 50, .avatar = {"RareA", "EpicB", "RareC"}},
                    {.rank = 100}}),
              "RANK 1-10\n*-Epic avatar ×2\n-3 diamonds\n-40 coins\n\n"
              "RANK 11-50\n*-Rare avatar ×2\n-Epic avatar ×1\n-Rare avatar ×2\n\n"
              "BELOW RANK 50\n*\n");
    // Limits that do not rise: three bands give two headings, and the second starts at 1 again
    // instead of at 21.
    EXPECT_EQ(text({{.rank = 20}, {.rank = 10}, {.rank = 10}}), "RANK 1-20\n*\nRANK 1-10\n*\n");

    auto& bands = APIRankingController::Instance()->seasonRewards;
    // The reference makes this replace the controller's own table, from which the popup picks its
    // gift.
    bands = {{.rank = 10}, {.rank = 50}, {.rank = 100}, {.rank = 500}};
    // A limit belongs to its band, so 50 still gets gift 1 while 80 gets gift 2. A rank beyond the
    // last limit, such as 900, gets the last gift.
    for (const auto& [rank, gift] : {std::pair(7, 0), {30, 1}, {50, 1}, {80, 2}, {300, 3}, {900, 3}}) {
        rankings::ResultDataUserSeason reply;
        reply.final_rank = rank;
        const auto ended = Open<battle::BattleRankingSeasonEndedPopup>(PopupID::BattleRankingSeasonEndedPopup, reply);
        EXPECT_EQ(ended->giftImg->sprite, ended->listGift[gift]) << rank;
        ended->OnClose();
    }
}

TEST_F(SeasonPopups, ASeasonsGiftComesOnceAtTheNextVisit) {
    ASSERT_NO_FATAL_FAILURE(OpenDuels());
    APIRankingController::Instance()->PostScore(9000, 0);
    app->RunSeconds(0.5);
    // Noted after the score and before the date moves, so that the difference at the end is the
    // gift alone.
    const int diamonds = Profile().ruby;
    now = now.AddDays(14);
    ASSERT_TRUE(ComeHome());
    // The gift is not offered at home; it waits until the menu of duels is opened.
    EXPECT_EQ(Popup(), "");
    ASSERT_NO_FATAL_FAILURE(OpenDuels());
    Look("season-ended");
    ASSERT_TRUE(Find("Season 79 is over") && Answer("season.open"));
    Look("season-reward");
    const auto reward = SV_Root::Instance()->top.As<battle::BattleRankingRewardPopup>();
    ASSERT_TRUE(reward);
    EXPECT_TRUE(Find("×60") && Find("RANK 1") && Find("LEGENDARY"));
    EXPECT_EQ(reward->stateReward->state(), 1);
    ASSERT_TRUE(Answer("reward.claim"));

    // A fresh start and a second visit bring no popup, and the sum has grown by 60 once, not
    // twice.
    ASSERT_TRUE(ComeHome());
    ASSERT_NO_FATAL_FAILURE(OpenDuels());
    EXPECT_EQ(Popup(), "");
    EXPECT_EQ(Profile().ruby, diamonds + 60);
    EXPECT_EQ(APIRankingController::Instance()->Frame(), "FrameGold");
}

TEST_F(SeasonPopups, AMissingPictureKeepsNoRewardFromClosing) {
    rankings::ResultDataUserSeason reply;
    reply.final_rank = 37;
    // FrameBronze stands in both rounds, so the state of the reward follows the second name: 0 for
    // the medal without a picture and 1 for the one that has it. Claiming must close the popup
    // either way.
    for (const std::string medal : {"NoSuchMedal", "FrameGold"}) {
        reply.data = {.rank_frame = "FrameBronze," + medal, .avatar = {"", "RareMoth"}, .coin = 500};
        const auto reward = Open<battle::BattleRankingRewardPopup>(PopupID::BattleRankingRewardPopup, reply);
        EXPECT_EQ(reward->listItem.size(), 3u);
        EXPECT_TRUE(Find("×500") && Find("RANK 37") && Find("37"));
        const auto square = reward->listItem[1]->fitPosPreserveAspect;
        // The routine is started by hand after the target has its new size, and 0.3 seconds let it
        // finish. The picture takes the shorter side, so 300 by 200 gives a square of 200.
        square->targetRect->SetSize({300, 200});
        square->RunRoutine(square->DelayToFit());
        app->RunSeconds(0.3);
        EXPECT_EQ(square->myRect->Size(), Vector2(200, 200));
        EXPECT_EQ(reward->stateReward->state(), medal == "FrameGold");
        EXPECT_TRUE(Answer("reward.claim") && Popup().empty());
    }
}

TEST_F(SeasonPopups, AChosenAvatarIsKeptAndTheSocialPictureStandsFirst) {
    // Reads the list anew at each call, because the test replaces it between the popups.
    const auto owned = [] { return APIRankingController::Instance()->RankingData()->allAvatar; };
    APIRankingController::Instance()->RankingData()->allAvatar = {"CommonFirefly", "RareMoth", "EpicKoi",
                                                                  "LegendaryCrane"};
    const auto dot = SceneObject::Make("Dot", app->Owner());
    const auto holder = SceneObject::Make("Button", app->Owner());
    // The holder sleeps while the badge is added, so that the badge has its dot before the
    // activation that makes it look for new avatars.
    holder->SetActive(false);
    const auto badge = holder->AddComponent<battle::AvatarNotification>();
    badge->notification = dot;
    holder->SetActive(true);
    EXPECT_TRUE(dot->IsActive());

    // The first showing changes nothing and the second taps an item. The factor 2 below picks the
    // expected picture: item 0, the social one, and then item 2, which is RareMoth.
    for (int showing = 0; showing < 2; ++showing) {
        const auto popup =
            Open<battle::BattleRankingSeasonAvatarPopup>(PopupID::BattleRankingSeasonAvatarPopup, owned());
        const auto items = popup->listBattleRankingSeasonAvatarItem;
        // Four owned avatars and the social picture in front of them make five.
        ASSERT_EQ(items.size(), 5u);
        EXPECT_TRUE(items[0]->id == Profile().facebook_id + "Facebook" && items[0]->selected->IsActive());
        EXPECT_EQ(APIRankingController::Instance()->Avatar(), "");
        // Having been shown once is enough for an avatar to lose its mark, even if it was not
        // chosen.
        EXPECT_EQ(items[2]->avatarNotification->notification->IsActive(), showing == 0);
        if (showing == 1) Tap(items[2]->Object());
        app->RunSeconds(0.5);
        Look(Format("season-avatars-{0}", showing));
        EXPECT_EQ(popup->avatar->sprite, items[showing * 2]->avatar->sprite);
        popup->BtnClose_Click();
        app->RunSeconds(0.6);
    }
    badge->Refresh();
    EXPECT_FALSE(dot->IsActive());
    APIRankingController::Instance()->RankingData()->allAvatar = {"RareMoth"};
    const auto popup = Open<battle::BattleRankingSeasonAvatarPopup>(PopupID::BattleRankingSeasonAvatarPopup, owned());
    // Counting the active items gives what the player sees: the social picture and the one avatar
    // left. A longer list from before must not shine through.
    EXPECT_EQ(std::ranges::count_if(popup->listBattleRankingSeasonAvatarItem,
                                    [](const auto& item) { return item->Object()->IsActive(); }),
              2);
    popup->BtnClose_Click();
    app->RunSeconds(0.6);
    // The app is started anew, so the choice can only come from what was stored.
    Kill();
    ASSERT_TRUE(ComeHome());
    EXPECT_EQ(APIRankingController::Instance()->Avatar(), "RareMoth");
}

TEST_F(SeasonPopups, TheInvitationIsDueByDaysAndHoursAndLeadsToTheDuels) {
    auto& day = player::PlayerDataService::Instance()->install_day_0h;
    // One day after the installation the invitation would be due, so the refusal comes from the
    // option alone.
    day = 1;
    EXPECT_FALSE(BattleRankingPromotePopup::CheckShowPopup()) << "it is off as packaged";
    Option("AB_BATTLE_RANKING_PROMOTE").listData = {R"({"enablePopup": true})"};
    auto& trace = Profile().BattleModeRanking()->battleRankingTrace;
    // The days since the installation, and the hours since his last duel, for which the device's clock was once wrong.
    for (const auto& [days, hours, isDue] :
         {std::tuple(0, 0.0, false), {1, 0.0, true}, {1, 24.9, false}, {0, 25.0, true}, {0, -9000.0, true}}) {
        day = days;
        // No hours stand for no duel at all, which makes the first field false. The tiny 1e-6 of a
        // day, about 0.09 seconds, moves 25.0 just over its limit. Minus 9000 hours puts the last
        // duel 375 days into the future, and the invitation is due all the same.
        trace = {hours != 0, DateTime::Now().AddDays(-hours / 24 - 1e-6).Ticks()};
        EXPECT_EQ(BattleRankingPromotePopup::CheckShowPopup(), isDue) << days << " " << hours;
    }

    // The last row above stays in force, so the invitation remains due for three showings, the
    // third with another look. That one is left open for the answer below.
    for (const int look : {0, 0, 1}) {
        EXPECT_TRUE(BattleRankingPromotePopup::CheckShowPopup());
        const auto popup = Open<BattleRankingPromotePopup>(PopupID::BattleRankingPromotePopup);
        Look(Format("season-invitation-{0}", look));
        EXPECT_EQ(popup->statePopup->state(), look);
        EXPECT_TRUE(Find("SEASON 79") && Find(Localization::Get(Format("season.invite.{0}", look))));
        if (look == 0) popup->OnClose();
    }
    EXPECT_FALSE(BattleRankingPromotePopup::CheckShowPopup());
    ASSERT_TRUE(Answer("season.invite.play"));
    EXPECT_TRUE(Popup().empty() && Find(Localization::Get("duel.headline")));
}

}  // namespace
}  // namespace app
