/*
 * Small scene components that work apart from one another: one switches components by a feature
 * flag, one mirrors a sprite, one turns numbered clip events into callbacks, and one keeps a
 * camera's depth above others. The mirror checks its source every frame; the rest act on creation,
 * on a call, or when scenes load and unload.
 */
#include "app/kit/components/SceneHelpers.h"

#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/MenuFlags.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/Image.h"

namespace app {

void ComponentToggle::OnCreate() {
    // Asked once, on creation: a flag that changes later doesn't reach these components.
    const bool isSeason = Singleton::FeatureConfig()->SeasonalUIConfig.IsEnabled();
    for (const auto& component : seasonalComponents)
        if (component) component->SetEnabled(isSeason);
}

void ComponentToggle::Describe(TypeBuilder<ComponentToggle>& t) {
    t.Base<Component>();
    t.Field<&ComponentToggle::seasonalComponents>();
}
REGISTER_COMPONENT(ComponentToggle);

void CopyImageFromTarget::OnFrame() {
    if (!sourceObject) return;
    // Looked up until one is found and then kept; with both present the SpriteRenderer wins.
    if (!sourceComponent) sourceComponent = sourceObject->GetComponent<SpriteRenderer>();
    if (!sourceComponent) sourceComponent = sourceObject->GetComponent<Image>();

    // Stores the new look and tells whether it differs from the one before, so the own component
    // is written only on a change. By then last already holds the look to copy.
    const auto isNew = [this](const decltype(last)& look) { return std::exchange(last, look) != look; };
    if (const auto source = sourceComponent.As<SpriteRenderer>()) {
        const auto own = Object()->GetOrAddComponent<SpriteRenderer>();
        if (isNew({source->sprite, source->flipX, source->flipY})) std::tie(own->sprite, own->flipX, own->flipY) = last;
    } else if (const auto image = sourceComponent.As<Image>()) {
        const auto own = Object()->GetOrAddComponent<Image>();
        if (isNew({image->sprite, false, false})) own->sprite = image->sprite;
    }
}

void CopyImageFromTarget::Describe(TypeBuilder<CopyImageFromTarget>& t) {
    t.Base<Component>();
    t.Field<&CopyImageFromTarget::sourceObject>();
}
REGISTER_COMPONENT(CopyImageFromTarget);

void AnimatorEventCallbackTrigger::UnsubscribeNonPersistentCallback(int ID, const Handler<void()>& callback) {
    // Uses find, as indexing would leave an empty event behind for an unknown ID.
    if (const auto found = _callbackTable.find(ID); found != _callbackTable.end()) found->second.Remove(callback);
}

void AnimatorEventCallbackTrigger::ExecuteCallbacks(int ID) {
    if (const auto found = _callbackTable.find(ID); found != _callbackTable.end()) found->second.Raise();
}

void AnimatorEventCallbackTrigger::Describe(TypeBuilder<AnimatorEventCallbackTrigger>& t) {
    t.Base<Component>();
    t.Operation<&AnimatorEventCallbackTrigger::ExecuteCallbacks>();
}
REGISTER_COMPONENT(AnimatorEventCallbackTrigger);

void URPCameraOverlay::OnCreate() {
    _camera = GetComponent<Camera>();
    if (!_camera) return;
    _camera->clear = CameraClear::DepthOnly;
    Scenes::OnLoaded.Add(this, &URPCameraOverlay::OnSceneLoaded);
    Scenes::OnUnloaded.Add(this, [this](const std::string&) { Restack(); });
}

void URPCameraOverlay::OnSceneLoaded(Ref<SceneObject> root) {
    // Cameras that bear an overlay are left out: if its own depth counted, each Restack would lift
    // it by another 0.5.
    for (const auto& camera : Scenes::FindAll<Camera>(false))
        if (camera->IsEnabled() && !camera->GetComponent<URPCameraOverlay>()) _sceneCameraBases[root].push_back(camera);
    Restack();
}

void URPCameraOverlay::Restack() {
    std::erase_if(_sceneCameraBases, [](const auto& scene) { return !scene.first; });
    if (!_camera) return;
    // Empty until a live base is found, so negative depths work too: bases at -3 and -1 put this
    // camera at -0.5. With none left it is disabled.
    std::optional<float> highest;
    for (const auto& [root, bases] : _sceneCameraBases)
        for (const auto& base : bases)
            if (base) highest = std::max(highest.value_or(base->depth), base->depth);
    _camera->SetEnabled(highest.has_value());
    if (highest) _camera->depth = *highest + 0.5f;
}

void URPCameraOverlay::Describe(TypeBuilder<URPCameraOverlay>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(URPCameraOverlay);
REGISTER_COMPONENT(CameraBase);
REGISTER_COMPONENT(EndlessScrollToBottom);

}  // namespace app
