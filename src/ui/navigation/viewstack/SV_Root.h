// The view stack: popups, screens and overlays made from templates under one root that outlives scenes. A view's name
// is that of its template.
//
//     SV_Root::Instance()->LoadPopup(PopupID::LevelUpVFXPopup, level, true, 80);
//
// Popups show one at a time. Those that are queueable wait for the one that is open, each in the scene of the game in
// which it was asked for; others are dropped. While a popup closes, everything waits for its end. A popup that cannot
// be shown leaves a line in the log, and the next one comes.
#pragma once
#include "app/Singletons.h"
#include "ui/navigation/viewstack/SVManager.h"

namespace engine {
class Camera;
class CanvasScaler;
class Template;
}  // namespace engine

namespace navigation {

class SV_Root : public app::MonoSingleton<SV_Root> {
public:
    static constexpr double TIME_INTERVAL_LIMIT = 15;

    // The first one in the scenes, else a new one from its template, with all layers. Any other destroys itself.
    static Ref<SV_Root> Instance();

    void LoadPopup(PopupID id, Value data = {}, bool queueable = true, int priority = 0);
    void LoadPopup(std::string_view name, Value data = {}, bool queueable = true);
    void LoadScreen(PopupID id, Value data = {});
    void LoadScreen(std::string_view name, Value data = {});
    void LoadOverlay(PopupID id, Value data = {});
    void LoadOverlay(std::string_view name, Value data = {});
    // All of them, one after the other.
    void EnqueuePopupFlow(const std::vector<PopupRequest>& requests);

    void Close();  // the open popup
    void OnKeyBack();
    // Each hears OnClose. What waits goes on waiting, until a popup closes or a scene opens.
    void CloseAllPopup() { CloseAllView(TypeView::POPUP); }
    void CloseAllView(TypeView type);
    // What SVView::OnClose does: the view goes, and what it covered comes back.
    Task<> CloseView(Ref<SVView> view);

    bool HavePopup() const { return !Names(TypeView::POPUP).empty(); }
    bool HaveScreen() const { return !Names(TypeView::SCREEN).empty(); }
    bool HavePopupOrScreen() const { return *currentPopupView || *currentScreenView; }
    bool IsPopupLayerBusy() const { return _isPopupLoading || isPopupClosing || top; }
    bool LoadingPopup() const { return false; }
    std::string CurrentPopup() const;
    std::string CurrentScreen() const;
    Ref<SVManager> Layer(TypeView type) const;  // none where the scene has no such layer

    std::vector<Ref<SVManager>> sv_ctrl;
    Ref<SVView> top;  // the open popup
    Ref<RectTransform> canvas;
    Ref<CanvasScaler> canvasScaler;
    Ref<Camera> svCamera;

    static Static<Ref<SVView>> currentPopupView;
    static Static<Ref<SVView>> currentScreenView;
    static Static<Event<std::string>> OnPopupLoaded;
    static Static<Event<std::string>> OnSceneLoaded;

    void OnCreate() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<SV_Root>& t);

private:
    const std::vector<SVHistory>& Names(TypeView type) const;
    void ShowNextPopup();
    Task<> RunPopup(SVHistory request);
    Task<> RunView(TypeView type, SVHistory request);
    Task<Asset<Template>> LoadTemplate(std::string name);
    static Ref<SVView> Reusable(SVManager& layer, const std::string& name);
    void Open(const Ref<SVManager>& layer, const Ref<SVView>& view, const SVHistory& request);
    void ShowWhatIsOpen(const Ref<SVManager>& layer);
    void SetShown(TypeView type, const Ref<SVView>& view);
    void FreeMemory();

    static Static<Ref<SV_Root>> instance;
    bool _isPopupLoading = false;
    bool isPopupClosing = false;
    int _popupLoadToken = 0;  // a load whose number has passed opens nothing
    std::string loadingView;
    double timeInterval = -TIME_INTERVAL_LIMIT;
};

}  // namespace navigation
