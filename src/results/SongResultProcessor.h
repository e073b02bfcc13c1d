// Books a run in the player's profile: the song's record, experience, and that the song was played to its end. All of
// it is on the disk when Process returns.
#pragma once
#include "results/ISongResultProcessor.h"

namespace results {

class SongResultProcessor : public Tracked, public ISongResultProcessor {
public:
    app::SongResultProcessedData Process(const app::SongResultContext& context) override;
};

}  // namespace results
