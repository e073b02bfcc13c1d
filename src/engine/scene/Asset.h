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

// A Ref that also keeps what it refers to.
template <class T>
class Asset : public Ref<T> {
public:
    Asset() = default;
    Asset(std::nullptr_t) {}
    // Takes over what was just made: Asset<Clip>(new Clip(...)); its memory ends with the last reference.
    explicit Asset(T* object) : Ref<T>(object) {}
    // One more reference to an asset that has some already.
    static Asset To(T* existing) { return Asset(Ref<T>(existing)); }
    Asset(const Asset& other) : Asset(static_cast<const Ref<T>&>(other)) {}
    Asset(Asset&&) noexcept = default;
    template <class U, class = decltype(detail::Accept<T>(static_cast<U*>(nullptr)))>
    Asset(const Asset<U>& other) : Asset(Ref<T>(other)) {}
    ~Asset() {
        if (this->life) this->life->Release();
    }
    Asset& operator=(Asset other) noexcept {
        this->Swap(other);
        return *this;
    }

    template <class U>
    Asset<U> As() const {
        return Asset<U>::To(dynamic_cast<U*>(this->Get()));
    }

    // Whether nobody else holds it.
    bool IsLast() const { return this->life && this->life->Holds() == 1; }

    // Every reference to it reads as none from now on.
    void Destroy() const {
        if (this->life) this->life->state = Life::State::Destroyed;
    }

private:
    explicit Asset(const Ref<T>& existing) : Ref<T>(existing) {
        if (this->life) this->life->Hold();
    }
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
