// Rows of the small panels that show the player between two friends. A text that a row lacks is left out.
#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "rankings/songs/AllSongRanking.h"

namespace navigation {
class MoveTextBox;
}

namespace rankings {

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

}  // namespace rankings
