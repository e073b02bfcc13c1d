// A player among friends or in the world, by his crowns; its template is "rankings/player_row". His picture is only
// asked for once the row has shown him for 0.2 s, so that a list that flies by loads nothing.
#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "rankings/songs/RankingRecords.h"

namespace navigation {
class VisualState;
}

namespace rankings {

class GlobalLeaderBoardItem_UI : public Component {
public:
    // `index` is the rank, from 1. An entry without a name is given one.
    void InitUI(int index, const Shared<OnePlayerRankingData>& userTop);
    void InitUI(int index, const Shared<GlobalRankingPlayer>& userTop);
    void ResetUI(const std::string& country, int index, const std::string& player_id, const std::string& player_name,
                 int level, int totalCrown);
    void AddFlag(const std::string& country);
    Routine DownloadFacebookAvatar(std::string id, bool isFriend);

    bool isLeadderBoardFriend = false;
    bool inited = false;

    void OnEnable() override;
    static void Describe(TypeBuilder<GlobalLeaderBoardItem_UI>& t);

private:
    Ref<Label> lbIndex, lblUserName, lblTotalGrown, lblLevel;
    Ref<Image> avatar, iconTop, flagIcon;
    std::vector<Asset<Sprite>> imgBGIndex;  // for ranks 1 to 3, and the last for all others
    Asset<Sprite> defaultAvatar;
    Ref<SceneObject> flagParent;
    Ref<navigation::VisualState> vsMe;

    std::string currentID, cachePLayerId;
    bool isFriendCache = false;
    bool loadAvatar = false;  // it was filled while hidden
};

}  // namespace rankings
