// An avatar to choose in BattleRankingSeasonAvatarPopup, with its rarity.
#pragma once
#include "battle/Room.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"

namespace engine {
class Image;
class Label;
}  // namespace engine
namespace navigation {
class VisualState;
}

namespace battle {

class AvatarNotification;

class BattleRankingSeasonAvatarItem : public Component {
public:
    static inline Static<Event<const Ref<BattleRankingSeasonAvatarItem>&>> OnSelectedAvatar;

    Ref<Image> avatar;
    Ref<navigation::VisualState> stateType;  // named like the rarities
    Ref<Label> typeTxt;
    Ref<AvatarNotification> avatarNotification;  // optional
    Ref<SceneObject> boardWhite, selected;
    std::string id;

    void InitUI(std::string avatarId);
    void StateSelected(bool isSelected);
    void OnAvatar_Click() { OnSelectedAvatar->Raise(this); }

    static void Describe(TypeBuilder<BattleRankingSeasonAvatarItem>& t);
};

}  // namespace battle
