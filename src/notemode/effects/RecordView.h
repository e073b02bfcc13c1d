// A row of stars or crowns, of which the first so many are lit. The continue popup shows the next one to reach with
// it, and the older game state those that have been won. Its grid arranges them anew in every frame.
#pragma once
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "notemode/Room.h"

namespace engine {
class CanvasGroup;
class Toggle;
}  // namespace engine

namespace notemode {

class RecordView : public Component {
public:
    std::vector<Ref<Toggle>> recordItem;
    Ref<CanvasGroup> widget;  // else the one beside it

    void SetVisible(bool visible, float fadeDuration);
    void ShowNumRecord(int num, bool hideInactive) const;  // nothing for more than it has
    static void Describe(TypeBuilder<RecordView>& t);

private:
    Tween fade;
};

}  // namespace notemode
