/*
 * Leads a game through its states, turns the chart into tiles and keeps score and continues.
 * PrepareNewGame clears everything and fills the board, OnStartGame sets it going, and each frame
 * passes input and movement on to the shared board. A single running number, numTileGenerated,
 * tells which note of which pass comes next. After a pause or a loss, ContinueGame puts the board
 * back and changes the state half a second later.
 */
#include "notemode/board/DarezUzadidedaGamePlaySyncOp3.h"

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "config/ABTestManager.h"
#include "config/GameConst.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/motion/Animator.h"
#include "gameplay/core/Counter.h"
#include "gameplay/effects/hud/SpriteNumberGeneric.h"
#include "notemode/board/CantivoSoundControlSyncOp3.h"
#include "notemode/board/Surroundings.h"
#include "notemode/notes/InfoTile.h"
#include "notemode/notes/NoteBonus.h"
#include "player/profile/PlayerDataService.h"
#include "player/quests/DailyQuestService.h"
#include "player/session/LogActionService.h"
#include "songs/audio/AudioDeviceDetector.h"
#include "songs/audio/AudioEffectManager.h"

namespace notemode {

using analytics::AnalyticsHelper;
using app::LogV2;
using app::MessageBus;
using app::MessageBusType;
using gameplay::Counter;
using GamePlay = DarezUzadidedaGamePlaySyncOp3;

REGISTER_COMPONENT(DarezUzadidedaGamePlaySyncOp3);

void GamePlay::Describe(TypeBuilder<GamePlay>& t) {
    using G = GamePlay;
    t.Base<Component>();
    t.Fields<&G::tilesContainer, &G::uiCamera, &G::endLessIcon, &G::questFinishIcon, &G::starList, &G::crownList,
             &G::scoreDisplay, &G::animScoreDisplay, &G::infoTile, &G::dafaultspawnPos>();
}

void GamePlay::OnStart() { Board().Setup(this); }

void GamePlay::OnFrame() {
    Board().FollowScreen();
    // Input is handled in every state, before the board moves; the board itself moves only during
    // a run.
    Board().OnProcessInputControl();
    if (IsRunning()) Board().ProcessUpdate();
}

// Outside a battle, leaving the app pauses the game, and the call on return finds it paused and
// goes on. In a battle it is only paused here, never resumed.
void GamePlay::OnPauseApp(bool paused) {
    if (IsBattle()) {
        if (paused && gameState != GameState::GameOver) PauseGame();
    } else if (gameState == GameState::Paused) {
        ContinueGame(true);
    } else if (paused && gameState == GameState::Playing) {
        PauseGame();
    }
}

void GamePlay::SetCurrentState(GameState state) {
    gameState = state;
    Show(uiCamera, !IsRunning());
}

// ---- a run

void GamePlay::PrepareNewGame() {
    // The reset must come first, for it sets the running number of the notes back to 0, from which
    // the tiles are then made.
    ResetGame();
    SpawnTiles();
}

int GamePlay::BestScore() {
    const auto record = player::PlayerDataService::Instance()->GetSongData(Session().CurrentSongPlay());
    // A song without a record counts as 0, which also lets AllowsContinue ask for no score there.
    return record ? std::max(record->score, 0) : 0;
}

void GamePlay::ResetGame() {
    for (const auto& marks : {starList, crownList})
        for (const auto& mark : marks) mark->SetActive(false);
    numContinue = 0;
    MessageBus::Announce({MessageBusType::ActionPhaseBG, 0});
    if (infoTile && CantivoGameplayData::IsChallengeMode())
        infoTile->SetScoreInfo();
    else if (infoTile)
        infoTile->SetSongInfo(Song().songName, BestScore());
    numTileGenerated = 0;
    // The reset drops the wish to listen, so it has to be set between the reset and OnStartGame.
    isListenThisSong = false;
    // Cleared before the score is drawn, or the old one would stay on show.
    Counter::Clear();
    ShowScore(true);
    RenderScore();
    Board().ResetForNewGame();
    tilesContainer->SetActive(Session().playmode == player::GAME_PLAY_MODE::NORMAL || Session().IsChallengeMode());
    Assets::Trim();
}

void GamePlay::OnStartGame(bool isOnline) {
    // Listening hides the score and runs as AutoPlay, a state in which AllowsContinue refuses.
    if (isListenThisSong) {
        ShowScore(false);
        SetAutoPlayUI();
    }
    SetCurrentState(isListenThisSong ? GameState::AutoPlay : GameState::Playing);
    tilesContainer->SetActive(false);
    AnalyticsHelper::LogNormalAnalytic(Session().isInTutorialNewUser
                                           ? AnalyticsHelper::EVENT_FUNNEL_12_SONG_START_TUTORIAL
                                           : AnalyticsHelper::EVENT_FUNNEL_14_SONG_START_ALL,
                                       "From", StartOrigin(isOnline));
    AnalyticsHelper::AddFirebaseSegmentTimeStart();
}

const char* GamePlay::StartOrigin(bool isOnline) const {
    if (Session().isInTutorialNewUser) return "Origin";
    return isOnline ? "Online" : Session().isInChartList ? "ChartList" : "Single";
}

void GamePlay::ChangeStatusToGameOver() {
    // Touches are shut off before the holds are let go, and both happen before the state changes.
    Board().canTouch = false;
    Board().LetGoOfHolds();  // nobody will see those fingers lift
    SetCurrentState(GameState::GameOver);
}

void GamePlay::ProcessGameOverEvent() {
    // The listeners are called before this method sets the state.
    OnGameOver.Raise();
    SetCurrentState(GameState::GameOver);
}

bool GamePlay::CanContinue() const {
    return AllowsContinue(config::ConfigManager::Instance()->configsFrb->valueContinue, Counter::score);
}

// Each share is the part of the best score that one continue asks for. With shares 0 and 0.5 and a
// best of 1000, the first is open to all, the second needs 500 points, and a third is refused.
// Without shares only the configured number limits them.
bool GamePlay::AllowsContinue(const std::vector<float>& shares, int score) const {
    if (gameState == GameState::AutoPlay) return false;
    if (shares.empty()) return numContinue < config::ConfigManager::Instance()->configsFrb->maxContinuePerGame;
    LogV2::Log("_score " + ToText(score));
    // The count is compared first, which keeps the index inside the list.
    return numContinue < std::ssize(shares) &&
           float(BestScore()) * shares[static_cast<size_t>(numContinue)] <= float(score);
}

int GamePlay::GetPriceForContinuePlaying() const {
    // Priced for the continue still to come: from a starting price of 100 they cost 100, 200, 300.
    return config::ConfigManager::Instance()->configsFrb->startingPriceToContinue * (numContinue + 1);
}

void GamePlay::ContinueGame(bool afterPausing) {
    // Coming back from a pause uses up no continue and so doesn't raise the price.
    if (!afterPausing) ++numContinue;
    Board().ResetPosContinue();
    RunRoutine(WaitToContinue());
}

Routine GamePlay::WaitToContinue() {
    co_await Seconds(0.5);
    SetCurrentState(GameState::Continue);
    // Makes the next hit start the music at its own place instead of only changing its speed.
    Board().cacheForContinue = true;
}

// ---- notes

void GamePlay::SpawnTiles() {
    for (int i = 0; i < NotesOnBoard(); ++i) GenerateNextTile2();
}

// What would appear in the middle of the screen; never the first note of a pass.
bool GamePlay::IsPassedOver(const NoteData& note, float baseY) const {
    const auto& board = Board();
    // The first note of a pass is exempt, which also ends the search in GenerateNextTile2: it
    // stops at the next pass at the latest.
    return note.noteOrder > 0 &&
           board.HeightOf(note, baseY) < std::max(board.GetTopPositionY(), board.cacheLastPosLimit);
}

int GamePlay::LaneOf(const NoteData& note) const {
    const auto last = Board().GetLastNoteActive();
    // If the last tile still takes this lane, the note moves to the mirrored one: 0 and 3 change
    // places, as do 1 and 2.
    return last && last->TakesLane(note.laneIndex) ? 3 - note.laneIndex : note.laneIndex;
}

void GamePlay::GenerateNextTile2() {
    constexpr float betweenPasses = 2000;
    const auto& notes = *CantivoGameplayData::notesData;
    const int count = static_cast<int>(notes.size());
    if (count == 0) return;
    auto& board = Board();
    // One second is added after the last note. If that starts at 100 s, lasts 1 s and the distance
    // is 10 a second, a pass is 1020 long, and with the gap the next begins 3020 higher.
    const float passLength = (notes.back()->timeAppear + notes.back()->duration + 1) * Song().beginDistanceBySecond;
    for (numTileGenerated = std::max(numTileGenerated, 0);; ++numTileGenerated) {
        // With 100 notes, number 250 is note 50 of pass 2, counted from 0.
        const int index = numTileGenerated % count, loop = numTileGenerated / count;
        const auto& note = notes[static_cast<size_t>(index)];
        Vector3 base = dafaultspawnPos;
        base.y += (passLength + betweenPasses) * float(loop);
        if (index > 0 && IsPassedOver(*note, base.y)) continue;

        // The last note lasts until the clip ends, or gets no time at all if there is no sound
        // control.
        const float next = index + 1 < count ? notes[static_cast<size_t>(index) + 1]->timeAppear
                           : board.audio1    ? board.audio1->timeClip
                                             : note->timeAppear;
        note->timeKeepSong = next - note->timeAppear;
        board.CreateNewNote(note, base, loop, index, LaneOf(*note));
        // The return skips the loop's own step, so the number is moved on here.
        ++numTileGenerated;
        return;
    }
}

void GamePlay::ResetNumtileGeneratedFlowCoffLoop() {
    // Goes back to the first note of the current pass: with 100 notes, 250 becomes 200. An empty
    // chart is left alone, as it would mean dividing by 0.
    if (const int count = static_cast<int>(CantivoGameplayData::notesData->size()))
        numTileGenerated -= numTileGenerated % count;
}

// ---- score

void GamePlay::IncreaseAndShowScore(int mode, int score) {
    if (isListenThisSong) return;
    // For modes 1 to 3 the score passed in is replaced by the configured one; any other mode adds
    // it as it is. The test group 3 pays every hit in full, though the counters still tell the
    // modes apart.
    if (mode >= 1 && mode <= 3) {
        ++*(mode == 3 ? Counter::perfect : mode == 2 ? Counter::good : Counter::bad);
        const bool isFull = mode == 3 || config::ABTestManager::Instance()->GetABGamePlaySmooth() == 3;
        score = isFull ? Config().SCORE_PERFECT : mode == 2 ? Config().SCORE_GREAT : Config().SCORE_BAD;
    }
    *Counter::score += score;
    RenderScore();
    animScoreDisplay->SetTrigger("Jump");
}

void GamePlay::ShowScore(bool isShown) { scoreDisplay->Object()->SetActive(isShown); }

void GamePlay::RenderScore() { scoreDisplay->RenderNumber(Counter::score); }

void GamePlay::EffectStar() { ShowRecordProgress(GameData().Star()); }

void GamePlay::ShowRecordProgress(int stars) {
    using enum config::DAILYQUEST_PARAM;
    MessageBus::Announce({MessageBusType::ActionPhaseBG, stars});
    // The rest belongs to the third star alone and is left out in battles; the message above goes
    // out for every count.
    if (stars != 3 || IsBattle()) return;
    const auto quests = player::DailyQuestService::Instance();
    songs::AudioEffectManager::Instance()->PlayEndLess();
    endLessIcon->SetActive(true);
    if (songs::AudioDeviceDetector::HasHeadset()) quests->ReportDailyQuest({{HEADPHONE, 1}}, false);
    quests->ReportDailyQuest({{HIT_PERFECT, Counter::perfect}, {SCORE, Counter::score}}, false);
    songs::AudioEffectManager::Instance()->PlayEndLess();
    // Asked after the reports, which may have completed a quest.
    if (quests->isNewCompleted) questFinishIcon->SetActive(true);
}

void GamePlay::SetAutoPlayUI() { MessageBus::Announce({MessageBusType::ActionPhaseBG, 5}); }

void GamePlay::ProcessBonusTile(const NoteBonus& tile) {
    if (tile.bonusType != BonusType::Diamond) return;
    // The amount added and the amount logged have to stay the same.
    player::PlayerDataService::Instance()->AddRuby(1);
    player::LogActionService::Instance()->logRubyReceive(1, player::RubyReceiveType::From_Other);
}

// ---- for developers

void GamePlay::GMSetGameSpeed(float newSpeed) { LogV2::Log("Current game speed changed into: " + ToText(newSpeed)); }

void GamePlay::GMSetAutoPlay(bool shouldAutoPlay) {
    // Only the global flag changes. isListenThisSong stays as it was, so the score isn't held back
    // by this.
    config::GameConst::isPlayAuto = shouldAutoPlay;
    LogV2::Log("Game auto play changed into " + ToText(shouldAutoPlay));
}

void GamePlay::GMPauseGame() {
    if (const auto game = *m_Instance) game->PauseGame();
}

void GamePlay::GMContinueGame() {
    // Switches at once, without the wait, and counts no continue.
    if (const auto game = *m_Instance) game->SetCurrentState(GameState::Continue);
}

}  // namespace notemode
