/*
 * Runs the challenge's screen from opening to the end of the session. Init takes the songs from
 * the controller, has the milestones processed, and draws the bar, the head card and the list from
 * them; it runs at the start and again when a session with time left begins. Open decides whether
 * the screen may show and handles the first visit. The countdown only writes the time, while the
 * closing comes from the controller's end event.
 */
#include "events/challenge/SongChallengeUGUI.h"

#include "analytics/AnalyticsHelper.h"
#include "engine/data/Settings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/ListView.h"
#include "events/challenge/SongChallengeHomeNotificationController.h"
#include "player/session/GlobalService.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/songs/SongCardUGUI.h"

namespace events {

using analytics::AnalyticsHelper;
using navigation::PopupID;
using navigation::SV_Root;

REGISTER_COMPONENT(SongChallengeUGUI);

void SongChallengeUGUI::Describe(TypeBuilder<SongChallengeUGUI>& t) {
    using S = SongChallengeUGUI;
    t.Base<EventChallengeViewBase>();
    t.Fields<&S::_songListView, &S::_topUI, &S::_backButton, &S::_infoButton, &S::goalsButton, &S::_arrowDownOnboard,
             &S::_endTimerText, &S::_progressUI>();
    t.Inject<&S::_controller>(EventChallengeType::SongChallenge);
    t.Inject<&S::_resolver>();
    t.Inject<&S::_signalbus>();
}

void SongChallengeUGUI::OnCreate() {
    _backButton->OnClick.Add(this, [this] { Close(); });
    _infoButton->OnClick.Add(this, [this] { ShowOnboarding("click_open"); });
    goalsButton->OnClick.Add(this,
                             [this] { SV_Root::Instance()->LoadPopup(PopupID::SongChallengeMissionPopup, _resolver); });
    // The arrow fades together with the head card, as both use the same opacity.
    _topUI->ScrollEffectCallBack.Add(this, [this](float alpha) { _arrowDownOnboard->alpha = alpha; });
    // Closes the screen as soon as the scene begins to show its loading.
    app::MessageBus::Subscribe(app::MessageBusType::OnMergeSceneShowLoading,
                               {this, [this](const app::Message&) { Close(); }});
}

void SongChallengeUGUI::OnStart() {
    _controller->OnEventEnd.Add(this, [this] { Close(); });
    _controller->OnEventStart.Add(this, [this] {
        if (_controller->GetDuration() > Span()) Init({});  // not for days that were missed
    });
    Init({});
}

void SongChallengeUGUI::Init(const Value&) {
    // The list has to come first: asking for it may begin a new session, and the milestones and
    // stars below must be those of that session.
    _configSongData = _controller->GetSongList();
    _controller->ProcessMilestone();
    // No earlier count is given, so the bar stands at the current stars without an effect.
    _progressUI->Init({_controller->GetPlayerMileStoneMarkValues(), _controller->GetPlayerCurrentStar(), {}});
    ShowSongs();
    StartCountdown();
}

void SongChallengeUGUI::Open() {
    // Fired before the check, so listeners hear of the attempt even when the challenge is still
    // locked.
    _signalbus->Fire(SongChallengeUGUIOpenSignal());
    if (!_controller->IsUnlocked()) return;
    EventChallengeViewBase::Open();
    // Songs started from here on carry this play type; the result's list controller, for one,
    // reads the same field.
    player::GlobalService::Instance()->CurrentSongPlayType = AnalyticsHelper::SONG_CHALLENGE_EVENT;
    AnalyticsHelper::LogScreenShow(SongChallengeTopUI::from);
    // A missing key reads as 1 and so means the first visit. The 0 is flushed at once, so that the
    // explanation does not come back if the app is killed.
    if (Settings::GetInt(IS_FIRST_OPEN_KEY, 1) == 1) {
        ShowOnboarding("first_time");
        Settings::SetInt(IS_FIRST_OPEN_KEY, 0);
        Settings::Flush();
    }
    // Without any unlock conditions in the config there are no goals to show.
    goalsButton->Object()->SetActive(!SongChallengeController::Config().ChallengeUnlockCondition.empty());
}

void SongChallengeUGUI::ShowOnboarding(const char* why) {
    SV_Root::Instance()->LoadPopup(PopupID::SongChallengeOnBoardPopup, _resolver);
    AnalyticsHelper::LogScreenShow(ONBOARD_POPUP_ANALYTIC, {{"show", why}});
}

// ---- songs

// The head shows the playable song with the fewest stars; never a locked one, whose video would pass by stars and
// coins.
void SongChallengeUGUI::ShowSongs() {
    // A copy, because the list below still needs the locked songs.
    auto playable = _configSongData;
    std::erase_if(playable, [this](const auto& song) {
        return _controller->GetSongButtonState(song).first != SongChallengeController::ButtonState::Playable;
    });
    // Has to be settled before the list is set up, since the first row depends on whether the head
    // is visible.
    _topUI->Object()->SetActive(!playable.empty());
    if (!playable.empty())
        _topUI->Init(std::ranges::min(
            playable, {}, [this](const auto& song) { return _controller->GetSongModel(song->IdToString())->Star(); }));
    // One row more than there are songs, for the head's space: 12 songs make 13 rows.
    _songListView->SetUp(static_cast<int>(_configSongData.size()) + 1, {this, &SongChallengeUGUI::OnGetItemByIndex});
}

Ref<ListRow> SongChallengeUGUI::OnGetItemByIndex(int index) {
    // Row 0 only keeps room for the head card, which is an object of its own. With the head
    // hidden, no row is made for it.
    if (index == 0) return _topUI->Object()->IsActive() ? _songListView->NewRow("EmptyOffsetHeader") : nullptr;
    // Rows are shifted by one, so row 1 shows song 0. The row number, and not the song's index,
    // goes into tempPos.
    const auto& song = _configSongData[index - 1];
    const bool isFestive = song->genre.find("Ramadan") != std::string::npos;
    const auto row = _songListView->NewRow(isFestive ? "ItemSong4_Event" : "ItemSong4");
    const auto card = row->GetComponent<songcards::SongCardUGUI>();
    card->SetConfigSongModel(song);
    card->tempPos = index;
    card->txtIndex = 0;
    card->from = SongChallengeTopUI::from;
    _controller->SetupSongcardVisual(card, _resolver);
    return row;
}

// ---- time

void SongChallengeUGUI::StartCountdown() {
    // Init and OnEnable both come here, so a running countdown is stopped first; otherwise two
    // would write the same label. While the screen is inactive none is started, and OnEnable makes
    // up for it.
    countdown.Stop();
    if (IsActiveAndEnabled()) countdown = RunRoutine(CountDown());
}

Routine SongChallengeUGUI::CountDown() {
    // The time is asked for anew each second instead of being counted down here, so late wake-ups
    // do not add up.
    for (auto left = _controller->GetDuration(); left > Span(); left = _controller->GetDuration()) {
        _endTimerText->SetText(EventChallengeHelper::ClockText(left));
        co_await Seconds(1);
    }
    _endTimerText->SetText("0");
}

}  // namespace events
