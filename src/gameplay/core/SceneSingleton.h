// Base of the components of which the gameplay scene has one. Instance() finds it in the loaded scenes, also before
// its own creation has run, and answers none everywhere else: nobody makes a second board by asking for it.
#pragma once
#include "engine/base/Static.h"
#include "engine/scene/Scenes.h"

namespace gameplay {

template <class T>
class SceneSingleton : public engine::Component {
public:
    static engine::Ref<T> Instance() {
        if (!found) found = engine::Scenes::FindFirst<T>();
        return found;
    }
    static bool IsInstanceValid() { return static_cast<bool>(Instance()); }

private:
    static inline engine::Static<engine::Ref<T>> found;
};

}  // namespace gameplay
