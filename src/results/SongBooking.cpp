#include "results/SongBooking.h"

#include "analytics/AnalyticsHelper.h"
#include "app/KeshGDKServiceLoader.h"
#include "app/MessageBus.h"
#include "app/registry/Singleton.h"
#include "app/signals/ProjectSignals.h"
#include "config/GameConst.h"
#include "config/flags/FeatureConfig.h"
#include "engine/base/Guard.h"
#include "engine/data/Settings.h"
#include "events/challenge/SongChallengeResult.h"
#include "events/giveaway/GiveAwayRewardsService.h"
#include "events/weekly/WeeklyChallengeController.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/FinishedPass.h"
#include "player/session/GlobalService.h"
#include "player/wallet/SongResultCoinReward.h"
#include "rankings/songs/SongRankingReport.h"
#include "results/DailyQuestReport.h"
#include "results/SongResultProcessor.h"
#include "start/roots/RootScopes.h"

namespace results {

using player::GlobalService;
using player::PlayerDataService;

using gameplay::Counter;

namespace {

// As the scope of the result scene chooses it; there the screen also hears of the challenge's stars.
app::SongResultProcessedData ProcessByMode(const app::SongResultContext& run) {
    if (GlobalService::Instance()->playmode != player::GAME_PLAY_MODE::SONG_CHALLENGE)
        return SongResultProcessor().Process(run);
    const auto services = app::GameRootLifetimeScope::Services();
    const auto challenge = events::SongChallengeController::Of(services);
    if (!challenge) return {.FinalScore = run.Score};  // it has been switched off since
    const auto model = services->Resolve<events::SongChallengeModel>();
    return events::SongChallengeSongResultProcessor(challenge, model, nullptr).Process(run);
}

}  // namespace

SongBooking SongBooking::Run(const Ref<ISongResultProcessor>& processor, const Ref<app::SignalBus>& signalBus,
                             float accuracy) {
    SongBooking booking;
    booking.run.Accuracy = accuracy;
    booking.song = GlobalService::Instance()->CurrentSongPlay();
    const auto gifts = app::KeshGDKServiceLoader::GetService<events::GiveAwayRewardsService>();
    if (gifts && Counter::tile_hit == 0) gifts->TakeBackStart();
    Guarded([&] { booking.Book(processor, signalBus); });
    EndSession();
    return booking;
}

void SongBooking::Book(const Ref<ISongResultProcessor>& processor, const Ref<app::SignalBus>& signalBus) {
    run = {.SongId = song ? song->GetCorrectSongId() : "",
           .Score = Counter::score,
           .Star = std::min<int>(Counter::star, 3),
           .Crown = std::max(Counter::star - 3, 0),
           .NoteTappedCount = Counter::tile_hit,
           .Accuracy = run.Accuracy};
    // Before the record, whose save takes them along.
    if (const int diamonds = std::exchange(*Counter::diamond_collected, 0); diamonds > 0)
        PlayerDataService::Instance()->AddRuby(diamonds);
    booked = processor ? processor->Process(run) : ProcessByMode(run);
    booked.Accuracy = run.Accuracy;
    player::FinishedPass::Forget();
    if (song && GlobalService::Instance()->playmode == player::GAME_PLAY_MODE::WEEKLY_CHALLENGE) BookWeekly();
    const bool isTutorial = !PlayerDataService::Instance()->isTutorialDone();
    if (!isTutorial) {
        GlobalService::Instance()->cacheIsTutorialDone = true;  // also when it was skipped in this run
    } else if (run.NoteTappedCount > 0) {                       // else the first song is still to come
        PlayerDataService::Instance()->SetTutorialDone(true);
        Settings::Flush();
    }
    // With a wallet, that pays for the board when it hears of the result.
    if (!app::Singleton::FeatureConfig()->CurrencyConfig.IsEnabled())
        PlayerDataService::Instance()->AddCoin(player::SongResultCoinReward::TakeBoardCoins());
    if (signalBus) signalBus->Fire(app::SongResultProcessedSignal{run, booked});
    if (!isTutorial) ReportRunToDailyQuests();
    rankings::ReportSongResult(song);
    if (!booked.IsNewHigh) return;
    app::MessageBus::Announce({app::MessageBusType::UserDataChanged});
    GlobalService::Instance()->SyncLocalData();
}

// Beside the profile's record; the best to beat is that of the week.
void SongBooking::BookWeekly() {
    const auto weekly = events::WeeklyChallengeController::Instance();
    GlobalService::Instance()->lastHighscore = weekly->GetSongScore(song->id).second;
    booked.IsNewHigh |= weekly->UpdateSongDataScore(song->id, run.Crown, run.Star, run.Score, false, song->lykID);
}

// What belonged to this run must not reach the next one.
void SongBooking::EndSession() {
    const auto session = GlobalService::Instance();
    session->SetCurrentSessionSongPlay(nullptr);
    session->onBoardingStep = false;
    session->CurrentBGMContentId.clear();
    session->CurrentLevelDataContentId.clear();
    config::GameConst::isPlayAuto = false;
    constexpr auto playTime = config::GameConst::INCREMENTAL_TIME_IN_GAMEPLAY;
    Settings::SetFloat(playTime, Settings::GetFloat(playTime) + Counter::time_played);
    Settings::Delete(config::GameConst::CACHE_DOUBLE_EXP_MAR1);
}

void SongBooking::LogReplay(const Shared<songs::ConfigSongDataItem>& song) {
    using analytics::AnalyticsHelper;
    const bool isNormal = song->levelUnlock != -1;  // else it is a special one, for a video
    AnalyticsHelper::LogSongClick(song, "normal");
    AnalyticsHelper::LogSongReplayResult(isNormal, song->indexSong, song);
    if (isNormal) AnalyticsHelper::LogSongReplay3StarsResult(song);
}

}  // namespace results
