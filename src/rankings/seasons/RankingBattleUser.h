// The rows of a battle season's list: a player, and the reward of a band of ranks. Lists use them again, so a picture
// that arrives after the row has been given to another player is not shown.
#pragma once
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "rankings/seasons/SeasonRecords.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace rankings {

class RankingBattleUser : public Component {
public:
    static constexpr auto NO_DATA = "--", LVL = "Lv.";

    void SetData(Shared<RankingBattleModeModel> row);
    static void Describe(TypeBuilder<RankingBattleUser>& t);

protected:
    Asset<Sprite> defaultAvatar;
    Ref<Label> playerName, playerRank, playerLvl, playerPoint;
    Ref<Image> playerAvatar;  // optional
    Ref<Image> playerFlag;    // its parent is shown for any country, also one without a flag
    Shared<RankingBattleModeModel> _data;

private:
    void DownloadAvatar(const std::string& avatarId);
    void DownloadFacebookAvatar(const std::string& id);
    void AddFlag(const std::string& country);
    Callback<const Asset<Sprite>&> ShowWhileWanted();
};

class RankPromotion : public Component {
public:
    Ref<Label> title, content;

    void SetData(const RankingBattleModeModel& model);
    static void Describe(TypeBuilder<RankPromotion>& t);
};

}  // namespace rankings
