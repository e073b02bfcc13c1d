// On the root object of every scene that the scene stack shows. When the whole scene stands it says so, and its cameras
// from then on draw over what lies behind them. Everything that a scene needs lies below this one object.
#pragma once
#include "engine/draw/Camera.h"
#include "ui/navigation/Room.h"

namespace navigation {

class SSRoot : public Component {
public:
    std::vector<Ref<Camera>> m_Cameras;  // all that lie below it where the file names none

    // How the camera wiped the screen before it was told to leave it alone.
    CameraClear ClearAtLoad(const Ref<Camera>& camera) const;

    void OnCreate() override;
    static void Describe(TypeBuilder<SSRoot>& t);

protected:
    virtual void OnLoaded();

private:
    void HearOfScene(Ref<SceneObject> root);

    std::vector<CameraClear> AllCameraClearFlags;  // beside m_Cameras
};

// For the empty scene, which only sweeps the others away: it goes as soon as it has come.
class SSRootAutoDestroy : public SSRoot {
protected:
    void OnLoaded() override;
};

}  // namespace navigation
