/*
 * Makes the object that a singleton component lives on, and keeps it across scenes if asked.
 */
#include "app/Singletons.h"

namespace app::detail {

Ref<SceneObject> MakeHost(std::string name, Lasting lasting) {
    auto object = SceneObject::Make(std::move(name));
    if (lasting == Lasting::Kept) Scenes::KeepAcrossScenes(object);
    return object;
}

}  // namespace app::detail
