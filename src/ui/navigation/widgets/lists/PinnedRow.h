// The player's own row, pinned below a list that holds it as well: it fades while that one is in sight, so that he
// never stands there twice. Whoever fills the row says where it lies in the list.
#pragma once
#include "ui/navigation/Room.h"

namespace engine {
class CanvasGroup;
class ListView;
}  // namespace engine

namespace navigation {

class PinnedRow : public Component {
public:
    Ref<ListView> list;
    Ref<CanvasGroup> group;
    int index = -1;  // in the list; less: it is not there

    void OnFrame() override;
    static void Describe(TypeBuilder<PinnedRow>& t);
};

}  // namespace navigation
