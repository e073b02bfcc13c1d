// A switch: on or off. Several in one group behave like tabs, of which one is on.
#pragma once
#include "engine/ui/Control.h"

namespace engine {

class Toggle;

class ToggleGroup : public Component {
public:
    bool allowSwitchOff = false;  // a tap on the one that is on may leave none on

    Ref<Toggle> ActiveToggle() const;  // none when all are off
    void SetAllTogglesOff();
    static void Describe(TypeBuilder<ToggleGroup>& t);

private:
    friend class Toggle;
    std::vector<Ref<Toggle>> toggles;
};

class Toggle : public Control, public PointerClickHandler {
public:
    // With the new state, each time it changes; onValueChanged is the same for data.
    Event<bool> OnChanged;
    std::vector<Binding> onValueChanged;
    // Seen only while it is on: a check mark, the lit side of a tab.
    Ref<SceneObject> mark;
    bool notifyOnStart = false;  // tells its first state, too

    bool IsOn() const { return isOn; }
    // Turning one on turns the others of its group off, with their notices. SetQuiet tells nobody.
    void Set(bool on) { Change(on, true); }
    void SetQuiet(bool on) { Change(on, false); }

    const Ref<ToggleGroup>& Group() const { return group; }
    void SetGroup(const Ref<ToggleGroup>& newGroup);

    void OnCreate() override;
    void OnStart() override;
    void OnPointerClick(const PointerEvent& event) override;
    static void Describe(TypeBuilder<Toggle>& t);

private:
    void Change(bool on, bool tell);
    void Tell();
    void ShowMark();

    bool isOn = false;
    Ref<ToggleGroup> group;
};

}  // namespace engine
