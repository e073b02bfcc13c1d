// What a long list shows for one of its cells. A class for each kind of cell derives from it and lies on the root of
// that kind's template:
//
//     void SongCard::Refresh() { title->SetText(data->...); }
//
// A view is used again for other cells, so Refresh sets whatever differs. A tap comes as OnClickButtonCard; a view that
// unfolds then asks its list for the room.
#pragma once
#include "engine/motion/Tween.h"
#include "ui/navigation/widgets/lists/SongListCells.h"

namespace navigation {

class ScrollerController;

class CellView : public Component {
public:
    Shared<BaseCellData> data;  // none for one that stands alone
    int dataIndex = -1;
    float sizeDifference = 0;  // what it grows by when it unfolds, unless its cell says otherwise

    virtual void Refresh() {}
    virtual void OnClickButtonCard() {}

    void OnCreate() override;
    static void Describe(TypeBuilder<CellView>& t);

protected:
    bool IsExpanded() const { return data && data->IsExpanded; }
    // Folds the others up where its cell wants that.
    void SetExpanded(bool on);

private:
    friend class ScrollerController;
    Ref<ScrollerController> list;
    Tween resize;
};

}  // namespace navigation
