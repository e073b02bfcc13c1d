/*
 * Keeps the tree of scene objects, their components and their cached places. Setters of local
 * values store them and call Moved, which drops the cached placements from there downwards;
 * Placement works them out again when somebody asks, parents first. Setters of world values
 * convert into the parent's space and go through the local ones. A Placer may supply the local
 * position, so it is asked before a placement is computed and told when the position is set from
 * outside. Changes to the tree or to the list of components raise the shared treeVersion.
 */
#include "engine/scene/SceneObject.h"

#include "engine/scene/Placer.h"
#include "engine/scene/World.h"

namespace engine {

SceneObject::SceneObject(std::string name) : name(std::move(name)) { TrackedLife().Own(); }

SceneObject::~SceneObject() = default;

Ref<SceneObject> SceneObject::Make(std::string name, const Ref<SceneObject>& parent) {
    Ref<SceneObject> made = new SceneObject(std::move(name));
    World::Get().Begin(*made, parent.Get());
    return made;
}

std::string SceneObject::Path() const { return parent ? parent->Path() + "/" + name : name; }

void SceneObject::SetActive(bool on) {
    if (active == on) return;
    active = on;
    if (!isTemplate) World::Get().ObjectSwitched(*this);
}

// --- the tree

std::vector<SceneObject*>& SceneObject::Siblings() const { return parent ? parent->children : World::Get().tops; }

void SceneObject::SetParent(const Ref<SceneObject>& newParent, Keep keep) {
    if (newParent == parent || !TrackedLife().Hears()) return;
    // IsChildOf counts the object itself, so this rules out loops of any length, a parent of
    // itself included. Templates and live objects never mix in one tree.
    if (newParent && (newParent->IsChildOf(this) || !newParent.Hears() || newParent->isTemplate != isTemplate)) {
        Log::Error(Path() + " cannot hang under " + newParent->Path());
        return;
    }
    // World values have to be read before the parent changes; afterwards Placement would answer
    // for the new one.
    const auto place = Position();
    const auto depth = Z();
    const auto turned = Rotation();
    const auto size = Scale();
    const bool isMirrored = Cross(Placement().x, Placement().y) < 0;
    const auto above = parent ? parent->Placement() : Affine();

    ++treeVersion;
    // Siblings looks at parent, so the erase must come before the assignment and the push_back
    // after it.
    std::erase(Siblings(), this);
    parent = newParent;
    Siblings().push_back(this);
    Moved();

    const auto below = parent ? parent->Placement() : Affine();
    if (keep == Keep::World) {
        // When both parents have the same axes, the local turn and scale are already right and
        // stay untouched, which spares them rounding errors.
        const bool sameSpace = above.x == below.x && above.y == below.y;
        if (!sameSpace) {
            const Vector2 parentSize = parent ? parent->Scale() : Vector2::One;
            const bool parentMirrored = Cross(below.x, below.y) < 0;
            rotation.z = turned - (parent ? parent->Rotation() : 0);
            // Under a mirrored parent, local angles run the other way. With the parent turned by
            // 30 and a world turn of 50, the difference of 20 is stored as -20, and 30 - (-20)
            // gives 50 again.
            if (parentMirrored) rotation.z = -rotation.z;
            scale.x = parentSize.x == 0 ? 0 : size.x / parentSize.x;
            // Scale yields lengths, which have lost their sign, so mirroring is put back on y
            // where object and parent differ in it. An unturned object of scale (-1, 3) under an
            // unturned parent of scale 2, moved to the top, ends with a half turn and scale (2,
            // -6), which looks the same.
            scale.y = parentSize.y == 0 ? 0 : size.y / parentSize.y * (isMirrored == parentMirrored ? 1.0f : -1.0f);
        }
        // Goes through SetLocalPosition, so that a placer hears of the new local position too.
        SetPosition(place.XY());
        SetZ(depth);
    }
    // Being active in the scene depends on all objects above, so a new parent can change it though
    // the object's own switch has not moved.
    World::Get().ObjectSwitched(*this);
}

Ref<SceneObject> SceneObject::Child(int index) const {
    return index >= 0 && index < ChildCount() ? Ref<SceneObject>(children[static_cast<std::size_t>(index)]) : nullptr;
}

std::vector<Ref<SceneObject>> SceneObject::Children() const { return {children.begin(), children.end()}; }

int SceneObject::SiblingIndex() const {
    const auto& siblings = Siblings();
    return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index) {
    if (!TrackedLife().Hears()) return;
    ++treeVersion;
    auto& siblings = Siblings();
    std::erase(siblings, this);
    // The clamp uses the size after the erase: with four siblings, an index of 9 becomes 3, which
    // is the end of the remaining three. SetAsLastSibling relies on this.
    siblings.insert(siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size())), this);
}

void SceneObject::SetAsLastSibling() { SetSiblingIndex(std::numeric_limits<int>::max()); }

bool SceneObject::IsChildOf(const Ref<SceneObject>& other) const {
    for (const auto* object = this; object; object = object->parent.Get())
        if (object == other.Get()) return true;
    return false;
}

// Siblings may share a name. If the rest of the path is not found below one match, the search goes
// on with the next child of that name.
Ref<SceneObject> SceneObject::FindChild(std::string_view path) const {
    const auto slash = path.find('/');
    const auto first = path.substr(0, slash);
    for (auto* child : children) {
        if (child->name != first) continue;
        if (slash == path.npos) return child;
        if (auto found = child->FindChild(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

Ref<SceneObject> SceneObject::SceneRoot() const {
    for (const auto* object = this; object; object = object->parent.Get())
        if (object->isSceneRoot) return const_cast<SceneObject*>(object);
    return nullptr;
}

// --- components

void SceneObject::Take(Component& component, const Type& type) {
    component.TrackedLife().Own();
    // Type and object are set before the component enters the list, since lookups there cast
    // through its type.
    component.type = &type;
    component.object = this;
    components.push_back(&component);
    ++treeVersion;
    // A later component that places takes over from an earlier one; an object has one placer at a
    // time.
    if (type.overriddenHooks & Component::Places) placer = dynamic_cast<Placer*>(&component);
}

Component* SceneObject::Attach(const Type& type) {
    auto* component = type.make ? dynamic_cast<Component*>(type.make(nullptr)) : nullptr;
    if (!component) {
        Log::Error(std::string(type.FullName()) + " is no component that can be made");
        return nullptr;
    }
    Take(*component, type);
    // A new placer learns the present position only if the placement has been worked out since the
    // last change, and it does so before World hears of the component.
    if (placer && placementKnown) placer->Placed(position);
    if (!isTemplate) World::Get().ComponentAdded(*component);
    return component;
}

Ref<Component> SceneObject::AddComponent(const Type& type) { return Attach(type); }

// The pointer returned is that of the part with type id, not of the component as such. The
// templates in the header cast it straight back from void*, so id must belong to exactly the type
// they cast to.
void* SceneObject::FindPart(const std::type_info& id) const {
    for (auto* component : components)
        if (component->TrackedLife().Reads())
            if (auto* part = component->type->Cast(component, id)) return part;
    return nullptr;
}

void* SceneObject::FindPartAbove(const std::type_info& id) const {
    for (const auto* object = this; object; object = object->parent.Get())
        if (auto* part = object->FindPart(id)) return part;
    return nullptr;
}

void SceneObject::CollectParts(const std::type_info& id, Search search, std::vector<void*>& found) const {
    // An inactive object ends the search for its whole branch, whatever the switches below say. In
    // a template the object's own switch decides, not activeInScene.
    if (search == Search::ActiveBelow && !(isTemplate ? active : activeInScene)) return;
    for (auto* component : components)
        if (component->TrackedLife().Reads())
            if (auto* part = component->type->Cast(component, id)) found.push_back(part);
    if (search != Search::Here)
        for (auto* child : children) child->CollectParts(id, search, found);
}

std::vector<void*> SceneObject::FindParts(const std::type_info& id, Search search) const {
    std::vector<void*> found;
    CollectParts(id, search, found);
    return found;
}

std::vector<Ref<Component>> SceneObject::Components() const {
    std::vector<Ref<Component>> all;
    for (auto* component : components)
        if (component->TrackedLife().Reads()) all.emplace_back(component);
    return all;
}

bool SceneObject::Call(std::string_view operation, const Value& argument) {
    bool any = false;
    // Walks a copy of the list, so an operation may add or remove components; those added
    // meanwhile are not called.
    for (const auto& component : Components()) {
        if (!component) continue;
        const auto* found = component->type->FindOperation(operation);
        if (!found) continue;
        // Set before the run: the result says that an operation was found, not that it succeeded.
        any = true;
        Guarded([&] { found->Run(component.Get(), argument); });
    }
    return any;
}

bool SceneObject::Broadcast(std::string_view operation, const Value& argument) {
    bool any = Call(operation, argument);
    // The children are copied after the call above, so those that an operation here has just added
    // get the broadcast as well.
    for (const auto& child : Children())
        if (child) any |= child->Broadcast(operation, argument);
    return any;
}

// --- the place

// A known place implies that all above it are known: so what is unknown already needs no visit.
void SceneObject::Moved() {
    if (!placementKnown) return;
    placementKnown = false;
    for (auto* child : children) child->Moved();
}

const Affine& SceneObject::Placement() const {
    if (placementKnown) return placement;
    // Must come before position is read below, because Place may change it through Put. The
    // placement still counts as unknown here, so a Place that asked this same object for its
    // Placement or LocalPosition would end up here again without end.
    if (placer) placer->Place();
    Affine local;
    if (rotation == Vector3::Zero) {
        local = {{scale.x, 0}, {0, scale.y}, position};
    } else {
        local = Affine(Matrix::Placement(engine::WithZ(position, 0), rotation, scale));
    }
    const auto* above = parent.Get();
    // The parent's Placement also refreshes its worldZ and worldZScale, which the next two lines
    // read directly.
    placement = above ? above->Placement() * local : local;
    // With the parent at depth 10 and a depth scale of 2, a local z of 3 gives 10 + 3 * 2 = 16;
    // SetZ goes back by (16 - 10) / 2.
    worldZ = above ? above->worldZ + z * above->worldZScale : z;
    worldZScale = above ? above->worldZScale * scale.z : scale.z;
    placementKnown = true;
    return placement;
}

void SceneObject::SetLocalPosition(Vector3 place) {
    // Stored first, so that the single Moved in the other overload covers z as well.
    z = place.z;
    SetLocalPosition(place.XY());
}
void SceneObject::SetLocalPosition(Vector2 place) {
    position = place;
    if (placer) placer->Placed(place);
    Moved();
}
// Writes the field directly: SetLocalPosition would report the placer's own result back to it
// through Placed and drop the placement that is being computed.
void Placer::Put(const SceneObject& object, Vector2 localPosition) { object.position = localPosition; }
void Placer::Changed(SceneObject& object) { object.Moved(); }
void SceneObject::SetLocalZ(double depth) {
    z = depth;
    Moved();
}
void SceneObject::SetLocalRotation(Vector3 degrees) {
    rotation = degrees;
    Moved();
}
void SceneObject::SetLocalScale(Vector3 factor) {
    scale = factor;
    Moved();
}

void SceneObject::SetPosition(Vector3 place) {
    SetPosition(place.XY());
    SetZ(place.z);
}
void SceneObject::SetPosition(Vector2 place) { SetLocalPosition(parent ? parent->ToLocal(place) : place); }

double SceneObject::Z() const {
    // Called for its side effect, as worldZ is only current after it.
    Placement();
    return worldZ;
}

void SceneObject::SetZ(double depth) {
    if (parent) {
        parent->Placement();
        // With a depth scale of 0, every local z ends at the parent's depth, so 0 is stored
        // instead of a division by zero.
        SetLocalZ(parent->worldZScale == 0 ? 0 : (depth - parent->worldZ) / parent->worldZScale);
    } else {
        SetLocalZ(depth);
    }
}

float SceneObject::Rotation() const { return Angle(Placement().x); }

void SceneObject::SetRotation(float degrees) {
    SetLocalRotation(rotation.WithZ(parent ? degrees - parent->Rotation() : degrees));
}

Vector2 SceneObject::Scale() const { return {Placement().x.Length(), Placement().y.Length()}; }

void SceneObject::Describe(TypeBuilder<SceneObject>& t) {
    t.Fields<&SceneObject::name, &SceneObject::tag, &SceneObject::layer>();
    t.Property<&SceneObject::IsActive, &SceneObject::SetActive>("active");
    // The cast picks the overload that also sets z; the one for Vector2 would leave it as it was.
    t.Property<&SceneObject::LocalPosition,
               static_cast<void (SceneObject::*)(Vector3)>(&SceneObject::SetLocalPosition)>("position");
    t.Property<&SceneObject::LocalZ, &SceneObject::SetLocalZ>("z");
    t.Property<&SceneObject::LocalRotation, &SceneObject::SetLocalRotation>("rotation");
    t.Property<&SceneObject::LocalScale, static_cast<void (SceneObject::*)(Vector3)>(&SceneObject::SetLocalScale)>(
        "scale");
    t.Operation<&SceneObject::SetActive>();
}
REGISTER_TYPE(SceneObject);

}  // namespace engine
