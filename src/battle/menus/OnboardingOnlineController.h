// The popup "OnboardingOnline", which invites the player to try duels. It is opened with a Callback<bool>, and calls it
// once with his answer. A yes blocks the back key; whoever leads him on frees it again.
#pragma once
#include "battle/Room.h"
#include "engine/base/Static.h"
#include "ui/navigation/SSController.h"

namespace battle {

class OnboardingOnlineController : public navigation::SSController {
public:
    static inline Static<bool> isClickYesBtn{false};  // in this run of the game

    void OnYesBtn();
    void OnNoBtn();

    void OnSet(const Value& data) override;
    void OnKeyBack() override { OnNoBtn(); }
    static void Describe(TypeBuilder<OnboardingOnlineController>& t);

private:
    std::optional<Callback<bool>> isComplete;  // none once he has answered
};

}  // namespace battle
