#pragma once
#include "devtools/Room.h"
#include "engine/ui/Label.h"

namespace devtools {

// The actions that were made and run since the start.
class GM_ActionLogs : public Component {
public:
    Ref<Label> actionLogs;
    Ref<SceneObject> testActionBox;

    void CopyToClipboard();
    void ShowTestBox() { Show(testActionBox, true); }

    void OnEnable() override;
    static void Describe(TypeBuilder<GM_ActionLogs>& t);
};

}  // namespace devtools
