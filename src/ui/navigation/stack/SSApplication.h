// Loads one scene by its name and says when it is there. What it gives still belongs to the engine's scene, and the
// next single load takes it away: whoever wants to keep it puts it below something that is kept, inside the callback.
#pragma once
#include "engine/base/Dictionary.h"
#include "engine/base/Static.h"
#include "engine/scene/LifetimeScope.h"
#include "engine/task/Task.h"
#include "ui/navigation/Room.h"

namespace app {
class ISceneRootScopeAdapter;
}

namespace navigation {

class SSSceneManager;

class SSApplication {
public:
    // With the scene's root; none when it could not be loaded.
    using OnLoadedDelegate = Callback<Ref<SceneObject>>;

    // Who asks while the scene is on its way hears of the same load.
    static void LoadLevel(const std::string& name, bool isAsync, bool isAdditive, const OnLoadedDelegate& onLoaded);
    static void LoadScene(const std::string& name);
    static void OnLoaded(const Ref<SceneObject>& root);  // told by SSRoot
    static void OnUnloaded(const std::string& name);

    // What gives the parent of all dependency scopes that come to life while a scene loads.
    static void SetSceneRootScope(const Ref<app::ISceneRootScopeAdapter>& adapter);

    static Static<Ref<SSSceneManager>> sceneManager;   // who asked for the last load
    static Static<float> progressiveSceneLoadPercent;  // 0..1, of the large scenes that load behind the splash

private:
    struct Request {
        std::vector<OnLoadedDelegate> waiting;
        Ref<SceneObject> root;
        bool isAnswered = false;
    };
    static void Answer(Request& request, const Ref<SceneObject>& root);
    static Task<> Load(std::string name, std::shared_ptr<Request> request, bool isAsync, bool isAdditive);
    static Task<> LoadProgressively(std::string name, SceneLoad load);

    static Static<Dictionary<std::string, std::shared_ptr<Request>>> m_OnLoaded;
    static Static<Ref<app::ISceneRootScopeAdapter>> _sceneRootScopeAdapter;
};

}  // namespace navigation
