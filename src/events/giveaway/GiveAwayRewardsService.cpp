/*
 * Decides before the result screen whether the player is offered a song or theme, and carries out
 * the answer. Song starts are counted in the profile; when enough have come together, the progress
 * step builds a model, opens the popup and holds the result back until the answer. Accepting
 * starts a run with the reward, declining lets the result go on. The offered song or theme is kept
 * in the service between building the model and the answer.
 */
#include "events/giveaway/GiveAwayRewardsService.h"

#include "analytics/AnalyticsHelper.h"
#include "analytics/MyFireBaseAnalytic.h"
#include "app/MessageBus.h"
#include "app/registry/Singleton.h"
#include "assets/pictures/ResourcesManager.h"
#include "config/ConfigManager.h"
#include "config/device/TimeHelper.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/RemoteConfigManager.h"
#include "engine/data/Localization.h"
#include "engine/task/Wait.h"
#include "engine/ui/Image.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"
#include "songs/unlock/SongUtilities.h"
#include "themes/ThemeShop.h"
#include "themes/shop/ThemeShopItem.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/songs/SongCardUGUI.h"

namespace events {

using analytics::AnalyticsHelper;

namespace {

player::PlayerDataModel& Profile() { return *player::PlayerDataService::Instance()->GetPlayerData(); }

// The counts of the profile. They go to the disk with the run's result, or with the answer to an offer.
player::GiveAwayRewardsData& ChangeCounts() {
    Profile().NeedSave();
    return Profile().GiveAwayRewardsData;
}

std::vector<SongRow> SongCandidates() {
    // Locked songs first, then those of other countries that are still locked. NextCandidate's
    // index counts through this joined list.
    auto rows = LockedSongs();
    for (const auto& row : config::ConfigManager::Instance()->listSongsofOtherCountry)
        if (row && !songcards::SongCardUGUI::CheckSongUnlock(row)) rows.push_back(row);
    return rows;
}

std::vector<std::string> ThemeCandidates() {
    // A copy, so that removing the unlocked themes leaves the shop's own list as it is.
    auto ids = *themes::ThemeShop::themesToUnlock;
    std::erase_if(ids, themes::ThemeShop::IsThemeUnlocked);
    return ids;
}

size_t NextCandidate(int player::GiveAwayRewardsData::* last, size_t count) {
    // Without change the first candidate is offered again until it is unlocked, and no index is
    // stored.
    if (!GiveAwayRewardsService::GetConfig().RewardChangeOnDecline) return 0;
    int& index = ChangeCounts().*last;
    // Moves on when an offer is made, whatever the answer, and wraps around: with 3 candidates, 2
    // becomes 0. An index left from a longer list is brought into range too, 5 becoming 0. The
    // count must not be zero, so both callers check for an empty list first.
    index = static_cast<int>((static_cast<size_t>(index) + 1) % count);
    return static_cast<size_t>(index);
}

// One more video would win a song on this result, which the offer would take the player away from.
bool IsRewardSongNear() {
    constexpr int songsADay = 7, videosASong = 3;
    const auto& progress = Profile().SyncLocalData()->GetRewardSongData();
    // True with 2 of 3 videos watched, unless all 7 songs of the day have been claimed.
    return progress && progress->CurrentDailyClaim < songsADay && progress->CurrentWatched + 1 == videosASong;
}

void ShowThemeIcon(const std::string& theme, const Ref<Image>& image) {
    const auto show = [image](const Asset<Sprite>& icon) { image->sprite = icon; };
    themes::ThemeItemHelper::LoadCoverManual(theme, {image, show});
}

AnalyticsHelper::Parameters ParametersOf(const GiveAwayRewardsAnalytic::Data& data) {
    // Opening and click share these fields. Those that don't apply are sent empty, such as the
    // song's for a theme.
    return {{"reward", data.Reward},
            {"reward_type", data.RewardType},
            {"song_id", data.SongID},
            {"song_name", data.SongName},
            {"theme_id", data.ThemeID}};
}

}  // namespace

// ---- the start

REGISTER_TYPE(GiveAwayRewardServiceSO);

void GiveAwayRewardServiceSO::Initialize() {
    _serviceLogic = MakeShared<GiveAwayRewardsService>();
    _serviceLogic->Initialize();
}

Routine GiveAwayRewardsService::InitializeAsync() {
    // The feature's switch is read only after the remote config is there. If it is off then,
    // neither the step nor the counting is set up.
    co_await Until([] { return HasGameLoaded() && config::RemoteConfigManager::Instance()->HasCached(); });
    if (!app::Singleton::FeatureConfig()->GiveAwayRewards.IsEnabled()) co_return;
    navigation::RuntimeData::Instance()->OpenResultScreenProgress.AddUIProgress(Ref<navigation::IUIProgress>(&step));
    app::MessageBus::Subscribe(app::MessageBusType::SongStartUpdated, {this, [this](const app::Message&) {
                                                                           // The subscription is made before the start has
                                                                           // finished, and IsEnable keeps starts from being
                                                                           // counted until then.
                                                                           if (IsEnable())
                                                                               ++ChangeCounts().CountSongStart;
                                                                       }});
    co_await GiveAwayRewardsAnalytic::InitAnalytic();
    // Set last, so no offer is made before its events are on the whitelist.
    isInitialized = true;
}

void GiveAwayRewardsService::Dispose() {
    // Stopped first, as a start that is still waiting could otherwise set isInitialized again.
    runner.StopRoutines();
    isInitialized = false;
}

bool GiveAwayRewardsService::IsEnable() const {
    return isInitialized && app::Singleton::FeatureConfig()->GiveAwayRewards.IsEnabled();
}

config::GiveAwayRewardsConfig GiveAwayRewardsService::GetConfig() {
    return app::Singleton::FeatureConfig()->GiveAwayRewards.Config();
}

// ---- the offer

bool GiveAwayRewardsService::CanShowGiveAwayPopup() const {
    // IsEnable comes first, so the profile is not read before the start has finished.
    if (!IsEnable() || isStopped || IsRewardSongNear()) return false;
    const auto rules = GetConfig();
    const auto& counts = Profile().GiveAwayRewardsData;
    // With a TriggerPoint of 5 and a Repeat of 3, the first offer needs 5 starts. Accepting sets
    // the starts to zero and raises ShowedCount, so the next needs 3. A decline changes neither,
    // and the offer may return on the next result.
    if (counts.CountSongStart < (counts.ShowedCount == 0 ? rules.TriggerPoint : rules.Repeat)) return false;
    if (counts.CooldownDate && config::TimeHelper::IsToday(*counts.CooldownDate)) return false;
    if (counts.DeclineDayCount >= rules.MaxDeclineDays) return false;
    if (rules.RewardType == GiveAwayRewardsType::Song) return !SongCandidates().empty();
    return rules.RewardType != GiveAwayRewardsType::Theme || !ThemeCandidates().empty();
}

void GiveAwayRewardsService::TakeBackStart() {
    // The check keeps the count from falling below zero.
    if (IsEnable() && Profile().GiveAwayRewardsData.CountSongStart > 0) --ChangeCounts().CountSongStart;
}

SongRow GiveAwayRewardsService::NextSongWillUnlock() {
    const auto rows = SongCandidates();
    return rows.empty() ? nullptr : rows[NextCandidate(&player::GiveAwayRewardsData::LastSongIndex, rows.size())];
}

std::optional<std::string> GiveAwayRewardsService::NextThemeWillUnlock() {
    const auto ids = ThemeCandidates();
    if (ids.empty()) return std::nullopt;
    return ids[NextCandidate(&player::GiveAwayRewardsData::LastThemeIndex, ids.size())];
}

Shared<GiveAwayRewardsPopupModel> GiveAwayRewardsService::GetGiveAwayRewardsPopupModel() {
    const auto rules = GetConfig();
    // Both are set anew for each offer, so that nothing is left of the one before; GiveAwayRewards
    // tells song from theme by which of them is filled.
    offeredSong = rules.RewardType == GiveAwayRewardsType::Song ? NextSongWillUnlock() : nullptr;
    offeredTheme = rules.RewardType == GiveAwayRewardsType::Theme ? NextThemeWillUnlock() : std::nullopt;

    const auto model = MakeShared<GiveAwayRewardsPopupModel>();
    model->SubText = Localization::Get(rules.IsFree ? "giveaway.thanks" : "giveaway.trial");
    model->Analytic = {.Reward = rules.RewardType, .RewardType = rules.IsFree ? "free" : "trial"};
    model->ResultAction.Add(this, &GiveAwayRewardsService::OnResult);
    if (offeredSong) {
        model->Title = model->Analytic.SongName = offeredSong->songName;
        model->Analytic.SongID = std::to_string(offeredSong->id);
        model->GetCoverImageAction = {this, [url = offeredSong->squareCover](const Ref<Image>& image) {
                                          const auto show = [image](const Asset<Sprite>& cover) {
                                              image->sprite = cover;
                                          };
                                          assets::SongDataUtilities::LoadCoverImage(url, {image, show});
                                      }};
    } else if (offeredTheme) {
        model->Title = Localization::Get("giveaway.theme");
        model->Analytic.ThemeID = *offeredTheme;
        model->GetCoverImageAction = {this,
                                      [id = *offeredTheme](const Ref<Image>& image) { ShowThemeIcon(id, image); }};
    }
    return model;
}

void ShowGiveAwayPopupUIProgress::OnProgress(Callback<bool> continueCallback) {
    const auto service = app::KeshGDKServiceLoader::GetService<GiveAwayRewardsService>();
    // Nothing to offer, so the result goes on at once.
    if (!service || !service->CanShowGiveAwayPopup()) return continueCallback(true);
    const auto model = service->GetGiveAwayRewardsPopupModel();
    // The result waits for this call. It is turned round because a player who wants to play leaves
    // for the game, and the result must not go on.
    model->ResultAction.Add(this, [continueCallback](bool wantsToPlay) { continueCallback(!wantsToPlay); });
    navigation::SV_Root::Instance()->LoadPopup(navigation::PopupID::GiveAwayRewardsPopup, model);
}

// ---- the answer

void GiveAwayRewardsService::OnResult(bool wantsToPlay) {
    if (wantsToPlay) {
        OnGiveAwayRewardsPopupHide();  // first, so that a gift and its count are saved together
        GiveAwayRewards();
    } else if (++declines >= GetConfig().MaxDeclinesPerday) {
        // With MaxDeclinesPerday at 2, the second decline gets here. isStopped ends the offers at
        // once; the date in the profile does so for the rest of the day, even after a restart. The
        // day also counts towards MaxDeclineDays.
        isStopped = true;
        ChangeCounts().CooldownDate = DateTime::Now();
        ++ChangeCounts().DeclineDayCount;
    }
    player::PlayerDataService::Instance()->ForceSave(false);
}

void GiveAwayRewardsService::OnGiveAwayRewardsPopupHide() {
    ChangeCounts().CountSongStart = 0;
    ++ChangeCounts().ShowedCount;
}

void GiveAwayRewardsService::GiveAwayRewards() {
    const auto session = player::GlobalService::Instance();
    // A theme is played with the song of the current session, an offered song is itself the one to
    // play. Without a song neither gift nor run follows.
    const auto song = offeredTheme ? session->CurrentSongPlay() : offeredSong;
    if (!song) return;
    const bool isFree = GetConfig().IsFree;
    // Only a free reward is kept. A trial skips both unlocks and just starts the run.
    if (isFree && offeredTheme) themes::ThemeShop::SaveThemeLocally(*offeredTheme);
    // Also one that has been tried before, and so has a record already.
    if (isFree && offeredSong) songs::SongUtilities::UnlockSong(song, player::UNLOCK_METHOD::GIVE_AWAY_REWARD, "");

    using Analytic = GiveAwayRewardsAnalytic;
    // An offered song is played in its own ActionPhase, as there is no theme to replace it. The
    // song must be set before the scene changes.
    session->SetSongToPlay(song, offeredTheme.value_or(song->ActionPhase), player::GAME_PLAY_MODE::NORMAL,
                           "give_away_reward",
                           isFree ? Analytic::EVENT_SONG_PLAY_FREE : Analytic::EVENT_SONG_PLAY_TRIAL);
    navigation::SceneManager::Instance()->SetSmoothChangeToMainGame();
}

// ---- analytics

Routine GiveAwayRewardsAnalytic::InitAnalytic() {
    using analytics::MyFireBaseAnalytic;
    if (!MyFireBaseAnalytic::IsInit()) co_await Until(MyFireBaseAnalytic::IsInit);
    // InitializeAsync waits for this, so both names are in before the first offer can log them.
    MyFireBaseAnalytic::Whitelist->insert({EVENT_REWARD_POPUP, EVENT_REWARD_CLICK});
}

void GiveAwayRewardsAnalytic::LogEventPopupOpen(const Data& data) {
    AnalyticsHelper::LogEventWithAccummulatedUpdate(EVENT_REWARD_POPUP, ParametersOf(data));
}

void GiveAwayRewardsAnalytic::LogEventPopupClick(const std::string& action, const Data& data) {
    auto parameters = ParametersOf(data);
    parameters.Set("action", action);
    AnalyticsHelper::LogEventWithAccummulatedUpdate(EVENT_REWARD_CLICK, std::move(parameters));
}

}  // namespace events
