// Reads what every later scene counts on, the settings of the build and the values that remote config can change, and
// goes.
#pragma once
#include "app/Singletons.h"

namespace app {

class GamePreinitializer : public MonoSingleton<GamePreinitializer> {
public:
    void OnStart() override;
    void OnDestroy() override;
    static void Describe(TypeBuilder<GamePreinitializer>& t);
};

}  // namespace app
