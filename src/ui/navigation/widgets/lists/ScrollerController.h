// A list of cells of several kinds, of any length, in which some can unfold:
//
//     scroller->SetData(cells, true);
//
// Each kind of cell is shown by a template below the list's content that is named like it ("Header", "SongNormal") and
// has a CellView. A song of the day without one looks like any song; other kinds without one take no room.
#pragma once
#include "engine/scene/Container.h"
#include "engine/ui/ListView.h"
#include "ui/navigation/widgets/lists/CellView.h"
#include "ui/navigation/widgets/lists/HeaderOffsetScrollView.h"

namespace navigation {

class ScrollerController : public Component, public IScrollViewHeaderHandler {
public:
    using Cells = std::vector<Shared<BaseCellData>>;

    Ref<ListView> scroller;
    Ref<ScrollView> scrollRect;

    void SetData(Cells newCells, bool keepPosition);
    const Cells& Data() const { return cells; }
    // As a tap on it would, if it is in sight and can.
    void ExpandByIndex(int index);
    void SetExpanded(int index, bool on);
    // So that all of it is in sight, if it is not already.
    void Show(int index, float seconds = 0);
    float covered = 0;  // units at the upper end of the view that something lies over

    // What is in sight comes down on its strings, one after the other. A template that wants it has all it shows in its
    // first child, with a CanvasGroup.
    void ComeIn(int firstIndex = 0, float firstAlpha = 0) const;

    // What lies above the first song. One that is there already stays.
    void AddHeaderPrefab(const Ref<SceneObject>& headerPrefab, Vector2 size) override;
    void UpdateHeaderSize(Vector2 size) override;
    float HeaderSize() const;

    void OnCreate() override;
    static void Describe(TypeBuilder<ScrollerController>& t);

private:
    struct Kind {
        std::string templateName;
        float size = 0;
        float difference = 0;
    };
    const Kind* KindOf(const BaseCellData& cell) const;
    float SizeOf(const BaseCellData& cell) const;
    Ref<ListRow> MakeRow(int index);
    Ref<CellView> ShownView(int index) const;
    void Resize(const Ref<CellView>& view);

    Cells cells;
    Dictionary<TypeCell, Kind> kinds;
    Ref<Container> _resolver;
};

}  // namespace navigation
