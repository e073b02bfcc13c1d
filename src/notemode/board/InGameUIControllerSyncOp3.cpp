// Notes, their pools, and scrolling.
#include "notemode/board/InGameUIControllerSyncOp3.h"

#include "analytics/MyFireBaseAnalytic.h"
#include "app/LogV2.h"
#include "app/kit/CorHelpers.h"
#include "config/ABTestManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/data/Settings.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ParticleSystem.h"
#include "gameplay/core/prizes/EventBoxInGameController.h"
#include "notemode/board/CantivoSoundControlSyncOp3.h"
#include "notemode/board/ProgessFriendPoint.h"
#include "notemode/board/Surroundings.h"
#include "notemode/effects/NoteDie.h"
#include "notemode/notes/NoteBonus.h"
#include "notemode/notes/NoteMultiSyncOp3.h"
#include "notemode/notes/NoteSimpleSyncOp3.h"
#include "notemode/notes/NoteStartSyncOp3.h"
#include "notemode/themes/ActionPhaseBGMainGameController.h"

namespace notemode {

using app::CorHelpers;
using app::LogV2;
using app::MessageBus;
using app::MessageBusType;
using NoteBoard = InGameUIControllerSyncOp3;

// Keeps the notes of the board in motion: they are made from templates or the theme, placed by
// chart time, passed by the climbing camera, and used again. Setup fills the two pools, and
// ResetForNewGame hands back what a run left over and returns the camera to its start.
// ProcessUpdate then moves music and camera by the same step, looks for a fault, and only without
// one recycles finished notes. Each of those that is not silent asks the game state for the next,
// which comes back through CreateNewNote. listNoteActive has to stay in chart order, since the
// search for finished notes relies on it.
REGISTER_COMPONENT(InGameUIControllerSyncOp3);

namespace {

constexpr Vector2 halfView{540, 960};  // board units

// The theme's where its style is on; a theme that has none switches that off.
template <class T>
Ref<T> MakeNote(const Ref<T>& plain, const std::string& name, const Ref<SceneObject>& poolRoot) {
    const auto theme = *CantivoGameplayData::currentThemes;
    const bool isStyled = theme && !HasPlainNotes();
    const auto styled = isStyled ? theme->GetNoteStyle<T>() : nullptr;
    if (isStyled && !styled) Session().SetStylesTiles(0);
    // With neither a style nor a template there is no note. The null is passed on, and PushToPool
    // and CreateNewNote both check for it.
    if (!styled && !plain) return nullptr;
    const auto note = Instantiate(styled ? styled : plain, poolRoot);
    note->SetupInPool(poolRoot);
    note->Object()->SetName(name);
    return note;
}

// The pool must not be empty; PopSimple and PopMulti check that first.
Ref<NoteBase> TakeOldest(std::deque<Ref<NoteBase>>& pool) {
    const auto note = pool.front();
    pool.pop_front();
    note->Object()->SetActive(true);
    return note;
}

}  // namespace

void NoteBoard::Describe(TypeBuilder<NoteBoard>& t) {
    using B = NoteBoard;
    t.Base<Component>();
    t.Fields<&B::noteCamera, &B::lineRoot, &B::poolRoot, &B::perfectRoot, &B::perfectImage, &B::startObj, &B::gameplay,
             &B::audio1, &B::noteSimple, &B::noteMulti, &B::noteBonus, &B::noteDie, &B::bottomRightLocation,
             &B::topRightLocation, &B::pointStart, &B::pointStartLine, &B::touchEffect, &B::friendPoint,
             &B::boxController, &B::effectPerfect>();
    t.Operation<&B::PlayAutoGame>();
}

// ---- the scene opens

void NoteBoard::OnCreate() {
    Instance = Ref<NoteBoard>(this);
    scale = CantivoGameplayData::ScreenFactor();
    listNoteActive.reserve(200);
    LProgressNoteEvent.reserve(1000);
    smoothOption = config::ABTestManager::Instance()->GetABGamePlaySmooth();
    // Options 1 and 2 do without grades, so the perfect line is hidden; with the others the start
    // line is.
    offPerfect = smoothOption == 1 || smoothOption == 2;
    (offPerfect ? perfectRoot : pointStartLine->Object())->SetActive(false);
    ReadSyncLevels(smoothOption);
    if (noteCamera) FitToScreen();
}

// The camera moves `scale` times as fast as the chart is spaced; unless the lanes are stretched by as much, notes run
// away from the music.
void NoteBoard::FitToScreen() const {
    // The camera's own units are not stretched, so the corner is. At a scale of 1.2 it lies at
    // 1152, which the lanes, stretched by 1.2, show as 960 board units.
    const Vector2 corner{halfView.x, halfView.y * scale};
    noteCamera->orthographicSize = corner.y * noteCamera->Object()->Scale().y;
    topRightLocation->SetLocalPosition(corner);
    bottomRightLocation->SetLocalPosition(Vector2{corner.x, -corner.y});
    lineRoot->SetLocalScale({1, scale, 1});
    // Two lane widths to the left put two lanes on each side of the middle: at 272 the root stands
    // at -544, and lane 2 begins at 0.
    CorHelpers::SetLocalX(lineRoot, -2 * tileWidth());
}

// A window can change its shape, and a phone be turned, while the board stands: else its lanes would lie out of sight.
void NoteBoard::FollowScreen() {
    const float wanted = CantivoGameplayData::ScreenFactor();
    if (!noteCamera || wanted == scale) return;
    const auto camera = noteCamera->Object();
    // Keeps the same place in the chart in view. A camera at 2400 with a scale of 1.2 is at board
    // height 2000; for a scale of 1.5 it has to go to 3000. This needs the old scale, so it comes
    // before the assignment.
    CorHelpers::SetLocalY(camera, camera->LocalPosition().y * wanted / scale);
    scale = wanted;
    FitToScreen();
    PlacePerfectLine();
    if (gameStarted) GameData().SetCameraSpeed();
}

void NoteBoard::OnStart() {
    overlapValue = Config().overlapValue;
    MakeTouchEffects();
}

void NoteBoard::OnEnable() {
    if (Config().USING_CODE_ONOFF_MULTI_TOUCH) Touches::multiTouch = true;
    MakeTouchEffects();
    Session().isGamePlay = true;
    // One play is counted each time the board is enabled, not for each run. A battle is counted as
    // such even in challenge mode.
    const char* counter = IsBattle()                               ? "CACHE_COUNT_PLAY_MULTIPLAY"
                          : CantivoGameplayData::IsChallengeMode() ? "CACHE_COUNT_PLAY_CHALLENGE"
                                                                   : "CACHE_COUNT_PLAY_SINGLE";
    Settings::SetInt(counter, Settings::GetInt(counter) + 1);
    analytics::MyFireBaseAnalytic::SegmentUserType();
    MessageBus::Subscribe(MessageBusType::ChangeTilesThems, {this, &NoteBoard::OnChangeTilesThems});
}

void NoteBoard::OnDisable() {
    // The session may already be gone when the board is disabled.
    if (const auto session = player::GlobalService::Instance())
        session->isGamePlay = session->isInTutorialNewUser = false;
    MessageBus::Unsubscribe(MessageBusType::ChangeTilesThems, {this, &NoteBoard::OnChangeTilesThems});
}

void NoteBoard::MakeTouchEffects() {
    const auto effect = touchEffect ? touchEffect->GetComponent<NoteTouchEffect>() : nullptr;
    // Does its work once at most, so it can be called from several places until camera and effect
    // are both there.
    if (!touchEffects && noteCamera && effect) touchEffects = MakeShared<NoteTouchEffectManagement>(noteCamera, effect);
}

void NoteBoard::Setup(const Ref<DarezUzadidedaGamePlaySyncOp3>& _gameplay) {
    // What the scene has set takes precedence over the argument.
    if (!gameplay) gameplay = _gameplay;
    CreateTilesInStart();
    startObj->SetParent(lineRoot, Keep::Local);
    startObj->SetLocalScale(1);
    startObj->SetLocalPosition(Vector3{tileWidth() * float(Random::Int(0, 4)), -240, 0});
    LogV2::Log("MODE: " + ToText(Session().playmode));
    startObj->SetActive(!IsBattle());
}

float NoteBoard::tileWidth() const {
    static constexpr std::string_view narrow[] = {"BLUESKY",       "WORLDCUP", "SUMMER",
                                                  "POPULAR_FADED", "VALLEY",   "ROCKCONCERT"};
    // Four lanes of 270 fill the 1080 units of the screen exactly; with 272 they come to 1088, 4
    // more on each side.
    return std::ranges::count(narrow, Session().actionPhaseThemes) ? 270 : 272;
}

// ---- a game

void NoteBoard::ResetForNewGame() {
    if (ShowsFriends()) friendPoint->Init();
    // CreateNewNote counts up before it uses the index, so the first note gets 0.
    globalIndexNote = -1;
    boxSpawnwed = 0;
    cacheLastPosLimit = distanTouchFalse = 0;
    LProgressNoteEvent.clear();
    SetupInGameData();
    if (noteCamera) noteCamera->Object()->SetLocalPosition(Vector3{});
    startObj->GetComponent<NoteStartSyncOp3>()->ResetForNewGame();
    // PushToPool does not touch listNoteActive, so it may be called in this loop; the list is
    // emptied afterwards.
    for (const auto& note : listNoteActive) PushToPool(note);
    listNoteActive.clear();
    dicTouchCover.clear();
    MakeTouchEffects();
    if (touchEffects) touchEffects->OnGameReset();
}

void NoteBoard::SetupInGameData() {
    if (audio1) audio1->Setup();
    // Comes before PlacePerfectLine, which has to place the theme's image and not the one it
    // replaces.
    AdoptPerfectImage();
    GameData().ResetNewGame();
    // OnCreate may have hidden the root. From here on the image alone depends on whether hits are
    // graded.
    perfectRoot->SetActive(true);
    perfectImage->SetActive(IsGraded() && Config().PERPECT_LINE);
    PlacePerfectLine();
    if (audio1) audio1->ResetOnStart();
}

bool NoteBoard::IsGraded() const { return Config().PERPECT_MODE && !offPerfect; }

void NoteBoard::PlacePerfectLine() const {
    if (!IsGraded()) return;
    // Both hang under the camera, outside the stretched lanes, so heights in board units are
    // multiplied here: -400 becomes -480 at a scale of 1.2.
    CorHelpers::SetLocalY(perfectRoot, scale * Config().PERPECT_LOCATION);
    CorHelpers::SetLocalY(perfectImage, scale * Config().PERPECT_LOCATION_Y_SPRITE);
}

void NoteBoard::AdoptPerfectImage() {
    const auto theme = *CantivoGameplayData::currentThemes;
    // The flag is set only when the theme has an image, because the exchange is evaluated last. A
    // later call can therefore still adopt one, but after that the image is kept.
    if (!theme || !theme->perfectImg || std::exchange(isSetupperfectImg, true)) return;
    perfectImage->SetActive(false);
    perfectImage = theme->perfectImg;
    perfectImage->SetParent(perfectRoot);
    if (IsBattle() || theme->Object()->LocalScale().x <= 0.1f)
        perfectImage->SetLocalScale(perfectImage->LocalScale() * 10);
    perfectImage->SetLocalPosition(Vector3{0, perfectImage->LocalPosition().y, 200});
}

void NoteBoard::OnChangeTilesThems(const app::Message&) {
    // Fingers have to let go before the notes they hold are destroyed.
    LetGoOfHolds();
    // All notes carry the old look, so those on the board and in the pools are destroyed, not
    // recycled. The pools must be full again before PrepareNewGame starts over.
    for (const auto& note : std::exchange(listNoteActive, {}))
        if (note) Destroy(note->Object());
    for (auto* pool : {&poolNoteSimple, &poolNoteMulti})
        for (const auto& note : std::exchange(*pool, {})) Destroy(note->Object());
    CreateTilesInStart();
    gameplay->PrepareNewGame();
}

// ---- pools

void NoteBoard::CreateTilesInStart() {
    for (int i = 0; i < maxCacheDefault; ++i) {
        PushToPool(CreateNoteSimple("simple_" + ToText(i)));
        PushToPool(CreateNoteMulti("multi_" + ToText(i)));
    }
}

Ref<NoteSimpleSyncOp3> NoteBoard::CreateNoteSimple(const std::string& name) const {
    return MakeNote(noteSimple, name, poolRoot);
}

Ref<NoteMultiSyncOp3> NoteBoard::CreateNoteMulti(const std::string& name) const {
    const auto note = MakeNote(noteMulti, name, poolRoot);
    if (!note) return nullptr;
    // PushToPool chooses the pool by this flag, so it must be set before the note first goes
    // there.
    note->isLongNote = true;
    // The note gets what touchEffects holds at this moment, so MakeTouchEffects has to come before
    // the pools are filled.
    note->touchKeepEffect = touchEffects;
    return note;
}

NoteBoard::Note NoteBoard::PopSimple(const std::string& name) {
    // The pool has no upper limit: if it runs dry a note is made, and that one stays in
    // circulation too. The name goes only to a note made here.
    return poolNoteSimple.empty() ? Note(CreateNoteSimple(name)) : TakeOldest(poolNoteSimple);
}

NoteBoard::Note NoteBoard::PopMulti(const std::string& name) {
    return poolNoteMulti.empty() ? Note(CreateNoteMulti(name)) : TakeOldest(poolNoteMulti);
}

// Ends all that is tied to the note before it is reset and stored. The caller must take it out of
// listNoteActive, or the same note would be on the board and in the pool.
void NoteBoard::PushToPool(const Note& objNote) {
    if (!objNote) return;
    // Else a finger would go on holding it, and a box follow it, when it comes again.
    std::erase_if(dicTouch, [&](const auto& held) { return Note(held.second) == objNote; });
    if (touchEffects) touchEffects->OnTouchUp(objNote->Object());
    for (const auto& box : boxes)
        if (box && box->noteFollow == objNote) Destroy(box->Object());
    objNote->Reset();
    (objNote->isLongNote ? poolNoteMulti : poolNoteSimple).push_back(objNote);
}

// ---- placing

float NoteBoard::HeightOf(const NoteData& data, float spawnY) const {
    // With the default spawn height of -1140 the first two terms cancel out. A note at second 2
    // with 900 units a second then lies at 1800, plus the two extra distances.
    return spawnY + fixStartHeight + data.timeAppear * Song().beginDistanceBySecond + Song().addExtraDistance +
           Config().ANDROID_ADD_DISTANCE;
}

void NoteBoard::CreateNewNote(const Shared<NoteData>& data, Vector3 spawnPos, int coffLoop, int tileIndex, int column) {
    using enum songs::Cantivo::NoteDataType;
    // Counts entries of the chart, not objects: both notes of a pair get the same index.
    ++globalIndexNote;
    const bool isLong = data->type == Multi || data->type == Dual_Multi;
    const auto place = [&](int lane, bool isSilent) {
        const auto note = isLong ? PopMulti("multi_buffer") : PopSimple("simple_buffer");
        if (!note) return note;
        note->Setup(data, spawnPos, coffLoop, tileIndex, lane, isSilent);
        note->globalIndex = globalIndexNote;
        // A note may be in the list only once, else it would be recycled twice.
        std::erase(listNoteActive, note);
        listNoteActive.push_back(note);
        return note;
    };
    const auto first = place(column, false);
    if (!first) return;
    if (data->type != Dual_Single && data->type != Dual_Multi) return AddBonusBox(first, spawnPos);

    // The second of a pair is silent, so that CheckNoteFinished asks for one new entry when the
    // pair is done, not two.
    const auto second = place(CantivoGameplayData::GetIndexOfCouple(column), true);
    first->dual_note_referen = second;
    second->dual_note_referen = first;
    if (isLong) return;
    // The pair of tile 7 is named simple_buffer71 and simple_buffer72.
    first->Object()->SetName(Format("simple_buffer{0}1", tileIndex));
    second->Object()->SetName(Format("simple_buffer{0}2", tileIndex));
}

NoteBoard::Note NoteBoard::GetLastNoteGenerate() const {
    if (listNoteActive.empty()) LogV2::LogWarning("Could return last generated note, returning null");
    return GetLastNoteActive();
}

void NoteBoard::SetEntryInActiveListNoteActive(int n) const {
    // Switches on the oldest notes; an n beyond the end of the list is cut to its length.
    for (int i = 0; i < std::min(n, GetCountNoteActive()); ++i)
        listNoteActive[static_cast<size_t>(i)]->Object()->SetActive(true);
}

// ---- boxes: one in the first pass, two in the second

void NoteBoard::ActiveBonusBoxEvent() {
    isActiveBonusBox = config::ConfigManager::Instance()->configsFrb->isActiveBoxEvent;
    if (!isActiveBonusBox) return;
    const auto& points = GameData().pointToNextStar;
    const auto between = [](int from, int to) { return to > from ? Random::Int(from, to) : from; };
    // Needs six entries in pointToNextStar. If the last three are 40, 100 and 160, the boxes are
    // due from notes drawn from 0 to 40, 40 to 100 and 100 to 160. An empty range gives its start.
    cacheIndexRandom = {between(0, points[3]), between(points[3], points[4]), between(points[4], points[5])};
}

void NoteBoard::AddBonusBox(const Note& note, Vector3 spawnPos) {
    // Once all boxes are out this switches the event off, which also keeps the index below within
    // the array.
    if (boxSpawnwed >= std::ssize(cacheIndexRandom)) isActiveBonusBox = false;
    // Pairs never get here, so a box waits for the next note that is not one: if it is due at 37
    // and 37 is a pair, 38 can carry it.
    if (!isActiveBonusBox || note->globalIndex < cacheIndexRandom[static_cast<size_t>(boxSpawnwed)]) return;
    ++boxSpawnwed;
    const auto box = Instantiate(noteBonus, lineRoot);
    box->Object()->SetName("bonus");
    box->isBonus = true;
    box->bonusType = BonusType::Diamond;
    box->Setup(note->data, spawnPos, note->coffLoop, note->tileIndex, note->indexColumn, false);
    box->noteFollow = note;
    // PushToPool destroys boxes but leaves their entries, which are cleared out here.
    std::erase(boxes, nullptr);
    boxes.push_back(box);
}

void NoteBoard::PlayAnimGetBoxEvent(Vector3 pos) const {
    if (boxController) boxController->PlayAnimation(pos);
}

// ---- scores to beat

bool NoteBoard::ShowsFriends() const { return friendPoint && !IsBattle() && !CantivoGameplayData::IsChallengeMode(); }

void NoteBoard::CanAddAvatarToNextNotes(NoteBase& notesCheck) const {
    if (ShowsFriends() && !notesCheck.isLongNote) friendPoint->GetFriendToShow(notesCheck);
}

void NoteBoard::UpdateNewPointInProgressShowFriend() const {
    if (ShowsFriends()) friendPoint->UpdateProgress();
}

// ---- a frame

void NoteBoard::ProcessUpdate() {
    const float delta = Time::SmoothDelta();
    GameData().timeInGamePlay += delta;
    if (audio1) audio1->ProcessUpdate(delta);
    MoveCamera(delta);
    std::erase(listNoteActive, nullptr);
    // Taken after the camera has moved, so that faults and finished notes are judged by what is
    // now in view.
    const auto bottom = GetBottomPosition();
    // After a fault nothing is recycled in this frame.
    if (!CheckGameOver(bottom)) CheckNoteFinished(bottom);
}

void NoteBoard::MoveCamera(float delta) {
    if (!noteCamera) return LogV2::Log("noteCamera null ??");
    const auto oldPos = noteCamera->Object()->LocalPosition();
    const auto newPos = oldPos + Vector3{0, GameData().CameraSpeed() * delta, 0};
    noteCamera->Object()->SetLocalPosition(newPos);
    cacheDeltaMove = newPos - oldPos;
}

float NoteBoard::GetTopPositionY() const { return OnBoard(topRightLocation->Position()).y; }

// The marker hangs on the camera and is converted to board units: with the camera at 2400 and a
// scale of 1.2, the bottom lies at 2000 - 960 = 1040.
Vector3 NoteBoard::GetBottomPosition() const { return OnBoard(bottomRightLocation->Position()); }

void NoteBoard::CheckNoteFinished(Vector3 vecBottom) {
    // Finished notes are gathered first, because recycling removes entries from the list and
    // GenerateNextTile2 may add some, which would upset a loop over it. The array holds references
    // of its own, so they outlast the removal.
    std::array<Note, 4> listCanReset;  // more wait for the next frame
    size_t count = 0;
    for (const auto& note : listNoteActive) {
        if (!note || !note->isFinish) continue;
        // Notes that are not finished are skipped, but the first finished one still in view ends
        // the search, as those after it in the chart lie no lower.
        if (vecBottom.y <= note->GetTopHeightForReset() || count == listCanReset.size()) break;
        listCanReset[count++] = note;
    }
    for (const auto& note : std::span(listCanReset).first(count)) {
        // Read before PushToPool, which resets the note; the same goes for its data in the next
        // line.
        const bool isSilent = note->isSilentNote;
        if (note->data->noteEvent > 5) RunRoutine(waitForLoopGame());
        std::erase(listNoteActive, note);
        PushToPool(note);
        // Comes after the push, so that the note just returned can serve for the next entry.
        if (!isSilent) gameplay->GenerateNextTile2();
    }
}

}  // namespace notemode
