/*
 * Fills the widgets that would show nothing without code. OnStart wires the tabs, the timer and
 * the page handler once, while the list and the pages are filled by operations of their own. A
 * change of page and the first set-up both end in ShowPage, which keeps the indicators together.
 */
#include "devtools/sandboxes/WidgetsSandbox.h"

#include "app/SignalBus.h"
#include "app/signals/ProjectSignals.h"
#include "devtools/DeveloperEntry.h"
#include "engine/motion/After.h"
#include "engine/scene/LifetimeScope.h"
#include "engine/ui/Label.h"
#include "ui/navigation/widgets/buttons/Tab.h"
#include "ui/navigation/widgets/lists/LoopListGridLayout.h"
#include "ui/navigation/widgets/lists/PagingManager.h"
#include "ui/navigation/widgets/lists/SnapScrollView.h"
#include "ui/navigation/widgets/texts/SmallLabels.h"

namespace devtools {

REGISTER_COMPONENT(WidgetsSandbox);

void WidgetsSandbox::Describe(TypeBuilder<WidgetsSandbox>& t) {
    using W = WidgetsSandbox;
    t.Base<Component>();
    t.Fields<&W::grid, &W::pages, &W::paging, &W::tabs, &W::timer>();
    t.Operations<&W::SetUpLists, &W::SetUpPages, &W::ShowToast>();
}

void WidgetsSandbox::OnStart() {
    for (const auto& tab : tabs) {
        // Each handler goes through all tabs, its own included, so one tap leaves exactly one
        // selected: of three, tapping the second gives false, true, false.
        tab->SetUp(tab->Object()->Name(), {this, [this, tab] {
                                               for (const auto& other : tabs) other->SetSelected(other == tab);
                                           }});
    }
    // The timer listens to itself, so each completion calls Run. The handler is added before Init
    // so that it is there for the first completion.
    timer->OnComplete.Add(timer, &navigation::UITimer::Run);
    timer->Init(9, true);
    pages->OnPageChanged.Add(this, &WidgetsSandbox::ShowPage);
}

void WidgetsSandbox::SetUpLists() {
    // A grid that has its items is left as it is, so repeated calls do no harm; an inactive one is
    // left for a later call.
    if (grid->MaxItemCount() > 0 || !grid->IsActiveAndEnabled()) return;
    using Grid = navigation::LoopListGridLayout;
    grid->InitScrollView(GridItems, {this, [](Ref<Grid>, Grid::Item item, int index) {
                                         item->Object()->GetInChildren<Label>()->SetText(index + 1);
                                     }});
}

void WidgetsSandbox::SetUpPages() {
    pages->Init({"First", "Second", "Third"});
    // The current page is read when the delay ends, so a change made in the meantime is respected.
    After(this, 0.05, [this] { ShowPage(pages->CurrentPage()); });  // the dots are made in their first frame
}

void WidgetsSandbox::ShowPage(int page) {
    for (const auto& indicator : paging) indicator->ShowIndicator(page);
}

void WidgetsSandbox::ShowToast() {
    // The toast is only requested here; showing it is up to whoever listens on the project's bus.
    LifetimeScope::ProjectScope()->GetContainer()->Resolve<app::SignalBus>()->Fire(
        app::ToastSignal{.Icon = Assets::Load<Sprite>("ui/coin"),
                         .Message = "Not enough coins.",
                         .Position = app::ToastPosition::Bottom});
}

DEVELOPER_ENTRY("Sandboxes/Widgets", From::Home, [] { OpenSandbox("Widgets"); });

}  // namespace devtools
