// Gives all that is drawn at and below its object one sorting order, so that it lies before or behind others as a
// whole. Among themselves its parts keep the order of the tree.
#pragma once
#include "engine/scene/Component.h"

namespace engine {

class SortingGroup : public Component {
public:
    int SortingOrder() const { return sortingOrder; }
    void SetSortingOrder(int order);

    void OnEnable() override { SetSortingOrder(sortingOrder); }
    static void Describe(TypeBuilder<SortingGroup>& t);

private:
    int sortingOrder = 0;
};

}  // namespace engine
