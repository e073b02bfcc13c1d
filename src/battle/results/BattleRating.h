// How a quick match changes the player's rating. `players` is the room's list, the best first.
#pragma once
#include "battle/client/ServerPlayerView.h"

namespace battle {

using Standings = std::vector<Shared<ServerPlayerView>>;

// The place, from 0, for which he is rated: the last without a score, and behind all who still run when he leaves
// early. It may lie beyond the list.
int RatingPlace(const Standings& players, std::string_view ownSid, bool isFinished);

// Ten points for each player below that place and ten against him for each above, weighted by their ratings. 0 for a
// place outside the list.
int RatingChange(const Standings& players, int place);

}  // namespace battle
