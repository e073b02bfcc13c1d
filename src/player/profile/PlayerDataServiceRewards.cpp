// Rewards that the profile keeps count of: those of its own levels, of each day, and of videos.
#include "app/MessageBus.h"
#include "app/registry/Singleton.h"
#include "config/ConfigManager.h"
#include "config/device/TimeManager.h"
#include "config/flags/EventFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/tables/RewardTables.h"
#include "engine/base/Number.h"
#include "engine/data/Localization.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "social/badges/NotificationsManager.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/navigation/SceneManager.h"
#include "ui/songs/legacy/SongListViewFillter.h"

namespace player {

using config::ConfigManager;

// ---- levels

void Describe(EnumBuilder<RewardLevelState>& e) {
    using enum RewardLevelState;
    e.Values<Lock, Unlock, Claimed>();
}

// A claimed level is looked up first, so it stays Claimed whatever the player's level is.
RewardLevelState PlayerDataService::GetStateLevelReward(int level) {
    if (std::ranges::count(GetPlayerData()->level_reward_claimed, level)) return RewardLevelState::Claimed;
    return GetPlayerData()->Level() >= level ? RewardLevelState::Unlock : RewardLevelState::Lock;
}

// Pays without asking for the state, so the caller has to make sure through GetStateLevelReward
// that the level is Unlock.
void PlayerDataService::AddLevelRewardForUser(const config::ConfigLevelRewardModel& reward) {
    AddRuby(reward.diamond);
    AddCoin(reward.coin);
    if (reward.song > 0) {
        // Own comes before the message, so that listeners find the song among the owned ones.
        Own(ToText(reward.song), GlobalService::Instance()->GetCurrentTime());
        app::MessageBus::Announce({app::MessageBusType::OnBuySong});
    }
    GetPlayerData()->ClaimedLevelReward(reward.level);
    Save();
}

// ---- each day

namespace {

// Compares local calendar dates, not spans of 24 hours: a reward opened at 23:50 no longer counts
// as today's at 0:10.
bool WasOpenedToday(const DailyRewardNormalUserClaimed& reward) {
    return DateTime::FromTicks(reward.timeOpen).Date() == GlobalService::Instance()->GetTimeLocal().Date();
}

}  // namespace

// Creates the record when it is first asked for, so callers may dereference the result without a
// check.
const Shared<DailyRewardNormalUserClaimed>& PlayerDataService::GetUserDailyReward() {
    auto& reward = GetPlayerData()->dailyRewardNormal;
    if (!reward) reward = MakeShared<DailyRewardNormalUserClaimed>();
    return reward;
}

bool PlayerDataService::CanShowDailyRewardNormalPopUp() {
    Init();
    if (isNewUser) return false;
    const auto& reward = *GetUserDailyReward();
    // A timeOpen of 0 or less means that no reward was opened yet. Once loop is set, after the
    // last day, the popup is no longer offered.
    return !reward.loop && (reward.timeOpen <= 0 || !WasOpenedToday(reward));
}

// Makes the reward claimable again once the date has changed. On the day of the claim it does
// nothing, so it may be called at any time, and it creates no record where there is none.
void PlayerDataService::ResetDailyRewardState() {
    const auto& reward = GetPlayerData()->dailyRewardNormal;
    if (reward && !WasOpenedToday(*reward)) GetPlayerData()->ActiveReward(false);
}

// Pays the reward of the given day once: the claimed flag turns a second call away until
// ResetDailyRewardState has run on a later date. A day without an entry in the table changes
// nothing.
void PlayerDataService::UpdateDayClaimDailyReward(int day) {
    constexpr int LastDay = 28;
    // A copy, because the record is replaced at the end and its loop flag has to be carried over.
    const auto before = *GetUserDailyReward();
    const auto config = ConfigManager::Instance();
    const auto reward = config->config_daily_reward ? config->config_daily_reward->GetDailyRewardWithDay(day) : nullptr;
    if (before.claimed || !reward) return;

    // Only the first kind with an amount is paid, in the order coins, rubies, continue item, song.
    if (reward->coin > 0) {
        AddCoin(reward->coin);
    } else if (reward->diamond > 0) {
        AddRuby(reward->diamond);
    } else if (reward->continue_item > 0) {
        if (!config->configsFrb->isContinueByContinueItem)
            AddCoin(config->configsFrb->coinRewardWhenOffContinueItemInDailyBonus);
    } else if (reward->song > 0) {
        GiveDailySong();
    }
    // Day 27 is stored as 27, day 28 as 0 with loop set. Once set, loop stays on through later
    // claims.
    GetPlayerData()->SetDailyRewardNormal(MakeShared<DailyRewardNormalUserClaimed>(
        DailyRewardNormalUserClaimed{.timeOpen = GlobalService::Instance()->GetTimeLocal().Ticks(),
                                     .currentClaimed = day < LastDay ? day : 0,
                                     .claimed = true,
                                     .loop = before.loop || day >= LastDay}));
    Save();
    social::NotificationsManager::Instance()->CheckNotifi(social::NotificationType::G2_dailyReward);
}

// Picks at random among the daily songs that the player does not own yet. If he has them all,
// nothing is given, but the day still counts as claimed.
void PlayerDataService::GiveDailySong() {
    const auto& catalogue = ConfigManager::Instance()->configSongData();
    auto songs = catalogue ? catalogue->GetAllSongDailyReward() : SongList();
    std::erase_if(songs, [this](const Song& song) { return IsSongPurchased(song); });
    if (songs.empty()) return;
    const Song song = Random::Pick(songs);
    Own(song->IdToString(), DateTime::Now());
    app::MessageBus::Announce({app::MessageBusType::OnBuySong});
    // The button with the "no" text is the one that plays the song. Its handler keeps its own
    // pointer to the song, as the popup is answered after this method has returned.
    navigation::SceneManager::Instance()->OpenPopup(
        navigation::Scenes::MessageBoxPopupNew,
        navigation::MessageBoxDataModel{.title = Localization::Get("547"),
                                        .message = song->songName + "\n " + song->singerName,
                                        .messageYes = Localization::Get("549"),
                                        .messageNo = Localization::Get("31"),
                                        .yesLeaves = true,
                                        .OnNoButtonClicked = {this, [this, song] { PlaySong(song); }}});
}

// Writes a fresh record in which only the day is set, so the opening time, the claim and the loop
// flag of the old one are dropped.
void PlayerDataService::GMClaimReward(int day) {
    GetPlayerData()->SetDailyRewardNormal(
        MakeShared<DailyRewardNormalUserClaimed>(DailyRewardNormalUserClaimed{.currentClaimed = day}));
    ForceSave(true);
}

// The song must not be null. It is handed to GlobalService before the change of scene begins.
void PlayerDataService::PlaySong(const Song& song) {
    GlobalService::Instance()->SetSongToPlay(song, song->ActionPhase, GAME_PLAY_MODE::NORMAL, "");
    GlobalService::Instance()->isInChartList = songcards::SongListViewFillter::ShowsChart();
    navigation::SceneManager::Instance()->SetSmoothChangeToMainGame();
}

// ---- double experience for a video

void PlayerDataService::UpdateStateDailyRewardAds(bool isActive) {
    // An existing record is changed in place, so it has to be marked with NeedSave by hand.
    // realActive is left alone here and follows only in UpdateRealRewardAdsWhenPlaySong.
    if (const auto& reward = GetDailyRewardAdsData()) {
        reward->timeCache = DateTime::Now().Ticks();
        reward->isActive = isActive;
        GetPlayerData()->NeedSave();
    } else {
        GetPlayerData()->SetDailyRewardAds(MakeShared<DailyRewardWithAds>(DailyRewardWithAds{.isActive = isActive}));
    }
    Save();
}

void PlayerDataService::UpdateRealRewardAdsWhenPlaySong() {
    const auto& reward = GetDailyRewardAdsData();
    if (!reward) return;
    const auto& offer = ConfigManager::Instance()->configsFrb->DailyAdOfferReward;
    const double minutes = (DateTime::Now() - DateTime::FromTicks(reward->timeCache)).TotalMinutes();
    // The third value of the offer is the limit in minutes. The reward also ends if the list is
    // too short to have one, or if the clock was set back and the time that has passed is
    // negative.
    if (minutes < 0 || offer.size() < 3 || minutes > offer[2]) reward->isActive = false;
    // The answer is stored here, so IsActveDailyRewardWithAdsForDoubleExp does not change when the
    // time runs out before the next call.
    reward->realActive = reward->isActive;
}

bool PlayerDataService::IsActveDailyRewardWithAdsForDoubleExp() {
    return GetDailyRewardAdsData() && GetDailyRewardAdsData()->realActive;
}

// ---- several songs for a video

Span PlayerDataService::TimeSpanWaitClaimSongPackReward() {
    return DateTime::Now() - DateTime::FromTicks(GetPlayerData()->lastTimeClaimSongPackReward);
}

bool PlayerDataService::CanOfferSongPackReward() {
    // The first pack is offered whatever the configuration says. Later ones need dailyOfferSong
    // and a full day of waiting; a negative wait, after the clock was set back, does not hold them
    // up.
    if (GetPlayerData()->numDayClaimSongPackReward == 0) return true;
    const auto waited = TimeSpanWaitClaimSongPackReward();
    return app::Singleton::FeatureConfig()->SongPackReward.Config().dailyOfferSong &&
           (waited.Day() >= 1 || waited < Span());
}

int PlayerDataService::GetAmountSongPackReward() {
    const auto amounts = app::Singleton::FeatureConfig()->SongPackReward.Config().amountSongsOffer;
    // The amounts are used in turn: with 2 and 5 the first pack has two songs, the second five and
    // the third two again. The empty list is answered before the remainder, which would otherwise
    // divide by zero.
    return amounts.empty() ? 0 : amounts[std::size_t(GetPlayerData()->numDayClaimSongPackReward) % amounts.size()];
}

// Keeps the offer until isGenNew asks for another, so that the songs shown are those which
// OnClaimSongPackReward unlocks. An empty offer is built again at each call.
const PlayerDataService::SongList& PlayerDataService::GetListSongPackReward(bool isGenNew) {
    if (!listSongPackReward.empty() && !isGenNew) return listSongPackReward;
    listSongPackReward.clear();
    songNameUnlockTracking = songIdUnlockTracking = "";
    numSongClaimedReward = GetAmountSongPackReward();
    numDayUnlockSongPackageReward = GetPlayerData()->numDayClaimSongPackReward + 1;

    const auto& catalogue = ConfigManager::Instance()->configSongData();
    std::set<std::string> offered;
    for (const auto& song : catalogue ? catalogue->GetAllSong() : SongList()) {
        if (std::ssize(listSongPackReward) >= numSongClaimedReward) break;
        // Only songs at levelUnlock -1 that have no record in the profile and can be unlocked with
        // a video come into the offer.
        if (song->levelUnlock != -1 || GetSongData(song) || !song->UnlockWithVideo()) continue;
        if (GlobalService::Instance()->IsSongOfTheDay(song->lykID, song->id)) continue;
        // Rows that share one GetCorrectSongId are offered once.
        if (!offered.insert(song->GetCorrectSongId()).second) continue;
        const auto comma = listSongPackReward.empty() ? "" : ", ";
        songNameUnlockTracking += comma + song->songName;
        songIdUnlockTracking += comma + song->IdToString();
        // The offer holds clones, because the next line changes levelUnlock and the catalogue's
        // own row must keep its value.
        listSongPackReward.push_back(song->Clone());
        listSongPackReward.back()->levelUnlock = -6;
    }
    return listSongPackReward;
}

// Unlocks what GetListSongPackReward has put together last, so that has to be called before. The
// list is not emptied by the claim.
void PlayerDataService::OnClaimSongPackReward() {
    for (const auto& song : listSongPackReward) GetPlayerData()->SetUnlockMethod(song, UNLOCK_METHOD::REWARD_AD, "");
    // The catalogue may have had fewer fitting songs than were asked for, so the real number
    // replaces the wanted one.
    numSongClaimedReward = static_cast<int>(listSongPackReward.size());
    GetPlayerData()->ClaimSongPackToday();
    ForceSave(true);
    app::MessageBus::Announce({app::MessageBusType::OnBuySong});
}

// The number is taken when the offer is built, so after the claim it still names the pack just
// claimed. The value is worked out here only if no offer was built before.
std::string PlayerDataService::NumSongUnlockTracking() {
    if (numDayUnlockSongPackageReward == 0)
        numDayUnlockSongPackageReward = GetPlayerData()->numDayClaimSongPackReward + 1;
    return Format("song_package_{0}", numDayUnlockSongPackageReward);
}

// ---- the song of the day

PlayerDataService::Song PlayerDataService::GetTodaySOTD() {
    const auto first = GetPlayerData()->FirstDateSOTD();
    const auto& catalogue = ConfigManager::Instance()->configSongData();
    if (!first || !catalogue) return nullptr;
    // The key is the number of days since the first date, so the first date itself has key 0.
    const auto* entry =
        GetPlayerData()->sotdList.Find((config::TimeManager::Instance()->GameTime().Date() - *first).Day());
    if (!entry) return nullptr;
    // An entry is an id, then perhaps a bar and a content id. Without a bar find gives npos, which
    // min brings down to the length, so the whole entry is the id. The same limit in the second
    // substr keeps its start within the text: "4|" gives id 4 and an empty content id.
    const auto bar = std::min(entry->find('|'), entry->size());
    // A first part that is no number becomes 0, which leaves the content id to find the song.
    return catalogue->GetSongDataItemById(ParseInt(entry->substr(0, bar)).value_or(0),
                                          entry->substr(std::min(bar + 1, entry->size())));
}

}  // namespace player
