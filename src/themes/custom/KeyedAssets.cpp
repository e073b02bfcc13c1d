/*
 * Holds typed values under keys and finds them again for the components that dress a screen. A
 * lookup goes from the CustomAssetInit instance to its configuration, from there to the set that
 * the feature flag selects, then to the key's list and its first entry of the wanted kind. A
 * missing link at any of these steps gives null or an empty value.
 */
#include "themes/custom/KeyedAssets.h"

#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/MenuFlags.h"
#include "themes/custom/AnyAsset.h"

namespace themes::keyed {

void Describe(EnumBuilder<ValueType>& e) {
    using V = ValueType;
    e.Values<V::Object, V::Color, V::Int, V::Float, V::String, V::Bool, V::Vector2, V::Vector3, V::None>();
}

ObjectClass::ObjectClass(std::string_view kindName) {
    const auto number = TypeOf<ValueType>().NumberOf(kindName);
    if (!number) throw std::invalid_argument("no kind of value: " + std::string(kindName));
    Type = static_cast<ValueType>(*number);
}

void ObjectClass::SetObjectPath(const std::string& path) { _objectValue = LoadAnyAsset(path); }

Value ObjectClass::Value() const {
    // The order must match the numbers of ValueType, because Type is used as the index: Vector2 is
    // 6 and finds _vector2Value. None is 8, just past the end, and gives an empty value.
    const engine::Value byKind[] = {_objectValue ? engine::Value(_objectValue) : engine::Value(),
                                    _colorValue,
                                    _intValue,
                                    _floatValue,
                                    _stringValue,
                                    _boolValue,
                                    _vector2Value,
                                    _vector3Value};
    const auto kind = static_cast<std::size_t>(Type);
    return kind < std::size(byKind) ? byKind[kind] : engine::Value();
}

void ObjectClass::SetValue(const engine::Value& value) {
    // Only the field that matches Type is written. Handing the field to Get supplies the wanted
    // type and the value to keep when the kinds differ.
    const auto store = [&](ValueType kind, auto& field) {
        if (Type == kind) field = value.Get(field);
    };
    if (Type == ValueType::Object) _objectValue = value.Get<Asset<AssetObject>>();
    store(ValueType::Color, _colorValue);
    store(ValueType::Int, _intValue);
    store(ValueType::Float, _floatValue);
    store(ValueType::String, _stringValue);
    store(ValueType::Bool, _boolValue);
    store(ValueType::Vector2, _vector2Value);
    store(ValueType::Vector3, _vector3Value);
}

void ObjectClass::Describe(TypeBuilder<ObjectClass>& t) {
    using O = ObjectClass;
    // The asset is described by its path, and reading it back loads it through SetObjectPath.
    t.Property<&O::ObjectPath, &O::SetObjectPath>("_objectValue");
    t.Fields<&O::_colorValue, &O::_intValue, &O::_floatValue, &O::_stringValue, &O::_boolValue, &O::_vector2Value,
             &O::_vector3Value, &O::Type>();
}

Value CustomAssetValue::Value(ValueType kind) const {
    const auto found = std::ranges::find(_valueList, kind, &ObjectClass::Type);
    return found == _valueList.end() ? engine::Value() : found->Value();
}

void CustomAssetValue::Describe(TypeBuilder<CustomAssetValue>& t) { t.Field<&CustomAssetValue::_valueList>(); }

void CustomAssetSo::Describe(TypeBuilder<CustomAssetSo>& t) {
    t.Base<SettingsAsset>();
    t.Field<&CustomAssetSo::CustomAssetDictionary>();
}
REGISTER_TYPE(CustomAssetSo);

Asset<CustomAssetSo> CustomAssetConfig::GetCustomAssetSo() const {
    // The flag is read on each call, so a change takes effect at the next lookup. IsEnabled of
    // this configuration plays no part here.
    const auto& version = app::Singleton::FeatureConfig()->CustomAssetVersion;
    return version.IsEnabled() && !version.Config().UseNewCustomAsset ? OldCustomAssetSo : DefaultCustomAssetSo;
}

const CustomAssetValue* CustomAssetConfig::Find(CustomAssetKey key) const {
    // The result points into the set's own dictionary, so it must not be kept beyond the set or
    // across changes to it.
    const auto set = GetCustomAssetSo();
    return set ? set->CustomAssetDictionary.Find(key) : nullptr;
}

void CustomAssetConfig::Describe(TypeBuilder<CustomAssetConfig>& t) {
    using C = CustomAssetConfig;
    t.Base<SettingsAsset>();
    t.Fields<&C::IsEnabled, &C::ActiveCustomAssetSo, &C::DefaultCustomAssetSo, &C::AlternativeCustomAssetSo,
             &C::AlternativeCustomAssetSo2, &C::OldCustomAssetSo>();
}
REGISTER_TYPE(CustomAssetConfig);

Asset<CustomAssetConfig> CustomAssetInit::Config() { return Instance() ? Instance()->CustomAssetConfig : nullptr; }

void CustomAssetInit::Describe(TypeBuilder<CustomAssetInit>& t) {
    t.Base<Component>();
    t.Field<&CustomAssetInit::CustomAssetConfig>();
}
REGISTER_COMPONENT(CustomAssetInit);

}  // namespace themes::keyed
