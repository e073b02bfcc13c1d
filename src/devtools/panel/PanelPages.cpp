#include "devtools/panel/PanelPages.h"

#include "devtools/DeveloperEntry.h"
#include "devtools/GMTool.h"
#include "engine/base/Log.h"
#include "engine/scene/Container.h"
#include "engine/scene/LifetimeScope.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "start/roots/RootScopes.h"

namespace devtools {

REGISTER_COMPONENT(PanelPages);

void PanelPages::Describe(TypeBuilder<PanelPages>& t) {
    using P = PanelPages;
    t.Base<Component>();
    t.Fields<&P::more, &P::list, &P::heading, &P::button, &P::pageHolder, &P::backButton>();
    t.Operations<&P::OnKeyBack, &P::Close>();
}

Ref<SceneObject> PanelPages::Make(const std::string& path, const Ref<SceneObject>& parent) {
    const auto scope = Scenes::FindFirst<app::ScenesRootLifetimeScope>();
    return scope ? scope->GetRoot()->GetContainer()->Instantiate(path, parent) : Instantiate(path, parent);
}

void PanelPages::OnCreate() {
    const DeveloperEntry* before = nullptr;
    for (const auto& entry : DeveloperEntry::All()) {
        if (before && before->title == entry.title) {
            Log::Error("Two developer entries are called \"" + entry.title + "\"");
            continue;
        }
        if (!before || before->Heading() != entry.Heading()) AddRow(heading, entry.Heading());
        const auto row = AddRow(button, entry.Caption());
        row->SetName(entry.title);
        row->GetComponent<Button>()->OnClick.Add(this, [&entry] { RunEntry(entry.title); });
        buttons.emplace_back(&entry, row->GetComponent<Button>());
        before = &entry;
    }
}

Ref<SceneObject> PanelPages::AddRow(const Ref<SceneObject>& original, const std::string& text) {
    const auto row = Instantiate(original, list);
    row->SetActive(true);
    row->GetInChildren<Label>()->SetText(text);
    return row;
}

// The game goes on behind the panel, and so the screen may change.
void PanelPages::OnFrame() {
    for (const auto& [entry, control] : buttons) {
        control->interactable = entry->IsAvailable();
        control->GetComponent<CanvasGroup>()->alpha = control->interactable ? 1 : 0.35f;
    }
}

void PanelPages::OnDisable() { SetPage(nullptr); }

Ref<SceneObject> PanelPages::ShowPage(const std::string& path) {
    SetPage(Make(path, pageHolder));
    return page;
}

void PanelPages::SetPage(const Ref<SceneObject>& shown) {
    if (page) Destroy(page);
    page = shown;
    Show(more, !page);
    Show(backButton, bool(page));
}

void PanelPages::OnKeyBack() { page ? SetPage(nullptr) : Close(); }

void PanelPages::Close() { GMTool::Instance()->Back(); }

}  // namespace devtools
