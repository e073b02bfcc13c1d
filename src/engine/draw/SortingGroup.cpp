/*
 * Copies its order into the renderers it finds at the time of the call; those added later need
 * another call.
 */
#include "engine/draw/SortingGroup.h"

#include "engine/draw/Renderer.h"

namespace engine {

void SortingGroup::SetSortingOrder(int order) {
    sortingOrder = order;
    for (const auto& part : Object()->GetAllInChildren<Renderer>(true)) part->sortingOrder = order;
}

void SortingGroup::Describe(TypeBuilder<SortingGroup>& t) {
    t.Base<Component>();
    t.Field<&SortingGroup::sortingOrder>();
}
REGISTER_COMPONENT(SortingGroup);

}  // namespace engine
