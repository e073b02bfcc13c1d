// Small panels that show the player between two friends: LeaderBoardHomeUGUI for a home screen, LeaderboardProfileUGUI
// for a profile, LeaderBoardHome for the older menus. They rest on their sign-in prompt; the list, the waiting and the
// retry are for their owners to show. The scene "RankingWidgets" has them all.
#pragma once
#include "app/MessageBus.h"
#include "config/ViewRecords.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "rankings/songs/AllSongRanking.h"
#include "ui/songs/ItemInSongList.h"

namespace navigation {
class EffectButtonCtrl;
class MoveTextBox;
}  // namespace navigation

namespace rankings {

// ---- rows; a text that a row lacks is left out

class FriendsPanelItem : public Component {
public:
    void Init(const OnePlayerRankingData& data, const std::string& index);
    void DownloadFacebookAvatar(const std::string& link);
    static void Describe(TypeBuilder<FriendsPanelItem>& t);

protected:
    virtual void Dress(const OnePlayerRankingData& data, bool isOwn) = 0;

    Ref<Image> avatar;
    Ref<Label> lblTotalCrown, lblTotalStars, lblIndex;

private:
    std::string wanted;  // the picture's address
};

// The player's own row has the colour clDefault and white counts, others are white with black counts.
class LeaderBoardHomeItem : public FriendsPanelItem {
public:
    static void Describe(TypeBuilder<LeaderBoardHomeItem>& t);

private:
    void Dress(const OnePlayerRankingData&, bool isOwn) override;

    Color clDefault;
};

class LeaderBoardHomeItemUGUI : public LeaderBoardHomeItem {
public:
    static void Describe(TypeBuilder<LeaderBoardHomeItemUGUI>& t) { t.Base<LeaderBoardHomeItem>(); }
};

class LeaderboardProfileItemUGUI : public FriendsPanelItem {
public:
    static void Describe(TypeBuilder<LeaderboardProfileItemUGUI>& t);

private:
    void Dress(const OnePlayerRankingData& data, bool isOwn) override;

    Ref<Label> lblName;
    Ref<navigation::MoveTextBox> lblNameMove;
    Ref<Image> ImgBg;
    Asset<Sprite> FriendBg, OwnerBg;
};

// ---- panels

class LeaderBoardHome : public Component {
public:
    using Players = AllSongRanking::Players;

    virtual void SetActive();  // the sign-in prompt
    virtual void RefeshListUser(const Players& topUser);
    void ResetListUser();
    // Three in a row with the player, who stands at `myrank` (from 1); nobody when he is not in the list.
    static Players GetListUserAroundMe(const Players& topUser, int& myrank, Shared<OnePlayerRankingData>& me);

    Ref<SceneObject> login, data, watingAnim;
    bool isLogingFB = false;

    void OnEnable() override { app::MessageBus::Subscribe(Listeners()); }
    void OnDisable() override { app::MessageBus::Unsubscribe(Listeners()); }
    static void Describe(TypeBuilder<LeaderBoardHome>& t);

protected:
    virtual app::MessageBus::Listeners Listeners();

private:
    void OnFinishSyncLevelRanking(const app::Message&);
    void OnFacebookLoginFailed(const app::Message&);

    std::vector<Ref<FriendsPanelItem>> listItem;
};

class LeaderBoardHomeUGUI : public LeaderBoardHome {
public:
    void SetActive() override;
    void RefeshListUser(const Players& topUser) override;
    void OnClickRetry();
    void OnClickItem();
    Routine timeOutLogin();

    Ref<SceneObject> retry;
    bool isWaitingParse = false;  // set by the owner

    void OnEnable() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<LeaderBoardHomeUGUI>& t);

protected:
    virtual double LoginSeconds() const { return 2; }

private:
    app::MessageBus::Listeners Listeners() override;
    void OnFailSyncLevelRanking(const app::Message&);

    Ref<navigation::EffectButtonCtrl> effectButtonCtrl;
    float timerRecheck = 0.5f, deltaTime = 0;
};

class LeaderboardProfileUGUI : public LeaderBoardHomeUGUI {
public:
    static void Describe(TypeBuilder<LeaderboardProfileUGUI>& t) { t.Base<LeaderBoardHomeUGUI>(); }

private:
    double LoginSeconds() const override { return 3; }
};

// The older panel as a cell of the older song list.
class ItemLeaderBoard : public songcards::ItemInSongList {
public:
    void OnEnable() override { ldBoardHome->SetActive(); }
    static void Describe(TypeBuilder<ItemLeaderBoard>& t);

private:
    Ref<LeaderBoardHome> ldBoardHome;
};

// ---- shells of the older panel's own loading, which LevelRankingService has taken over

struct TopQuery {
    std::vector<config::UserCollectGrownModel> data;
};

class LeaderBoardManager : public app::kit::SingletonMono<LeaderBoardManager> {
public:
    using CompleteInitFriendData = Callback<>;

    void LoadFriendsBoard() {}
    void loadGlobalBoard() {}
    void InitializeFriendData() {}
    void GetTopUserFriendsCollectGrown(int /*retry*/) {}
    void GetTopUserGlobalCollectGrown(int /*retry*/) {}

    CompleteInitFriendData onCompleteInitFriendData;
    std::vector<std::string> m_listFriends;

    static void Describe(TypeBuilder<LeaderBoardManager>& t) { t.Base<Component>(); }
};

}  // namespace rankings
