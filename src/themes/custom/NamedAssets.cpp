/*
 * Keeps values as named elements, each holding either a text or a reference to an asset, with its
 * kind saying which. Reading turns the text into a typed value and SetValue turns a value back
 * into text, so the two directions have to agree on separators: commas between numbers, semicolons
 * between keys, a bar between a gradient's lists. The store is loaded on first use and finds
 * elements through an index from name to position, which Prepare has to rebuild when elements are
 * added or moved.
 */
#include "themes/custom/NamedAssets.h"

#include "app/LogV2.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/draw/Sprite.h"
#include "themes/custom/AnyAsset.h"

namespace themes::named {

namespace {

using FieldKind = CustomAssetFieldType;
using Element = CustomAssetElement;

// Relies on the reference kinds standing together in the enum, from Sprite to DataAsset. A kind
// added between them counts as a reference too.
bool IsReference(FieldKind kind) { return kind >= FieldKind::Sprite && kind <= FieldKind::DataAsset; }
void WarnOf(FieldKind kind) { app::LogV2::LogWarning(Format("Unsupported field type: {0}", kind)); }

// Throws where the plain Int and Float elements fall back to 0, so that one bad part spoils the
// whole vector, color or key.
template <class Number>
Number NumberOf(const std::string& text) {
    std::optional<Number> number;
    if constexpr (std::is_integral_v<Number>) {
        number = ParseInt(text);
    } else {
        number = ParseFloat(text);
    }
    if (!number) throw std::invalid_argument("not a number: " + text);
    return *number;
}

// A wrong count gives all zeros, while a right count with an unreadable part throws. For three
// numbers "1,2" becomes 0,0,0, and for four "1,x,0,1" is an error.
template <std::size_t Count, class Number = float>
std::array<Number, Count> ExactNumbers(const std::string& text) {
    const auto parts = Split(text, ',');
    std::array<Number, Count> numbers{};
    if (parts.size() == Count) std::ranges::transform(parts, numbers.begin(), NumberOf<Number>);
    return numbers;
}

template <std::size_t Count>
std::vector<std::array<float, Count>> KeysIn(const std::string& text) {
    std::vector<std::array<float, Count>> keys;
    // An empty list is valid: it is what a curve without keys is written as.
    if (text.empty()) return keys;
    for (const auto& item : Split(text, ';')) {
        const auto parts = Split(item, ',');
        // Numbers beyond Count are ignored, so with a Count of 4 the item "0,1,2,3,9" reads as
        // 0,1,2,3. Too few are an error.
        if (parts.size() < Count) throw std::invalid_argument("too short a key: " + item);
        std::transform(parts.begin(), parts.begin() + Count, keys.emplace_back().begin(), NumberOf<float>);
    }
    return keys;
}

std::string Listed(auto... numbers) { return Join(std::vector{ToText(numbers)...}, ","); }

// Empty for a value of another kind.
std::string TextForm(FieldKind kind, const Value& value) {
    // Numbers take the value's text without asking for its exact type. The kinds below need an
    // exact match.
    if (kind == FieldKind::Int || kind == FieldKind::Float) return value.ToText();
    if (const auto* text = value.Exactly<std::string>(); text && kind == FieldKind::String) return *text;
    if (const auto* on = value.Exactly<bool>(); on && kind == FieldKind::Bool) return *on ? "1" : "0";
    if (const auto* c = value.Exactly<Color>(); c && kind == FieldKind::Color) return Element::ColorToString(*c);
    if (const auto* v = value.Exactly<Vector2>(); v && kind == FieldKind::Vector2) return Element::Vector2ToString(*v);
    if (const auto* v = value.Exactly<Vector3>(); v && kind == FieldKind::Vector3) return Element::Vector3ToString(*v);
    if (const auto* v = value.Exactly<Vector2Int>(); v && kind == FieldKind::Vector2Int)
        return Element::Vector2IntToString(*v);
    if (const auto* v = value.Exactly<Vector3Int>(); v && kind == FieldKind::Vector3Int)
        return Element::Vector3IntToString(*v);
    if (const auto* c = value.Exactly<Curve>(); c && kind == FieldKind::AnimationCurve)
        return Element::AnimationCurveToString(*c);
    if (const auto* g = value.Exactly<Gradient>(); g && kind == FieldKind::Gradient)
        return Element::GradientToString(*g);
    return "";
}

}  // namespace

// --- the text forms

Color Element::StringToColor(const std::string& text) { return std::make_from_tuple<Color>(ExactNumbers<4>(text)); }
Vector2 Element::StringToVector2(const std::string& text) {
    return std::make_from_tuple<Vector2>(ExactNumbers<2>(text));
}
Vector3 Element::StringToVector3(const std::string& text) {
    return std::make_from_tuple<Vector3>(ExactNumbers<3>(text));
}
Vector2Int Element::StringToVector2Int(const std::string& text) { return ExactNumbers<2, int>(text); }
Vector3Int Element::StringToVector3Int(const std::string& text) { return ExactNumbers<3, int>(text); }

Curve Element::StringToAnimationCurve(const std::string& text) {
    std::vector<Curve::Key> keys;
    for (const auto& [time, value, in, out] : KeysIn<4>(text)) keys.push_back({time, value, in, out});
    return Curve(keys);
}

// Expects color keys, a bar, then alpha keys, as in "0,1,0,0;1,0,0,1|0,0.5". Text that does not
// split into two lists gives an empty gradient. The colors get an alpha of 1 because alpha has its
// own list.
Gradient Element::StringToGradient(const std::string& text) {
    const auto lists = Split(text, '|');
    if (lists.size() != 2) return {};
    std::vector<Gradient::ColorKey> colors;
    std::vector<Gradient::AlphaKey> alphas;
    for (const auto& [time, r, g, b] : KeysIn<4>(lists[0])) colors.push_back({time, {r, g, b, 1}});
    for (const auto& [time, alpha] : KeysIn<2>(lists[1])) alphas.push_back({time, alpha});
    return {colors, alphas};
}

std::string Element::ColorToString(const Color& c) { return Listed(c.r, c.g, c.b, c.a); }
std::string Element::Vector2ToString(Vector2 v) { return Listed(v.x, v.y); }
std::string Element::Vector3ToString(const Vector3& v) { return Listed(v.x, v.y, v.z); }
std::string Element::Vector2IntToString(const Vector2Int& v) { return Listed(v[0], v[1]); }
std::string Element::Vector3IntToString(const Vector3Int& v) { return Listed(v[0], v[1], v[2]); }

std::string Element::AnimationCurveToString(const Curve& curve) {
    std::vector<std::string> keys;
    for (const auto& key : curve.Keys()) keys.push_back(Listed(key.time, key.value, key.in, key.out));
    return Join(keys, ";");
}

// The bar is written even when both lists are empty, so an empty gradient becomes "|".
std::string Element::GradientToString(const Gradient& gradient) {
    std::vector<std::string> colors, alphas;
    for (const auto& [time, color] : gradient.Colors()) colors.push_back(Listed(time, color.r, color.g, color.b));
    for (const auto& [time, alpha] : gradient.Alphas()) alphas.push_back(Listed(time, alpha));
    return Join(colors, ";") + "|" + Join(alphas, ";");
}

// --- one element

void Describe(EnumBuilder<CustomAssetFieldType>& e) {
    using F = FieldKind;
    e.Values<F::String, F::Int, F::Float, F::Bool, F::Color, F::Vector2, F::Vector3, F::Vector2Int, F::Vector3Int,
             F::AnimationCurve, F::Sprite, F::Texture, F::Material, F::AnimationClip, F::AudioClip, F::ObjectTemplate,
             F::DataAsset, F::Gradient>();
}

// The texture case has to come before the general one, which would return the sprite itself.
// Unreadable text gives 0 or false for Int, Float and Bool, but a bad number in a color, vector,
// curve or gradient throws to the caller.
Value CustomAssetElement::GetValue() const {
    // A picture's path names its sprite.
    if (const auto picture = referenceData.As<Sprite>(); picture && fieldType == FieldKind::Texture)
        return Asset<AssetObject>(picture->GetTexture());
    if (IsReference(fieldType)) return referenceData;
    switch (fieldType) {
        case FieldKind::String:
            return serializedData;
        case FieldKind::Int:
            return ParseInt(serializedData).value_or(0);
        case FieldKind::Float:
            return ParseFloat(serializedData).value_or(0.0f);
        case FieldKind::Bool:
            // The comparison makes "1", the form that SetValue writes, count as true even if
            // ParseBool does not take it. "2" ends up false.
            return ParseBool(serializedData).value_or(serializedData == "1");
        case FieldKind::Color:
            return StringToColor(serializedData);
        case FieldKind::Vector2:
            return StringToVector2(serializedData);
        case FieldKind::Vector3:
            return StringToVector3(serializedData);
        case FieldKind::Vector2Int:
            return StringToVector2Int(serializedData);
        case FieldKind::Vector3Int:
            return StringToVector3Int(serializedData);
        case FieldKind::AnimationCurve:
            return StringToAnimationCurve(serializedData);
        case FieldKind::Gradient:
            return StringToGradient(serializedData);
        default:
            WarnOf(fieldType);
            return {};
    }
}

void CustomAssetElement::SetValue(CustomAssetFieldType kind, const Value& value) {
    fieldType = kind;
    // Relies on Gradient having the highest number in the enum. A kind above it is kept in
    // fieldType, but text and reference stay as they were.
    if (kind > FieldKind::Gradient) return WarnOf(kind);
    if (IsReference(kind)) {
        referenceData = value.Get<Asset<AssetObject>>();
    } else {
        // A value that does not fit the kind is stored as an empty text, which replaces the former
        // one.
        serializedData = TextForm(kind, value);
    }
}

void CustomAssetElement::SetReferencePath(const std::string& path) { referenceData = LoadAnyAsset(path); }

void CustomAssetElement::Describe(TypeBuilder<CustomAssetElement>& t) {
    using E = CustomAssetElement;
    t.Fields<&E::key, &E::fieldType, &E::serializedData>();
    // The reference is described by its path, and setting that path loads the asset.
    t.Property<&E::ReferencePath, &E::SetReferencePath>("referenceData");
}

// Loads and indexes the store once and then returns the same one. After a failed load the result
// is null, and the next call tries again.
Asset<CustomAssetConfig> CustomAssetConfig::Instance() {
    if (*_instance) return *_instance;
    _instance = Assets::Load<CustomAssetConfig>("CustomAssetConfig");
    if (*_instance) _instance->Prepare();
    return *_instance;
}

// The index holds positions rather than pointers, so it survives a move of the whole list in
// memory. A repeated name throws from Add, with the names before it already indexed and those
// after it left out.
void CustomAssetConfig::Prepare() {
    _elements.Clear();
    for (std::size_t i = 0; i < elements.size(); ++i) _elements.Add(elements[i].key, i);
}

// The element keeps its kind whatever the value is: a bool given to a color leaves an empty text,
// which reads as 0,0,0,0. An unknown name changes nothing, and no element is added.
void CustomAssetConfig::SetValue(const std::string& key, const Value& value) {
    if (const auto* place = _elements.Find(key)) elements[*place].SetValue(elements[*place].fieldType, value);
}

void CustomAssetConfig::Describe(TypeBuilder<CustomAssetConfig>& t) {
    t.Base<SettingsAsset>();
    t.Field<&CustomAssetConfig::elements>();
}
REGISTER_TYPE(CustomAssetConfig);

}  // namespace themes::named
