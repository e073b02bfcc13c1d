// A list of any length whose rows are all of one height, drawn by a fixed pool of them. While it scrolls, the rows are
// moved and given to the callback again:
//
//     list->Init(int(songs.size()), {this, &SongList::OnGetItemByIndex});
//
// Rows hang from the upper edge of `itemParent`. The pool has to cover what is seen, and two rows more.
#pragma once
#include "engine/ui/ScrollView.h"
#include "ui/navigation/Room.h"

namespace navigation {

class SimpleLoopListView : public Component {
public:
    // On the root of the row's template, or a class that derives from it.
    class SItem : public Component {
    public:
        int Index = 0;

        void Init(int index, float itemHeight);
        const Ref<RectTransform>& rectTransform();
        static void Describe(TypeBuilder<SItem>& t);

    protected:
        virtual void DoInit(int index) { (void)index; }

    private:
        Ref<RectTransform> rect;
    };
    using Binder = Callback<int, Ref<SItem>>;

    Ref<ScrollView> scrollRect;
    Ref<RectTransform> viewport;
    Ref<RectTransform> content;     // its place tells how far the list has scrolled
    Ref<RectTransform> itemParent;  // is made as high as all rows together
    Ref<SceneObject> itemPrefab;
    int poolObjectNumber = 0;
    float itemHeight = 150;

    // Builds the list anew, at its top.
    void Init(int itemCount, Binder onGetItemByIndex);
    // Rows have come or gone at its end; the list stays where it has been scrolled to.
    void SetCount(int itemCount);
    const std::vector<Ref<SItem>>& Rows() const { return poolObjects; }  // from the top; spare ones are inactive

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<SimpleLoopListView>& t);

private:
    void OnScrolled(Vector2);
    void ShowFrom(int first);

    Binder OnGetItemByIndex;
    std::vector<Ref<SItem>> poolObjects;
    int totalItem = 0;
    int prevIndex = 0;  // of the first row
};

}  // namespace navigation
