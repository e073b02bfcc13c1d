// Puts objects of packs in the place of those in the scene, while their party runs. A pass takes one entry a frame.
// What has been replaced stays so until its scene is loaded again.
#pragma once
#include "engine/task/Routine.h"
#include "events/parties/PartyFeatures.h"

namespace engine {
class Component;
}

namespace events {

class PartyBundleHandler {
public:
    void Register(const Shared<PartyBundle>& bundle);
    void Unregister(const Shared<PartyBundle>& bundle) { std::erase(PartyBundles, bundle); }
    // Over the entries of this moment; passes do not wait for each other.
    void FindAndReplaceOnce(Component& runner) const;

    std::vector<Shared<PartyBundle>> PartyBundles;

private:
    static Routine Pass(std::vector<Shared<PartyBundle>> entries);
    static Routine Replace(Shared<PartyBundle> entry);
};

}  // namespace events
