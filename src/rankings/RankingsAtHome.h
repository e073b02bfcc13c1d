// Starts what the rankings need from the servers, for the home screen: at a run's first home the player joins the
// tournament, unasked, and his friends and the world's ranking are fetched. A sign-in or a new name fetches
// them anew.
#pragma once
#include "app/Message.h"
#include "app/Singletons.h"
#include "rankings/Room.h"

namespace rankings {

class RankingsAtHome : public app::MonoSingleton<RankingsAtHome> {
public:
    void OnHomeOpened();  // every home shell calls it, each time
    // Joins, or asks again; on his first day this is how the player's score gets there. UpdateHomeTournament follows.
    void CheckTournament();
    bool HasTournament() const { return hasTournament; }

    void OnPauseApp(bool paused) override;
    static void Describe(TypeBuilder<RankingsAtHome>& t) { t.Base<MonoSingleton>(); }

private:
    void OnPlayerChanged(const app::Message&);
    void Check(const std::string& tournamentId, bool mayGoOn);
    void OnChecked(const std::string& text, bool mayGoOn);

    bool hasBegun = false, hasTournament = false;
};

}  // namespace rankings
