// One song of the catalogue: its names, the links of its chart, music, preview and cover, how fast it scrolls and
// what it takes to unlock it. Everybody holds the same row (Shared), so what one writes all others see.
// Rows come from song tables, records of the content service and imported files; the one being played is
// GlobalService's CurrentSongPlay.
#pragma once
#include "engine/base/Format.h"
#include "engine/base/Static.h"
#include "songs/SongTypes.h"

namespace rankings {
struct ChartDataParseItem;
}

namespace songs {

class ConfigSongData;
struct SongDataItemDTO;

// What stands in a cell of a song list: a song, or something else that the list shows between songs.
class DataItemSongList {
public:
    explicit DataItemSongList(ItemSongType type = ItemSongType::SONG) : typeData(type) {}
    DataItemSongList(const DataItemSongList&) = default;
    virtual ~DataItemSongList() = default;
    static void Describe(TypeBuilder<DataItemSongList>& t);

    ItemSongType typeData;
};

class ConfigSongDataItem : public DataItemSongList {
public:
    static constexpr std::string_view RECOMMEND_PLAYLIST_KEY = "reco_playlist_global_v1";
    static constexpr std::string_view SONG_KX_ID = "id";

    static Static<Shared<ConfigSongData>> cacheSongMainList;

    ConfigSongDataItem() = default;
    explicit ConfigSongDataItem(ItemSongType type) : DataItemSongList(type) {}
    ConfigSongDataItem(int id, std::string songName, std::string singerName, bool isLocal, std::string urlNoteData,
                       std::string urlAudioFile, float beginDistanceBySecond);
    static void Describe(TypeBuilder<ConfigSongDataItem>& t);

    // ---- what it is

    int id = 0;  // 0 or less: a song of the content service, known by lykID alone
    std::string lykID;
    std::string songName;
    std::string singerName;
    std::string artistId;  // several are joined by ","
    std::string difficulty;
    std::string genre = "All";   // several are separated by "," or ";"
    std::string country = "GL";  // likewise; "GL" is everywhere
    std::string Territory;
    std::string decade;
    int Category = 0;
    Difficulty difficult = Difficulty::Advanced;  // of generated notes; players see difficulty
    std::string ActionPhase;                      // the theme in which it is played

    // ---- how to get it

    int levelUnlock = 0;  // the player's level, or -1 and -3 a video, -2 a song of a pack, -4 and -5 bought
    std::string types_Str = "UNLOCK_BY_VIDEO";
    SongTypes types_S = SongTypes::NONE;
    int priceRuby = 0;
    int priceCoin = 0;
    float offer = 0;  // part of the price that is taken off
    int packid = 0;
    int fakePackid = 0;
    int starsToUnlock = 0;
    int totalVideoUnlock = 0;
    int unlockWithVideo = 0;
    int availableForSOTD = 0;
    bool IsSongRecommend = false;
    bool IsSetFreeUnlock = false;  // a recommended song that may be played without unlocking
    int _isDeluxe = 0;

    // ---- its files

    std::string urlNoteData;
    std::string musicaliztionMidi;  // takes the place of urlNoteData
    std::string urlAudioFile;
    std::string urlAudioFile2;
    std::string urlPreview;
    float versionNoteData = 0;
    float versionAudioFile = 0;
    int isCrypto = 0;
    int forceLinkS3 = 0;
    int _isLocal = 0;
    std::string appleLink = "https://music.invalid/";

    // ---- how it plays

    float beginDistanceBySecond = 1500;
    float addExtraDistance = 1000;
    float noteTimeUnit = 0;  // milliseconds
    float manualContentSpeed = 1;
    float autoContentSpeed = 0;
    float gameSpeedBegin = 1;
    float gameSpeedIncrease = 0.25f;
    int songBPM = 0;
    std::vector<Vector2> speedByTempo;  // from a time on, a speed
    float speedByNoteBot = 0;
    std::string str_SongClip = "0;0;0";   // where the tracks of the song begin, in seconds
    std::string str_SongSpeed = "1;1;1";  // and how fast each is
    float startTime = 0;                  // the part that is played, in seconds; both 0: all of it
    float endTime = 0;
    int songLoop = 0;
    int delayTime = 0;
    std::string gameMode;
    std::string moodchangeSound;
    bool isChangePitch = false;
    bool IsBlueprint = false;

    // ---- how it looks

    std::string coverUrl;
    std::string squareCover;
    std::string tmpCover;
    std::string bgitemsongurl;
    std::string bgCornerImgUrl;
    std::string backgroundConfig;  // JSON, from which the next three are read
    std::string backgroundUrl;
    std::string songNameColor;
    std::string artistNameColor;
    bool highlight = false;

    // ---- its place among others

    int indexInList = 0;
    int indexSong = 1;
    int popularPos = 6969;  // this far back: not popular
    Shared<rankings::ChartDataParseItem> chartData;
    bool isCheckInChart = false;
    std::vector<std::string> reco_song_ids;
    std::string reco_playlist_global_v1;
    std::string multiDiff;
    std::vector<Shared<ConfigSongDataItem>> SubSongs;  // the same song in other difficulties
    bool IsSubSong = false;

    // ---- reading, into a new row

    // A line of a song table. Blank and missing cells leave what stands here; numbers that are none become 0.
    void ReadData(const std::vector<std::string>& cells);
    void ReadData(const SongDataItemDTO& record);
    void ParseDataJsonBackgroundConfig(std::string_view json);
    void ParseFromAutoTestFile(const std::vector<std::string>& cells, int index);
    // A row of the same song for another list.
    Shared<ConfigSongDataItem> Clone() const;

    // ---- identity

    std::string IdToString() const { return ToText(id); }
    // By which records, rankings and events know the song.
    std::string GetCorrectSongId() const { return id < 1 ? lykID : IdToString(); }
    bool Equals(const ConfigSongDataItem& other) const;

    // ---- lists and flags

    const std::vector<std::string>& SongGenres();
    const std::vector<std::string>& SongCountry();
    void UpdateSongGenre() { SongGenres(); }
    void UpdateSongCountry() { SongCountry(); }
    bool IsCountrySupport(std::string_view code);
    const std::vector<std::string>& SubSongIDs();
    void SetSubSongIDs(std::vector<std::string> ids) { _subSongIds = std::move(ids); }
    bool HasSubSongs();
    bool IsDeluxeSong() const { return _isDeluxe == 1; }
    void SetIsDeluxeSong(bool isDeluxe) { _isDeluxe = isDeluxe; }
    bool IsLocalFile() const { return _isLocal == 1; }
    void SetIsLocalFile(bool isLocal) { _isLocal = isLocal; }
    SongTypes Types_S();  // throws std::invalid_argument when types_Str names none
    void SetTypes_S(SongTypes type) { types_S = type; }
    bool UnlockWithVideo() { return Types_S() == SongTypes::UNLOCK_BY_VIDEO; }
    std::string songTypeAnalyticsName() const;
    bool IsSongPack();
    bool IsSongChart() const { return bool(chartData); }
    bool IsHaveStartEndTime() const { return startTime != 0 || endTime != 0; }
    bool IsSongEvent() const { return false; }
    bool IsSongEventOpenWithBox() const { return false; }
    bool IsSongDailyRewardEvent() const { return false; }
    bool IsSongApplicableForCustomMatch(const void* players) const { return players != nullptr; }
    std::string MoodchangeSound() const { return moodchangeSound; }
    int GetIndexSong() const { return indexSong; }
    void SetIndexSong(int index) { indexSong = index; }
    float GetGameSpeedIncrease() const { return gameSpeedIncrease; }
    float GetDistanceBySecond() const { return beginDistanceBySecond; }
    std::string GetCoverUrl() const { return coverUrl; }
    float NoteTimeUnit() const { return noteTimeUnit / 1000; }  // seconds

    // ---- tracks: a song is played in sections of their own speed

    const std::vector<float>& SongTrackClip();
    const std::vector<float>& SongTrackSpeed();
    const std::vector<float>& SongTrackClipScaled();
    bool IsAutoSongTrackClip() const { return autoSongTrackClip; }
    float GetSpeedinGameTrack(int track);
    void UpdateSongSpeed(std::string text);
    void UpdateSongTrackClip(std::string text);
    void UpdateSongTrackClip(float duration);
    void UpdateSongTrackScale();

    // ---- names and paths of the cached files

    std::string GetNoteDataName() const;
    std::string GetLocalNoteDataPath() const;
    std::string GetAudioFileName() const;
    std::string GetLocalAudioFilePath() const;
    std::string GetAudioPreviewFileName() const;
    std::string GetLocalAudioPreviewFilePath() const;
    std::string GetMidiUrl() const;
    std::string GetAudioUrl() const { return urlAudioFile.empty() ? urlAudioFile2 : urlAudioFile; }

    // ---- prices and labels

    int GetPriceWithOffer();
    bool IsSafe();
    std::string GetDifficultText() const { return GetDifficultTextByBeginDistance(beginDistanceBySecond); }
    static std::string GetDifficultTextByBeginDistance(float distance);

    static std::vector<float> GetListFloatFromString(std::string_view text);
    static std::vector<std::string> GetStringFromString(std::string_view text);
    static SongTypes GetTypesFromString(std::string_view text);

private:
    // Worked out at first use.
    std::optional<std::vector<std::string>> _subSongIds;
    std::optional<std::vector<std::string>> songGenres;
    std::optional<std::vector<std::string>> songCountry;
    std::optional<std::vector<float>> songTrackClip;
    std::optional<std::vector<float>> songTrackSpeed;
    std::optional<std::vector<float>> songTrackClipScaled;
    bool autoSongTrackClip = false;
};

}  // namespace songs
