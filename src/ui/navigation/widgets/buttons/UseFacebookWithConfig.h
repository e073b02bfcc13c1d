// On whatever belongs to signing in with the social network: hides it where the game has no such sign-in.
#pragma once
#include "engine/scene/Component.h"
#include "ui/navigation/Room.h"

namespace navigation {

class UseFacebookWithConfig : public Component {
public:
    void OnEnable() override;
};

}  // namespace navigation
