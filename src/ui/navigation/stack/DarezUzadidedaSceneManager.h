// The scene stack of this game: it begins with the splash, and can show the panel of the developers.
#pragma once
#include "ui/navigation/stack/SSSceneManager.h"

namespace navigation {

class DarezUzadidedaSceneManager : public SSSceneManager {
public:
    Ref<SceneObject> gmTool;  // none in builds without the panel
    Ref<SceneObject> approvalProcess;

    // Wakes the panel's object, also when the panel is to be hidden, and gives it.
    Ref<SceneObject> ShowGM(bool isShow);
    void ShowGMApprovalProcess();

    void OnCreate() override;
    void OnFrame() override;
    void OnFirstSceneLoad() override;
    static void Describe(TypeBuilder<DarezUzadidedaSceneManager>& t);
};

}  // namespace navigation
