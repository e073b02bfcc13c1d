/*
 * Reports a scene to SSApplication once the engine says that it is loaded, after setting its
 * cameras to clear depth alone. OnCreate starts to listen, HearOfScene picks out its own scene,
 * and OnLoaded does the work.
 */
#include "ui/navigation/stack/SSRoot.h"

#include "engine/scene/Scenes.h"
#include "ui/navigation/stack/SSApplication.h"

namespace navigation {

REGISTER_COMPONENT(SSRoot);
REGISTER_COMPONENT(SSRootAutoDestroy);

void SSRoot::Describe(TypeBuilder<SSRoot>& t) {
    t.Base<Component>();
    t.Field<&SSRoot::m_Cameras>();
}

void SSRoot::OnCreate() { engine::Scenes::OnLoaded.Add(this, &SSRoot::HearOfScene); }

void SSRoot::HearOfScene(Ref<SceneObject> root) {
    // The event tells of other scenes too.
    if (root != Object()) return;
    engine::Scenes::OnLoaded.Remove(this, &SSRoot::HearOfScene);
    OnLoaded();
}

void SSRoot::OnLoaded() {
    std::erase(m_Cameras, nullptr);
    if (m_Cameras.empty()) m_Cameras = Object()->GetAllInChildren<Camera>(true);
    // One flag for each camera, in the same order: ClearAtLoad goes by the index.
    for (const auto& camera : m_Cameras)
        AllCameraClearFlags.push_back(std::exchange(camera->clear, CameraClear::DepthOnly));
    SSApplication::OnLoaded(Object());
}

CameraClear SSRoot::ClearAtLoad(const Ref<Camera>& camera) const {
    // A camera that is not in the list gets the place behind its end, and so DepthOnly.
    const auto place = std::ranges::find(m_Cameras, camera) - m_Cameras.begin();
    return place < std::ssize(AllCameraClearFlags) ? AllCameraClearFlags[static_cast<std::size_t>(place)]
                                                   : CameraClear::DepthOnly;
}

void SSRootAutoDestroy::OnLoaded() {
    // Those who wait are answered while the root still exists; then the name is forgotten, so that
    // the next request loads the scene anew.
    SSRoot::OnLoaded();
    SSApplication::OnUnloaded(Object()->Name());
    Destroy(Object());
}

}  // namespace navigation
