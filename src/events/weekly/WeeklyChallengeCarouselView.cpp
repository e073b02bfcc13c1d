/*
 * Shows the week's songs as a row of cells and passes their clicks on. SetUpElement builds the
 * cells and fills them through Refresh. HighLightSong then gives each one a state, which decides
 * its size, its turning, its preview and what its play button does. The cells keep their initial
 * state until HighLightSong runs, so it has to follow SetUpElement. Clicks on cards and arrows
 * only scroll the row.
 */
#include "events/weekly/WeeklyChallengeCarouselView.h"

#include "ads/AdHelper.h"
#include "analytics/AnalyticsHelper.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "songs/audio/PlaySongPreviewManager.h"
#include "ui/navigation/visualstate/VisualState.h"
#include "ui/navigation/widgets/pictures/LoadWebImage.h"

namespace events {

REGISTER_COMPONENT(WeeklyChallengeSongUGUI);
REGISTER_COMPONENT(WeeklyChallengeCarouselView);

void WeeklyChallengeSongUGUI::Describe(TypeBuilder<WeeklyChallengeSongUGUI>& t) {
    using S = WeeklyChallengeSongUGUI;
    t.Base<Component>();
    t.Fields<&S::cover, &S::coverObject, &S::difficultyBorder, &S::playButton, &S::cardButton, &S::look>();
}

void WeeklyChallengeSongUGUI::OnCreate() {
    playButton->OnClick.Add(this, &WeeklyChallengeSongUGUI::OnPlayClick);
    cardButton->OnClick.Add(this, [this] { OnSongItemClick.Raise(); });
}

// Takes a copy of the entry and settles isAds at this moment, so a song played since then needs
// another Refresh before it asks for a video. Without a song the old cover and border stay, and
// Locked() answers true.
void WeeklyChallengeSongUGUI::Refresh(const WeeklyChallengeSongData& entry) {
    data = entry;
    const auto& song = data.SongData;
    isAds = song && WeeklyChallengeController::Instance()->IsSongReplayAds(song->id);
    if (!song) return;
    difficultyBorder->sprite =
        WeeklyChallengeController::AssetsConfig()->DifficultyBorderSprites.at(ChallengeSongs::DifficultyIndex(song));
    if (!song->squareCover.empty()) cover->UpdateImageURL(song->squareCover);
}

void WeeklyChallengeSongUGUI::SetState(WeeklyChallengeSongState newState) {
    state = newState;
    look->SetState(static_cast<int>(state));
    // ActiveLocked counts as chosen, so a locked song in the middle also grows, turns and plays
    // its preview.
    const bool isChosen = state != WeeklyChallengeSongState::Deactivate && state != WeeklyChallengeSongState::Locked;
    KillTweens(coverObject);
    ScaleTo(coverObject, isChosen ? 1.4f : 1, 0.2f).With(Ease::OutQuad);
    for (const auto& disc : {cover->Object(), difficultyBorder->Object()}) {
        KillTweens(disc);
        // Each round adds a full turn to the last and the loop has no end, so the tween must be
        // killed before a new state; a cell not chosen is set upright again.
        if (isChosen)
            RotateTo(disc, -360, 5).Relative().With(Ease::Linear).Loop(-1, Loops::Incremental);
        else
            disc->SetLocalRotation({});
    }
    if (isChosen && data.SongData) songs::PlaySongPreviewManager::Instance()->PlayPreview(data.SongData);
}

void WeeklyChallengeSongUGUI::OnDisable() {
    for (const auto& disc : {cover->Object(), difficultyBorder->Object()}) KillTweens(disc);
    if (const auto& song = data.SongData; song && Playing())
        songs::PlaySongPreviewManager::Instance()->StopPreviewById(song->id, song->lykID);
}

// Both branches use SongData unchecked: HighLightSong gives these two states only to cells that
// are not Locked(), which rules out a missing song. After a video the controller's
// OnReplayVideoWatched starts the run.
void WeeklyChallengeSongUGUI::OnPlayClick() {
    constexpr auto source = WeeklyChallengeController::SOURCE;
    if (state == WeeklyChallengeSongState::ActiveAds) {
        ads::AdHelper::WatchRewardAdsToPlayWeeklyChallenge(data.SongData->id, source, "");
    } else if (state == WeeklyChallengeSongState::Activate) {
        ChallengeSongs::Play(data.SongData, player::GAME_PLAY_MODE::WEEKLY_CHALLENGE, source);
        analytics::AnalyticsHelper::LogSongClick(data.SongData, source);
    }
    OnPlayButtonClicked.Raise();
}

// ---- the row

void WeeklyChallengeCarouselView::Describe(TypeBuilder<WeeklyChallengeCarouselView>& t) {
    t.Base<CarouselView>();
    t.Fields<&WeeklyChallengeCarouselView::leftButton, &WeeklyChallengeCarouselView::rightButton>();
}

void WeeklyChallengeCarouselView::OnCreate() {
    leftButton->OnClick.Add(this, [this] { ScrollToIndex(ActiveCellIndex() - 1); });
    rightButton->OnClick.Add(this, [this] { ScrollToIndex(ActiveCellIndex() + 1); });
}

void WeeklyChallengeCarouselView::SetUpElement(const std::vector<WeeklyChallengeSongData>& songs) {
    // Emptied first because each cell's index is the size of this list before it is added.
    songCells.clear();
    for (const auto& object : SetUp(static_cast<int>(songs.size()))) {
        const int index = static_cast<int>(songCells.size());
        const auto cell = songCells.emplace_back(object->GetComponent<WeeklyChallengeSongUGUI>());
        cell->Refresh(songs[index]);
        cell->OnPlayButtonClicked.Add(this, [this] { OnSongItemClickPlay.Raise(); });
        // Moves a single step towards the clicked card: with 2 active, a click on 5 scrolls to 3.
        cell->OnSongItemClick.Add(
            this, [this, index] { ScrollToIndex(ActiveCellIndex() + (index >= ActiveCellIndex() ? 1 : -1)); });
    }
}

void WeeklyChallengeCarouselView::HighLightSong(int index) {
    using enum WeeklyChallengeSongState;
    const auto chosen = songCells.at(index);
    for (const auto& cell : songCells)
        if (cell != chosen) cell->SetState(cell->Locked() ? Locked : Deactivate);
    // The lock is asked before the video, so a locked song never offers a replay.
    chosen->SetState(chosen->Locked() ? ActiveLocked : chosen->IsAds() ? ActiveAds : Activate);
}

}  // namespace events
