// On the root of a sandbox: a scene in which developers try one thing by itself. It is opened by OpenSandbox, or alone
// by --scene, so it paints its own background. The bars of the menu give way to it, the back key drops it, and each
// opening makes it anew.
#pragma once
#include "devtools/Room.h"
#include "ui/navigation/SSController.h"

namespace devtools {

class SandboxController : public navigation::SSController {
public:
    void OnSet(const Value& data) override;
    void OnHide() override;
    void OnKeyBack() override;
    static void Describe(TypeBuilder<SandboxController>& t);

private:
    bool hasHiddenMenu = false;
};

}  // namespace devtools
