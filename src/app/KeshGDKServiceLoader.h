// Services that a build may contain or not: the settings asset "KeshGDKServiceLoader" lists them, and they are asked
// for by their class.
//
//     if (const auto challenge = KeshGDKServiceLoader::GetService<SongChallengeService>()) challenge->Show();
//
// They are initialised once, after the first scene has loaded; until then, and for a class that is not listed, the
// answer is none. A service that fails to initialise is logged and costs the others nothing.
#pragma once
#include "app/Room.h"
#include "engine/base/Static.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"

namespace app {

class IKeshGDKService {
public:
    virtual ~IKeshGDKService() = default;
    virtual void Initialize() = 0;
    virtual bool IsInitialized() const = 0;
    virtual void Dispose() {}
};

// The asset through which a service is listed and gets its settings.
class KeshGDKServiceSO : public SettingsAsset {
public:
    virtual Shared<IKeshGDKService> Service() const = 0;
    virtual void Initialize() {}
    static void Describe(TypeBuilder<KeshGDKServiceSO>& t);
};

template <class ConcreteService>
class KeshGDKServiceSOOf : public KeshGDKServiceSO {
public:
    Shared<IKeshGDKService> Service() const override { return _serviceLogic; }

protected:
    Shared<ConcreteService> _serviceLogic;
};

class KeshGDKServiceLoader : public SettingsAsset {
public:
    // Of exactly this class; no base, no interface.
    template <class T>
    static Shared<T> GetService() {
        return Find(typeid(T)).template As<T>();
    }

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<KeshGDKServiceLoader>& t);

    std::vector<Asset<KeshGDKServiceSO>> _keshGDKServiceSO;

private:
    static Shared<IKeshGDKService> Find(const std::type_info& type);
    void InitializeServices(Ref<SceneObject> scene);

    static inline Static<Ref<KeshGDKServiceLoader>> Instance;
    std::vector<Shared<IKeshGDKService>> _serviceMapping;
};

}  // namespace app
