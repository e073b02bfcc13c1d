// Today's tabs and bars as a screen of the view stack, which lies over the scene until the back key, CloseMergeScene or
// the next scene closes it. Only the developers' panel opens it, with a tab or with nothing for the songs.
#pragma once
#include "app/MessageBus.h"
#include "ui/home/Room.h"
#include "ui/navigation/viewstack/SVView.h"

namespace home {

class ContentSceneController;
class LayoutController;

class MergeSceneUI_2 : public navigation::SVView {
public:
    void OnSet(const Value& tab) override;
    void OnEnable() override;
    void OnStart() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<MergeSceneUI_2>& t);

private:
    app::MessageBus::Listeners Listeners();
    void OnCloseMergeScene(const app::Message&) { OnClose(); }

    Ref<LayoutController> controlLayout;
    Ref<ContentSceneController> controlContentScene;
};

}  // namespace home
