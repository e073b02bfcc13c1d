/*
 * Turns reached milestones into rewards and one popup that shows them. ProcessMileStone takes the
 * milestones from the model, GiveRewardMileStone grants each by its type, and the Give methods
 * fill in the same RewardModel with title, text and a callback that draws the picture once there
 * is an image. A song falls back to coins and a theme to another theme. Everything is granted
 * before the popup opens, so the popup only reports it.
 */
#include "assets/loading/AddressableAssetsDatabase.h"
#include "engine/data/Localization.h"
#include "events/notes/NoteCollectionService.h"
#include "player/profile/PlayerDataService.h"
#include "results/RewardPopupModel.h"
#include "results/RewardSongUINew.h"
#include "songs/unlock/SongGift.h"
#include "songs/unlock/SongUtilities.h"
#include "themes/ThemeShop.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/widgets/pictures/LoadWebImage.h"

namespace events {

using results::RewardModel;
using themes::ThemeShop;

void NoteCollectionService::ProcessMileStone(Callback<bool> continueCallBack) {
    // With the claim button on, one tap is meant to yield one milestone, so the model is told
    // which way is in use.
    const auto reached = _model.TakeReached(Config().ClaimButton);
    if (reached.empty()) return;
    const Ref<NoteCollectionAnalytic> analytic(&*Analytic);
    results::RewardPopupModel popup{.ResultAction = continueCallBack,
                                    .ClaimAction = {analytic, &NoteCollectionAnalytic::LogClaimReward},
                                    .CloseAction = {analytic, &NoteCollectionAnalytic::LogClosePopupReward}};
    for (const auto& mileStone : reached) popup.Rewards.push_back(GiveRewardMileStone(mileStone));
    // Saved once, after all rewards are granted and before anything is shown.
    _model.Save();
    if (!Config().ClaimButton) analytic->LogAutoShowClaimPopup();
    navigation::SV_Root::Instance()->LoadPopup(navigation::PopupID::SingleRewardPopup, popup, true, 1);
    analytic->LogMileStoneCompleted(_model.GetTotalMilestoneCompleted());
    // Raised last: listeners read the progress again, and by now the model has given up the
    // reached milestones and been saved.
    OnReward.Raise();
}

RewardModel NoteCollectionService::GiveRewardMileStone(const MileStoneData& mileStone) {
    const auto& reward = mileStone.MileStone.RewardData;
    // Without a type nothing is granted; the popup gets texts that say so.
    if (reward.Type.empty())
        return {.Title = Localization::Get("notes.unknown_reward"),
                .SubText = Localization::Get("notes.invalid_reward")};
    RewardModel shown{.SubText = Localization::Get("notes.keep_playing")};
    // Case and outer spaces in the configured type don't matter, so " Song " and "song" are the
    // same here.
    const auto type = Lower(Trim(reward.Type));
    if (type == RewardType::SONG) GiveSong(reward.Id, shown);
    if (type == RewardType::THEME) GiveTheme(reward.Id, shown);
    if (type == RewardType::FREE_FS) GiveTimeWithoutAds(reward.Duration, shown);
    return shown;
}

// ---- songs

ChallengeSongs::Song NoteCollectionService::GetSongReward(const std::string& id) {
    const auto player = player::PlayerDataService::Instance();
    const auto named = ChallengeSongs::Find(id);
    // The configured song counts only while its levelUnlock is negative and it is not yet open for
    // good; otherwise the choice moves on to the songs left.
    if (named && named->levelUnlock < 0 && !songs::SongUtilities::IsOpenForGood(named)) return named;

    // The first locked song is the one that videos are opening piece by piece, but the last one is for whoever wins it.
    const auto left = songs::SongGift::LeftForCoins();
    const int claimed = player->GetPlayerData()->SyncLocalData()->GetRewardSongData()->CurrentDailyClaim;
    const bool skipsOne = left.size() > 1 && claimed <= results::RewardSongDataComponent().songs;
    // The flag serves as the index. With three songs left and the claim count not above the
    // default, it picks left[1]; with a single song left it is false, so that one is given.
    return left.empty() ? nullptr : left[skipsOne];
}

void NoteCollectionService::GiveSong(const std::string& id, RewardModel& shown) {
    const auto song = GetSongReward(id);
    shown.Title = song && !song->songName.empty() ? song->songName : Localization::Get("notes.unknown_song");
    // GiveCoins replaces the title set above, but only if it pays something.
    if (!song) return GiveCoins(shown);
    // The callback holds its own handle to the song, because it runs after this method has
    // returned.
    shown.GetCoverImageAction = {
        this, [song](const Ref<Image>& image) {
            image->Object()->GetOrAddComponent<navigation::LoadWebImage>()->UpdateImageURL(song->squareCover);
        }};
    app::MessageBus::Announce({app::MessageBusType::UnlockNewSong});
    ChallengeSongs::Give(song, player::UNLOCK_METHOD::NOTE_COLLECTION_REWARD);
    app::MessageBus::Announce({app::MessageBusType::OnBuySong});  // cards that show it lose their lock
    Analytic->LogReward(RewardType::SONG, song->id, "");
}

void NoteCollectionService::GiveCoins(RewardModel& shown) {
    const int coins = songs::SongGift::PayCoinsInstead("note_collection");
    if (coins == 0) return;
    shown.Title = Format(Localization::Get("925"), coins);
    shown.SubText = Localization::Get("gift.no_song_left");
    shown.GetCoverImageAction = {this,
                                 [](const Ref<Image>& image) { image->sprite = Assets::Load<Sprite>("ui/coin"); }};
}

// ---- themes

std::string NoteCollectionService::GetThemeReward(const std::string& id) {
    // With A, B and C listed and only C locked, asking for B gives C. Once all are unlocked, B
    // itself comes back, and an unlisted id gives A.
    const auto& themes = *ThemeShop::themesToUnlock;
    const bool isListed = !id.empty() && std::ranges::count(themes, id) > 0;
    if (isListed && !ThemeShop::IsThemeUnlocked(id)) return id;
    for (const auto& theme : themes)
        if (!ThemeShop::IsThemeUnlocked(theme)) return theme;
    return isListed ? id : themes.empty() ? "DEFAULT" : themes.front();
}

// Both parameters are taken by value, since the caller's references may be gone when the icon
// arrives. The image is tested again after the wait for the same reason.
static Task<> ShowThemeIcon(std::string theme, Ref<Image> image) {
    const auto icon = co_await assets::AddressableAssetsDatabase::GetThemeIcon(theme);
    if (icon && image) image->sprite = icon;
}

void NoteCollectionService::GiveTheme(const std::string& id, RewardModel& shown) {
    const auto theme = GetThemeReward(id);
    shown.Title = Format(Localization::Get("notes.theme"), theme);
    shown.GetCoverImageAction = {this, [theme](const Ref<Image>& image) { ShowThemeIcon(theme, image); }};
    ThemeShop::SaveThemeLocally(theme);
    Analytic->LogReward(RewardType::THEME, "", theme);
}

// ---- a time without ads

void NoteCollectionService::GiveTimeWithoutAds(int minutes, RewardModel& shown) {
    shown.Title = Format(Localization::Get("notes.no_ads"), minutes);
    shown.GetCoverImageAction = {this, [this](const Ref<Image>& image) {
                                     const auto& icons = _assetConfigs._rewardIconConfig;
                                     if (const auto icon = icons.GetRewardIcon(RewardIconType::FREE_FS))
                                         image->sprite = icon;
                                 }};
    const auto profile = player::PlayerDataService::Instance()->GetPlayerData();
    profile->ActivateNoInterAds(minutes);
    // Saved right after the activation, before the analytics are told of the new remaining time.
    player::PlayerDataService::Instance()->ForceSave(true);
    UpdatePropertiesFSAds(profile->GetTimeNoFs());
    Analytic->LogReward(RewardType::FREE_FS, "", "");
}

void NoteCollectionService::UpdatePropertiesFSAds(double duration) {
    // The old timer has to go first. If a second reward extends the time, the earlier timer would
    // otherwise report the end too soon. When the time is up, the call with 0 reports the end and
    // starts no new timer.
    _expiryTween.Cancel();
    Analytic->UpdateUserPropertiesFSAds(duration > 0);
    if (duration > 0) _expiryTween = AfterReal(this, duration, [this] { UpdatePropertiesFSAds(0); });
}

}  // namespace events
