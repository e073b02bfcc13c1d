// Marks the short tile at about which the run will pass a rival's best score, with the rival's picture or, for the
// player's own record, a badge; a banner tells who is next. Whoever knows rivals fills listPlayer before the scene
// controller sets the song up. With an empty list the own record is the only rival, and without a list there is none.
#pragma once
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace app {
class SignalBus;
struct ReplaySignal;
}  // namespace app

namespace gameplay {

class ProgressScoreInGame;
class TileBase;

struct InfoPlayerInSong {
    std::string player_id;  // the social id; may be empty
    std::string player_name;
    int score = 0;
};

class ProgessFriendPointInTile : public Component {
public:
    static constexpr int MIN_SCORE_TO_SHOW = 100;
    static constexpr int SCORE_FOR_ADD_TO_NOTE = 30;  // so near, a rival is marked; also the least gap between two

    std::optional<std::vector<InfoPlayerInSong>> listPlayer;  // the lowest score first

    void OnInitFriendCtrl();  // before the first tiles are set up
    void DowloadAvatarAndCache(const std::string& id);

    void OnCreate() override;
    void OnDisable() override { Listen(false); }
    static void Describe(TypeBuilder<ProgessFriendPointInTile>& t);

private:
    void Listen(bool on);
    void PrepareRivals();
    void BeginAnew();
    const InfoPlayerInSong* Rival(int index) const;  // none outside the list
    Asset<Sprite> AvatarOf(const std::string& id) const;
    void OnTileSetup(const Ref<TileBase>& tile);
    void OnTileHit(const Ref<TileBase>& tile, Vector3 position);
    void UpdateBanner(int score);
    void OnStartInCheckPoint(int star, int score);
    void OnReplay(const app::ReplaySignal&) { BeginAnew(); }

    Asset<Sprite> avatarDefault;
    Asset<Sprite> bestScore;
    Ref<ProgressScoreInGame> bannerFriend;
    Ref<app::SignalBus> _signalBus;

    std::map<std::string, Asset<Sprite>> dic_Avatar;
    int highScore = 0;
    int tileIndexCheck = 0;                                // the next rival to put on a tile
    int bannerTopIndexCheck = -1;                          // the one on the banner
    int indexShowAudio = std::numeric_limits<int>::max();  // the global index of the tile marked last
    bool isListening = false;
};

}  // namespace gameplay
