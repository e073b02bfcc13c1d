#include "ui/home/splash/SplashSceneUGUI.h"

namespace home {

REGISTER_COMPONENT(SplashSceneUGUI);

Static<Ref<SplashSceneUGUI>> SplashSceneUGUI::me;
Static<Event<>> SplashSceneUGUI::OnGameFinishedLoading;

void SplashSceneUGUI::Describe(TypeBuilder<SplashSceneUGUI>& t) { t.Base<SSController>(); }

}  // namespace home
