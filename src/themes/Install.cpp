#include "themes/Install.h"

#include "themes/CosmeticController.h"
#include "themes/ThemeShop.h"

namespace themes {

void InstallThemes(ContainerBuilder& builder, const Ref<CosmeticController>& controller, const Ref<ThemeShop>& shop) {
    if (controller) builder.RegisterInstance(controller);
    if (shop) builder.RegisterInstance(shop).As<IThemeMoodProvider>().As<IThemeManager>();
}

}  // namespace themes
