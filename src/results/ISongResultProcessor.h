// Books the result of a run, once, and tells what it has changed. The scope of the result scene chooses which: the
// profile's records, or those of a challenge.
#pragma once
#include "app/SongResult.h"
#include "results/Room.h"

namespace results {

class ISongResultProcessor {
public:
    virtual ~ISongResultProcessor() = default;
    virtual app::SongResultProcessedData Process(const app::SongResultContext& context) = 0;
};

}  // namespace results
