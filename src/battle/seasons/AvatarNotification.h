// The dot on a season's avatar that the player has not seen yet, or on a button that leads to them. Choosing any makes
// all that he owns count as seen.
#pragma once
#include "battle/Room.h"
#include "engine/scene/Component.h"

namespace battle {

class AvatarNotification : public Component {
public:
    std::string id;  // empty: it stands for all of them
    Ref<SceneObject> notification;

    void Refresh();

    void OnCreate() override;
    void OnEnable() override { Refresh(); }
    static void Describe(TypeBuilder<AvatarNotification>& t);
};

}  // namespace battle
