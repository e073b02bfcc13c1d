#include "ui/home/UIBoost.h"

namespace home {

REGISTER_COMPONENT(UIBoost);

void UIBoost::Describe(TypeBuilder<UIBoost>& t) { t.Base<Component>(); }

}  // namespace home
