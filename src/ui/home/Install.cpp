/*
 * Registers the filters of the home song list in a scene's container. InstallSongList decides
 * first whether the last song's result is shown at home; if so, suggestions and the flagged
 * category filters go in ahead of the default filter, which is registered in either case.
 */
#include "ui/home/Install.h"

#include "app/registry/Singleton.h"
#include "config/flags/EventFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/MenuFlags.h"
#include "player/session/GlobalService.h"
#include "results/Install.h"
#include "ui/home/songlist/SongFilters.h"

namespace home {

namespace {

// A song has been played, and its result is told here instead of on a screen of its own.
bool ShowsResult() {
    const auto& flag = app::Singleton::FeatureConfig()->SongResult;
    return player::GlobalService::Instance()->CurrentSessionSongPlay() && flag.IsEnabled() &&
           flag.Config().ResultCardLocation == config::ResultCardLocation::Home;
}

template <class Filter>
void AddFilter(ContainerBuilder& builder) {
    // One scoped registration answers to both interfaces. The template keyword is needed because
    // the type Register returns depends on Filter.
    builder.Register<Filter>(Lifetime::Scoped).template As<ISongFilterCache>().template As<ISongFilterStrategy>();
}

void InstallCategories(ContainerBuilder& builder) {
    const auto& flag = app::Singleton::FeatureConfig()->CustomSongCategory;
    if (!flag.IsEnabled()) return;
    const auto offered = flag.Config();
    // A count equal to the requirement is enough; one below it adds no category.
    if (player::GlobalService::Instance()->CountSongStart() < offered.SongStartRequirement) return;
    // CustomCategories is read as a bit mask: 3 would hold the categories valued 1 and 2.
    const auto has = [&](config::CustomSongCategory category) {
        return (static_cast<int>(offered.CustomCategories) & static_cast<int>(category)) != 0;
    };
    if (has(config::CustomSongCategory::Suggested)) AddFilter<SuggestedSongFilterStrategy>(builder);
    if (has(config::CustomSongCategory::YourSong)) AddFilter<YourSongFilterStrategy>(builder);
}

}  // namespace

void InstallSongList(ContainerBuilder& builder) {
    if (ShowsResult()) {
        results::InstallSuggestions(builder);
        InstallCategories(builder);
    }
    // AsSelf also lets it be resolved by its concrete type.
    builder.Register<DefaultSongFilterStrategy>(Lifetime::Scoped).As<ISongFilterStrategy>().AsSelf();
}

}  // namespace home
