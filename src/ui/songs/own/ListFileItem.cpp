/*
 * Lists folders and files in recycled rows. Refresh takes the browser's entries and tells the loop
 * view how many there are, which asks OnGetItemSongByIndex to fill each row. A clicked folder
 * changes the browser's path directly, while a clicked file is passed up through OnItemClicked to
 * the page.
 */
#include "ui/songs/own/ListFileItem.h"

#include "engine/ui/Label.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace songcards {

using navigation::SimpleLoopListView;
using songs::FileBrowser;

REGISTER_COMPONENT(FileItem);
REGISTER_COMPONENT(ListFileItem);

void FileItem::Describe(TypeBuilder<FileItem>& t) {
    t.Base<SItem>();
    t.Fields<&FileItem::nameText, &FileItem::state>();
    t.Operation<&FileItem::OnItemClicked>();
}

void FileItem::Init(const Entry& entry) {
    itemData = entry;
    UpdateUI();
}

void FileItem::UpdateUI() {
    if (!itemData) return;
    nameText->SetText(itemData->name);
    state->SetState(itemData->fileType == FileBrowser::Type::FOLDER ? 0 : 1);
}

void FileItem::OnItemClicked() {
    if (!itemData) return;
    if (itemData->fileType == FileBrowser::Type::FILE) return OnClicked(Ref<FileItem>(this));
    FileBrowser::Api()->SetCurrentPath(itemData->path);
}

void ListFileItem::Describe(TypeBuilder<ListFileItem>& t) {
    t.Base<Component>();
    t.Fields<&ListFileItem::content, &ListFileItem::padding, &ListFileItem::loopListView>();
}

void ListFileItem::Refresh(const FileBrowser::FileList& items) {
    // A list that has only grown stays where it was scrolled to.
    const auto shown = files.size();
    // Only the last known entry is compared: after a, b, c, a list of a, b, c, d, e has c in third
    // place, so d and e are appended. An empty list has no last entry and takes the other branch.
    const bool hasGrown = shown > 0 && items.size() >= shown && items[shown - 1].path == files.back().path;
    if (hasGrown) {
        files.insert(files.end(), items.begin() + std::ptrdiff_t(shown), items.end());
        loopListView->SetCount(int(files.size()));
    } else {
        files = items;
        loopListView->Init(int(files.size()), {this, &ListFileItem::OnGetItemSongByIndex});
    }
    // One that waits will do: begun anew in each frame of a long listing, it would never come.
    if (!updateUICoroutine.Running()) updateUICoroutine = RunRoutine(StackContent());
}

void ListFileItem::OnGetItemSongByIndex(int index, Ref<SimpleLoopListView::SItem> row) {
    if (index < 0 || index >= int(files.size())) return;
    const auto item = row.As<FileItem>();
    item->Init(files[index]);
    // Set at every fill, as a row is used again for other entries.
    item->OnClicked = {this, [this](const Ref<FileItem>& clicked) { OnItemClicked.Raise(clicked); }};
}

Routine ListFileItem::StackContent() {
    // Refreshes made before the next frame share this one pass.
    co_await NextFrame();
    float height = 0;
    for (const auto& child : content->Object()->Children()) {
        if (!child->IsActive()) continue;
        const auto rect = child->GetComponent<RectTransform>();
        rect->SetAnchoredPosition({rect->AnchoredPosition().x, -height});
        // Rows 100 and 50 high with a padding of 10 stand at 0 and -110, and the content becomes
        // 170 high. Inactive children take no room.
        height += rect->Height() + padding;
    }
    content->SetHeight(height);
}

}  // namespace songcards
