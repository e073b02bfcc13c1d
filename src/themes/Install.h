// What the scope of the gameplay scene offers about the theme on the board; a part that is none is left out.
#pragma once
#include "engine/scene/ContainerBuilder.h"
#include "themes/Room.h"

namespace themes {

class CosmeticController;
class ThemeShop;

void InstallThemes(ContainerBuilder& builder, const Ref<CosmeticController>& controller, const Ref<ThemeShop>& shop);

}  // namespace themes
