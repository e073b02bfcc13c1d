// A view that only shows that the player has to wait.
#pragma once
#include "ui/navigation/viewstack/SVView.h"

namespace navigation {

class LoadingSV : public SVView {
public:
    static void Describe(TypeBuilder<LoadingSV>& t) { t.Base<SVView>(); }
};

}  // namespace navigation
