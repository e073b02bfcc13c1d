#pragma once
#include "devtools/Room.h"
#include "engine/ui/Label.h"

namespace devtools {

// Whether the next start opens the ad network's test suite.
class GM_IronSourceTestSuite : public Component {
public:
    Ref<Label> text;

    void OnToggle();

    void OnEnable() override;
    static void Describe(TypeBuilder<GM_IronSourceTestSuite>& t);

private:
    void UpdateText();
    bool status = false;
};

}  // namespace devtools
