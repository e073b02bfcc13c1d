/*
 * Gives components the look that the current custom config holds. For each override the config is
 * searched by key, and the value found is written by reflection into the named field of the target
 * component. CustomAssetUser does this at creation, at start or on request and then runs its
 * callbacks; CustomAssetRectTransform shares the same writing step and adds properties that move
 * and size a rectangle. Where the config has no value, the component keeps what it has.
 */
#include "themes/custom/CustomAssetUser.h"

#include "engine/ui/RectTransform.h"

namespace themes::keyed {

namespace {

void WriteProperty(const Ref<Component>& component, const std::string& name, const Value& value) {
    // A cast to void* gives the start of the most derived object, whatever base the reference
    // points to; the fields are reached from there.
    void* object = dynamic_cast<void*>(component.Get());
    const auto* field = component->ComponentType().FindField(name);
    if (!field) return;
    if (!field->IsMember()) {
        // The setter receives a bare pointer to the data, so the kinds must be identical and
        // nothing is converted. A Vector3 meant for a property that takes a Vector2 is passed
        // over.
        if (*value.ValueKind()->id == *field->type->id) field->set(object, value.Data());
        return;
    }
    if (field->type->kind != Kind::Asset) {
        value.ConvertTo(*field->type, field->In(object));
        return;
    }
    const auto asset = value.Get<Asset<AssetObject>>();
    const auto& holder = *field->type->holder;
    const auto former = Asset<AssetObject>::To(dynamic_cast<AssetObject*>(holder.target(field->In(object))));
    // An asset of the wrong kind is refused, and then the former one is put back. A null asset
    // leaves the field alone.
    if (asset && !holder.pointAsset(field->In(object), asset)) holder.pointAsset(field->In(object), former);
}

}  // namespace

void OverrideProperty::Describe(TypeBuilder<OverrideProperty>& t) {
    using O = OverrideProperty;
    t.Fields<&O::CustomAssetKey, &O::Component, &O::PropertyName, &O::ValueType>();
}

void Describe(EnumBuilder<CustomAssetInitializeTiming>& e) {
    using enum CustomAssetInitializeTiming;
    e.Values<Create, Start, Custom>();
}

void CustomAssetUser::OnCreate() {
    // With the timing Custom neither OnCreate nor OnStart does anything; somebody has to call
    // InitializeCustomAsset.
    if (_initializeTiming == CustomAssetInitializeTiming::Create) InitializeCustomAsset();
}

void CustomAssetUser::OnStart() {
    if (_initializeTiming == CustomAssetInitializeTiming::Start) InitializeCustomAsset();
}

void CustomAssetUser::InitializeCustomAsset() const {
    const auto config = CustomAssetInit::Config();
    if (!config || !config->IsEnabled) return;
    if (!IsEventOnly)
        for (const auto& property : _overrideProperties) ApplyOverrideProperty(property, config);
    // Comes after the overrides, so the callbacks find the new values in place. IsEventOnly skips
    // the overrides but not this.
    PerformAction();
}

void CustomAssetUser::PerformAction() const {
    const auto config = CustomAssetInit::Config();
    if (config && config->Find(_eventCustomAssetKey)) RunAll(_onCustomAssetLoaded);
}

void CustomAssetUser::ApplyOverrideProperty(const OverrideProperty& property, const Asset<CustomAssetConfig>& config) {
    const auto* values = config ? config->Find(property.CustomAssetKey) : nullptr;
    const auto value = values ? values->Value(property.ValueType) : Value();
    if (!value || !property.Component) return;
    try {
        WriteProperty(property.Component, property.PropertyName, value);
    } catch (const std::exception&) {
        // A look that cannot be had leaves the one that is there.
    }
}

// The keys come in the order of the overrides, repeated ones included. The key of the event is not
// among them.
std::vector<CustomAssetKey> CustomAssetUser::CustomAssetKeys() const {
    std::vector<CustomAssetKey> keys;
    for (const auto& property : _overrideProperties) keys.push_back(property.CustomAssetKey);
    return keys;
}

void CustomAssetUser::Describe(TypeBuilder<CustomAssetUser>& t) {
    using U = CustomAssetUser;
    t.Base<Component>();
    t.Fields<&U::_initializeTiming, &U::_overrideProperties, &U::_eventCustomAssetKey, &U::IsEventOnly,
             &U::_onCustomAssetLoaded>();
    t.Operations<&U::InitializeCustomAsset, &U::PerformAction>();
}
REGISTER_COMPONENT(CustomAssetUser);

// --- rectangles

void CustomAssetRectTransform::OnCreate() {
    // The target has to be known before the overrides run: they may name this component's own
    // properties, whose setters do nothing without a target.
    target = _targetTransform ? _targetTransform : GetComponent<RectTransform>();
    for (const auto& property : _overridePropertyList)
        CustomAssetUser::ApplyOverrideProperty(property, CustomAssetInit::Config());
}

void CustomAssetRectTransform::ApplyTop(float top) const {
    // Insets from the top and right are stored negated, those from the bottom and left as they
    // are: a top of 20 writes -20, a bottom of 20 writes 20.
    if (target) target->SetOffsetMax(target->OffsetMax().WithY(-top));
}
void CustomAssetRectTransform::ApplyBottom(float bottom) const {
    if (target) target->SetOffsetMin(target->OffsetMin().WithY(bottom));
}
void CustomAssetRectTransform::ApplyLeft(float left) const {
    if (target) target->SetOffsetMin(target->OffsetMin().WithX(left));
}
void CustomAssetRectTransform::ApplyRight(float right) const {
    if (target) target->SetOffsetMax(target->OffsetMax().WithX(-right));
}
void CustomAssetRectTransform::ApplySizeDelta(Vector2 size) const {
    if (target) target->SetSizeDelta(size);
}
void CustomAssetRectTransform::ApplyPivotX(float x) const {
    if (target) target->SetPivot(target->Pivot().WithX(x));
}
void CustomAssetRectTransform::ApplyPivotY(float y) const {
    if (target) target->SetPivot(target->Pivot().WithY(y));
}
void CustomAssetRectTransform::ApplyPosition(Vector2 place) const {
    if (target) target->SetAnchoredPosition(place);
}
void CustomAssetRectTransform::ApplyHeight(float height) const {
    // The other axis is kept: a size of (300, 80) with a height of 100 becomes (300, 100). The
    // target is checked here already because its present size is read first.
    if (target) ApplySizeDelta(target->SizeDelta().WithY(height));
}
void CustomAssetRectTransform::ApplyWidth(float width) const {
    if (target) ApplySizeDelta(target->SizeDelta().WithX(width));
}

void CustomAssetRectTransform::Describe(TypeBuilder<CustomAssetRectTransform>& t) {
    using R = CustomAssetRectTransform;
    t.Base<Component>();
    t.Fields<&R::_targetTransform, &R::_overridePropertyList>();
    t.Operations<&R::ApplyTop, &R::ApplyBottom, &R::ApplyLeft, &R::ApplyRight, &R::ApplySizeDelta, &R::ApplyPivotX,
                 &R::ApplyPivotY, &R::ApplyPosition, &R::ApplyHeight, &R::ApplyWidth>();
    // These names are what an override's PropertyName must match. They are properties with
    // setters, so the value's kind must fit exactly, which is why a position has one name for
    // Vector3 and another for Vector2.
    t.Property<&R::Unread<Vector2>, &R::ApplyTopBottom>("TopBottom");
    t.Property<&R::Unread<Vector2>, &R::ApplyLeftRight>("LeftRight");
    t.Property<&R::Unread<Vector2>, &R::ApplySizeDelta>("SizeDelta");
    t.Property<&R::Unread<Vector2>, &R::ApplyPivot>("Pivot");
    t.Property<&R::Unread<Vector3>, &R::ApplyPosition3>("Position");
    t.Property<&R::Unread<Vector2>, &R::ApplyPosition>("PositionV2");
    t.Property<&R::Unread<float>, &R::ApplyHeight>("Height");
    t.Property<&R::Unread<float>, &R::ApplyWidth>("Width");
    t.Property<&R::Unread<float>, &R::ApplyTop>("Top");
    t.Property<&R::Unread<float>, &R::ApplyBottom>("Bottom");
    t.Property<&R::Unread<float>, &R::ApplyPivotX>("PivotX");
    t.Property<&R::Unread<float>, &R::ApplyPivotY>("PivotY");
}
REGISTER_COMPONENT(CustomAssetRectTransform);

}  // namespace themes::keyed
