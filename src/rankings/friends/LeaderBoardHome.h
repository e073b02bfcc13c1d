// A small panel that shows the player between two friends, for the older menus. It rests on its sign-in prompt; the
// list, the waiting and the retry are for its owner to show. The scene "RankingWidgets" has it and its heirs.
#pragma once
#include "app/MessageBus.h"
#include "rankings/friends/FriendsPanelItem.h"

namespace rankings {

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

}  // namespace rankings
