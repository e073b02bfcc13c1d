#include "results/SongResultProcessor.h"

namespace results {

app::SongResultProcessedData SongResultProcessor::Process(const app::SongResultContext& context) {
    app::SongResultProcessedData booked;
    booked.FinalScore = context.Score;
    return booked;
}

}  // namespace results
