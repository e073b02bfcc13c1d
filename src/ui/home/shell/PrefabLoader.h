// Makes one object from a template when it is first needed, and hands it to all who ask:
//
//     loader->Load({this, &Panel::TakeContent});
//
// Its file names the template by a constant such as "HOME_TAB_PREFAB", see ResourcesPath. Whoever asks is always
// answered; with none when there is nothing to be had, and the next to ask makes it try again.
#pragma once
#include "engine/scene/Container.h"
#include "ui/home/Room.h"

namespace home {

// Paths of the templates that menus load late, by the names of their constants.
const Dictionary<std::string, std::string>& ResourcesPath();

class PrefabLoader : public Component {
public:
    using Listener = Handler<void(Ref<SceneObject>)>;

    void Load(Listener callback = {});
    const Ref<SceneObject>& Target() const { return target; }
    bool isLoaded() const { return static_cast<bool>(target); }

    static void Describe(TypeBuilder<PrefabLoader>& t);

private:
    void Take(Asset<Template> prefab);
    void TriggerCallback();

    std::string PrefabPathName;
    Ref<SceneObject> Parent;
    Ref<Container> _resolver;  // none where the scene has no services
    Ref<SceneObject> target;
    std::vector<Listener> OnEndLoad;  // those who wait
    bool loading = false;
};

}  // namespace home
