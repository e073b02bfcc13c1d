// Fills the panel before a song: its name and artist, the player's best score with stars or crowns, or in the challenge
// modes the player's and the world's best. The gameplay scene calls ApplySongTitle when it sets the board up; the panel
// goes when the run starts. Its labels for names show no markup, for those come from servers.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class Label;
}
namespace player {
struct PlayerSongModel;
}
namespace songs {
class ConfigSongDataItem;
}
namespace navigation {
class VisualState;
}
namespace themes {
class ThemeController;
}

namespace gameplay {

class SongTitleManager : public Component {
public:
    void SetCurrentTheme(const Ref<themes::ThemeController>& theme);
    void ApplySongTitle();
    void SetNormalSongInfor() const;

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<SongTitleManager>& t);

private:
    void OnGameStart(int) { Object()->SetActive(false); }
    void FillPlain(songs::ConfigSongDataItem& song) const;
    void FillSongPanel(const songs::ConfigSongDataItem& song, int best) const;
    void LightStars(int star, int crown) const;

    Ref<Label> lbHightScore, lbSongName;                   // in the state "Normal"
    Ref<Label> lbHightScore1, lbSongName1, lbArtistName1;  // in the state "SongPanel"
    Ref<Label> lbBestScoreChallenge, lbWorldScoreChallenge;
    Ref<SceneObject> videoSongObj;  // may be none
    Ref<SceneObject> challengeObj, normalObj;
    Ref<navigation::VisualState> songTitleVS;
    std::vector<Ref<navigation::VisualState>> stars;  // three stars, then the crowns; state 1 is lit
    Ref<themes::ThemeController> currentTheme;
};

}  // namespace gameplay
