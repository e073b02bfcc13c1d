/*
 * Tests the way of an optional effect into a scene: whether the instantiator brings it, and
 * whether the injector fills its fields by key and exact class. The first test sets the template
 * list, the inclusion table and the flag before the instantiator starts, because OnStart asks only
 * once. The second calls the injector directly, without the instantiator.
 */
#include "app/registry/OffloadFeaturesInstantiator.h"
#include "app/registry/OffloadFeaturesManager.h"
#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/testing/TestApp.h"
#include "engine/ui/Image.h"

namespace app {
namespace {

// Rows two to four each take away one condition, and the last names a template that does not
// exist. The parent already has the instantiator's object as a child, so 2 means that the effect
// came in beside it and 1 that it did not.
TEST(OptionalEffects, ComeOnlyWhenListedIncludedAndOnAtTheStart) {
    const struct {
        const char* path;
        bool isListed, isIncluded, isOn;
        int children;
    } cases[] = {{"parts/waiting", true, true, true, 2},
                 {"parts/waiting", false, true, true, 1},
                 {"parts/waiting", true, false, true, 1},
                 {"parts/waiting", true, true, false, 1},
                 {"no/such", true, true, true, 1}};
    for (const auto& c : cases) {
        TestApp game;
        LogLines lines;
        Singleton::Instantiate();
        const auto features = *Singleton::OffloadFeaturesManager;
        auto& listed = features->_inclusionSettings->offloadFeatureReferences;
        listed.Clear();
        if (c.isListed) listed.Set(OffloadFeatureType::ActionPhaseVFX, c.path);
        ReadFields(Json::Object({{"_offloadInclusionTable", Json::Object({{"ActionPhaseVFX", c.isIncluded}})}}),
                   TypeOf<config::GameInfo>(), Singleton::GameConfigManager()->GameInfo().Get());
        Singleton::FeatureConfig()->ActionPhaseVFX.Set(c.isOn);
        features->FetchFeaturesEnableStatus();
        // Turns the flag round after the fetch. The first row still ends with 2 children though
        // its flag is now off, and the fourth with 1 though its flag is now on, so the copied
        // status is what counts.
        Singleton::FeatureConfig()->ActionPhaseVFX.Set(!c.isOn);

        const auto parent = SceneObject::Make("Board");
        const auto bringer = SceneObject::Make("Show", parent)->AddComponent<OffloadFeaturesInstantiator>();
        bringer->_featureType = OffloadFeatureType::ActionPhaseVFX;
        bringer->_prefabReference = c.path;
        bringer->_instantiateOnStartup = true;
        game.RunSeconds(0.1);
        EXPECT_EQ(parent->ChildCount(), c.children);
        // Only the last row passes the conditions and then finds no template, so it expects one
        // line and the others none. The std::string makes this a comparison of text, not of
        // pointers.
        EXPECT_EQ(lines.Count("FAILED"), c.path == std::string("no/such"));
    }
}

struct WantsParts : Component, Injectable {
    Ref<ParticleSystem> keyed, missing;
    Ref<Image> any;
    Ref<Renderer> base;
    std::vector<InjectableAttribute> InjectableFields() const override {
        // One request for each outcome: a key that fits, a key that the table lacks, no key, and a
        // key whose entry is a ParticleSystem while the field wants its base Renderer.
        return {{"keyed", "sparks"}, {"missing", "other"}, {"any", ""}, {"base", "sparks"}};
    }
    static void Describe(TypeBuilder<WantsParts>& t) {
        t.Base<Component>();
        t.Fields<&WantsParts::keyed, &WantsParts::missing, &WantsParts::any, &WantsParts::base>();
    }
};

TEST(OptionalEffects, GetWhatFitsTheirFieldsExactly) {
    TestApp game;
    LogLines lines;
    const auto sparks = SceneObject::Make("Sparks")->AddComponent<ParticleSystem>();
    const auto image = SceneObject::Make("Picture")->AddComponent<Image>();
    const auto effect = SceneObject::Make("Effect")->AddComponent<WantsParts>();
    // The picture is handed over as an object, so the field "any" is filled only if the injector
    // looks for an Image among its components.
    DependencyInjector::InjectInto(effect->Object(), {{"sparks", sparks}, {"picture", image->Object()}});
    EXPECT_EQ(effect->keyed, sparks);
    EXPECT_EQ(effect->any, image);
    EXPECT_FALSE(effect->missing || effect->base);
    EXPECT_EQ(lines.Count("[DI] No dependency found for ParticleSystem (key: 'other') in WantsParts.missing"), 1);
}

}  // namespace
}  // namespace app
