/*
 * Lists the fields of the song source settings for reading and writing, and hands out the record
 * that applies to this player. The choice is left to ABTestManager, so code that wants the current
 * values asks GetCurrentConfig instead of making an RVDConfig, which would hold bare defaults.
 */
#include "config/remote/RVDConfig.h"

#include "config/ABTestManager.h"

namespace config {

void RVDConfig::Describe(TypeBuilder<RVDConfig>& t) {
    t.Fields<&RVDConfig::recommendAPI, &RVDConfig::urlTutorial, &RVDConfig::urlMainSong, &RVDConfig::urlSongpack,
             &RVDConfig::urlArtist, &RVDConfig::botPos, &RVDConfig::localizeIntro, &RVDConfig::versionMain,
             &RVDConfig::versionTutorial, &RVDConfig::versionPack, &RVDConfig::versionArtist, &RVDConfig::limitRecentID,
             &RVDConfig::minSongStartForRecommend, &RVDConfig::useLongRecommendList, &RVDConfig::songLengthToDisplay,
             &RVDConfig::forceMotif, &RVDConfig::removeTile, &RVDConfig::enable>();
}

Shared<RVDConfig> RVDConfig::GetCurrentConfig() { return ABTestManager::Instance()->ABTestRVD(); }

}  // namespace config
