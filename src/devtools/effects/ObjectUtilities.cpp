/*
 * Offers small helpers for scenes, which switch objects, copy them or handle the pointer. The
 * switches begin on a click or by themselves, as their mode says, and Wait puts the delay before
 * Act. Copies are made at the start and go under the component's own object. The pointer handlers
 * keep state from press to release: one repeats a change while it is held, the other remembers who
 * received the press.
 */
#include "devtools/effects/ObjectUtilities.h"

#include "app/LogV2.h"
#include "engine/draw/Camera.h"
#include "gameplay/effects/stages/StreakManager2.h"

namespace devtools {

REGISTER_COMPONENT(ActivateObjects);
REGISTER_COMPONENT(KillObject);
REGISTER_COMPONENT(CopyAllChildren);
REGISTER_COMPONENT(CopyRandomObject);
REGISTER_COMPONENT(ValueModifier);
REGISTER_COMPONENT(UIEventForwarder);

namespace {

void GatherDescendants(const Ref<SceneObject>& object, ObjectList& all) {
    for (const auto& child : object->Children()) {
        all.push_back(child);
        GatherDescendants(child, all);
    }
}

void CopyChildren(const Ref<SceneObject>& original, const Ref<SceneObject>& copy) {
    // The copy of each child becomes the parent for the copies of that child's own children.
    for (const auto& child : original->Children()) CopyChildren(child, Instantiate(child, copy));
}

}  // namespace

// ---- showing and hiding

void Describe(EnumBuilder<ActivationType>& e) { e.Values<ActivationType::OnClick, ActivationType::OnEnable>(); }

void DelayedSwitch::Describe(TypeBuilder<DelayedSwitch>& t) {
    t.Base<Component>();
    t.Fields<&DelayedSwitch::targetObjects, &DelayedSwitch::activationMode, &DelayedSwitch::activationDelay>();
}

void DelayedSwitch::OnFrame() {
    if (activationMode == ActivationType::OnClick && IsClicked(Object())) ActLater();
}

Routine DelayedSwitch::Wait() {
    co_await Seconds(activationDelay);
    Act();
}

void DelayedSwitch::SwitchTargets(bool on, const char* nameInWarning) const {
    for (const auto& target : targetObjects) {
        if (!target) Log::Warning(Format("One of the target objects is not assigned in {0}!", nameInWarning));
        Show(target, on);
    }
}

void ActivateObjects::OnEnable() {
    if (activationMode == ActivationType::OnEnable) ActLater();
}

void KillObject::OnStart() {
    // The mode is called OnEnable, yet here it is looked at in OnStart, not in OnEnable as
    // ActivateObjects does.
    if (activationMode == ActivationType::OnEnable) ActLater();
}

// ---- copying

void CopyAllChildren::Describe(TypeBuilder<CopyAllChildren>& t) {
    t.Base<Component>();
    t.Field<&CopyAllChildren::objectToCopy>();
}

// All are known before the first is copied, for this object may lie among them.
void CopyAllChildren::OnStart() {
    if (!objectToCopy) return Log::Error("No object to copy!");
    ObjectList all;
    GatherDescendants(objectToCopy, all);
    // Each one goes directly under this object, whatever its depth in the original.
    for (const auto& descendant : all) Instantiate(descendant, Object());
}

void CopyRandomObject::Describe(TypeBuilder<CopyRandomObject>& t) {
    t.Base<Component>();
    t.Field<&CopyRandomObject::objectsToClone>();
}

void CopyRandomObject::OnStart() {
    if (objectsToClone.empty()) return Log::Error("No objects to clone!");
    const auto picked = Random::Pick(objectsToClone);
    // An entry without an object may be picked, and then nothing is copied.
    if (!picked) return;
    const auto copy = Instantiate(picked, Object());
    // Only a copy of something without a RectTransform is moved to its parent's origin at scale 1;
    // a UI object is left as Instantiate placed it.
    if (!picked->GetComponent<RectTransform>()) {
        copy->SetLocalPosition(Vector3{});
        copy->SetLocalRotation({});
        copy->SetLocalScale(1);
    }
    CopyChildren(picked, copy);
    copy->SetActive(true);
}

// ---- pointers

void ValueModifier::Describe(TypeBuilder<ValueModifier>& t) {
    using V = ValueModifier;
    t.Base<Component>();
    t.Fields<&V::manager, &V::valueAdd, &V::valueMultiply, &V::triggerIntervalOnHold>();
}

void ValueModifier::OnPointerDown(const PointerEvent&) {
    app::LogV2::Log("OnPointerDown");
    isHolding = true;
    Apply();
}

void ValueModifier::OnPointerUp(const PointerEvent&) {
    app::LogV2::Log("OnPointerUp");
    isHolding = false;
}

void ValueModifier::OnFrame() {
    // The timer runs only during a hold, since && stops at the first false.
    if (isHolding && (timer += Time::Delta()) >= triggerIntervalOnHold) Apply();
}

// Each change starts the interval afresh, so time beyond it is dropped and a long frame still
// gives one repeat. The product comes first: 10 with a factor of 2 and 3 added gives 23.
void ValueModifier::Apply() {
    timer = 0;
    manager->SetValue(manager->Value() * valueMultiply + valueAdd);
}

void UIEventForwarder::Describe(TypeBuilder<UIEventForwarder>& t) {
    t.Base<Component>();
    t.Field<&UIEventForwarder::mainCamera>();
}

void UIEventForwarder::OnCreate() {
    if (!mainCamera) mainCamera = Camera::Main();
}

void UIEventForwarder::OnPointerDown(const PointerEvent& event) {
    const auto hit = EntryAt(ObjectsAt(mainCamera, event.now.screen), 0);
    if (!hit) return;
    // Chosen at the press alone; drags and the release go to it even when the pointer has moved
    // off it.
    activeTarget = Pointers::Receiver(PointerEventKind::Down, hit);
    if (activeTarget) Pointers::Send(PointerEventKind::Down, activeTarget, event);
}

void UIEventForwarder::OnDrag(const PointerEvent& event) {
    if (activeTarget) Pointers::Send(PointerEventKind::Drag, activeTarget, event);
}

void UIEventForwarder::OnPointerUp(const PointerEvent& event) {
    // The target is cleared before the event is sent, so a drag after the release reaches nobody.
    if (const auto target = std::exchange(activeTarget, nullptr)) Pointers::Send(PointerEventKind::Up, target, event);
}

}  // namespace devtools
