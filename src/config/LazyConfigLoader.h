// Loads catalogues and tables anew while the player goes on playing. Until it exists, no such load is ever under way.
#pragma once
#include "app/Singletons.h"
#include "config/Room.h"

namespace config {

class LazyConfigLoader : public app::SingletonMono<LazyConfigLoader> {
public:
    bool IsUsingLazyConfigLoader = false;
    Event<> NextLazyParseConfig;  // what waits for the end of a load
    static inline Static<bool> IsStartLazyLoading{false};
    void SwitchToNormalMode() {}
    static void Describe(TypeBuilder<LazyConfigLoader>& t);
};

}  // namespace config
