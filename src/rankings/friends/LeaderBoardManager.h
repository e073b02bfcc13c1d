// Shells of the older panel's own loading, which LevelRankingService has taken over.
#pragma once
#include "app/Singletons.h"
#include "config/ViewRecords.h"
#include "rankings/Room.h"

namespace rankings {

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
