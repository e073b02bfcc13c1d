/*
 * Books a finished run in the challenge's session and feeds the result screen with the outcome.
 * Process merges the run into the song's record, saves, has the milestones processed and then
 * fires a signal. The list controller listens for that signal from its construction on and turns
 * it into the data of the star bar. The bar needs both that data and the screen's container, which
 * may come in either order, so its making waits for the data.
 */
#include "events/challenge/SongChallengeResult.h"

#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "ui/songs/SongCardUGUI.h"

namespace events {

app::SongResultProcessedData SongChallengeSongResultProcessor::Process(const app::SongResultContext& run) {
    // A session may have begun during the song; drawing its list later would wipe this run out.
    _controller->GetSongList();
    // The count is not used here. The call stands before the record is changed, so it sees the
    // stars without this run.
    _controller->GetPlayerCurrentStar();

    auto& session = _model->Data.SessionData;
    const auto former = session.TryGetSongProgressData(run.SongId);
    // A song without a record in this session starts from an empty one that has just its id.
    auto record = former.value_or(SongData{run.SongId});
    // The best score of before the run has to be handed on here, as the record may be overwritten
    // below.
    player::GlobalService::Instance()->lastHighscore = record.Score;
    const int score = ToInt(static_cast<float>(run.Score) * ValidateScoreMultiplier(run.ScoreMultiplier));
    // A first run is a new high even with 0 points; a score that only equals the old one is not.
    const bool isNewHigh = !former || score > record.Score;
    if (isNewHigh) record.Score = score;
    // Score, stars and crowns are kept as separate bests, which may come from different runs: 900
    // points with 2 stars, followed by 800 points with 3, leaves 900 and 3.
    record.Star = std::max(record.Star, run.Star);
    record.Crown = std::max(record.Crown, run.Crown);
    session.UpdateSongProgressData(run.SongId, record);

    _model->Save();
    // Comes after the update, so that the stars of this run count towards the milestones.
    _controller->ProcessMilestone();
    _controller->CacheLastPlaySong(run.SongId);
    if (_signalBus)  // none where no result is shown
        _signalBus->Fire(SongChallengeSongResultComplete{
            .SongId = run.SongId, .Score = score, .Star = run.Star, .Crown = run.Crown});
    return {.IsNewHigh = isNewHigh, .FinalScore = score};
}

// ---- the list

SongChallengeResultSongListController::SongChallengeResultSongListController(Ref<Container> resolver,
                                                                             Ref<SongChallengeController> controller,
                                                                             const Ref<app::SignalBus>& signalBus)
    : _resolver(std::move(resolver)), _controller(std::move(controller)) {
    // Subscribing this early catches a run that is booked before the screen hands over its
    // container.
    signalBus->Subscribe<SongChallengeSongResultComplete>(
        {this, &SongChallengeResultSongListController::OnResultComplete});
}

// Cancels the wait first, so that MakeProgressBar does not build a bar after the controller is
// disposed; a bar that exists is destroyed.
void SongChallengeResultSongListController::Dispose() {
    _canellationTokenSource.Cancel();
    if (_progressBar) Destroy(_progressBar->Object());
}

bool SongChallengeResultSongListController::CanGetSongList() {
    const auto session = player::GlobalService::Instance();
    return session->CurrentSongPlayType != "tutorial" && session->playmode == GetGamePlayMode();
}

// Songs that the player has, and of those the ones with the least reached, come first.
std::vector<Shared<songs::ConfigSongDataItem>> SongChallengeResultSongListController::GetSongList() {
    const auto profile = player::PlayerDataService::Instance()->GetPlayerData();
    auto list = _controller->GetSongList();
    // False sorts before true, so songs with profile data lead, then the lower count: (false, 2),
    // (false, 5), (true, 0). The sort is stable, so equal songs keep the controller's order.
    std::ranges::stable_sort(list, {}, [&](const auto& song) {
        const auto id = song->GetCorrectSongId();
        return std::pair(!profile->GetPlayerSongData(id), profile->SongStarAndCrownCount(id));
    });
    return list;
}

Shared<songcards::ISongModel> SongChallengeResultSongListController::GetSongModel(const std::string& id) {
    return _controller->GetSongModel(id);
}

void SongChallengeResultSongListController::UpdateSongCardVisual(SongCard& card) {
    if (auto* songCard = dynamic_cast<songcards::SongCardUGUI*>(&card))
        _controller->SetupSongcardVisual(songCard, _resolver);
}

// ---- the bar

void SongChallengeResultSongListController::OnResultComplete(const SongChallengeSongResultComplete&) {
    // The last value is where the bar starts from before it fills.
    _progressBarData = {_controller->GetPlayerMileStoneMarkValues(), _controller->GetPlayerCurrentStar(),
                        _controller->PreviousStarCount()};
}

void SongChallengeResultSongListController::SetResultSongContainer(
    const Ref<results::IResultSongContainer>& container) {
    const auto header = container->Header(), place = container->EventProgressContainer();
    // The header grows by the height of the bar's place: 200 and 60 make 260. Calling this twice
    // for one container would add it twice.
    header->SetHeight(header->Height() + place->Height());
    header->Object()->SetActive(true);
    place->Object()->SetActive(true);
    MakeProgressBar(place->Object());
}

Task<> SongChallengeResultSongListController::MakeProgressBar(Ref<SceneObject> parent) {
    // If the run is already booked, the bar is made at once, without a wait.
    if (!_progressBarData)
        co_await Until([this] { return _progressBarData.has_value(); }, _canellationTokenSource.Token());
    _progressBar = Instantiate(_controller->AssetConfig()->StarProgressBarUI->Root(), parent)
                       ->GetComponent<SongChallengeProgressUI>();
    _progressBar->Init(*_progressBarData);
}

Task<> SongChallengeResultSongListController::PlaySongListAnimation() {
    // The bar may not have been made yet; then there is nothing to play. The returned task is
    // already done and does not wait for the slide.
    if (_progressBar) _progressBar->PlayProgressEffect();
    return ReadyTask();
}

}  // namespace events
