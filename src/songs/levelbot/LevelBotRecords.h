// What a level file tells of its song: onsets of several channels, segments with their moods, and facts of the whole.
// Times are in seconds. Whatever reads a text here throws std::invalid_argument when it has the wrong form.
#pragma once
#include "engine/base/Shared.h"
#include "songs/Room.h"

namespace songs::LevelBot {

struct MetaFormatException : std::runtime_error {
    using std::runtime_error::runtime_error;
};
struct NoteDecryptionException : std::runtime_error {
    using std::runtime_error::runtime_error;
};
struct NoteGeneratorException : std::runtime_error {
    using std::runtime_error::runtime_error;
};
struct NoteTPMControlDownbeatException : std::runtime_error {
    using std::runtime_error::runtime_error;
};

enum class NoteChannel : int { Vocal = 0, Melody = 1, Drum = 2, Instrument = 3, Peak = 4, Beat = 5 };
enum class DrumType : int { Bass, Clap, Snare, Toms, HatClose, HatOpen, CymbalRide, CymbalCrash, Others };

struct INoteData {
    float Time = 0;
};

struct NoteData;
using Onsets = std::vector<Shared<NoteData>>;

struct NoteData : INoteData {
    float Duration = 0;
    float Power = 0;
    int Confidence = 0;
    int Priority = 0;  // the higher, the less it matters
    int Midi = 0;
    std::string Extra;
    NoteChannel Channel = NoteChannel::Vocal;

    NoteData(float time, float duration, float power, int confidence, int priority = 0, int midi = 0,
             std::string extra = "", NoteChannel channel = NoteChannel::Vocal);
    NoteData(const NoteData&) = default;
    virtual ~NoteData() = default;
    virtual Shared<NoteData> DeepCopy() const { return MakeShared<NoteData>(*this); }

    // Of one that begins at or after the time, while the one before it begins at or before; else -1.
    static int BinarySearchIndexAfterNoteTime(const Onsets& notes, float time);
};

// Copies of these two have priority 0.
struct BeatData : NoteData {
    int Label = 0;

    BeatData(float time, float duration, float power, int confidence, int label, int priority = 0);
    Shared<NoteData> DeepCopy() const override;
};

struct DrumData : NoteData {
    std::vector<std::pair<DrumType, float>> Drums;

    DrumData(float time, float duration, float power, int confidence, std::string extra);
    Shared<NoteData> DeepCopy() const override;
    void ProcessExtraLabelToDrum();  // "BD0.8|SD0.35"
    static DrumType GetDrumType(std::string_view code);
};

struct NovelSegmentData {
    float Time = 0, Duration = 0;
    int Label = 0, Power = 0, MidPower = 0;
    int OnSet = 0;  // how many it has
    float Arousal = 0, Valence = 0;
};

enum class GenreEnum : int {
    Blues,
    Classical,
    Country,
    Electronic,
    Folk,
    HipHop,
    Instrumental,
    Jazz,
    Pop,
    Rock,
    RnB,
    Spoken,
    Unknown
};

struct SongGenre {
    GenreEnum Genre = GenreEnum::Unknown;
    float Confidence = 0;  // per cent

    // "Pop=0.7,Rock=0.2"; none for a text that lacks one of the two signs.
    static std::optional<std::vector<SongGenre>> ParseSongGenreStringToObject(std::string_view text);
};

enum class ArousalEnum : int { Calm = 0, Neutral = 1, Energetic = 2 };
enum class ValenceEnum : int { Sad = 0, Neutral = 1, Happy = 2 };

struct SongMood {
    ArousalEnum ArousalType = ArousalEnum::Calm;
    float ArousalValue = 0;
    ValenceEnum ValenceType = ValenceEnum::Sad;
    float ValenceValue = 0;

    // Four times name=value: the two numbers, then the two types. Any other count changes nothing.
    explicit SongMood(std::string_view text = "");
};

struct SongMeta {
    std::string NoteBOTVersion;
    int BPM = 0;
    float Duration = 0;
    float OnsetPerSec = 0;
    int DominantSegment = 0;
    std::vector<float> PowerFreq;
    std::string Meta;
    std::optional<std::vector<SongGenre>> Genres;
    SongMood Mood;
    std::string Instrument;
};

class LevelBotUtil {
public:
    static std::vector<float> SimpleArrayJSONParse(std::string_view text);  // "[1, 2.5]"
};

}  // namespace songs::LevelBot
