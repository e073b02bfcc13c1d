/*
 * Fills the labels of the start note and switches between its two layouts. SetSongInfo and
 * SetScoreInfo each choose the layout through ShowChallenge and then write their texts, while the
 * choice of notes waits for the message that the themes are ready.
 */
#include "notemode/notes/InfoTile.h"

#include "config/GameConst.h"
#include "engine/ui/Label.h"
#include "notemode/board/Surroundings.h"
#include "notemode/themes/ActionPhaseBGMainGameController.h"
#include "rankings/challenges/ChallengeBestScore.h"

namespace notemode {

REGISTER_COMPONENT(InfoTile);

namespace {

// Without a saved result the score is 0; otherwise it is the best of the current play mode.
int ChallengeScore(const char* key) {
    const auto best = rankings::ChallengeBestScore::Saved(key);
    return best ? best->GetBestScoreByType(Session().playmode) : 0;
}

}  // namespace

void InfoTile::Describe(TypeBuilder<InfoTile>& t) {
    using I = InfoTile;
    t.Base<Component>();
    t.Fields<&I::lbSongTitle, &I::lbHighScore, &I::lbWorldScore, &I::lbYourScore, &I::unlockWithVideo,
             &I::chooseTiles>();
}

void InfoTile::OnEnable() {
    app::MessageBus::Subscribe(app::MessageBusType::finishInitThemes, {this, &InfoTile::OnFinishInitThemes});
}

void InfoTile::OnDisable() {
    // The subscription is removed with the same pair of object and method that OnEnable gave.
    app::MessageBus::Unsubscribe(app::MessageBusType::finishInitThemes, {this, &InfoTile::OnFinishInitThemes});
}

void InfoTile::OnFinishInitThemes(const app::Message&) {
    const auto& id = Session().actionPhaseThemes;
    const auto theme = *CantivoGameplayData::currentThemes;
    // Both built-in ids are excluded before the theme is asked, and a theme that is null offers
    // nothing.
    if (id != "POPULAR" && id != "DEFAULT" && theme && theme->isHaveStyleNote()) Show(chooseTiles, true);
}

void InfoTile::ShowChallenge(bool isChallenge) const {
    Show(unlockWithVideo, false);
    // The parent is switched and not the label, so the caption beside it goes too. Each call sets
    // both pairs, so the start note can change from one layout to the other.
    for (const auto& label : {lbSongTitle, lbHighScore}) label->Object()->Parent()->SetActive(!isChallenge);
    for (const auto& label : {lbYourScore, lbWorldScore}) label->Object()->Parent()->SetActive(isChallenge);
}

void InfoTile::SetSongInfo(const std::string& title, int score) const {
    ShowChallenge(false);
    lbHighScore->SetText(score);
    lbSongTitle->SetText(title);
}

void InfoTile::SetScoreInfo() const {
    ShowChallenge(true);
    lbYourScore->SetText(ChallengeScore(config::GameConst::LOCAL_CHALLENGE_MYSCORE));
    lbWorldScore->SetText(ChallengeScore(config::GameConst::LOCAL_CHALLENGE_WORLDSCORE));
}

}  // namespace notemode
