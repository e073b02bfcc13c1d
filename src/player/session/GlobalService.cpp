/*
 * Holds the state that a session shares: the current song with its mode, theme and origin, the
 * song of the day, recommendations, and counters kept in the settings. A play begins in
 * SetSongToPlay, which first books a pass left over from before, then works out the theme,
 * replaces the state of the last play, notes the song in the profile and closes open views.
 * Recommendations are requested last and arrive through callbacks. Whatever is chosen for one play
 * alone has to be set after SetSongToPlay, which clears it.
 */
#include "player/session/GlobalService.h"

#include "analytics/AnalyticsHelper.h"
#include "analytics/store/SQLiteService.h"
#include "app/KeshGDKServiceLoader.h"
#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "app/registry/Singleton.h"
#include "config/ABTestManager.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/device/TimeManager.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "config/flags/MenuFlags.h"
#include "config/remote/RVDConfig.h"
#include "content/LykHelper.h"
#include "content/OstinaHelper.h"
#include "devtools/GMTool.h"
#include "devtools/TestAssetBundle.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/data/Settings.h"
#include "engine/scene/Container.h"
#include "events/IDailySongChoiceService.h"
#include "events/SOTDService.h"
#include "gameplay/core/Counter.h"
#include "notemode/CantivoGameplayData.h"
#include "player/profile/PlayerDataService.h"
#include "player/quests/DailyQuestService.h"
#include "player/session/FinishedPass.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/home/shell/MergeSceneUGUI.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace player {

using analytics::AnalyticsHelper;
using app::MessageBus;
using app::MessageBusType;
using app::Singleton;
using config::ConfigManager;

REGISTER_COMPONENT(GlobalService);

void GlobalService::Describe(TypeBuilder<GlobalService>& t) {
    t.Base<SingletonMono>();
    t.ConstructOptional<&GlobalService::Construct>();
}

void GlobalService::OnCreate() {
    // An object with a parent is left alone here, and its lifetime follows that of the parent.
    if (!Object()->Parent()) Scenes::KeepAcrossScenes(Object());
    cacheIsTutorialDone = PlayerDataService::Instance()->isTutorialDone();
}

void GlobalService::OnEnable() {
    MessageBus::Subscribe(MessageBusType::finishInitThemes, {this, &GlobalService::OnFinishInitThemes});
    MessageBus::Subscribe(MessageBusType::HighlightSongCard, {this, &GlobalService::OnHighlightSongCard});
}

void GlobalService::OnFinishInitThemes(const app::Message&) {
    currentThemes = notemode::CantivoGameplayData::currentThemes;
}

void GlobalService::OnHighlightSongCard(const app::Message& message) {
    if (!Singleton::FeatureConfig()->SongCardEffect.IsEnabled()) return;
    // A message that carries no song leaves the highlighted one as it was.
    if (const auto song = message.data.Get<Song>()) CurrentHighlightSong = song;
}

// The total goes to the settings now and then, but never while somebody plays.
void GlobalService::OnFrame() {
    constexpr auto key = config::GameConst::INCREMENTAL_TIME_IN_GAME;
    timeInGame += Time::Delta();
    updateTimeInGame += Time::Delta();
    // Time goes on adding up during play and is booked in one go afterwards: after 200 seconds in
    // a song, the first frame outside it adds all 200.
    if (updateTimeInGame <= 10 || isGamePlay) return;
    // Below 1 means that the total has not been loaded yet. The default of 1 and the seconds added
    // next lift it over that mark, so later rounds skip the reading.
    if (cacheTimeInGame < 1) cacheTimeInGame = Settings::GetFloat(key, 1);
    cacheTimeInGame += std::exchange(updateTimeInGame, 0);
    Settings::SetFloat(key, cacheTimeInGame);
    AnalyticsHelper::AddFirebaseUserProperties("TotalTime", ToText(cacheTimeInGame));
}

void GlobalService::OnDestroy() {
    // A second copy that is being destroyed must not write in place of the instance in use.
    if (GetInstance(false) != this) return;
    if (const auto service = PlayerDataService::Instance())
        Settings::SetInt("PREF_LAST_SESSSION_DAYDIFF", service->install_day_0h);
}

// ---- the song being played

void GlobalService::SetSongToPlay(const Song& song, std::string_view themes, GAME_PLAY_MODE mode, std::string from,
                                  std::string customSongPlayType) {
    // Has to come first: booking puts the old song, mode and counts into session and Counter, and
    // would overwrite those of the new play.
    FinishedPass::BookLeftOver();
    // A song of the test list may ask for a plain green ground in place of a theme.
    if (PlayerDataService::Instance()->IsUseTestSongList()) {
        devtools::GMTool::isUseGreenBG = EqualIgnoringCase(Trim(themes), "green");
        // The colour is not the name of a theme, so ThemeOf gets the word that makes it choose the
        // usual one.
        if (devtools::GMTool::isUseGreenBG) themes = "DEFAULT";
    }
    const auto theme = ThemeOf(song, themes);
    Assets::Trim();
    app::LogV2::Log(Format("Song {0} - {1} with theme {2}", song->id, song->songName, theme));

    bgIdxMoodChange = 0;
    CurrentBGMContentId.clear();  // chosen for another play; whoever chooses files does so after this
    CurrentLevelDataContentId.clear();
    SetCurrentSongPlay(song);
    songPlayFrom = from;
    actionPhaseThemes = theme;
    playmode = mode;
    // The origin is moved away here, so songPlayFrom had to take its copy before, and from must
    // not be read below.
    SetUpSongPlayType(song, mode, std::move(customSongPlayType), std::move(from));
    ResetDataForNewGame();

    const auto profile = PlayerDataService::Instance();
    profile->CalculateInstallDay0h(false);
    // Trying out a theme does not count as playing the song: the profile's list stays as it is,
    // and just the first trial is marked, where -1 stands for no mark yet.
    if (mode != GAME_PLAY_MODE::TRIALTHEMES) {
        profile->CaculateCategoryPosition(mode, song);
        profile->AddSongPlayed(song->id, song->lykID);
    } else if (Settings::GetInt(config::GameConst::ALBUM_PLAYED, -1) == -1) {
        Settings::SetInt(config::GameConst::ALBUM_PLAYED, 1);
        Settings::Flush();
    }

    if (isInRewardScreen)
        if (const auto menu = home::MergeSceneUGUI::Instance())
            ConfigManager::Instance()->SetCurrentSceneType(menu->GetCurrenTab());
    if (const auto views = Scenes::FindFirst<navigation::SV_Root>()) {
        views->CloseAllPopup();
        views->CloseAllView(navigation::TypeView::SCREEN);  // the settings, when a notification leads to a song
    }
    RecommendSongs();
}

// Later steps win over earlier ones: the theme asked for, with "DEFAULT" replaced by the game's or
// the season's, then the theme under test, then the forced one. Asking for "default" during an
// enabled season, with the tutorial done, gives the SeasonalThemeID in capitals unless one of the
// last two steps applies.
std::string GlobalService::ThemeOf(const Song& song, std::string_view asked) const {
    const auto flags = Singleton::FeatureConfig();
    std::string theme(asked);
    if (Upper(theme) == "DEFAULT") {
        theme = Singleton::GameConfigManager()->GameInfo()->DefaultTheme();
        if (flags->SeasonalUIConfig.IsEnabled() && PlayerDataService::Instance()->isTutorialDone())
            if (const auto season = flags->SeasonalUIConfig.Config(); season.EnableDefaultTheme)
                theme = season.SeasonalThemeID;
    }
    // A blank test theme counts as none.
    if (const auto tested = devtools::TestAssetBundle::GetOverrideTheme(); !Trim(tested).empty()) theme = tested;
    // Brought to one spelling before the forced themes are consulted, which receive the theme
    // found so far.
    theme = Upper(Trim(theme));
    return flags->ForcedTheme.IsEnabled() ? flags->ForcedTheme.Config().TryGetForcedTheme(song->IdToString(), theme)
                                          : theme;
}

// Without a song set, this picks the song of the day, or else the last one played, and remembers
// it. It writes the field directly rather than through SetCurrentSongPlay, so listIdSongPlayed
// does not grow; FinishedPass takes an empty list as the sign that no song has been set yet.
GlobalService::Song GlobalService::CurrentSongPlay() {
    const auto& catalogue = ConfigManager::Instance()->configSongData();
    // Before the catalogue is there nothing is picked, and a later call tries again.
    if (currentSongPlay || !catalogue) return currentSongPlay;
    if (const auto today = songOfTheDayID())
        currentSongPlay = content::LykHelper::GetSongDataFromCache(0, today->lykId);
    if (currentSongPlay) return currentSongPlay;
    if (const auto last = PlayerDataService::Instance()->GetPlayerData()->LastSongPlayNewID())
        currentSongPlay = catalogue->GetSongDataItemById(last->id, last->lykId);
    return currentSongPlay;
}

// Each call with a song adds to the list, also when the song is the same as before. Null clears
// the current song and leaves the list alone.
void GlobalService::SetCurrentSongPlay(const Song& song) {
    currentSongPlay = song;
    if (song) listIdSongPlayed.push_back(song->id);
}

// The first case that fits wins, so a song of the day played in the weekly challenge is reported
// as song of the day. When none fits and from is empty, the type of the previous play stays.
void GlobalService::SetUpSongPlayType(const Song& song, GAME_PLAY_MODE mode, std::string customSongPlayType,
                                      std::string from) {
    if (!Trim(customSongPlayType).empty()) {
        CurrentSongPlayType = std::move(customSongPlayType);
    } else if (song && IsSongOfTheDay("", song->id)) {
        CurrentSongPlayType = AnalyticsHelper::SONG_OF_THE_DAY;
    } else if (mode == GAME_PLAY_MODE::WEEKLY_CHALLENGE) {
        CurrentSongPlayType = AnalyticsHelper::WEEKLY_CHALLENGE;
    } else if (mode == GAME_PLAY_MODE::ONLINE) {
        CurrentSongPlayType = AnalyticsHelper::BATTLE_MODE;
        AnalyticsHelper::LogSongClick(song, CurrentSongPlayType);
    } else if (!from.empty()) {
        CurrentSongPlayType = std::move(from);
    }
}

void GlobalService::ResetDataForNewGame() {
    boxEventInGame = 0;
    gameplay::Counter::Clear();
    DailyQuestService::Instance()->ResetSession();
}

void GlobalService::SetCurrentSessionSongPlay(Shared<songs::Session> session) {
    // The session being replaced moves to previousSessionSongPlay, and the one held there before
    // is let go.
    previousSessionSongPlay = std::exchange(currentSessionSongPlay, std::move(session));
}

// ---- recommendations, for players who have begun some songs

void GlobalService::RecommendSongs() {
    const auto settings = config::ABTestManager::Instance()->ABTestRVD();
    if (!settings->enable) return;
    const auto decide = [this, settings](const analytics::SQLiteResult& starts) {
        // With a minimum of 5, four starts found in the table are enough.
        if (starts.GetIntValueInRow(0, 0) < settings->minSongStartForRecommend - 1) return;
        // Asked when the count arrives rather than at the request, so it reflects the state of the
        // tutorial at that time.
        if (PlayerDataService::Instance()->forceTutorial) return;
        FetchOstinaRecommend(settings->recommendAPI, settings->limitRecentID);
    };
    analytics::SQLiteService::ExecuteQuery("select count(*) from song_start", {this, decide});
}

void GlobalService::FetchOstinaRecommend(std::string_view api, int limit) {
    // Emptied before the request, so that old recommendations do not remain if no answer comes.
    ostinaRecommends.clear();
    std::vector<std::string> ids;
    // Takes the first entries that have a lykID, up to the limit, and then turns them round. With
    // a limit of 3, the entries A, one without an id, B, C, D are sent as C, B, A.
    for (const auto& played : PlayerDataService::Instance()->GetPlayerData()->ListSongPlayed())
        if (int(ids.size()) < limit && !Trim(played.lykID).empty()) ids.push_back(played.lykID);
    std::ranges::reverse(ids);

    const auto take = [this](const SongList& songs, int, const std::string&, const std::string&) {
        ostinaRecommends = songs;
    };
    // The answer holds ids alone, so a second lookup turns them into songs. Until that one calls
    // take, ostinaRecommends stays empty.
    const auto find = [this, take](const std::vector<std::string>& recommended) {
        content::LykHelper::GetSongsByIds(recommended, {}, {this, take}, 100);
    };
    content::OstinaHelper(std::string(api)).SetListLykIDs(std::move(ids)).Set_OnComplete({this, find}).Request(this);
}

// ---- the song of the day: the player's own choice where that is offered, else everybody's

Ref<events::SOTDService> GlobalService::SOTDService() const {
    const auto service = app::KeshGDKServiceLoader::GetService<events::SOTDService>();
    return Ref<events::SOTDService>(service.Get());
}

Ref<events::IDailySongChoiceService> GlobalService::DailySongChoice() const {
    // Empty without a resolver or with the feature off, and callers then turn to the song drawn
    // for everybody.
    if (!_resolver || !Singleton::FeatureConfig()->DailySongChoiceSOTDConfig.IsEnabled()) return {};
    return _resolver->TryResolve<events::IDailySongChoiceService>();
}

bool GlobalService::IsSongOfTheDay(std::string_view, int id) {
    // Where the player's own choice is offered, it alone decides, and the drawn song does not
    // count even if nothing has been chosen.
    if (const auto choice = DailySongChoice()) return choice->IsSongOfTheDay(id);
    const auto service = SOTDService();
    return service && service->IsSOTD(id, "");
}

std::optional<GlobalService::SongPair> GlobalService::songOfTheDayID() {
    // Returned as it is: a player who has not chosen yet is not given the drawn song instead.
    // IsSongOfTheDay keeps to the same order, so the two agree.
    if (const auto choice = DailySongChoice()) return choice->GetSelectedSong();
    const auto service = SOTDService();
    const auto drawn = service && service->sotdModel ? service->sotdModel->SongOfTheDayID : std::nullopt;
    if (!drawn) return std::nullopt;
    return SongPair{drawn->id, drawn->lykID};
}

int GlobalService::sotdPosition() {
    const auto service = SOTDService();
    return service ? service->GetSOTDPosition() : 2;
}

DateTime GlobalService::endOfSOTD() {
    const auto service = SOTDService();
    // With no locked song left to draw, the record keeps the end of an earlier day.
    return service && service->IsOfToday() ? service->sotdModel->EndOfSOTD : events::EndOfGameDay();
}

// ---- counters

namespace {

// Reads a counter and, if asked, raises it by one, as addOne counts as 0 or 1. The result includes
// the addition: a stored 7 gives 8. Nothing is flushed here, so a caller that needs the value on
// disk at once does that itself.
int Counted(std::string_view key, bool addOne) {
    const int count = Settings::GetInt(key) + addOne;
    if (addOne) Settings::SetInt(key, count);
    return count;
}

constexpr auto HapticSetting = "USER_HAPTIC_SETTING";

// Year, day of the year and how many songs, as three digits: 2025034007.
constexpr auto PlayedToday = "song_played_day";
// The 3rd of February 2025 gives 2025 * 1000 + 34 = 2025034. With three more digits for the songs,
// the number fits an int of 32 bits until the end of the year 2147.
int Today() { return DateTime::Today().Year() * 1000 + DateTime::Today().DayOfYear(); }

}  // namespace

int GlobalService::CountSongStart() {
    // Read from the settings once and then answered from memory, so changes have to go through
    // SetCountSongStart.
    if (!_countSongStart) _countSongStart = Settings::GetInt("CountSongStart");
    return *_countSongStart;
}

void GlobalService::SetCountSongStart(int count) {
    // An unchanged count is neither written nor announced. Before the first reading the optional
    // is empty and equals no count, so the value is then written in any case.
    if (_countSongStart == count) return;
    _countSongStart = count;
    Settings::SetInt("CountSongStart", count);
    Settings::Flush();
    MessageBus::Announce({MessageBusType::SongStartUpdated});
}

int GlobalService::GetSongStartTotal(bool addOne) {
    const int count = Counted(AnalyticsHelper::SONG_START_TOTAL, addOne);
    if (addOne) Settings::Flush();
    return count;
}

int GlobalService::GetSongStartUnique(bool addOne) { return Counted(AnalyticsHelper::SONG_START_UNIQUE, addOne); }
int GlobalService::GetSongStartUniqueRecommend(bool addOne) {
    return Counted(AnalyticsHelper::SONG_START_UNIQUE_RECOMMEND, addOne);
}
// Each call counts one more, as does the next method, so neither can be used just to look.
int GlobalService::GetSongStartUniqueNormal() { return Counted(AnalyticsHelper::SONG_START_UNIQUE_NORMAL, true); }
int GlobalService::GetSongStartUniqueSpecial() { return Counted(AnalyticsHelper::SONG_START_UNIQUE_SPECIAL, true); }

int GlobalService::GetSongsPlayedInDay() {
    const int stored = Settings::GetInt(PlayedToday);
    // Cutting off the last three digits leaves the day: 2025034007 / 1000 is 2025034. A day later
    // that no longer matches, and 2025035000 is stored as a fresh start.
    if (stored / 1000 == Today()) return stored % 1000;
    Settings::SetInt(PlayedToday, Today() * 1000);
    return 0;
}

void GlobalService::AddSongPlayedInDay() {
    // Held at 999, because one more would carry into the day: 2025034 * 1000 + 1000 is 2025035000,
    // the next day with no songs.
    const int count = std::min(GetSongsPlayedInDay() + 1, 999);
    Settings::SetInt(PlayedToday, Today() * 1000 + count);
}

// Both methods share this key, and another text in either of them would part the reading from the
// writing.
int GlobalService::GetTotalShowPopupSuggestOnline() { return Counted("GetTotalShowPopupSuggestOnline", false); }
void GlobalService::SetTotalShowPopupSuggestOnline() { Counted("GetTotalShowPopupSuggestOnline", true); }

int GlobalService::GetSongPlayedCount_ID(int idSong, bool isResultScreen) {
    // Asked before the entry is created by the access below. The first call for a song gives 1 on
    // any screen; after that the result screen reads the count, while other callers raise it. So
    // result, result, other gives 1, 1, 2.
    const bool isKnown = songPlayedCounts.Has(idSong);
    return songPlayedCounts[idSong] += !isKnown || !isResultScreen;
}

bool GlobalService::IsNewUser() const {
    const int state = Settings::GetInt(config::GameConst::IS_NEW_USER, -1);
    // Without a stored state the user is new. A state of 0 still counts as new up to session 1,
    // and a higher state does not.
    return state < 0 || (state == 0 && Settings::GetInt("session_id") <= 1);
}
// With nothing stored the default of 1 makes the answer true.
bool GlobalService::IsOldUserLogin() const { return Settings::GetInt(config::GameConst::PREF_IS_OLD_USER, 1) == 1; }
DateTime GlobalService::GetUserFirstSessionTimeOfDay() {
    // A missing or unreadable time gives the present game time, which is not stored, so the answer
    // moves on with each call.
    return DateTime::Parse(Settings::GetText(config::GameConst::USER_FIRST_SESSION_TIME_OF_DAY))
        .value_or(config::TimeManager::Instance()->GameTime());
}

// ---- the rest

HapticTypes GlobalService::UserHapticSetting() const {
    // The setting is kept by name, so renumbering the enum does no harm, but renaming a value
    // loses the choice. An unknown or missing name gives None.
    const auto chosen = TypeOf<HapticTypes>().NumberOf(Settings::GetText(HapticSetting));
    return static_cast<HapticTypes>(chosen.value_or(static_cast<int>(HapticTypes::None)));
}

void GlobalService::SetUserHapticSetting(HapticTypes type) {
    const auto name = ToText(type);
    if (Settings::GetText(HapticSetting) == name) return;
    Settings::SetText(HapticSetting, name);
    Settings::Flush();
}

}  // namespace player
