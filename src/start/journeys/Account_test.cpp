// Who the player is to our servers, and his profile in the cloud.
#include "devtools/DeveloperEntry.h"
#include "engine/device/CloudFunctions.h"
#include "engine/device/Device.h"
#include "player/session/GlobalService.h"
#include "player/session/UserProfileServices.h"
#include "social/account/NewConflictDataPopup.h"
#include "social/account/SignInButtonGroup.h"
#include "social/account/SignInWithAppleHelper.h"
#include "social/identity/CorPassport.h"
#include "standin/cloud/Cloud.h"
#include "standin/profile/Profiles.h"
#include "standin/testing/StandInForTests.h"
#include "start/testing/Phone.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace app {
namespace {

using player::GlobalService;
using player::PlayerDataService;
using player::UserProfileServices;

// A base of its own, named before Phone, so that the servers stand before the phone is made and
// outlast it. As a member of Account they would come after both bases and go first.
struct AccountServers {
    standin::StandInForTests servers;
};

class Account : public testing::Test, protected AccountServers, protected Phone {
protected:
    static constexpr auto Id = "stand-in-player";

    // Starts the program again on the same device: the saves stay, and home must appear within 30
    // s.
    void ComeHome() {
        TurnOff();
        TurnOn();
        ASSERT_TRUE(WaitFor("MergeSceneUI_3", 30));
        app->RunSeconds(1);
    }
    // Makes the device a new one that knows the game and holds so many diamonds. The cloud keeps
    // what was uploaded before, which is how one phone plays two devices. Diamonds are set last,
    // on the profile of the new start.
    void Install(int diamonds) {
        TurnOff();
        Forget();
        KnowTheGame();
        ComeHome();
        Profile().SetRuby(diamonds);
    }
    void Choose(const std::string& key) {
        EXPECT_TRUE(TapText(key)) << key;
        app->RunSeconds(1.5);
    }
    void SignIn() {
        ASSERT_TRUE(devtools::RunEntry("Account/Sign in"));
        app->RunSeconds(1);
        Look("sign-in");
        Choose("200");
    }
    // Leaves the conflict open on the screen: the first device has uploaded 70 diamonds and 3
    // stars for song 6, the second holds 5 diamonds. So 70 in a later check means the cloud's
    // profile, and 5 the device's.
    void MeetTheConflict() {
        Install(70);
        Profile().UpdateSongDataScore(6, 0, 3, 900, false, "");
        SignIn();
        EXPECT_EQ(InCloud("ruby"), 70);
        EXPECT_FALSE(GlobalService::Instance()->IsOldUserLogin());
        Install(5);
        SignIn();
        Look("conflict");
    }
    // Asked for anew each time, since a start replaces the program that the profile belongs to.
    static player::PlayerDataModel& Profile() { return *PlayerDataService::Instance()->GetPlayerData(); }
    int InCloud(const char* field) { return servers.Get<standin::Cloud>().ProfileOf(Id)[field].Int(-1); }
};

TEST_F(Account, ASecondDeviceTakesTheCloudsProfile) {
    MeetTheConflict();
    Choose("conflict.keep_cloud");
    EXPECT_EQ(Card("Clair de lune")->model->Star(), 3) << "home still stands";
    Kill();
    ComeHome();
    // Read after a kill and a new start, so the cloud's diamonds must have outlived the running
    // program.
    EXPECT_EQ(Profile().ruby, 70);
}

TEST_F(Account, ACountryThatWasGuessedGivesWayToTheFirstAnswer) {
    // Saves a country, starts again and tells what the start has made of it. Without an answer jp
    // stays; the first answer puts us in its place; after that jp is left alone.
    const auto comeHomeFrom = [this](const char* country) {
        Profile().SetCountry(country);
        PlayerDataService::Instance()->ForceSave(true);
        ComeHome();
        return Profile().country;
    };
    servers.Fault("geolocation", {.drop = true});
    Install(0);
    EXPECT_EQ(comeHomeFrom("jp"), "jp");
    servers.Heal();
    EXPECT_EQ(comeHomeFrom("jp"), "us");
    EXPECT_EQ(comeHomeFrom("jp"), "jp") << "only once";
}

// Else the first device would take the second one's upload for its own, and write over it.
TEST_F(Account, ASecondDeviceKeepsItsOwnName) {
    Install(70);
    Profile().device_sync_name = "first";
    SignIn();
    Install(5);
    Profile().device_sync_name = "second";
    SignIn();
    Choose("conflict.keep_cloud");
    // The diamonds come from the cloud, 70 instead of 5, while the name stays that of the device.
    EXPECT_EQ(Profile().ruby, 70);
    EXPECT_EQ(Profile().device_sync_name, "second");
}

TEST_F(Account, ASecondDeviceReplacesTheCloudsProfileAfterASecondQuestion) {
    MeetTheConflict();
    Choose("conflict.keep_device");
    Look("confirm");
    // The first answer alone changes nothing in the cloud; only the yes to the second question
    // replaces 70 by 5.
    EXPECT_EQ(InCloud("ruby"), 70);
    Choose("conflict.sure.yes");
    EXPECT_EQ(InCloud("ruby"), 5);
    Kill();
    ComeHome();
    EXPECT_EQ(Profile().ruby, 5);
    EXPECT_EQ(Profile().index_update, InCloud("index_update"));
}

TEST_F(Account, WhoLeavesTheConflictIsSignedOutAndUploadsNothing) {
    MeetTheConflict();
    Choose("conflict.keep_device");
    // The first Back leads from the second question to the first, with the account still signed
    // in. The next one leaves the conflict and empties the account.
    for (const auto* account : {Id, ""}) {
        app->Back();
        app->RunSeconds(1);
        EXPECT_EQ(Profile().facebook_id, account);
    }
    GlobalService::Instance()->SyncLocalData();
    app->RunSeconds(1);
    EXPECT_TRUE(servers.Calls("cloud/functions/UpdateUserData").empty());
}

TEST_F(Account, WhoLeftTheConflictIsKeptUpAgainFromTheNextStartOn) {
    MeetTheConflict();
    app->Back();
    app->RunSeconds(1);
    ComeHome();
    // Leaving the conflict holds uploads back only until the program starts again; once declared
    // ready, a sync reaches the cloud.
    GlobalService::Instance()->ReadyForSync(true);
    GlobalService::Instance()->SyncLocalData();
    app->RunSeconds(2);
    EXPECT_FALSE(servers.Calls("cloud/functions/UpdateUserData").empty());
}

TEST_F(Account, AKillDuringTheConflictLeavesTheCloudsProfileAlone) {
    MeetTheConflict();
    Kill();
    ComeHome();
    GlobalService::Instance()->ReadyForSync(true);  // as an album does when it is bought
    GlobalService::Instance()->SyncLocalData();
    app->RunSeconds(1);
    // Were the device's 5 here, the sync would have answered the open question in the player's
    // place.
    EXPECT_EQ(InCloud("ruby"), 70);
}

TEST_F(Account, TheOlderConflictAnswersOnce) {
    Install(5);
    std::vector<bool> answers;
    const player::ConflictDataHandle handle{MakeShared<player::PlayerDataModel>(),
                                            {app->Owner(), [&](bool isCloud) { answers.push_back(isCloud); }}};
    const auto open = [&] {
        navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::ConflictDataPopUp, handle);
        app->RunSeconds(1);
    };
    open();
    Choose("conflict.keep_device");
    app->Back();  // only to the first question
    app->RunSeconds(1);
    Choose("conflict.keep_device");
    Choose("conflict.sure.yes");
    // Taking the answers out here leaves the list empty, so the second half counts its own alone.
    EXPECT_EQ(std::exchange(answers, {}), std::vector{false});

    open();
    // Back on the first question gives no answer and does not rule one out. Of the two taps that
    // follow only one may be answered.
    app->Back();
    TapText("conflict.keep_cloud");
    Choose("conflict.keep_cloud");
    EXPECT_EQ(answers, std::vector{true});
    EXPECT_FALSE(Find(Localization::Get("conflict.title")));
}

// The game starts none, but the platform may.
TEST_F(Account, ASignInAtThePlatformBecomesTheProfilesAccount) {
    using social::AppleSignIn;
    using Helper = social::SignInWithAppleHelper;
    Install(70);
    const auto playerId = social::CorPassport::Instance->COR_ID();
    AppleSignIn::Current().OnCompleted.Raise({.error = "refused"});
    app->RunSeconds(1);
    EXPECT_EQ(Helper::UserId(), "");

    bool isTold = false;
    Helper::OnLoggedIn->Add(app->Owner(), [&](bool hasWorked) { isTold = hasWorked; });
    // Drops one login alone, so the same sign-in can succeed when it comes a second time.
    servers.Fault("cloud/functions/Login", {.drop = true, .times = 1});
    AppleSignIn::Current().OnCompleted.Raise({.id = Id, .identityToken = "token"});
    app->RunSeconds(35, 0.1);
    EXPECT_TRUE(Find(Localization::Get("402")));
    EXPECT_EQ(Profile().facebook_id, "");
    app->Back();
    app->RunSeconds(1);

    AppleSignIn::Current().OnCompleted.Raise({.id = Id, .name = "Ana", .identityToken = "token"});
    app->RunSeconds(2);
    EXPECT_TRUE(isTold);
    EXPECT_EQ(Profile().facebook_name, "Ana");
    EXPECT_EQ(InCloud("ruby"), 70);
    EXPECT_NE(social::CorPassport::Instance->COR_ID(), playerId);
    EXPECT_THAT(Settings::GetText("apple_user_id"), testing::HasSubstr(Id));
    EXPECT_FALSE(Helper::IsLoggedIn());

    const auto cloud = std::make_shared<CloudFunctionsStandIn>();
    CloudFunctions::Use(cloud);
    Json linked;
    cloud->Answer("CheckLinkedAccount2", [](const Json&) { return *ReadJson(R"({"result_code": 0, "data": []})"); });
    cloud->Answer("LinkAccount", [&](const Json& parameters) {
        linked = parameters;
        return *ReadJson(R"({"result_code": 0})");
    });
    std::vector<bool> answers;
    // Without an account the answer is false. With one, the empty list of linked accounts lets the
    // linking go on, and it is true.
    for (const auto* account : {"", "friend-of-lamps"}) {
        const auto answer = Helper::CheckAndLinkAccount(account);
        app->RunUntil([&] { return answer.Done(); }, 5);
        answers.push_back(answer.Result());
    }
    EXPECT_EQ(answers, (std::vector{false, true}));
    EXPECT_EQ(linked["facebook_id"].Text(), "friend-of-lamps");
    // The account's details travel as JSON inside a text, so they are read a second time.
    EXPECT_EQ((*ReadJson(linked["account_info"].Text()))["account_id"].Text(), Id);
}

TEST_F(Account, ButtonsOfTheOtherSignInLeadNowhereAndComeToRest) {
    Install(0);
    ASSERT_TRUE(devtools::RunEntry("Account/Link"));
    app->RunSeconds(1);
    Choose("account.link");
    EXPECT_FALSE(Find(Localization::Get("account.link.title")));
    navigation::SceneManager::Instance()->SetLoadingVisible(false);

    const auto buttons = app->Instantiate<social::SignInButtonGroup>("developer/sign_in");
    buttons->GetCredentialState();
    buttons->OnSignInAppleClick();
    EXPECT_TRUE(buttons->isLoggingIn);
    // Leaving the program and coming back without an answer from the platform must end the attempt
    // within 3.2 s, or the buttons would stay busy.
    App::PauseApp(true);
    App::PauseApp(false);
    app->RunSeconds(3.2);
    EXPECT_FALSE(buttons->isLoggingIn);
    buttons->OnSignInAppleClick();
    social::SignInWithAppleHelper::OnLoggedIn->Raise(false);
    EXPECT_FALSE(buttons->isLoggingIn);
    (*navigation::SSSceneManager::m_Instance)->HideLoading(true);  // of the attempt that was given up

    Device().reachability = Reachability::None;
    buttons->OnSignInAppleClick();
    app->RunSeconds(1);
    EXPECT_TRUE(Find(Localization::Get("849")));
    app->Back();
    app->RunSeconds(1);
    buttons->OnLinkAppleClick();
    app->RunSeconds(1);
    EXPECT_TRUE(Find(Localization::Get("account.link.title")));
    app->Back();
    app->RunSeconds(1);
    Destroy(buttons->Object());

    ASSERT_TRUE(devtools::RunEntry("Account/Sign in"));
    app->RunSeconds(1);
    Choose("200");
    EXPECT_TRUE(Find(Localization::Get("402")));
}

TEST_F(Account, WithoutANetworkTheMessageLiesInFront) {
    Install(5);
    Device().reachability = Reachability::None;
    SignIn();
    EXPECT_TRUE(Find(Localization::Get("402")));
    EXPECT_FALSE(navigation::SV_Root::Instance()->HavePopup());
    Choose("answer.ok");
    EXPECT_FALSE(navigation::SceneManager::Instance()->HasPopup());
}

TEST_F(Account, AFailingCloudChangesNothingAndEndsInAMessage) {
    Install(70);
    SignIn();
    Install(5);
    for (const standin::Fault fault :
         {standin::Fault{.drop = true}, {.status = 500}, {.delay = 33}, {.garbage = true}}) {
        // Heal takes back the last round's fault. The device is not installed anew, so its 5
        // diamonds must outlast all four.
        servers.Heal();
        servers.Fault("cloud/functions/Login", fault);
        SignIn();
        // Longer than the delay of 33 s, so that even the late answer falls within the round and
        // must still change nothing.
        app->RunSeconds(35, 0.1);
        EXPECT_TRUE(Find(Localization::Get("402")));
        EXPECT_EQ(Profile().ruby, 5);
        EXPECT_EQ(Profile().facebook_id, "");
        EXPECT_FALSE(GlobalService::Instance()->IsSyncParseDataOK());
        app->Back();
        app->RunSeconds(1);
    }
}

TEST_F(Account, TheServerCanResetAProfileButNotBelowZero) {
    Install(70);
    SignIn();
    // Values below the floor are raised to it: -5 diamonds become 0 and level 0 becomes 1, while 9
    // coins are taken as they are.
    servers.Get<standin::Cloud>().MarkForReset(Id, Json::Object({{"ruby", -5}, {"level", 0}, {"coin", 9}}));
    GlobalService::Instance()->SyncLocalData();
    app->RunSeconds(1);
    EXPECT_EQ(std::tuple(Profile().ruby, Profile().level, Profile().coin), std::tuple(0, 1, 9));

    servers.Get<standin::Cloud>().MarkForReset(Id, Json::Object({{"ruby", 3}, {"level", 4}, {"coin", 12}}));
    bool isIn = false;
    GlobalService::Instance()->LoginAsQuest({app->Owner(), [&](bool answer) { isIn = answer; }});
    app->RunSeconds(1);
    EXPECT_TRUE(isIn);
    EXPECT_EQ(std::tuple(Profile().ruby, Profile().level, Profile().coin), std::tuple(3, 4, 12));
}

TEST_F(Account, EachPlatformHasItsOwnDeviceId) {
    Install(0);
    const Ref<social::CorPassport> passport = *social::CorPassport::Instance;
    // A copy to put back at the end, for Device is shared and its platform and language are
    // changed here.
    const auto own = Device();
    Device().language = "Hebrew";
    std::map<std::string, std::string> ids;
    for (const auto* platform : {"Android", "iOS"}) {
        Device().platform = platform;
        // The saved id is deleted for each platform, so that iOS cannot take over Android's.
        Settings::Delete("cor_device_id");
        for (int start = 0; start < 2; ++start) {
            passport->Init();
            const auto id = passport->COR_DEVICE_ID();
            // The first start files the id, and the second finds it there and must bring the same
            // one.
            EXPECT_EQ(ids.try_emplace(platform, id).first->second, id) << platform;
        }
        EXPECT_EQ(Settings::GetText("cor_device_id"), ids[platform]);
    }
    EXPECT_EQ(ids["Android"], passport->GAID());
    EXPECT_EQ(passport->IDFA(), passport->ADVERTISING_ID());
    EXPECT_EQ(passport->DEVICE_UNIQUE_ID(), own.id);
    EXPECT_EQ(passport->LANGUAGE(), "IW");
    EXPECT_FALSE(passport->IS_TRACKING_ENABLED());
    // The setting still holds the iOS id, yet with the key chain emptied another one is made.
    social::KeyChain::Current().DeleteKeyChain();
    passport->Init();
    EXPECT_NE(passport->COR_DEVICE_ID(), ids["iOS"]);
    Device() = own;
}

TEST_F(Account, IdsAreAskedForUntilTheyAreKnownAndThenNoMore) {
    // The first start gets nonsense from one service and errors from the other, and must stay
    // uninitialized; the next one catches up.
    servers.Fault("identity", {.garbage = true});
    servers.Fault("profile", {.status = 500});
    Install(0);
    EXPECT_FALSE(social::CorPassport::Instance->IsInitialized());
    const auto userId = UserProfileServices::Instance()->FirebaseId();

    servers.Heal();
    ComeHome();
    const auto playerId = social::CorPassport::Instance->COR_ID();
    EXPECT_FALSE(playerId.empty());
    EXPECT_EQ(social::CorPassport::Instance->IPADDRESS(), "127.0.0.1");
    EXPECT_EQ(servers.Get<standin::Profiles>().User(userId)["name"].Text(), Profile().username);

    // Only calls of the third start count from here, and there must be none for ids that are
    // known.
    servers.ForgetCalls();
    ComeHome();
    EXPECT_EQ(social::CorPassport::Instance->COR_ID(), playerId);
    EXPECT_TRUE(servers.Calls("identity").empty());
    EXPECT_TRUE(servers.Calls("profile").empty());

    const Ref<social::CorPassport> passport = *social::CorPassport::Instance;
    // Both logins are put to the same test: another id than the device's, which is also written to
    // the settings.
    for (const auto login : {&social::CorPassport::LoginWithFacebook, &social::CorPassport::LoginWithGoogle}) {
        ((*passport).*login)("token");
        app->RunSeconds(0.5);
        EXPECT_NE(passport->COR_ID(), playerId);
        EXPECT_EQ(Settings::GetText("COR_ID_GENERATE_MAPPING"), passport->COR_ID());
    }
    passport->LogOut();
    app->RunSeconds(0.5);
    EXPECT_EQ(passport->COR_ID(), playerId) << "that of the device";
    passport->LoginWithAmazon("token");

    // Another user already owns the name, so the first change ends in an error and the second,
    // with a free name, in none.
    servers.Ask("POST", "profile/spin-off/users", R"({"firebaseId": "other", "name": "Taken"})");
    std::vector<std::optional<std::string>> errors;
    for (const auto* name : {"Taken", "Free"}) {
        UserProfileServices::Instance()->UpdateUser(
            name, "", {app->Owner(), [&](std::optional<std::string> error) { errors.push_back(error); }});
        app->RunSeconds(0.5);
    }
    EXPECT_EQ(errors, (std::vector<std::optional<std::string>>{"duplicate key: name", std::nullopt}));
}

}  // namespace
}  // namespace app
