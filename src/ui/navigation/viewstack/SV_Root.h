// The view stack: popups, screens and overlays made from templates under one root that outlives scenes. Popups show one
// at a time; those that are queueable wait for the one that is open.
//
//     SV_Root::Instance()->LoadPopup(PopupID::LevelUpVFXPopup, level, true, 80);
//
// A face: it opens nothing, and says so in its answers.
#pragma once
#include "app/Singletons.h"
#include "ui/navigation/viewstack/SVView.h"

namespace navigation {

// One layer of views. Its own header comes with its behaviour.
class SVManager : public Component {
public:
    TypeView typeView = TypeView::POPUP;
    std::vector<SVHistory> svview_stack;                     // the last one is shown
    Dictionary<Scenes, std::deque<SVHistory>> svview_queue;  // by the game's scene
    std::vector<Ref<SVView>> views;

    int GetViewQueueCount();  // of the current scene
    static void Describe(TypeBuilder<SVManager>& t);
};

struct CloseAllPopupSignal {};

class SV_Root : public app::MonoSingleton<SV_Root> {
public:
    void LoadPopup(PopupID id, Value data = {}, bool queueable = true, int priority = 0);
    void LoadPopup(std::string_view name, Value data = {}, bool queueable = true);
    void LoadScreen(PopupID id, Value data = {});
    void LoadScreen(std::string_view name, Value data = {});
    void LoadOverlay(PopupID id, Value data = {});
    void LoadOverlay(std::string_view name, Value data = {});
    void EnqueuePopupFlow(const std::vector<PopupRequest>& requests);

    void Close();  // the open popup
    void OnKeyBack();
    void CloseAllPopup();
    void CloseAllView(TypeView type);

    bool HavePopup();
    bool HaveScreen();
    bool HavePopupOrScreen() const { return *currentPopupView || *currentScreenView; }
    bool LoadingPopup() const { return false; }
    std::string CurrentPopup();
    std::string CurrentScreen();
    Ref<SVManager> Layer(TypeView type);  // none where the scene has no such layer

    std::vector<Ref<SVManager>> sv_ctrl;
    Ref<SVView> top;  // the open popup

    static Static<Ref<SVView>> currentPopupView;
    static Static<Ref<SVView>> currentScreenView;
    static Static<Event<std::string>> OnPopupLoaded;
    static Static<Event<std::string>> OnSceneLoaded;

    static void Describe(TypeBuilder<SV_Root>& t);
};

}  // namespace navigation
