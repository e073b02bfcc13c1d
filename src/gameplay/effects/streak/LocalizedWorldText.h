// Gives the WorldText beside it a text from the table, each time it is shown.
#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace gameplay {

class LocalizedWorldText : public Component {
public:
    void OnEnable() override;
    static void Describe(TypeBuilder<LocalizedWorldText>& t);

private:
    std::string textKey;
};

}  // namespace gameplay
