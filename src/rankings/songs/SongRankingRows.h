// One player in the ranking of a song: among friends with his stars or crowns, in the world with his level.
// LevelRankingSongItemView_UI ("rankings/song_row") is the row of SongLevelRanking, LevelRankingItemView
// ("rankings/older_song_row") that of LevelRanking2. Without an entry a row stands for a player who has no result.
#pragma once
#include "rankings/rows/PlayerRow.h"
#include "rankings/songs/RankingRecords.h"

namespace navigation {
class VisualState;
}

namespace rankings {

class LevelRankingSongItemView_UI : public PlayerRow {
public:
    void InitUI(const Shared<InfoPlayerInSong>& entry, int rank);  // from 1
    void InitUIGlobal(const Shared<UserGlobalBySong>& entry);
    void ResetUI(const std::string& country, const std::string& playerId, int rank, const std::string& name, int score);
    void ShowPlayerRank(int count, bool isCrown);
    void HideAllRank();

    static void Describe(TypeBuilder<LevelRankingSongItemView_UI>& t);

private:
    void Prepare(bool isFriend, bool hasEntry);

    Ref<Label> lbIndex, lbUserName, lbScore, multiplierTxt, lbLv;
    std::vector<Ref<Image>> starBar;
    std::vector<Asset<Sprite>> starAndCrown;
    Color starAndCrownHideColor;
    Ref<SceneObject> lvObj;
    Ref<Image> iconTop;
    std::vector<Asset<Sprite>> imgBGIndex;
    Ref<navigation::VisualState> vsMe;
    bool chearPos = false;  // the rank's place follows the shape of the screen
};

// How the older rows show a rank: the first three on a medal, in its colour.
struct MedalPlace {
    Ref<SceneObject> topObj, normalObj;
    Ref<Label> topText, normalText;
    Ref<Image> medal;
    std::vector<Asset<Sprite>> medals;
    std::vector<Color> colors;

    void Show(int rank) const;
    static void Describe(TypeBuilder<MedalPlace>& t);
};

class LevelRankingItemView : public PlayerRow {
public:
    void InitUI(const Shared<InfoPlayerInSong>& entry, int rank);  // from 1
    void InitUIGlobal(const Shared<UserGlobalBySong>& entry);
    void ShowPlayerRank(int count, bool isCrown);
    void HideAllRank(bool showPlaceholder);

    static void Describe(TypeBuilder<LevelRankingItemView>& t);

private:
    void Prepare(bool isFriend, bool hasEntry);
    void Fill(const std::string& country, const std::string& playerId, int rank, const std::string& name, int score);

    MedalPlace place;
    Ref<Label> lbUserName, lbScore, lbLv;
    std::vector<Ref<SceneObject>> listStars, listCrown;
    Ref<SceneObject> starHide, recordCrownObj, lvObj;
};

}  // namespace rankings
