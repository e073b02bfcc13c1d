// The question of both conflict popups: the cloud's copy or the device's. Keeping the device's overwrites the cloud, so
// it is asked twice. It answers at most once.
#pragma once
#include "engine/motion/Tween.h"
#include "player/profile/PlayerDataRecords.h"
#include "social/account/ProfileCopyCard.h"

namespace social {

class ConflictChoice : public Component {
public:
    bool Set(const Value& data);      // false unless it is a ConflictDataHandle
    bool Answer(bool isUsingServer);  // false when it has answered before
    bool IsComplete() const { return isComplete; }

    void AskToConfirm();
    void StopAsking();
    bool IsAskingToConfirm() const { return blur->IsActiveInScene(); }
    void HideConfirmation() { confirmNo->SetActive(false); }

    static void Describe(TypeBuilder<ConflictChoice>& t);

private:
    Ref<ProfileCopyCard> cloudCard;
    Ref<ProfileCopyCard> localCard;  // optional
    Ref<SceneObject> blur, confirmNo;

    player::ConflictDataHandle dataServer;
    Tween tweenShow;
    bool isComplete = false;
};

}  // namespace social
