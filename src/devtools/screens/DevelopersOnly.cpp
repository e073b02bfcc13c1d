#include "devtools/Room.h"
#include "engine/device/Device.h"
#include "engine/scene/Component.h"

namespace devtools {

// On a part of an ordinary screen that is there only with --developer.
class DevelopersOnly : public Component {
public:
    void OnCreate() override { Object()->SetActive(Device().debugBuild); }
    static void Describe(TypeBuilder<DevelopersOnly>& t) { t.Base<Component>(); }
};
REGISTER_COMPONENT(DevelopersOnly);

}  // namespace devtools
