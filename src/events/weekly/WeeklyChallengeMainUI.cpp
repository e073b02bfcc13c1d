/*
 * Fills the weekly challenge's screen once its controller is ready. OnEnable of an opened screen
 * starts InitWhenReady, which shows the loading sign, waits for the controller and gives its song
 * list to Init. Init takes effect once; after it, OnEnable refreshes the board and Open moves on
 * to the next song. The carousel's indexes point into songList and the board's into rows, so both
 * must be filled before their views are.
 */
#include "events/weekly/WeeklyChallengeMainUI.h"

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "engine/base/Time.h"
#include "engine/data/Settings.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/ListView.h"

namespace events {

REGISTER_COMPONENT(WeeklyChallengeMainUI);

void WeeklyChallengeMainUI::Describe(TypeBuilder<WeeklyChallengeMainUI>& t) {
    using M = WeeklyChallengeMainUI;
    t.Base<EventChallengeViewBase>();
    t.Fields<&M::backButton, &M::infoButton, &M::infoCloseButton, &M::carousel, &M::songName, &M::artistName,
             &M::bestScore, &M::ownRow, &M::leaderboard, &M::infoPanel, &M::infoSheet, &M::loadingIndicator,
             &M::content, &M::songPart>();
}

void WeeklyChallengeMainUI::OnCreate() {
    backButton->OnClick.Add(this, [this] { Close(); });
    infoButton->OnClick.Add(this, &WeeklyChallengeMainUI::ShowWeeklyChallengeInfo);
    infoCloseButton->OnClick.Add(this, [this] { infoPanel->SetActive(false); });
    carousel->OnActiveCellChanged.Add(this, &WeeklyChallengeMainUI::ShowSong);
    carousel->OnSongItemClickPlay.Add(this, [this] { Close(); });
    app::MessageBus::Subscribe(app::MessageBusType::ShowWeeklyChallengeInfo,
                               {this, [this](const app::Message&) { ShowWeeklyChallengeInfo(); }});
}

void WeeklyChallengeMainUI::OnEnable() {
    app::LogV2::Log("[WeeklyChallenge] MainUI OnEnable is called!!");
    if (initialized) return ShowBoard();
    if (isOpened) RunRoutine(InitWhenReady());
}

// The hub may open it while its tab is still hidden, where nothing waits.
void WeeklyChallengeMainUI::Open() {
    // Read before the base class opens the view: if Init runs during that call, it has scrolled to
    // the next song itself.
    const bool wasReady = initialized;
    isOpened = true;
    EventChallengeViewBase::Open();
    analytics::AnalyticsHelper::LogNormalAnalytic("weekly_challenge_open");
    Settings::SetInt(WeeklyChallengeController::FirstTimeOpenCheck, 1);
    Settings::Flush();
    if (wasReady) ShowNextSong();
}

Routine WeeklyChallengeMainUI::InitWhenReady() {
    loadingIndicator->SetActive(true);
    content->SetActive(false);
    constexpr double pause = 10;
    // Looks every frame but calls TryAgain at most every 10 seconds: after a try at 3.0 the next
    // comes at 13.0 or later. Since next starts at 0, the first try is not held back.
    for (double next = 0; !WeeklyChallengeController::Instance()->Initialized; co_await NextFrame()) {
        if (Time::Real() < next) continue;
        next = Time::Real() + pause;
        WeeklyChallengeController::Instance()->TryAgain();
    }
    Init(WeeklyChallengeController::Instance()->GetWeeklyChallengeSongListData());
}

void WeeklyChallengeMainUI::Init(const Value& data) {
    if (initialized) return;
    const auto* list = data.Exactly<std::vector<WeeklyChallengeSongData>>();
    if (!list)
        return app::LogV2::LogError(
            "[WeeklyChallengeMainUI] Weekly challenge main UI init with null/non-matching data type!");
    // Set only after the type has matched, so a wrong value leaves the screen open to a later
    // Init.
    initialized = true;
    loadingIndicator->SetActive(false);
    content->SetActive(true);
    songList = *list;
    // Entries without a song go before the carousel is set up, since its indexes must match
    // songList and ShowSong reads SongData unchecked.
    std::erase_if(songList, [](const auto& entry) { return !entry.SongData; });
    songPart->SetActive(!songList.empty());
    carousel->SetUpElement(songList);
    ShowNextSong();
    ShowBoard();
}

// The first that has not been played this week, else the last.
void WeeklyChallengeMainUI::ShowNextSong() {
    if (songList.empty()) return;
    const auto next = std::ranges::find_if(songList, [](const auto& entry) {
        return !WeeklyChallengeController::Instance()->IsSongPlayed(entry.SongData->id);
    });
    // The texts are set for the present cell, as a scroll that ends on the same cell may report no
    // change.
    ShowSong(carousel->ActiveCellIndex());
    carousel->ScrollToIndex(static_cast<int>(next - songList.begin()));
}

void WeeklyChallengeMainUI::ShowSong(int index) {
    const auto& song = songList[index].SongData;
    songName->SetText(song->songName);
    artistName->SetText(song->singerName);
    bestScore->SetText(std::max(WeeklyChallengeController::Instance()->GetSongScore(song->id).first, 0));
    carousel->HighLightSong(index);
}

void WeeklyChallengeMainUI::ShowBoard() {
    const auto controller = WeeklyChallengeController::Instance();
    // OnEnable comes here on the screen's own flag, so the controller is asked again; if it is not
    // ready, the old rows stay.
    if (!controller->Initialized) return;
    controller->ShowOwnRow(ownRow, true);
    // Replaced before the list learns its count, because MakeRow looks up rows by index.
    rows = controller->GetLeaderboardItemViewModels(true);
    const int count = static_cast<int>(rows.size());
    if (leaderboard->IsSetUp())
        leaderboard->SetCount(count);
    else
        leaderboard->SetUp(count, {this, &WeeklyChallengeMainUI::MakeRow});
}

Ref<ListRow> WeeklyChallengeMainUI::MakeRow(int index) {
    const auto row = leaderboard->NewRow("LeaderBoardItem");
    row->GetComponent<rankings::LeaderboardItem>()->SetLeaderboardItemViewModel(rows[index], false, false);
    return row;
}

void WeeklyChallengeMainUI::ShowWeeklyChallengeInfo() {
    // The message can also arrive while the screen is hidden; the panel must not be switched on
    // then.
    if (!Object()->IsActiveInScene()) return;
    infoPanel->SetActive(true);
    ScaleTo(infoSheet, 1, 0.25f).With(Ease::OutBack).From(0.8f);
}

}  // namespace events
