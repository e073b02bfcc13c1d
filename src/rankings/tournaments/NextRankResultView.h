// The card on the result that tells what the run has done for the player's rank: a tournament's gift that waits, his
// new place in the tournament, else his place in the song's top list. It decides once a result, when it is first
// enabled, and is not seen before it has something to say.
#pragma once
#include "app/Message.h"
#include "engine/base/Static.h"
#include "rankings/tournaments/TournamentRows.h"

namespace rankings {

class NextRankResultView : public Component {
public:
    // None until this result's card is decided; then whether it has something to show.
    static inline Static<std::optional<bool>> FinishRankProcess;

    void ButtonViewRank();

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<NextRankResultView>& t);

private:
    Routine Decide();
    void Init();
    void OnRankChecked(const std::string& answer);
    void ShowSongPlace();
    void ShowCard(bool isShown);
    void OnHideCard(const app::Message&) { ShowCard(false); }

    Ref<SceneObject> card, giftObj;
    RankBadge badge;
    Ref<Label> text, detail;
    bool showTournament = false;  // where its button leads
};

}  // namespace rankings
