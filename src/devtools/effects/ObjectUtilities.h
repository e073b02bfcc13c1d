// Small components for sandbox scenes that show, hide and copy objects, drive a counter from a held button, and hand
// the events of a screen's element on to the world behind it.
#pragma once
#include "devtools/effects/SandboxParts.h"
#include "engine/ui/PointerEvents.h"

namespace gameplay {
class StreakManager2;
}

namespace devtools {

enum class ActivationType : int { OnClick = 0, OnEnable = 1 };
void Describe(EnumBuilder<ActivationType>& e);

// Switches its targets, a frame or a delay after a click on it or by itself.
class DelayedSwitch : public Component {
public:
    void OnFrame() override;
    static void Describe(TypeBuilder<DelayedSwitch>& t);

protected:
    virtual void Act() = 0;
    void ActLater() { RunRoutine(Wait()); }
    void SwitchTargets(bool on, const char* nameInWarning) const;

    ObjectList targetObjects;
    ActivationType activationMode = ActivationType::OnClick;
    float activationDelay = 0;  // seconds

private:
    Routine Wait();
};

// Hides them at its start, and shows them; by itself each time that it is enabled.
class ActivateObjects : public DelayedSwitch {
public:
    void OnEnable() override;
    void OnStart() override { SwitchTargets(false, "ActivateObjects"); }
    static void Describe(TypeBuilder<ActivateObjects>& t) { t.Base<DelayedSwitch>(); }

protected:
    void Act() override { SwitchTargets(true, "ActivateObjects"); }
};

// Hides them; by itself only once.
class KillObject : public DelayedSwitch {
public:
    void OnStart() override;
    static void Describe(TypeBuilder<KillObject>& t) { t.Base<DelayedSwitch>(); }

protected:
    void Act() override { SwitchTargets(false, "KillObjects"); }
};

// Each descendant of the source, with all below it, becomes a child of this object.
class CopyAllChildren : public Component {
public:
    void OnStart() override;
    static void Describe(TypeBuilder<CopyAllChildren>& t);

private:
    Ref<SceneObject> objectToCopy;
};

// A copy of one of several, which holds each child twice.
class CopyRandomObject : public Component {
public:
    void OnStart() override;
    static void Describe(TypeBuilder<CopyRandomObject>& t);

private:
    ObjectList objectsToClone;
};

// Changes a counter when it is pressed, and again and again while it is held.
class ValueModifier : public Component, public PointerDownHandler, public PointerUpHandler {
public:
    void OnPointerDown(const PointerEvent&) override;
    void OnPointerUp(const PointerEvent&) override;
    void OnFrame() override;
    static void Describe(TypeBuilder<ValueModifier>& t);

private:
    void Apply();

    Ref<gameplay::StreakManager2> manager;
    float valueAdd = 0, valueMultiply = 1;
    float triggerIntervalOnHold = 0.1f;  // seconds
    bool isHolding = false;
    float timer = 0;
};

class UIEventForwarder : public Component, public PointerDownHandler, public PointerUpHandler, public DragHandler {
public:
    void OnPointerDown(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnCreate() override;
    static void Describe(TypeBuilder<UIEventForwarder>& t);

private:
    Ref<Camera> mainCamera;  // the main one where none is set
    Ref<SceneObject> activeTarget;
};

}  // namespace devtools
