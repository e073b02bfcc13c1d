/*
 * Hands the run's counters to the daily quest service and saves it afterwards. FINISH_SONG counts
 * only from three stars, so a run with 2 stars reports 0 for it.
 */
#include "results/DailyQuestReport.h"

#include "gameplay/core/Counter.h"
#include "player/quests/DailyQuestService.h"

namespace results {

void ReportRunToDailyQuests() {
    using enum config::DAILYQUEST_PARAM;
    using gameplay::Counter;
    const auto quests = player::DailyQuestService::Instance();
    quests->ReportDailyQuest({{STAR_SONG, *Counter::star},
                              {HIT_PERFECT, *Counter::perfect},
                              {SCORE, *Counter::score},
                              {FINISH_SONG, *Counter::star >= 3 ? 1 : 0}},
                             true);
    quests->Save();
}

}  // namespace results
