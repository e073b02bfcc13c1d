// Finds the colours that remote config has set for a kind of tile.
#pragma once
#include "config/remote/TileConfig.h"
#include "engine/base/Handler.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace gameplay {

class TileColorize : public Component {
public:
    std::optional<config::TileConfigItem> configItem;

    // A set once found is kept. The callback only runs when there is one.
    void Init(std::string_view setName, const Handler<void()>& done = {});
    static void Describe(TypeBuilder<TileColorize>& t);
};

}  // namespace gameplay
