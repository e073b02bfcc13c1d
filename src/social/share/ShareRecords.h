// What the game tells the share service about a moment worth showing, and what the service answers. The field names are
// those of the wire.
#pragma once
#include "engine/draw/Texture.h"
#include "social/Room.h"

namespace social {

enum class TYPESCENESHARE : int {
    normalResultScore = 0,
    friendLeaderboard = 1,
    globalLeaderboard = 2,
    friendSongLeaderboard = 3,
    globalSongLeaderboard = 4,
    multiplayerResult = 5,
    rankUp = 6,
    challengeResult = 7,
};
void Describe(EnumBuilder<TYPESCENESHARE>& e);

struct RawDataUserShare {
    int rank = 0;
    std::optional<std::string> fbId;  // on the player's own row only
    std::optional<std::string> name;  // of others: SocialPost::ParseNameUserToShare
    int totalCrown = 0;
    int level = 0;
    int score = 0;
    bool me = false;

    static RawDataUserShare Placeholder(int rank = 0) { return {.rank = rank, .name = "..."}; }
    static void Describe(TypeBuilder<RawDataUserShare>& t);
};

struct ShareDataUserComparer {
    bool operator()(const RawDataUserShare& a, const RawDataUserShare& b) const { return a.rank < b.rank; }
};

struct ShareDataRepones {
    std::string appId = "cantivo";
    std::string typeScene;  // the name of a TYPESCENESHARE
    std::optional<std::string> fbToken;
    std::optional<std::string> songName;
    int totalFriends = 0;
    int myRank = 0;
    int indexMe = 1;  // on a board: the player's place among the rows in rank order, from 1
    std::vector<RawDataUserShare> rawDataUser;

    static ShareDataRepones Of(TYPESCENESHARE kind);
    // For boards, once the rows are in: fewer than three are sorted, and placeholders follow them.
    void PadBoard();
    // For a duel's result: placeholders up to four rows.
    void PadBattle();

    static void Describe(TypeBuilder<ShareDataRepones>& t);
};

struct IResultShareRequest {
    std::string image, link, title, description;
    Asset<Texture> texture;  // the picture at `image`, once it is here

    static void Describe(TypeBuilder<IResultShareRequest>& t);
};

}  // namespace social
