// "More games": a banner for every app that the remote config recommends, tapped or not.
#pragma once
#include "ads/promotion/ItemCrossPromotion.h"
#include "ui/navigation/viewstack/SVView.h"

namespace ads {

class CrossPromotionPopup : public navigation::SVView {
public:
    void OnClickClose() { OnClose(); }

    void OnCreate() override;
    static void Describe(TypeBuilder<CrossPromotionPopup>& t);

private:
    Ref<SceneObject> itemCross;  // a template
    Ref<SceneObject> content;
    std::vector<Ref<ItemCrossPromotion>> arrayItem;  // prepared cells, taken first
    Ref<SceneObject> empty;                          // shown when there is no cell
};

}  // namespace ads
