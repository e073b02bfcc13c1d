// One copy of the profile in a conflict popup: whose it is, and what it holds.
#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "player/profile/PlayerDataModel.h"
#include "social/Room.h"

namespace social {

class ProfileCopyCard : public Component {
public:
    void ShowCloud(player::PlayerDataModel& profile);  // its picture follows from the social network, or never
    void ShowLocal();
    static void Describe(TypeBuilder<ProfileCopyCard>& t);

private:
    void ShowNumbers(player::PlayerDataModel& profile);

    Ref<Image> avatar;
    Ref<Label> userName, level, crown, coin, ruby;
};

}  // namespace social
