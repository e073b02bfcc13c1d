/*
 * Polls the list every frame and turns one question, whether the row's centre lies inside the
 * list's rectangle, into the group's alpha and its hold on touches. An inactive list counts as out
 * of sight.
 */
#include "ui/navigation/widgets/lists/PinnedRow.h"

#include "engine/base/Number.h"
#include "engine/base/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ListView.h"
#include "engine/ui/RectTransform.h"

namespace navigation {

REGISTER_COMPONENT(PinnedRow);

void PinnedRow::Describe(TypeBuilder<PinnedRow>& t) {
    t.Base<Component>();
    t.Fields<&PinnedRow::list, &PinnedRow::group>();
}

void PinnedRow::OnFrame() {
    const auto row = list->Object()->IsActiveInScene() ? list->ShownRow(index) : nullptr;
    const auto window = list->GetComponent<RectTransform>();
    const bool isInSight =
        row && window->Rect().Contains(window->Object()->ToLocal(row->GetComponent<RectTransform>()->WorldCenter()));
    // A full fade takes 0.15 s, so a frame of 0.03 s moves alpha by 0.2. Touches switch at once.
    group->alpha = MoveTowards(group->alpha, isInSight ? 0 : 1, Time::Delta() / 0.15f);
    group->blocksRaycasts = !isInSight;
}

}  // namespace navigation
