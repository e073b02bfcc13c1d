#pragma once
#include "notemode/themes/ActionPhaseBGMainGameController.h"
#include "notemode/themes/PhaseDecor.h"

namespace notemode {

// A theme whose phases are those of a decor.
template <class Theme, class Decor>
class Decorated : public Theme, public Decor {
public:
    void OnChangeActionPhase(const app::Message& m) override { Decor::React(m.data.Get<int>(-1)); }

protected:
    static void DescribeBoth(auto& t) {
        t.template Base<Theme>();
        Decor::DescribeDecor(t);
    }
};

}  // namespace notemode
