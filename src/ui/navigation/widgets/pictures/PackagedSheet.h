// Sheets of styles and pictures that this build may have: looked for once, and told when there is none.
#pragma once
#include "app/LogV2.h"
#include "engine/base/Static.h"
#include "engine/scene/Assets.h"
#include "ui/navigation/Room.h"

namespace navigation {

template <class T>
class PackagedSheet : public SettingsAsset {
public:
    static Asset<T> Api() {
        if (!*_api) {
            *_api = Assets::Load<T>("so/" + std::string(TypeName<T>()));
            if (!**_api) app::LogV2::LogWarning("Resources not found: " + std::string(TypeName<T>()));
        }
        return **_api;
    }

private:
    static inline Static<std::optional<Asset<T>>> _api;
};

}  // namespace navigation
