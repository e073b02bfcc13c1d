// A row of equal cells in the ScrollView beside it, of which only those in sight exist. Cells that leave on one side
// are filled anew for the other:
//
//     list->SetUp(count, {this, &ThemeShop::OnGetItemByIndex});
#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "themes/Room.h"

namespace engine {
class RectTransform;
}

namespace themes {

class StripList : public Component {
public:
    using Filler = Callback<Ref<SceneObject>, int>;

    void SetUp(int newCount, Filler newFiller);
    Ref<SceneObject> ShownCell(int index) const;  // none when it is out of sight
    void Refresh(int index) const;
    void RefreshShown() const;
    void GlideToStart(float seconds) const;

    void OnLateFrame() override { ShowWhatIsInSight(); }
    static void Describe(TypeBuilder<StripList>& t);

private:
    void ShowWhatIsInSight();
    float Pitch() const;

    Ref<RectTransform> cellTemplate;  // held by the middle of the content's left edge
    float spacing = 0, padding = 0;
    int count = 0;
    Filler filler;
    std::map<int, Ref<RectTransform>> shown;
    std::vector<Ref<RectTransform>> spare;
};

}  // namespace themes
