/*
 * Runs the loader against stub services that append their names to one shared string, so a single
 * comparison shows which calls came and in what order. The list holds a service that fails, an
 * empty entry and two of the same class; two raised scene events then show that initialising
 * happens once.
 */
#include "app/KeshGDKServiceLoader.h"

#include "engine/scene/Scenes.h"
#include "engine/testing/TestApp.h"

namespace app {
namespace {

std::string calls;

struct Service : IKeshGDKService {
    explicit Service(std::string name = "") : name(std::move(name)) {}
    void Initialize() override { calls += name + " "; }
    bool IsInitialized() const override { return true; }
    void Dispose() override { calls += "-" + name + " "; }
    std::string name;
    static void Describe(TypeBuilder<Service>&) {}
};
struct Quests : Service {
    using Service::Service;
};

template <class S>
class ServiceAsset : public KeshGDKServiceSOOf<S> {
public:
    explicit ServiceAsset(std::string name) { this->_serviceLogic = MakeShared<S>(std::move(name)); }
    void Initialize() override {
        // Thrown before the service itself is reached, so "broken" shows up in the log but not in
        // calls.
        if (this->_serviceLogic->name == "broken") throw std::runtime_error("no server");
        this->_serviceLogic->Initialize();
    }
};

TEST(KeshGDKServiceLoader, GivesServicesByTheirOwnClassOnceASceneIsThere) {
    TestApp game;
    calls.clear();
    const Asset<KeshGDKServiceLoader> loader(new KeshGDKServiceLoader());
    loader->_keshGDKServiceSO = {Asset<KeshGDKServiceSO>(new ServiceAsset<Service>("broken")), nullptr,
                                 Asset<KeshGDKServiceSO>(new ServiceAsset<Quests>("first")),
                                 Asset<KeshGDKServiceSO>(new ServiceAsset<Quests>("second"))};
    LogLines lines;
    loader->OnEnable();
    EXPECT_FALSE(KeshGDKServiceLoader::GetService<Quests>());
    Scenes::OnLoaded.Raise(nullptr);
    Scenes::OnLoaded.Raise(nullptr);
    EXPECT_EQ(calls, "first second ");
    EXPECT_EQ(lines.Count("no server"), 1);
    // Both were initialised, but the earlier in the list answers for their class.
    ASSERT_TRUE(KeshGDKServiceLoader::GetService<Quests>());
    EXPECT_EQ(KeshGDKServiceLoader::GetService<Quests>()->name, "first");
    // The failed service is the only listed one of exactly this class, so the answer also depends
    // on its being left out.
    EXPECT_FALSE(KeshGDKServiceLoader::GetService<Service>());  // a base is not the class
    loader->OnDisable();
    EXPECT_EQ(calls, "first second -first -second ");
}

}  // namespace
}  // namespace app
