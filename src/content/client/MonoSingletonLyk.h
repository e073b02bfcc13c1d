// The base of a component that there is one of for the whole run. It becomes that one when it is first asked for; one
// that a scene brings after that destroys itself.
#pragma once
#include "content/client/LykDebug.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/scene/Scenes.h"

namespace content {

template <class T>
class MonoSingletonLyk : public Component {
public:
    // None once the game has ended.
    static Ref<T> Instance() {
        if (m_Instance || !Playing()) return m_Instance;
        if ((m_Instance = Scenes::FindFirst<T>())) return m_Instance;
        LykDebug::Warning(Format("No instance of {0}, a temporary one is created.", FullTypeName<T>()));
        IsTemporaryInstance = true;
        const auto made = SceneObject::Make(Format("[{0}]", TypeName<T>()))->template AddComponent<T>();
        m_Instance = made;
        return made;
    }
    static bool IsInitialized() { return static_cast<bool>(m_Instance); }
    static void DestroyInstance() {
        if (const Ref<T> instance = std::exchange(*m_Instance, nullptr)) Destroy(instance->Object());
    }

    static inline Static<bool> IsTemporaryInstance{false};

    void OnCreate() final {
        if (m_Instance && (*m_Instance).Get() != this) {
            Log::Error(Format("Another instance of {0} is already exist! Destroying self...", FullTypeName<T>()));
            return Destroy(Object());
        }
        Scenes::KeepAcrossScenes(Object());
        OnAwake();
    }
    void OnQuitApp() override { m_Instance = nullptr; }

protected:
    virtual void OnAwake() {}

private:
    static inline Static<Ref<T>> m_Instance;
};

}  // namespace content
