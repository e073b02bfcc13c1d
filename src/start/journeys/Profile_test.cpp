/*
 * Drives the running app through a player's own profile: name, avatar, profile screen, season
 * avatars, level frame and summary. One plain test checks how avatar ids are numbered; the others
 * share a fixture that installs the app, taps its way in and lets app time pass before it looks at
 * anything. Its helpers act on whatever view SV_Root holds on top, so a popup has to be open
 * before a name is saved or an avatar chosen, and Back() has to undo views in the order they were
 * opened. Results are read from three sides: the stored profile, the calls the servers received,
 * and the texts and sprites on screen. The two saving journeys also kill the app and come home
 * again, which shows what was really kept.
 */
#include "ads/testing/VideosForTests.h"
#include "analytics/testing/SentEvents.h"
#include "app/registry/Singleton.h"
#include "assets/loading/AddressableAssetsDatabase.h"
#include "battle/seasons/AvatarNotification.h"
#include "battle/seasons/BattleRankingSeasonAvatarPopup.h"
#include "config/ConfigManager.h"
#include "config/flags/EventFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/MenuFlags.h"
#include "engine/base/Format.h"
#include "engine/device/Device.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Assets.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "rankings/boards/UGUI_Leaderboard.h"
#include "rankings/friends/LeaderBoardHomeUGUI.h"
#include "social/profile/Avatar.h"
#include "social/profile/ProfileEditors.h"
#include "social/share/SocialPost.h"
#include "start/testing/RankedPlayer.h"
#include "ui/home/bars/TopBarController.h"
#include "ui/home/profile/UserProfileUGUI.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/widgets/layout/CanvasGroupController.h"
#include "ui/navigation/widgets/pictures/ImageFactory.h"

namespace social {
namespace {

using navigation::SV_Root;

// Name and avatar helpers look into SV_Root::Instance()->top when they are called, so the same
// helper serves a popup that stays open after a refusal and one that was opened anew.
class OwnProfile : public testing::Test, public app::RankedPlayer {
protected:
    void SetUp() override {
        width = 768, height = 1024;  // a tablet, where the popups have least room
        // A fatal failure in SetUp makes googletest skip the test body, so no journey starts on an
        // app that was not installed.
        ASSERT_TRUE(Install());
    }

    // A fixed second of app time, not a wait for a condition. Where a view takes longer, the tests
    // run more time themselves, such as the two seconds after the avatar picker opens.
    void Settle() { app->RunSeconds(1); }
    // The assertion leaves just this helper when the text is not found: the failure is recorded,
    // no time passes, and the calling test goes on.
    void Touch(const std::string& key) {
        ASSERT_TRUE(TapText(key)) << key;
        Settle();
    }
    void Back() {
        app->Back();
        Settle();
    }
    // Reaches the profile tab by message instead of by a tap, so it works from whichever tab is
    // showing. The button is a path below Player/Sheet, which is why both "EditName" and
    // "Portrait/EditAvatar" fit.
    void Edit(const std::string& button) {
        app::MessageBus::Announce({app::MessageBusType::SetSceneType, navigation::MergeSceneType::PROFILE});
        Settle();
        Look("profile-tab");
        Tap(Scenes::FindFirst<home::UserProfileUGUI>()->Object()->FindChild("Player/Sheet/" + button));
        Settle();
    }
    // Writes into the first input field of the top view and presses save, without judging the
    // outcome. A refused name leaves the popup open, so the next call can follow directly.
    void SaveName(const std::string& name) {
        SV_Root::Instance()->top->Object()->GetInChildren<InputField>()->SetText(name);
        Touch("profile.save");
    }
    // Places count from 0, so place 9 is avatar_10. Choosing marks an item in the picker; the
    // profile changes when it is saved.
    void Choose(int place) {
        Tap(SV_Root::Instance()->top->Object()->GetAllInChildren<AvatarSelectItem>().at(place)->Object());
        app->RunSeconds(0.3);
    }
    // Returns the whole board, so that callers can search its labels for a name or its images for
    // an avatar.
    Ref<SceneObject> Boards() {
        app::MessageBus::Announce({app::MessageBusType::SetSceneType, navigation::MergeSceneType::LEADERBOARD});
        app->RunSeconds(2);
        Look("own-row");
        return Scenes::FindFirst<rankings::UGUI_Leaderboard>()->Object();
    }
    // Takes a localization key and looks for the translated text, so the checks hold in whichever
    // language the app runs.
    bool Says(const std::string& key) const { return Find(Localization::Get(key)) != nullptr; }
    static std::string Popup() { return SV_Root::Instance()->CurrentPopup(); }
};

// Sets without a prefix continue one count: 3, then 0, then 2 give avatar_1 to avatar_5, while P
// counts its own 1 to 3. The free ones are counted across the sets: 3 + 3 + 1 = 7, so avatar_4 is
// the last free one and avatar_5 carries the star.
TEST(AvatarIds, SetsWithoutAPrefixShareTheirNumbersAndSevenAreFree) {
    std::string all;
    for (const auto& [id, unlock] : AvatarSelectGroup::AvatarsOf({{"", 3}, {"P", 3}, {"", 0}, {"", 2}}))
        all += id + (unlock == UnlockType::Free ? " " : "* ");
    EXPECT_EQ(all, "avatar_1 avatar_2 avatar_3 Pavatar_1 Pavatar_2 Pavatar_3 avatar_4 avatar_5* ");
}

// Tries refused names first, then a lost connection, then a good name, all in one open popup. The
// stored name may change at the last step alone.
TEST_F(OwnProfile, ANameIsKeptOnlyWhenTheServerHasTakenIt) {
    // Someone else must own the name before the popup tries it, or the server would have no reason
    // to refuse.
    servers.Ask("POST", "profile/spin-off/users", R"({"firebaseId": "other", "name": "Taken"})");
    const auto before = Profile().username;
    Edit("EditName");
    // The inner blank is refused both as a plain space and as the wide ideographic one. The digits
    // are 17 characters long, one more than the accepted name further down.
    for (const auto& [name, text] : {std::pair{"", "name.missing"},
                                     {"a b", "name.invalid"},
                                     {"a　b", "name.invalid"},
                                     {"12345678901234567", "name.invalid"},
                                     {"Taken", "name.taken"}}) {
        SaveName(name);
        EXPECT_TRUE(Says(text)) << name;
    }
    Look("name-taken");
    // With the connection dropped the popup reports 405 and the old name stays. The profile
    // therefore must not be written before the answer has come.
    servers.Fault("profile", {.drop = true});
    SaveName("Mine");
    EXPECT_TRUE(Says("405"));
    EXPECT_EQ(Profile().username, before);

    servers.Heal();
    // Sixteen characters but 18 bytes in UTF-8, because the first one takes three: the limit
    // counts characters. The tag inside has to appear as typed, not be taken for markup.
    const std::string name = "音<b>456789012345";
    SaveName(name);
    EXPECT_EQ(Popup(), "");
    EXPECT_TRUE(Find(name));
    // The same name is also kept in a second field of the profile, and both have to agree.
    EXPECT_EQ(Profile().facebook_name, name);
    // After a new start the name can come just from what was saved, not from memory.
    Kill();
    ASSERT_TRUE(ComeHome());
    EXPECT_EQ(Profile().username, name);
    EXPECT_TRUE(std::ranges::any_of(Boards()->GetAllInChildren<Label>(),
                                    [&](const auto& label) { return label->Text() == name; }));
}

// Follows one locked avatar from the picker through the video, a failed save and a good save to a
// new start. Unlocking and choosing are separate: the video adds the avatar to the unlocked ones,
// and the save alone makes it the player's picture.
TEST_F(OwnProfile, AnAvatarBeyondTheSeventhTakesAVideoAndStays) {
    const auto before = Profile().avatarId;
    Edit("EditName");
    // Goes by way of the name popup's portrait, the second road to the picker. The later tests use
    // the one on the profile tab.
    Tap(SV_Root::Instance()->top->Object()->FindChild("Box/Portrait/EditAvatar"));
    app->RunSeconds(2);
    ASSERT_EQ(Popup(), "EditAvatarPopUp");
    EXPECT_EQ(SV_Root::Instance()->top->Object()->GetAllInChildren<AvatarSelectItem>().size(), 57);
    Look("avatars");
    // Earlier calls are dropped so that the list shows just what this save sends, which has to be
    // nothing while the choice is unchanged.
    servers.ForgetCalls();
    Touch("profile.save");
    EXPECT_TRUE(servers.Calls("profile").empty()) << "it is his already";

    // avatar_10 lies three beyond the seven free ones.
    Choose(9);
    Look("avatar-locked");
    // Set before the button is touched, because that touch starts the video.
    ads::Videos().script.length = 0.5;
    Touch("profile.save");  // which the unlock button covers
    ASSERT_TRUE(app->RunUntil([] { return Profile().unlockedAvatars.Has("avatar_10"); }, 20));
    app->RunSeconds(2);
    EXPECT_FALSE(Says("avatar.unlock"));
    // The avatar is unlocked by now, so a failure here shows that the picture waits for the server
    // while the unlock stays.
    servers.Fault("profile", {.drop = true});
    Touch("profile.save");
    EXPECT_TRUE(Says("405"));
    EXPECT_EQ(Profile().avatarId, before);
    servers.Heal();
    Touch("profile.save");
    EXPECT_EQ(Popup(), "");
    EXPECT_EQ(servers.Calls("profile").back().JsonBody()["avatar"].Text(), "avatar_10");

    Kill();
    ASSERT_TRUE(ComeHome());
    // The board is searched by sprite, since a row shows a picture and no avatar id.
    const auto images = Boards()->GetAllInChildren<Image>();
    const auto own = assets::AddressableAssetsDatabase::GetAvatar("avatar_10").Result();
    EXPECT_TRUE(std::ranges::any_of(images, [&](const auto& image) { return image->sprite == own; }));
    Edit("Portrait/EditAvatar");
    // The picker has to start on the saved avatar and offer it as free, so that the video is not
    // asked for a second time.
    const auto chosen = Scenes::FindFirst<AvatarSelectGroup>()->SelectedItem();
    EXPECT_EQ(chosen->AvatarId(), "avatar_10");
    EXPECT_EQ(chosen->GetUnlockType(), UnlockType::Free);
}

// The picker must read the profile anew at each opening. A choice that was left without saving
// must not linger, and a change made elsewhere must show.
TEST_F(OwnProfile, ThePickerOpensWithWhatTheProfileHoldsByNow) {
    // Opens the picker and returns the item it has selected by itself, before anything is chosen.
    const auto open = [&] {
        Edit("Portrait/EditAvatar");
        app->RunSeconds(1);
        return Scenes::FindFirst<AvatarSelectGroup>()->SelectedItem();
    };
    const auto own = open()->AvatarId();
    Choose(9);
    Back();
    EXPECT_EQ(open()->AvatarId(), own) << "what was only looked at is forgotten";
    EXPECT_FALSE(Says("avatar.unlock"));
    Back();
    Profile().AddUnlockAvatar("avatar_12");  // as an account that is joined brings them
    // Both calls matter: this one decides what is selected, while the unlock before it makes
    // avatar_12, which is beyond the seven, come up as free.
    Profile().SetAvatarId("avatar_12");
    EXPECT_EQ(open()->AvatarId(), "avatar_12");
    EXPECT_EQ(open()->GetUnlockType(), UnlockType::Free);
}

// One long walk over the panels of a single screen. Each Back() sets up the next step, so steps
// cannot be moved or dropped on their own.
TEST_F(OwnProfile, TheScreenGoesFromSettingsToProfileAndShowsSharesItself) {
    // With true the screen opens on Settings. The first Back() then leads to the Profile panel
    // instead of closing the screen.
    SV_Root::Instance()->LoadScreen(navigation::PopupID::UserProfilerPopup, true);
    Settle();
    const auto screen = (*SV_Root::currentScreenView)->Object();
    const auto isOn = [&](const char* panel) {
        return screen->FindChild(panel)->GetComponent<navigation::CanvasGroupController>()->isON();
    };
    EXPECT_TRUE(isOn("Settings"));
    Back();
    ASSERT_TRUE(isOn("Profile"));
    Look("profile-screen");
    // The rows are found by their position relative to the avatar: child 1 of its grandparent.
    // Moving the avatar in the layout moves this lookup, too.
    const auto rows = screen->GetInChildren<Avatar>()->Object()->Parent()->Parent()->Child(1);
    Tap(rows->FindChild("Settings"));
    Settle();
    EXPECT_TRUE(isOn("Settings"));
    Back();
    Tap(rows->FindChild("Sync"));
    Settle();
    Look("profile-sync");
    EXPECT_TRUE(Find(Localization::Get("sync.how")));
    Back();
    ASSERT_TRUE(isOn("Profile"));
    const auto picture = screen->GetInChildren<Avatar>();
    // Differing from the default shows that a real picture has been loaded.
    EXPECT_NE(picture->avatar->sprite, picture->defaultAvatar);
    int opened = 0;
    // Counts addresses instead of opening them. The handler refers to a local variable, so it is
    // taken out again right after the touch.
    OpenAddressesWith([&](const std::string&) { return ++opened; });
    Touch("518");
    OpenAddressesWith({});
    EXPECT_EQ(opened, 1);
    EXPECT_FALSE(Says("518"));
    Tap(rows->FindChild("Leaderboard"));
    Settle();
    EXPECT_EQ(SV_Root::Instance()->CurrentScreen(), "LeaderboardPopup");
    EXPECT_TRUE(Find(Profile().username));
    Look("profile-crowns");
    Back();  // the shares below must find the profile open again

    const auto request = ShareDataRepones::Of(TYPESCENESHARE::rankUp);
    // The fault answers once with 500, so the first share fails and the second, with the same
    // request, goes through.
    servers.Fault("share", {.status = 500, .times = 1});
    SocialPost::Instance()->ShareScreenshot(request);
    Settle();
    // A shield left up after the failure would block the answer button and all that follows.
    EXPECT_FALSE(navigation::SceneManager::Instance()->GetIsLoadingShield());
    Touch("answer.confirm");
    EXPECT_EQ(SV_Root::Instance()->CurrentScreen(), "UserProfilerPopup");
    SocialPost::Instance()->ShareScreenshot(request);
    app->RunSeconds(4);
    ASSERT_TRUE(isOn("Share"));
    // While the profile is open the picture appears in its own Share panel, not in the separate
    // scene.
    EXPECT_FALSE(IsAt("ShowImageShare"));
    Look("profile-share");
    // Holding this reference must not keep the screenshot alive: once the panel is left, the
    // texture is destroyed and the reference tests false.
    const Ref<Texture> texture = screen->FindChild("Share/Box/Picture")->GetComponent<Image>()->sprite->GetTexture();
    Back();
    EXPECT_FALSE(texture);
    EXPECT_FALSE(SocialPost::Instance()->IsBusy());
    // Closing the share leads to the board, not back to the panel from which the share began.
    EXPECT_TRUE(isOn("Leaderboard"));
    Look("profile-board");
    analytics::SentEvents sent;
    Tap(screen->GetInChildren<rankings::LeaderboardProfileUGUI>()->Object());
    Settle();
    EXPECT_EQ(sent.Last("fb_login_click").Get("location").ToText(), "profile");
    Back();
    EXPECT_FALSE(SV_Root::Instance()->HaveScreen());
    EXPECT_FALSE(config::ConfigManager::Instance()->IsOpenUserProfile);
}

// The dot marks season avatars that have not been looked at. Visiting the choice puts it out, and
// the picture picked there has to be on the profile behind it without a reload.
TEST_F(OwnProfile, BothProfilesLeadToTheSeasonsAvatarsAndTheChoiceShowsAtOnce) {
    Profile().BattleModeRanking()->allAvatar = {"CommonFirefly", "RareMoth"};
    SV_Root::Instance()->LoadScreen(navigation::PopupID::UserProfilerPopup);
    Settle();
    const auto screen = (*SV_Root::currentScreenView)->Object();
    const auto dot = screen->GetInChildren<battle::AvatarNotification>()->notification;
    EXPECT_TRUE(dot->IsActive());
    Look("profile-unseen");
    Touch("profile.season_avatars");
    const auto choice = SV_Root::Instance()->top.As<battle::BattleRankingSeasonAvatarPopup>();
    ASSERT_TRUE(choice);
    const auto moth = choice->listBattleRankingSeasonAvatarItem.back();
    // Taken before the tap, as the picture that the profile must show afterwards.
    const auto picture = moth->avatar->sprite;
    Tap(moth->Object());
    Back();
    EXPECT_EQ(screen->GetInChildren<Avatar>()->avatar->sprite, picture);
    EXPECT_FALSE(dot->IsActive());
    Back();

    navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::ProfilePopup);
    Settle();
    Look("summary-moth");
    Tap(SV_Root::Instance()->top->Object()->FindChild("Box/Portrait/SeasonAvatars"));
    app->RunSeconds(2);
    EXPECT_EQ(Popup(), "BattleRankingSeasonAvatarPopup");
}

// Two frames are asked for in a row and the first answer is held back. The frame has to follow the
// latest request, not the latest answer.
TEST_F(OwnProfile, TheFrameIsThatOfTheLastLevelEvenWhenAnEarlierOneComesLate) {
    app::MessageBus::Announce({app::MessageBusType::SetSceneType, navigation::MergeSceneType::PROFILE});
    Settle();
    const auto frame =
        Scenes::FindFirst<home::UserProfileUGUI>()->Object()->GetInChildren<home::AvatarFrameLevelLoader>();
    const auto shown = [&] { return frame->GetComponent<Image>()->sprite; };
    const auto first = Assets::Load<Sprite>("Sprites/avatar_frame/lv1");
    const auto remote = [](int level) {
        return navigation::ImageFactory::GetWithoutCheck(
            Format("https://media.invalid/Sprites/avatar_frame/lv{0}.png", level));
    };
    // Delays just the first picture request, that for level 12, by 3 seconds, so level 25
    // overtakes it.
    servers.Fault("media/Sprites", {.delay = 3, .times = 1});
    frame->LoadSprite(12);
    frame->LoadSprite(25);
    EXPECT_EQ(shown(), first);
    Settle();
    // Checked on its own first, because two empty sprites would also compare equal.
    EXPECT_TRUE(remote(25));
    EXPECT_EQ(shown(), remote(25));
    // One second has passed already and four more follow, so the picture for level 12 has arrived
    // by now and must have been ignored.
    app->RunSeconds(4);
    EXPECT_EQ(shown(), remote(25));
    // Level 1 shows at once, with no time run in between, because its sprite comes with the app.
    frame->LoadSprite(1);
    EXPECT_EQ(shown(), first);

    auto& season = ::app::Singleton::FeatureConfig()->SeasonalUIConfig;
    // The frame stands at level 1 here, so a request for 25 that was still obeyed could show up as
    // a change.
    season.Set(true, {.EnableAvatarFrame = true});
    frame->LoadSprite(25);
    EXPECT_EQ(shown(), first) << "the season has a frame of its own";
}

TEST_F(OwnProfile, TheSummaryShowsTheLevelBarsProgressAndThePictureItsSource) {
    Profile().xp = Profile().NextLevelXP() / 2;
    ::app::Singleton::FeatureConfig()->PlayerLevelConfig.Set(false);
    const auto bar = Scenes::FindFirst<home::TopBarController>()->Object();
    // Switching the bar off and on makes it take up the experience and the setting that were
    // changed after it appeared.
    bar->SetActive(false);
    bar->SetActive(true);
    Settle();
    Look("level-bar");
    Tap(bar->FindChild("Level/Touch"));
    Settle();
    Look("summary");
    EXPECT_TRUE(Find("Lv.1"));
    EXPECT_TRUE(Find(Format("{0}/{1}", Profile().xp, Profile().NextLevelXP())));
    const auto box = SV_Root::Instance()->top->Object()->FindChild("Box");
    // Half of the experience is there, so the lit part is about 390 wide, half of a full bar of
    // some 780.
    EXPECT_NEAR(box->FindChild("Level/Thread/Lit")->GetComponent<RectTransform>()->Width(), 390, 10);
    EXPECT_NEAR(box->FindChild("Totals/Stars")->GetComponent<RectTransform>()->Width(), 810 * 0.3, 1);
    Tap(box->FindChild("Close"));
    Settle();
    EXPECT_EQ(Popup(), "");
    EXPECT_TRUE(IsAt("MergeSceneUI_3"));

    // The avatar type decides the address: digits after "Facebook" become the account in the
    // picture's link, while "Rare_1" is looked up in a folder named by the part before the
    // underscore.
    Profile().BattleModeRanking()->curAvatarType = "Facebook42";
    EXPECT_THAT(Avatar::GetUrlAvatar(), testing::StartsWith("https://social.invalid/42/picture"));
    Profile().BattleModeRanking()->curAvatarType = "Rare_1";
    EXPECT_THAT(Avatar::GetUrlAvatar(), testing::EndsWith("/Rare/Rare_1.png"));

    navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::UserProfilePopUp);
    Settle();
    Look("profile-buttons");
    Touch("name.title");
    EXPECT_EQ(Popup(), "EditUserProfilePopUp");
    for (const auto& [button, popup] : {std::pair{&UserProfilePopUp::OnEditAvatarClicked, "EditAvatarPopUp"},
                                        {&UserProfilePopUp::OnChooseLanguageClicked, "ChooseLanguagePopUp"}}) {
        // Each round begins with the popup of the step before still open, so that one is closed
        // before the profile popup is opened again.
        Back();
        navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::UserProfilePopUp);
        Settle();
        ((*SV_Root::Instance()->top.As<UserProfilePopUp>()).*button)();
        Settle();
        EXPECT_EQ(Popup(), popup);
    }
}

}  // namespace
}  // namespace social
