// Invites the player to the song challenge, and leads to its tab at home. The result screen shows it once, while the
// feature flag ChallengePromoteConfig is on.
#pragma once
#include "battle/Room.h"
#include "ui/navigation/viewstack/SVView.h"

namespace engine {
class Button;
}

namespace battle {

class ChallengePromotePopup : public navigation::SVView {
public:
    static constexpr auto CHALLENGE_PROMOTE_SHOW_KEY = "CHALLENGE_PROMOTE_SHOW_KEY";  // 1 once it has been closed

    Ref<Button> _closeButton, _xCloseButton, _moveToChallengeButton;

    static void ShowIfDue();
    void ClosePopoup();
    void MoveToChallengeTab();

    void LogEventShow();
    void LogEventMove();
    void LogEventClose();

    void OnCreate() override;
    void OnSet(const Value& data) override;
    void OnClose() override;
    static void Describe(TypeBuilder<ChallengePromotePopup>& t);
};

}  // namespace battle
