#include "ui/home/songlist/UGUI_Home.h"

namespace home {

REGISTER_COMPONENT(UGUI_Home);

}  // namespace home
