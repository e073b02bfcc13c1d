#include "ui/home/bars/MenuAnimItem.h"

#include "engine/motion/ObjectTweens.h"

namespace home {

REGISTER_COMPONENT(MenuAnimItem);
REGISTER_COMPONENT(AnimMenuControll);

void MenuAnimItem::Describe(TypeBuilder<MenuAnimItem>& t) {
    t.Base<Component>();
    t.Fields<&MenuAnimItem::animIn, &MenuAnimItem::animOut>();
    t.Operations<&MenuAnimItem::SetActive, &MenuAnimItem::SetActiveLocal>();
}

template <class F>
void MenuAnimItem::Slide(F move) {
    coming.Cancel();
    KillTweens(Object());
    coming = AfterReal(this, 0.1, move);
}

void MenuAnimItem::SetActive(bool active) {
    const auto place = active ? animIn : animOut;
    if (!place) return;
    if (Object()->IsActiveInScene()) {
        Slide([this, place] { MoveYTo(Object(), place->Position().y, 0.5f); });
    } else {
        coming.Cancel();
        KillTweens(Object());
        Object()->SetPosition(place->Position());
    }
}

void MenuAnimItem::SetActiveLocal(bool isActive) {
    if (const auto place = isActive ? animIn : animOut)
        Slide([=, this] { MoveLocalYTo(Object(), place->LocalPosition().y, isActive ? 0.25f : 0.6f); });
}

void AnimMenuControll::Describe(TypeBuilder<AnimMenuControll>& t) {
    t.Base<Component>();
    t.Fields<&AnimMenuControll::top, &AnimMenuControll::bot>();
    t.Operations<&AnimMenuControll::SetTop, &AnimMenuControll::SetBot>();
}

void AnimMenuControll::SetTop(bool active) {
    if (top) top->SetActive(active);
}

void AnimMenuControll::SetBot(bool active) {
    if (bot) bot->SetActive(active);
}

}  // namespace home
