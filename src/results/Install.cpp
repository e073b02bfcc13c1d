#include "results/Install.h"

#include "results/SongResultProcessor.h"

namespace results {

void DefaultResultSceneInstaller::Install(ContainerBuilder& builder) {
    SceneInstaller::Install(builder);
    builder.Register<SongResultProcessor>(Lifetime::Scoped).As<ISongResultProcessor>();
}

void InstallSuggestions(ContainerBuilder&) {}

}  // namespace results
