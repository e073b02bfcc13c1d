/*
 * Fills the panel from two tables, the developer entries and the panel buttons, and switches
 * between its tabs and a single page shown in their place. OnCreate builds the rows and then opens
 * the current tab; from then on OnFrame keeps availability and labels up to date. Page changes go
 * through SetPage, which keeps the tabs and the back button in step with page. Presses are handed
 * on to GMTool or RunEntry.
 */
#include "devtools/panel/PanelPages.h"

#include "devtools/DeveloperEntry.h"
#include "devtools/GMTool.h"
#include "devtools/panel/LogPages.h"
#include "engine/base/Log.h"
#include "engine/data/Settings.h"
#include "engine/scene/Container.h"
#include "engine/scene/LifetimeScope.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "songs/catalogue/TheNewSongListManager.h"
#include "start/roots/RootScopes.h"

namespace devtools {

REGISTER_COMPONENT(PanelPages);

void PanelPages::Describe(TypeBuilder<PanelPages>& t) {
    using P = PanelPages;
    t.Base<Component>();
    t.Fields<&P::tabbed, &P::tabs, &P::tabButtons, &P::log, &P::customSongListURLInputField, &P::inputServerRanking,
             &P::more, &P::list, &P::heading, &P::button, &P::pageHolder, &P::backButton>();
    t.Operations<&P::OnKeyBack, &P::Close>();
}

Ref<SceneObject> PanelPages::Make(const std::string& path, const Ref<SceneObject>& parent) {
    const auto scope = Scenes::FindFirst<app::ScenesRootLifetimeScope>();
    // Without a root scope in the scene the copy is made plainly, with no container taking part.
    return scope ? scope->GetRoot()->GetContainer()->Instantiate(path, parent) : Instantiate(path, parent);
}

void PanelPages::OnCreate() {
    using SongList = songs::TheNewSongListManager;
    if (!GMTool::Instance()) return Destroy(Object());  // nobody has been let in
    AddEntries();
    AddButtons();
    // tabs and tabButtons must be equally long and in the order of PanelTab, as the index is cast:
    // 1 is Switches.
    for (int i = 0; i < std::ssize(tabs); ++i)
        tabButtons[i]->GetComponent<Button>()->OnClick.Add(this, [this, i] { ShowTab(PanelTab(i)); });
    // The text goes in before OnChanged has its handler, so that filling the field does not write
    // the value back.
    customSongListURLInputField->SetTextQuiet(SongList::CustomSongListURL());
    customSongListURLInputField->OnChanged.Add(this, [](std::string url) { SongList::SetCustomSongListURL(url); });
    inputServerRanking->SetTextQuiet(Settings::GetText(GMTool::RANK_SERVER));
    ShowTab(current);
}

void PanelPages::AddEntries() {
    const DeveloperEntry* before = nullptr;
    for (const auto& entry : DeveloperEntry::All()) {
        // Compares neighbours only, so duplicates are caught, and headings appear once, only if
        // the list comes sorted by heading and title. RunEntry gets nothing but the title and
        // could not tell two namesakes apart.
        if (before && before->title == entry.title) {
            Log::Error("Two developer entries are called \"" + entry.title + "\"");
            continue;
        }
        if (!before || before->Heading() != entry.Heading()) AddRow(heading, entry.Heading());
        const auto row = AddRow(button, entry.Caption());
        row->SetName(entry.title);
        // The address of entry is kept here and in buttons, so the list must outlive the panel.
        row->GetComponent<Button>()->OnClick.Add(this, [&entry] { RunEntry(entry.title); });
        buttons.emplace_back(&entry, row->GetComponent<Button>());
        before = &entry;
    }
}

void PanelPages::AddButtons() {
    for (const auto& each : PanelButton::All()) {
        const auto made = Instantiate("developer/action", tabs[static_cast<int>(each.tab)]->FindChild("Buttons"));
        // press is copied, as the table it comes from is gone after the loop.
        made->GetComponent<Button>()->OnClick.Add(this, [press = each.press] { press(*GMTool::Instance().Get()); });
        labels.emplace_back(each, made->GetInChildren<Label>(true));
    }
}

Ref<SceneObject> PanelPages::AddRow(const Ref<SceneObject>& original, const std::string& text) {
    const auto row = Instantiate(original, list);
    row->SetActive(true);
    row->GetInChildren<Label>(true)->SetText(text);
    return row;
}

// The game goes on behind the panel, and so the screen may change.
void PanelPages::OnFrame() {
    // Hidden tabs mean that a page was up; once it has hidden itself or is gone, the tabs return.
    if (!tabbed->IsActive() && (!page || !page->IsActive())) ClosePage();
    for (const auto& [entry, control] : buttons) {
        control->interactable = entry->IsAvailable();
        control->GetComponent<CanvasGroup>()->alpha = control->interactable ? 1 : 0.35f;
    }
    // Labels on the other tabs are left as they are until their tab is open.
    for (const auto& [each, label] : labels)
        if (each.tab == current) label->SetText(each.label());
}

void PanelPages::ShowTab(PanelTab tab) {
    ClosePage();
    current = tab;
    for (int i = 0; i < std::ssize(tabs); ++i) {
        tabs[i]->SetActive(PanelTab(i) == tab);
        tabButtons[i]->GetComponent<CanvasGroup>()->alpha = PanelTab(i) == tab ? 1 : 0.45f;
    }
    if (tab == PanelTab::Log) GMTool::Instance()->UpdateLog();
}

Ref<SceneObject> PanelPages::ShowPage(const std::string& path) {
    SetPage(Make(path, pageHolder));
    return page;
}

void PanelPages::SetPage(const Ref<SceneObject>& shown) {
    if (page) Destroy(page);
    page = shown;
    // Just one of the two is shown: the tabs without a page, the back button with one.
    Show(tabbed, !page);
    Show(backButton, bool(page));
}

void PanelPages::OnKeyBack() { page ? ClosePage() : Close(); }

void PanelPages::Close() { GMTool::Instance()->Back(); }

}  // namespace devtools
