// The list of the file browser: shows its entries in a pooled list, and tells of a tap on a file. A tap on a folder
// opens that.
#pragma once
#include "songs/own/FileBrowser.h"
#include "ui/navigation/widgets/lists/SimpleLoopListView.h"
#include "ui/songs/Room.h"

namespace engine {
class Label;
}
namespace navigation {
class VisualState;
}

namespace songcards {

class FileItem : public navigation::SimpleLoopListView::SItem {
public:
    using Entry = songs::FileBrowser::FileData;

    Callback<Ref<FileItem>> OnClicked;  // only of a file

    void Init(const Entry& entry);
    const std::optional<Entry>& Data() const { return itemData; }
    void UpdateUI();
    void OnItemClicked();
    static void Describe(TypeBuilder<FileItem>& t);

private:
    Ref<Label> nameText;
    Ref<navigation::VisualState> state;  // folder, file
    std::optional<Entry> itemData;
};

class ListFileItem : public Component {
public:
    Event<Ref<FileItem>> OnItemClicked;

    void Refresh(const songs::FileBrowser::FileList& items);
    static void Describe(TypeBuilder<ListFileItem>& t);

private:
    void OnGetItemSongByIndex(int index, Ref<navigation::SimpleLoopListView::SItem> row);
    Routine StackContent();

    Ref<RectTransform> content;  // its children are stacked from the top: the rows' parent, and what stands around it
    float padding = 5;
    Ref<navigation::SimpleLoopListView> loopListView;
    songs::FileBrowser::FileList files;
    RoutineHandle updateUICoroutine;
};

}  // namespace songcards
