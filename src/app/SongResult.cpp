/*
 * Lists the fields of the two result records for TypeBuilder; the members are named one by one, so
 * a new one has to be added here as well.
 */
#include "app/SongResult.h"

namespace app {

void SongResultContext::Describe(TypeBuilder<SongResultContext>& t) {
    using S = SongResultContext;
    t.Fields<&S::SongId, &S::Score, &S::ScoreMultiplier, &S::Star, &S::Crown, &S::NoteTappedCount, &S::Accuracy>();
}

void SongResultProcessedData::Describe(TypeBuilder<SongResultProcessedData>& t) {
    using S = SongResultProcessedData;
    t.Fields<&S::IsNewHigh, &S::FinalScore, &S::Accuracy, &S::RepeatedStarCount, &S::NewStarCount,
             &S::RepeatedCrownCount, &S::NewCrownCount>();
}

}  // namespace app
