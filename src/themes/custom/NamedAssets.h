// The store of custom assets whose values are found by free names, all in the settings "CustomAssetConfig". An element
// holds an asset, or anything else as a text: numbers parted by ",", the keys of curves and gradients by ";", and a
// gradient's colours from its alphas by "|".
//
//     auto night = CustomAssetConfig::Instance()->GetValue<Color>("HomeNight");
#pragma once
#include "engine/base/Curve.h"
#include "engine/base/Dictionary.h"
#include "engine/base/Gradient.h"
#include "engine/base/Static.h"
#include "engine/scene/Assets.h"
#include "themes/Room.h"

namespace themes::named {

enum class CustomAssetFieldType : int {
    String,
    Int,
    Float,
    Bool,
    Color,
    Vector2,
    Vector3,
    Vector2Int,
    Vector3Int,
    AnimationCurve,
    Sprite,
    Texture,
    Material,
    AnimationClip,
    AudioClip,
    ObjectTemplate,
    DataAsset,
    Gradient,
};
void Describe(EnumBuilder<CustomAssetFieldType>& e);

using Vector2Int = std::array<int, 2>;
using Vector3Int = std::array<int, 3>;

class CustomAssetElement {
public:
    std::string key;
    CustomAssetFieldType fieldType = CustomAssetFieldType::String;
    Asset<AssetObject> referenceData;
    std::string serializedData;

    // Throws std::invalid_argument for a malformed number in a list of them. The wrong count of numbers gives zeros.
    Value GetValue() const;
    void SetValue(CustomAssetFieldType kind, const Value& value);

    // ---- the text forms

    static engine::Color StringToColor(const std::string& text);
    static engine::Vector2 StringToVector2(const std::string& text);
    static engine::Vector3 StringToVector3(const std::string& text);
    static Vector2Int StringToVector2Int(const std::string& text);
    static Vector3Int StringToVector3Int(const std::string& text);
    static Curve StringToAnimationCurve(const std::string& text);
    static engine::Gradient StringToGradient(const std::string& text);
    static std::string ColorToString(const engine::Color& color);
    static std::string Vector2ToString(engine::Vector2 vector);
    static std::string Vector3ToString(const engine::Vector3& vector);
    static std::string Vector2IntToString(const Vector2Int& vector);
    static std::string Vector3IntToString(const Vector3Int& vector);
    static std::string AnimationCurveToString(const Curve& curve);
    static std::string GradientToString(const engine::Gradient& gradient);

    static void Describe(TypeBuilder<CustomAssetElement>& t);

private:
    std::string ReferencePath() const { return referenceData ? referenceData->Name() : ""; }
    void SetReferencePath(const std::string& path);
};

class CustomAssetConfig : public SettingsAsset {
public:
    std::vector<CustomAssetElement> elements;

    static Asset<CustomAssetConfig> Instance();  // none when the game is packaged without one
    // Throws std::invalid_argument at a key that comes again; the elements before it can be found.
    void Prepare();

    // T's own default for an unknown key; throws std::invalid_argument when the element is of another kind.
    template <class T>
    T GetValue(const std::string& key) const {
        const auto* place = _elements.Find(key);
        const Value value = place ? elements[*place].GetValue() : Value();
        if constexpr (isAssetReference<T>) {
            return value.Get<Asset<AssetObject>>().As<std::remove_pointer_t<decltype(T().Get())>>();
        } else {
            if (!value) return Zero<T>();
            if (!value.Is<T>()) throw std::invalid_argument("the custom asset " + key + " is of another kind");
            return *value.Exactly<T>();
        }
    }
    void SetValue(const std::string& key, const Value& value);  // the element keeps its kind

    static void Describe(TypeBuilder<CustomAssetConfig>& t);

private:
    template <class T>
    static T Zero() {
        if constexpr (std::is_same_v<T, Color>) return Color{0, 0, 0, 0};
        return T();
    }

    static inline Static<Asset<CustomAssetConfig>> _instance;
    Dictionary<std::string, std::size_t> _elements;
};

}  // namespace themes::named
