/*
 * Runs the home scene as a player would meet it: the AtHome fixture starts the app on a simulated
 * phone, waits for home and then taps labels, sends messages and goes back, while the tests read
 * the screens, settings and services that result. Time passes only as the tests run it, so waits
 * stand for animations and loading. Flags and remote config are changed in place, usually before
 * the screen that reads them opens. The last tests need no home and check the packaged texts, a
 * progress bar and song rows on a TestApp of their own.
 */
#include <set>

#include "ads/promotion/ItemCrossPromotion.h"
#include "app/MessageBus.h"
#include "app/MessagePayloads.h"
#include "app/registry/Singleton.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/GameSettingInitial.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/EventFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "config/flags/MenuFlags.h"
#include "config/flags/TileFlags.h"
#include "config/remote/AbTests.h"
#include "config/remote/DefaultConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/MenuConfig.h"
#include "content/SongData.h"
#include "content/rows/SongRowConverter.h"
#include "devtools/DeveloperEntry.h"
#include "engine/base/DateTime.h"
#include "engine/base/Number.h"
#include "engine/data/Files.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "engine/data/TableReader.h"
#include "engine/device/Device.h"
#include "engine/device/Review.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Component.h"
#include "engine/sound/AudioSource.h"
#include "engine/testing/TestApp.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Touches.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "results/card/HomeUISongResultCardView.h"
#include "songs/ConfigSongDataItem.h"
#include "songs/SongTypes.h"
#include "songs/audio/AudioEffectManager.h"
#include "songs/audio/PlaySongPreviewManager.h"
#include "start/testing/Phone.h"
#include "ui/home/bars/BotBtnItem.h"
#include "ui/home/bars/CurrencyTopbar.h"
#include "ui/home/bars/TopBarController.h"
#include "ui/home/loading/ChangeLoadingSong.h"
#include "ui/home/looks/CustomUIKpop.h"
#include "ui/home/looks/MenuBackground.h"
#include "ui/home/profile/UserProfileUGUI.h"
#include "ui/home/prompts/RateMessagePopup.h"
#include "ui/home/prompts/RequireUpdatePopupHandler.h"
#include "ui/home/settings/FeedbackPopup.h"
#include "ui/home/settings/PerfectAreaSettingPopup.h"
#include "ui/home/settings/SettingSceneMerge.h"
#include "ui/home/settings/SyncMusicPopup.h"
#include "ui/home/shell/ContentSceneController.h"
#include "ui/home/shell/MergeSceneUI_3.h"
#include "ui/home/songlist/UGUI_Home.h"
#include "ui/home/splash/SplashSceneUGUI.h"
#include "ui/home/widgets/Badges.h"
#include "ui/home/widgets/ButtonAnimations.h"
#include "ui/home/widgets/Countdowns.h"
#include "ui/home/widgets/ScrollHelpers.h"
#include "ui/navigation/MergeSceneType.h"
#include "ui/navigation/MessageBoxDataModel.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/visualstate/VisualState.h"
#include "ui/navigation/widgets/effects/TwoLayerProgressBar.h"
#include "ui/songs/DifficultyTag.h"
#include "ui/songs/LitSongCard.h"
#include "ui/songs/SongCardUGUI.h"
#include "ui/songs/SongPreviewButton.h"
#include "ui/songs/SongTagScript.h"
#include "ui/songs/buttons/SongCardUnlockButton.h"

namespace home {

using app::MessageBus;
using app::MessageBusType;
using config::ConfigManager;
using navigation::MergeSceneType;
using navigation::PopupID;
using navigation::SV_Root;
using player::GlobalService;
using player::PlayerDataService;
using songs::AudioEffectManager;
using songs::PlaySongPreviewManager;

namespace {

class AtHome : public testing::Test, protected app::Phone {
protected:
    // LOOK=folder writes pictures, SHAPE=768x1024 on a screen of another shape.
    void SetUp() override {
        isDrawing = std::getenv("LOOK") != nullptr;
        // Without SHAPE the width and height keep their defaults. They have to be set before
        // TurnOn, which starts the app on that screen.
        if (const char* shape = std::getenv("SHAPE")) std::sscanf(shape, "%dx%d", &width, &height);
        KnowTheGame();
        TurnOn();
        // An ASSERT that fails in SetUp keeps the test's body from running, so the tests below can
        // count on home being there.
        ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
        app->RunSeconds(2);
    }
    void Look(const std::string& name) {
        // Without LOOK this does nothing, so calls to it may stay in the tests at no cost.
        if (isDrawing) app->WritePicture(std::getenv("LOOK") + ("/" + name + ".png"));
    }
    // The last one that says it lies in front.
    void Touch(const std::string& key) {
        // Searches the screen first and then the top of the view stack, and a later match replaces
        // an earlier one, so a popup's label wins over the same text behind it. The key goes
        // through Localization::Get, which lets the tests hold in whatever language is set.
        Ref<Label> front;
        for (const auto& root : {Screen(), SV_Root::Instance()->top ? SV_Root::Instance()->top->Object() : nullptr})
            if (root)
                for (const auto& label : root->GetAllInChildren<Label>())
                    if (label->Text() == Localization::Get(key)) front = label;
        // An ASSERT in a helper leaves just the helper: the test goes on after a label that wasn't
        // found, and its next check may fail as well.
        ASSERT_TRUE(front) << key;
        Tap(front->Object());
        app->RunSeconds(0.8);
    }
    static Ref<SceneObject> Screen() {
        const auto view = *SV_Root::currentScreenView;
        // The view may outlast its place on the stack, so both are asked. With no screen open, the
        // home scene itself counts as the screen.
        return view && SV_Root::Instance()->HaveScreen() ? view->Object()
                                                         : Scenes::FindFirst<MergeSceneUI_3>()->Object();
    }
    void Back() {
        app->Back();
        // The wait lets the closing animation end, or the next check would still find the old
        // screen.
        app->RunSeconds(0.8);
    }
    void OpenSettings() {
        // The settings lie two steps deep: the avatar opens the profile, and the title there opens
        // UserProfilerPopup.
        Tap(Scenes::FindFirst<TopBarController>()->Object()->FindChild("Avatar"));
        app->RunSeconds(0.8);
        Look("profile");
        Touch("settings.title");
        ASSERT_EQ(SV_Root::Instance()->CurrentScreen(), "UserProfilerPopup");
    }
    static MergeSceneType Tab() { return ConfigManager::Instance()->CurrentSceneType(); }
};

TEST_F(AtHome, TheBackKeyLeadsFromEveryPanelToTheSongs) {
    using enum MergeSceneType;
    for (const char* lesson : {"ShardBattle", "PREF_BATTLE_TUT"}) Settings::SetInt(lesson, 1);
    Look("home");
    for (const auto tab : {PROFILE, DISCOVERY, ONLINE, QUEST, COSMETIC_SHOP}) {
        MessageBus::Announce({MessageBusType::SetSceneType, tab});
        app->RunSeconds(0.6);
        EXPECT_EQ(Tab(), tab);
        // One comparison checks two things: the diamond bar is there on DISCOVERY, and it is
        // absent on the other four tabs.
        EXPECT_EQ(Scenes::FindFirst<DiamondTopbar>() != nullptr, tab == DISCOVERY);
        Back();
        EXPECT_EQ(Tab(), HOME);
    }
    Drag({270, 300}, {0, 500});
    Look("home-scrolled");
}

// A feature may have been switched off while its door was in sight.
TEST_F(AtHome, ATabWithoutAPanelLeavesThePagesInOrder) {
    const auto tabs = Scenes::FindFirst<ContentSceneController>();
    for (const auto tab : {MergeSceneType::SHOP, MergeSceneType::PROFILE}) {
        MessageBus::Announce({MessageBusType::SetSceneType, tab});
        app->RunSeconds(1.5);
        // Counts the pages whose content stands on the centre. None would mean an empty screen,
        // and two would mean that one page covers another.
        int inTheMiddle = 0;
        for (const auto& panel : tabs->listScene) {
            // A panel without children has nothing loaded yet and is passed over before its
            // content is asked for a child.
            const auto content = panel->Object()->ChildCount() ? panel->Object()->Child(0) : nullptr;
            if (!content || !content->IsActiveInScene()) continue;
            inTheMiddle += std::abs(content->Child(0)->Position().x - tabs->Center->Position().x) < 0.001;
        }
        EXPECT_EQ(inTheMiddle, 1) << ToText(tab);
    }
}

TEST_F(AtHome, ARequestForASongIsThankedFor) {
    FeedbackPopup::AskForSongRequest();
    app->RunSeconds(1);
    Scenes::FindFirst<FeedbackPopup>()->Object()->GetInChildren<InputField>()->SetText("Habanera");
    ASSERT_TRUE(TapText("pu_requestsong_btn"));
    // The thanks show for a moment, so the test runs until they appear rather than for a set time.
    EXPECT_TRUE(app->RunUntil([&] { return bool(Find(Localization::Get("feedback.thanks"))); }, 3));
    app->RunSeconds(0.4);
    Look("thanks");
    // By now the form has to have closed by itself, as nobody pressed back.
    EXPECT_FALSE(Scenes::FindFirst<FeedbackPopup>());
}

TEST_F(AtHome, DoorsComeWithTheirFeatureAndCanBeUsedAgain) {
    EXPECT_FALSE(Find(Localization::Get("door.duels")));
    app::Singleton::FeatureConfig()->BattleMode.Set(true);
    // The bottom bar depends on the player's level, so its limit is lowered to 0. Both changes
    // come before the message below, which makes home look at its doors again.
    ConfigManager::Instance()->configsFrb->levelShowBottomBar = 0;
    MessageBus::Announce({MessageBusType::UserLevelChanged});
    Scenes::FindFirst<ContentSceneController>()->SetStateHideBottom(false);
    app->RunSeconds(0.5);
    Look("doors");
    // The second visit is the point of the loop: a door that worked once has to work after coming
    // back.
    for (int visit = 0; visit < 2; ++visit) {
        Touch("door.duels");
        EXPECT_EQ(Tab(), MergeSceneType::ONLINE);
        Back();
    }
}

TEST_F(AtHome, DiamondsRollToTheirNewNumber) {
    const auto label = Scenes::FindFirst<DiamondTopbar>()->Object()->GetInChildren<Label>();
    MessageBus::Announce({MessageBusType::DiamondChanged, app::ChangedData{100, 150}});
    app->RunSeconds(0.9);
    // At 0.9 s the number has to be on its way, strictly between the old and the new; at 1.9 s it
    // has arrived.
    EXPECT_GT(*ParseInt(label->Text()), 100);
    EXPECT_LT(*ParseInt(label->Text()), 150);
    app->RunSeconds(1);
    EXPECT_EQ(label->Text(), "150");
}

TEST_F(AtHome, EveryRowOfTheSettingsLeadsSomewhereAndBack) {
    OpenSettings();
    Look("settings");
    Touch("settings.music");
    // The default asked for is 1, so a 0 can come only from a stored value: the touch really wrote
    // it.
    EXPECT_EQ(Settings::GetInt("soundbackground", 1), 0);
    EXPECT_TRUE(AudioEffectManager::Instance()->mute);
    // Pairs of the row's text key and the popup that it has to open. Two rows share FeedbackPopup.
    const std::pair<std::string, std::string> rows[] = {{"settings.language", "ChooseLanguagePopUp"},
                                                        {"58", "FeedbackPopup"},
                                                        {"pu_requestsong_title", "FeedbackPopup"},
                                                        {"settings.thanks", "SpecialThankPopup"},
                                                        {"settings.about", "MessagePopup"}};
    for (const auto& [row, popup] : rows) {
        Touch(row);
        EXPECT_EQ(SV_Root::Instance()->CurrentPopup(), popup);
        Look(popup);
        Back();
        // Going back from a popup must end at the settings and not at home, or the next row
        // couldn't be touched.
        EXPECT_EQ(SV_Root::Instance()->CurrentScreen(), "UserProfilerPopup") << row;
    }
    // This row comes last because it leaves home for a song, after which no settings are left on
    // the stack.
    Touch("settings.tutorial");
    EXPECT_TRUE(WaitForSong());
    EXPECT_FALSE(SV_Root::Instance()->HaveScreen());
}

TEST_F(AtHome, TheProfileLeadsToTheLanguagesAndTheRatingAndTellsOfDoubledExperience) {
    // The time of the doubled experience is stored as ticks. Now is written before the panel
    // opens, so the countdown has time left to show.
    Settings::SetText("CACHE_DOUBLE_EXP_MAR1", ToText(DateTime::UtcNow().Ticks()));
    MessageBus::Announce({MessageBusType::SetSceneType, MergeSceneType::PROFILE});
    app->RunSeconds(1);
    Look("profile-panel");
    EXPECT_TRUE(Scenes::FindFirst<CountDownDoubleExp>()) << "it counts down";
    for (const auto& [row, popup] :
         {std::pair{"settings.language", "ChooseLanguagePopUp"}, {"rate.row", "RateMessagePopup"}}) {
        Touch(row);
        EXPECT_EQ(SV_Root::Instance()->CurrentPopup(), popup);
        Back();
    }
    // Calls the handler by its name, as the panel's button would, so renaming the method breaks
    // this test at run time and not when it is built.
    Scenes::FindFirst<UserProfileUGUI>()->Object()->Call("OnCloseUserProfile");
    app->RunSeconds(0.5);
    EXPECT_EQ(Tab(), MergeSceneType::HOME);
}

TEST_F(AtHome, TheSettingsKeepTheVibrationAndOpenTheRightAddresses) {
    const auto remote = ConfigManager::Instance()->configsFrb;
    remote->defaultConfig->hapticTileType = config::HapticTypeConfig::Selection;
    remote->termsOfUserLinkIOS = "https://terms.invalid";
    remote->privatePolicesIOS = "https://privacy.invalid";
    remote->FAN_PAGE_URL = "https://fans.invalid";
    std::vector<std::string> opened;
    OpenAddressesWith([&](const std::string& address) {
        // Addresses are collected instead of opened. Returning true tells the caller that the
        // opening succeeded.
        opened.push_back(address);
        return true;
    });
    OpenSettings();
    const auto isOn = [] { return GlobalService::Instance()->UserHapticSetting() != HapticTypes::None; };
    const bool before = isOn();
    Touch("settings.haptic");
    // Checked against the state found at first, so the test holds whether vibration begins
    // switched on or off; the second touch has to restore it.
    EXPECT_NE(isOn(), before);
    Touch("settings.haptic");
    EXPECT_EQ(isOn(), before);
    const auto page = Scenes::FindFirst<SettingSceneMerge>()->Object();
    // The order of these calls is the order that ElementsAre expects below.
    for (const char* way : {"OnTermOfUserClicked", "OnPrivatePolicesClicked", "LikeFanpage"}) page->Call(way);
    EXPECT_THAT(opened,
                testing::ElementsAre("https://terms.invalid", "https://privacy.invalid", "https://fans.invalid"));
    // The handler holds a reference to the local list, so it is taken away before the list goes
    // out of scope.
    OpenAddressesWith({});
}

TEST_F(AtHome, AFullDeviceIsToldAndLeadsToItsSettings) {
    std::string opened, error;
    OpenAddressesWith([&](const std::string& address) {
        opened = address;
        return true;
    });
    config::GameSettingInitial::Instance()->ShowPopUpStorage(
        {app->Owner(), [&](const std::string& text) { error = text; }});
    app->RunSeconds(0.8);
    Look("full-device");
    // Back has to leave this popup standing, since the next line taps a button on it.
    Back();
    ASSERT_TRUE(TapText("Setting App"));
    app->RunSeconds(0.5);
    // The callback gets its text once the button has been pressed, together with the opening of
    // the device's settings.
    EXPECT_EQ(error, Localization::Get("354"));
    EXPECT_NE(opened.find("android.settings.SETTINGS"), opened.npos);
    OpenAddressesWith({});
}

TEST_F(AtHome, TheTutorialCanBePlayedAgain) {
    OpenSettings();
    Scenes::FindFirst<SettingSceneMerge>()->Object()->Call("OnTutorialClicked");
    ASSERT_TRUE(WaitForSong());
    // Playing it again takes back the mark that it was done, for as long as the replay runs.
    EXPECT_FALSE(PlayerDataService::Instance()->isTutorialDone());
    TapStartTile();
    PlayFor(3);
    EXPECT_TRUE(IsPlaying());
    // The app is ended in the middle of the replay. After the next start the tutorial has to count
    // as done again, or a player who broke it off would be forced through it.
    Kill();
    TurnOn();
    ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
    EXPECT_TRUE(PlayerDataService::Instance()->isTutorialDone());
}

TEST_F(AtHome, TheSettingsRecommendAnAppOnlyWhenThereIsOne) {
    auto& apps = ConfigManager::Instance()->configsFrb->crossPromotionStore;
    // The list is emptied before the settings open, for they choose their rows at that time.
    // Filling it later takes effect on the next opening.
    apps.clear();
    OpenSettings();
    EXPECT_FALSE(Scenes::FindFirst<ads::ItemCrossPromotionSongList_UI>());
    Back();  // to the screen's own profile panel
    Back();
    apps = {"##https://apps.invalid/one##tap_one#shop.title"};
    Touch("settings.title");
    EXPECT_TRUE(Scenes::FindFirst<ads::ItemCrossPromotionSongList_UI>());
    Look("promotion");
}

TEST_F(AtHome, WhoTapsLateGetsThatOffset) {
    OpenSettings();
    // The search is limited to the settings, where Touch would take the last label with this text
    // on the whole screen.
    for (const auto& label : Scenes::FindFirst<SettingSceneMerge>()->Object()->GetAllInChildren<Label>())
        if (label->Text() == Localization::Get("settings.sync")) Tap(label->Object());  // the profile has one, too
    app->RunSeconds(0.8);
    ASSERT_EQ(SV_Root::Instance()->CurrentScreen(), "SyncMusicPopup");
    const auto popup = Screen();
    const auto click = popup->GetComponent<AudioSource>();
    // The sums below rest on a clip of exactly one second: whole seconds bring it back to the same
    // place.
    ASSERT_NEAR(click->Clip()->Length(), 1, 0.001);
    ASSERT_TRUE(app->RunUntil([&] { return click->IsPlaying(); }, 3));
    app->RunSeconds(5, 1.0 / 30);  // the point keeps to the clip at any frame rate
    // The tap lands 0.37 s into the clip: 0.365 s here and 0.005 s in the step after the press.
    // That is 0.12 s behind the point at 0.25 s. The fine steps keep the length of a frame from
    // blurring the result.
    app->RunSeconds(0.25 + 0.12 - 0.005, 0.005);
    app->Press(PlaceOf(popup->FindChild("TapArea")));
    app->Step(0.005);
    app->RunSeconds(0.2);
    app->Release();
    app->Step();
    Look("sync");
    Back();
    Look("sync-keep");
    // Measuring stores nothing. Back raises a question, and the offset is written when it is
    // answered with yes.
    EXPECT_FALSE(Settings::Has("NORMAL_SYNC"));
    Touch("answer.yes");
    // The tolerance leaves room for the frame in which the clip was first seen playing.
    EXPECT_NEAR(Settings::GetFloat("NORMAL_SYNC"), 0.12, 0.02);
    EXPECT_EQ(SV_Root::Instance()->CurrentScreen(), "UserProfilerPopup");
}

TEST_F(AtHome, TheOffsetGoesOnWhileItsButtonIsHeldAndResets) {
    SV_Root::Instance()->LoadScreen(PopupID::SyncMusicPopup);
    app->RunSeconds(1);
    const auto popup = Scenes::FindFirst<SyncMusicPopup>()->Object();
    const auto offset = [&] { return *ParseFloat(popup->FindChild("Card/Offset")->GetComponent<Label>()->Text()); };
    const float before = offset();
    app->Press(PlaceOf(popup->FindChild("Card/More")));
    app->RunSeconds(0.1);
    // A short hold of 0.1 s gives a single step, which is the measure for the checks that follow.
    const float step = offset() - before;
    EXPECT_GT(step, 0);
    app->RunSeconds(2);
    app->Release();
    app->Step();
    const float held = offset();
    // Two more seconds of holding must bring more than three steps, which shows that the button
    // repeats while it is held.
    EXPECT_GT(held, before + 3 * step);
    // A second passes after the release. If the offset still ran on in that time, the next check
    // would find more than one step between the two values.
    app->RunSeconds(1);
    Tap(popup->FindChild("Card/Less"));
    app->RunSeconds(0.2);
    EXPECT_NEAR(offset(), held - step, 0.0001);
    Touch("sync.reset");
    // The app is newly started, so the first value is also the one that a reset returns to.
    EXPECT_NEAR(offset(), before, 0.0001);
}

TEST_F(AtHome, TheLineCanBeFixedAtAHeight) {
    SV_Root::Instance()->LoadPopup(PopupID::PerfectAreaOnboardingPopup, navigation::MessageBoxDataModel());
    app->RunSeconds(0.8);
    Touch("line.offer.go");
    // Starts from the adaptive line where a fixed one is set already, so that the next touch makes
    // a real change.
    if (GlobalService::Instance()->IsFixedPerfectLine()) Touch("line.adaptive");
    Touch("line.fixed");
    Look("line");
    EXPECT_EQ(Settings::GetInt("PREF_IS_FIXED_PERFECT_LINE"), 1);
    Touch("line.set");
    Look("line-set");
    // The tap at 0.4 of the screen's height has to be stored as that share and not in pixels,
    // which makes it hold for another shape of screen.
    app->Tap({float(width) / 2, float(height) * 0.4f});
    EXPECT_NEAR(Settings::GetFloat("PREF_PERFECT_LINE_POSITION"), 0.4, 0.01);
    Touch("settings.done");
    Touch("line.adaptive");
    // With 1 as the default, a 0 proves that the choice was stored.
    EXPECT_EQ(Settings::GetInt("PREF_IS_FIXED_PERFECT_LINE", 1), 0);
}

TEST_F(AtHome, ARatingIsPutOffOrFinal) {
    // Opens the popup directly, past the conditions under which it would come by itself.
    const auto ask = [&] {
        SV_Root::Instance()->LoadPopup(PopupID::RateMessagePopup);
        app->RunSeconds(0.8);
    };
    ask();
    Look("rating");
    Back();
    // Leaving by the back key counts as putting it off, just like the button for later.
    EXPECT_EQ(Settings::GetText("rating"), "LATER") << "or it comes again after each song";
    // The stored answer is removed, so the LATER found next must come from the button and not from
    // the back key.
    Settings::Delete("rating");
    ask();
    Touch("answer.later");
    EXPECT_EQ(Settings::GetText("rating"), "LATER");
    // The popup is put off by twenty song starts, counted from the present number.
    EXPECT_EQ(Settings::GetInt("NUMSONGSLATER"), GlobalService::Instance()->CountSongStart() + 20);
    ask();
    Tap(SV_Root::Instance()->top->Object()->FindChild("Box/Close"));
    app->RunSeconds(0.8);
    EXPECT_FALSE(SV_Root::Instance()->HavePopup());
    ask();
    Touch("rate.dislike");
    EXPECT_EQ(Settings::GetText("rating"), "DISLIKE");
    // Someone who doesn't like the game is led to the feedback form and not to the store.
    EXPECT_EQ(SV_Root::Instance()->CurrentPopup(), "FeedbackPopup");
    Back();
    ask();
    Touch("rate.now");
    EXPECT_FALSE(SV_Root::Instance()->HavePopup());

    const auto review = std::make_shared<ReviewStandIn>();
    // This rating service fails after two seconds, which leaves time to close the popup before the
    // failure arrives.
    review->failing = true;
    review->delay = 2;
    Review::Use(review);
    std::string store;
    OpenAddressesWith([&](const std::string& address) {
        // Addresses are appended, so a second opening would lengthen the text and fail the
        // comparison below.
        store += address;
        return true;
    });
    ask();
    Touch("rate.now");
    Back();
    // Nothing may open while the answer is still awaited; the store is the way out after a
    // failure.
    EXPECT_EQ(store, "");
    app->RunSeconds(2);
    EXPECT_EQ(store, app::Singleton::GameConfigManager()->GameInfo()->AppStoreUrl()) << "though its popup has gone";
    OpenAddressesWith({});
    ask();
    Touch("answer.later");
    // Putting it off once more is final: the answer is now CLOSED where it was LATER before, with
    // the count at 3.
    EXPECT_EQ(Settings::GetText("rating"), "CLOSED");
    EXPECT_EQ(Settings::GetInt("accumulated_count"), 3);
}

TEST_F(AtHome, OldVersionsAreInvitedWithinLimitsOrForced) {
    using Updates = RequireUpdatePopupHandler;
    EXPECT_EQ(Updates::CompareVersions("1.10.0", "1.9.9"), -1);
    // A version of two parts isn't read as a number and gives 0.
    EXPECT_EQ(Updates::ParseVersionToLong("9.2"), 0);
    EXPECT_FALSE(Updates::IsForceUpdate());
    const auto rules = ConfigManager::Instance()->configsFrb->requireUpdateConfig =
        MakeShared<config::RequireUpdateConfig>();
    rules->optionalVersion = "9.0.0";
    // There is room for five showings a day and five in all, so the single one per session is the
    // limit that is met first.
    rules->maxShow = rules->showPerDay = 5;
    rules->showPerSession = 1;
    EXPECT_TRUE(Updates::Instance()->IsOptionalUpdate());
    Updates::Instance()->StoreCheckedOptionalUpdateVersion();
    // One stored showing is enough to use up the session.
    EXPECT_FALSE(Updates::Instance()->IsOptionalUpdate());

    std::string store;
    OpenAddressesWith([&](const std::string& address) {
        store = address;
        return true;
    });
    // A component of its own makes the check, and the invitation appears although the shared
    // instance has used up its showing.
    SceneObject::Make("Invitation", app->Owner())->AddComponent<Updates>()->CheckOnce();
    app->RunSeconds(1);
    Touch("answer.update");
    EXPECT_TRUE(store.starts_with("https://")) << store;
    OpenAddressesWith({});
    // Going to the store leaves the invitation open, so it still has to be answered here.
    Touch("answer.later");
    EXPECT_FALSE(SV_Root::Instance()->HavePopup());

    // The running version is named among those that must update, so the limits for invitations no
    // longer matter.
    rules->forceSpecificVersions = {Device().appVersion};
    SceneObject::Make("The next run", app->Owner())->AddComponent<Updates>()->CheckOnce();
    app->RunSeconds(1);
    Look("update");
    Back();
    app->RunSeconds(1);
    // A forced update can't be left with the back key: the popup still stands a second later.
    EXPECT_EQ(SV_Root::Instance()->CurrentPopup(), "RequireUpdatePopup");
}

TEST_F(AtHome, APreviewEndsWithTheSongsStartAndAMissingOneAtOnce) {
    const auto previews = PlaySongPreviewManager::Instance();
    const auto channel = AudioEffectManager::Instance()->previewAu;
    const auto cards = Scenes::FindFirst<UGUI_Home>()->Object()->GetAllInChildren<songcards::SongCardUGUI>();
    const auto card = cards.at(2);
    const auto song = card->ConfigSongModel();
    Tap(card->Object());
    // The card needs a moment after the tap before its preview button is looked for.
    app->RunSeconds(0.6);
    const auto button = card->Object()->GetInChildren<songcards::SongPreviewButton>();
    ASSERT_TRUE(button);

    const auto missing =
        MakeShared<songs::ConfigSongDataItem>(9999, "Gone", "", false, "", "file:///nowhere.ogg", 1500.0f);
    // The card is given a song whose audio lies nowhere, and gets its own song back further down.
    card->SetConfigSongModel(missing);
    Tap(button->Object());
    // The id -1 means that no preview is chosen. A failed load has to come back to it, and the
    // button to Rest, or the card would seem to play for ever.
    EXPECT_TRUE(app->RunUntil([&] { return previews->idSongPlay() == -1; }, 600));
    app->Step();
    EXPECT_EQ(button->GetComponent<navigation::VisualState>()->stateName(), "Rest");

    card->SetConfigSongModel(song);
    Tap(button->Object());
    // Loading takes a while, so the sound itself is awaited and not just the chosen song.
    ASSERT_TRUE(app->RunUntil([&] { return channel->IsPlaying(); }, 600));
    app->RunSeconds(0.1);
    EXPECT_EQ(button->GetComponent<navigation::VisualState>()->stateName(), "Playing");
    Look("preview");
    card->OnBtnUnlockAds();
    ASSERT_TRUE(WaitForSong());
    Look("before-song");
    // Checked after the song has begun to load: the preview must have fallen silent and let go of
    // its id by then.
    EXPECT_FALSE(channel->IsPlaying());
    EXPECT_EQ(previews->idSongPlay(), -1);
}

TEST_F(AtHome, ALockedSongIsHadForDiamondsForAVideoOrFromItsAlbum) {
    using songcards::SongCardButtonType;
    const auto cards = Scenes::FindFirst<UGUI_Home>()->Object()->GetAllInChildren<songcards::SongCardUGUI>();
    const auto lock = [&](int place, int code) {
        const auto song = cards.at(place)->ConfigSongModel();
        song->levelUnlock = code;
        // The card is given its song a second time because a changed field alone doesn't refresh
        // its buttons.
        cards[place]->SetConfigSongModel(song);
        return song;
    };
    const auto press = [&](int place) {
        Tap(cards[place]->Object()->GetInChildren<songcards::SongCardUnlockButton>()->Object());
        app->RunSeconds(1);
    };
    const auto isOpen = &songcards::SongCardUGUI::CheckSongUnlock;
    const auto profile = PlayerDataService::Instance();
    // Adds the difference, which may be negative, so the balance is exactly 29 whatever it was:
    // one short of the price of 30.
    profile->AddRuby(29 - profile->GetRuby());
    cards.at(1)->ConfigSongModel()->SetTypes_S(songs::SongTypes::RUBY);
    cards[1]->ConfigSongModel()->priceRuby = 30;
    const auto priced = lock(1, -4);
    press(1);
    EXPECT_TRUE(SV_Root::Instance()->HavePopup()) << "the shop";
    // Too few diamonds open a popup and leave the song locked; nothing is taken from the balance,
    // as the one diamond added next is enough.
    EXPECT_FALSE(isOpen(priced));
    Back();
    profile->AddRuby(1);
    press(1);
    EXPECT_TRUE(isOpen(priced));
    // A balance of 30 less the price of 30 gives 0, so the price was taken once.
    EXPECT_EQ(profile->GetRuby(), 0);

    const auto forVideo = lock(2, -1);
    // The card has no button of this kind yet, so one is made from the template and then chosen as
    // the one to show, where press can find it.
    cards[2]->AddSongCardButon(SongCardButtonType::Video,
                               Instantiate(Assets::Load<Template>("home/unlock_button")->Root(), cards[2]->Object())
                                   ->GetComponent<songcards::SongCardButton>());
    cards[2]->SetSongCardButton(SongCardButtonType::Video, int(SongCardButtonType::Video));
    press(2);
    // The song opens when the video has ended, so the test waits for up to a minute of the app's
    // time.
    EXPECT_TRUE(app->RunUntil([&] { return isOpen(forVideo); }, 60));

    lock(3, -2);
    press(3);
    // A song of an album isn't opened on the spot; the press leads to the tab where the album is
    // found.
    EXPECT_EQ(Tab(), MergeSceneType::DISCOVERY);
}

TEST_F(AtHome, ASongWithSeveralVersionsAsksForOne) {
    const auto card = Scenes::FindFirst<songcards::LitSongCard>();
    // A copy, so that the harder version differs in this one field and the first song keeps its
    // own difficulty.
    const auto harder = MakeShared<songs::ConfigSongDataItem>(*card->ConfigSongModel());
    harder->difficulty = "hard";
    card->ConfigSongModel()->SubSongs = {harder};
    card->OnBtnUnlockAds();
    app->RunSeconds(1);
    Look("versions");
    const auto rows = SV_Root::Instance()->top->Object()->GetAllInChildren<songcards::DifficultyTag>();
    // Two rows: the song itself and the one version under it.
    ASSERT_EQ(rows.size(), 2u);
    Tap(rows[1]->Object());
    ASSERT_TRUE(WaitForSong());
    // The second row must start the harder version and not the song of the card that was pressed.
    EXPECT_EQ(GlobalService::Instance()->CurrentSongPlay()->difficulty, "hard");
}

TEST_F(AtHome, AResultAtHomeIsBookedOnceAndCanBePlayedAgain) {
    app::Singleton::FeatureConfig()->SongResult.Set(true, {config::ResultCardLocation::Home});
    const auto lit = Scenes::FindFirst<songcards::LitSongCard>();
    const auto song = lit->ConfigSongModel();
    lit->OnBtnUnlockAds();
    // The first run starts from the card in the list, and the second from the button at the end of
    // this loop.
    for (int runs = 1; runs <= 2; ++runs) {
        ASSERT_TRUE(WaitForSong());
        TapStartTile();
        PlayFor(4);
        ASSERT_TRUE(Miss());
        ASSERT_TRUE(WaitFor("MergeSceneUI_3", 40));
        app->RunSeconds(4);
        Look("result-card");
        const auto record = PlayerDataService::Instance()->GetSongData(song);
        ASSERT_TRUE(record);
        // Compared with the number of runs, so a result that is booked twice fails in the first
        // pass already.
        EXPECT_EQ(record->playedCount, runs);
        EXPECT_TRUE(songcards::SongCardUGUI::CheckSongUnlock(song));
        const auto card = Scenes::FindFirst<results::HomeUISongResultCardView>();
        ASSERT_TRUE(card);
        // A very long pull hides the result behind the suggestions, and a pull of 0 brings it
        // back.
        for (const auto& [pulled, alpha] : {std::pair(1e6f, 0), {0, 1}}) {
            MessageBus::Announce({MessageBusType::DraggingResultSuggestScroll, pulled});
            app->Step();
            EXPECT_EQ(card->GetComponent<CanvasGroup>()->alpha, alpha) << "suggestions cover it";
        }
        Tap(card->Object()->FindChild("Again"));
    }
    ASSERT_TRUE(WaitForSong());
    // The third song is left before its start tile is tapped, so it mustn't add to the two runs.
    app->Back();
    ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
    app->RunSeconds(2);
    EXPECT_EQ(PlayerDataService::Instance()->GetSongData(song)->playedCount, 2) << "a song that never began is no run";
}

TEST_F(AtHome, ASeasonAndTheSecondLookComeByTheirFlags) {
    const auto flags = app::Singleton::FeatureConfig();
    config::SeasonalUIConfig season;
    season.Season = "Christmas";
    season.EnableMenuParticlesEffect = true;
    flags->SeasonalUIConfig.Set(true, season);
    flags->CustomUIKpop.Set(true);
    const auto dress = Scenes::FindFirst<MenuBackground>();
    // The background started before the flags were set, so its start is run again to read them.
    dress->OnStart();
    Instantiate(Assets::Load<Template>("home/second_look")->Root(), Scenes::FindFirst<TopBarController>()->Object());
    ASSERT_TRUE(app->RunUntil([&] { return dress->Object()->ChildCount() > 0; }, 600));
    app->RunSeconds(1);
    Look("season");
    // A single child shows that the season's particles came once, even though the start ran twice.
    EXPECT_EQ(dress->Object()->ChildCount(), 1);
    EXPECT_TRUE(Scenes::FindFirst<LevelUIKpop>());
    MessageBus::Announce({MessageBusType::SetSceneType, MergeSceneType::PROFILE});
    app->Step();
    // The second look belongs to the home tab and has to go when another one is opened.
    EXPECT_FALSE(Scenes::FindFirst<LevelUIKpop>());
}

TEST_F(AtHome, TheSplashHasSnowInItsSeasonAndASecondLookByItsFlag) {
    // SetUp has already gone past the splash, so the app is started again and caught while the
    // splash is up.
    TurnOff();
    TurnOn();
    ASSERT_TRUE(app->RunUntil([] { return bool(*SplashSceneUGUI::me); }, 5));
    const auto splash = *SplashSceneUGUI::me;
    // The part is looked up and used at once, so a part that should be hidden still has to exist
    // in the scene.
    const auto isSeen = [&](const char* part) { return splash->Object()->FindChild(part)->IsActiveInScene(); };
    EXPECT_TRUE(isSeen("Canvas/Lake") && isSeen("Canvas/Wordmark"));
    EXPECT_FALSE(isSeen("Canvas/Snow") || isSeen("Canvas/Night") || isSeen("Canvas/Waves"));

    auto& secondLook = app::Singleton::FeatureConfig()->SplashScreenConfig;
    secondLook.Set(true, {.EnableEffect = true});
    // The splash reads its flags when it is shown, so each change is followed by another call of
    // OnShow.
    splash->OnShow();
    app->RunSeconds(0.3);
    Look("splash-night");
    EXPECT_TRUE(isSeen("Canvas/Night/Wordmark") && isSeen("Canvas/Night/Effect/FarLamps") && isSeen("Canvas/Waves"));
    EXPECT_FALSE(isSeen("Canvas/Lake") || isSeen("Canvas/Wordmark"));

    // With the second look switched off the lake must return, now with snow, and nothing of the
    // night may be left over.
    secondLook.Set(false);
    ConfigManager::Instance()->configsFrb->showXmasSnow2 = true;
    splash->OnShow();
    app->RunSeconds(0.1);
    Look("splash-snow");
    EXPECT_TRUE(isSeen("Canvas/Lake") && isSeen("Canvas/Snow") && !isSeen("Canvas/Night"));
}

TEST_F(AtHome, TheLoadingScreenChangesAfterSomeSongs) {
    const auto test = MakeShared<config::AbTestModel>();
    test->abName = "AB_CHANGE_LOADING_SONG";
    // The text reads as a number of songs and then an order of screens: two songs with the usual
    // one, then screens 0, 2 and 1.
    test->listData = {test->dataJsonStr = "2|0,2,1"};
    config::AbtestController::Instance()->listAllAbtestModel.push_back(test);
    const auto screen = SceneObject::Make("Loading", app->Owner())->AddComponent<ChangeLoadingSong>();
    std::string shown;
    for (int song = 0; song < 5; ++song) {
        // A dash stands for the usual screen and a digit for a chosen one, so five songs give
        // "--021".
        shown += ChangeLoadingSong::DefaultChangeLoadingSong() ? "-" : ToText(screen->GetIndexLoading());
        // Both counters move on after each song: one of them ends the usual screens and the other
        // steps through the list.
        ChangeLoadingSong::SetCountIndexLoadingNormal();
        ChangeLoadingSong::SetCountLoadingChangeSong();
    }
    EXPECT_EQ(shown, "--021");
}

TEST_F(AtHome, WidgetsCountDown) {
    devtools::OpenSandbox("HomeWidgets");
    app->RunSeconds(1);
    const auto timer = Scenes::FindFirst<BotBtnItemTimer>();
    const auto time = timer->Object()->GetInChildren<Label>();
    // The text shrinks with the time left. 3605 s is an hour and 5 s, 3599 s needs no hours, and 2
    // s shows seconds alone. Whole days are dropped, so 26 hours read as 2.
    for (const auto& [seconds, text] :
         {std::pair{3605, "01:00:05"}, {26 * 3600, "02:00:00"}, {3599, "59:59"}, {2, "02"}}) {
        timer->SetUp({MergeSceneType::PROFILE, Span::Seconds(seconds), true});
        EXPECT_EQ(time->Text(), text);
    }
    MessageBus::Announce({MessageBusType::OnChangeSceneType, MergeSceneType::DISCOVERY});
    app->RunSeconds(0.3);
    const auto search = Scenes::FindFirst<DiscoveryBotBtnItem>()->Object()->GetInChildren<Button>();
    ASSERT_TRUE(search) << "only beside that tab";
    int searches = 0;
    MessageBus::Subscribe(MessageBusType::OnDiscoverySearch, {app->Owner(), [&](const app::Message&) { ++searches; }});
    search->Click();
    app->RunSeconds(0.1);
    EXPECT_EQ(searches, 1);
    const auto ring = Scenes::FindFirst<CountdownView>();
    int ends = 0;
    // Counts down from 2.5 in steps of 1, through 1.5 and 0.5 to -0.5. That takes three steps,
    // which fit into the 3.2 s below, and the end is reported once.
    ring->DoCountdown(2.5f, 1, {app->Owner(), [&] { ++ends; }});
    MessageBus::Announce(
        {MessageBusType::ChangeNumberNotification, SonglistNotificationNumber{songs::SongListTabType::NORMAL, 12}});
    app->RunSeconds(3.2);
    Look("widgets");
    // The timer was last set to 2 s, so it has run out and rests at 00:00 without going below it.
    EXPECT_EQ(time->Text(), "00:00");
    EXPECT_EQ(ring->Object()->GetInChildren<Label>()->Text(), "-0.5");
    EXPECT_EQ(ends, 1);
    EXPECT_TRUE(Find("12"));
}

TEST_F(AtHome, ThePlayButtonCanTurnAndAColumnStacksWhatIsShown) {
    // The setting is written before the sandbox opens, as the button takes its kind from it when
    // it is made.
    Settings::SetInt("CACHE_AB_TEST_BTNPLAYHOME", 1);
    devtools::OpenSandbox("HomeWidgets");
    app->RunSeconds(1);
    const auto button = Scenes::FindFirst<SliderHomeButton>();
    // Looks the slider up anew at each call, because the turn puts another one in its place.
    const auto shown = [&] { return button->Object()->FindChild("Turns")->GetInChildren<Slider>(); };
    const auto first = shown();
    EXPECT_LT(first->Value(), 1);
    app->RunSeconds(8.5);
    EXPECT_NE(shown(), first);

    const auto column = Scenes::FindFirst<MyContent>();
    column->Object()->Child(0)->SetActive(false);
    column->RefreshUI();
    // The first child is hidden and takes up no room, so the second one stands at -60.
    EXPECT_EQ(column->Object()->Child(1)->LocalPosition().y, -60);
    ContentGMShow::Instance()->InitGMSetting(false);
    EXPECT_FALSE(Find("Developer"));
}

TEST_F(AtHome, ARowOfTagsShowsOneForEachDifficulty) {
    devtools::OpenSandbox("HomeWidgets");
    app->RunSeconds(1);
    const auto row = Scenes::FindFirst<songcards::SongTagScript>();
    std::vector<Shared<songs::ConfigSongDataItem>> versions;
    for (const char* difficulty : {"easy", "hard"})
        versions.emplace_back(MakeShared<songs::ConfigSongDataItem>())->difficulty = difficulty;
    // Updates the row and draws it as text, one sign per tag, with a star for a tag that is shown.
    // The row holds three tags.
    const auto shown = [&] {
        row->UpdateUI(versions);
        std::string tags;
        for (const auto& tag : row->_difficultyTags) tags += tag->Object()->IsActive() ? '*' : '-';
        return tags;
    };
    EXPECT_EQ(shown(), "**-");
    // The songs are shared objects, so the change reaches the list directly. Two versions of one
    // difficulty now need a single tag.
    versions[1]->difficulty = "easy";
    EXPECT_EQ(shown(), "*--");
}

// The later row would win, and change the text of another screen.
TEST(PackagedTexts, HaveNoKeyTwice) {
    // No game is started, since the table is read straight from its packaged file.
    TestApp app({.game = false});
    const auto table = Files::Read(Files::Packaged("localization", {".csv"})).bytes;
    std::set<std::string> keys;
    for (TableReader rows(table, ',', TableReader::Quotes::Meant); rows.Next();)
        EXPECT_TRUE(keys.insert(rows.Cells()[0]).second) << rows.Cells()[0];
    // A table that couldn't be read has no rows and so no double keys; this check keeps the test
    // from passing that way.
    EXPECT_FALSE(keys.empty());
}

// Gives the progress bar a value that the test sets by hand. It begins at 30, the width from which
// the fill later moves.
class FixedAmount : public Component, public navigation::IValueProvider {
public:
    float Value() const override { return amount; }
    void SetValue(float value) override { amount = value; }
    static void Describe(TypeBuilder<FixedAmount>& t) { t.Base<Component>(); }

private:
    float amount = 30;
};

TEST(ProgressBars, TheFillFollowsThePreviewAfterItsPause) {
    TestApp app({.game = false});
    const auto object = SceneObject::Make("Bar", app.Owner());
    // The object stays inactive until its provider and both bars are connected, so the component
    // finds them when it is enabled.
    object->SetActive(false);
    const auto amount = object->AddComponent<FixedAmount>();
    const auto bars = object->AddComponent<navigation::TwoLayerProgressBar>();
    const auto fill = SceneObject::Make("Fill", object)->AddComponent<RectTransform>();
    const auto preview = SceneObject::Make("Preview", object)->AddComponent<RectTransform>();
    bars->_currentValueProviderObject = object;
    bars->_fillBars = {fill};
    bars->_previewBars = {preview};
    object->SetActive(true);
    // Lets both bars settle at the first value, so that later widths come from the change alone.
    app.RunSeconds(3);
    amount->SetValue(50);
    // The preview takes the new value at once, while the fill waits for about 2 s and then needs
    // half a second. At 2.25 s it is halfway from 30 to 50, near 40, and by 2.55 s it has arrived.
    app.RunSeconds(1.9);
    EXPECT_FLOAT_EQ(preview->Width(), 50);
    EXPECT_FLOAT_EQ(fill->Width(), 30);
    app.RunSeconds(0.35);
    EXPECT_NEAR(fill->Width(), 40, 3);
    app.RunSeconds(0.3);
    EXPECT_FLOAT_EQ(fill->Width(), 50);
}

TEST(SongRows, ComeFromRecordsAndHaveTheirPrices) {
    TestApp app;
    content::SongData record{.artists = {{.name = "Ann"}, {.name = "Bo"}},
                             .id = "abc",
                             .name = "Air",
                             .version = "Cover",
                             .genres = {"jazz"}};
    const auto row = content::SongRowConverter::FromSongData(record);
    // Several artists are joined into one text, and the record's own id becomes lykID.
    EXPECT_EQ(row->singerName + "/" + row->genre + "/" + row->lykID, "Original By Ann, Bo/jazz/abc");
    // The id among the parameters has to be a number, so a letter makes the conversion throw
    // instead of giving a row with a wrong id.
    record.song_params = {{"id", "x"}};
    EXPECT_THROW(content::SongRowConverter::FromSongData(record), std::invalid_argument);

    row->SetTypes_S(songs::SongTypes::RUBY);
    row->priceRuby = 30;
    // The offer is the share taken off. A quarter off 30 leaves 22.5, which is rounded to 23. An
    // offer above 1 would lead below zero and gives 0 instead.
    for (const auto& [offer, price] : {std::pair{0.0f, 30}, {0.25f, 23}, {20.0f, 0}}) {
        row->offer = offer;
        EXPECT_EQ(row->GetPriceWithOffer(), price);
    }
}

}  // namespace

}  // namespace home
