/*
 * Carries the result panel from the end of the own run to the booked duel. Setup fills it,
 * RefreshUI redraws the rows while others play, and OnFinish shows the final order, books the
 * outcome and hands in the season's points. Rows and booking read the standings through Players,
 * which prefers the kept finalRoom to the live room. The flags isSetup, isFinishRoom, recorded and
 * rankPointSubmitted keep a repeated call from doing its work twice. OnFinish depends on its
 * order: ShowFinalRows finds the own position and score, which AddRankPoint reads.
 */
#include "battle/results/ResultOnlineControllerSyncOp3.h"

#include "ads/AdHelper.h"
#include "analytics/MyFireBaseAnalytic.h"
#include "battle/client/OnlineAnalyticHelper.h"
#include "battle/match/OnlineHandleManager.h"
#include "battle/results/ResultOnlineItemView.h"
#include "battle/seasons/SeasonSettings.h"
#include "config/ABTestManager.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/GameConfigModel.h"
#include "engine/base/Time.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "engine/motion/After.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/GamePlayCore.h"
#include "notemode/CantivoGameplayData.h"
#include "player/profile/PlayerDataService.h"
#include "player/quests/QuestManager.h"
#include "rankings/seasons/APIRankingController.h"
#include "rankings/seasons/SeasonHistory.h"
#include "songs/ConfigSongDataItem.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/widgets/pictures/ImageFactory.h"
#include "ui/navigation/widgets/texts/MoveTextBox.h"

namespace battle {

using analytics::AnalyticsHelper;
using app::MessageBus;
using app::MessageBusType;
using config::ConfigManager;
using config::GameConst;
using navigation::PopupID;
using navigation::SV_Root;
using player::PlayerDataService;
using rankings::APIRankingController;

// ---- coming and going; it goes whenever he watches another player

MessageBus::Listeners ResultOnlineControllerSyncOp3::Listeners() {
    using R = ResultOnlineControllerSyncOp3;
    // Built afresh for both Subscribe and Unsubscribe, so it must name the same handlers each
    // time.
    return {{MessageBusType::FinishGetInfoFacebook, {this, &R::OnSignedIn}},
            // The tutorial ends in one of these.
            {MessageBusType::CloseBattleRankingTut, {this, &R::OnCloseBattleRankingTut}},
            {MessageBusType::PlayerDataSyncFinished, {this, &R::OnCloseBattleRankingTut}},
            {MessageBusType::LoginParseFailed, {this, &R::OnCloseBattleRankingTut}},
            {MessageBusType::FacebookLoginFailed, {this, &R::OnCloseBattleRankingTut}}};
}

void ResultOnlineControllerSyncOp3::OnEnable() {
    ClientHandler::OnEnable();
    MessageBus::Subscribe(Listeners());
    // The exchange clears the flag before the call, so hiding and showing the panel again does not
    // add the playing time twice.
    if (std::exchange(firstTimeEnable, false)) OnFirstEnable();
}

void ResultOnlineControllerSyncOp3::OnFirstEnable() {
    // While the tutorial is due the quest hint is held back; OnCloseBattleRankingTut shows it when
    // one of the closing messages comes.
    abtestRankIntro =
        IsRankingTutorialEnabled() && roomType == ROOM_TYPE::RANK && Settings::GetInt(GameConst::PREF_BATTLE_TUT) == 1;
    if (!abtestRankIntro) ShowQuestHint();
    ads::AdHelper::cacheAdsShowForLogOnline = false;

    // Taken and set to 0 in one step, so a later duel does not add this time again. It counts only
    // where there is no GamePlayCore.
    const float onNoteBoard = std::exchange(notemode::CantivoGameplayData::Instance()->timeInGamePlay, 0.0f);
    const float played = gameplay::GamePlayCore::Instance() ? *gameplay::Counter::time_played : onNoteBoard;
    const float seconds = Settings::GetFloat(GameConst::INCREMENTAL_TIME_IN_GAMEPLAY_MP, 1) + played;
    Settings::SetFloat(GameConst::INCREMENTAL_TIME_IN_GAMEPLAY_MP, seconds);
    analytics::MyFireBaseAnalytic::SegmentProperties("TimeMP", ToText(seconds));

    song = PlayedSong();
    cacheFavorite = song && PlayerDataService::Instance()->GetPlayerData()->IsFavorite(song->GetCorrectSongId());
    favoriteObj->SetActive(cacheFavorite);
}

void ResultOnlineControllerSyncOp3::OnDisable() {
    ClientHandler::OnDisable();
    MessageBus::Unsubscribe(Listeners());
    const auto service = PlayerDataService::Instance();
    // cacheFavorite is handed over only now, and Save follows only if SetFavorite returns true.
    if (song && service && service->GetPlayerData()->SetFavorite(song, cacheFavorite, "battle_result")) service->Save();
}

void ResultOnlineControllerSyncOp3::ShowQuestHint() {
    if (player::QuestManager::Instance()->isChanged) SV_Root::Instance()->LoadOverlay(PopupID::QuestNoti);
}

// ---- while the others play

void ResultOnlineControllerSyncOp3::Setup() {
    const auto room = ShownRoom();
    // Without a room isSetup stays false, so a later call can still do the work.
    if (!room) return;
    if (isSetup) return RefreshUI();
    room_id = room->unique_id;
    // Has to be known before SetActive below, since OnFirstEnable reads roomType to decide on the
    // tutorial.
    roomType = room->RoomType();
    if (ownSid.empty()) ownSid = Sid();
    OnlineAnalyticHelper::location = OnlineAnalyticHelper::LOCATION::result;
    if (!IsCustomRoom() && ConfigManager::Instance()->configs->isEnableMakingOnline)
        AnalyticsHelper::LogOnline("MP_quickmatch_end", "");

    Object()->SetActive(true);
    songName->SetText(song ? song->songName : "");
    authorName->SetText(song ? song->singerName : "");
    textReplay->SetActive(IsCustomRoom());
    textRematch->SetActive(!IsCustomRoom());
    finishObj->SetActive(false);
    lbStatusGame->Object()->SetActive(true);
    lbStatusGame->SetText(Localization::Get("191"));
    InitSongInfo();
    ArrangeRows();
    RefreshUI();
    isSetup = true;
    LogSongEnd();
}

void ResultOnlineControllerSyncOp3::LogSongEnd() {
    using gameplay::Counter;
    OnlineAnalyticHelper::LogEventOnlineWithType(OnlineAnalyticHelper::ONLINEMODE_SONGEND, IsCustomRoom());
    if (!song) return;
    AnalyticsHelper::LogSongResult(song, "battle_mode");
    const auto core = gameplay::GamePlayCore::Instance();
    const auto notes = core ? core->noteDatas.size() : notemode::CantivoGameplayData::notesData->size();
    // Short plays are not logged as a result, and the test for 0 notes guards the division below:
    // 80 hits of 200 notes give 40 percent.
    if (Counter::time_played <= 15 || notes == 0) return;
    AnalyticsHelper::Log_Me_Result(song, Counter::score, float(Counter::tile_hit) / float(notes) * 100, 0,
                                   "battle_mode");
}

Standings ResultOnlineControllerSyncOp3::Players() const {
    const auto room = ShownRoom();
    Standings players = room ? room->list_player_view : Standings();
    // Callers index listItem by place, so the list is cut to the number of rows: five players on
    // four rows become four.
    if (players.size() > listItem.size()) players.resize(listItem.size());
    if (!players.empty()) return players;
    // With no list left, the players that the rows last showed take its place, in the order of the
    // rows.
    for (const auto& row : listItem)
        if (row->M_player()) players.push_back(row->M_player());
    return players;
}

void ResultOnlineControllerSyncOp3::ArrangeRows() {
    const auto count = std::ssize(Players());
    // With two players the first two rows show, numbered 1 and 2, and the rest are hidden.
    for (int i = 0; i < std::ssize(listItem); ++i) {
        listItem[i]->Object()->SetActive(i < count);
        listItem[i]->SetIndex(i + 1);
    }
}

void ResultOnlineControllerSyncOp3::RefreshUI() {
    // A late refresh must not draw over the rows that ShowFinalRows has filled.
    if (!ShownRoom() || isFinishRoom) return;
    // From here LeavesOthersBehind measures the ten seconds of silence that it allows.
    lastNews = Time::Real();
    btnClose->SetActive(true);
    const auto players = Players();
    for (std::size_t i = 0; i < players.size(); ++i) listItem[i]->RefreshItem(ownSid, players[i], roomType);
}

// ---- the final result

void ResultOnlineControllerSyncOp3::KeepFinalScores(const RoomServerData& room) {
    finalRoom = MakeShared<RoomServerData>(room);
    // The copied room still shares its player objects, so each is copied too. The list must hold
    // no null, since each entry is dereferenced.
    for (auto& player : finalRoom->list_player_view) player = MakeShared<ServerPlayerView>(*player);
    ownSid = Sid();
}

void ResultOnlineControllerSyncOp3::OnFinish(int meIndex) {
    if (isFinishRoom) return;
    navigation::ImageFactory::FlushMemory();
    Assets::Trim();
    // Must precede isFinishRoom, which would make RefreshUI return at once. It also covers a
    // finish that comes without an earlier Setup.
    Setup();
    isFinishRoom = true;
    btnShare->SetActive(ConfigManager::Instance()->configsFrb->useFacebookLogin());
    Object()->SetActive(true);
    runningScoreObj->SetActive(false);
    finishObj->SetActive(true);

    const auto& bars = resultSongShardComp.sliderSongShards;
    if (roomType == ROOM_TYPE::RANK && config::ABTestManager::Instance()->ABTestNextEvolution().isUsingSongShard) {
        UpdateProgress1st();
    } else if (std::size_t(meIndex) < bars.size()) {
        // A negative meIndex turns into a huge size_t and fails the test above, so no bar is
        // touched.
        bars[meIndex]->Object()->SetActive(false);
    }
    lbStatusGame->SetText(Localization::Get("192"));
    lbStatusGame->Object()->SetActive(false);
    btnClose->SetActive(true);
    if (!ShownRoom()) return;

    ShowFinalRows();
    OnProgressRecordWinLose();
    // Without a linked account the points wait for OnSignedIn.
    if (!PlayerDataService::Instance()->GetPlayerData()->facebook_id.empty()) AddRankPoint();
    if (IsCustomRoom() && IsOwner())
        After(this, ConfigManager::Instance()->configs->throwTimeOnline,
              &ResultOnlineControllerSyncOp3::DisconnectMasterIfThrow);
    const auto record = APIRankingController::Instance()->RankingData();
    rankings::SetPlayed(*record);
    rankings::SetLastTimePlayed(*record);
    if (ConfigManager::Instance()->configsFrb->ShowSongRewardInBattleResult())
        SV_Root::Instance()->LoadPopup(PopupID::RewardSongPopup);

    // The quest and the hint below are for the winner; with the tutorial due, its end brings the
    // hint instead.
    if (meIndex != 0) return;
    if (mode() == MutiplayerMode::QuickMatch)
        player::QuestManager::Instance()->CountQuest(player::QuestType::WinQuickMatch, 1, true);
    if (!abtestRankIntro) ShowQuestHint();
}

void ResultOnlineControllerSyncOp3::ShowFinalRows() {
    ArrangeRows();
    const auto players = Players();
    for (int i = 0; i < std::ssize(players); ++i) {
        const auto& row = listItem[i];
        const bool isMe = players[i]->sid == ownSid;
        row->RefreshItem(ownSid, players[i], roomType);
        row->ShowRubyResult(ShownRoom(), *players[i], isMe);
        if (!isMe) continue;
        position = i + 1;
        score = players[i]->score;
        lbPlace->SetText(row->lbIndex->Text());
        if (abtestRankIntro && !isRankReplayClicked)
            SV_Root::Instance()->LoadPopup(PopupID::BattleRankingTutorial,
                                           std::vector{row->GetComponent<RectTransform>(), replayRect});
    }
}

// ---- booking

void ResultOnlineControllerSyncOp3::OnProgressRecordWinLose(Callback<> then) {
    // Players is read when the callback runs, so an answer given later books the standings of that
    // moment. The callback then runs even where the duel is booked already, since only
    // RecordAndSaveDataOnline looks at recorded.
    const Callback<> record{this, [this, then] {
                                RecordAndSaveDataOnline(Players());
                                then();
                            }};
    // A finished room is booked without a question. Otherwise, unless he confirms that he leaves,
    // neither the booking nor then happens.
    !isFinishRoom&& LeavesOthersBehind(Players()) ? ShowPopUpLeave(record) : record();
}

// Somebody below him still runs, and could pass him. Nobody is waited for whose server has fallen silent.
bool ResultOnlineControllerSyncOp3::LeavesOthersBehind(const Standings& players) const {
    // With 12 seconds since the last RefreshUI nobody is waited for, whatever their status says.
    if (Time::Real() - lastNews > 10) return false;
    const auto own = std::ranges::find(players, ownSid, &ServerPlayerView::sid);
    const auto runs = [](const auto& player) { return player->Status() == PLAYER_VIEW_STATUS::RUNNING; };
    // The search starts after him, since only those below can pass him. The test for end comes
    // first, so own + 1 is not formed for a missing sid.
    return own != players.end() && std::any_of(own + 1, players.end(), runs);
}

void ResultOnlineControllerSyncOp3::ShowPopUpLeave(Callback<> leave) {
    // A quick match is left without a question; RatingPlace then puts him behind those who still
    // run.
    if (!IsCustomRoom()) return leave();
    // It asks whether he stays.
    const navigation::MessageBoxDataModel box{.title = Localization::Get("364"),
                                              .message = Localization::Get("496"),
                                              .messageYes = Localization::Get("265"),
                                              .messageNo = Localization::Get("264"),
                                              .yesLeaves = true,
                                              .OnYesButtonClicked = std::move(leave)};
    navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::MessageBoxPopupNew, box);
}

void ResultOnlineControllerSyncOp3::RecordAndSaveDataOnline(const Standings& players) {
    // The first call counts: once an early exit has booked the duel, a later OnFinish adds
    // nothing.
    if (std::exchange(recorded, true)) return;
    const auto service = PlayerDataService::Instance();
    // The win goes by the list as it stands, and a first place with a score of 0 is a loss.
    const bool isWin = !players.empty() && players.front()->sid == ownSid && players.front()->score > 0;
    AnalyticsHelper::LogNormalAnalyticParamInt(isWin ? "PlayerWin" : "PlayerLose", "Quantity", 1);
    AnalyticsHelper::LogBattleModeFinish(isWin);
    service->AddWinLoseOnlineResult(isWin);
    // Custom rooms leave the rating alone. Elsewhere an early leaver drops: first in the list,
    // with his own run over and two running below, he is rated at place 2.
    if (!IsCustomRoom()) service->AddEloSystem(RatingChange(players, RatingPlace(players, ownSid, isFinishRoom)));
    // Comes last, so that the numbers sent include this duel.
    SendProfile(false);
}

void ResultOnlineControllerSyncOp3::SendProfile(bool all) {
    const auto service = PlayerDataService::Instance();
    UpdateProfile(service->GetEloSystem(), service->GetOnlineWin(), service->GetOnlineLose(), all);
}

void ResultOnlineControllerSyncOp3::OnSignedIn(const app::Message&) {
    SendProfile(true);
    const auto service = PlayerDataService::Instance();
    const auto& profile = *service->GetPlayerData();
    if (const auto& user = service->CurrentBattleUser; user && !profile.facebook_id.empty()) {
        user->user_id = profile.facebook_id;
        user->user_name = profile.facebook_name;
    }
    for (const auto& row : listItem)
        if (row->isMe) row->RefreshAvatar();
    // Makes up for the points that OnFinish held back without an account.
    AddRankPoint();
}

void ResultOnlineControllerSyncOp3::AddRankPoint() {
    // The exchange stands last in the chain, so a sign-in before the finish does not use up the
    // one submission.
    if (!isFinishRoom || roomType != ROOM_TYPE::RANK || score < 1 || std::exchange(rankPointSubmitted, true)) return;
    // position counts from 1 and the posted place from 0, so the first place posts 0. A place
    // without points posts nothing, but its login button goes too.
    if (const auto points = BattlePointsOfPlace(position))
        APIRankingController::Instance()->PostScore(*points, position - 1);
    listItem[position - 1]->ShowLoginButton(false);
}

// ---- shards

void ResultOnlineControllerSyncOp3::Init(int index) {
    ResultSongShardSystem::FillCatalogue();
    // Until this is made shards is null, and the four calls below do nothing.
    shards = MakeShared<ResultSongShardSystem>(resultSongShardComp, this, index);
}

void ResultOnlineControllerSyncOp3::SaveSong() {
    if (shards) shards->SaveSong();
}

void ResultOnlineControllerSyncOp3::UpdateProgress1st() {
    if (shards) shards->UpdateProgress(ProgressPlace::Result);
}

void ResultOnlineControllerSyncOp3::ShowUnlockPopup() {
    if (shards) shards->ShowUnlockPopup();
}

void ResultOnlineControllerSyncOp3::OnCliCkPlaySongShard() {
    if (shards) shards->OnClickPlay();
}

void ResultOnlineControllerSyncOp3::Describe(TypeBuilder<ResultOnlineControllerSyncOp3>& t) {
    using R = ResultOnlineControllerSyncOp3;
    t.Base<ClientHandler>();
    t.Fields<&R::listItem, &R::lbStatusGame, &R::lbPlace, &R::songLable, &R::lbprice, &R::lbTitle, &R::runningScoreObj,
             &R::finishObj, &R::songName, &R::authorName, &R::replayRect, &R::btnClose, &R::btnShare, &R::textReplay,
             &R::textRematch, &R::favoriteObj, &R::songObj, &R::buySongObj, &R::playSongObj, &R::ruby, &R::coin,
             &R::olnController, &R::resultSongShardComp>();
    t.Operations<&R::CloseResult, &R::OnReplay, &R::PlaySongWithNormal, &R::InitSongInfo, &R::BuySong,
                 &R::ToggleFavorite, &R::ShareScreenShot, &R::UpdateProgress1st, &R::ShowUnlockPopup,
                 &R::OnCliCkPlaySongShard, &R::OnClickCloseUnlockShard>();
}
REGISTER_COMPONENT(ResultOnlineControllerSyncOp3);

}  // namespace battle
