/*
 * Lays out a grid by arithmetic and keeps objects only for the places near the view. ListItem has
 * a place for each index, ShowedItem maps the shown indexes to their objects, and PoolItem holds
 * the hidden ones. Scrolling leads to ShowWhatIsNear, which moves objects between the last two and
 * has the filler write those newly shown. Whatever changes the number of items must end in
 * RefreshIndex, which brings places, objects and the content's size back in line.
 */
#include "ui/navigation/widgets/lists/LoopListGridLayout.h"

#include "app/kit/ExtendedGameObject.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/ScrollView.h"

namespace navigation {

REGISTER_COMPONENT(LoopListGridItem);
REGISTER_COMPONENT(LoopListGridLayout);

// Places run row by row, with a gap before each column and row. With 3 columns, items of 100 by
// 100 and gaps of 10, index 4 is column 1 of row 1 and lies at (120, -120). The _isShow flag is
// left alone, so a shown place stays shown when it is numbered anew.
void LoopListGridPos::InitPos(int index, const LoopListGridLayout& layout) {
    const auto column = static_cast<float>(index % layout.columns), row = static_cast<float>(index / layout.columns);
    const Vector2 size = layout.OriginItemSize, gap = layout.Padding;
    Index = index;
    position = {size.x * column + gap.x * (column + 1), -(size.y * row + gap.y * (row + 1))};
}

// Both limits move with the content. For items 100 high, a view of 1000 and distances of 100, the
// limits are 200 and -1200; scrolled by 500, places with y between -1600 and -300 count as near.
bool LoopListGridPos::CheckPos(const LoopListGridLayout& layout) const {
    return position.y < layout.TopYLimit + layout.deltaContent &&
           position.y - layout.OriginItemSize.y > layout.BottomYLimit + layout.deltaContent;
}

void LoopListGridItem::Init(const Ref<LoopListGridLayout>& layout, int index) {
    listView = layout;
    PosItem.InitPos(index, *layout);
    PosItem._isShow = true;
    RefreshPos();
}

void LoopListGridItem::RefreshPos() { GetComponent<RectTransform>()->SetAnchoredPosition(PosItem.GetPosFromIndex()); }

void LoopListGridLayout::Describe(TypeBuilder<LoopListGridLayout>& t) {
    using L = LoopListGridLayout;
    t.Base<Component>();
    t.Fields<&L::OriginObj, &L::Padding, &L::TopDistant, &L::BottomDistant, &L::CountItemFit, &L::plusContentY,
             &L::negativeContentY>();
}

void LoopListGridLayout::OnEnable() {
    // Once the scroll view is found, enabling again must not add the handler a second time.
    if (_scrollRect) return;
    _scrollRect = GetComponent<ScrollView>();
    if (_scrollRect) _scrollRect->OnScrolled.Add(this, &LoopListGridLayout::OnScrolled);
}

// ---- setting up

void LoopListGridLayout::InitScrollView(int itemTotalCount, ItemFiller onUpdateItemByIndex) {
    if (!OriginObj || !_scrollRect) return;
    // Until this is true again, scroll events that come from moving the content show nothing.
    _isInit = false;
    // Must come before ListItem is replaced, since RecycleItem clears the flag in the old places.
    for (int index = 0; index < MaxItemCount(); ++index) RecycleItem(index);
    const auto& content = _scrollRect->content;
    content->SetAnchors({0, 1});
    content->SetPivot({0, 1});
    content->SetAnchoredPosition({});
    _scrollRect->StopMovement();
    // The copies are fetched by this component, so the template needs it before the pool is made.
    OriginObj->Object()->GetOrAddComponent<LoopListGridItem>();
    OriginObj->Object()->SetActive(false);

    // Measure reads the size of the view, so the viewport is settled first.
    ResizeViewport();
    Measure();
    CreatePoolItem();
    ListItem.assign(std::max(itemTotalCount, 0), {});
    OnUpdateItemByIndex = std::move(onUpdateItemByIndex);
    _isInit = true;
    RefreshIndex();
}

void LoopListGridLayout::Measure() {
    const Vector2 view = _scrollRect->View()->Size();
    OriginItemSize = OriginObj->Size();
    if (CountItemFit > 0) {
        columns = CountItemFit;
        // A view 340 wide with gaps of 10 and 3 columns gives items of 100: three items and four
        // gaps fill it.
        OriginItemSize.x = (view.x - Padding.x) / static_cast<float>(columns) - Padding.x;
    } else {
        // At least one column, as the column count is a divisor elsewhere.
        columns = std::max(FloorToInt((view.x - Padding.x) / (OriginItemSize.x + Padding.x)), 1);
    }
    OriginObj->SetAnchors({0, 1});
    OriginObj->SetPivot({0, 1});
    OriginObj->SetSize(OriginItemSize);
    // Objects left from an earlier set-up are all in the pool by now and take the new size too.
    for (const auto& item : PoolItem) item->GetComponent<RectTransform>()->SetSize(OriginItemSize);
    TopYLimit = TopDistant + OriginItemSize.y;
    BottomYLimit = -view.y - BottomDistant - OriginItemSize.y;
}

void LoopListGridLayout::ResizeContent() {
    // Rounds up: 7 items in 3 columns need 3 rows. Each row brings the gap above it; below the
    // last there is only plusContentY.
    const auto rows = static_cast<float>((MaxItemCount() + columns - 1) / columns);
    const auto across = static_cast<float>(columns);
    _scrollRect->content->SetSize(
        {OriginItemSize.x * across + Padding.x * (across + 1), rows * (OriginItemSize.y + Padding.y) + plusContentY});
}

void LoopListGridLayout::ResizeViewport() {
    if (const auto& view = _scrollRect->viewport) view->SetOffsetMin(view->OffsetMin().WithY(negativeContentY));
}

// ---- the pool

void LoopListGridLayout::CreatePoolItem() {
    const int TotalItemPool =
        CeilToInt((TopYLimit - BottomYLimit) / std::max(OriginItemSize.y + Padding.y, 1.0f)) * columns;
    while (std::ssize(PoolItem) < TotalItemPool) PoolItem.push_back(CreateAnItemInPool());
}

LoopListGridLayout::Item LoopListGridLayout::CreateAnItemInPool() {
    return app::ExtendedGameObject::Instantiate(OriginObj->Object(), _scrollRect->content->Object())
        ->GetComponent<LoopListGridItem>();
}

LoopListGridLayout::Item LoopListGridLayout::GetLastItemInPool() {
    // An object made here joins the pool when it is recycled, so the pool can grow.
    if (PoolItem.empty()) return CreateAnItemInPool();
    const Item item = PoolItem.front();
    PoolItem.pop_front();
    return item;
}

void LoopListGridLayout::AddItemInPool(const Item& item) {
    item->PosItem._isShow = false;
    item->Object()->SetActive(false);
    PoolItem.push_back(item);
}

// ---- what is shown

LoopListGridLayout::Item LoopListGridLayout::ShownItem(int index) const {
    const auto found = ShowedItem.find(index);
    return found == ShowedItem.end() ? nullptr : found->second;
}

// Those that leave come first, so that a jump needs no new items.
void LoopListGridLayout::ShowWhatIsNear() {
    if (!_isInit) return;
    // The content's y grows as the list is scrolled down; places have negative y, hence the sign.
    deltaContent = -_scrollRect->content->AnchoredPosition().y;
    for (const auto& place : ListItem)
        if (place._isShow && !place.CheckPos(*this)) RecycleItem(place.Index);
    for (int index = 0; index < MaxItemCount(); ++index)
        if (!ListItem[index]._isShow && ListItem[index].CheckPos(*this)) ShowItem(index);
}

void LoopListGridLayout::ShowItem(int index) {
    // Tests and sets the flag in one go, so a place that is already shown takes no second object.
    if (index < 0 || index >= MaxItemCount() || std::exchange(ListItem[index]._isShow, true)) return;
    const Item item = ShowedItem[index] = GetLastItemInPool();
    item->Object()->SetActive(true);
    // The item has its index and position before the filler sees it.
    item->Init(this, index);
    OnUpdateItemByIndex(this, item, index);
}

void LoopListGridLayout::RecycleItem(int index) {
    const auto shown = ShowedItem.extract(index);
    if (!shown) return;
    ListItem[index]._isShow = false;
    if (shown.mapped()) AddItemInPool(shown.mapped());
}

// ---- items that come and go

void LoopListGridLayout::ShiftShown(int from, int by) {
    // The map is built anew, because moving 3 to 4 in place would overwrite the item still at 4.
    for (const auto& [index, item] : std::exchange(ShowedItem, {}))
        ShowedItem[index >= from ? index + by : index] = item;
}

std::vector<LoopListGridLayout::Item> LoopListGridLayout::AddNewItem(const std::vector<int>& indexes) {
    std::vector<Item> added;
    if (!_isInit) return added;
    // Each index counts the insertions before it: for {0, 0} the second new item pushes the first
    // to index 1. An index past the end appends.
    for (const int wanted : indexes) {
        const int index = Clamp(wanted, 0, MaxItemCount());
        ShiftShown(index, 1);
        ListItem.insert(ListItem.begin() + index, {._isShow = true});
        ShowedItem[index] = added.emplace_back(CreateAnItemInPool());
        added.back()->Object()->SetActive(true);
    }
    RefreshIndex();
    return added;
}

void LoopListGridLayout::RemoveThisItem(const Item& item, int index) {
    if (index < 0 || index >= MaxItemCount()) return;
    RecycleItem(index);
    if (item) {
        // RecycleItem may just have put the item into the pool; it must leave before it is
        // destroyed, or it would be handed out again.
        std::erase(PoolItem, item);
        Destroy(item->Object());
    }
    ListItem.erase(ListItem.begin() + index);
    ShiftShown(index, -1);
    RefreshIndex();
}

void LoopListGridLayout::RefreshIndex() {
    for (int index = 0; index < MaxItemCount(); ++index) ListItem[index].InitPos(index, *this);
    // Items already shown only move to their new place; the filler is not called for them again.
    for (const auto& [index, item] : ShowedItem)
        if (item) item->Init(this, index);
    ResizeContent();
    ShowWhatIsNear();
}

// ---- the first finger

void LoopListGridLayout::OnBeginDrag(const PointerEvent& event) {
    if (event.finger == 0) _isDraging = true;
}

void LoopListGridLayout::OnEndDrag(const PointerEvent& event) {
    if (event.finger != 0) return;
    _isDraging = false;
    EndDragAction();
}

}  // namespace navigation
