#include "ui/home/bars/MenuSceneUGUI.h"

namespace home {

REGISTER_COMPONENT(MenuSceneUGUI);

void MenuSceneUGUI::Describe(TypeBuilder<MenuSceneUGUI>& t) { t.Base<SSController>(); }

}  // namespace home
