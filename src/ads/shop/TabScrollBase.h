// A page of the shop: a list that scrolls, and whose items slide out and in sideways, the upper ones first. Its layouts
// rest meanwhile. An item lies at the horizontal position 0 of what holds it.
#pragma once
#include "ads/Room.h"
#include "engine/scene/Component.h"

namespace engine {
class ContentFitter;
class Layout;
class RectTransform;
}  // namespace engine

namespace ads {

class ShopPopup;

enum class TabShopType : int { Currencies = 2, Items = 3 };

class ITabScroll {
public:
    virtual ~ITabScroll() = default;
    // curPos is the side where the items start: -1 left, 0 in place, 1 right.
    virtual void MoveTab(bool isLeft, int curPos) = 0;
    virtual void Cancel() {}
    virtual Ref<SceneObject> gameobject() = 0;
    virtual TabShopType type() const = 0;
};

class TabScrollBase : public Component, public ITabScroll {
public:
    TabShopType type() const override { return TabShopType::Items; }
    Ref<SceneObject> gameobject() override { return Object(); }
    void MoveTab(bool isLeft, int curPos) override;

    // isActive: the page is coming in.
    void MoveTabToLeft(int curPos, bool isActive) { Move(true, curPos, isActive); }
    void MoveTabToRight(int curPos, bool isActive) { Move(false, curPos, isActive); }
    void resetItemsMovePos();
    void scrollTo(float pos);  // then the popup has no position pending
    void LayoutNow();
    bool HasMoreBelow() const;

    void OnStart() override;
    void OnDisable() override { SetLayoutsEnabled(true); }
    static void Describe(TypeBuilder<TabScrollBase>& t);

private:
    void Move(bool isLeft, int curPos, bool isActive);
    Routine Slide(bool isLeft, int curPos);
    void onMoveDone();
    void SetLayoutsEnabled(bool on);

    Ref<ShopPopup> shopPopup;
    std::vector<Ref<RectTransform>> itemsMove;
    std::vector<Ref<Layout>> verticalLayouts;
    std::vector<Ref<ContentFitter>> contentSizeFilters;
    bool cacheIsActive = false;
    RoutineHandle moving;
};

class TabCurrenciesShop : public TabScrollBase {
public:
    TabShopType type() const override { return TabShopType::Currencies; }
    static void Describe(TypeBuilder<TabCurrenciesShop>& t);
};

}  // namespace ads
