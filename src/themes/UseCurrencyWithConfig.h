// Takes coins and diamonds off a screen where the game is played without them: for players of one test, or for all.
#pragma once
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "themes/Room.h"

namespace themes {

class UseCurrencyWithConfig : public Component {
public:
    bool refreshOnStart = true;
    std::vector<Ref<SceneObject>> targets;  // what shows them

    static bool IsRemoveCurrency();  // asks for the test only once

    void Refresh();  // never brings anything back
    void SetActiveAllTargets(bool active);

    void OnStart() override;
    static void Describe(TypeBuilder<UseCurrencyWithConfig>& t);

private:
    static inline Static<std::optional<int>> option;
};

}  // namespace themes
