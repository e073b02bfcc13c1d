/*
 * Holds one profile in memory, reads it on first use, and lets the other methods change it through
 * GetPlayerData. Changes reach the disk by Save, which waits and gathers them, or by the ForceSave
 * methods; both ways end in Write, which drops a waiting save and clears the change mark. A cloud
 * profile either replaces the object (SetDataFromServer) or is copied into it value by value
 * (ResetPlayerData). Install days, sessions, tapped songs and the tutorial's end are kept in
 * Settings instead, so they do not change with the profile. Listeners hear of new balances and
 * profiles over the MessageBus, after the values are in place.
 */
#include "player/profile/PlayerDataService.h"

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "app/MessagePayloads.h"
#include "app/registry/Singleton.h"
#include "assets/files/FileUtilities.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/device/TimeHelper.h"
#include "config/flags/FeatureConfig.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/MenuConfig.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/data/Saves.h"
#include "engine/data/Settings.h"
#include "engine/scene/Container.h"
#include "engine/scene/LifetimeScope.h"
#include "player/SavedRecord.h"
#include "player/level/IPlayerLevelService.h"
#include "player/session/GlobalService.h"
#include "player/session/LogActionService.h"
#include "rankings/tournaments/TournamentPopup.h"
#include "social/account/SignInWithAppleHelper.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/catalogue/GenreController.h"
#include "start/GameInitializer.h"
#include "start/roots/RootScopes.h"
#include "ui/navigation/tutorials/welcome/SkipTutorial.h"

namespace player {

using analytics::AnalyticsHelper;
using app::MessageBus;
using app::MessageBusType;
using assets::FileUtilities;
using config::ConfigManager;
using config::GameConst;

REGISTER_COMPONENT(PlayerDataService);

void PlayerDataService::Describe(TypeBuilder<PlayerDataService>& t) {
    t.Base<SingletonMono>();
    t.ConstructOptional<&PlayerDataService::Construct>();
}

namespace {

constexpr std::string_view FileName = GameConst::USER_DATA_PROFILE;

// Gives the bare list of ids a named field, so that it can be written and read as a record under
// TAP_UNIQUE.
struct ListTappedStart {
    std::vector<int> songs;
    static void Describe(TypeBuilder<ListTappedStart>& t) { t.Fields<&ListTappedStart::songs>(); }
};

// Whole, or what fits into a profile; none for a text that is no profile at all.
Shared<PlayerDataModel> ReadProfile(const std::string& text, bool whole) {
    auto profile = MakeShared<PlayerDataModel>();
    const bool isRead = ReadRecord(text, *profile, {.allOrNothing = whole, .source = std::string(FileName)});
    return isRead ? profile : nullptr;
}

template <class Key>
PlayerDataService::Counts<Key> Sorted(const Dictionary<Key, int>& counts) {
    // A dictionary cannot be sorted in place, so its pairs are copied. The stable sort leaves
    // equal counts in the order in which the dictionary gave them.
    PlayerDataService::Counts<Key> sorted(counts.begin(), counts.end());
    std::ranges::stable_sort(sorted, std::greater(), &std::pair<Key, int>::second);
    return sorted;
}

}  // namespace

// ---- the profile and its file

void PlayerDataService::Init() {
    // The flag is raised before anything is loaded, so a GetPlayerData call made during the
    // loading returns at once instead of starting Init again.
    if (std::exchange(isInit, true)) return;
    app::LogV2::Log("Init Player Data service");
    LoadPlayerData();
    playerData->SetService(this);
    playerData->SetupDeviceInfo();
    // A missing or unreadable setting gives an empty list, not a failure.
    tapped = ReadRecord<ListTappedStart>(Settings::GetText(GameConst::TAP_UNIQUE)).value_or(ListTappedStart()).songs;
    CaculateInstallDay();
    CalculateInstallDay0h(true);
}

// Each text offered is first read strictly, and a full success ends the search. The first one that
// can be read in part is remembered, but used only when no text passes whole. With neither, the
// player starts with a new profile.
void PlayerDataService::LoadPlayerData() {
    Shared<PlayerDataModel> readable;
    const auto read = [&](const std::string& text) {
        playerData = ReadProfile(text, true);
        if (!playerData && !readable) readable = ReadProfile(text, false);
        return playerData != nullptr;
    };
    if (ReadSavedText(std::string(FileName), read)) return;
    playerData = readable;
    if (!playerData) return InitNewData();
    ForceSave(true);  // the file has been set aside, and the next start would find none
}

void PlayerDataService::InitNewData() {
    isNewUser = true;
    playerData = MakeShared<PlayerDataModel>(Ref<PlayerDataService>(this));
    // Save returns early while is_need_save is false, so the profile has to be marked before it is
    // called.
    playerData->NeedSaveOnly();
    Save();
}

// The reference is to the member itself: after SetDataFromServer it leads to the new profile,
// while a copied pointer still holds the old one.
const Shared<PlayerDataModel>& PlayerDataService::GetPlayerData() {
    Init();
    return playerData;
}

void PlayerDataService::Save() {
    // A waiting save takes later changes along, because the profile is turned into text only when
    // it fires. Changes at 0 and 1.5 seconds give one write at 2 seconds; the second does not push
    // it back.
    if (laterSave.IsPending() || !IsCheckNeedSave()) return;
    laterSave = AfterReal(this, 2, [this] { ForceSave(true); });
}

void PlayerDataService::ForceSave(bool isForce) {
    if (playerData && (isForce || playerData->is_need_save)) Write(true);
}

// Writes even when nothing is marked as changed. The sync mark is cleared first so that the
// written profile carries the cleared value.
void PlayerDataService::ForceSaveButNotNeedSync() {
    if (!playerData) return;
    playerData->is_need_sync = false;
    Write(false);
}

// Expects a loaded profile; both callers check for it. Cancelling the waiting save keeps the same
// state from being written twice.
void PlayerDataService::Write(bool isEncoded) {
    laterSave.Cancel();
    playerData->is_need_save = false;
    // The value is taken out only while the text is made and is put back afterwards, so memory
    // keeps it and the file does not. The text removed includes the comma, so it matches only
    // while another field follows this one.
    const auto older = std::exchange(playerData->last_song_played_id, std::nullopt);  // only the cloud still has it
    auto text = Replace(WriteRecord(*playerData), R"("last_song_played_id":null,)", "");
    playerData->last_song_played_id = older;
    WriteSavedText(std::move(text), std::string(FileName), isEncoded);
}

// It lives as long as the game, whoever has made it: another one would begin with what was saved last.
void PlayerDataService::OnCreate() {
    if (!Object()->Parent()) Scenes::KeepAcrossScenes(Object());
    // Unforced, so a general save costs no file write when the profile has no changes.
    Saves::OnSaving.Add(this, [this] { ForceSave(false); });
}

void PlayerDataService::OnPauseApp(bool paused) {
    if (paused) ForceSave(false);
}

namespace {

// A server's numbers are not taken on trust.
void KeepInRange(PlayerDataModel& profile) {
    // Only lower bounds are set: a level of 0 becomes 1 and -50 coins become 0, while large values
    // pass unchanged.
    profile.level = std::max(profile.level, 1);
    profile.exp_next_level = std::max(profile.exp_next_level, 0);
    profile.ruby = std::max(profile.ruby, 0);
    profile.coin = std::max(profile.coin, 0);
}

}  // namespace

void PlayerDataService::SetDataFromServer(Shared<PlayerDataModel> newPlayer) {
    if (!newPlayer) return;
    // A copy of the shared pointer, which keeps the old profile alive while its values are carried
    // over and playerData is replaced.
    const auto local = GetPlayerData();
    const auto& oldSync = *local->SyncLocalData();
    auto& newSync = *newPlayer->SyncLocalData();
    KeepInRange(*newPlayer);

    // A list of one song or none counts as no history, so the device's list is kept; from two
    // songs on the cloud's list stands.
    if (newSync.songFirstPlayed.size() <= 1) newSync.songFirstPlayed = oldSync.songFirstPlayed;
    if (!newSync.shopData) newSync.shopData = oldSync.shopData;
    newSync.current_game_time = oldSync.current_game_time;  // else the clock would jump back
    // An empty id means the cloud's copy has no tournament state of its own to keep, so the whole
    // group comes from the device. With a different id the cloud's values stay and a tournament
    // check is asked for; with the same id the flag is left as it was.
    if (newPlayer->appsflyer_id.value_or("").empty()) {
        newPlayer->appsflyer_id = local->appsflyer_id;
        newPlayer->tournament_id = local->tournament_id;
        newPlayer->crownsTournament = local->crownsTournament;
        newPlayer->crownsOldTournament = local->crownsOldTournament;
        newPlayer->claimedPersonalReward = local->claimedPersonalReward;
        newPlayer->oldClaimedPersonalReward = local->oldClaimedPersonalReward;
        newPlayer->first_score = local->first_score;
        rankings::TournamentPopup::needCheckTournament = false;
    } else if (newPlayer->appsflyer_id != local->appsflyer_id) {
        rankings::TournamentPopup::needCheckTournament = true;
    }
    // The quests and their cycle move as a pair, so that the cycle belongs to the quests beside
    // it.
    if (!newPlayer->currentQuests) {
        newPlayer->currentQuests = local->currentQuests;
        newPlayer->questCycle = local->questCycle;
    }
    newPlayer->userFirstPlayDate = local->userFirstPlayDate;
    newPlayer->firstDateSOTD = local->firstDateSOTD;
    newPlayer->sotdList = local->sotdList;
    if (newPlayer->kidModeAvatarId == 0) newPlayer->kidModeAvatarId = local->kidModeAvatarId;
    if (newPlayer->kidProfileName.empty()) newPlayer->kidProfileName = local->kidProfileName;
    newPlayer->countGenre = local->countGenre;
    newPlayer->countAlbums = local->countAlbums;
    newPlayer->countArtist = local->countArtist;
    newPlayer->device_sync_name = local->DeviceSyncName();  // tells this device's uploads from the others'

    // newPlayer is empty after the move, so the service is set through playerData. Both come
    // before the messages, so that listeners who ask for the profile get the new one.
    playerData = std::move(newPlayer);
    playerData->SetService(this);
    MessageBus::Announce({MessageBusType::UserDataChanged});
    MessageBus::Announce({MessageBusType::LifeChanged});
}

void PlayerDataService::ResetPlayerData(const CloudLoginResult& result) {
    if (!result.data) return;
    // A copy, so that bringing the numbers into range leaves the caller's result as it came.
    auto server = *result.data;
    KeepInRange(server);
    // The existing object is filled instead of replaced, so pointers to the profile held elsewhere
    // stay good and the fields not named below keep the device's values.
    auto& profile = *GetPlayerData();
    profile.device_id = server.device_id;
    profile.index_update = server.index_update;
    profile.level = server.level;
    profile.exp_next_level = server.exp_next_level;
    profile.SetRuby(server.ruby);
    profile.coin = server.coin;
    profile.song_buy = server.song_buy;
    profile.songpack_buy = server.songpack_buy;
    profile.gacha_key = server.gacha_key;
    profile.SetElo_system(server.elo_system);
    profile.favorite = server.favorite;
    profile.favoriteKid = server.favoriteKid;
    profile.online_win = server.online_win;
    profile.online_lose = server.online_lose;
    // These values have just come from the server, so they are stored without asking for an
    // upload.
    ForceSaveButNotNeedSync();
    MessageBus::Announce({MessageBusType::UserDataChanged});
}

std::optional<int> PlayerDataService::GetPlayerLevelAPI() {
    if (!app::Singleton::FeatureConfig()->PlayerLevelConfig.IsEnabled()) return std::nullopt;
    // The service found is kept for later calls. A failed search is not remembered, so a call made
    // before the root scope is ready gives none and a later one can still succeed.
    if (!_playerLevelService) {
        // The levels live in the game's root scope, which lies below the one that has made this service.
        const auto scenes = Object()->GetInParents<app::ISceneRootScopeAdapter>();
        const auto resolver = scenes ? scenes->GetRoot()->GetContainer() : _resolver;
        if (resolver) _playerLevelService = resolver->TryResolve<IPlayerLevelService>();
    }
    return _playerLevelService ? std::optional(_playerLevelService->GetPlayerLevel()) : std::nullopt;
}

// ---- the tutorial

namespace {

// Where the first songs are chosen by the player, the tutorial ends with 2, else with 1. Who skips it has 2 everywhere.
int DoneTutorial() {
    const auto& flow = ConfigManager::Instance()->configsFrb->TutorialFlow;
    return flow && flow->NeedRearrange() ? 2 : 1;
}

}  // namespace

// A skipped tutorial wins even over forceTutorial. A missing setting reads as -1 and is never
// done. Where the flow ends with 2, a saved 1 is not enough; where it ends with 1, a saved 2 still
// counts.
bool PlayerDataService::isTutorialDone() {
    if (navigation::SkipTutorial::isSkipped()) return true;
    const int state = Settings::GetInt(GameConst::IS_NEW_USER, -1);
    return !forceTutorial && (state == 2 || state == DoneTutorial());
}

void PlayerDataService::SetTutorialDone(bool value) {
    // False does not touch the setting, which is what isTutorialDone reads.
    if (value) Settings::SetInt(GameConst::IS_NEW_USER, DoneTutorial());
    _isTurorialDone = value;
}

// The profile's stars are asked for last, so the profile is not loaded for this when the flow or
// the setting already rules it out.
void PlayerDataService::RecallTutorial() {
    // A tutorial of two songs counts the records by itself.
    if (DoneTutorial() == 1 && Settings::GetInt(GameConst::IS_NEW_USER, -1) < 1 && GetPlayerData()->GetTotalStar() > 0)
        SetTutorialDone(true);
}

int PlayerDataService::Tutorial2Step() { return std::max(GetPlayerData()->tutorial2Step, tempTutorial2Step); }

void PlayerDataService::SetTutorialState(bool isDone) {
    // With true, step 0 and forceTutorial go together: the flag makes isTutorialDone answer false
    // although the saved setting still says done.
    SetTutorial2Step(isDone ? 0 : 2);
    forceTutorial = isDone;
    GlobalService::Instance()->onBoardingStep = isDone;
}

// ---- days and sessions since the installation

void PlayerDataService::CaculateInstallDay() {
    const auto now = DateTime::Now();
    const auto last = Settings::GetText("CACHE_DAY");
    session_in_day = Settings::GetInt("CACHE_SESSION_IN_DAY") + 1;
    install_day = Settings::GetInt("CACHE_DAY_INSTALL");
    if (last.empty()) {
        install_day = 0;
        session_in_day = 1;
    } else if (const auto ticks = ParseLong(last).value_or(0)) {
        // The time is measured from the previous call, since CACHE_DAY is rewritten below each
        // time. Starts 20 hours apart add 0 days, and 50 hours add 2.
        const int days = (now - DateTime::FromTicks(ticks)).Day();
        // A clock set back gives negative days. With install_day 3, a step of -2 leaves day 1 and
        // the session count goes on; a step of -5 would fall below 0, so day 3 is kept and the
        // sessions begin again at 1.
        if (days > 0 || install_day + days < 0) session_in_day = 1;
        if (install_day + days >= 0) install_day += days;
    }
    Settings::SetInt("CACHE_SESSION_IN_DAY", session_in_day);
    Settings::SetText("CACHE_DAY", ToText(now.Ticks()));
    Settings::SetInt("CACHE_DAY_INSTALL", install_day);
    Settings::Flush();
}

void PlayerDataService::CalculateInstallDay0h(bool nextSession) {
    const auto now = DateTime::Now();
    const auto saved = Settings::GetText("CACHE_DAY_0H");
    // The flag adds 1 or 0, so a check made in the middle of a session can move the day on without
    // counting another session.
    session_in_day_0h = Settings::GetInt("CACHE_SESSION_IN_DAY_0H") + nextSession;
    install_day_0h = Settings::GetInt("CACHE_DAY_INSTALL_0H");
    if (saved.empty()) {
        install_day_0h = 0;
        session_in_day_0h = 1;
    } else if (const auto ticks = ParseLong(saved).value_or(0)) {
        const auto last = DateTime::FromTicks(ticks);
        // With the clock behind the last saved time, the day is left alone and only the sessions
        // start again; the earlier time is then saved as the new base.
        if (now < last || install_day_0h < 0) {
            session_in_day_0h = 1;
        } else if (config::TimeHelper::IsNextDay(last, now)) {
            session_in_day_0h = 1;
            // Dates are compared without their hours: from 23:50 to 00:10 is one day, though only
            // 20 minutes have passed. The lower bound of 1 makes the day advance whenever
            // IsNextDay says so.
            install_day_0h += std::max((now.Date() - last.Date()).Day(), 1);
            // Still false at the first count of a run, so these two logs are made only when a new
            // day is found while the game has stayed open.
            if (from_yesterday) {
                app::GameInitializer::CheckAndLogRetention();
                AnalyticsHelper::LogNormalAnalytic("notkillapp");
            }
        }
    }
    from_yesterday = true;
    Settings::SetInt("CACHE_SESSION_IN_DAY_0H", session_in_day_0h);
    Settings::SetText("CACHE_DAY_0H", ToText(now.Ticks()));
    Settings::SetInt("CACHE_DAY_INSTALL_0H", install_day_0h);
    Settings::Flush();
}

// ---- what was played

bool PlayerDataService::IsTapStarted(int songId) const { return std::ranges::count(tapped, songId) > 0; }
int PlayerDataService::GetTappedCount() const { return int(tapped.size()); }

// Init must have run, because the whole setting is rewritten from tapped. The id is added without
// a search, so a caller who wants GetTappedCount to count different songs asks IsTapStarted first.
void PlayerDataService::SetTapStarted(int songId) {
    tapped.push_back(songId);
    Settings::SetText(GameConst::TAP_UNIQUE, WriteRecord(ListTappedStart{tapped}));
}

// Either id is enough for a match. An id of 0 or less and an empty lykID are left out, else songs
// lacking them would match one another. The pointer leads into the list and holds only until
// entries are added or removed.
SongHistoryData* PlayerDataService::FindPlayed(int songID, std::string_view lykID) {
    auto& played = GetPlayerData()->listSongPlayed;
    const auto entry = std::ranges::find_if(played, [&](const SongHistoryData& one) {
        return (songID > 0 && one.songID == songID) || (!lykID.empty() && one.lykID == lykID);
    });
    return entry == played.end() ? nullptr : &*entry;
}

void PlayerDataService::AddSongPlayed(int songID, const std::string& lykID) {
    const auto now = GlobalService::Instance()->GetCurrentServerTimeWithTimeZone();
    const auto seconds = (now - DateTime(1970, 1, 1)).ticks / Span::PerSecond;
    if (auto* known = FindPlayed(songID, lykID)) {
        known->lastTimePlayed = seconds;
        return;
    }
    auto& played = GetPlayerData()->listSongPlayed;
    // One entry goes before another comes, so the list stops growing. The one removed has the
    // smallest lastTimePlayed, wherever it stands: a replayed song keeps its place in the list but
    // gets a new time.
    if (played.size() > GameConst::LIMIT_LIST_SONG_PLAYED)
        played.erase(std::ranges::min_element(played, {}, &SongHistoryData::lastTimePlayed));
    played.push_back({songID, lykID, seconds});
}

void PlayerDataService::CaculateCategoryPosition(GAME_PLAY_MODE, const Song& song) {
    if (!song) return;
    // Only a list that already holds the song is changed: it is taken out and put back at the end.
    // This happens at every play, before the check for a first one.
    for (auto* list : {&OnlinePos, &PopularPos})
        if (std::erase(*list, song)) list->push_back(song);
    // The history is limited, so a song that has dropped out of it is counted as new again.
    if (FindPlayed(song->id, song->lykID)) return;

    auto& profile = *GetPlayerData();
    if (!song->artistId.empty()) ++profile.countArtist[song->artistId];
    const auto genre = Lower(song->genre);
    // The first known genre found inside the song's text gets the count, and only that one. For
    // "Pop Rock" with Rock listed before Pop, Rock is counted. Case is ignored in the search, but
    // the key keeps the known spelling.
    for (const auto& known : songs::GenreController::SortedGenre()) {
        if (known->genre.empty() || genre.find(Lower(known->genre)) == genre.npos) continue;
        ++profile.countGenre[known->genre];
        break;
    }
    // The fakePackid steps in when packid is not above 0; if neither is, no album is counted.
    if (const int album = song->packid > 0 ? song->packid : song->fakePackid; album > 0) ++profile.countAlbums[album];
}

PlayerDataService::Counts<std::string> PlayerDataService::GetSortedGenrePlayed() {
    return Sorted(GetPlayerData()->countGenre);
}
PlayerDataService::Counts<int> PlayerDataService::GetSortedAlbumPlayed() {
    return Sorted(GetPlayerData()->countAlbums);
}
PlayerDataService::Counts<std::string> PlayerDataService::GetSortedArtistPlayed() {
    return Sorted(GetPlayerData()->countArtist);
}

void PlayerDataService::AddSongRecommendPlayed(int id) {
    auto& played = GetPlayerData()->dailyMix_ListSongPlayed;
    if (!std::ranges::count(played, id)) played.push_back(id);
}

// ---- currencies

void PlayerDataService::AddCoin(int value, Callback<>) {
    // Nothing is logged or announced for 0, and oldCoin keeps the balance from before the last
    // real change.
    if (value == 0) return;
    const auto& data = GetPlayerData();
    oldCoin = data->Coin();
    data->SetCoin(oldCoin + value);
    // This total only grows: 100 coins with a value of -30 ask for a balance of 70 and leave it
    // alone.
    if (value > 0) data->SetCoinAchive(data->CoinAchive() + value);
    Save();
    const auto actions = LogActionService::Instance();
    value < 0 ? actions->LogCoinSpent(-value) : actions->LogReceiveCoin(value);
    // The balance is read back from the profile, so listeners get what was stored, not what was
    // asked for.
    MessageBus::Announce({MessageBusType::CoinChanged, app::ChangedData{oldCoin, data->Coin()}});
    AnalyticsHelper::AddFirebaseUserProperties("Cown", ToText(data->Coin()));
    AnalyticsHelper::AddFirebaseUserProperties("Ccol", ToText(data->CoinAchive()));
}

void PlayerDataService::AddRuby(int value, bool isDelay) {
    const auto& data = GetPlayerData();
    const int before = data->Ruby();
    // The negative value is added as it is, so rubies_spend runs downwards: spending 20 takes it
    // from -50 to -70. A value of 0 takes the other branch and is still announced.
    if (value < 0)
        data->SetRubiesSpend(data->rubies_spend + value);
    else
        data->SetRubiesAchive(data->rubies_achive + value);
    data->SetRuby(before + value);
    Save();
    // The delay concerns only which message is sent; the balance has already changed, and the old
    // amount travels along for display.
    MessageBus::Announce({isDelay ? MessageBusType::DiamondChangedDelayForMenuShow : MessageBusType::DiamondChanged,
                          app::ChangedData{before, data->Ruby()}});
    AnalyticsHelper::AddFirebaseUserProperties("Rown", ToText(data->Ruby()));
    AnalyticsHelper::AddFirebaseUserProperties("Rcol", ToText(data->rubies_achive));
}

void PlayerDataService::AddGachaKey(int value) {
    // Taking more than there are leaves 0: 2 keys with a value of -5 give 0.
    GetPlayerData()->SetGacha_key(std::max(GetGachaKey() + value, 0));
    Save();
    MessageBus::Announce({MessageBusType::GachaKeyChange});
}

// ---- battles and the linked account

void PlayerDataService::AddWinLoseOnlineResult(bool isWin) {
    GetPlayerData()->UpdateWinLose(isWin);
    Save();
}

std::string PlayerDataService::RecentRoomNum() {
    // The age is checked only on reading, so no timer is needed; at exactly ten minutes the room
    // is still returned.
    if (DateTime::Now() - updateRoomRecent > Span::Minutes(10)) recentRoomNum.clear();
    return recentRoomNum;
}

void PlayerDataService::SetRecentRoomNum(std::string room) {
    recentRoomNum = std::move(room);
    updateRoomRecent = DateTime::Now();
}

void PlayerDataService::LinkFacebook(const Json& data) {
    auto& profile = *GetPlayerData();
    // A name missing from the data leaves the profile's earlier value alone, so a partial answer
    // does not wipe the rest.
    const auto take = [&](std::string_view name, void (PlayerDataModel::*set)(std::string)) {
        if (data.Has(name)) (profile.*set)(data[name].ToText());
    };
    take("name", &PlayerDataModel::SetFacebookName);
    take("first_name", &PlayerDataModel::SetFacebookFirstName);
    take("middle_name", &PlayerDataModel::SetFacebookMiddleName);
    take("last_name", &PlayerDataModel::SetFacebookLastName);
    take("id", &PlayerDataModel::SetFacebookId);
    take("email", &PlayerDataModel::SetEmail);
    if (data.Has("location")) profile.SetFacebookLocation(data["location"]["name"].Text());
    Save();
}

void PlayerDataService::UnlinkFacebook() {
    auto& profile = *GetPlayerData();
    // The same seven fields that LinkFacebook can fill. One added there has to be added here too,
    // or it would outlive the unlinking.
    for (const auto set :
         {&PlayerDataModel::SetFacebookName, &PlayerDataModel::SetFacebookFirstName,
          &PlayerDataModel::SetFacebookMiddleName, &PlayerDataModel::SetFacebookLastName,
          &PlayerDataModel::SetFacebookLocation, &PlayerDataModel::SetFacebookId, &PlayerDataModel::SetEmail})
        (profile.*set)("");
    Save();
}

bool PlayerDataService::IsLoggedIn() {
    // Reads the member directly, so asking does not load the profile; before Init the answer is
    // false.
    return playerData && !playerData->facebook_id.empty() && social::SignInWithAppleHelper::IsLoggedIn();
}

// ---- questions

Shared<PlayerSongModel> PlayerDataService::GetSongData(const Song& song) {
    // Null for no song; GetNumberOfStars turns a null record into -1, which keeps "no record"
    // apart from 0 stars.
    return song ? GetPlayerData()->GetPlayerSongData(song->GetCorrectSongId()) : nullptr;
}

int PlayerDataService::GetNumberOfStars(const Song& song) {
    const auto record = GetSongData(song);
    return record ? record->star : -1;
}

bool PlayerDataService::GetDevMode() const { return Settings::GetInt(config::GameConst::GM_TOOL_DEV_MODE) == 1; }
bool PlayerDataService::IsUseTestSongList() const { return Settings::GetInt("gm_tool_use_test_song_list") == 1; }

bool PlayerDataService::IsHideBottomBar() {
    // Developer mode shows the bar at any level. Otherwise, with levelShowBottomBar at 3, level 2
    // hides it and level 3 shows it.
    return !GetDevMode() && GetPlayerData()->LevelNew() < ConfigManager::Instance()->configsFrb->levelShowBottomBar;
}

PlayerDataService::Song PlayerDataService::GetRandomSongUserCollected() {
    const auto& catalogue = ConfigManager::Instance()->configSongData();
    // Without a catalogue the list is empty, which gives no song and keeps Pick from being called
    // on an empty list.
    const auto collected = catalogue ? catalogue->GetAllSongNewCollected() : SongList();
    return collected.empty() ? nullptr : Random::Pick(collected);
}

}  // namespace player
