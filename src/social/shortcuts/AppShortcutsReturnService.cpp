#include "social/shortcuts/AppShortcutsReturnService.h"

namespace social {

void AppShortcutReturnServiceSO::Initialize() {
    _serviceLogic = MakeShared<AppShortcutsReturnService>();
    _serviceLogic->Initialize();
}

void AppShortcutReturnServiceSO::Describe(TypeBuilder<AppShortcutReturnServiceSO>& t) {
    t.Base<app::KeshGDKServiceSO>();
}
REGISTER_TYPE(AppShortcutReturnServiceSO);

}  // namespace social
