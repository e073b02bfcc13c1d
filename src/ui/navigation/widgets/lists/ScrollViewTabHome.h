// A row of tabs that scrolls sideways. Whoever uses it names the tabs and hears of each new choice:
//
//     strip->OnClickFilterItemCB = {this, &SongPanel::OnTab};
//     strip->Init({{"All", "All"}, {"Pop", "Pop"}});
//     strip->SetTabActiveByName("All");                       // tells nobody
//
// The chosen tab glides into the middle. Each tab is as wide as its text, and at least as its template.
#pragma once
#include "engine/base/Dictionary.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "ui/navigation/Room.h"

namespace engine {
class RectTransform;
class ScrollView;
}  // namespace engine

namespace navigation {

class ScrollViewTabHome : public Component {
public:
    using Tabs = Dictionary<std::string, std::string>;  // id to text

    Callback<std::string> OnClickFilterItemCB;  // with the id
    std::vector<std::string> mSongTabItem;
    std::vector<std::string> mSongTabIDItem;
    int selectItemIndex = 0;  // -1: none
    Tabs keyValuePairsFilter;
    std::vector<Ref<SceneObject>> tabItemButton;
    float contentWidth = 0;
    static inline Static<float> m_viewportWidthCached{0.0f};  // of all strips, once one has been measured

    void Init(const Tabs& tabs);
    void SetTabActiveByName(const std::string& id);
    // As a tap on it.
    void OnClickFilterItem(int index);
    void OnClickFilterItemNameManual(const std::string& id) { OnClickFilterItem(IndexOf(id)); }
    // The strip becomes as high as told, and the list below makes room.
    void ApplyHeight();

    void OnEnable() override;
    static void Describe(TypeBuilder<ScrollViewTabHome>& t);

private:
    int IndexOf(const std::string& id) const;
    void SetDataButtonGO(int index);
    void RefreshLayout();
    Routine ScrollWhenMeasured();
    void ScrollToSelected();
    float CalculateTargetNormalizedPosition() const;

    Ref<ScrollView> scroll;
    Ref<SceneObject> tabButton;  // the template
    Ref<RectTransform> content;
    Ref<SceneObject> searchPanel;
    Ref<RectTransform> songList;
    float Height = 0;
};

}  // namespace navigation
