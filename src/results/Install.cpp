/*
 * Binds the booking of results and the song suggestions to their interfaces, one instance per
 * scope. Suggestions have their own function, so a scope can offer them without the booking.
 */
#include "results/Install.h"

#include "results/ResultSongListController.h"
#include "results/SongResultProcessor.h"

namespace results {

void DefaultResultSceneInstaller::Install(ContainerBuilder& builder) {
    SceneInstaller::Install(builder);
    builder.Register<SongResultProcessor>(Lifetime::Scoped).As<ISongResultProcessor>();
    InstallSuggestions(builder);
}

void InstallSuggestions(ContainerBuilder& builder) {
    builder.Register<ResultSongListController>(Lifetime::Scoped).As<IResultSongListController>();
}

}  // namespace results
