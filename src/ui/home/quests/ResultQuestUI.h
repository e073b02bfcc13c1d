// A note that comes down from the top edge when missions have advanced, lets their threads fill, and goes again. A drag
// upwards sends it away earlier.
#pragma once
#include "app/Message.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "ui/home/Room.h"
#include "ui/navigation/viewstack/SVView.h"

namespace home {

class ResultQuestUI : public navigation::SVView, public BeginDragHandler, public DragHandler {
public:
    void Refresh();
    void Transition();
    void ButtonClaim();

    void OnCreate() override;
    void OnSet(const Value& data) override;
    void OnAfterShow() override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent&) override {}
    float DragThreshold() const override { return 10; }
    static void Describe(TypeBuilder<ResultQuestUI>& t);

private:
    void OnQuestPackUpdated(const app::Message&) { Refresh(); }
    static void MissionProgress_OnValueChanged(const Ref<Slider>& slider);
    void Leave(float seconds);

    std::vector<Ref<Slider>> missionProgresses;
    std::vector<Ref<Label>> missionNames;
    Ref<SceneObject> buttonClaim;
    Ref<RectTransform> rectTransform;
    Sequence seq;
};

}  // namespace home
