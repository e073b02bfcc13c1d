/*
 * Decides which of four entrances are open and shows or hides them to match. Doors holds the
 * rules, and both Refresh and Height ask it, so the two follow the same conditions. Nothing is
 * remembered between calls: a changed condition shows on screen only after the next Refresh.
 */
#include "ui/home/songlist/HomeDoors.h"

#include "app/registry/Singleton.h"
#include "config/ABTestManager.h"
#include "config/flags/FeatureConfig.h"
#include "engine/ui/RectTransform.h"
#include "ui/home/bars/HomeTabButton.h"
#include "ui/home/bars/LayoutController.h"

namespace home {

REGISTER_COMPONENT(HomeDoors);

void HomeDoors::Describe(TypeBuilder<HomeDoors>& t) {
    using H = HomeDoors;
    t.Base<Component>();
    t.Fields<&H::discover, &H::duels, &H::quests, &H::themes>();
}

std::array<std::pair<Ref<SceneObject>, bool>, 4> HomeDoors::Doors() const {
    // This governs all four: while the bottom bar is hidden every door is closed and Height gives
    // 0.
    const bool haveCome = !LayoutController::HidesBottomBar();
    return {{{discover, haveCome},
             {duels, haveCome && app::Singleton::FeatureConfig()->BattleMode.IsEnabled()},
             {quests, haveCome && quests->ChildCount() > 0},
             {themes, haveCome && config::ABTestManager::Instance()->EnableCosmeticShop()}}};
}

float HomeDoors::Height() const {
    // Asks the rules and not the objects, so the height is right even before Refresh has switched
    // them.
    const bool isAnyOpen = std::ranges::any_of(Doors(), [](const auto& door) { return door.second; });
    return isAnyOpen ? GetComponent<RectTransform>()->Height() : 0;
}

void HomeDoors::Refresh() const {
    for (const auto& [door, isOpen] : Doors()) door->SetActive(isOpen);
}

// The buttons were hidden when the player came back to the songs, and have missed that.
void HomeDoors::OnEnable() {
    Refresh();
    for (const auto& button : Object()->GetAllInChildren<HomeTabButton>(true)) button->SetActive(false);
}

}  // namespace home
