// A text followed by how many diamond videos are left today: "Watch a video (3/5)".
#pragma once
#include "ads/Room.h"
#include "app/MessageBus.h"
#include "engine/scene/Component.h"

namespace engine {
class Label;
}

namespace ads {

class LableLimitVideo_UI : public Component {
public:
    Ref<Label> lblLimitVideo;
    std::string localizeID;

    void RefeshUI();

    void OnEnable() override;
    void OnDisable() override { app::MessageBus::Unsubscribe(Listeners()); }
    static void Describe(TypeBuilder<LableLimitVideo_UI>& t);

private:
    app::MessageBus::Listeners Listeners();
    void OnChanged(const app::Message&) { RefeshUI(); }
    Routine Follow();
};

}  // namespace ads
