/*
 * Every change of a toggle's state runs through Change, whether a tap, a setter or the group asks
 * for it: the state flips, the mark follows, the other toggles of the group go off, and then the
 * listeners hear of it. Listeners may alter a group or end a toggle, so the loops walk copies of
 * the list and a Ref to the toggle itself is checked before it is used again.
 */
#include "engine/ui/Toggle.h"

namespace engine {

// --- the group

Ref<Toggle> ToggleGroup::ActiveToggle() const {
    for (const auto& toggle : toggles)
        if (toggle && toggle->IsOn()) return toggle;
    return nullptr;
}

void ToggleGroup::SetAllTogglesOff() {
    const auto all = toggles;
    for (const auto& toggle : all)
        if (toggle) toggle->Set(false);
}

void ToggleGroup::Describe(TypeBuilder<ToggleGroup>& t) {
    t.Base<Component>();
    t.Field<&ToggleGroup::allowSwitchOff>();
    t.Operation<&ToggleGroup::SetAllTogglesOff>();
}
REGISTER_COMPONENT(ToggleGroup);

// --- the toggle

void Toggle::SetGroup(const Ref<ToggleGroup>& newGroup) {
    // Being in the same group is not enough to stop here: a toggle missing from the group's list
    // is entered again.
    if (group == newGroup &&
        (!group || std::count(group->toggles.begin(), group->toggles.end(), Ref<Toggle>(this)) > 0))
        return;
    if (group) std::erase(group->toggles, Ref<Toggle>(this));
    group = newGroup;
    if (!group) return;
    std::erase_if(group->toggles, [](const Ref<Toggle>& toggle) { return !toggle; });
    group->toggles.emplace_back(this);
}

void Toggle::OnCreate() { ShowMark(); }

void Toggle::OnStart() {
    if (notifyOnStart) Tell();
}

void Toggle::OnPointerClick(const PointerEvent&) {
    if (!IsInteractable()) return;
    // This holds back taps only; Set(false) can still leave the group with none on.
    if (isOn && group && !group->allowSwitchOff) return;
    Set(!isOn);
}

void Toggle::Change(bool on, bool tell) {
    if (isOn == on) return;
    isOn = on;
    ShowMark();
    const Ref<Toggle> self(this);
    if (on && group) {
        const auto others = group->toggles;
        for (const auto& other : others)
            if (other && other != self) other->Change(false, tell);
    }
    // A listener of another toggle may have ended this one or switched it back meanwhile, and then
    // this notice would be wrong.
    if (tell && self && isOn == on) Tell();
}

void Toggle::Tell() {
    const Ref<Toggle> self(this);
    RunAll(onValueChanged, isOn);
    if (self) OnChanged.Raise(isOn);
}

void Toggle::ShowMark() {
    if (mark) mark->SetActive(isOn);
}

void Toggle::Describe(TypeBuilder<Toggle>& t) {
    t.Base<Control>();
    t.Fields<&Toggle::onValueChanged, &Toggle::mark, &Toggle::notifyOnStart>();
    t.Property<&Toggle::IsOn, &Toggle::SetQuiet>("isOn");
    t.Property<&Toggle::Group, &Toggle::SetGroup>("group");
    t.Operations<&Toggle::Set, &Toggle::SetQuiet>();
}
REGISTER_COMPONENT(Toggle);

}  // namespace engine
