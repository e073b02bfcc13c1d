// Services that exist once and are reached from everywhere: class Radio : public MonoSingleton<Radio>, then
// Radio::Instance()->Play(...).
//
// The bases differ in who makes the one instance and how long it lives:
//
//     MonoSingleton              found in the scenes, else made; what it makes is kept across scenes
//     SingletonMono              the same, but what it makes ends with its scene
//     SingletonMonoDontDestroy   as MonoSingleton, for classes that are asked with IsInstanceValid()
//     push::SingletonMono        as SingletonMono
//     kit::SingletonMono         never made: the first that a scene or template brings; Init() is its hook
//     daily::MonoSingleton       never made: the first that a scene brings
//     plain::Singleton           no component; made at the first use
//     kit::SingletonBase         no component; made at the first use, on whatever thread, and can be disposed
//
// Once the game has ended, nobody makes anything any more: Instance() is what is there, or none.
#pragma once
#include <mutex>

#include "app/Room.h"
#include "engine/base/Static.h"
#include "engine/scene/Scenes.h"

namespace app {

namespace detail {

enum class Lasting { Kept, InScene };
Ref<SceneObject> MakeHost(std::string name, Lasting lasting);

// The first active one in the scenes, else a new one on an object of its own.
template <class T>
Ref<T> FindOrMake(Lasting lasting, std::string_view before = "[@", std::string_view behind = "]") {
    if (auto found = Scenes::FindFirst<T>()) return found;
    return MakeHost(std::string(before).append(TypeName<T>()).append(behind), lasting)->template AddComponent<T>();
}

}  // namespace detail

template <class T>
class MonoSingleton : public Component {
public:
    static Ref<T> Instance() {
        if (!instance && Playing()) instance = detail::FindOrMake<T>(detail::Lasting::Kept, "", "");
        return instance;
    }

private:
    static inline Static<Ref<T>> instance;
};

template <class T>
class SingletonMono : public Component {
public:
    static Ref<T> Instance() {
        if (!singleton && Playing()) singleton = detail::FindOrMake<T>(detail::Lasting::InScene);
        return singleton;
    }
    // Without autoNew what is there, which may be none; with it the scenes are searched anew.
    static Ref<T> GetInstance(bool autoNew) {
        if (autoNew && Playing()) singleton = detail::FindOrMake<T>(detail::Lasting::InScene);
        return singleton;
    }
    static bool IsInstanceValid() { return static_cast<bool>(singleton); }

private:
    static inline Static<Ref<T>> singleton;
};

template <class T>
class SingletonMonoDontDestroy : public Component {
public:
    static Ref<T> Instance() {
        if (!singleton && Playing()) singleton = detail::FindOrMake<T>(detail::Lasting::Kept);
        return singleton;
    }
    static bool IsInstanceValid() { return static_cast<bool>(singleton); }

private:
    static inline Static<Ref<T>> singleton;
};

namespace push {
template <class T>
using SingletonMono = app::SingletonMono<T>;
}

namespace plain {
// T is Tracked and has a constructor without arguments.
template <class T>
class Singleton : public Tracked {
public:
    static Ref<T> Instance() {
        if (!*singleton) *singleton = std::make_shared<T>();
        return Ref<T>((*singleton).get());
    }

private:
    static inline Static<std::shared_ptr<T>> singleton;
};
}  // namespace plain

namespace kit {

template <class T>
class SingletonMono : public Component {
public:
    static Ref<T> Instance() { return instance; }
    // A second one destroys itself and is never initialised.
    void OnCreate() override {
        if (instance) {
            engine::Destroy(Ref<Component>(this));
            return;
        }
        instance = Ref<Component>(this).As<T>();
        Init();
    }

protected:
    virtual void Init() {}

private:
    static inline Static<Ref<T>> instance;
};

// The constructor of T may be private: T then names SingletonBase<T> as its friend.
template <class T>
class SingletonBase : public Tracked {
public:
    static Ref<T> Instance() {
        const std::lock_guard guard(_lock);
        if (!*_instance) {
            *_instance = std::shared_ptr<T>(new T());
            (*_instance)->OnInstantiate();
        }
        return Ref<T>((*_instance).get());
    }

    // The next use makes a new one.
    virtual void Dispose() {
        if (std::exchange(_isDisposed, true)) return;
        OnDispose();
    }
    virtual void OnDestroy() {}
    virtual void OnInstantiate() {}
    virtual void OnDispose() {
        std::shared_ptr<T> last;
        const std::lock_guard guard(_lock);
        if ((*_instance).get() == this) last.swap(*_instance);
    }

private:
    static inline std::recursive_mutex _lock;
    static inline Static<std::shared_ptr<T>> _instance;
    bool _isDisposed = false;
};

}  // namespace kit

namespace daily {
template <class T>
using MonoSingleton = kit::SingletonMono<T>;
}

}  // namespace app
