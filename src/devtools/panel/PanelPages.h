// What the developers' panel shows: the page "More" with a button for each entry, or in its place a page that an entry
// has asked for. GMTool makes it from "developer/panel".
#pragma once
#include "devtools/Room.h"
#include "engine/scene/Component.h"

namespace engine {
class Button;
}

namespace devtools {

struct DeveloperEntry;

class PanelPages : public Component {
public:
    Ref<SceneObject> more;     // the page
    Ref<SceneObject> list;     // gets the headings and buttons
    Ref<SceneObject> heading;  // each is a copy of these
    Ref<SceneObject> button;
    Ref<SceneObject> pageHolder;
    Ref<SceneObject> backButton;

    // A copy of a template whose components get the services that all screens share.
    static Ref<SceneObject> Make(const std::string& path, const Ref<SceneObject>& parent);

    Ref<SceneObject> ShowPage(const std::string& path);
    void OnKeyBack();
    void Close();

    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<PanelPages>& t);

private:
    Ref<SceneObject> AddRow(const Ref<SceneObject>& original, const std::string& text);
    void SetPage(const Ref<SceneObject>& shown);  // none is "More"

    std::vector<std::pair<const DeveloperEntry*, Ref<Button>>> buttons;
    Ref<SceneObject> page;
};

}  // namespace devtools
