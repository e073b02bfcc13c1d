// Opens the game's page in the store, where it can be rated.
#pragma once
#include "engine/scene/Component.h"
#include "ui/navigation/Room.h"

namespace navigation {

class RateButton : public Component {
public:
    std::string url;  // the packaged one, from the first frame on

    void OpenExternalRatingUI();

    void OnStart() override;
    static void Describe(TypeBuilder<RateButton>& t);
};

}  // namespace navigation
