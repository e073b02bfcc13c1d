// Puts a VisualState into the state that is named like the language, or else into "DEFAULT".
#pragma once
#include "engine/scene/Component.h"
#include "ui/home/Room.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace home {

class UpdateStateForLanguage : public Component {
public:
    void UpdateState();

    void OnEnable() override;
    static void Describe(TypeBuilder<UpdateStateForLanguage>& t);

private:
    Ref<navigation::VisualState> state;
};

}  // namespace home
