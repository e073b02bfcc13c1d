// One choice of several texts: it shows the chosen one, and on a tap a list of all, above whatever lies around it.
//
//     sort->SetOptions({"Stars", "Crowns"});
//     sort->OnChanged.Add(this, &Board::SortBy);
//
// The list opens downwards, or upwards where there is no room. Template: parts/drop_down.
#pragma once
#include "engine/ui/Control.h"

namespace engine {

class Label;
class RectTransform;
class Toggle;

class Dropdown : public Control, public PointerClickHandler {
public:
    // With the new index, each time it changes; onValueChanged is the same for data.
    Event<int> OnChanged;
    std::vector<Binding> onValueChanged;
    Event<> OnOpened;  // its rows are there

    Ref<Label> captionText;
    Ref<SceneObject> list;     // seen while it is open; a canvas with an order of its own
    Ref<RectTransform> sheet;  // within the list: a ScrollView, as high as the rows need
    Ref<Toggle> item;          // an inactive row with a label, in a column; copied for each option
    float mostRows = 6.5f;     // in sight; the half one tells that there are more

    const std::vector<std::string>& Options() const { return options; }
    // These close the list, and keep the index where there is such an option; nobody is told.
    void SetOptions(std::vector<std::string> texts);
    void AddOption(std::string text);
    void ClearOptions() { SetOptions({}); }

    int Value() const { return value; }  // 0 without options; -1 where that was set: nothing is chosen
    std::string Chosen() const;          // its text, or ""
    void Set(int index);
    void SetQuiet(int index);

    void Show();
    void Hide();
    bool IsOpen() const { return list->IsActive(); }
    const std::vector<Ref<Toggle>>& Rows() const { return rows; }  // while it is open

    void OnEnable() override { SetQuiet(value); }
    void OnDisable() override { Hide(); }
    void OnPointerClick(const PointerEvent& event) override;
    static void Describe(TypeBuilder<Dropdown>& t);

private:
    void MakeRows();
    void PlaceSheet();

    std::vector<std::string> options;
    std::vector<Ref<Toggle>> rows;
    int value = 0;
};

}  // namespace engine
