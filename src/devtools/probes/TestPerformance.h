// Adds busy work to every frame, to see how a scene fares under load.
#pragma once
#include "devtools/Room.h"
#include "engine/scene/Component.h"

namespace devtools {

class TestPerformance : public Component {
public:
    int count = 10000;

    void OnChangeCount(std::string val);  // for a text field; what is no whole number changes nothing

    void OnFrame() override;
    static void Describe(TypeBuilder<TestPerformance>& t);
};

}  // namespace devtools
