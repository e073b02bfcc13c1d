// What song events tell of the song, of where it was started and of the run.
#include "analytics/AnalyticsHelper.h"
#include "analytics/events/GameState.h"
#include "config/ABTestManager.h"
#include "config/MultiplierSystem.h"
#include "config/tables/ConfigCosmeticsShop.h"
#include "engine/base/Number.h"
#include "events/SOTDFeature.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/GamePlayCore.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"
#include "songs/Session.h"
#include "songs/audio/AudioDeviceDetector.h"
#include "songs/audio/CantivoNativeAudio.h"
#include "themes/ThemeShop.h"
#include "ui/home/songlist/UGUI_Home.h"
#include "ui/navigation/SceneManager.h"

namespace analytics {

namespace {

using gameplay::Counter;
using Parameters = AnalyticsHelper::Parameters;

// Compares whole names, so "song_end" does not also match "song_endless_mode".
bool IsOneOf(std::string_view name, std::initializer_list<std::string_view> names) {
    return std::ranges::count(names, name) > 0;
}

// Where a song was started, how it was unlocked and how its play began. OriginOf fills it for both
// builders of song parameters.
struct SongOrigin {
    std::string location, unlockType, playType;
};

// Not a pure query: it can rewrite the session's CurrentSongPlayType, even when the caller only
// wants parameters. The song may be null, and the session, scene manager and profile may be
// absent.
SongOrigin OriginOf(AnalyticsHelper::Song song, const std::string& songMode, bool isFromAlbum) {
    using Place = navigation::SceneLocationForAnalytics;
    const auto session = RunningSession();
    const auto scenes = Existing<navigation::SceneManager>();
    const auto profile = LoadedProfile();
    const auto place = scenes ? scenes->sceneLocation : Place::home;
    auto& row = RowOf(song);

    // The tutorial ends with its result: what is started from there is the game's suggestion.
    if (session && place == Place::result && session->CurrentSongPlayType == EventNames::SONG_PLAY_TYPE_TUTORIAL)
        session->CurrentSongPlayType = EventNames::RECOMMENDED_RESULT;
    // Read after the rewrite above, so a song started from the tutorial's result already counts as
    // recommended here. It is a copy, kept for the replay check at the end.
    const std::string started = session ? session->CurrentSongPlayType : "";
    const bool isReward = session && session->isInRewardScreen;

    SongOrigin origin{.location = isReward ? EventNames::IS_REWARD_SCREEN : ToText(place),
                      .unlockType = "",
                      .playType = isFromAlbum ? "album" : started};
    // The first match wins, so the order is the ranking. A song of the day that was also bought
    // keeps the song of the day label, and a bought song in battle mode is still SHARD. Two of the
    // branches replace the play type as well.
    if (session && song && session->IsSongOfTheDay(row.lykID, row.id))
        origin.unlockType = origin.playType =
            events::SOTDFeature::Current ? EventNames::SONG_OF_THE_DAY_PARTY : EventNames::SONG_OF_THE_DAY;
    else if (profile && profile->song_buy.Has(row.IdToString()))
        origin.unlockType = EventNames::SHARD;
    else if (songMode == EventNames::BATTLE_MODE)
        origin.unlockType = EventNames::DEFAULT;
    else if (isReward)
        origin.unlockType = EventNames::IS_REWARD;
    else if (row.HasSubSongs())
        origin.unlockType = origin.playType = EventNames::MULTIPLE_DIFFICULTY;
    else
        origin.unlockType = AnalyticsHelper::GetSongUnlockType(song);
    // Has to stay last: a replay or restart outranks "album", the song of the day and multiple
    // difficulties as play type. The unlock type is left as it was chosen.
    if (started == "fail_replay" || started == "restart") origin.playType = started;
    return origin;
}

Parameters NameAndOrigin(AnalyticsHelper::Song song, const SongOrigin& origin) {
    return {{EventNames::SONG_ID, RowOf(song).id},
            {EventNames::SONG_NAME, RowOf(song).songName},
            {EventNames::SONG_UNLOCK_TYPE, origin.unlockType},
            {EventNames::SONG_PLAY_TYPE, origin.playType}};
}

// Gives an empty text when no session is running or no song play has begun.
std::string PlaySessionId() {
    const auto session = RunningSession();
    return session && session->CurrentSessionSongPlay() ? session->CurrentSessionSongPlay()->GUID() : "";
}

void AddMultiplierAndBooster(const std::string& name, Parameters& map) {
    const auto session = RunningSession();
    // Nothing is added until session, profile and configuration all exist, and the test variant
    // isn't asked before that.
    if (!session || !LoadedProfile() || !Existing<config::ConfigManager>()) return;
    const auto& variant = config::ABTestManager::Instance()->ABTestNextEvolution();
    const bool hasBooster = variant.isUsingBooster && !session->boosterUsed.empty();
    // Before a run, on click and unlock, the current multiplier is reported; for the events of a
    // run it is the total one. Event names in neither list get no multiplier.
    if (variant.isUsingMultiplier) {
        if (IsOneOf(name, {"song_click", "song_unlock"}))
            map.Set(EventNames::MULTI_SCORE, config::MultiplierSystem::Instance()->CurrentMultiplier());
        else if (IsOneOf(name, {"song_result", "song_fail", "song_end", "song_revive", "song_ap", "me_result",
                                "me_start", "song_revive_free", "song_start"}))
            map.Set(EventNames::MULTI_SCORE, config::MultiplierSystem::Instance()->TotalMultiplier());
    }
    // This list is shorter than the multiplier's: "song_fail" and "song_revive" can carry a
    // multiplier but no booster.
    if (hasBooster && IsOneOf(name, {"song_start", "song_end", "song_result", "song_ap", "me_start", "me_result"}))
        map.Set(EventNames::BOOSTER_USE, session->boosterUsed);
}

void AddCosmetics(Parameters& map) {
    const auto settings = Existing<config::ConfigManager>();
    const auto profile = LoadedProfile();
    // The table first: the variant keeps its first answer, and must not be asked before the tests are drawn.
    if (!settings || !settings->CosmeticsShop || !profile || !config::ABTestManager::Instance()->EnableCosmeticShop())
        return;
    const auto& shop = *settings->CosmeticsShop;
    // Both tables must have entries, because the fallbacks below take their first one.
    if (shop.TileSets.empty() || shop.Themes.empty()) return;
    auto tile = shop.GetTileById(profile->ShopData()->currentTileId);
    auto theme = shop.GetThemeById(profile->ShopData()->currentThemeId);
    // An id that is no longer in the shop, or was never set, counts as the first entry of its
    // table.
    if (!tile) tile = shop.TileSets.front();
    if (!theme) theme = shop.Themes.front();
    // The tile comes first and the theme second, in the ids and in the costs alike: tile 3 with
    // theme 7 gives "3_7".
    map.Set(EventNames::PARAM_COSMETIC_ID, Format("{0}_{1}", tile->id, theme->id));
    map.Set(EventNames::PARAM_UNLOCK_COST, Format("{0}_{1}", tile->amount, theme->amount));
}

}  // namespace

// Builds the full set of parameters for a song event. The name matters beyond the count: it
// decides whether multiplier, booster and session id are added, so a new event may have to be
// entered in those lists.
Parameters AnalyticsHelper::InitProductParams(Text name, Song song, Text songMode, Text detailedLoc,
                                              bool getParamsOnly) {
    const auto session = RunningSession();
    // An empty detailedLoc means the session's own location is used. Only that one is searched for
    // "album"; a location given by the caller does not change the play type.
    const bool isSessions = detailedLoc.empty() && session;
    const std::string detail = isSessions ? session->detailedSongLocation : detailedLoc;
    const auto origin = OriginOf(song, songMode, isSessions && detail.find("album") != std::string::npos);
    const std::string& tab = *home::UGUI_Home::selectedSongTab;

    auto map = NameAndOrigin(song, origin);
    map.Set(CONNECTION_STATUS, OnlineStatus());
    // The tab is appended unless it is "All": home with a tab "Pop" becomes "home_Pop", while with
    // "All" it stays "home".
    map.Set(LOCATION, tab == "All" ? origin.location : origin.location + "_" + tab);
    map.Set(DETAIL_LOCATION, detail);
    // With getParamsOnly the count is read through GetAccumulatedCount, and TakeCount is left for
    // parameters that belong to an event being sent.
    map.Set(ACCUMULATED_COUNT, getParamsOnly ? GetAccumulatedCount(name, 1) : TakeCount(name));
    map.Set(FILTER_SOURCE, "tab_" + tab);
    // The order is the number after the last '.': "album.pop.4" gives 4. Without a dot rfind + 1
    // wraps to 0 and the whole text is parsed. No number, 0 or a negative one leaves the key out.
    if (const int order = ParseInt(detail.substr(detail.rfind('.') + 1)).value_or(0); order > 0)
        map.Set(SONG_ORDER, order);
    AddMultiplierAndBooster(name, map);
    if (IsOneOf(name, {"song_result", "song_fail", "song_end", "song_revive", "song_ap", "me_start", "song_start",
                       "song_endless_mode", "song_revive_impression"}))
        map.Set(SONG_SESSION_ID, PlaySessionId());
    AddCosmetics(map);
    return map;
}

// The short form, without location, multiplier, booster or cosmetics. It passes false for the
// album, so the play type is never "album" on that account, and it sets the session id whatever
// the event is called.
Parameters AnalyticsHelper::BuildSongAnalyticsParams(Text name, Song song, Text songMode, bool getParamsOnly) {
    auto map = NameAndOrigin(song, OriginOf(song, songMode, false));
    map.Set(ACCUMULATED_COUNT, getParamsOnly ? GetAccumulatedCount(name, 1) : TakeCount(name));
    map.Set(SONG_SESSION_ID, PlaySessionId());
    return map;
}

// The empty location makes InitProductParams use the session's. The rest is read from the live
// counters, so this must be called before they are reset for another run.
Parameters AnalyticsHelper::GetSongResultParams(Song song, Text songMode, Text baseEvent, bool getParamsOnly) {
    auto map = InitProductParams(baseEvent, song, songMode, "", getParamsOnly);
    map.Set(PARAM_SONG_PROGRESS, GetSongProgress());
    map.Set("song_score", *Counter::score);
    map.Set(PARAM_SONG_PLAYTIME, *Counter::time_played);
    map.Set("song_last_note", *Counter::tile_hit);
    map.Set("total_notes", GetTotalNotes());
    map.Set("song_playtime_midi", GetSongPlayTimeMidi());
    map.Set("accuracy", GetAccuracy());
    map.Set("continue_count", *Counter::continue_count);
    map.Set("achievement", *Counter::star);
    AppendThemeId(map);
    return map;
}

std::string AnalyticsHelper::GetSongUnlockType(Song song) {
    // Keyed by the record's unlockMethod. Methods without an entry, such as 4 and 6, are left to
    // ConvertSongUnlockType, as are songs without a record.
    static const std::map<int, const char*> labels{{2, "mission_reward"},
                                                   {3, "is_reward"},
                                                   {5, "is_reward"},
                                                   {7, "weekly_challenge"},
                                                   {8, "quick_action"},
                                                   {9, "quick_action_mission"},
                                                   {10, "ss_progression"},
                                                   {11, "notes_progression"},
                                                   {12, "song_challenge"},
                                                   {13, "coin"},
                                                   {14, "level_journey_reward"}};
    constexpr int HasOwnLabel = 14;
    const auto record = RecordOf(song);
    const auto label = record ? labels.find(record->unlockMethod) : labels.end();
    if (label == labels.end()) return ConvertSongUnlockType(song);
    // A label was found, so record can't be null here. Method 14 prefers the text kept in the
    // record and uses its table label only when that text is empty.
    return label->first == HasOwnLabel && !record->songUnlockType.empty() ? record->songUnlockType : label->second;
}

// The checks run from strongest to weakest, and the first match names the mode: a recommended song
// opened from the search tab is "search", not "dailymix".
std::string AnalyticsHelper::GetModeLog(Song song) {
    using Mode = player::GAME_PLAY_MODE;
    using Tab = navigation::MergeSceneType;
    using enum songs::SongTypes;
    const auto session = RunningSession();
    const auto mode = session ? session->playmode : Mode::NORMAL;
    // Compares by the enumerators' order, so every mode declared after DAILY_QUEST counts as
    // "normal". A mode added there falls under this rule too.
    if (!song || mode > Mode::DAILY_QUEST) return "normal";
    if (session && session->IsChallengeMode()) return "challenge";
    if (mode == Mode::ONLINE) return "online";

    const auto settings = Existing<config::ConfigManager>();
    if (settings && (settings->CurrentSceneType() == Tab::SEARCH || settings->CurrentSceneType() == Tab::DISCOVERY))
        return "search";
    if (song->IsSongRecommend) return "dailymix";
    constexpr std::array packs{PACK_POPULAR, PACK_POPULAR_NOR, PACK, PACK_COIN, PACK_DIAMOND, PACK_VIDEO};
    if (std::ranges::count(packs, TypeOfSong(song))) return "album";
    // The session's own note of where play began is used only when nothing above applied.
    return session && !session->songPlayFrom.empty() ? session->songPlayFrom : "normal";
}

float AnalyticsHelper::GetSongProgress() {
    // Three stars count as a finished song, whatever the number of notes hit.
    if (*Counter::star == 3) return 100;
    // The division below rounds up by adding notes - 1 first: 1 of 300 gives (100 + 299) / 300 = 1
    // percent, so a run with a hit doesn't show 0. A song with no notes gives 0 instead of a
    // division by zero.
    const int64_t notes = gameplay::GamePlayCore::Instance() ? GetTotalNotes() : 1;
    // In whole numbers: as floats, 7 of 100 would be a little more than 7 percent, and so 8.
    return notes == 0 ? 0 : static_cast<float>((*Counter::tile_hit * int64_t{100} + notes - 1) / notes);
}

int AnalyticsHelper::GetTotalNotes() {
    const auto core = gameplay::GamePlayCore::Instance();
    return core ? static_cast<int>(core->noteDatas.size()) : 0;
}

// An estimate of the seconds played, taken from the share of notes: 50 percent of a 180 second
// song gives 90. With three stars it is the whole length.
float AnalyticsHelper::GetSongPlayTimeMidi() {
    const auto core = gameplay::GamePlayCore::Instance();
    if (!core) return 0;
    float length = core->GetAudioLength();
    // The board's audio source has no clip while the native player plays the song.
    if (const auto player = Existing<songs::CantivoNativeAudio>(); player && length <= 0)
        length = player->GetClipLength();
    return GetSongProgress() / 100 * length;
}

std::string AnalyticsHelper::GetAccuracy() {
    // These are counts in the order perfect, great, good, bad, not percentages; for example "[120,
    // 14, 3, 1]".
    return Format("[{0}, {1}, {2}, {3}]", *Counter::perfect, *Counter::great, *Counter::good, *Counter::bad);
}

void AnalyticsHelper::AppendThemeId(Parameters& map) { map.Set(THEME_ID, *themes::ThemeShop::themeSelected); }

float AnalyticsHelper::GetPct(int value, int total) {
    // Divides in hundredths of a percent and cuts off the rest: 2 of 3 gives 20000 / 3 = 6666, so
    // 66.66 and not 66.67. The 64-bit factor keeps large values from overflowing, and a total of 0
    // gives 0.
    return total == 0 ? 0 : static_cast<float>(value * int64_t{10000} / total) / 100;
}

bool AnalyticsHelper::IsPlayed3Stars(Song song) {
    const auto record = RecordOf(song);
    // A song without a record counts as not played.
    return record && record->star > 2;
}

std::string AnalyticsHelper::GetAudioDeviceInfo() {
    const auto detector = Existing<songs::AudioDeviceDetector>();
    const auto info = detector ? detector->GetInfo() : std::nullopt;
    // The form is type, dot, name. Without a detector or its info both parts fall back to unknown,
    // so the text keeps its two parts.
    return songs::ToEventString(info ? info->deviceType : songs::AudioDeviceType::Unknown) + "." +
           (info ? info->deviceName : "Unknown");
}

bool AnalyticsHelper::IsInGameplay() {
    const auto scenes = Existing<navigation::SceneManager>();
    // Online battles have a scene of their own, so both must be checked. Without a scene manager
    // the answer is false.
    return scenes && (scenes->CurrentScene == navigation::Scenes::GamePlay ||
                      scenes->CurrentScene == navigation::Scenes::GamePlayOnline);
}

}  // namespace analytics
