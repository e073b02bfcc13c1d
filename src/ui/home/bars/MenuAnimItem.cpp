/*
 * Moves a bar between its shown and hidden places, along y only while it slides. Both setters pick
 * a place, then hand Slide a movement, which clears whatever the bar was doing and starts the new
 * one a moment later. The controller passes its calls on to a top and a bottom bar, either of
 * which may be none.
 */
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
    // Both are needed: a movement may still wait for its delay or may already run, and either
    // would pull the bar away from the newer goal.
    coming.Cancel();
    KillTweens(Object());
    coming = AfterReal(this, 0.1, move);
}

// The places lie at the edges of the screen, and the phone may be turned while a bar is on its way: so both put it
// where its place is when it arrives.
void MenuAnimItem::SetActive(bool active) {
    const auto place = active ? animIn : animOut;
    // Without a place the call ends before Slide, so a movement under way goes on.
    if (!place) return;
    if (Object()->IsActiveInScene()) {
        const auto arrive = [this, place] {
            Object()->SetPosition(Object()->Position().XY().WithY(place->Position().y));
        };
        // The height is read when the delay ends, not when the bar was asked.
        Slide([=, this] { MoveYTo(Object(), place->Position().y, 0.5f).OnComplete(this, arrive); });
    } else {
        coming.Cancel();
        KillTweens(Object());
        // A bar out of sight takes over the whole position, x included, not just the height.
        Object()->SetPosition(place->Position());
    }
}

void MenuAnimItem::SetActiveLocal(bool isActive) {
    const auto place = isActive ? animIn : animOut;
    if (!place) return;
    const auto arrive = [this, place] {
        Object()->SetLocalPosition(Object()->LocalPosition().WithY(place->LocalPosition().y));
    };
    Slide([=, this] {
        MoveLocalYTo(Object(), place->LocalPosition().y, isActive ? 0.25f : 0.6f).OnComplete(this, arrive);
    });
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
