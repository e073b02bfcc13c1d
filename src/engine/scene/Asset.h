// Something loaded from the game's files: a picture, a clip, a template, a record of settings.
//
// An Asset<T> is a counted reference: what a live object shows stays there however often the cache is trimmed.
// Destroying the asset itself (a downloaded clip, a picture from the web) makes all references read as none.
#pragma once
#include <string>

#include "engine/base/ValueType.h"

namespace engine {

class AssetObject : public Tracked {
public:
    AssetObject() { TrackedLife().Own(); }

    // The path by which it was loaded, without extension; made ones may be given a name.
    const std::string& Name() const { return name; }
    void SetName(std::string newName) { name = std::move(newName); }

    static void Describe(TypeBuilder<AssetObject>& t);

private:
    std::string name;
};

template <class T>
class Asset {
public:
    Asset() = default;
    Asset(std::nullptr_t) {}
    // Takes over what was just made: Asset<Clip>(new Clip(...)); its memory ends with the last reference.
    explicit Asset(T* object) : object(object), life(object ? &object->TrackedLife() : nullptr) {
        if (life) life->AddRef();
    }
    // One more reference to an asset that has some already.
    static Asset To(T* existing) { return Asset(existing, existing ? &existing->TrackedLife() : nullptr); }
    Asset(const Asset& other) : Asset(other.object, other.life) {}
    Asset(Asset&& other) noexcept
        : object(std::exchange(other.object, nullptr)), life(std::exchange(other.life, nullptr)) {}
    template <class U, class = decltype(detail::Accept<T>(static_cast<U*>(nullptr)))>
    Asset(const Asset<U>& other) : Asset(other.object, other.life) {}
    ~Asset() { Drop(); }
    Asset& operator=(Asset other) noexcept {
        std::swap(object, other.object);
        std::swap(life, other.life);
        return *this;
    }

    explicit operator bool() const { return life && life->Reads(); }
    T* operator->() const {
        if (!*this) ThrowDeadReference(TypeName<T>(), life != nullptr);
        return object;
    }
    T& operator*() const { return *operator->(); }
    T* Get() const { return *this ? object : nullptr; }
    template <class U>
    Asset<U> As() const {
        auto* other = dynamic_cast<U*>(Get());
        return other ? Asset<U>(other, life) : Asset<U>();
    }

    // Whether nobody else holds it.
    bool IsLast() const { return life && life->Holds() == 1; }

    // Every reference to it reads as none from now on.
    void Destroy() const {
        if (life) life->state = Life::State::Destroyed;
    }

    friend bool operator==(const Asset& a, const Asset& b) { return a.life == b.life; }
    friend bool operator==(const Asset& a, std::nullptr_t) { return !a; }
    std::uint64_t Number() const { return life ? life->number : 0; }

private:
    template <class U>
    friend class Asset;
    friend class Assets;

    Asset(T* object, Life* life) : object(object), life(life) {
        if (!life) return;
        life->AddRef();
        life->Hold();
    }
    void Drop() {
        if (!life) return;
        life->Release();
        life->RemoveRef();
        life = nullptr;
    }

    T* object = nullptr;
    Life* life = nullptr;
};

template <class T>
inline constexpr bool isAssetReference<Asset<T>> = true;

namespace detail {
template <class T>
struct ElementOf<Asset<T>> : ElementOf<Shared<T>> {};

template <class T>
struct HolderOf<Asset<T>> {
    static constexpr Holder table{
        .clear = [](void* asset) { *static_cast<Asset<T>*>(asset) = nullptr; },
        .target = [](const void* asset) -> Tracked* { return static_cast<const Asset<T>*>(asset)->Get(); },
        .pointAsset =
            [](void* asset, const Asset<AssetObject>& target) {
                auto typed = target.template As<T>();
                *static_cast<Asset<T>*>(asset) = typed;
                return !target || typed;
            },
    };
    static constexpr const Holder* value = &table;
};
}  // namespace detail

}  // namespace engine

template <class T>
struct std::hash<engine::Asset<T>> {
    std::size_t operator()(const engine::Asset<T>& asset) const { return std::hash<std::uint64_t>()(asset.Number()); }
};
