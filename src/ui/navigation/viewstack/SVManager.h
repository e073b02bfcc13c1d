// A layer of views: screens, popups or overlays. It holds their objects, remembers which ones are open, the last one in
// front, and lets one go while the next one comes. What may open, and when, is SV_Root's business.
#pragma once
#include "ui/navigation/viewstack/SVView.h"

namespace navigation {

class SVManager : public Component {
public:
    TypeView typeView = TypeView::POPUP;
    SVPosition InFrom = SVPosition::Left;
    SVPosition OutTo = SVPosition::Left;
    Ref<CanvasGroup> Fader;  // dims what lies behind the views
    float speed = 1;         // of the fader, in alpha a second
    bool SkipTweenFirstTime = false;
    std::vector<Ref<SVView>> views;

    std::vector<SVHistory> svview_stack;                     // open, the last one is shown
    Dictionary<Scenes, std::deque<SVHistory>> svview_queue;  // waiting, by the game's scene

    // Shows the view of that name in place of the one that is there; without such a view the layer is empty then.
    // None also when nothing changes.
    virtual Ref<SVView> UpdateView(const std::string& to, const Value& data = {});
    void HideTop() { UpdateView(""); }

    Ref<SVView> GetView(std::string_view name) const;
    const Ref<SVView>& GetCurrentView() const { return _current; }  // also while it comes
    bool isBusy() const;
    int GetViewQueueCount() const;  // of the current scene
    std::deque<SVHistory>& Queue() { return svview_queue[CurrentGameScene()]; }

    void Remember(const SVHistory& opened);
    bool Forget(std::string_view name);  // its newest entry; false when it is not open
    bool IsOpen(std::string_view name) const;

    Ref<SVView> Add(const Ref<SceneObject>& original, const std::string& name);
    void Remove(const Ref<SVView>& view);
    // While it is off, buttons of this layer do nothing.
    void SetTouchable(bool on);

    static Vector2 GetSVDirection(SVPosition position);

    void OnCreate() override;
    static void Describe(TypeBuilder<SVManager>& t);

private:
    static Scenes CurrentGameScene();
    Routine Show(Ref<SVView> view, SVPosition position);
    Routine Hide(Ref<SVView> view, SVPosition position);
    Routine Fade(float to);
    void Begin(const Ref<SVView>& view, Routine routine);

    struct Transition {
        Ref<SVView> view;
        RoutineHandle routine;
    };
    std::vector<Transition> lstTransition;
    RoutineHandle fading;
    Ref<SVView> _current;
};

}  // namespace navigation
