// Rows from lines of song tables, whose cells have fixed places, and from records of tables with named columns.
#include "config/device/GeoLocationManager.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/data/Json.h"
#include "songs/ConfigSongDataItem.h"
#include "songs/catalogue/SongDataItemDTO.h"

namespace songs {

namespace {

using Song = ConfigSongDataItem;

// Numbers that cannot be read become 0.
template <auto field>
void Take(Song& song, std::string_view cell) {
    // A reference, so the types compared below are int& and float&; against plain int the test
    // would fail and numbers would be treated as text. A bool field does not compile here, which
    // is why isChangePitch has a reader of its own.
    auto& value = song.*field;
    if constexpr (std::is_same_v<decltype(value), int&>) {
        value = ParseInt(cell).value_or(0);
    } else if constexpr (std::is_same_v<decltype(value), float&>) {
        value = ParseFloat(cell).value_or(0);
    } else {
        value = cell;
    }
}

// Spreadsheets put quotes around texts with commas.
template <auto field>
void TakeUnquoted(Song& song, std::string_view cell) {
    // A cell of nothing but quotes has no first letter and gives an empty text; substr would throw
    // on npos. Quotes within the text stay.
    const auto first = cell.find_first_not_of('"');
    song.*field = first == cell.npos ? "" : cell.substr(first, cell.find_last_not_of('"') + 1 - first);
}

// One that nobody knows would fail every list that sorts songs by it.
void TakeType(Song& song, std::string_view cell) {
    // An unknown name leaves types_Str as it was, by default "UNLOCK_BY_VIDEO", because Types_S()
    // throws on a name it does not know.
    if (TypeOf<SongTypes>().NumberOf(cell)) {
        song.types_Str = cell;
    } else {
        Log::Error("Song " + song.IdToString() + ": no way to unlock a song is called " + std::string(cell));
    }
}

// Which cell goes to which field; cells whose numbers are missing here are ignored. Entries run
// from top to bottom, so the id is already known when TakeType() names the song in its message.
constexpr struct {
    std::size_t cell;
    void (*take)(Song&, std::string_view);
} columns[] = {
    {0, Take<&Song::id>},
    {1, TakeUnquoted<&Song::songName>},
    {2, TakeUnquoted<&Song::singerName>},
    {3, Take<&Song::levelUnlock>},
    {10, Take<&Song::urlNoteData>},
    {11, Take<&Song::urlAudioFile>},
    {13, Take<&Song::urlPreview>},
    {18, Take<&Song::forceLinkS3>},
    {21, Take<&Song::beginDistanceBySecond>},
    {22, Take<&Song::addExtraDistance>},
    {23, Take<&Song::difficulty>},
    {24, Take<&Song::Category>},
    {25, Take<&Song::offer>},
    {26, Take<&Song::artistId>},
    {27, TakeType},
    {28, Take<&Song::ActionPhase>},
    {29, Take<&Song::packid>},
    {30, [](Song& song, std::string_view cell) { song.isChangePitch = ParseInt(cell) == 1; }},
    {31, Take<&Song::coverUrl>},
    {32, TakeUnquoted<&Song::genre>},
    {33, Take<&Song::availableForSOTD>},
    {36, Take<&Song::bgitemsongurl>},
    {38, Take<&Song::popularPos>},
    {39, Take<&Song::squareCover>},
    {40, Take<&Song::lykID>},
    {41, Take<&Song::musicaliztionMidi>},
    {42, Take<&Song::noteTimeUnit>},
    {43, Take<&Song::startTime>},
    {44, Take<&Song::endTime>},
    {45, Take<&Song::country>},
    {46, Take<&Song::autoContentSpeed>},
    {47, Take<&Song::manualContentSpeed>},
    {49,
     [](Song& song, std::string_view cell) {
         // Anything else leaves the list unset, and SubSongIDs() can still take it from multiDiff.
         if (IsIdList(cell)) song.SetSubSongIDs(Split(cell, ';'));
     }},
    {50, [](Song& song, std::string_view cell) { song._isDeluxe = cell == "1" || EqualIgnoringCase(cell, "true"); }},
};

// In China a video unlocks what takes a pack elsewhere.
void AdaptToCountry(Song& song) {
    // Levels from -1 up and -5 stay as they are. Of the documented ones, -2, -3 and -4 go on to
    // the question of the country.
    if (song.levelUnlock >= -1 || song.levelUnlock == -5) return;
    const auto location = config::GeoLocationManager::Instance();
    // Without a location service the level stays. The code is compared in small letters.
    if (location && location->GetCountryCode() == "cn") song.levelUnlock = -1;
}

// Tables come from servers, and must not point at files of this device.
void DropFileLinks(Song& song) {
    for (auto* link : {&song.urlNoteData, &song.musicaliztionMidi, &song.urlAudioFile, &song.urlPreview, &song.coverUrl,
                       &song.squareCover, &song.bgitemsongurl, &song.backgroundUrl})
        if (link->starts_with("file:")) link->clear();
}

}  // namespace

// Defaults survive because blank cells and those beyond the end of the line never reach a reader.
// The steps after the loop need the fields in their final state.
void ConfigSongDataItem::ReadData(const std::vector<std::string>& cells) {
    for (const auto& [cell, take] : columns)
        if (cell < cells.size() && !IsBlank(cells[cell])) take(*this, cells[cell]);

    // A cell with "0" or with no number has put 0 over the default, so the default is put back:
    // "0" in cell 21 gives 1500 again.
    if (beginDistanceBySecond == 0) beginDistanceBySecond = 1500;
    if (addExtraDistance == 0) addExtraDistance = 1000;
    // A genre cell of quotes alone is not blank when it is read, but is empty once unquoted.
    if (IsBlank(genre)) genre = "All";
    DropFileLinks(*this);
    AdaptToCountry(*this);
    // Fills the lists of genres and countries from the final texts. They are worked out once, so
    // doing this before the loop would keep those of the defaults.
    UpdateSongGenre();
    UpdateSongCountry();
}

// Unlike a line, a record overwrites its fields even with blank texts and zeros, and no defaults
// are put back afterwards.
void ConfigSongDataItem::ReadData(const SongDataItemDTO& record) {
    id = record.ID;
    songName = record.SongName;
    singerName = record.SingerName;
    artistId = record.ArtistId;
    levelUnlock = record.LevelUnlock;
    urlNoteData = record.URLNoteData;
    urlAudioFile = record.URLAudioFile;
    urlPreview = record.URLPreview;
    beginDistanceBySecond = record.BeginDistanceBySecond;
    difficulty = record.Difficulty;
    ActionPhase = record.ActionPhase;
    coverUrl = record.CoverUrl;
    genre = record.Genre;
    squareCover = record.SquareCover;
    lykID = record.LYK_ID;
    noteTimeUnit = record.NoteTimeUnit;
    country = record.Country;
    manualContentSpeed = record.ManualContentSpeed;
    // An empty list counts as set too, so multiDiff is not consulted afterwards.
    SetSubSongIDs(record.SubSongIDs);
    _isDeluxe = record.IsDeluxe;
    moodchangeSound = record.MoodchangeSound;
    backgroundConfig = record.BackgroundConfig;
    ParseDataJsonBackgroundConfig(backgroundConfig);
    // Has to come last: backgroundUrl is filled only by the parsing just above, and its link is
    // checked here as well.
    DropFileLinks(*this);
}

// Sets the three fields whatever happens. Blank text empties them silently, broken JSON empties
// them and logs the problem, and a member that is missing or blank empties its own field.
void ConfigSongDataItem::ParseDataJsonBackgroundConfig(std::string_view json) {
    std::string problem;
    const auto config = IsBlank(json) ? Json() : ReadJson(json, &problem).value_or(Json());
    if (!problem.empty()) Log::Error("ParseDataJsonBackgroundConfig failed: " + problem);
    const auto member = [&](std::string_view name) {
        auto text = config[name].Text();
        return IsBlank(text) ? std::string() : text;
    };
    backgroundUrl = member("backgroundUrl");
    songNameColor = member("songNameColor");
    // The records spell this key without the second "t"; with the usual spelling the colour would
    // not be found.
    artistNameColor = member("artisNameColor");
}

// Copies the whole row first and then puts single fields back to their defaults, so a field added
// to the class is carried over unless it is reset here. SubSongs and chartData are shared with the
// old row, not duplicated.
Shared<ConfigSongDataItem> ConfigSongDataItem::Clone() const {
    const ConfigSongDataItem fresh;
    auto copy = Shared<ConfigSongDataItem>::Make(*this);
    copy->typeData = fresh.typeData;
    // Must run before multiDiff is cleared below: "3;4" becomes the list 3, 4 here and would be
    // lost otherwise.
    copy->SubSongIDs();  // they may still stand in multiDiff
    copy->_isDeluxe = IsDeluxeSong();

    // Where it is shown, by whom it was recommended and how it sounds as generated content stays with the old row.
    copy->country = fresh.country;
    copy->decade = fresh.decade;
    // A type given by SetTypes_S() is not carried over; types_Str is, and Types_S() works from it
    // again.
    copy->types_S = fresh.types_S;
    copy->fakePackid = fresh.fakePackid;
    copy->manualContentSpeed = fresh.manualContentSpeed;
    copy->autoContentSpeed = fresh.autoContentSpeed;
    copy->moodchangeSound = fresh.moodchangeSound;
    copy->IsBlueprint = fresh.IsBlueprint;
    copy->tmpCover = fresh.tmpCover;
    // backgroundConfig itself stays in the copy, so these three can be parsed from it again.
    copy->backgroundUrl = fresh.backgroundUrl;
    copy->songNameColor = fresh.songNameColor;
    copy->artistNameColor = fresh.artistNameColor;
    copy->reco_song_ids = fresh.reco_song_ids;
    copy->reco_playlist_global_v1 = fresh.reco_playlist_global_v1;
    copy->multiDiff = fresh.multiDiff;
    copy->IsSubSong = fresh.IsSubSong;

    // Worked out anew from what was copied.
    copy->songGenres.reset();
    // Without this a copy of a song for "US" would still list US although its country is "GL"
    // again. The ids of the sub songs are not reset, since their text is gone by now.
    copy->songCountry.reset();
    copy->songTrackClip.reset();
    copy->songTrackSpeed.reset();
    copy->songTrackClipScaled.reset();
    return copy;
}

}  // namespace songs
