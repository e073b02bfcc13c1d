#include "config/LazyConfigLoader.h"

namespace config {

void LazyConfigLoader::Describe(TypeBuilder<LazyConfigLoader>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(LazyConfigLoader);

}  // namespace config
