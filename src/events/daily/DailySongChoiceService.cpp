/*
 * Keeps the daily choice of a song: a few locked songs are suggested, one can be selected, and
 * both hold for one game day. The state sits in one saved model, which is loaded once the song
 * catalogue is there; changes write it back before listeners are told. Suggestions are drawn from
 * locked songs not shown before, and a history carries that over the days. Scene messages start a
 * routine that waits for a quiet moment on the home or result screen and then opens the popup by
 * itself.
 */
#include "events/daily/DailySongChoiceService.h"

#include "app/MessageBus.h"
#include "app/registry/Singleton.h"
#include "assets/files/FileUtilities.h"
#include "config/ConfigManager.h"
#include "config/device/TimeHelper.h"
#include "config/device/TimeManager.h"
#include "config/flags/FeatureConfig.h"
#include "engine/base/Random.h"
#include "engine/scene/Container.h"
#include "engine/scene/ContainerBuilder.h"
#include "engine/task/Wait.h"
#include "events/daily/DailySongChoiceAnalytic.h"
#include "events/news/IngamePopupSystem.h"
#include "player/session/GlobalService.h"
#include "results/ResultSceneController.h"
#include "songs/ConfigSongDataItem.h"
#include "songs/charts/TileLessons.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/tutorials/steps/TutorialStepSystem.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/widgets/lists/SongListCells.h"

namespace events {

void DailySongChoiceModel::Describe(TypeBuilder<DailySongChoiceModel>& t) {
    using M = DailySongChoiceModel;
    t.Fields<&M::SelectedSongID, &M::SelectedSongLykID, &M::EndOfDay, &M::SuggestedSongIDs, &M::BannerPosition,
             &M::SkipCount, &M::ShownSongHistory>();
}

REGISTER_TYPE(DailySongInstaller);

void DailySongInstaller::Install(ContainerBuilder& builder) {
    // One instance serves both the class and its interface, so all users share the same model.
    builder.Register<DailySongChoiceService>(Lifetime::Singleton).AsSelf().As<IDailySongChoiceService>();
    ScriptableObjectInstaller::Install(builder);
}

void DailySongInstaller::OnContainerBuilt(Ref<Container> resolver) {
    resolver->Resolve<DailySongChoiceService>()->Start();
}

// ---- the record

Routine DailySongChoiceService::StartAsync() {
    using app::MessageBusType;
    // The catalogue must be there first, because selecting and suggesting look songs up in it.
    co_await Until([] { return bool(config::ConfigManager::Instance()->configSongData()); });
    // Loaded before the subscriptions, since OnNewDay uses the model without a null check.
    Load();
    config::TimeManager::Instance()->OnNewDay.Add(this, &DailySongChoiceService::OnNewDay);
    app::MessageBus::Subscribe(MessageBusType::OnSceneLoaded, {this, &DailySongChoiceService::OnChangeScene});
    app::MessageBus::Subscribe(MessageBusType::OnChangeScene, {this, &DailySongChoiceService::OnLeaveScene});
    EnsureValidDailyState();
    Analytic = MakeShared<DailySongChoiceAnalytic>();
    co_await DailySongChoiceAnalytic::InitAnalytic();
    // Set last, because the waiting popup takes it as the sign that the record and the analytics
    // are ready.
    isInitialized = true;
}

void DailySongChoiceService::Load() {
    // Starts from a fresh model whose day ends today, so a first start without a record does not
    // count as expired.
    _model = DailySongChoiceModel{.EndOfDay = EndOfGameDay()};
    ReadRecord(assets::GenericSaveLoad::GetStringFromFile(DATA_KEY), *_model, {.allOrNothing = true});
}

void DailySongChoiceService::Save() const { assets::GenericSaveLoad::SaveObjectToFile(*_model, DATA_KEY); }

bool DailySongChoiceService::IsExpired() const {
    return !config::TimeHelper::Lasts(_model->EndOfDay, Span::Days(1), GameTimeNow());
}

// Clears yesterday's state but draws nothing: the empty suggestions make GetSuggestedSongs draw
// later. EndOfDay stays old until songs are drawn or one is selected.
void DailySongChoiceService::EnsureValidDailyState() {
    if (!IsExpired()) return;
    _model->SuggestedSongIDs.clear();
    ResetChoiceInternal();
}

// Leaves the suggestions and the history alone; callers that want new songs see to that
// themselves.
void DailySongChoiceService::ResetChoiceInternal() {
    _model->SelectedSongID.reset();
    _model->SelectedSongLykID.clear();
    _model->SkipCount = 0;
    Save();
}

void DailySongChoiceService::OnNewDay(DateTime) {
    ResetChoiceInternal();
    RefreshSuggestedSongs();
}

// ---- the choice

bool DailySongChoiceService::HasSelectedSongToday() {
    // The song is looked up as well, since a saved choice may have left the catalogue since.
    return _model && _model->SelectedSongID && !IsExpired() && CatalogueSong(*_model->SelectedSongID);
}

// An empty choice equals no id. The comparison comes first, so the catalogue is searched only for
// the matching song.
bool DailySongChoiceService::IsSongOfTheDay(int id) {
    return _model && _model->SelectedSongID == id && HasSelectedSongToday();
}

std::optional<player::PlayerDataModel::SongPair> DailySongChoiceService::GetSelectedSong() {
    if (!HasSelectedSongToday()) return std::nullopt;
    return {{*_model->SelectedSongID, _model->SelectedSongLykID}};
}

void DailySongChoiceService::SelectSong(int songId) {
    const auto song = CatalogueSong(songId);
    // An unknown id changes nothing and raises no event.
    if (!_model || !song) return;
    _model->SelectedSongID = songId;
    _model->SelectedSongLykID = song->lykID;
    _model->EndOfDay = EndOfGameDay();
    _model->SkipCount = 0;
    // Saved before the event, so that listeners already find the new choice in place.
    Save();
    OnSongSelected.Raise(songId, song->lykID);
}

void DailySongChoiceService::SkipSong() {
    if (!_model) return;
    // Only counts; the suggestions stay, and a later selection sets the count back to 0.
    ++_model->SkipCount;
    Save();
    OnSongSkipped.Raise();
}

// ---- suggestions

namespace {

// By chance, but a player who knows few kinds of tile gets songs that explain little.
void Draw(std::vector<SongRow>& rows) {
    // The shuffle has to come first, as it would otherwise undo the sorting.
    Random::Shuffle(rows);
    songs::TileLessons::GentlestFirst(rows);
}

// Takes the rows by value, so the caller's list stays whole.
std::vector<SongRow> Without(const std::vector<int>& ids, std::vector<SongRow> rows) {
    std::erase_if(rows, [&](const SongRow& row) { return std::ranges::count(ids, row->id) > 0; });
    return rows;
}

Shared<navigation::BaseCellData> CellOfOpenCopy(const songs::ConfigSongDataItem& song) {
    const auto cell = MakeShared<navigation::DataCellSong>();
    cell->Type = navigation::TypeCell::SongNormal;
    cell->CollapseOthers = true;
    // The song is copied because the changes below open it for this popup only; the catalogue's
    // own entry stays locked.
    cell->configSongDataItem = MakeShared<songs::ConfigSongDataItem>(song);
    cell->configSongDataItem->levelUnlock = 0;
    cell->configSongDataItem->SetTypes_S(songs::SongTypes::SOTD_POPUP);
    cell->configSongDataItem->SubSongs.clear();  // they have ids of their own, which stay locked
    return cell;
}

}  // namespace

void DailySongChoiceService::RefreshSuggestedSongs() {
    constexpr size_t window = 20;  // songs further down wait for their turn
    auto& history = _model->ShownSongHistory;
    _model->SuggestedSongIDs.clear();
    const auto locked = LockedSongs();
    // With nothing left to unlock, the empty list is saved and no event is raised.
    if (locked.empty()) return Save();

    auto fresh = Without(history, locked);
    // Every locked song has been shown, so the history is cleared and a new round begins with all
    // of them.
    if (fresh.empty()) {
        history.clear();
        fresh = locked;
    }
    // Cut before the draw, so that chance works within the window: of 50 locked songs with 8 in
    // the history, 42 are fresh, the first 20 take part, and at most SUGGESTED_COUNT remain.
    fresh.resize(std::min(fresh.size(), window));
    Draw(fresh);
    fresh.resize(std::min(fresh.size(), SUGGESTED_COUNT));

    auto& ids = _model->SuggestedSongIDs;
    for (const auto& row : fresh) ids.push_back(row->id);
    // What is suggested now counts as shown, whether or not the player picks it.
    history.insert(history.end(), ids.begin(), ids.end());
    _model->EndOfDay = EndOfGameDay();
    _model->SkipCount = 0;
    Save();
    OnSuggestedSongsRefreshed.Raise(ids);
}

IDailySongChoiceService::Cells DailySongChoiceService::GetSuggestedSongs() {
    if (!_model) return {};
    EnsureValidDailyState();  // midnight may have passed unannounced
    // If even one saved song has left the catalogue, the whole set is drawn again.
    const auto isGone = [](int id) { return !CatalogueSong(id); };
    if (_model->SuggestedSongIDs.empty() || std::ranges::any_of(_model->SuggestedSongIDs, isGone))
        RefreshSuggestedSongs();

    // One that the player has got meanwhile gives way to another, each time anew.
    auto ids = _model->SuggestedSongIDs;
    const auto locked = LockedSongs();
    Cells cells;
    for (int& id : ids) {
        if (!std::ranges::count(locked, id, [](const SongRow& row) { return row->id; })) {
            // The ids already hold earlier replacements, so two places cannot get the same song.
            // If 3 and 9 of 3, 7, 9 are owned and 3 becomes 12, the draw for 9 leaves out 12.
            auto others = Without(ids, locked);
            // No other locked song is left, so this place is dropped and the result gets shorter.
            if (others.empty()) continue;
            Draw(others);
            id = others.front()->id;
        }
        if (const auto song = CatalogueSong(id)) cells.push_back(CellOfOpenCopy(*song));
    }
    return cells;
}

// ---- the popup that comes unasked

void DailySongChoiceService::OnChangeScene(const app::Message& message) {
    using Screen = navigation::Scenes;
    // A message without a screen reads as the splash screen, which the check below turns away.
    const auto scene = message.data.Get<Screen>(Screen::SplashScreen);
    if (app::Singleton::FeatureConfig()->DailySongChoiceSOTDConfig.IsEnabled() &&
        (scene == Screen::MergeSceneUI_3 || scene == Screen::ResultUI))
        ShowSOTDPopup();
}

// It must not fall into the next song, so it waits for the next home or result.
void DailySongChoiceService::OnLeaveScene(const app::Message&) {
    // Only a popup that is still waiting is taken back; one that was already opened stays marked
    // as shown.
    if (!comingPopup.Running()) return;
    comingPopup.Stop();
    HasShownSotdPopup = false;
}

void DailySongChoiceService::ShowSOTDPopup() {
    // Needs at least two started songs, and comes once unless OnLeaveScene resets the mark.
    if (player::GlobalService::Instance()->CountSongStart() <= 1 || *HasShownSotdPopup) return;
    // Marked before the wait, so that another scene message does not start a second routine.
    HasShownSotdPopup = true;
    comingPopup = runner.RunRoutine(ShowSOTDPopupAsync());
}

Routine DailySongChoiceService::ShowSOTDPopupAsync() {
    // Coming from the splash screen it waits at least one second, from any other at least three,
    // as the pause below is added.
    if (navigation::SceneManager::Instance()->BeforeScene != navigation::Scenes::SplashScreen) co_await Seconds(2);
    co_await Until([this] { return isInitialized; });
    co_await Seconds(1);
    // Without a result screen there is nothing to wait for; with one, its presentation has to be
    // over.
    const auto isPresenting = [] {
        const auto result = results::ResultSceneController::Instance();
        return result && !result->HasPresented();
    };
    // Looks again each second until the result, the tutorial and other popups have all made way.
    while (isPresenting() || navigation::TutorialStepSystem::IsRunning() || *IngamePopupSystem::IsShowing)
        co_await Seconds(1);
    // Checked only now, because the player may have chosen or unlocked songs during the wait. The
    // mark stays set, so no further try follows.
    if (HasSelectedSongToday() || LockedSongs().empty()) co_return;
    navigation::SV_Root::Instance()->LoadPopup(navigation::PopupID::SongOfTheDayPopup,
                                               DailySongChoiceContext{Ref<IDailySongChoiceService>(this), true}, true,
                                               1);
}

}  // namespace events
