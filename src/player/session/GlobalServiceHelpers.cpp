// What helps around the start of a song: from where it was started, where its files are, and how screens dress for it.
#include "app/Helpers.h"
#include "app/LogV2.h"
#include "assets/files/FileUtilities.h"
#include "battle/client/SocketIOManager.h"
#include "config/ABTestManager.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/remote/MenuConfig.h"
#include "content/LykHelper.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/data/Files.h"
#include "engine/data/Record.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"
#include "notemode/themes/ActionPhaseBGMainGameController.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/catalogue/ConfigSongDataSummary.h"
#include "ui/navigation/SceneManager.h"

namespace player {

using config::ConfigManager;

namespace {

// Names as analytics write them.
std::string Tag(std::string_view name) { return Replace(Lower(name), " ", "_"); }

// A quick match is decided before the owner is compared, so host and guest report the same text
// there. In a custom match just the owner's own room carries the position, and -1 becomes
// (0)_random.0.
std::string BattleLocation(int tempPos) {
    const auto& room = *battle::SocketIOManager::Room;
    if (!room) return "";
    if (room->room_type == 2) return "battle_mode.(1)quick_match.(0)_random.0";
    if (room->owner != *battle::SocketIOManager::sid) return "battle_mode.(2)custom_match.(0)_na.0";
    if (tempPos == -1) return "battle_mode.(2)custom_match.(0)_random.0";
    return Format("battle_mode.(2)custom_match.{0}", tempPos);
}

}  // namespace

// ---- from where a song is started

void GlobalService::SetDiscoverySubLoc(Shared<config::DiscoveryCateModel> model, std::string sub, int pos) {
    // The see-all flag and the suggestion stack stay as they are; ResetDiscoveryCache clears them
    // as well.
    disModel = std::move(model);
    subCatName = std::move(sub);
    subPos = pos;
}

// Without a model GetDetailSongLoc gives an empty text for both discovery and search, and with
// position 0 IsShowingDiscoveryList depends on the profile alone.
void GlobalService::ResetDiscoveryCache() {
    SetDiscoverySubLoc(nullptr, "", 0);
    discoverySeeAllClicked = false;
    suggestStack.clear();
}

// The closing dot belongs to the entry, so GetDetailSongLoc can append the song's position
// directly: "Slow Jazz" at 5 is kept as "(5)slow_jazz.".
void GlobalService::AddSuggestionItem(std::string_view name, int pos) {
    suggestStack.push_back(Format("({0}){1}.", pos, Tag(name)));
}

// Calling pop_back on an empty vector is undefined, so a removal without a matching add has to do
// nothing.
void GlobalService::RemoveSuggestionItem() {
    if (!suggestStack.empty()) suggestStack.pop_back();
}

// Position 0 counts as no subcategory here, while GetDetailSongLoc goes by the subcategory's name.
bool GlobalService::IsShowingDiscoveryList() {
    const auto player = PlayerDataService::Instance();
    return subPos > 0 || player->BackupSong || player->BackupGrid || !player->BackUpStack.empty();
}

std::string GlobalService::GetDetailSongLoc(int tempPos, std::string_view location) {
    using enum navigation::MergeSceneType;
    // The reward and result screens are asked before the tab, because a tab is still current
    // beneath them: HOME with the result scene open gives "result.4".
    if (isInRewardScreen) return Format("is_reward_screen.{0}", tempPos);
    if (navigation::SceneManager::Instance()->CurrentScene == navigation::Scenes::ResultUI)
        return Format("result.{0}", tempPos);

    switch (ConfigManager::Instance()->CurrentSceneType()) {
        case SEARCH:
        case DISCOVERY: {
            if (!disModel) return "";
            auto place = Format("discovery.({0}){1}.", disModel->pos, Tag(disModel->name));
            if (discoverySeeAllClicked) place += "(0)see_all.";
            if (!subCatName.empty()) {
                // Suggestions are written within a subcategory and not without one. With several
                // on the stack the last alone is named, after a marker: Jazz and then Slow Jazz
                // give "(0)_multi_suggested.(5)slow_jazz.".
                place += Format("({0}){1}.", subPos, Tag(subCatName));
                if (suggestStack.size() > 1) place += "(0)_multi_suggested.";
                if (!suggestStack.empty()) place += suggestStack.back();
            }
            return place + ToText(tempPos);
        }
        case ONLINE:
            return BattleLocation(tempPos);
        case HOME:
            return Format("home.{0}", tempPos);
        default:
            // An empty location gives an empty text and not a bare ".4".
            return location.empty() ? std::string() : Format("{0}.{1}", location, tempPos);
    }
}

// ---- songs by their ids

GlobalService::Song GlobalService::GetSongDataItemFromId(const std::string& lykId, int id) {
    // The first hit wins: the summary by id, the search results by lykId and then by id as text,
    // and last the full catalogue. The result is null when none of them knows the song.
    const auto configuration = ConfigManager::Instance();
    if (const auto song = configuration->ConfigSongDataSummary->GetSongDataItem(id)) return song;
    const auto& found = *content::LykHelper::cacheSearchSong;
    // A hit under an empty lykId is passed over, since it would say nothing about the song that
    // was asked for.
    if (const auto* song = found.Find(lykId); song && !lykId.empty()) return *song;
    if (const auto* song = found.Find(ToText(id))) return *song;
    const auto& catalogue = configuration->configSongData();
    return catalogue ? catalogue->GetSongDataItemById(id) : nullptr;
}

// The lookup takes both keys; the one not known goes in as an empty text here and as 0 in
// GetSongByLykID.
GlobalService::Song GlobalService::GetSongByID(int id, const std::string&) {
    return content::LykHelper::GetSongDataFromCache(id, "");
}
GlobalService::Song GlobalService::GetSongByLykID(const std::string& lykId) {
    return content::LykHelper::GetSongDataFromCache(0, lykId);
}

// ---- its files

GlobalService::SongFile GlobalService::CheckCachedData(const std::string& fileName, float version,
                                                       std::string dataURL) {
    // The answer is a URL and whether it is local. It names the writable copy, the packaged file
    // itself or the link to download from.
    const auto tell = [](const std::string& text) { app::LogV2::Log(app::LogV2Type::LOAD_SONG_DATA, text); };
    const auto path = assets::FileUtilities::GetWritablePath(fileName);
    const SongFile cached{config::GameConst::FILE_PATH + path, true};
    auto embedded = app::Helpers::ValidatePath(dataURL);
    // Keeps what follows the last slash. Without a slash rfind gives npos, and npos + 1 wraps to
    // 0, so the whole text stays.
    embedded.erase(0, embedded.rfind('/') + 1);
    // The version is cut to a whole number: 3 looks for "3_first-light.mid", and anything below 1
    // leaves the name without a prefix.
    if (version >= 1) embedded = Format("{0}_{1}", int(version), embedded);

    // A new version of the game may bring another file under the same name.
    const auto source = Files::Packaged("cached_songs/" + embedded);
    const auto packaged = Files::Read(source).bytes;
    // With nothing packaged to compare against, an existing copy is taken as it is. Otherwise its
    // bytes must match, or it is written again below.
    if (Files::Exists(path) && (packaged.empty() || Files::Read(path).bytes == packaged)) {
        tell("Song: " + cached.url + " - found in cache");
        return cached;
    }
    if (packaged.empty()) {
        tell("Song is not embed: " + embedded + "\n--> download from: " + dataURL);
        return {std::move(dataURL), false};
    }
    assets::FileUtilities::SaveFile(packaged, fileName);
    if (!Files::Exists(path)) {
        tell("First time play: " + embedded + " - found in embed --> copy to local failed: \n WritePath:" + path);
        // No writable path means there is nowhere to keep a copy, and the link is returned
        // although packaged bytes were found.
        if (path.empty()) return {std::move(dataURL), false};
        return {config::GameConst::FILE_PATH + source, true};  // a full disk keeps nobody from playing
    }
    tell("First time play: " + embedded + " - found in embed --> copy to local success");
    return cached;
}

// ---- how screens dress

int GlobalService::GetStylesTiles() {
    // Settings are read once for each theme and then answered from the cache. The theme's name is
    // part of the key, as in "LAGOONtilesStyles", and a theme without a saved style gets 1.
    if (!cacheTilesStyles.Has(actionPhaseThemes))
        cacheTilesStyles.Set(actionPhaseThemes, Settings::GetInt(actionPhaseThemes + "tilesStyles", 1));
    return cacheTilesStyles.Get(actionPhaseThemes);
}

void GlobalService::SetStylesTiles(int style) {
    // Both places are written: the setting outlives the session, and the cache would otherwise go
    // on answering with the old style.
    Settings::SetInt(actionPhaseThemes + "tilesStyles", style);
    cacheTilesStyles.Set(actionPhaseThemes, style);
}

bool GlobalService::OffStyleTile() const { return !currentThemes || !currentThemes->isHaveStyleNote(); }

bool GlobalService::IsFixedPerfectLine() {
    const auto tests = config::ABTestManager::Instance();
    // A negative test value fixes the line whatever the player has set. In the other case the
    // setting and the test must both agree.
    if (tests->ABPerfectLineOptimization3() < 0) return true;
    return Settings::GetInt(config::GameConst::PREF_IS_FIXED_PERFECT_LINE) >= 1 && tests->IsABPerfectLineOptimization();
}

// Either condition is enough: a diagonal of 6.5 inches, or a shape wider than a phone's. 1080x1920
// at 400 dpi is not large, with 2203 pixels against 2600 and a ratio of 0.56; 1536x2048 is large
// at 0.75.
bool GlobalService::IsLargeScreenDevice() const {
    const auto& device = Device();
    const auto width = float(device.screenWidth), height = float(device.screenHeight);
    return std::hypot(width, height) >= 6.5f * device.dpi || width >= 0.6f * height;
}

// The scale is 1 at 9:16 and shrinks by the distance from it: 1080x2400 has the ratio 0.45 and
// gives 0.8875. The cap at 0.75 keeps wide windows at 0.8125. Without the casts a portrait ratio
// would be cut to 0.
float GlobalService::GetScaleOptimizedForPortrait() const {
    constexpr float Phone = 0.5625f, Tablet = 0.75f;  // a wider window shows a column in its middle
    return 1 - std::abs(Phone - std::min(float(Device().screenWidth) / float(Device().screenHeight), Tablet));
}

void GlobalService::CalcSpeedAnimBG(int bpm) {
    constexpr int MinBPM = 60, MaxBPM = 170;
    constexpr float MinSpeed = 0.62f, MaxSpeed = 0.075f;  // seconds for a step: less is faster
    // Clamping first keeps the interpolation between its two ends: 200 becomes 170 and gives
    // 0.075, while 115 lies halfway and gives 0.3475.
    SongBPM = std::clamp(bpm, MinBPM, MaxBPM);
    speedChangeBG = std::lerp(MinSpeed, MaxSpeed, float(SongBPM - MinBPM) / float(MaxBPM - MinBPM));
}

void GlobalService::RandomLoadingIcon() {
    listLoadingIconId = {1, 2, 3, 4, 5};
    Random::Shuffle(listLoadingIconId);
}

// Keeps an order that was already drawn, whereas RandomLoadingIcon draws a new one on each call.
void GlobalService::CheckRandomLoadingIcon() {
    if (listLoadingIconId.empty()) RandomLoadingIcon();
}

// Positions outside the list fall back to icon 1, as does every position before the list is
// filled.
int GlobalService::GetLoadingIcon(int pos) const {
    return pos >= 0 && pos < int(listLoadingIconId.size()) ? listLoadingIconId[pos] : 1;
}

// ---- texts and lists

std::string GlobalService::GetTimeText(int64_t ticks) {
    // From a full day on the days get a field of their own: 23 hours read "23:00:00" and 49.5
    // hours "2:01:30:00".
    return ToText(Span{ticks}, ticks < Span::PerDay ? "hh\\:mm\\:ss" : "d\\:hh\\:mm\\:ss");
}

std::string GlobalService::InterpolateRankToString(int rank) {
    if (rank <= 200) return ToText(rank);
    static constexpr struct {
        int from, to;
        float percentFrom, percentTo;
    } bands[] = {{1000, 1100, 0, 10}, {1100, 1500, 10, 25}, {1500, 2000, 15, 40}, {2000, 8000, 25, 120}};
    // This value stands for ranks outside the bands: 201 to 1000 show 1%, and ranks beyond 8000
    // show 95%.
    float percent = rank > 8000 ? 95 : 1;
    for (const auto& band : bands) {
        // A band leaves out its lower end and includes its upper one, so 1100 belongs to the first
        // band and no rank falls into two.
        if (rank <= band.from || rank > band.to) continue;
        percent = std::lerp(band.percentFrom, band.percentTo, float(rank - band.from) / float(band.to - band.from));
    }
    // The fraction is cut off, so rank 1300 with 17.5 reads "TOP 17%". The clamp lifts the 0 just
    // above rank 1000 to 1 and holds the last band, which runs up to 120, at 95.
    return Format("TOP {0}%", std::clamp(int(percent), 1, 95));
}

void GlobalService::LoadGenreData() {
    std::string problem;
    // Cleared before reading, so genres of an earlier load are gone even if this read fails. A
    // failure is logged and the method carries on.
    genreData.clear();
    if (!ReadRecord(Files::Read(Files::Packaged("genre_config", {".json"})).bytes, genreData, {.problem = &problem}))
        app::LogV2::LogWarning("genre_config: " + problem);
    Random::Shuffle(genreData);
}

}  // namespace player
