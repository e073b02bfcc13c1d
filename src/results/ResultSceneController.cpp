/*
 * Books the finished run as soon as the scene gets its data, then plays the result and leads on to
 * home or to another run. OnSet fills the sheet from the booking and starts Present, which takes
 * stars, counting, earnings, praise and suggestions in turn and hands over to LoadResultPopup for
 * the remaining popups. The flag canLeave ties the show to the buttons: it turns true shortly
 * after the start, the first press that leaves takes it, and it comes back if home does not open.
 */
#include "results/ResultSceneController.h"

#include "ads/AdHelper.h"
#include "analytics/AnalyticsHelper.h"
#include "analytics/IDFAHelper.h"
#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "app/loading/LoadingProcessSequence.h"
#include "app/registry/Singleton.h"
#include "assets/loading/Resources2.h"
#include "battle/menus/ChallengePromotePopup.h"
#include "config/LazyConfigLoader.h"
#include "config/flags/EventFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/base/Time.h"
#include "engine/data/Localization.h"
#include "engine/data/Saves.h"
#include "engine/device/Device.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Image.h"
#include "events/PartyListener.h"
#include "events/notes/NoteCollectionTopUI.h"
#include "events/weekly/WeeklyChallengeController.h"
#include "gameplay/core/Counter.h"
#include "notemode/scenes/NoteModeSong.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "rankings/boards/LeaderboardServices.h"
#include "rankings/songs/SongRankingReport.h"
#include "results/ISongResultProcessor.h"
#include "results/LevelUpVFXPopup.h"
#include "results/ResultEarnings.h"
#include "results/ResultSongContainer.h"
#include "results/SongBooking.h"
#include "social/share/SocialPost.h"
#include "songs/audio/AudioEffectManager.h"
#include "songs/catalogue/FetchSongListOTAProcess.h"
#include "songs/unlock/SongUtilities.h"
#include "ui/navigation/MessageBoxDataModel.h"
#include "ui/navigation/RuntimeData.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/cover/SmoothSwichScene.h"
#include "ui/navigation/tutorials/steps/TutorialStepSystem.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/visualstate/VisualState.h"
#include "ui/songs/StarGroupUI.h"

namespace results {

using gameplay::Counter;
using navigation::RuntimeData;
using navigation::SceneManager;
using navigation::SmoothSwichScene;
using navigation::SV_Root;
using navigation::TypeView;
using player::GlobalService;
using player::PlayerDataService;
using songs::AudioEffectManager;

REGISTER_COMPONENT(ResultSceneController);

void ResultSceneController::Describe(TypeBuilder<ResultSceneController>& t) {
    using R = ResultSceneController;
    t.Base<SSController>();
    t.Fields<&R::sheet, &R::stars, &R::lights, &R::shareButton, &R::rankingButton, &R::rankCard, &R::ways, &R::earnings,
             &R::suggestions, &R::TopContentRoot, &R::SongResultCardContentRoot>();
    t.InjectOptional<&R::_songResultProcessor>();
    t.InjectOptional<&R::_signalBus>();
    t.InjectOptional<&R::_loadingProcessBuilder>();
    t.Operations<&R::OnClickHome, &R::OnClickReplay, &R::OnClickShare, &R::OnClickRanking>();
}

Ref<ResultSceneController> ResultSceneController::Instance() { return Scenes::FindFirst<ResultSceneController>(); }

void ResultSceneController::OnSet(const Value& data) {
    SSController::OnSet(data);
    // Data may be set again on the same scene; only the first time books the run and starts the
    // show.
    if (std::exchange(isBooked, true)) return;
    for (const auto end : {app::MessageBusType::VideoAdsRewarded, app::MessageBusType::RewardClose})
        app::MessageBus::Subscribe(end, {this, &ResultSceneController::OnAdvertEnded});
    const auto session = GlobalService::Instance();
    SceneManager::Instance()->SetSceneLocation(navigation::SceneLocationForAnalytics::result);
    // Subscribed before the booking, since a level that is announced during it would otherwise be
    // missed.
    LevelUpVFXPopup::QueueLevelsFor(this);
    // Read before the booking, so that it tells how the tutorial stood when the run ended,
    // whatever the booking changes.
    const bool isTutorial = !PlayerDataService::Instance()->isTutorialDone();
    const auto booking = SongBooking::Run(_songResultProcessor, _signalBus);
    song = booking.song;
    run = booking.run;
    booked = booking.booked;
    if (isTutorial && app::Singleton::FeatureConfig()->WaitForSongListOTA.IsEnabled())
        BuildAndRunLoadingProcessSequence();

    sheet->Write(song, {.score = booked.FinalScore,
                        .record = session->lastHighscore,
                        .accuracy = booked.Accuracy,
                        .hits = {Counter::perfect, Counter::great, Counter::good, Counter::bad},
                        .hasStar = Counter::star > 0});
    shareButton->SetActive(song && song->Types_S() != songs::SongTypes::AUTO_GENERATED);
    rankingButton->SetActive(rankings::IsRanked(song));
    // The card needs a ranked song, a connection and a finished tutorial. Otherwise its parent is
    // hidden and the reference cleared, because Present calls Show on rankCard near its end.
    if (rankCard && (isTutorial || !Device().IsOnline() || !rankings::IsRanked(song))) {
        rankCard->Parent()->SetActive(false);
        rankCard = nullptr;
    }
    // Starts with no stars and no crowns; PlayAnimation in Present brings in those of the run.
    stars->SetupStarIcons(0, 0);
    // Only a normal run is limited to the way home, and only when its song may not be played
    // again.
    if (song && session->PlayMode() == player::GAME_PLAY_MODE::NORMAL && !songs::SongUtilities::MayBePlayedAgain(song))
        ways->SetState("HomeOnly");
    if (const auto party = events::PartyListener::CurrentResultFeature())
        if (events::PartyListener::IsDataCached(party->backgroundUrl))
            assets::Resources2::Load_WebCache<Texture>(party->backgroundUrl);
    // The run is booked all the same, but no suggestions are filled and Present does not start.
    // Calling Replay directly also passes over the advert check and the replay log of
    // OnClickReplay.
    if (session->isRestartSession) return Replay();  // the cover stays down until the board is there
    SmoothSwichScene::Instance()->Show(false, 0.2f);
    app::MessageBus::Announce({app::MessageBusType::ResultSuggestSongStartInit});
    suggestions->Fill();
    if (session->playmode == player::GAME_PLAY_MODE::WEEKLY_CHALLENGE) InitWeeklyChallengeResult();
    RunRoutine(Present());
}

// The server is asked for the song list only once the tutorial is done, so the start has not. No button waits for it.
void ResultSceneController::BuildAndRunLoadingProcessSequence() {
    // The builder is injected only where the scope has one; without it the list is not fetched
    // here.
    if (!_loadingProcessBuilder) return;
    const auto list = MakeShared<songs::FetchSongListOTAProcess>();
    list->OnFailed.Add(this, [this](const std::string& reason) {
        analytics::AnalyticsHelper::LogLoadingSongResultTimeOut(song, "FetchSongListOTAProcess", reason);
    });
    _loadingProcessBuilder->AddProcess(list).BuildSequence(10)->StartProcess();
}

void ResultSceneController::InitWeeklyChallengeResult() {
    const auto weekly = events::WeeklyChallengeController::Instance();
    // Without an initialized challenge the place for the card stays as it is and no row is made.
    if (!weekly->Initialized) return;
    const auto place = SongResultCardContentRoot->Object();
    place->SetActive(true);
    weekly->ShowOwnRow(Instantiate("events/weekly_result", place)->GetInChildren<rankings::LeaderboardItem>(), false);
}

void ResultSceneController::CheckAndSentEvent(const std::string& id) const {
    // Ids that are not in shownPromotions log nothing, so a success counts only for a promotion
    // that is noted there.
    if (shownPromotions.contains(id))
        analytics::AnalyticsHelper::LogNormalAnalytic("promotion_system_success", "item", id);
}

// Only the first result pays and speaks as the tutorial's.
void ResultSceneController::OnDisable() {
    // Written on leaving and not when booking, so that this result does not change the cached
    // answer while it is on screen. A scene that never got its data leaves it alone, as isBooked
    // is still false.
    if (isBooked && Playing())
        GlobalService::Instance()->cacheIsTutorialDone = PlayerDataService::Instance()->isTutorialDone();
}

// An advert has taken the music away.
void ResultSceneController::OnAdvertEnded(const app::Message&) { AudioEffectManager::Instance()->ResetBGMusic(); }

// The chain belongs to RuntimeData and not to this scene, so steps that LoadResultPopup has
// started must be stopped here.
void ResultSceneController::OnDestroy() { RuntimeData::Instance()->OpenResultScreenProgress.StopAllUIProgress(); }

// ---- the show

namespace {

// Popups of the result come first, and the numbers wait for them.
bool IsSomethingInFront() {
    const auto views = SV_Root::Instance();
    const auto popups = views->Layer(TypeView::POPUP), overlays = views->Layer(TypeView::OVERLAY);
    // A popup that is still queued counts as well as one that is open; otherwise the show could
    // start in the gap before it appears.
    return views->top || views->HaveScreen() || (popups && popups->GetViewQueueCount() > 0) ||
           (overlays && !overlays->svview_stack.empty());
}

Praise PraiseOf(const app::SongResultContext& run) {
    // The counter's verdict goes before the stars: a run with 3 stars and the verdict 10 is
    // praised for its streak, and AllStars is left for the other verdicts.
    switch (Counter::GetTextStateWhenFinishSong()) {
        case 1:
            return Praise::AllPerfect;
        case 10:
            return Praise::UnbrokenStreak;
        default:
            return run.Star >= 3 ? Praise::AllStars : Praise::None;
    }
}

// Else an evening would be celebrated and gone. Told once, until saving works again.
void TellIfNothingIsSaved() {
    static Static<bool> isTold;
    const auto problem = Saves::Problem();
    // The flag takes the present state and gives back the former one. Full, full, none, full
    // therefore tells, stays silent, resets and tells again.
    if (std::exchange(*isTold, problem != FileFailure::None) || problem == FileFailure::None) return;
    navigation::MessageBoxDataModel box;
    box.message = Localization::Get(problem == FileFailure::Full ? "354" : "saves.refused");
    box.messageYes = Localization::Get("answer.ok");
    SceneManager::Instance()->OpenPopup(navigation::Scenes::MessageBoxPopup, box);
}

}  // namespace

Routine ResultSceneController::Present() {
    co_await Seconds(0.4);  // until the sheet hangs still
    // Set before the wait and the counting, so the player can leave without watching the show to
    // its end.
    canLeave = true;
    co_await Until([] { return !IsSomethingInFront(); });
    const auto audio = AudioEffectManager::Instance();
    // Both handlers are added before PlayAnimation, so that the first star already finds its light
    // and sound.
    stars->OnStarAppear.Add(this, &ResultSceneController::OnStarAppear);
    stars->OnCrownAppear.Add(this, &ResultSceneController::OnCrownAppear);
    // PlayAnimation gives its length in seconds, and the stars run beside the counting. If they
    // take 2 seconds and the counting 1.5, the wait for this end further down lasts the remaining
    // 0.5.
    const double end = Time::Game() + stars->PlayAnimation(run.Star, run.Crown);
    if (run.Score > 0) audio->PlayScoreCountSound();
    expUping = true;
    co_await sheet->CountUp();
    expUping = false;
    hasCounted = true;
    // Asked only after the counting, so the seal and its sounds do not give the record away early.
    if (sheet->ShowBest()) {
        audio->PlayNewBestScore();
        audio->PlayNewRecordSound();  // the seal lands
    }
    // The experience shown is the number of notes tapped; the coins were gathered by the earnings
    // themselves.
    earnings->Present(run.NoteTappedCount);

    co_await Until([end] { return Time::Game() >= end; });
    if (const auto praise = PraiseOf(run); praise != Praise::None) {
        sheet->ShowPraise(praise);
        audio->PlayBadgeSound();
    }
    co_await suggestions->PlayAnimation();
    // There may be no such view; then the rank card follows at once.
    const auto notes = TopContentRoot->Object()->GetInChildren<events::NoteCollectionTopUI>();
    while (notes && notes->IsArriving()) co_await NextFrame();
    Show(rankCard, true);
    hasPresented = true;
    co_await LoadResultPopup();
}

// What else the run has brought comes once its numbers have been seen, one thing at a time.
Routine ResultSceneController::LoadResultPopup() {
    // Checked again between the steps, since each of them may open something that has to be closed
    // before the next.
    const auto isCalm = [] { return !IsSomethingInFront() && !navigation::TutorialStepSystem::IsRunning(); };
    co_await analytics::IDFAHelper::C_InitAndWait();
    co_await Seconds(0.5);
    co_await Until(isCalm);
    // Skipped when the player is already leaving. The message then comes back with the next
    // result, as its flag is not touched.
    if (canLeave) TellIfNothingIsSaved();
    // The message box is opened through SceneManager and not through the view layers, so HasPopup
    // is asked as well.
    co_await Until([isCalm] { return isCalm() && !SceneManager::Instance()->HasPopup(); });
    LevelUpVFXPopup::ShowIfQueued();
    co_await Until(isCalm);
    auto& chain = RuntimeData::Instance()->OpenResultScreenProgress;
    chain.ExecuteAllUIProgress();
    // A chain that has ended may leave its last view open, so both conditions must hold in the
    // same frame.
    co_await Until([&chain, isCalm] { return !chain.IsProgressing && isCalm(); });
    co_await Until([] { return !SceneManager::Instance()->HasPopup(); });
    // Who tries a song that was just offered is on his way to it.
    if (!canLeave || GlobalService::Instance()->CurrentSongPlay() != song) co_return;
    // A passed friend ends the sequence: neither the rank-up check nor the challenge's promotion
    // follows on the same result.
    if (rankings::ShowPassedFriend(song)) co_return;
    const auto& boards = app::Singleton::FeatureConfig()->Leaderboard;
    // The rank-up check needs the feature and its own popup switch; it is given the stars that the
    // booking counted as new.
    if (boards.IsEnabled() && boards.Config().EnablePopup)
        rankings::LeaderboardServices::Instance()->CheckForRankUpAfterGame(booked.NewStarCount);
    battle::ChallengePromotePopup::ShowIfDue();
}

void ResultSceneController::OnStarAppear(int star) {
    // The star's number is also its index in lights, so lights needs an entry for each star that
    // can appear.
    FadeTo(lights[star], 1, 0.2f);
    AudioEffectManager::Instance()->PlayStarAndCrowSound(star);
}

void ResultSceneController::OnCrownAppear(int crown) {
    // Crowns go on after the three star sounds 0 to 2, so crown 0 plays sound 3.
    AudioEffectManager::Instance()->PlayStarAndCrowSound(3 + crown);
}

void ResultSceneController::OnClickShare() {
    using social::TYPESCENESHARE;
    const auto post = social::SocialPost::Instance();
    // Sharing leaves canLeave as it is, because the player stays on the result; the network is
    // checked only once the buttons count.
    if (!canLeave || !post->CheckNetwork()) return;
    const auto mode = GlobalService::Instance()->PlayMode();
    const bool isNormal = mode == player::GAME_PLAY_MODE::NORMAL;
    const auto& profile = *PlayerDataService::Instance()->GetPlayerData();
    auto request =
        social::ShareDataRepones::Of(isNormal ? TYPESCENESHARE::normalResultScore : TYPESCENESHARE::challengeResult);
    // Only NORMAL reads the song's name. The other modes share the name of the mode, so song is
    // not touched there.
    request.songName = isNormal ? song->songName : ToText(mode);
    request.rawDataUser = {
        {.fbId = profile.facebook_id, .name = profile.facebook_name, .score = booked.FinalScore, .me = true}};
    post->ShareScreenshot(request);
}

void ResultSceneController::OnClickRanking() {
    if (!canLeave) return;
    analytics::AnalyticsHelper::LogOpenLeaderBoardClick(analytics::EventNames::TARS_EVENT_LOCATION::RESULT);
    SceneManager::Instance()->OpenPopup(navigation::Scenes::LevelRanking, song);
}

// ---- the ways out

void ResultSceneController::OnKeyBack() { OnClickHome(); }

void ResultSceneController::OnClickHome() {
    // Taking the flag makes the first press win: a second one, or a replay pressed while the cover
    // closes, finds it false and does nothing.
    if (std::exchange(canLeave, false)) SmoothSwichScene::Instance()->ShowFunc({this, &ResultSceneController::GoHome});
}

void ResultSceneController::GoHome() {
    // Home is built from the tables, so those that are being renewed come first.
    if (const auto tables = config::LazyConfigLoader::Instance(); tables->IsUsingLazyConfigLoader) {
        // Listening starts before the loader is told to go on, so its signal cannot be missed.
        // GoHome then runs from the top and waits another round if the loader is still in use.
        tables->NextLazyParseConfig.AddOnce(this, &ResultSceneController::GoHome);
        config::LazyConfigLoader::IsStartLazyLoading = true;
        return;
    }
    const SceneManager::Opened opened(this, [this](const Ref<SSController>& home) {
        // No scene means that home could not be opened: the buttons are given back and the cover
        // is lifted, else the player would be stuck behind it.
        if (home) return;
        canLeave = true;
        SmoothSwichScene::Instance()->Show(false, 0.2f);
    });
    const auto mode = GlobalService::Instance()->playmode;
    // Both challenge modes lead back to the battle tab, all others to the home tab.
    const bool isChallenge =
        mode == player::GAME_PLAY_MODE::SONG_CHALLENGE || mode == player::GAME_PLAY_MODE::WEEKLY_CHALLENGE;
    const auto tab = isChallenge ? navigation::MergeSceneType::BATTLE_MODE : navigation::MergeSceneType::HOME;
    SceneManager::Instance()->OpenScene(navigation::Scenes::MergeSceneUI_3, tab, false, false, opened);
}

// A weekly song that needs an advert returns before canLeave is taken, so a player who gives up
// the video can still use the buttons.
void ResultSceneController::OnClickReplay() {
    using Weekly = events::WeeklyChallengeController;
    // The challenge starts the song once the video has been seen.
    if (song && canLeave && GlobalService::Instance()->playmode == player::GAME_PLAY_MODE::WEEKLY_CHALLENGE &&
        Weekly::Instance()->IsSongReplayAds(song->id))
        return ads::AdHelper::WatchRewardAdsToPlayWeeklyChallenge(song->id, Weekly::SOURCE, "");
    // The song is tested first, so a press without one does not use up canLeave and home stays
    // open to the player.
    if (!song || !std::exchange(canLeave, false)) return;
    SongBooking::LogReplay(song);
    SmoothSwichScene::Instance()->ShowFunc({this, &ResultSceneController::Replay});
}

void ResultSceneController::Replay() {
    // The run starts in the callback, so whatever this call shows comes before the song is set and
    // the scene changes.
    analytics::IDFAHelper::CheckAndShowPopupToPlay(
        {this,
         [this] {
             // Raised before either way of starting, so listeners hear of the replay while this
             // scene still stands.
             OnReplayingSong->Raise();
             const auto session = GlobalService::Instance();
             // A run that came from the note scene goes back through PlayNoteSong and returns; the
             // lines below serve the other boards, keeping the song's phase and the play mode.
             if (SceneManager::Instance()->BeforeScene == navigation::Scenes::MainGameSyncOp3)
                 return notemode::PlayNoteSong(song, session->PlayMode());
             session->SetSongToPlay(song, song->ActionPhase, session->PlayMode(), "");
             SceneManager::Instance()->SetSmoothChangeToMainGameRepLay();
         }},
        "replay");
}

}  // namespace results
