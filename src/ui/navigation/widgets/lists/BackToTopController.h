// The button that brings a long list back to its top. It shows while the player is on the way back up, and goes when he
// turns or has arrived.
#pragma once
#include "engine/scene/Component.h"
#include "ui/navigation/Room.h"

namespace engine {
class ScrollView;
}

namespace navigation {

class BackToTopController : public Component {
public:
    Ref<ScrollView> scrollRect;
    Ref<SceneObject> backToTopButton;
    float scrollToTopDuration = 0.5f;  // seconds

    void OnBackToTop();  // the button
    bool IsButtonVisible() const { return isButtonVisible; }

    void OnStart() override;
    static void Describe(TypeBuilder<BackToTopController>& t);

private:
    void OnScrolled(Vector2 position);
    void OnBeginDrag();
    void OnEndDrag();
    void ShowButton(bool isVisible);

    bool isButtonVisible = false;
    Vector2 beginDragPosition;
};

}  // namespace navigation
