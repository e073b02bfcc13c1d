/*
 * Registers each part under the interfaces others ask for and under its own type, so both ways
 * lead to the same instance.
 */
#include "themes/Install.h"

#include "themes/ThemeShop.h"
#include "themes/core/CosmeticController.h"

namespace themes {

void InstallThemes(ContainerBuilder& builder, const Ref<CosmeticController>& controller, const Ref<ThemeShop>& shop) {
    if (controller) builder.RegisterInstance(controller).As<IGameplayCosmeticController>().AsSelf();
    if (shop) builder.RegisterInstance(shop).As<IThemeMoodProvider>().As<IThemeManager>().AsSelf();
}

}  // namespace themes
