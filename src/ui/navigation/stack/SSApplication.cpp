/*
 * Loads scenes by name and hands their roots to whoever asked. LoadLevel keeps one Request for a
 * name in m_OnLoaded, and Load runs the engine's load for it. The good answer comes through
 * OnLoaded, called by the scene's own root; if the load is done and nobody has answered, Load
 * answers with null.
 */
#include "ui/navigation/stack/SSApplication.h"

#include "app/LogV2.h"
#include "start/roots/RootScopes.h"
#include "ui/home/splash/SplashSceneUGUI.h"
#include "ui/navigation/Scenes.h"
#include "ui/navigation/stack/SSSceneManager.h"

namespace navigation {

using app::LogV2;

Static<Ref<SSSceneManager>> SSApplication::sceneManager;
Static<float> SSApplication::progressiveSceneLoadPercent{0.0f};
Static<Dictionary<std::string, std::shared_ptr<SSApplication::Request>>> SSApplication::m_OnLoaded;
Static<Ref<app::ISceneRootScopeAdapter>> SSApplication::_sceneRootScopeAdapter;

void SSApplication::LoadLevel(const std::string& name, bool isAsync, bool isAdditive,
                              const OnLoadedDelegate& onLoaded) {
    // Three cases: still on its way, and the caller joins the waiting ones; there already, and the
    // caller is answered at once; answered but its root is gone by now, and a new request takes
    // the old one's place.
    if (const auto known = m_OnLoaded->Get(name)) {
        if (!known->isAnswered) {
            known->waiting.push_back(onLoaded);
            return;
        }
        if (known->root) {
            LogV2::LogWarning("Loaded this scene before. Please check again.");
            Guarded([&] { onLoaded(known->root); });
            return;
        }
    }
    const auto request = std::make_shared<Request>();
    request->waiting.push_back(onLoaded);
    m_OnLoaded->Set(name, request);
    Load(name, request, isAsync, isAdditive);
}

void SSApplication::SetSceneRootScope(const Ref<app::ISceneRootScopeAdapter>& adapter) {
    _sceneRootScopeAdapter = adapter;
}

void SSApplication::LoadScene(const std::string& name) { engine::Scenes::Load(name); }

void SSApplication::OnLoaded(const Ref<SceneObject>& root) {
    // The request is found by the name of the root object, so that has to be the name of the
    // scene.
    if (const auto request = m_OnLoaded->Get(root->Name())) Answer(*request, root);
}

void SSApplication::OnUnloaded(const std::string& name) { m_OnLoaded->Remove(name); }

void SSApplication::Answer(Request& request, const Ref<SceneObject>& root) {
    // The state is set and the list taken out before anyone is called, so a callback that asks for
    // the same scene again meets a finished request.
    request.root = root;
    request.isAnswered = true;
    for (const auto& answer : std::exchange(request.waiting, {})) Guarded([&] { answer(root); });
}

Task<> SSApplication::Load(std::string name, std::shared_ptr<Request> request, bool isAsync, bool isAdditive) {
    // Lives as long as this coroutine, so it also covers the frame that is awaited at the end.
    std::optional<ParentOverride> parent;
    if (*_sceneRootScopeAdapter)
        if (const auto scope = _sceneRootScopeAdapter->GetRoot()) parent.emplace(scope);

    const auto mode = isAdditive ? engine::Scenes::Mode::Additive : engine::Scenes::Mode::Single;
    SceneLoad load;
    // These scenes load in the background and additively, whatever the caller asked for.
    if (*sceneManager && SSSceneManager::IsProgressive(name)) {
        load = engine::Scenes::LoadInBackground(name, engine::Scenes::Mode::Additive);
        co_await LoadProgressively(name, load);
    } else {
        load = isAsync ? engine::Scenes::LoadInBackground(name, mode) : engine::Scenes::Load(name, mode);
        co_await Until([load] { return load.IsDone(); });
    }

    if (!request->isAnswered) {
        if (load.Worked()) {
            LogV2::LogError("The root of " + name + " has no active SSRoot, so nobody can show the scene");
            engine::Scenes::Unload(name);
        }
        // Another request may have taken this name in the meantime, and its entry has to stay. The
        // entry goes before the answer, so a callback can try the load again.
        if (m_OnLoaded->Get(name) == request) OnUnloaded(name);
        Answer(*request, nullptr);
    }
    co_await NextFrame();  // scopes that are built at their start still belong to the scene
}

Task<> SSApplication::LoadProgressively(std::string name, SceneLoad load) {
    const auto publish = [](float progress) {
        progressiveSceneLoadPercent = progress;
        if (const Ref<home::SplashSceneUGUI> splash = *home::SplashSceneUGUI::me)
            Guarded([&] { splash->CalculateLoadingProgress(); });
    };
    // The scene is held back until its progress reaches 0.9, and the splash is told of the
    // progress in each frame.
    load.SetMayStart(false);
    progressiveSceneLoadPercent = 0;
    if (const Ref<home::SplashSceneUGUI> splash = *home::SplashSceneUGUI::me) splash->sceneNameUsing = name;
    while (!load.IsDone()) {
        publish(load.Progress());
        if (load.Progress() >= 0.9f) load.SetMayStart(true);
        co_await NextFrame();
    }
    // The loop ends without telling of the last step.
    publish(1);
}

}  // namespace navigation
