// The popup "ProfileOnlinePopup": name, level and record of a player in the room. It is opened with his
// Shared<ServerPlayerView>.
#pragma once
#include "battle/Room.h"
#include "ui/navigation/viewstack/SVView.h"

namespace engine {
class Label;
}

namespace battle {

class PlayerPictures;

class InfoPopUp : public navigation::SVView {
public:
    Ref<Label> lbName, lbLevel, lbWin, lbLose, lbCrow;
    Ref<PlayerPictures> pictures;

    void OnSet(const Value& data) override;
    void OnAfterShow() override;
    static void Describe(TypeBuilder<InfoPopUp>& t);

private:
    bool hasPlayer = false;
};

}  // namespace battle
