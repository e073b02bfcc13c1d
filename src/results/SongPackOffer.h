// Several locked songs for one video, for players who have finished some songs and not opened any by a video yet: the
// feature flag SongPackReward. Home asks for it when the player comes back from a result.
#pragma once

namespace results {

// Opens the offer for a player who is due one: once in a run of the program, and after a claim on another day.
void OfferSongPackWhenDue();

}  // namespace results
