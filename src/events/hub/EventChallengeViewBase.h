// The whole screen of one challenge. The hub makes it, keeps it hidden, and opens it when its card is tapped.
#pragma once
#include "engine/scene/Component.h"
#include "events/EventChallengeHelper.h"

namespace events {

class EventChallengeViewBase : public Component {
public:
    Event<> OnClose;

    virtual events::EventChallengeType EventChallengeType() const = 0;
    virtual void Init(const Value& data) = 0;
    virtual void Open() { Object()->SetActive(true); }
    virtual void Close() {
        Object()->SetActive(false);
        OnClose.Raise();
    }
    virtual bool ShowNotification() const = 0;  // whether it wants the dot on the hub's tab

    static void Describe(TypeBuilder<EventChallengeViewBase>& t) { t.Base<Component>(); }
};

}  // namespace events
