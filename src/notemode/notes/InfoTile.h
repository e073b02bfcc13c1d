// What the start note tells: the song and the player's best, or in a challenge his and the world's best. Where the
// theme has notes of its own it offers the choice of them.
#pragma once
#include "app/MessageBus.h"
#include "engine/scene/Component.h"
#include "notemode/Room.h"

namespace engine {
class Label;
}

namespace notemode {

class InfoTile : public Component {
public:
    void SetSongInfo(const std::string& title, int score) const;
    void SetScoreInfo() const;

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<InfoTile>& t);

private:
    void OnFinishInitThemes(const app::Message&);
    void ShowChallenge(bool isChallenge) const;

    Ref<Label> lbSongTitle, lbHighScore, lbWorldScore, lbYourScore;  // each lies in a holder, with its caption
    Ref<SceneObject> unlockWithVideo, chooseTiles;                   // optional
};

}  // namespace notemode
