// Who the player is to our servers, and his profile in the cloud.
#include "devtools/DeveloperEntry.h"
#include "player/session/GlobalService.h"
#include "player/session/UserProfileServices.h"
#include "social/account/NewConflictDataPopup.h"
#include "social/identity/CorPassport.h"
#include "standin/cloud/Cloud.h"
#include "standin/profile/Profiles.h"
#include "standin/testing/StandInForTests.h"
#include "start/testing/Phone.h"
#include "ui/navigation/SceneManager.h"

namespace app {
namespace {

using player::GlobalService;
using player::PlayerDataService;
using player::UserProfileServices;

struct AccountServers {
    standin::StandInForTests servers;
};

class Account : public testing::Test, protected AccountServers, protected Phone {
protected:
    static constexpr auto Id = "stand-in-player";

    Account() { isDrawing = std::getenv("LOOK") != nullptr; }
    void Look(const std::string& name) {
        if (isDrawing) app->WritePicture(std::getenv("LOOK") + ("/account-" + name + ".png"));
    }
    void ComeHome() {
        TurnOff();
        TurnOn();
        ASSERT_TRUE(WaitFor("MergeSceneUI_3", 30));
        app->RunSeconds(1);
    }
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
    void MeetTheConflict() {
        Install(70);
        SignIn();
        EXPECT_EQ(InCloud("ruby"), 70);
        EXPECT_FALSE(GlobalService::Instance()->IsOldUserLogin());
        Install(5);
        SignIn();
        Look("conflict");
    }
    static player::PlayerDataModel& Profile() { return *PlayerDataService::Instance()->GetPlayerData(); }
    int InCloud(const char* field) { return servers.Get<standin::Cloud>().ProfileOf(Id)[field].Int(-1); }
};

TEST_F(Account, ASecondDeviceTakesTheCloudsProfile) {
    MeetTheConflict();
    Choose("conflict.keep_cloud");
    Kill();
    ComeHome();
    EXPECT_EQ(Profile().ruby, 70);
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
    EXPECT_EQ(Profile().ruby, 70);
    EXPECT_EQ(Profile().device_sync_name, "second");
}

TEST_F(Account, ASecondDeviceReplacesTheCloudsProfileAfterASecondQuestion) {
    MeetTheConflict();
    Choose("conflict.keep_device");
    Look("confirm");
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
    for (const auto* account : {Id, ""}) {
        app->Back();
        app->RunSeconds(1);
        EXPECT_EQ(Profile().facebook_id, account);
    }
    GlobalService::Instance()->SyncLocalData();
    app->RunSeconds(1);
    EXPECT_TRUE(servers.Calls("cloud/functions/UpdateUserData").empty());
}

TEST_F(Account, AKillDuringTheConflictLeavesTheCloudsProfileAlone) {
    MeetTheConflict();
    Kill();
    ComeHome();
    GlobalService::Instance()->ReadyForSync(true);  // as an album does when it is bought
    GlobalService::Instance()->SyncLocalData();
    app->RunSeconds(1);
    EXPECT_EQ(InCloud("ruby"), 70);
}

TEST_F(Account, TheOlderConflictAnswersOnce) {
    Install(5);
    std::vector<bool> answers;
    const player::ConflictDataHandle handle{MakeShared<player::PlayerDataModel>(),
                                            {app->Owner(), [&](bool isCloud) { answers.push_back(isCloud); }}};
    navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::ConflictDataPopUp, handle);
    app->RunSeconds(1);
    app->Back();
    TapText("conflict.keep_cloud");
    Choose("conflict.keep_cloud");
    EXPECT_EQ(answers, std::vector{true});
    EXPECT_FALSE(Find(Localization::Get("conflict.title")));
}

TEST_F(Account, AFailingCloudChangesNothingAndEndsInAMessage) {
    Install(70);
    SignIn();
    Install(5);
    for (const standin::Fault fault :
         {standin::Fault{.drop = true}, {.status = 500}, {.delay = 33}, {.garbage = true}}) {
        servers.Heal();
        servers.Fault("cloud/functions/Login", fault);
        SignIn();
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
    servers.Get<standin::Cloud>().MarkForReset(Id, Json::Object({{"ruby", -5}, {"level", 0}, {"coin", 9}}));
    GlobalService::Instance()->SyncLocalData();
    app->RunSeconds(1);
    EXPECT_EQ(std::tuple(Profile().ruby, Profile().level, Profile().coin), std::tuple(0, 1, 9));
}

TEST_F(Account, IdsAreAskedForUntilTheyAreKnownAndThenNoMore) {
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

    servers.ForgetCalls();
    ComeHome();
    EXPECT_EQ(social::CorPassport::Instance->COR_ID(), playerId);
    EXPECT_TRUE(servers.Calls("identity").empty());
    EXPECT_TRUE(servers.Calls("profile").empty());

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
