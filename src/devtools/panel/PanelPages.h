// What the developers' panel shows: one of its tabs, of which "More" has a button for each entry, or in their place a
// screen that somebody has asked for. GMTool makes it from "developer/panel".
#pragma once
#include "devtools/Room.h"
#include "devtools/panel/PanelButtons.h"
#include "engine/scene/Component.h"

namespace engine {
class Button;
class InputField;
class Label;
}  // namespace engine

namespace devtools {

struct DeveloperEntry;
class LogPage;

class PanelPages : public Component {
public:
    Ref<SceneObject> tabbed;                         // all that a screen covers
    std::vector<Ref<SceneObject>> tabs, tabButtons;  // by PanelTab
    Ref<LogPage> log;
    Ref<InputField> customSongListURLInputField, inputServerRanking;

    Ref<SceneObject> more;     // the tab
    Ref<SceneObject> list;     // gets its headings and buttons
    Ref<SceneObject> heading;  // each is a copy of these
    Ref<SceneObject> button;

    Ref<SceneObject> pageHolder;
    Ref<SceneObject> backButton;

    // A copy of a template whose components get the services that all screens share.
    static Ref<SceneObject> Make(const std::string& path, const Ref<SceneObject>& parent);

    void ShowTab(PanelTab tab);
    // It is made anew each time, and goes when it hides itself.
    Ref<SceneObject> ShowPage(const std::string& path);
    void ClosePage() { SetPage(nullptr); }
    void OnKeyBack();
    void Close();

    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override { ClosePage(); }
    static void Describe(TypeBuilder<PanelPages>& t);

private:
    void AddEntries();
    void AddButtons();
    Ref<SceneObject> AddRow(const Ref<SceneObject>& original, const std::string& text);
    void SetPage(const Ref<SceneObject>& shown);

    std::vector<std::pair<const DeveloperEntry*, Ref<Button>>> buttons;
    std::vector<std::pair<PanelButton, Ref<Label>>> labels;
    Ref<SceneObject> page;
    PanelTab current = PanelTab::More;
};

}  // namespace devtools
