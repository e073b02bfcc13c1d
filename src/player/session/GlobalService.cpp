#include "player/session/GlobalService.h"

#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/data/Settings.h"
#include "player/profile/PlayerDataService.h"
#include "songs/ConfigSongDataItem.h"

namespace player {

REGISTER_COMPONENT(GlobalService);

Static<Callback<>> GlobalService::OnConflictDataWhenLogin;

void GlobalService::Describe(TypeBuilder<GlobalService>& t) { t.Base<SingletonMono>(); }

void GlobalService::OnFrame() { timeInGame += Time::Delta(); }

// ---- the song being played

void GlobalService::SetSongToPlay(const Song& song, std::string_view themes, GAME_PLAY_MODE mode, std::string from,
                                  std::string customSongPlayType) {
    bgIdxMoodChange = 0;
    SetCurrentSongPlay(song);
    songPlayFrom = from;
    actionPhaseThemes = Upper(Trim(themes));
    playmode = mode;
    SetUpSongPlayType(song, mode, std::move(customSongPlayType), std::move(from));
    ResetDataForNewGame();
}

GlobalService::Song GlobalService::CurrentSongPlay() { return currentSongPlay; }

void GlobalService::SetCurrentSongPlay(const Song& song) {
    currentSongPlay = song;
    if (song) listIdSongPlayed.push_back(song->id);
}

void GlobalService::SetUpSongPlayType(const Song&, GAME_PLAY_MODE, std::string customSongPlayType, std::string from) {
    if (!customSongPlayType.empty())
        CurrentSongPlayType = std::move(customSongPlayType);
    else if (!from.empty())
        CurrentSongPlayType = std::move(from);
}

void GlobalService::ResetDataForNewGame() { boxEventInGame = 0; }

void GlobalService::SetCurrentSessionSongPlay(Shared<songs::Session> session) {
    previousSessionSongPlay = std::exchange(currentSessionSongPlay, std::move(session));
}

bool GlobalService::IsSongOfTheDay(std::string_view, int) { return false; }
std::optional<GlobalService::SongPair> GlobalService::songOfTheDayID() { return std::nullopt; }
int GlobalService::sotdPosition() { return 2; }
DateTime GlobalService::endOfSOTD() { return DateTime::Today().AddDays(1); }

// ---- counters

namespace {

int Counted(std::string_view key, bool addOne) {
    const int count = Settings::GetInt(key) + addOne;
    if (addOne) Settings::SetInt(key, count);
    return count;
}

}  // namespace

int GlobalService::CountSongStart() { return Settings::GetInt("CountSongStart"); }
void GlobalService::SetCountSongStart(int count) { Settings::SetInt("CountSongStart", count); }
int GlobalService::GetSongStartTotal(bool addOne) { return Counted("song_start_total", addOne); }
int GlobalService::GetSongStartUnique(bool addOne) { return Counted("song_unlock", addOne); }
int GlobalService::GetSongStartUniqueRecommend(bool addOne) { return Counted("Song_start_unique_recommend", addOne); }
int GlobalService::GetSongStartUniqueNormal() { return Counted("Song_start_unique_normal", true); }
int GlobalService::GetSongStartUniqueSpecial() { return Counted("Song_start_unique_special", true); }
int GlobalService::GetSongsPlayedInDay() { return 0; }
void GlobalService::AddSongPlayedInDay() {}
int GlobalService::GetTotalShowPopupSuggestOnline() { return Counted("GetTotalShowPopupSuggestOnline", false); }
void GlobalService::SetTotalShowPopupSuggestOnline() { Counted("GetTotalShowPopupSuggestOnline", true); }

int GlobalService::GetSongPlayedCount_ID(int idSong, bool isResultScreen) {
    const bool isKnown = songPlayedCounts.Has(idSong);
    return songPlayedCounts[idSong] += !isKnown || !isResultScreen;
}

bool GlobalService::IsNewUser() const { return Settings::GetInt("IS_NEW_USER", -1) < 1; }
bool GlobalService::IsOldUserLogin() const { return Settings::GetInt("PREF_IS_OLD_USER", 1) == 1; }
DateTime GlobalService::GetUserFirstSessionTimeOfDay() {
    return DateTime::Parse(Settings::GetText("UserFirstSessionTimeOfDay")).value_or(DateTime::Now());
}

// ---- login and cloud

void GlobalService::Initial() {
    constexpr auto key = "UserFirstSessionTimeOfDay";
    const auto first = DateTime::Parse(Settings::GetText(key));
    if (!first || first->Date() < DateTime::Today()) Settings::SetText(key, ToText(DateTime::Now()));
}

void GlobalService::ReadyForSync(bool) { isReadySync = true; }
void GlobalService::SyncLocalData() {}
void GlobalService::UploadDataToParse() {}
void GlobalService::SyncNewDataToServer(Callback<std::optional<CloudLoginResult>> callback) { callback({}); }
void GlobalService::LoginParseWithFacebook(Callback<std::optional<CloudLoginResult>> callback) { callback({}); }
void GlobalService::ProcessLoginAsFacebookUser(Callback<bool> callback, bool) { callback(false); }
void GlobalService::LoginAsQuest(Callback<bool> callback) { callback(false); }
void GlobalService::ProgressConflictData(const Shared<PlayerDataModel>&, const Shared<PlayerDataModel>&, bool,
                                         Callback<bool> callback) {
    callback(false);
}
bool GlobalService::isDataSame(PlayerDataModel& local, PlayerDataModel& server) const {
    return local.coin == server.coin && local.ruby == server.ruby && local.GetTotalCrown() == server.GetTotalCrown();
}
void GlobalService::ProcessNewUser() {}
void GlobalService::AddOldUserForDoubleExp() {}
void GlobalService::LoadingScreen(bool) {}
void GlobalService::ShowPopupLoginParseFail(std::string) {}

// ---- the server's clock

void GlobalService::SyncTimeServerProcess(Callback<bool> callback) { callback(false); }
void GlobalService::AutoSyncTime() {}
void GlobalService::SaveCurrentTimeServer(int64_t) {}
DateTime GlobalService::UnixTimeToDateTime(int64_t milliseconds) {
    return DateTime::FromUnixMs(milliseconds).ToLocal();
}
DateTime GlobalService::GetCurrentTimeServer() { return DateTime::Now(); }
DateTime GlobalService::GetCurrentTime() { return GetCurrentTimeServer(); }
DateTime GlobalService::GetCurrentUTCTime() { return DateTime::UtcNow(); }
DateTime GlobalService::GetCurrentServerTimeWithTimeZone() { return GetCurrentTimeServer(); }
DateTime GlobalService::GetCurrentUSATimeServer() { return GetCurrentTimeServer(); }
void GlobalService::RoutineSaveCurrentTime() {}

// ---- the rest

void GlobalService::SetUserHapticSetting(HapticTypes) {}
void GlobalService::FetchOstinaRecommend(std::string_view, int) {}

}  // namespace player
