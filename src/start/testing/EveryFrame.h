// Calls a test at the end of each frame, through all scenes: EveryFrame::Run([this] { Watch(); });
#pragma once
#include <functional>

#include "engine/scene/Component.h"
#include "engine/scene/Scenes.h"

namespace app {

using namespace engine;

class EveryFrame : public Component {
public:
    static void Run(std::function<void()> call) {
        const auto object = SceneObject::Make("EveryFrame");
        Scenes::KeepAcrossScenes(object);
        object->AddComponent<EveryFrame>()->run = std::move(call);
    }

    void OnLateFrame() override { run(); }
    static void Describe(TypeBuilder<EveryFrame>& t) { t.Base<Component>(); }

private:
    std::function<void()> run;
};

}  // namespace app
