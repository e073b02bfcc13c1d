// A grid of any length in the ScrollView beside it, of which only the items near the view exist; those that leave it
// are used again.
//
//     grid->InitScrollView(avatars.size(), {this, &AvatarPicker::FillItem});
//
// All items are copies of one template, and as large as it. For rows of different kinds or heights see ListView.
#pragma once
#include <unordered_map>

#include "engine/ui/PointerEvents.h"
#include "engine/ui/RectTransform.h"
#include "ui/navigation/Room.h"

namespace engine {
class ScrollView;
}

namespace navigation {

class LoopListGridLayout;

// The place of one index.
struct LoopListGridPos {
    int Index = 0;
    Vector2 position;  // of its upper left corner, from that of the content
    bool _isShow = false;

    void InitPos(int index, const LoopListGridLayout& layout);
    Vector2 GetPosFromIndex() const { return position; }
    bool CheckPos(const LoopListGridLayout& layout) const;  // whether it is near the view
};

class LoopListGridItem : public Component {
public:
    LoopListGridPos PosItem;
    Ref<LoopListGridLayout> listView;

    bool IsShow() const { return PosItem._isShow; }
    void Init(const Ref<LoopListGridLayout>& layout, int index);
    void RefreshPos();
};

class LoopListGridLayout : public Component, public BeginDragHandler, public EndDragHandler {
public:
    using Item = Ref<LoopListGridItem>;
    using ItemFiller = Callback<Ref<LoopListGridLayout>, Item, int>;

    Ref<RectTransform> OriginObj;  // the template
    Vector2 Padding{1, 1};
    float TopDistant = 100;  // how far beyond the view items exist, besides their own height
    float BottomDistant = 100;
    int CountItemFit = -1;       // in a row, which they then share; below 0: as many as fit
    float plusContentY = 0;      // room below the last row
    float negativeContentY = 0;  // the view ends so far above its lower edge
    Callback<> EndDragAction;

    void InitScrollView(int itemTotalCount, ItemFiller onUpdateItemByIndex);
    int MaxItemCount() const { return static_cast<int>(ListItem.size()); }
    Item ShownItem(int index) const;  // none while it is far from the view
    bool IsDragging() const { return _isDraging; }

    // The indexes behind them move on or back; the caller fills the new items.
    std::vector<Item> AddNewItem(const std::vector<int>& indexes);
    void RemoveThisItem(const Item& item, int index);

    void ShowItem(int index);
    void RecycleItem(int index);
    void RefreshIndex();
    void ResizeContent();
    void ResizeViewport();

    void OnEnable() override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    static void Describe(TypeBuilder<LoopListGridLayout>& t);

private:
    friend struct LoopListGridPos;

    void Measure();
    void CreatePoolItem();
    Item CreateAnItemInPool();
    Item GetLastItemInPool();
    void AddItemInPool(const Item& item);
    void ShowWhatIsNear();
    void OnScrolled(Vector2) { ShowWhatIsNear(); }
    void ShiftShown(int from, int by);

    Ref<ScrollView> _scrollRect;
    ItemFiller OnUpdateItemByIndex;
    std::vector<LoopListGridPos> ListItem;
    std::deque<Item> PoolItem;
    std::unordered_map<int, Item> ShowedItem;
    Vector2 OriginItemSize;
    int columns = 1;
    float TopYLimit = 0;  // from the view's upper edge
    float BottomYLimit = 0;
    float deltaContent = 0;  // below 0 once it has been scrolled
    bool _isDraging = false;
    bool _isInit = false;
};

}  // namespace navigation
