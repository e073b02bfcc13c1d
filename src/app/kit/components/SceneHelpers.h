// Components that scenes use for one small thing each.
#pragma once
#include "app/Room.h"
#include "engine/scene/Component.h"

namespace engine {
class Camera;
}

namespace app {

// Enables its components in a season (the feature flag SeasonalUIConfig), and disables them otherwise.
class ComponentToggle : public Component {
public:
    std::vector<Ref<Component>> seasonalComponents;

    void OnCreate() override;
    static void Describe(TypeBuilder<ComponentToggle>& t);
};

// Shows the same sprite as another object, by a SpriteRenderer or an Image, whichever that has.
class CopyImageFromTarget : public Component {
public:
    Ref<SceneObject> sourceObject;

    void OnFrame() override;
    static void Describe(TypeBuilder<CopyImageFromTarget>& t);

private:
    Ref<Component> sourceComponent;
    std::tuple<Asset<Sprite>, bool, bool> last;  // as copied: sprite, flipX, flipY
};

// Lets code hear of events in a clip: { "call": "ExecuteCallbacks", "argument": 3 }.
class AnimatorEventCallbackTrigger : public Component {
public:
    void SubscribeNonPersistentCallback(int ID, const Handler<void()>& callback) { _callbackTable[ID].Add(callback); }
    void UnsubscribeNonPersistentCallback(int ID, const Handler<void()>& callback);
    void RemoveAllNonPersistentCallbacks() { _callbackTable.clear(); }
    void ExecuteCallbacks(int ID);

    static void Describe(TypeBuilder<AnimatorEventCallbackTrigger>& t);

private:
    std::map<int, Event<>> _callbackTable;
};

// Makes the camera of its object draw over the ordinary cameras of each scene that is loaded while it lives, and only
// as long as there is one.
class URPCameraOverlay : public Component {
public:
    void OnCreate() override;
    static void Describe(TypeBuilder<URPCameraOverlay>& t);

private:
    void OnSceneLoaded(Ref<SceneObject> root);
    void Restack();

    Ref<Camera> _camera;
    std::map<Ref<SceneObject>, std::vector<Ref<Camera>>> _sceneCameraBases;  // by the root of their scene
};

// Marks that scenes may bear; they do nothing.
class CameraBase : public Component {};
class EndlessScrollToBottom : public Component {};

}  // namespace app
