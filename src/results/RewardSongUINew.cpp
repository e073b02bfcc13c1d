#include "results/RewardSongUINew.h"

#include "ads/AdHelper.h"
#include "analytics/AnalyticsHelper.h"
#include "app/MessageBus.h"
#include "config/ConfigManager.h"
#include "devtools/DeveloperEntry.h"
#include "engine/data/Settings.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/widgets/pictures/Landing.h"
#include "ui/navigation/widgets/pictures/LoadWebImage.h"
#include "ui/songs/SongUtilities.h"

namespace results {

using app::MessageBus;
using app::MessageBusType;
using songcards::SongUtilities;

REGISTER_COMPONENT(RewardSongUINew);

DEVELOPER_ENTRY("Rewards/Songs for videos", From::Home,
                [] { navigation::SV_Root::Instance()->LoadPopup(navigation::PopupID::RewardSongPopup); });

constexpr auto WatchedKey = "REWARD_SONG_WATCHED";

void RewardSongDataComponent::Describe(TypeBuilder<RewardSongDataComponent>& t) {
    using D = RewardSongDataComponent;
    t.Fields<&D::ads, &D::songs, &D::close, &D::rewardSongs, &D::AutoMatchTimer>();
}

void RewardSongUINew::Describe(TypeBuilder<RewardSongUINew>& t) {
    using R = RewardSongUINew;
    t.Base<SVView>();
    t.Fields<&R::settings, &R::title, &R::progress, &R::light, &R::next>();
    t.Operation<&R::OnWatchClicked>();
}

int RewardSongUINew::CurrentWatched() { return Settings::GetInt(WatchedKey); }

void RewardSongUINew::OnCreate() {
    for (const auto type : {MessageBusType::VideoAdsRewarded, MessageBusType::ShowRewardFail})
        MessageBus::Subscribe(type, {this, &RewardSongUINew::OnVideoEnded});
    MessageBus::Subscribe(MessageBusType::RewardClose, {this, [this](const app::Message&) {
                                                            if (isWatching) CloseLater();
                                                        }});
}

void RewardSongUINew::OnClose() {
    timer.Cancel();
    analytics::AnalyticsHelper::LogRewardSongClose();
    SVView::OnClose();
}

void RewardSongUINew::ShowRow() {
    row.clear();
    for (const auto& song : config::ConfigManager::Instance()->configSongData()->GetAllSongInRecord())
        if (std::ssize(row) < std::min(settings.songs, settings.rewardSongs) && SongUtilities::IsForCoins(*song) &&
            !SongUtilities::IsSongUnlock(song))
            row.push_back(song);
    if (row.empty()) {
        timer = After(this, 0, &RewardSongUINew::OnClose);
        return;
    }
    title->SetText(row.front()->songName);
    for (const auto& cover : light->Object()->Parent()->GetAllInChildren<navigation::LoadWebImage>(true))
        cover->UpdateImageURL(row.front()->squareCover);
    for (const auto& cover : std::exchange(covers, {})) Destroy(cover);
    for (const auto& song : std::span(row).subspan(1)) {
        covers.push_back(Instantiate(next, next->Parent()));
        covers.back()->SetActive(true);
        covers.back()->GetComponent<navigation::LoadWebImage>()->UpdateImageURL(song->squareCover);
    }
    light->fillAmount = 0;
    ShowPieces(CurrentWatched());
    analytics::AnalyticsHelper::LogRewardSongShown(row.front()->songName, progress->Text());
    CloseLater();
}

void RewardSongUINew::ShowPieces(int lit) {
    progress->SetText(Format("{0}/{1}", lit, settings.ads));
    FillTo(light, float(lit) / float(std::max(settings.ads, 1)), 0.4f);
}

void RewardSongUINew::CloseLater() {
    timer.Cancel();
    timer = After(this, settings.close, &RewardSongUINew::OnClose);
}

void RewardSongUINew::OnWatchClicked() {
    if (row.empty() || SongUtilities::IsSongUnlock(row.front())) return;
    timer.Cancel();
    isWatching = true;
    ads::AdHelper::ShowRewardedVideoAds(ads::TypeReward::UnlockSpecialSong, "RewardSongUINew", "reward_song",
                                        row.front());
}

void RewardSongUINew::OnVideoEnded(const app::Message& message) {
    if (!std::exchange(isWatching, false)) return;
    if (message.data.Get<ads::TypeReward>() != ads::TypeReward::UnlockSpecialSong) return CloseLater();
    const int watched = CurrentWatched() + 1;
    const bool isWhole = watched >= settings.ads;
    ShowPieces(watched);
    if (isWhole) SongUtilities::UnlockSong(row.front(), player::UNLOCK_METHOD::REWARD_AD, "reward_song");
    Settings::SetInt(WatchedKey, isWhole ? 0 : watched);
    Settings::Flush();
    if (!isWhole) return CloseLater();
    MessageBus::Announce({MessageBusType::OnBuySong});
    analytics::AnalyticsHelper::LogRewardSongReceived(row.front()->songName, progress->Text(), watched);
    navigation::Land(light->Object()->Parent());
    timer.Cancel();
    timer = After(this, settings.AutoMatchTimer, &RewardSongUINew::ShowRow);
}

}  // namespace results
