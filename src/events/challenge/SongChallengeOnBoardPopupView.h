// Explains the song challenge, at the first visit and behind the info button, and counts down the time that is left.
// It is opened with the container that has the challenge's timer.
#pragma once
#include "engine/motion/Sequence.h"
#include "events/EventChallengeHelper.h"
#include "ui/navigation/viewstack/SVView.h"

namespace engine {
class Button;
class Label;
}  // namespace engine
namespace navigation {
class UITweener;
}

namespace events {

class SongChallengeOnBoardPopupView : public navigation::SVView {
public:
    static std::string TimeText(Span left);  // "1d 2h 5m", "3h 20m", "45m 10s"

    void OnSet(const Value& data) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<SongChallengeOnBoardPopupView>& t);

private:
    Task<> CountDown(Ref<IEventChallengeTimer> timer, CancelToken token);

    std::vector<Ref<navigation::UITweener>> _tweenAnimations;  // come one after the other
    Ref<Label> _timerText;
    Ref<Button> _ctaButton, _closeButton;
    CancelSource _timerCancellationToken;
    Sequence _openSequence;
};

}  // namespace events
