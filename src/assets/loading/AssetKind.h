// What a load is asked to deliver, as a value, so that the loaders are written once for all kinds. A kind is a class of
// asset, std::string for text and bytes, or SharedBytes for files that are too large to be copied within a frame.
#pragma once
#include "assets/Room.h"
#include "engine/scene/Assets.h"

namespace assets {

using SharedBytes = std::shared_ptr<const std::string>;

template <class T>
inline constexpr bool isBytes = std::is_same_v<T, std::string> || std::is_same_v<T, SharedBytes>;

// What a caller gets who has asked for a T.
template <class T>
using Loaded = std::conditional_t<isBytes<T>, T, Asset<T>>;

// A result of any kind. Copies share it.
struct LoadedData {
    SharedBytes bytes;
    Asset<AssetObject> object;

    explicit operator bool() const { return bytes || object; }

    // Empty when it is something else.
    template <class T>
    Loaded<T> As() const {
        if constexpr (std::is_same_v<T, std::string>) {
            return bytes ? *bytes : std::string();
        } else if constexpr (isBytes<T>) {
            return bytes;
        } else {
            return object.template As<T>();
        }
    }
    std::string ToString() const;
};

struct AssetKind {
    std::string_view name;
    const Type* type = nullptr;  // null for text and bytes
    bool (*isOfType)(const Asset<AssetObject>&) = nullptr;

    template <class T>
    static const AssetKind& Of() {
        if constexpr (isBytes<T>) {
            return Bytes();
        } else {
            static const AssetKind kind{TypeName<T>(), &TypeOf<T>(),
                                        [](const Asset<AssetObject>& object) { return bool(object.As<T>()); }};
            return kind;
        }
    }
    template <class T>
    bool Is() const {
        return this == &Of<T>();
    }
    bool Fits(const LoadedData& data) const { return type ? isOfType(data.object) : data.bytes != nullptr; }

    // What is packaged under this name, read beside the game where the kind allows it; empty when there is none.
    Task<LoadedData> LoadPackaged(std::string path) const;

private:
    static const AssetKind& Bytes();
};

// An asset's Name() is its whole path; ids and "the object's name" mean its last part: "avatar_1" of "avatar/avatar_1".
std::string_view ShortName(std::string_view path);

}  // namespace assets
