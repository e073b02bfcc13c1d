// Shows the gift boxes of the run. It pays nothing: the next result does. Only the console's "eventbox" opens it.
#pragma once
#include "results/Room.h"
#include "ui/navigation/viewstack/SVView.h"

namespace results {

class BoxEventCollecting : public navigation::SVView {
public:
    std::vector<Ref<SceneObject>> boxes;

    void OnSet(const Value&) override;
    static void Describe(TypeBuilder<BoxEventCollecting>& t);
};

}  // namespace results
