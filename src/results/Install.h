// What the scopes of the result scene and of the home scene offer once a song has been played.
#pragma once
#include "app/scopes/Installers.h"
#include "results/Room.h"

namespace results {

// The result of an ordinary run; challenges bring an installer of their own.
class DefaultResultSceneInstaller : public app::SceneInstaller {
public:
    void Install(ContainerBuilder& builder) override;
};

// Songs to play next.
void InstallSuggestions(ContainerBuilder& builder);

}  // namespace results
