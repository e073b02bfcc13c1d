// Screens can be dressed anew from data. This is the store whose values are found by a CustomAssetKey: the
// configuration names sets of them, and the feature flag CustomAssetVersion chooses one. CustomAssetUser puts them on a
// screen.
#pragma once
#include "app/Singletons.h"
#include "engine/base/Dictionary.h"
#include "engine/scene/Assets.h"
#include "themes/custom/CustomAssetKey.h"

namespace themes::keyed {

enum class ValueType : int { Object = 0, Color, Int, Float, String, Bool, Vector2, Vector3, None };
void Describe(EnumBuilder<ValueType>& e);

// One value of one kind.
class ObjectClass {
public:
    ObjectClass(ValueType kind = ValueType::Int) : Type(kind) {}
    explicit ObjectClass(std::string_view kindName);  // throws std::invalid_argument for an unknown one

    engine::Value Value() const;                // none for the kind None, and for an asset that has gone
    void SetValue(const engine::Value& value);  // one of another kind stores nothing, or no asset

    ValueType Type;

    static void Describe(TypeBuilder<ObjectClass>& t);

private:
    std::string ObjectPath() const { return _objectValue ? _objectValue->Name() : ""; }
    void SetObjectPath(const std::string& path);

    Asset<AssetObject> _objectValue;
    Color _colorValue = Color::Clear;
    int _intValue = 0;
    float _floatValue = 0;
    std::string _stringValue;
    bool _boolValue = false;
    Vector2 _vector2Value;
    Vector3 _vector3Value;
};

struct CustomAssetValue {
    std::vector<ObjectClass> _valueList;

    const std::vector<ObjectClass>& ValueList() const { return _valueList; }
    engine::Value Value(ValueType kind) const;  // of the first entry of that kind, else none
    static void Describe(TypeBuilder<CustomAssetValue>& t);
};

class CustomAssetSo : public SettingsAsset {
public:
    Dictionary<CustomAssetKey, CustomAssetValue> CustomAssetDictionary;
    static void Describe(TypeBuilder<CustomAssetSo>& t);
};

class CustomAssetConfig : public SettingsAsset {
public:
    bool IsEnabled = false;
    Asset<CustomAssetSo> DefaultCustomAssetSo, OldCustomAssetSo;
    Asset<CustomAssetSo> ActiveCustomAssetSo, AlternativeCustomAssetSo, AlternativeCustomAssetSo2;  // only carried

    Asset<CustomAssetSo> GetCustomAssetSo() const;
    Asset<CustomAssetSo> RunTimeCustomAssetSo() const { return GetCustomAssetSo(); }
    const CustomAssetValue* Find(CustomAssetKey key) const;  // in that set; null when it lacks the key
    static void Describe(TypeBuilder<CustomAssetConfig>& t);
};

// In the first scene; all users find the configuration here.
class CustomAssetInit : public app::kit::SingletonMono<CustomAssetInit> {
public:
    Asset<keyed::CustomAssetConfig> CustomAssetConfig;

    static Asset<keyed::CustomAssetConfig> Config();  // none without an instance
    static void Describe(TypeBuilder<CustomAssetInit>& t);
};

}  // namespace themes::keyed
