// A list of any length in a scroll view, of which only the rows in sight exist.
//
//     list->SetUp(songs.size(), {this, &SongPanel::MakeRow});
//
//     Ref<ListRow> SongPanel::MakeRow(int index) {
//         auto row = list->NewRow("SongCard");
//         row->GetComponent<SongCard>()->Show(songs[index]);
//         return row;
//     }
//
// Rows are copies of templates: the inactive children of the scroll view's content, by their names. Those that leave
// the view are used again, and keep their state, so a provider sets whatever differs. A row's height is that of its
// rectangle, and may change or be tweened while it shows: what is in sight stays where it is. Heights of rows that
// have not been shown yet are guessed from the others, unless `heights` tells them.
#pragma once
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"

namespace engine {

// On the root of each row; added to templates that lack it.
class ListRow : public Component {
public:
    int Index() const { return index; }
    // For work that a row needs only once, however often it is used again.
    bool isInitialised = false;

    static void Describe(TypeBuilder<ListRow>& t);

private:
    friend class ListView;
    int index = -1;
    std::string templateName;
    bool inUse = false;
};

class ListView : public Component {
public:
    Padding padding;
    float spacing = 0;
    // Optional; asked once for each row when the list is set up or its count changes.
    Handler<float(int)> heights;

    // Rows in sight exist when the call returns. A provider that answers none leaves a gap of no height.
    void SetUp(int count, Handler<Ref<ListRow>(int)> provider);
    bool IsSetUp() const { return static_cast<bool>(provider); }
    // For providers: a row that is free again, or a new copy. Without a name the first template is meant.
    Ref<ListRow> NewRow(std::string_view templateName = "");

    int Count() const { return count; }
    // Keeps the place unless told otherwise; rows in sight are asked for again.
    void SetCount(int newCount, bool toStart = false);
    // Asks the provider anew for what is in sight.
    void RefreshShown();
    Ref<ListRow> ShownRow(int index) const;  // none when it is not in sight
    std::vector<Ref<ListRow>> ShownRows() const;

    // The row's upper edge comes to the view's upper edge, or that many units below it, at once or gliding.
    void GoTo(int index, float offset = 0, float seconds = 0);
    // Units from the start of the content to the row's upper edge.
    float PlaceOf(int index) const;

    Ref<ScrollView> Scroll() const;
    static void Describe(TypeBuilder<ListView>& t);

private:
    friend class CanvasWalk;
    void Step();  // once a frame, after the scroll view has moved

    struct Row {
        float height = 0;
        bool isKnown = false;
        Ref<ListRow> shown;
    };
    Handler<Ref<ListRow>(int)> provider;
    int count = 0;
    std::vector<Row> rows;
};

}  // namespace engine
