/*
 * Drives both value stores through object trees built from JSON. The fixture starts the app and
 * places a CustomAssetInit, so the keyed store has a configuration; tests then add values to it or
 * to the named store, build components that read them, and check the images and rectangles those
 * components wrote to. Components do their work while the tree is created, so flags and values
 * have to be in place before Build is called. One test needs no tree and runs named elements
 * through their text forms instead.
 */
#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/MenuFlags.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/TreeReader.h"
#include "engine/scene/World.h"
#include "engine/testing/TestApp.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "themes/custom/CustomAssetUser.h"
#include "themes/custom/Customers.h"

namespace themes {
namespace {

using named::CustomAssetElement;
using Field = named::CustomAssetFieldType;

class CustomAssets : public testing::Test {
protected:
    // The member app is constructed before this body runs, so the tree can already use the world
    // and the assets.
    CustomAssets() {
        Build(R"({ "components": [{ "is": "CustomAssetInit", "CustomAssetConfig": "custom_assets/config" }] })");
    }
    // Creation work is finished when this returns, so tests check results without a step. Only
    // work left for OnStart needs app.Step() first.
    static Ref<SceneObject> Build(const std::string& json) {
        const Ref<SceneObject> root = BuildTree(ReadJson(json).value(), "test");
        World::Get().Begin(*root, nullptr);
        return root;
    }
    // Adds to the set that the feature flag selects at the moment of the call. Lookup takes the
    // first entry of a kind, so a second value of the same kind under the same key would never be
    // found.
    static void Put(keyed::CustomAssetKey key, const char* kind, const Value& value) {
        auto& values = keyed::CustomAssetInit::Config()->GetCustomAssetSo()->CustomAssetDictionary[key];
        // The kind's name comes first because it fixes the entry's type, and SetValue fills only
        // the field of that type. An unknown name throws.
        values._valueList.emplace_back(std::string_view(kind)).SetValue(value);
    }

    TestApp app;
};

// Checks both ends of the choice: the set that the flag selects, and what a template and a loaded
// scene show with it.
TEST_F(CustomAssets, TheFeatureFlagChoosesTheSkyOfTheHome) {
    // The loop loads scenes, and users reach the configuration through this one instance. If it
    // went away with its scene, Config() would give nothing.
    Scenes::KeepAcrossScenes(keyed::CustomAssetInit::Instance()->Object());
    // Only a flag that is on with useNew false selects the old set, here the splash sky. Off, or
    // on with useNew true, both give the default set.
    for (const auto& [isOn, useNew, sky] :
         {std::tuple(false, false, "home"), std::tuple(true, true, "home"), std::tuple(true, false, "splash")}) {
        // The flag is set before anything is built, because the overrides are written once at
        // creation and do not follow a later change.
        app::Singleton::FeatureConfig()->CustomAssetVersion.Set(isOn, {useNew});
        EXPECT_EQ(Instantiate("home/scenery")->FindChild("Sky")->GetComponent<Image>()->sprite->Name(),
                  std::string("backgrounds/") + sky);
        Scenes::Load("TextSandbox");
        app.Step();
        const auto dressed = Scenes::Root("TextSandbox")->FindChild("Canvas/Dressed")->GetComponent<RectTransform>();
        // With the old set nothing is written, so -780 is where the scene itself puts the
        // rectangle; -660 is the place that the default set gives.
        EXPECT_EQ(dressed->AnchoredPosition().y, isOn && !useNew ? -780 : -660);  // the old set has no place for it
    }
}

// One object carries both kinds of user. The settings decide whether the image turns red and
// whether the event is told, while the rectangle has to follow in every case.
TEST_F(CustomAssets, AUserWritesWhatFitsAndARectangleFollowsAlways) {
    using enum keyed::CustomAssetKey;
    Put(Star, "Color", Color{1, 0, 0, 1});
    Put(Star, "Vector2", Vector2{10, 20});
    // A template is a valid Object value but no sprite, so the Logo override must leave the
    // image's ui/dot in place.
    Put(Logo, "Object", Asset<AssetObject>(Assets::Load<Template>("parts/dot")));
    // Of the four overrides only the last fits: the test puts no value for Crown, Logo holds the
    // wrong kind of asset, and rounding cannot take a color. The last one also shows that a misfit
    // does not stop those after it.
    const auto build = [](const std::string& settings) {
        return Build(R"({ "id": "it", "components": [
            { "is": "RectTransform", "anchorMin": [0, 0], "anchorMax": [1, 1], "sizeDelta": [-8, 0] },
            { "is": "Image", "sprite": "ui/dot" },
            { "is": "CustomAssetRectTransform", "_overridePropertyList": [
                { "CustomAssetKey": "Star", "Component": "@it:CustomAssetRectTransform", "PropertyName": "TopBottom", "ValueType": "Vector2" }] },
            { "is": "CustomAssetUser", )" +
                     settings + R"( "_eventCustomAssetKey": "Star", "_overrideProperties": [
                { "CustomAssetKey": "Crown", "Component": "@it:Image", "PropertyName": "color", "ValueType": "Color" },
                { "CustomAssetKey": "Logo", "Component": "@it:Image", "PropertyName": "sprite" },
                { "CustomAssetKey": "Star", "Component": "@it:Image", "PropertyName": "rounding", "ValueType": "Color" },
                { "CustomAssetKey": "Star", "Component": "@it:Image", "PropertyName": "color", "ValueType": "Color" }],
              "_onCustomAssetLoaded": [{ "target": "@it:CustomAssetRectTransform", "call": "ApplyPivotX", "argument": 1 }] }] })");
    };
    // isTold stands for the event, which moves the pivot. IsEventOnly suppresses the overrides but
    // not the event, a switched off store suppresses both, and the timing Custom leaves both
    // undone because nothing here calls InitializeCustomAsset.
    struct {
        std::string settings;
        bool isEnabled, isRed, isTold;
    } cases[] = {{"", true, true, true},
                 {"", false, false, false},
                 {R"("IsEventOnly": true,)", true, false, true},
                 {R"("_initializeTiming": "Start",)", true, true, true},
                 {R"("_initializeTiming": "Custom",)", true, false, false}};
    for (const auto& [settings, isEnabled, isRed, isTold] : cases) {
        SCOPED_TRACE(settings);
        // This precedes build because the timing Create reads the switch during creation. Each
        // round sets it again, so the false of the second case does not leak into the third.
        keyed::CustomAssetInit::Config()->IsEnabled = isEnabled;
        const auto it = build(settings);
        // The case with the timing Start has done nothing yet after build and needs this step.
        app.Step();
        const auto rect = it->GetComponent<RectTransform>();
        // The red of Star is the only color put here, and its green is 0, while an untouched image
        // is white with green 1.
        EXPECT_EQ(it->GetComponent<Image>()->color.g == 0, isRed);
        EXPECT_EQ(it->GetComponent<Image>()->sprite->Name(), "ui/dot");
        EXPECT_EQ(rect->Pivot().x == 1, isTold);
        // TopBottom gets {10, 20}. Top counts inwards, so the upper offset is -10, and the lower
        // one is 20. The width delta stays at -8, which shows that the vertical edges leave the
        // horizontal ones alone.
        EXPECT_EQ((Vector3{rect->OffsetMax().y, rect->OffsetMin().y, rect->SizeDelta().x}), (Vector3{-10, 20, -8}));
    }
}

// Each row writes one property to a fresh rectangle of 30 by 40 and lists the whole expected
// result, so a property that also disturbs another value is caught.
TEST_F(CustomAssets, ARectangleCanBeMovedAndSizedByEachOfItsSides) {
    using enum keyed::CustomAssetKey;
    Put(Star, "Float", 0.25f);
    Put(Star, "Vector2", Vector2{10, 20});
    Put(Star, "Vector3", Vector3{5, 6, 7});
    // For LeftRight, {10, 20} puts the left offset at 10 and the right one at -20. The size is
    // then -20 - 10 = -30 and the middle (10 - 20) / 2 = -5. Position takes a Vector3 and drops
    // its z of 7.
    const struct {
        const char *name, *kind;
        Vector2 place, size, pivot;
    } cases[] = {{"LeftRight", "Vector2", {-5, 0}, {-30, 40}, {0.5f, 0.5f}},
                 {"SizeDelta", "Vector2", {}, {10, 20}, {0.5f, 0.5f}},
                 {"Pivot", "Vector2", {}, {30, 40}, {10, 20}},
                 {"Position", "Vector3", {5, 6}, {30, 40}, {0.5f, 0.5f}},
                 {"PositionV2", "Vector2", {10, 20}, {30, 40}, {0.5f, 0.5f}},
                 {"Height", "Float", {}, {30, 0.25f}, {0.5f, 0.5f}},
                 {"Width", "Float", {}, {0.25f, 40}, {0.5f, 0.5f}},
                 {"PivotX", "Float", {}, {30, 40}, {0.25f, 0.5f}},
                 {"PivotY", "Float", {}, {30, 40}, {0.5f, 0.25f}}};
    for (const auto& [name, kind, place, size, pivot] : cases) {
        const auto it = Build(R"({ "id": "it", "components": [
            { "is": "RectTransform", "sizeDelta": [30, 40] },
            { "is": "CustomAssetRectTransform", "_overridePropertyList": [
                { "CustomAssetKey": "Star", "Component": "@it:CustomAssetRectTransform", "PropertyName": ")" +
                              std::string(name) + R"(", "ValueType": ")" + kind + R"(" }] }] })");
        const auto rect = it->GetComponent<RectTransform>();
        EXPECT_EQ(rect->SizeDelta(), size) << name;
        EXPECT_EQ(rect->Pivot(), pivot) << name;
        // The place is compared only for a centred pivot. The rows that move the pivot check size
        // and pivot alone.
        if (rect->Pivot() == Vector2{0.5f, 0.5f}) EXPECT_EQ(rect->AnchoredPosition(), place) << name;
    }

    // These overrides name no component or property. They are there for their keys, and building
    // them must still succeed.
    const auto user =
        Build(R"({ "name": "Footer", "children": [{ "name": "Icon", "components": [{ "is": "CustomAssetUser",
        "_eventCustomAssetKey": "Logo", "_overrideProperties": [{ "CustomAssetKey": "Crown" }, { "CustomAssetKey": "Star" }] }] }] })")
            ->GetInChildren<keyed::CustomAssetUser>();
    // Keys come in the order of the overrides, and the event's key is not among them.
    EXPECT_EQ(user->CustomAssetKeys(), (std::vector{Crown, Star}));
    EXPECT_EQ(user->EventCustomAssetKey(), Logo);
    EXPECT_EQ(keyed::CustomAssetUser::GetGameObjectPath(user->Object()), "/Footer/Icon");
}

// Reads each text as a value and writes that value back, which shows both the accepted forms and
// what a misfit turns into.
TEST_F(CustomAssets, NamedValuesKeepTheirTextForms) {
    // A wrong count of numbers gives zeros: a color needs four, so "1,0.5,0" becomes "0,0,0,0". An
    // Int of "1.5" does not parse and becomes 0. A gradient without its bar is empty and is
    // written as "|".
    struct {
        Field kind;
        std::string text, written;
    } cases[] = {{Field::Color, "1,0.5,0,1", "1,0.5,0,1"},
                 {Field::Color, "1,0.5,0", "0,0,0,0"},
                 {Field::Bool, "TRUE", "1"},
                 {Field::Bool, "2", "0"},
                 {Field::Int, "1.5", "0"},
                 {Field::Float, "1.5", "1.5"},
                 {Field::Vector2, "1,-2", "1,-2"},
                 {Field::Vector3, "1,2", "0,0,0"},
                 {Field::Vector2Int, "4,5", "4,5"},
                 {Field::Vector3Int, "4,5,6", "4,5,6"},
                 {Field::AnimationCurve, "0,1,2,3;1,0,0,0", "0,1,2,3;1,0,0,0"},
                 {Field::AnimationCurve, "", ""},
                 {Field::Gradient, "0,1,0,0;1,0,0,1|0,0.5", "0,1,0,0;1,0,0,1|0,0.5"},
                 {Field::Gradient, "0,1,0,0", "|"}};
    for (const auto& [kind, text, written] : cases) {
        CustomAssetElement element;
        element.fieldType = kind;
        element.serializedData = text;
        // GetValue returns its result before SetValue replaces the text, so one element can serve
        // as source and destination.
        element.SetValue(kind, element.GetValue());
        EXPECT_EQ(element.serializedData, written) << text;
    }
}

// Covers a good value, an unreadable one, an unknown name and a repeated name, each seen through a
// customer on a real target.
TEST_F(CustomAssets, CustomersApplyWhatCanBeRead) {
    const auto store = named::CustomAssetConfig::Instance();
    // The returned element is to be used at once, since a further add may move the elements.
    const auto add = [&](const char* key, Field kind, const char* text) -> CustomAssetElement& {
        auto& element = store->elements.emplace_back();
        element.key = key, element.fieldType = kind, element.serializedData = text;
        return element;
    };
    add("red", Field::Color, "1,0,0,1");
    add("broken", Field::Color, "1,x,0,1");
    add("picture", Field::Texture, "").referenceData = Assets::Load<Sprite>("covers/default");
    add("star", Field::Sprite, "").referenceData = Assets::Load<Sprite>("ui/star");
    // The second red makes Prepare throw. Names before it are indexed by then, with red meaning
    // the color, and late, which follows it, is not.
    add("red", Field::Bool, "1");
    add("late", Field::Bool, "1");
    EXPECT_THROW(store->Prepare(), std::invalid_argument);
    // The name is known, but its element is a color, and asking for another type is an error
    // rather than an empty value.
    EXPECT_THROW(store->GetValue<bool>("red"), std::invalid_argument);

    // The write goes through the index to the first red. It is set back afterwards because the
    // customers below expect the original color.
    store->SetValue("red", Color{0, 1, 0, 1});
    EXPECT_EQ(store->GetValue<Color>("red"), (Color{0, 1, 0, 1}));
    store->SetValue("red", Color{1, 0, 0, 1});
    const auto it = Build(R"({ "children": [
        { "id": "a", "components": [{ "is": "Image" }, { "is": "AssetImageColorCustomer", "key": "broken", "_image": "@a" },
            { "is": "AssetImageSpriteCustomer", "key": "star", "_image": "@a" }] },
        { "id": "b", "components": [{ "is": "Image" }, { "is": "AssetRawImageColorCustomer", "key": "unknown", "_rawImage": "@b" },
            { "is": "AssetRawImageTextureCustomer", "key": "picture", "_rawImage": "@b" }] },
        { "id": "c", "components": [{ "is": "Image" }, { "is": "SpriteRenderer" }, { "is": "AssetMultipleImageColorCustomer", "key": "red", "_images": ["@c"] },
            { "is": "AssetSpriteRendererColorCustomer", "key": "red", "_spriteRenderer": "@c" }, { "is": "ActiveGameObjectCustomer", "key": "late", "_gameObject": "@d" }] },
        { "id": "d" }] })");
    const auto image = [&](int child) { return it->Child(child)->GetComponent<Image>(); };
    // The x in broken cannot be read, so the image keeps its own white. The unknown name below
    // gives the clear color instead.
    EXPECT_EQ(image(0)->color, Color::White);
    EXPECT_EQ(image(0)->sprite->Name(), "ui/star");
    EXPECT_EQ(image(1)->color, (Color{0, 0, 0, 0}));
    // The element refers to a sprite, but its kind is Texture, so the customer receives the
    // sprite's texture.
    EXPECT_EQ(image(1)->sprite->GetTexture()->Width(), 512);
    EXPECT_EQ(image(2)->color, (Color{1, 0, 0, 1}));
    EXPECT_EQ(it->Child(2)->GetComponent<SpriteRenderer>()->color, image(2)->color);
    // Because late was never indexed, it reads as false in spite of its text "1", and the object
    // is hidden.
    EXPECT_FALSE(it->Child(3)->IsActive());
}

}  // namespace
}  // namespace themes
