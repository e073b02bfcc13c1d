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
    std::string templateName;  // that it was made from; empty for templates themselves
    bool isFree = false;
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

    int Count() const { return static_cast<int>(sizes.size()); }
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
    friend class CanvasTree;
    // A row that stays where it is in the view while others take their heights.
    struct Anchor {
        int index = -1;
        float offset = 0;
    };

    void Step(float seconds);  // once a frame, after the scroll view has moved
    void Fill(Anchor anchor);
    Ref<ListRow> Make(int index);
    void FreeShown();
    Anchor FirstInSight() const;
    void Hold(const Anchor& anchor);
    void SetSize(int index, float height);
    void PlaceRows();
    Ref<RectTransform> Content() const;
    Ref<SceneObject> FindTemplate(std::string_view name) const;
    float GuessHeight() const;

    Handler<Ref<ListRow>(int)> provider;
    std::vector<float> sizes;
    // Upper edges of the rows and of what follows the last one, right as far as `placesKnown`.
    mutable std::vector<float> places;
    mutable int placesKnown = 0;

    std::vector<Ref<ListRow>> shown;  // of the rows from firstShown on; none where the provider had none
    int firstShown = 0;
    std::vector<Ref<ListRow>> made;  // all there are, shown or free
    int making = -1;                 // the index that the provider is asked for

    Anchor goal;
    float glideFrom = 0, glideTime = 0, glideLength = 0;
};

}  // namespace engine
