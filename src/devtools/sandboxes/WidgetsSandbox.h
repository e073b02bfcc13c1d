// The scene "Widgets": every shared part and widget, alive. This gives those that need code something to show.
#pragma once
#include "devtools/Room.h"
#include "engine/scene/Component.h"

namespace navigation {
class LoopListGridLayout;
class PagingManager;
class SnapScrollView;
class Tab;
class UITimer;
}  // namespace navigation

namespace devtools {

class WidgetsSandbox : public Component {
public:
    static constexpr int GridItems = 10000;

    // For the page that has just been shown.
    void SetUpLists();
    void SetUpPages();
    void ShowToast();

    void OnStart() override;
    static void Describe(TypeBuilder<WidgetsSandbox>& t);

private:
    void ShowPage(int page);

    Ref<navigation::LoopListGridLayout> grid;
    Ref<navigation::SnapScrollView> pages;
    std::vector<Ref<navigation::PagingManager>> paging;
    std::vector<Ref<navigation::Tab>> tabs;
    Ref<navigation::UITimer> timer;
};

}  // namespace devtools
