/*
 * Shows the songs won in the past week and lets the player start the first of them. OnSet unpacks
 * the data into SetUpData, which keeps the songs and sets the text; the rows are built by OnStart,
 * or at once if the list is already set up. Each button ends in OnClose.
 */
#include "events/weekly/WeeklyChallengeRewardPopup.h"

#include "analytics/AnalyticsHelper.h"
#include "engine/data/Localization.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/ListView.h"
#include "events/weekly/WeeklyChallengeController.h"
#include "ui/songs/SongCardUGUI.h"

namespace events {

REGISTER_COMPONENT(WeeklyChallengeRewardPopup);

void WeeklyChallengeRewardPopup::Describe(TypeBuilder<WeeklyChallengeRewardPopup>& t) {
    using P = WeeklyChallengeRewardPopup;
    t.Base<SVView>();
    t.Fields<&P::rewardList, &P::rewardArea, &P::bodyText, &P::closeButton, &P::laterButton, &P::playNextButton>();
}

void WeeklyChallengeRewardPopup::OnCreate() {
    for (const auto& button : {closeButton, laterButton}) button->OnClick.Add(this, [this] { OnClose(); });
    playNextButton->OnClick.Add(this, &WeeklyChallengeRewardPopup::PlayRewardSong);
}

void WeeklyChallengeRewardPopup::OnSet(const Value& opened) {
    const auto* reward = opened.Exactly<WeeklyChallengeRewardData>();
    // Data of another type leaves the popup as it is.
    if (!reward) return;
    SetUpData(reward->Songs, reward->PlayerRank);
    // Must follow SetUpData, whose text without coins it replaces.
    if (reward->Coins > 0)
        bodyText->SetText(Format(Localization::Get("weekly.won_coins"), reward->PlayerRank, reward->Coins));
}

void WeeklyChallengeRewardPopup::SetUpData(std::vector<ChallengeSongs::Song> songs, int rank) {
    rewardSongs = std::move(songs);
    // The first is marked because it is the one that PlayRewardSong starts.
    if (!rewardSongs.empty()) rewardSongs.front()->highlight = true;
    bodyText->SetText(Format(Localization::Get("weekly.won"), rank));
    if (rewardList->IsSetUp()) ShowSongs();
}

void WeeklyChallengeRewardPopup::OnStart() {
    SVView::OnStart();
    ShowSongs();
}

// Without songs the list and the play button are hidden, and the later button turns into a plain
// confirmation.
void WeeklyChallengeRewardPopup::ShowSongs() {
    rewardArea->SetActive(!rewardSongs.empty());
    playNextButton->Object()->SetActive(!rewardSongs.empty());
    laterButton->Object()->GetInChildren<Label>()->SetTextKey(rewardSongs.empty() ? "hint.got_it" : "weekly.later");
    rewardList->SetUp(static_cast<int>(rewardSongs.size()), {this, &WeeklyChallengeRewardPopup::MakeRow});
}

Ref<ListRow> WeeklyChallengeRewardPopup::MakeRow(int index) {
    const auto row = rewardList->NewRow("ItemSong4");
    const auto card = row->GetComponent<songcards::SongCardUGUI>();
    // Positions on the card count from 1, so index 0 becomes 1.
    card->tempPos = card->txtIndex = index + 1;
    card->SetConfigSongModel(rewardSongs[index]);
    return row;
}

void WeeklyChallengeRewardPopup::PlayRewardSong() {
    // Checked here too, as the method is public and can be called without the button that
    // ShowSongs hides.
    if (!rewardSongs.empty()) {
        analytics::AnalyticsHelper::LogSongClick(rewardSongs.front(), "normal");
        ChallengeSongs::Play(rewardSongs.front(), player::GAME_PLAY_MODE::NORMAL, "home");
    }
    OnClose();
}

}  // namespace events
