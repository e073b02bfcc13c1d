// Books a run in the player's profile.
// A face: nothing is booked, and the score comes back as it was.
#pragma once
#include "results/ISongResultProcessor.h"

namespace results {

class SongResultProcessor : public Tracked, public ISongResultProcessor {
public:
    app::SongResultProcessedData Process(const app::SongResultContext& context) override;
};

}  // namespace results
