/*
 * Lets the player win songs that cost coins by watching videos. ShowRow picks the songs still
 * locked and shows the first as the prize; OnWatchClicked starts a video, and OnVideoEnded counts
 * it and opens the song once there are enough. The count lives in the profile and outlasts the
 * popup. One timer serves both for closing and for moving on to the next song, so whoever sets it
 * cancels the earlier one first.
 */
#include "results/RewardSongUINew.h"

#include "ads/AdHelper.h"
#include "analytics/AnalyticsHelper.h"
#include "app/MessageBus.h"
#include "config/ConfigManager.h"
#include "devtools/DeveloperEntry.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "events/EventTools.h"
#include "events/SOTDFeature.h"
#include "player/profile/PlayerDataService.h"
#include "player/profile/SyncLocalData.h"
#include "player/session/GlobalService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/unlock/SongUtilities.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/widgets/pictures/Landing.h"
#include "ui/navigation/widgets/pictures/LoadWebImage.h"
#include "ui/songs/SongImpressions.h"

namespace results {

using app::MessageBus;
using app::MessageBusType;
using songcards::PicturedSong;
using songs::SongUtilities;

REGISTER_COMPONENT(RewardSongUINew);

DEVELOPER_ENTRY("Rewards/Songs for videos", From::Home,
                [] { navigation::SV_Root::Instance()->LoadPopup(navigation::PopupID::RewardSongPopup); });

// In the profile, where give-aways and the note collection read it too.
static player::RewardSongData& VideoProgress() {
    return *player::PlayerDataService::Instance()->GetPlayerData()->SyncLocalData()->GetRewardSongData();
}

// The video that wins sets the count back to 0 for the next song, and only that one touches the
// daily claims and their date.
static void CountVideo(bool winsSong) {
    auto& counts = VideoProgress();
    counts.CurrentWatched = winsSong ? 0 : counts.CurrentWatched + 1;
    if (!winsSong) return;
    ++counts.CurrentDailyClaim;
    counts.DayOfYear = DateTime::Today().DayOfYear();
    counts.Year = DateTime::Today().Year();
}

// Null when the feature is off, no song is set for the day, or the catalogue has no such song; the
// popup then hides that part.
static events::SongRow PartySongOfTheDay() {
    const auto id = *events::SOTDFeature::Current ? player::GlobalService::Instance()->songOfTheDayID() : std::nullopt;
    return id ? events::CatalogueSong(id->id) : nullptr;
}

void RewardSongDataComponent::Describe(TypeBuilder<RewardSongDataComponent>& t) {
    using D = RewardSongDataComponent;
    t.Fields<&D::ads, &D::songs, &D::close, &D::rewardSongs, &D::AutoMatchTimer>();
}

void RewardSongUINew::Describe(TypeBuilder<RewardSongUINew>& t) {
    using R = RewardSongUINew;
    t.Base<SVView>();
    t.Fields<&R::settings, &R::title, &R::progress, &R::light, &R::next, &R::today, &R::todayName>();
    t.Operation<&R::OnWatchClicked>();
}

int RewardSongUINew::CurrentWatched() { return VideoProgress().CurrentWatched; }

void RewardSongUINew::OnCreate() {
    for (const auto type : {MessageBusType::VideoAdsRewarded, MessageBusType::ShowRewardFail})
        MessageBus::Subscribe(type, {this, &RewardSongUINew::OnVideoEnded});
    // If the video has already been dealt with, isWatching is false and the timer set there is
    // left alone. Otherwise the popup counts down again, but isWatching stays set, so a reward
    // that comes after the closing still counts.
    MessageBus::Subscribe(MessageBusType::RewardClose, {this, [this](const app::Message&) {
                                                            if (isWatching) CloseLater();
                                                        }});
}

void RewardSongUINew::OnSet(const Value&) {
    analytics::AnalyticsHelper::LogScreenView("reward_song");
    ShowRow();
}

void RewardSongUINew::OnClose() {
    timer.Cancel();
    analytics::AnalyticsHelper::LogRewardSongClose();
    SVView::OnClose();
}

// Also runs after a win. The row is gathered anew from the catalogue, and the song just won drops
// out because it is now unlocked.
void RewardSongUINew::ShowRow() {
    row.clear();
    for (const auto& song : config::ConfigManager::Instance()->configSongData()->GetAllSongInRecord())
        if (std::ssize(row) < std::min(settings.songs, settings.rewardSongs) && SongUtilities::IsForCoins(*song) &&
            !SongUtilities::IsSongUnlock(song))
            row.push_back(song);
    // Nothing left to win. Closing goes through the timer and not directly, because this can run
    // inside OnSet, while the popup is still being opened.
    if (row.empty()) {
        timer = After(this, 0, &RewardSongUINew::OnClose);
        return;
    }
    title->SetText(row.front()->songName);
    for (const auto& cover : light->Object()->Parent()->GetAllInChildren<navigation::LoadWebImage>(true))
        cover->UpdateImageURL(row.front()->squareCover);
    PicturedSong::Put(light->Object()->Parent(), row.front());
    // The copies made for the previous row; the list is emptied in the same step, so the numbering
    // below begins afresh.
    for (const auto& cover : std::exchange(covers, {})) Destroy(cover);
    const auto celebrated = PartySongOfTheDay();
    ShowSongOfTheDay(celebrated);
    for (const auto& song : std::span(row).subspan(1)) {
        // It already has a place of its own and would otherwise be seen twice.
        if (celebrated && song->id == celebrated->id) continue;
        covers.push_back(Instantiate(next, next->Parent()));
        covers.back()->SetActive(true);
        covers.back()->GetComponent<navigation::LoadWebImage>()->UpdateImageURL(song->squareCover);
        // The cover is in the list by now, so the first one gets 2, behind the prize at the front.
        PicturedSong::Put(covers.back(), song, int(covers.size()) + 1);
    }
    // Starts empty, so that the light is seen to fill up to what was watched earlier.
    light->fillAmount = 0;
    ShowPieces(CurrentWatched());
    // After ShowPieces, whose text it reports.
    analytics::AnalyticsHelper::LogRewardSongShown(row.front()->songName, progress->Text());
    CloseLater();
}

void RewardSongUINew::ShowSongOfTheDay(const Shared<songs::ConfigSongDataItem>& song) {
    today->SetActive(static_cast<bool>(song));
    if (!song) return;
    todayName->SetText(song->songName);
    today->GetInChildren<navigation::LoadWebImage>(true)->UpdateImageURL(song->squareCover);
}

void RewardSongUINew::ShowPieces(int lit) {
    progress->SetText(Format("{0}/{1}", lit, settings.ads));
    // One of three fills a third. The lower limit of 1 keeps a setting of 0 from dividing by zero.
    FillTo(light, float(lit) / float(std::max(settings.ads, 1)), 0.4f);
}

void RewardSongUINew::CloseLater() {
    timer.Cancel();
    timer = After(this, settings.close, &RewardSongUINew::OnClose);
}

void RewardSongUINew::OnWatchClicked() {
    // After a win the old row stays up until the timer calls ShowRow; a tap in that time must not
    // start a video for a song that is already open.
    if (row.empty() || SongUtilities::IsSongUnlock(row.front())) return;
    // Otherwise the popup could close while the video is running.
    timer.Cancel();
    // Set before the call, so that an answer that comes during it is not passed over.
    isWatching = true;
    ads::AdHelper::ShowRewardedVideoAds(ads::TypeReward::UnlockSpecialSong, "RewardSongUINew", "reward_song",
                                        row.front());
}

void RewardSongUINew::OnVideoEnded(const app::Message& message) {
    // Clears the mark as it reads it: one video counts once, and messages about videos started
    // elsewhere are ignored.
    if (!std::exchange(isWatching, false)) return;
    if (message.data.Get<ads::TypeReward>() != ads::TypeReward::UnlockSpecialSong) return CloseLater();
    // Kept here because CountVideo sets the stored count to 0 on a win. With three videos needed
    // and two stored, this is 3, and the popup shows 3/3 while the profile is back at 0.
    const int watched = CurrentWatched() + 1;
    const bool isWhole = watched >= settings.ads;
    ShowPieces(watched);
    CountVideo(isWhole);  // first, so that the song and its count are saved together
    if (isWhole) SongUtilities::UnlockSong(row.front(), player::UNLOCK_METHOD::REWARD_AD, "reward_song");
    // Saved before anybody hears of the win.
    player::PlayerDataService::Instance()->ForceSave(true);
    if (!isWhole) return CloseLater();
    MessageBus::Announce({MessageBusType::OnBuySong});
    analytics::AnalyticsHelper::LogRewardSongReceived(row.front()->songName, progress->Text(), watched);
    analytics::AnalyticsHelper::LogRewardUnlockEvent({{analytics::EventNames::SONG_ID, row.front()->id},
                                                      {analytics::EventNames::SONG_NAME, row.front()->songName},
                                                      {"location", "reward_song"}});
    navigation::Land(light->Object()->Parent());
    timer.Cancel();
    // Leaves the prize in view for a while, then goes on to the next song, or closes if there is
    // none.
    timer = After(this, settings.AutoMatchTimer, &RewardSongUINew::ShowRow);
}

}  // namespace results
