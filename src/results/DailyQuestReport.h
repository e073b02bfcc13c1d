// Tells the current daily quest how the run that Counter holds has gone, and saves it. Part of booking a run.
#pragma once
#include "results/Room.h"

namespace results {

void ReportRunToDailyQuests();

}  // namespace results
