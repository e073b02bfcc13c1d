// A thing in a scene: a name, a place, children and components. Scenes, templates and copies are trees of these.
//
// An object has a switch of its own (IsActive) and is active in the scene only when all above it are, too.
// Positions are units of the world, y up, angles in degrees; of two things with the same order the one with the
// smaller z is in front. Everything is flat: turning about x or y only makes it narrower.
#pragma once
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Affine.h"
#include "engine/base/Value.h"

namespace engine {

class Component;
class Placer;

// What stays the same when an object gets another parent: its place in the world or that under its parent.
enum class Keep { World, Local };

class SceneObject final : public Tracked {
public:
    explicit SceneObject(std::string name = "");
    ~SceneObject() override;

    // A new, active object; without a parent it lies at the top of the newest scene.
    static Ref<SceneObject> Make(std::string name, const Ref<SceneObject>& parent = nullptr);

    const std::string& Name() const { return name; }
    void SetName(std::string newName) { name = std::move(newName); }
    const std::string& Tag() const { return tag; }
    void SetTag(std::string newTag) { tag = std::move(newTag); }
    int Layer() const { return layer; }
    void SetLayer(int newLayer) { layer = newLayer; }
    // For logs and as an id of tweens; never used twice.
    std::uint64_t Number() const { return TrackedLife().number; }
    // "Board/Lanes/2", for logs.
    std::string Path() const;

    bool IsActive() const { return active; }
    bool IsActiveInScene() const { return activeInScene; }
    void SetActive(bool on);

    // --- the tree
    const Ref<SceneObject>& Parent() const { return parent; }
    void SetParent(const Ref<SceneObject>& newParent, Keep keep = Keep::World);
    int ChildCount() const { return static_cast<int>(children.size()); }
    Ref<SceneObject> Child(int index) const;  // none outside the range
    std::vector<Ref<SceneObject>> Children() const;
    int SiblingIndex() const;
    void SetSiblingIndex(int index);  // clamped
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling();
    bool IsChildOf(const Ref<SceneObject>& other) const;  // also the same object
    // By name, or by a path such as "Camera/Themes"; inactive ones count. Direct children only.
    Ref<SceneObject> FindChild(std::string_view path) const;
    // The object at the root of its scene file, or none; it survives re-parenting and limits what a camera sees.
    Ref<SceneObject> SceneRoot() const;

    // --- components; T is a component, a base of one, or an interface
    template <class T>
    Ref<T> AddComponent() {
        return Ref<T>(static_cast<T*>(Attach(TypeOf<T>())));
    }
    Ref<Component> AddComponent(const Type& type);
    template <class T>
    Ref<T> GetComponent() const {
        return Ref<T>(static_cast<T*>(FindPart(typeid(T))));
    }
    template <class T>
    Ref<T> GetOrAddComponent() {
        auto found = GetComponent<T>();
        return found ? found : AddComponent<T>();
    }
    template <class T>
    std::vector<Ref<T>> GetComponents() const {
        return Refs<T>(FindParts(typeid(T), Search::Here));
    }
    // Of this object or the nearest one above it.
    template <class T>
    Ref<T> GetInParents() const {
        return Ref<T>(static_cast<T*>(FindPartAbove(typeid(T))));
    }
    // Of this object and all below it, in tree order.
    template <class T>
    Ref<T> GetInChildren(bool includeInactive = false) const {
        const auto found = FindParts(typeid(T), includeInactive ? Search::Below : Search::ActiveBelow);
        return found.empty() ? Ref<T>() : Ref<T>(static_cast<T*>(found.front()));
    }
    template <class T>
    std::vector<Ref<T>> GetAllInChildren(bool includeInactive = false) const {
        return Refs<T>(FindParts(typeid(T), includeInactive ? Search::Below : Search::ActiveBelow));
    }
    std::vector<Ref<Component>> Components() const;

    // For those who walk whole trees in every frame: nothing is copied, so the tree must not change meanwhile.
    // TreeVersion grows whenever objects or components come, go, move or are switched, anywhere.
    std::span<SceneObject* const> ChildrenInPlace() const { return children; }
    std::span<Component* const> ComponentsInPlace() const { return components; }
    static std::uint32_t TreeVersion() { return treeVersion; }

    // Runs a described operation of every component here that has it; false when none has.
    bool Call(std::string_view operation, const Value& argument = {});
    // The same here and on everything below.
    bool Broadcast(std::string_view operation, const Value& argument = {});

    // --- the place; z has double precision, since neighbouring notes differ by 0.0000001
    Vector3 LocalPosition() const {
        if (placer) Placement();
        return engine::WithZ(position, static_cast<float>(z));
    }
    void SetLocalPosition(Vector3 place);
    void SetLocalPosition(Vector2 place);  // keeps z
    double LocalZ() const { return z; }
    void SetLocalZ(double depth);
    Vector3 LocalRotation() const { return rotation; }
    void SetLocalRotation(Vector3 degrees);
    Vector3 LocalScale() const { return scale; }
    void SetLocalScale(Vector3 factor);
    void SetLocalScale(float factor) { SetLocalScale({factor, factor, factor}); }

    Vector3 Position() const { return engine::WithZ(Placement().origin, static_cast<float>(Z())); }
    void SetPosition(Vector3 place);
    void SetPosition(Vector2 place);
    double Z() const;
    void SetZ(double depth);
    float Rotation() const;  // about z
    void SetRotation(float degrees);
    Vector2 Scale() const;  // as seen in the world

    // From this object's space to the world's; recomputed when something above has moved.
    const Affine& Placement() const;
    Vector2 ToWorld(Vector2 local) const { return Placement().Point(local); }
    Vector2 ToLocal(Vector2 world) const { return Placement().Inverse().Point(world); }

    static void Describe(TypeBuilder<SceneObject>& t);

private:
    friend class World;
    friend class Component;
    friend class Placer;
    friend class TreeCopier;
    friend class TreeReader;
    enum class Search { Here, ActiveBelow, Below };

    template <class T>
    static std::vector<Ref<T>> Refs(const std::vector<void*>& parts) {
        std::vector<Ref<T>> refs;
        refs.reserve(parts.size());
        for (void* part : parts) refs.emplace_back(static_cast<T*>(part));
        return refs;
    }
    Component* Attach(const Type& type);
    // The one way in which an object gets a component, before any hook or field of it.
    void Take(Component& component, const Type& type);
    void* FindPart(const std::type_info& id) const;
    void* FindPartAbove(const std::type_info& id) const;
    std::vector<void*> FindParts(const std::type_info& id, Search search) const;
    void CollectParts(const std::type_info& id, Search search, std::vector<void*>& found) const;
    std::vector<SceneObject*>& Siblings() const;
    void Moved();

    std::string name;
    std::string tag;
    int layer = 0;
    bool active = true;
    bool activeInScene = false;
    bool isTemplate = false;  // inert: no hook ever runs
    bool isSceneRoot = false;
    bool isKept = false;  // across scenes

    Ref<SceneObject> parent;
    std::vector<SceneObject*> children;
    std::vector<Component*> components;
    Placer* placer = nullptr;  // the component that places it, if any
    static inline std::uint32_t treeVersion = 1;

    mutable Vector2 position;
    double z = 0;
    Vector3 rotation;
    Vector3 scale = Vector3::One;
    mutable Affine placement;
    mutable double worldZ = 0;
    mutable float worldZScale = 1;
    mutable bool placementKnown = false;
};

// For a part that need not be there.
inline void Show(const Ref<SceneObject>& part, bool on) {
    if (part) part->SetActive(on);
}

}  // namespace engine
