/*
 * Makes the elements of a canvas swell and tint near pressed points. Each frame the manager
 * gathers held touches and keys as points in the canvas's own space, and it wakes all elements
 * when the first point appears. Each awake element reads those points and IsForceActive from the
 * manager, eases its scale and colour towards a target, and switches itself off once the force has
 * ended and it is nearly back at rest.
 */
#include "themes/decor/SpringEffect.h"

#include "app/LogV2.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Touches.h"
#include "gameplay/core/GamePlayCore.h"
#include "themes/core/Indexed.h"

namespace themes {

using app::LogV2;

// --- the manager

void SpringEffectManager::OnCreate() {
    if (!canvasRectTransform) {
        LogV2::LogError("The canvas rectangle of '" + Object()->Name() + "' is not assigned: it will not function.");
        return SetEnabled(false);
    }
    // A camera that is already assigned wins over the one of the core.
    if (const auto core = gameplay::GamePlayCore::Instance(); core && !uiCamera) uiCamera = core->cam;
    // The list is taken once, so an element added to the canvas later gets no manager from here.
    _managedSpringyObjects = canvasRectTransform->Object()->GetAllInChildren<SpringyObjectEffect>(true);
    for (const auto& element : _managedSpringyObjects) element->SetManager(this);
    if (_managedSpringyObjects.empty())
        LogV2::LogWarning(Format("Manager '{0}' finds no springy objects under '{1}'.", Object()->Name(),
                                 canvasRectTransform->Object()->Name()));
}

// An element that outlives the manager finds none in its next OnFrame and switches itself off.
void SpringEffectManager::OnDestroy() {
    for (const auto& element : _managedSpringyObjects)
        if (element) element->ClearManager();
}

// The mouse is a finger, too.
void SpringEffectManager::OnFrame() {
    // Rebuilding the list each frame is what makes a lifted finger or a released key stop
    // counting.
    ActiveForceCenters.clear();
    for (const auto& touch : Touches::All())
        if (touch.IsHeld()) AddScreenPositionToForceCenters(touch.position);
    for (const int key : keysToApplyForce)
        if (Touches::IsKeyHeld(static_cast<Key>(key))) PressAt(PositionOf(key));
    // The exchange stores the new state and yields the old one, so only the frame in which a force
    // begins gets past this line. When the force ends nothing is switched off here, as the
    // elements still have to ease back.
    if (std::exchange(IsForceActive, !ActiveForceCenters.empty()) || !IsForceActive) return;
    for (const auto& element : _managedSpringyObjects)
        if (element) element->SetEnabled(true);
}

bool SpringEffectManager::HasCamera() const {
    if (!uiCamera || !canvasRectTransform)
        LogV2::LogError("Manager '" + Object()->Name() + "' has no camera or canvas.");
    return uiCamera && canvasRectTransform;
}

void SpringEffectManager::AddScreenPositionToForceCenters(Vector2 screenPoint) {
    if (!HasCamera() || !canvasRectTransform->ContainsScreenPoint(screenPoint, uiCamera)) return;
    if (const auto point = canvasRectTransform->ScreenToLocal(screenPoint, uiCamera))
        ActiveForceCenters.push_back(*point);
}

// The two lists run in parallel: the index of the key picks its place. A key listed twice uses the
// first place both times.
Ref<SceneObject> SpringEffectManager::PositionOf(int key) const {
    const auto found = std::ranges::find(keysToApplyForce, key);
    if (found == keysToApplyForce.end()) return nullptr;
    return EntryAt(positionsToApplyForce, static_cast<int>(found - keysToApplyForce.begin()));
}

// Going through the screen lets a key take the same path as a finger, with the same test against
// the canvas's bounds.
void SpringEffectManager::PressAt(const Ref<SceneObject>& place) {
    if (place && HasCamera()) AddScreenPositionToForceCenters(uiCamera->WorldToScreen(place->Position()).XY());
}

void SpringEffectManager::TriggerPosition(int key) {
    if (const auto place = PositionOf(key)) return PressAt(place);
    LogV2::LogWarning(
        Format("Key {0} does not have a mapped position or is out of range for manager '{1}'.", key, Object()->Name()));
}

void SpringEffectManager::Describe(TypeBuilder<SpringEffectManager>& t) {
    using M = SpringEffectManager;
    t.Base<Component>();
    t.Fields<&M::uiCamera, &M::contagionRadius, &M::keysToApplyForce, &M::positionsToApplyForce,
             &M::canvasRectTransform>();
    t.Operations<&M::TriggerPositionLeft, &M::TriggerPositionRight>();
}
REGISTER_COMPONENT(SpringEffectManager);

// --- an element

void SpringyObjectEffect::OnCreate() {
    // What is read here is the rest state to which the element returns, so it must be read before
    // the first frame changes the scale or the colour.
    _image = GetComponent<Image>();
    _originalLocalPosition = Object()->LocalPosition().XY();
    _originalLocalScale = Object()->LocalScale();
    if (_image) _originalColor = _image->color;
    if (!_image) LogV2::LogWarning("'" + Object()->Name() + "' has no image: the colour effect will not apply.");
    // An empty curve becomes a straight line, so a pressure of 0.5 takes half of the effect.
    for (auto* mapping : {&scaleMapping, &colorMapping})
        if (mapping->Empty()) *mapping = Curve::Linear(0, 0, 1, 1);
    if (colorGradientAtMaxPress.Alphas().empty()) colorGradientAtMaxPress = Gradient(Color::Red, Color::Blue);
    // It sleeps until the manager sees a force.
    SetEnabled(false);
}

std::optional<float> SpringyObjectEffect::Pressure() const {
    // Only the nearest point counts, so two fingers press no harder than one. With no points the
    // distance stays infinite and is out of reach of a finite radius.
    float nearest = std::numeric_limits<float>::infinity();
    for (const auto centre : _myManager->ActiveForceCenters)
        nearest = std::min(nearest, (centre - _originalLocalPosition).Length());
    // A radius of 0 must leave here, because the next line divides by it.
    if (nearest > _myManager->contagionRadius || _myManager->contagionRadius <= 0) return {};
    // With a radius of 100, a finger 25 away gives 0.75.
    return 1 - nearest / _myManager->contagionRadius;
}

void SpringyObjectEffect::OnFrame() {
    constexpr float Little = 0.01f;
    if (!_myManager) return SetEnabled(false);
    // The rest state is the target unless a finger is in reach, so the same easing below serves
    // both the press and the return.
    Vector3 scale = _originalLocalScale;
    Color color = _originalColor;
    if (const auto pressure = Pressure()) {
        const float swelling = scaleMapping.At(*pressure), tinting = colorMapping.At(*pressure);
        const auto &low = minScaleAtMaxPress, &high = maxScaleAtMaxPress;
        // The target is drawn once and then kept for the whole press. A new draw in each frame
        // would make the element tremble.
        if (swelling > Little && !_sampledTargetScale)
            _sampledTargetScale = {Random::Float(low.x, high.x), Random::Float(low.y, high.y),
                                   Random::Float(low.z, high.z)};
        if (tinting > Little && !_sampledTargetColor)
            _sampledTargetColor = colorGradientAtMaxPress.At(Random::Float01());
        // With a swelling of 0.5 and a drawn size of 1.2, the target is 1.1 times the original
        // scale.
        scale = Lerp(scale, scale * _sampledTargetScale.value_or(Vector3::One), swelling);
        color = Lerp(color, _sampledTargetColor.value_or(color), tinting);
    } else {
        // Forgetting the targets lets the next press draw new ones.
        _sampledTargetScale.reset();
        _sampledTargetColor.reset();
    }
    // The cap keeps a slow frame from making a jump: with the default values the step is at most
    // 0.0333 * 200 * 0.05, or about a third of the remaining way.
    const float step = std::min(Time::Delta(), maxAllowedDeltaTime) * springStiffness * 0.05f;
    Object()->SetLocalScale(Lerp(Object()->LocalScale(), scale, step));
    if (_image) _image->color = Lerp(_image->color, color, step);

    const Vector3 grown = Object()->LocalScale() - _originalLocalScale;
    const Color off = _image ? _image->color - _originalColor : Color::Clear;
    const float tinted = off.r * off.r + off.g * off.g + off.b * off.b + off.a * off.a;
    // Squared lengths are compared with the squared limit, which spares the roots. While a force
    // is active even an element at rest stays awake, since the manager wakes elements only when a
    // force begins and a finger may still slide towards this one.
    if (!_myManager->IsForceActive && std::max(Dot(grown, grown), tinted) < Little * Little) SetEnabled(false);
}

void SpringyObjectEffect::Describe(TypeBuilder<SpringyObjectEffect>& t) {
    using S = SpringyObjectEffect;
    t.Base<Component>();
    t.Fields<&S::minScaleAtMaxPress, &S::maxScaleAtMaxPress, &S::colorGradientAtMaxPress, &S::springStiffness,
             &S::scaleMapping, &S::colorMapping, &S::maxAllowedDeltaTime>();
}
REGISTER_COMPONENT(SpringyObjectEffect);

}  // namespace themes
