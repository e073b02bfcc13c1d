// Put values of the keyed store on the screen that they stand on. Each OverrideProperty names a described field of any
// component; a name or a value that does not fit is passed over without a word.
#pragma once
#include "engine/scene/Binding.h"
#include "themes/custom/KeyedAssets.h"

namespace engine {
class RectTransform;
}

namespace themes::keyed {

struct OverrideProperty {
    keyed::CustomAssetKey CustomAssetKey{};
    Ref<engine::Component> Component;
    std::string PropertyName;
    keyed::ValueType ValueType = keyed::ValueType::Object;  // which of the key's values
    static void Describe(TypeBuilder<OverrideProperty>& t);
};

enum class CustomAssetInitializeTiming : int { Create = 0, Start = 1, Custom = 2 };
void Describe(EnumBuilder<CustomAssetInitializeTiming>& e);

class CustomAssetUser : public Component {
public:
    void InitializeCustomAsset() const;  // with the timing Custom nobody else calls it
    void PerformAction() const;
    std::vector<CustomAssetKey> CustomAssetKeys() const;
    CustomAssetKey EventCustomAssetKey() const { return _eventCustomAssetKey; }
    static void ApplyOverrideProperty(const OverrideProperty& property, const Asset<CustomAssetConfig>& config);
    static std::string GetGameObjectPath(const Ref<SceneObject>& object) { return "/" + object->Path(); }

    void OnCreate() override;
    void OnStart() override;
    static void Describe(TypeBuilder<CustomAssetUser>& t);

private:
    CustomAssetInitializeTiming _initializeTiming = CustomAssetInitializeTiming::Create;
    std::vector<OverrideProperty> _overrideProperties;
    CustomAssetKey _eventCustomAssetKey{};
    bool IsEventOnly = false;
    std::vector<Binding> _onCustomAssetLoaded;  // when the set has that key
};

// Its overrides name its own properties, which move and size a rectangle. They apply also while the store is switched
// off. Top and right count inwards.
class CustomAssetRectTransform : public Component {
public:
    void ApplyTop(float top) const;
    void ApplyBottom(float bottom) const;
    void ApplyLeft(float left) const;
    void ApplyRight(float right) const;
    void ApplySizeDelta(Vector2 size) const;
    void ApplyPivotX(float x) const;
    void ApplyPivotY(float y) const;
    void ApplyPosition(Vector2 place) const;
    void ApplyHeight(float height) const;
    void ApplyWidth(float width) const;

    void OnCreate() override;
    static void Describe(TypeBuilder<CustomAssetRectTransform>& t);

private:
    // The properties can only be written. Copying a template writes them too, which must move nothing.
    template <class T>
    T Unread() const {
        return {};
    }
    void ApplyTopBottom(Vector2 edges) const { ApplyTop(edges.x), ApplyBottom(edges.y); }
    void ApplyLeftRight(Vector2 edges) const { ApplyLeft(edges.x), ApplyRight(edges.y); }
    void ApplyPivot(Vector2 pivot) const { ApplyPivotX(pivot.x), ApplyPivotY(pivot.y); }
    void ApplyPosition3(Vector3 place) const { ApplyPosition(place.XY()); }

    Ref<RectTransform> _targetTransform;  // none: its own
    std::vector<OverrideProperty> _overridePropertyList;
    Ref<RectTransform> target;  // from OnCreate on
};

}  // namespace themes::keyed
