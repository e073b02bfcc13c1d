// The icon and the texts of a button that plays a video. The remote config chooses between two icons.
#pragma once
#include "engine/scene/Component.h"
#include "ui/navigation/Room.h"

namespace engine {
class Label;
}

namespace navigation {

class switchAdIcon : public Component {
public:
    std::vector<Ref<Label>> _lbTexts;
    std::vector<Ref<Label>> _lbTextsTMP;
    Ref<SceneObject> oldAd;  // with its label; optional
    Ref<SceneObject> newAd;
    bool isEnabled = false;  // off: both stay as the file has them

    void ChangeButtonText(const std::string& text);

    void OnCreate() override;
    static void Describe(TypeBuilder<switchAdIcon>& t);
};

}  // namespace navigation
