/*
 * Tells whether an item of a list can be seen, by comparing its corners with those of the masks
 * and canvases above it.
 */
#include "ui/songs/ItemInSongList.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Mask.h"
#include "engine/ui/RectTransform.h"

namespace songcards {

void ItemInSongList::Describe(TypeBuilder<ItemInSongList>& t) {
    t.Base<Component>();
    t.Operations<&ItemInSongList::OnClickPlay>();
}

bool ItemInSongList::IsInView() const {
    const auto own = GetComponent<RectTransform>()->Corners();
    for (auto around = Object()->Parent(); around; around = around->Parent()) {
        const auto rect = around->GetComponent<RectTransform>();
        if (!rect || (!around->GetComponent<RectMask>() && !around->GetComponent<Canvas>())) continue;
        const auto view = rect->Corners();
        // Corner 0 holds the smaller x and y and corner 2 the larger, so rectangles that only
        // touch count as apart.
        if (own[2].x <= view[0].x || own[0].x >= view[2].x || own[2].y <= view[0].y || own[0].y >= view[2].y)
            return false;
    }
    return true;
}

}  // namespace songcards
