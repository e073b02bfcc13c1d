/*
 * Gathers the switches for tile kinds from the musicalization settings, the feature flags and an
 * A/B test into one plain struct. The values are copied, so a ChartRules does not follow later
 * changes of the settings.
 */
#include "songs/charts/ChartRules.h"

#include "app/registry/Singleton.h"
#include "config/ABTestManager.h"
#include "config/ConfigManager.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/TileFlags.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/NewGameplayConfig.h"
#include "config/remote/RVDConfig.h"
#include "engine/base/Guard.h"

namespace songs {

ChartRules ChartRules::Current() {
    const auto& settings = config::ConfigManager::Instance()->configsFrb->MusicalizationConfig();
    const auto& flags = *app::Singleton::FeatureConfig();
    // forceMotif is on as soon as the setting or the A/B test asks for it.
    // replaceStrongNoteWithSingle is left out here, so it keeps its default of true unless the
    // guarded read below succeeds.
    ChartRules rules{
        .intensity = settings.Intensity().IsEnable(),
        .companionTile = settings.CompanionTile().IsEnable(),
        .sliderTile = settings.SliderTile().IsEnable(),
        .bigTile = settings.BigTile().IsEnable(),
        .longDotTile = settings.LongDotTile().IsEnable(),
        .tempoFollow = settings.TempoFollow().IsEnable(),
        .moodChange = settings.MoodChange().IsEnable(),
        .forceMotif = settings.forceFullMotif || config::ABTestManager::Instance()->ABTestRVD()->forceMotif,
        .allLaneStrong = flags.AllLaneStrongConfig.IsEnabled(),
        .allLaneFlickNote = flags.AllLaneFlickNote.IsEnabled(),
        .spamNote = flags.SpamNote.IsEnabled(),
        .wavyAndFlickNote = flags.WavyAndFlickNote.IsEnabled(),
        .traceNote = flags.TraceNote.IsEnabled(),
    };
    // A damaged setting costs this detail, not all songs.
    Guarded(
        [&] { rules.replaceStrongNoteWithSingle = flags.AllLaneStrongConfig.Config().ReplaceStrongNoteWithSingle; });
    return rules;
}

}  // namespace songs
