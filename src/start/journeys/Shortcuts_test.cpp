/*
 * Checks what follows when the game is started or returned to through a shortcut of the home
 * screen. The shortcut's name lies in the launch file and is taken up at the start or when the
 * game regains focus; AppShortcutsReturnService then picks a song and a popup offers it, as a gift
 * or as a mission. The popup has to wait while a song or another popup is in the way, and it must
 * come exactly once. The tests follow this through the popup on top, the next song the service
 * would give, and the unlock method noted in the profile.
 */
#include "engine/device/Shortcuts.h"
#include "analytics/testing/SentEvents.h"
#include "app/registry/Singleton.h"
#include "config/flags/EventFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/device/LaunchFile.h"
#include "engine/ui/Button.h"
#include "gameplay/core/scene/GamePlaySceneController.h"
#include "player/session/GlobalService.h"
#include "social/shortcuts/AppShortcutsReturnService.h"
#include "start/testing/RankedPlayer.h"
#include "ui/home/quests/AchivementItem.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/songs/LitSongCard.h"

namespace social {
namespace {

using Returns = AppShortcutsReturnService;

class ShortcutLaunch : public testing::Test, public app::RankedPlayer {
protected:
    void SetUp() override { ASSERT_TRUE(Install()); }

    // The file has to be written before the focus comes back, as that is the moment it is read.
    void ComeBackBy(const char* shortcut) {
        LaunchFile::Write("shortcut", shortcut);
        App::FocusApp(true);
        app->RunSeconds(1);
    }
    static std::string Popup() { return navigation::SV_Root::Instance()->CurrentPopup(); }
    // Needs a song the profile already has data for, since the entry is used directly.
    static int MethodOf(int song) { return Profile().GetPlayerSongData(ToText(song))->unlockMethod; }
};

TEST_F(ShortcutLaunch, GivesOneSongOnceAlsoOneThatWasTried) {
    const auto song = Returns::NextSongWillUnlock();
    const int id = song->id;
    const auto name = song->songName;
    // Leaves an entry for the song without giving it for good. A choice that skipped every song
    // with an entry would pass over this one.
    Profile().SetSongData(song, false, player::UNLOCK_METHOD::NORMAL);
    // Saved at once, so that the entry is there when the game comes home.
    player::PlayerDataService::Instance()->ForceSave(true);
    LaunchFile::Write("shortcut", "get_free_songs");
    ASSERT_TRUE(ComeHome());
    app->RunSeconds(1);
    ASSERT_EQ(Popup(), "AppShortcutsReturn_GiftRewardPopup");
    Look("shortcut-gift");
    EXPECT_TRUE(Find("<color=#FF93F8><b>" + name + "</b></color>\nThank you for coming back"));
    App::FocusApp(false);  // brings no second popup
    app->Back();
    app->RunSeconds(1);
    EXPECT_EQ(Popup(), "");
    const int next = Returns::NextSongWillUnlock()->id;
    EXPECT_NE(next, id);

    // Killed without an orderly end, so the gift counts only if it was saved when it was given.
    // Method 8 marks the gift, 9 a song won by the mission.
    Kill();
    ASSERT_TRUE(ComeHome());
    EXPECT_EQ(MethodOf(id), 8);
    analytics::SentEvents sent;
    // Analytics gets the name "uninstall" for it. The click is reported, but with the gift already
    // given neither a popup nor another song follows.
    ComeBackBy("fake_uninstall");
    EXPECT_EQ(sent.Last("click_quick_action").Get("click").ToText(), "uninstall");
    EXPECT_EQ(Popup(), "");
    EXPECT_EQ(Returns::NextSongWillUnlock()->id, next);

    // Forgets that a gift was given, so the next one may come. Even a name the game does not know
    // leads to it.
    Returns::ResetData();
    ComeBackBy("unknown");
    Tap(navigation::SV_Root::Instance()->top->Object()->FindChild("Box/Answers/Answer"));
    ASSERT_TRUE(WaitForSong());
    EXPECT_EQ(player::GlobalService::Instance()->CurrentSongPlay()->id, next);
    EXPECT_EQ(player::GlobalService::Instance()->CurrentSongPlayType, "quick_action");
}

TEST_F(ShortcutLaunch, OneThatInterruptsASongIsKeptForTheHome) {
    Scenes::FindFirst<songcards::LitSongCard>()->OnBtnUnlockAds();
    ASSERT_TRUE(WaitForSong());
    ComeBackBy("get_free_songs");
    EXPECT_EQ(Popup(), "");
    // Skips the result and goes straight home, where the popup kept back during the song has to
    // appear.
    navigation::SceneManager::Instance()->OpenScene(navigation::Scenes::MergeSceneUI_3);
    EXPECT_TRUE(app->RunUntil([] { return Popup() == "AppShortcutsReturn_GiftRewardPopup"; }, 10));
}

// Its popup waits behind another one from which a song begins.
TEST_F(ShortcutLaunch, OneThatWaitsWhileASongBeginsIsAnsweredAtTheNextHome) {
    using Config = config::AppShortcutsReturnConfig;
    for (const auto& [settings, popup] :
         {std::pair{Config(), "AppShortcutsReturn_GiftRewardPopup"},
          {Config{.PopupType = "mission", .MissionSongCount = 3}, "AppShortcutsReturn_MissionPopup"}}) {
        // Installs afresh for each case, or the gift of the first would already be spent in the
        // second.
        ASSERT_TRUE(Install());
        app::Singleton::FeatureConfig()->AppShortcutsReturn.Set(true, settings);
        navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::DailyAchivement);
        app->RunSeconds(1.5);
        ComeBackBy("get_free_songs");
        ASSERT_EQ(Popup(), "DailyAchivement");
        // The song begins from the popup in front, while the one of the shortcut is still waiting
        // and has not been seen.
        Tap(Scenes::FindFirst<home::AchivementItem>()->Object()->GetInChildren<Button>()->Object());
        ASSERT_TRUE(WaitForSong());
        EXPECT_EQ(Popup(), "");
        navigation::SceneManager::Instance()->OpenScene(navigation::Scenes::MergeSceneUI_3);
        EXPECT_TRUE(app->RunUntil([&] { return Popup() == popup; }, 12)) << popup;
        app->Back();
        app->RunSeconds(3);
        EXPECT_EQ(Popup(), "") << "and only once";
    }
}

TEST_F(ShortcutLaunch, OneThatWaitsWhileASongBeginsDoesNotCoverTheCountOfItsResult) {
    navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::DailyAchivement);
    app->RunSeconds(1.5);
    ComeBackBy("get_free_songs");
    Tap(Scenes::FindFirst<home::AchivementItem>()->Object()->GetInChildren<Button>()->Object());
    ASSERT_TRUE(WaitForSong());
    TapStartTile();
    PlayFor(5);
    Miss();
    gameplay::GamePlayCore::Instance()->SceneController()->EndGame("user_failed", false);
    ASSERT_TRUE(WaitFor("ResultUI"));
    // Early enough that the result is still counting, where a popup would cover it. After that it
    // has up to 12 seconds to come.
    app->RunSeconds(0.6);
    EXPECT_EQ(Popup(), "");
    EXPECT_TRUE(app->RunUntil([] { return Popup() == "AppShortcutsReturn_GiftRewardPopup"; }, 12));
}

TEST_F(ShortcutLaunch, AsAMissionGivesItAfterThreeSongs) {
    app::Singleton::FeatureConfig()->AppShortcutsReturn.Set(true, {.PopupType = "mission", .MissionSongCount = 3});
    const int prize = Returns::NextSongWillUnlock()->id;
    ComeBackBy("comeback_gifts");
    // The popup counts finished songs from 0 / 3 to 2 / 3. After the third song the reward comes
    // in place of another count.
    for (int played = 0; played < 3; ++played) {
        ASSERT_TRUE(app->RunUntil([&] { return Find(Format("{0} / 3", played)) != nullptr; }, 5)) << played;
        app->RunSeconds(0.6);
        if (played == 2) Look("shortcut-mission");
        // The prize stays the same song throughout and is not given before it is claimed.
        EXPECT_EQ(Returns::NextSongWillUnlock()->id, prize);
        Tap(navigation::SV_Root::Instance()->top->Object()->FindChild("Box/Answers/Answer"));
        ASSERT_TRUE(WaitForSong());
        TapStartTile();
        // Half a second of play is enough for a song to count, even when it is left without a
        // result.
        PlayFor(0.5);
        navigation::SceneManager::Instance()->OpenScene(navigation::Scenes::MergeSceneUI_3);
        ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
    }
    ASSERT_TRUE(app->RunUntil([] { return Popup() == "AppShortcutsReturn_MissionRewardPopup"; }, 6));
    app->RunSeconds(1);
    Look("shortcut-reward");
    TapText("reward.claim");
    app->RunSeconds(1);
    EXPECT_EQ(MethodOf(prize), 9);
    // A further return to the game must not bring the mission or its reward back.
    App::FocusApp(true);
    app->RunSeconds(1);
    EXPECT_EQ(Popup(), "");
}

TEST_F(ShortcutLaunch, WithTheFlagOffTheShortcutsAreRemovedAndNeverRead) {
    LaunchFile::Write("shortcut", "get_free_songs");
    TurnOff();
    TurnOn();
    // Switched off after the start but before the home is reached, where the shortcuts would be
    // dealt with.
    app::Singleton::FeatureConfig()->AppShortcutsReturn.Set(false);
    ASSERT_TRUE(WaitFor("MergeSceneUI_3", 60));
    ComeBackBy("get_free_songs");
    // Exactly one call: the shortcuts are removed and none is set again.
    EXPECT_THAT(dynamic_cast<ShortcutsStandIn&>(Shortcuts::Current()).calls,
                testing::ElementsAre("RemoveAllDynamicShortcut"));
}

}  // namespace
}  // namespace social
