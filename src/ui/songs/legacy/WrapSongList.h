// The endless rows of the older song lists. It sits on the content of a scroll view, and moves its children from one
// end to the other as the list scrolls; onInitializeItem then fills them. Real indices run downwards from maxIndex to
// minIndex, so they are 0, -1, -2 and so on.
#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "ui/songs/Room.h"

namespace songcards {

class WrapSongList : public Component {
public:
    Event<Ref<SceneObject>, int, int> onInitializeItem;  // the row, its place among the children, its real index
    int minIndex = 1, maxIndex = 0;                      // no rows
    float itemSize = 195;                                // from row to row
    Ref<SceneObject> empty;                              // seen while there are none; optional

    void Reset();  // to the top, with every row filled anew
    void SortAlphabetically() {}

    void OnLateFrame() override { Wrap(); }
    static void Describe(TypeBuilder<WrapSongList>& t);

private:
    void Wrap();

    std::vector<int> places;  // of each child in the list, from 0
};

}  // namespace songcards
