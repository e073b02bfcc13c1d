/*
 * Shows a long list with few children: each frame Wrap works out which places are in view and
 * refills only the rows whose place has changed.
 */
#include "ui/songs/legacy/WrapSongList.h"

#include "engine/ui/RectTransform.h"

namespace songcards {

REGISTER_COMPONENT(WrapSongList);

void WrapSongList::Describe(TypeBuilder<WrapSongList>& t) {
    t.Base<Component>();
    t.Fields<&WrapSongList::itemSize, &WrapSongList::empty>();
}

void WrapSongList::Reset() {
    const auto content = GetComponent<RectTransform>();
    content->SetHeight(static_cast<float>(std::max(maxIndex - minIndex + 1, 0)) * itemSize);
    content->SetAnchoredPosition({});
    places.clear();
    Show(empty, maxIndex < minIndex);
    Wrap();
}

void WrapSongList::Wrap() {
    const int children = Object()->ChildCount(), count = maxIndex - minIndex + 1;
    places.resize(children, -1);
    const int above = static_cast<int>(GetComponent<RectTransform>()->AnchoredPosition().y / itemSize);
    // With 20 songs, 8 children and a scroll of 390 at 195 a row, first is 2. Places 2 to 9 are
    // shown, and place 8 reuses child 0 with real index -8. The clamp stops first at 12.
    const int first = std::clamp(above, 0, std::max(count - children, 0));
    for (int place = first; place < std::min(first + children, count); ++place) {
        const int child = place % children;
        if (std::exchange(places[child], place) == place) continue;
        const auto row = Object()->Child(child);
        row->GetComponent<RectTransform>()->SetAnchoredPosition({0, -itemSize * static_cast<float>(place)});
        onInitializeItem.Raise(row, child, maxIndex - place);
    }
}

}  // namespace songcards
