/*
 * Readies the board for a song, begins its passes and answers questions about scale, lanes and
 * progress. OnCreate reads settings that outlast a song; Setup takes the song, chooses between it
 * and the tutorial's, and leaves the clock before the first note with tiles put out. StartGame
 * relies on that: it cues the music silently and fixes the moment at which it has to be placed.
 * Note times are kept as written and divided by _currentScale to compare them with the play clock,
 * so a change of scale moves every due time.
 */
#include "gameplay/core/GamePlayCore.h"

#include "analytics/AnalyticsHelper.h"
#include "app/KeshGDKServiceLoader.h"
#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "app/signals/ProjectSignals.h"
#include "config/ABTestManager.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/MultiplierSystem.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/TileFlags.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/RVDConfig.h"
#include "devtools/GMTool.h"
#include "devtools/screens/GMGameplay.h"
#include "engine/data/Record.h"
#include "engine/data/Settings.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/Label.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/Slider.h"
#include "events/notes/NoteCollectionService.h"
#include "gameplay/core/ChangeSyncLineBaseOnTouch.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/FeverModeController.h"
#include "gameplay/core/scene/GamePlaySceneController.h"
#include "gameplay/core/shield/ShieldActivation.h"
#include "gameplay/tiles/ITileOverlayProvider.h"
#include "gameplay/tiles/ITileProvider.h"
#include "gameplay/tiles/TileBase.h"
#include "player/profile/PlayerDataService.h"
#include "player/quests/QuestManager.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"
#include "songs/Session.h"
#include "songs/audio/AudioDeviceDetector.h"
#include "songs/audio/CantivoNativeAudio.h"

namespace gameplay {

using config::ABName;
using config::AbtestController;
using player::GlobalService;
using player::PlayerDataService;
using songs::CantivoNativeAudio;

namespace {

// How large hit boxes may become, for players in the test of their size.
struct ScaleHitBox {
    float max_scale_short = 0;
    float max_scale_long = 0;
    float loop_increase = 0;
    int hitbox_side = 0;
    static void Describe(TypeBuilder<ScaleHitBox>& t) {
        t.Fields<&ScaleHitBox::max_scale_short, &ScaleHitBox::max_scale_long, &ScaleHitBox::loop_increase,
                 &ScaleHitBox::hitbox_side>();
    }
};

// How far the music runs ahead of the board, so that both are heard and seen together.
float SyncDelay() {
    using config::GameConst;
    return songs::AudioDeviceDetector::HasHeadset()
               ? Settings::GetFloat(GameConst::HEADSET_SYNC, GameConst::HEADSET_SYNC_VAL)
               : Settings::GetFloat(GameConst::NORMAL_SYNC, GameConst::NORMAL_SYNC_VAL);
}

}  // namespace

// --- the scene

void GamePlayCore::OnCreate() {
    CheckShieldGameplay();
    tutorialFlow = config::ConfigManager::Instance()->configsFrb->TutorialFlow;
    if (AbtestController::IsIn(ABName::AB_HIT_BOX_TILE2)) {
        const auto text = AbtestController::Instance()->GetDataOptionAb(ABName::AB_HIT_BOX_TILE2);
        // Text that can't be read as a record leaves the default sizes in place.
        if (const auto sizes = ReadRecord<ScaleHitBox>(text)) {
            maxHitBoxShort = sizes->max_scale_short;
            maxHitBoxLong = sizes->max_scale_long;
            hitboxLoopIncrease = sizes->loop_increase;
            offsetHitboxType = sizes->hitbox_side;
        }
    }
    useSuperpowered = CantivoNativeAudio::IsUsed();
    if (cam) {
        trans = cam->Object();
        initialCameraPosition = trans->Position();
        viewHeight = cam->orthographicSize;
        TileBase::CurrentCamera = cam;
    }
    _isAutoPlay = config::GameConst::isPlayAuto;
    // Headphones that come or go within a song have another delay.
    songs::AudioDeviceDetector::Instance()->OnOutputChanged.Add(this, [this] {
        // An excerpt is played with a delay of 0, as StartGame sets it, so headphones change
        // nothing there. Before the music has begun the new delay is only stored; once it runs, it
        // also has to be placed again.
        if (bIsUsedSongHaveStartEndTime || delaySync == SyncDelay()) return;
        delaySync = SyncDelay();
        if (isPlaying && hasMusicBegun) PlaceMusicSoon();
    });
    SetCurrentScale(1);
    const auto& ticks = app::Singleton::FeatureConfig()->LongNoteHoldTick;
    featureTileLongHoldTickConfig = MakeShared<config::FeatureTileLongHoldTick>(ticks.Config());
    featureTileLongHoldTickEnalbe = ticks.IsEnabled();
    _noteCollectionService = app::KeshGDKServiceLoader::GetService<events::NoteCollectionService>();
}

void GamePlayCore::CheckShieldGameplay() {
    if (!shield) return;
    using player::GAME_PLAY_MODE;
    const auto mode = GlobalService::Instance()->PlayMode();
    // The play mode and the shield's own offer must both agree. Without a shield in the scene the
    // method has already returned, and abtestShield keeps its value.
    abtestShield = (mode == GAME_PLAY_MODE::NORMAL || mode == GAME_PLAY_MODE::DAILY_QUEST) && shield->IsOffered();
    shield->Object()->SetActive(abtestShield);
    if (!abtestShield) return;
    shield->Setup();
    newShieldGameplay = shield->IsNewGameplay();
}

void GamePlayCore::OnEnable() {
    AlignTiles();
    if (_signalBus) _signalBus->Subscribe<app::SongEndEffectSignal>({this, &GamePlayCore::OnSongEndEffectSignal});
}

void GamePlayCore::OnDisable() {
    // The board stops before the subscription goes. Unsubscribing names the same object and method
    // as OnEnable did.
    Stop();
    if (_signalBus) _signalBus->Unsubscribe<app::SongEndEffectSignal>({this, &GamePlayCore::OnSongEndEffectSignal});
}

void GamePlayCore::OnDestroy() {
    if (const auto player = CantivoNativeAudio::Instance(); player && useSuperpowered) player->CloseAudio();
    Settings::Flush();
}

void GamePlayCore::OnSongEndEffectSignal(const app::SongEndEffectSignal& signal) {
    _isEffectPlaying = signal.IsPlaying;
}

// --- a song is set up

void GamePlayCore::Setup(const std::string& trackDuration, const std::string& trackScale, bool changesPitch,
                         const NoteList& notes, const Asset<AudioClip>& songClip, const Asset<AudioClip>& clipTut,
                         const NoteList& notesTut, float beginSpeed, float beginScale,
                         const Shared<songs::ConfigSongDataItem>& tutorialSong) {
    // Old tiles go before the note lists and the scale they were placed by are replaced below.
    CleanUpTiles();  // of an earlier set-up
    ResetGameplayFlags();
    config::MultiplierSystem::Instance()->BoostedMultiplier = 0;

    const auto service = GlobalService::Instance();
    const auto profile = PlayerDataService::Instance();
    const auto chosen = service->CurrentSongPlay();
    noteDatas = notes;
    noteDatasTutorial = notesTut;
    // This and noteDatasTutorial must be set before IsInTutorialSong is asked, for it reads both.
    // The service's song stands in when the caller gives none.
    tutSongData = tutorialSong ? tutorialSong : service->tutorialSongDataItem;
    clip = songClip;
    speed = beginSpeed;
    scaleBegin = beginScale;
    realSongChangePitch = changesPitch;
    strTrackDuration = trackDuration;
    strTrackScale = trackScale;
    checkOverlapped = service->checkOverlappedNotes;
    bIsUsedSongHaveStartEndTime = chosen && chosen->IsHaveStartEndTime();
    useMusicalization = chosen && chosen->noteTimeUnit > 0.1f;
    removeTileSameLane = config::ABTestManager::Instance()->ABTestRVD()->removeTile;
    moodMap = service->moodMapListNew;
    isTutorialDone = profile->isTutorialDone();

    // Asked once, so that clip, pitch, notes, speed and scale below all come from the same song.
    const bool isInTutorial = IsInTutorialSong();
    if (source) source->SetClip(isInTutorial ? clipTut : clip);
    isChangePitch = isInTutorial ? tutSongData->isChangePitch : changesPitch;
    curListNote = isInTutorial ? noteDatasTutorial : noteDatas;
    contentSpeed = SongRow() && SongRow()->manualContentSpeed > 0 ? SongRow()->manualContentSpeed : 1;
    // The section texts were replaced above, so values read from the earlier ones must not be used
    // for the new speed.
    ForgetSections();
    SetBeginSpeed(isInTutorial ? tutSongData->beginDistanceBySecond : speed);
    SetCurrentScale(isInTutorial ? tutSongData->gameSpeedBegin : scaleBegin);

    if (backCollider) backCollider->SetEnabled(!devtools::GMTool::useTouchAssistant);
    if (tutorialObj) tutorialObj->SetActive(profile->IsInForceTutorial());
    if (sliderBar) {
        sliderBar->Object()->SetActive(devtools::GMTool::isShowDebugLine);
        // Applies the slider's present value, since modSizeY would otherwise wait for the next
        // movement.
        OnSliderChange(sliderBar->Value());
    }
    currentLoop = firstOrderNode = indexCurrentNote = moodCounter = 0;
    // GetGlobalIndexTile adds one before it returns, so the first tile gets 0.
    indexTile = -1;
    unknownTypes.clear();
    OnGameSetUp.Raise();
    app::MessageBus::Announce(app::MessageBusType::GameplaySetupCompleted);
    devtools::GMGameplay::Setup(Ref(this));

    CalculateHitBox();
    if (app::Singleton::FeatureConfig()->MoodChangeVFX.IsEnabled()) SetupMoodChangeNotes();
    // A measurement still running for the previous song must not go on beside the new one.
    measuring.Stop();
    measuring = RunRoutine(MeasureLoudness());
    if (isTutorialDone && _noteCollectionService && _noteCollectionService->IsEnabledTileOverlay()) {
        app::LogV2::Log("NoteCollectionService: Setting up Note Collection overlay for tiles.");
        SetUpCollectNotes();
    }
    CreateSession();
    analytics::AnalyticsHelper::LogSongStart(chosen, "normal");

    // Listeners have been told and the session exists by now, but RewindClock reads a note by
    // index and can't run on an empty list. StartGame refuses such a song too.
    if (curListNote.empty()) return app::LogV2::LogError("the song has no notes");
    RewindClock();
    BringLinesTogether();
    SpawnNewTiles();
}

bool GamePlayCore::IsInTutorialSong() const {
    return tutorialFlow && tutorialFlow->phases && tutSongData && !noteDatasTutorial.empty() &&
           !PlayerDataService::Instance()->isTutorialDone() && PlayerDataService::Instance()->Tutorial2Step() < 2;
}

void GamePlayCore::LeaveTutorialSong() {
    // 2 is the first step that IsInTutorialSong no longer accepts.
    PlayerDataService::Instance()->tempTutorial2Step = 2;
    if (source) source->SetClip(clip);
    // Notes, pitch, speed and scale all go back to what Setup stored for the chosen song; one left
    // out would play it with the tutorial's value. The clock is not touched here.
    curListNote = noteDatas;
    isChangePitch = realSongChangePitch;
    ForgetSections();
    SetBeginSpeed(speed);
    SetCurrentScale(scaleBegin);
}

Shared<songs::ConfigSongDataItem> GamePlayCore::SongRow() const {
    return IsInTutorialSong() ? tutSongData : GlobalService::Instance()->CurrentSongPlay();
}

void GamePlayCore::RewindClock() {
    // A first note written at 3 s and played at scale 1.5 is due at 2 s, so the clock starts at
    // -0.5. Negative times are normal here.
    elapsedTime = DueTime(*curListNote[firstOrderNode]) - LeadIn;
    accumulatedDeltaTimeCurrentLoop = 0;
}

void GamePlayCore::BringLinesTogether() {
    // Only the height is taken over; the sync line keeps its own x.
    if (syncLine && perfectLine) syncLine->SetPosition(syncLine->Position().XY().WithY(perfectLine->Position().y));
}

void GamePlayCore::CreateSession() {
    const auto service = GlobalService::Instance();
    const auto song = service ? service->CurrentSongPlay() : nullptr;
    if (!song) return;
    _startTime = static_cast<float>(MusicPosition());
    _length = MusicEnd();
    // The session gets no source when the stretching player is used. Its note count is that of the
    // chosen song, even while the tutorial's notes are played.
    session = MakeShared<songs::Session>("", song->urlNoteData, song->songName, useSuperpowered ? nullptr : source,
                                         _startTime, _length, static_cast<int>(noteDatas.size()));
    service->SetCurrentSessionSongPlay(session);
}

// --- a pass begins

bool GamePlayCore::StartGame() {
    // A second call during a pass changes nothing, and the note list must not be empty because its
    // first and last entries are read below.
    if (isPlaying || curListNote.empty()) return false;
    if (!useSuperpowered && (!source || !source->Clip())) {
        app::LogV2::LogWarning("can't found audio clip");
        return false;
    }
    RunRoutine(DelayedAnalytics());
    prevCompLaneSupport = prevCompLaneMain = -1;
    _firstHit = isResuming = false;
    noteStartClicked = true;
    CueMusic();
    delaySync = bIsUsedSongHaveStartEndTime ? 0 : SyncDelay();
    // With a first note due at 2 s and a delay of 0.1 s, the music is placed at 1.9 on the play
    // clock.
    playAudioPoint = DueTime(*curListNote[firstOrderNode]) - delaySync;

    const auto& last = *curListNote.back();
    const float lastEnd = last.timeAppearScaleApplied + last.durationScaleApplied;
    float audioEnd = MusicEnd();
    // Music that goes on more than 15 s after the last note counts for half: with the last note
    // ending at 100 s, 230 s become 115, while 110 s stay as they are.
    if (audioEnd > lastEnd + 15) audioEnd /= 2;
    if (audioEnd < 0.1f) audioEnd = lastEnd;  // no music: the notes are played all the same
    // From here on the length is in played seconds: 120 s at scale 1.5 last 80.
    currentAudioLength = audioEnd / _currentScale;

    // The state changes before the events, so listeners already find the board playing.
    Enter(BoardState::Playing);
    OnGameStart.Raise(currentLoop);
    app::MessageBus::Announce({app::MessageBusType::MoodChange, 0});
    // The exchange sets the flag and returns its old value, so later passes skip this until the
    // flag is cleared.
    if (!std::exchange(didFirstStartProcessed, true)) ProcessFirstStart();
    if (uiBoost) uiBoost->SetActive(false);
    const auto song = SongRow();
    if (song && !song->artistId.empty() && config::ABTestManager::Instance()->ABTestNextEvolution().isUsingMission)
        player::QuestManager::Instance()->CheckQuestForArtist(song->artistId);
    return true;
}

void GamePlayCore::CueMusic() {
    hasMusicBegun = false;
    if (useSuperpowered) {
        const auto player = CantivoNativeAudio::Instance();
        player->SetChangePitch(isChangePitch);
        player->SetPlayingSpeed(_currentScale);
        // Volume 0 and pause keep the player silent after the speed is set; it is only prepared
        // here.
        player->SetVolume(0);
        player->SetPlayOrPause(false);
        return;
    }
    const float begin = bIsUsedSongHaveStartEndTime ? SongRow()->startTime : 0;
    source->SetPitch(_currentScale);
    source->Play();
    // The place in the file is in written time, not divided by the scale, because the pitch
    // already speeds up the playing. A first note at 3 s in an excerpt from 30 s gives 33.
    source->SetTime(curListNote.front()->timeAppearScaleApplied + begin);
    source->SetVolume(1);
    source->Pause();
    CorrectPitch();
}

// --- tiles of the theme

void GamePlayCore::SetTilePrefabs(const Tiles& prefabs) {
    if (TileProvider) TileProvider->SetTilePrefabs(prefabs);
}

void GamePlayCore::ReloadTileSet() {
    if (gamePlaySceneController) gamePlaySceneController->ReloadTileSet();
    ReloadTileBase();
}

void GamePlayCore::ReloadTileBase() {
    if (TileOverlayProvider) TileOverlayProvider->InitInitialOverlayTilePool(1);
    // What was still to be played comes again in the new look.
    for (const auto& tile : activeTiles) {
        if (!tile || tile->isHit) continue;
        // Goes back to the oldest tile not yet hit, so its note and those after it are spawned
        // again. When all tiles were hit, the index stays where it was.
        indexCurrentNote = static_cast<int>(std::ranges::find(curListNote, tile->noteData) - curListNote.begin());
        break;
    }
    // The list is emptied before the tiles are destroyed, so nothing that looks at it meanwhile
    // finds one of them.
    for (const auto& tile : std::exchange(activeTiles, {}))
        if (tile) Destroy(tile->Object());
    previousLanes = -1;
    SpawnNewTiles();
}

void GamePlayCore::OnSliderChange(float value) {
    // The middle of the slider, 0.5, changes nothing; 0 gives minus one tile height and 1 gives
    // plus one.
    modSizeY = tileSizeY * (2 * value - 1);
    if (txtSlider) txtSlider->SetText(Format("{0}", value));
}

// --- questions

void GamePlayCore::SetCurrentScale(float scale) {
    // DueTime divides by the scale, so zero and negative values become 1.
    _currentScale = scale > 0 ? scale : 1;
    // These times depend on the scale and can't be kept; they are cleared before listeners hear of
    // the change.
    _trackDurationScaled.clear();
    OnChangeCurrentScale.Raise(_currentScale);
}

void GamePlayCore::SetCurrentScale(const std::string& text) {
    // Text that is no number leaves the scale as it was.
    if (const auto scale = ParseFloat(text)) SetCurrentScale(*scale);
}

float GamePlayCore::NoteTimeUnit() const {
    const auto song = GlobalService::Instance()->CurrentSongPlay();
    return song ? song->noteTimeUnit : 0;
}

bool GamePlayCore::GetVFXState(app::VfxId id) const {
    const auto found = VFXStates.find(id);
    // An effect without an entry counts as switched on.
    return found == VFXStates.end() || found->second;
}

float GamePlayCore::GetXByLane(int lane) const {
    // The half leads to the middle of the lane: with the left edge at -4.92 and lanes 2.46 wide,
    // lane 0 lies at -3.69 and lane 3 at 3.69.
    return left->Position().x + tileSizeX * (static_cast<float>(lane) + 0.5f);
}

double GamePlayCore::DueTime(const NoteData& note) const {
    // Widened before the division, so the result has the precision of the double clock it is
    // compared with.
    return static_cast<double>(note.timeAppearScaleApplied) / _currentScale;
}

GamePlayCore::Tiles GamePlayCore::GetActiveTilesByType(NoteDataType type) const {
    Tiles found;
    for (const auto& tile : activeTiles)
        if (tile && tile->noteData && tile->noteData->type == type) found.push_back(tile);
    return found;
}

bool GamePlayCore::IsInFeverMode() const { return fever && fever->isInfeverMode; }

float GamePlayCore::GetSongCompletionPercentage() const {
    // Three stars count as the whole song, whatever was hit.
    if (Counter::star > 2) return 100;
    if (noteDatas.empty()) return 0;
    // Rounded up, so one hit among 300 notes already shows 1; the casts prevent a whole-number
    // division that would give 0.
    return std::ceil(static_cast<float>(Counter::tile_hit) / static_cast<float>(noteDatas.size()) * 100);
}

void GamePlayCore::Describe(TypeBuilder<GamePlayCore>& t) {
    t.Base<Component>();
    t.Fields<&GamePlayCore::cam, &GamePlayCore::perfectLine, &GamePlayCore::syncLine, &GamePlayCore::left,
             &GamePlayCore::right, &GamePlayCore::top, &GamePlayCore::bottom, &GamePlayCore::backCollider,
             &GamePlayCore::source, &GamePlayCore::noteResume, &GamePlayCore::shield, &GamePlayCore::fever,
             &GamePlayCore::changeSyncLine, &GamePlayCore::tutorialObj, &GamePlayCore::uiBoost,
             &GamePlayCore::sliderBar, &GamePlayCore::txtSlider, &GamePlayCore::tiles,
             &GamePlayCore::autoCalculateAnchors, &GamePlayCore::countMaxActiveTiles>();
    t.Fields<&GamePlayCore::TileProvider, &GamePlayCore::TileOverlayProvider>();
    t.Operations<&GamePlayCore::OnPointerDown_BackCollider, &GamePlayCore::OnSliderChange, &GamePlayCore::SkipTutorial,
                 &GamePlayCore::StartSpectatorMode, &GamePlayCore::ReplayGame>();
    // The bus may be absent, which is why OnEnable and OnDisable test it first.
    t.InjectOptional<&GamePlayCore::_signalBus>();
}
REGISTER_COMPONENT(GamePlayCore);

}  // namespace gameplay
