// Places the children of an object in a row, a column or a grid, in each frame before it is drawn. Inactive children
// take no room. RectTransform::LayoutNow does it at once.
#pragma once
#include "engine/draw/Alignment.h"
#include "engine/ui/RectTransform.h"

namespace engine {

// What a child asks of the layout around it, in place of what suits its content. Below 0: not said.
class LayoutElement : public Component {
public:
    bool ignoreLayout = false;  // lies where its own rectangle says
    float minWidth = -1;
    float minHeight = -1;
    float preferredWidth = -1;
    float preferredHeight = -1;
    // Its share of the room that is left over.
    float flexibleWidth = -1;
    float flexibleHeight = -1;

    static void Describe(TypeBuilder<LayoutElement>& t);
};

// In units, on the inner side of each edge.
struct Padding {
    float left = 0, right = 0, top = 0, bottom = 0;
    static void Describe(TypeBuilder<Padding>& t);
};

class Layout : public Component {
public:
    Padding padding;
    Alignment childAlignment = Alignment::UpperLeft;

    // Places the children along one axis (0 or 1): all widths are settled before the first height is asked for.
    virtual void Arrange(int axis) = 0;
    // The room that the children need with what lies around them.
    virtual float Preferred(int axis) = 0;
    virtual float Minimum(int axis) { return Preferred(axis); }
    static void Describe(TypeBuilder<Layout>& t);

protected:
    std::vector<RectTransform*> Children() const;  // those that take part, in their order
    float Around(int axis) const { return axis == 0 ? padding.left + padding.right : padding.top + padding.bottom; }
    float Before(int axis) const { return axis == 0 ? padding.left : padding.top; }
    // The room for the children, and the share of what is free that goes before them.
    float Inside(int axis) const;
    float ShareBefore(int axis) const;
};

// Base of rows and columns.
class LineLayout : public Layout {
public:
    float spacing = 0;
    // Give each child the size that it asks for, rather than leave it the one it has.
    bool controlWidth = false;
    bool controlHeight = false;
    // Stretch the children over the room that is left, also those that do not ask for it.
    bool expandWidth = false;
    bool expandHeight = false;
    bool reverse = false;

    void Arrange(int axis) override;
    float Preferred(int axis) override { return Sum(axis, false); }
    float Minimum(int axis) override { return Sum(axis, true); }
    static void Describe(TypeBuilder<LineLayout>& t);

protected:
    virtual int Along() const = 0;

private:
    float Sum(int axis, bool least);
};

class RowLayout : public LineLayout {
    int Along() const override { return 0; }
};

class ColumnLayout : public LineLayout {
    int Along() const override { return 1; }
};

enum class GridConstraint { Flexible = 0, FixedColumnCount = 1, FixedRowCount = 2 };
void Describe(EnumBuilder<GridConstraint>& e);

// Cells of one size, row by row from the upper left.
class GridLayout : public Layout {
public:
    Vector2 cellSize{100, 100};
    Vector2 spacing;
    GridConstraint constraint = GridConstraint::Flexible;  // as many columns as fit the width
    int constraintCount = 2;

    void Arrange(int axis) override;
    float Preferred(int axis) override;
    static void Describe(TypeBuilder<GridLayout>& t);

private:
    int Columns(int count) const;
};

enum class FitMode { Unconstrained = 0, MinSize = 1, PreferredSize = 2 };
void Describe(EnumBuilder<FitMode>& e);

// Its own rectangle takes the size of its content: of a text, an image or a layout.
class ContentFitter : public Component {
public:
    FitMode horizontalFit = FitMode::Unconstrained;
    FitMode verticalFit = FitMode::Unconstrained;
    static void Describe(TypeBuilder<ContentFitter>& t);
};

enum class AspectMode {
    None = 0,
    WidthControlsHeight = 1,
    HeightControlsWidth = 2,
    FitInParent = 3,     // as large as fits inside
    EnvelopeParent = 4,  // as small as covers all
};
void Describe(EnumBuilder<AspectMode>& e);

// Its own rectangle keeps a ratio of width to height.
class AspectFitter : public Component {
public:
    AspectMode aspectMode = AspectMode::FitInParent;
    float aspectRatio = 1;
    static void Describe(TypeBuilder<AspectFitter>& t);
};

}  // namespace engine
