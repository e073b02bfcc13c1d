// A challenge's card in the hub; the whole card is the button. That of the song challenge counts down to its end or
// its next start, and is grey while it waits. Template: "events/card".
#pragma once
#include "engine/scene/Container.h"
#include "events/EventChallengeHelper.h"

namespace engine {
class Button;
class Image;
class Label;
}  // namespace engine
namespace navigation {
class VisualState;
}

namespace events {

class EventChallengeCardView : public Component {
public:
    events::EventChallengeType EventChallengeType{};
    Event<events::EventChallengeType> OnClick;

    virtual void Init(events::EventChallengeType type) { EventChallengeType = type; }

    void OnCreate() override;
    static void Describe(TypeBuilder<EventChallengeCardView>& t);

private:
    Ref<Button> CardButton;
};

class EventChallengeCard : public EventChallengeCardView {
public:
    void Init(events::EventChallengeType type) override;

    void OnEnable() override { Refresh(); }
    static void Describe(TypeBuilder<EventChallengeCard>& t);

private:
    void Refresh();
    Routine CountDown(bool isRunning);

    Ref<Image> background;
    Ref<navigation::VisualState> look;  // by the kind of challenge
    Ref<SceneObject> timerContainer;
    Ref<Label> timeText, timerTitle;

    Ref<Container> _resolver;
    Ref<IEventChallengeController> controller;
    Ref<IEventChallengeTimer> timer;
    RoutineHandle countdown;
};

}  // namespace events
