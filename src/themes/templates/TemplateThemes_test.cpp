/*
 * Tries the model and the loader inside a TestApp. The strip test sets the flag and a fresh unlock
 * order for each case and compares the order that results. The loading tests start loaders through
 * the fixture, which gathers their reports in one string, and let 0.3 seconds run before they look
 * at it.
 */
#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/TreeReader.h"
#include "engine/testing/TestApp.h"
#include "themes/ThemeShop.h"
#include "themes/templates/BasicTemplateThemeLoader.h"
#include "themes/templates/TemplateThemeController.h"
#include "themes/templates/TemplateThemeModel.h"

namespace themes {
namespace {

class TemplateThemes : public testing::Test {
protected:
    static Asset<OtaThemeAssetContainer> ContainerWith(const char* lamp, const char* sky) {
        const Asset container(new OtaThemeAssetContainer);
        container->TileShortSprites = {Assets::Load<Sprite>(lamp)};
        if (*sky) container->ThemeBackgroundSprites = {Assets::Load<Sprite>(sky)};
        return container;
    }
    Shared<BasicTemplateThemeLoader> Start(const char* templateId, const Asset<OtaThemeAssetContainer>& container) {
        // Both services are null, which the loader allows for: it checks each before use.
        const auto loader = MakeShared<BasicTemplateThemeLoader>(nullptr, nullptr);
        loader->Init("RAIN", templateId, container);
        loader->SetComplete({app.Owner(), [this](Ref<IThemeLoader>) { heard += "loaded "; }})
            .SetError({app.Owner(), [this](Ref<IThemeLoader> failed) { heard += failed->Error(); }});
        loader->StartLoad();
        return loader;
    }

    TestApp app;
    // Gathers the reports of all loaders in the order they come, so a missing or an extra one
    // shows up in the comparison.
    std::string heard;
};

TEST_F(TemplateThemes, TakeTheirPlacesInTheStrip) {
    const auto orderWith = [](bool overrides, const TemplateThemeModel::List& list) {
        app::Singleton::FeatureConfig()->ThemeOta.Set(true, {.IsOverridingThemeShop = overrides});
        ThemeShop::themesToUnlock = ThemeShop::Ids{"X"};
        TemplateThemeModel().SetupThemeShop(list);
        return Join(*ThemeShop::themesToUnlock, " ");
    };
    const config::OtaThemeInfo a{"A", "TEMPLATE_01", ""}, b{"B", "BASE", ""}, c{"C", "TEMPLATE_02", ""};
    EXPECT_EQ(orderWith(false, {a, b, c}), "A X C");
    // The three base entries use up places 0 to 2; C asks for 3 and is cut to 1, the end of an
    // order that holds only X.
    EXPECT_EQ(orderWith(false, {b, b, b, c}), "X C");
    // DEFAULT is already there as a free theme and is not added again, while B is added although
    // it is a base entry.
    EXPECT_EQ(orderWith(true, {a, {"DEFAULT", "BASE", ""}, b}), "DEFAULT NEW_DEFAULT_NO_BG A B");
    // A is listed twice, so the setup stops before it reaches the shop.
    EXPECT_EQ(orderWith(true, {a, b, a}), "X");
}

TEST_F(TemplateThemes, EachIsDressedOnItsOwn) {
    const auto first = Start("TEMPLATE_01", ContainerWith("lamps/round", "skies/dawn_0"));
    const auto second = Start("TEMPLATE_01", ContainerWith("lamps/gourd", ""));
    // Cancels the load that Start began, so the two loaders report twice in all and not three
    // times.
    second->StartLoad();  // only this one reports
    app.RunSeconds(0.3);
    EXPECT_EQ(heard, "loaded loaded ");
    const auto theme = first->ThemeObject()->Root()->GetComponent<ThemeController>();
    EXPECT_EQ(theme->tiles[0]->sprite->sprite->Name(), "lamps/round");
    EXPECT_EQ(theme->bgSprite->sprite->Name(), "skies/dawn_0");
    // The empty list cleared this background, while the first loader's copy of the same template
    // kept its dawn.
    EXPECT_FALSE(second->ThemeObject()->Root()->GetComponent<ThemeController>()->bgSprite->sprite);

    // A theme of another class keeps its skies, and its plain lamps.
    const auto plain = ReadTemplateAnew("themes/default");
    const auto other = plain->Root()->GetComponent<ThemeController>();
    // With no start tile, DressTiles has to skip that step; the container's null start sprite is
    // put nowhere.
    other->tileStart = nullptr;
    BasicTemplateThemeLoader::ApplyThemeControllerAssets(*other, *ContainerWith("lamps/round", ""));
    EXPECT_EQ(other->moodChangeBgs.size(), 5u);
    // The first short tile is not a TemplateTileShort, so the container's lamp is not applied.
    EXPECT_EQ(other->tiles[0]->sprite->sprite->Name(), "tiles/short");
}

TEST_F(TemplateThemes, ALoadFailsWithoutTemplateOrContainerAndIsSilentOnceDisposed) {
    const std::string failure = "Failed to load theme prefab or assets";
    // The returned pointer is dropped at once; the running load holds the loader until it has
    // reported.
    Start("TEMPLATE_01", nullptr);
    Start("TEMPLATE_03", ContainerWith("lamps/round", ""));
    const auto disposed = Start("TEMPLATE_02", ContainerWith("lamps/round", ""));
    disposed->Dispose();
    app.RunSeconds(0.3);
    EXPECT_EQ(heard, failure + failure);
    // A cancelled load sets no new state, so the one from its start remains.
    EXPECT_EQ(disposed->State(), LoadingStatus::Loading);
}

}  // namespace
}  // namespace themes
