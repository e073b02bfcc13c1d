#include "engine/testing/TestApp.h"
#include "rankings/friends/DefeatFriendPopupController.h"
#include "rankings/rows/GlobalLeaderBoardItem_UI.h"
#include "rankings/rows/PlayerPictures.h"
#include "rankings/rows/ShaderAvatar.h"
#include "standin/testing/StandInForTests.h"

namespace rankings {
namespace {

class RankingRows : public testing::Test {
protected:
    static Shared<GlobalRankingPlayer> Player(const char* id, const char* name, const char* country) {
        const auto player = MakeShared<GlobalRankingPlayer>();
        player->user_id = id, player->user_name = name, player->country = country;
        return player;
    }
    std::string PictureOf(const char* part) {
        return row->Object()->FindChild(part)->GetComponent<Image>()->sprite->Name();
    }

    // Declared before the app, so it is built first and outlives it.
    standin::StandInForTests servers;
    TestApp app;
    Ref<GlobalLeaderBoardItem_UI> row = app.Instantiate<GlobalLeaderBoardItem_UI>("rankings/player_row");
};

TEST_F(RankingRows, ARowThatIsUsedAgainLoadsOnlyItsLastPlayersPicture) {
    row->InitUI(2, Player("bot_Bot Alder", "Alder", "JP"));
    EXPECT_EQ(PictureOf("Badge"), "rankings/medal_2");
    EXPECT_TRUE(row->Object()->FindChild("Flag")->IsActive());
    // Shorter than the wait, so the first player's routine finds another id when it wakes.
    app.RunSeconds(0.1);
    // No name, and a country that is not all letters: the row must write "Unknown" and hide the
    // flag.
    const auto second = Player("bot_Bot Heron", "", "../ui/star");
    row->InitUI(5, second);
    app.RunSeconds(1);
    ASSERT_EQ(servers.Calls("social").size(), 1u);
    EXPECT_EQ(servers.Calls("social")[0].path, "/bot_Bot Heron/picture");
    EXPECT_NE(PictureOf("Avatar"), "ui/avatar");
    EXPECT_EQ(PictureOf("Badge"), "rankings/medal_none");
    EXPECT_FALSE(row->Object()->FindChild("Flag")->IsActive());
    EXPECT_EQ(second->user_name, "Unknown");
}

TEST_F(RankingRows, APopupsPictureComesAtOnce) {
    const auto image = row->Object()->FindChild("Avatar")->GetComponent<Image>();
    DefeatFriendPopupController::DownloadFacebookAvatar("bot_Bot Wren", image);
    // Less than a row's wait of 0.2 s, so a picture that is there by now came without it.
    app.RunSeconds(0.15);
    EXPECT_NE(PictureOf("Avatar"), "ui/avatar");
}

TEST_F(RankingRows, ALatePictureIsDroppedAndAHiddenRowWaits) {
    servers.Fault("social", {.delay = 1});
    const auto pal = MakeShared<OnePlayerRankingData>();
    pal->id = "bot_Bot Alder";
    row->InitUI(1, pal);
    // Past the wait: the request is out, but its delayed answer is still on the way.
    app.RunSeconds(0.5);
    row->Object()->SetActive(false);
    // The same id, now from the world's list, so only the kind of list tells that the late picture
    // is unwanted. The hidden row asks for nothing yet.
    row->InitUI(1, Player("bot_Bot Alder", "Alder", ""));
    app.RunSeconds(2);
    EXPECT_EQ(PictureOf("Avatar"), "ui/avatar");
    row->Object()->SetActive(true);
    // Covers the wait of 0.2 s that starts when the row is shown.
    app.RunSeconds(0.3);
    EXPECT_NE(PictureOf("Avatar"), "ui/avatar");
}

TEST_F(RankingRows, AMaskedAvatarHasAMaterialOfItsOwnAndNoTokenIsLogged) {
    const auto avatar = app.Instantiate<ShaderAvatar>("rankings/masked_avatar");
    avatar->SetDefaultAvatar();
    const auto first = avatar->GetMaterial()->GetTexture("_MainTex");
    ASSERT_TRUE(first);
    // Opened before the downloads, so that it covers both.
    const LogLines log;
    int arrived = 0;
    for (const char* id : {"nobody", "bot_Bot Wren"})
        avatar->DownloadFacebookAvatar(SocialPictureUrl(id), {app.Owner(), [&] { ++arrived; }});
    app.RunSeconds(20, 0.1);
    EXPECT_EQ(arrived, 1);
    EXPECT_NE(avatar->GetMaterial()->GetTexture("_MainTex"), first);
    // The shared asset must stay without a texture; only the avatar's own material gets one.
    EXPECT_FALSE(Assets::Load<Material>("avatar_mask")->GetTexture("_MainTex"));
    // Picture addresses hold this word, so a logged address would be counted.
    EXPECT_EQ(log.Count("access_token"), 0);
}

}  // namespace
}  // namespace rankings
