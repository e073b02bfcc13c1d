// The screen of the song challenge, inside the hub: the time that is left, the thread of the session's stars, and its
// songs. It does not open while the challenge waits for its start, closes at a session's end, and shows the next
// session's songs from its start. Template: "events/song_challenge".
#pragma once
#include "app/SignalBus.h"
#include "events/challenge/SongChallengeController.h"
#include "events/challenge/SongChallengeProgressUI.h"
#include "events/challenge/SongChallengeTopUI.h"
#include "events/hub/EventChallengeViewBase.h"

namespace engine {
class ListRow;
class ListView;
}  // namespace engine

namespace events {

class SongChallengeUGUI : public EventChallengeViewBase {
public:
    static constexpr const char* IS_FIRST_OPEN_KEY = "song_challenge_first_open";
    static constexpr const char* ONBOARD_POPUP_ANALYTIC = "song_challenge_onboarding";

    events::EventChallengeType EventChallengeType() const override { return EventChallengeType::SongChallenge; }
    void Init(const Value&) override;
    void Open() override;
    bool ShowNotification() const override { return false; }

    void OnCreate() override;
    void OnEnable() override { StartCountdown(); }  // the hub may open it while its tab is still hidden
    void OnStart() override;
    static void Describe(TypeBuilder<SongChallengeUGUI>& t);

private:
    void ShowSongs();
    Ref<ListRow> OnGetItemByIndex(int index);
    void ShowOnboarding(const char* why);
    void StartCountdown();
    Routine CountDown();

    Ref<ListView> _songListView;
    Ref<SongChallengeTopUI> _topUI;
    Ref<Button> _backButton, _infoButton, goalsButton;
    Ref<CanvasGroup> _arrowDownOnboard;
    Ref<Label> _endTimerText;
    Ref<SongChallengeProgressUI> _progressUI;

    Ref<SongChallengeController> _controller;
    Ref<Container> _resolver;
    Ref<app::SignalBus> _signalbus;
    std::vector<ChallengeSongs::Song> _configSongData;
    RoutineHandle countdown;
};

}  // namespace events
