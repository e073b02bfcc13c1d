// Marks the coming notes at which the player reaches his own best score or a friend's, and shows the next score to
// beat in a banner. The board calls it, but not in duels and challenges; an experiment decides who sees it at all.
#pragma once
#include "engine/draw/Sprite.h"
#include "gameplay/effects/rivals/ProgessFriendPointInTile.h"
#include "notemode/Room.h"

namespace notemode {

class NoteBase;

class ProgessFriendPoint : public Component {
public:
    using Players = std::vector<gameplay::InfoPlayerInSong>;

    Asset<Sprite> avatarDefault, meScore;
    Ref<gameplay::ProgressScoreInGame> progressScore;  // optional

    // Before Init, which otherwise asks the ranking of friends. The highest score first: the walk begins at the end.
    void SetFriends(Players players);
    const Players& ListPlayerRankingForAddToNotes() const { return listPlayerRankingForAddToNotes; }

    void Init();  // only the first game of a scene counts
    static bool CheckNeedShow();
    void GetFriendToShow(NoteBase& note);
    void UpdateProgress();
    void DowloadAvatarAndCache(const std::string& id);
    static void Describe(TypeBuilder<ProgessFriendPoint>& t);

private:
    void ShowProgessOnGameplay();
    void AddMeToNotes(NoteBase& note);
    void AddFriendToNotes(NoteBase& note, const std::string& id) const;
    Asset<Sprite> AvatarOf(const std::string& id) const;

    Players listPlayerRankingForAddToNotes;
    std::map<std::string, Asset<Sprite>> cacheAvatar;
    bool isInit = false;
    bool needAdd = false;        // there are friends left to show
    int indexCheck = 0;          // the next one for a note
    int indexprogress = -1;      // the one in the banner
    int cacheScore = 0;          // the banner's score
    int currentTilesBefore = 0;  // the last note that got a friend
    int hightScore = 0;          // the own best, until it has been marked

    int numTilesForShow = 5;    // so many notes lie between two friends at least
    int numScoreForShow = 10;   // so near, a score is marked
    int minScoreForShow = 100;  // only higher ones are
};

}  // namespace notemode
