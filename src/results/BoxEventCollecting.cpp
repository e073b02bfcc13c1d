/*
 * Shows one box for each bonus tile that the run has hit, from the front: with 2 hits, boxes 0 and
 * 1 show.
 */
#include "results/BoxEventCollecting.h"

#include "gameplay/core/Counter.h"

namespace results {

REGISTER_COMPONENT(BoxEventCollecting);

void BoxEventCollecting::Describe(TypeBuilder<BoxEventCollecting>& t) {
    t.Base<SVView>();
    t.Fields<&BoxEventCollecting::boxes>();
}

void BoxEventCollecting::OnSet(const Value&) {
    for (int i = 0; i < std::ssize(boxes); ++i) boxes[i]->SetActive(i < *gameplay::Counter::bonusTileHit);
}

}  // namespace results
