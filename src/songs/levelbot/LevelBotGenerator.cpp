/*
 * Unpacks a level file once and turns its tables into records on demand. The constructor finds the
 * token behind the clear header, opens and unzips it into dataSchema, and checks only the root
 * table. Each getter then lays a fresh Root over dataSchema, verifies its own field and copies the
 * entries into records that no longer point into the buffer. Cached keeps those records and turns
 * std::invalid_argument, the one signal for bad table data, into null. Segments also lean on the
 * melody, which is therefore loaded before them.
 */
#include "songs/levelbot/LevelBotGenerator.h"

#include <flatbuffers/flatbuffers.h>

#include "app/Deployment.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/data/Compression.h"
#include "level_generated.h"
#include "songs/levelbot/LevelBotDecrypt.h"

namespace songs::LevelBot {

namespace {

using Buffer = std::vector<std::uint8_t>;
using LevelBotSchema::General;

// Entries may share one table, so a small file could tell of very much.
constexpr size_t mostUnpacked = 16 << 20, mostEntries = 100'000, longestExtra = 256;
// One hour; it bounds start times and durations alike.
constexpr std::uint32_t latestMilliseconds = 3'600'000;

// The root table, of which each field is verified by itself.
class Root {
public:
    // Keeps pointers into the buffer, which must outlive the Root. A buffer under 8 bytes, or one
    // whose first offset leads outside, gives a null table and fails the check below.
    explicit Root(const Buffer& buffer)
        : verifier(buffer.data(), buffer.size()),
          table(buffer.size() >= 8 && verifier.VerifyOffset(0) ? flatbuffers::GetRoot<flatbuffers::Table>(buffer.data())
                                                               : nullptr) {
        // The field checks look fields up through the table's start, so this has to pass before
        // any of them runs.
        Check(table && table->VerifyTableStart(verifier));
    }

    static void Check(bool isSound) {
        if (!isSound) throw std::invalid_argument("the tables are damaged");
    }
    template <class T>
    T Scalar(flatbuffers::voffset_t field) {
        // A field that is absent passes the check and is then read as 0.
        Check(table->VerifyField<T>(verifier, field, sizeof(T)));
        return table->GetField<T>(field, 0);
    }
    std::string Text(flatbuffers::voffset_t field) {
        // The offset is verified before it is followed, and the string's bounds before it is
        // copied. An absent text passes both checks and comes out empty.
        Check(table->VerifyOffset(verifier, field));
        const auto text = table->GetPointer<const flatbuffers::String*>(field);
        Check(verifier.VerifyString(text));
        return flatbuffers::GetString(text);
    }
    // One record for each entry of a vector.
    template <class Entry, class Make>
    auto Records(flatbuffers::voffset_t field, Make make) {
        Check(table->VerifyOffset(verifier, field));
        const auto entries = table->GetPointer<const flatbuffers::Vector<flatbuffers::Offset<Entry>>*>(field);
        std::vector<std::invoke_result_t<Make, const Entry&>> records;
        // A vector that the file lacks is no damage: it gives an empty list, not null.
        if (!entries) return records;
        // The order matters: the vector's bounds are checked before its size is read, and the size
        // is limited before each entry is walked.
        Check(verifier.VerifyVector(entries) && entries->size() <= mostEntries &&
              verifier.VerifyVectorOfTables(entries));
        // When `make` throws for one entry, the whole list is lost.
        for (const Entry* entry : *entries) records.push_back(make(*entry));
        return records;
    }

private:
    // Must stay declared before `table`, whose initialiser already uses it.
    flatbuffers::Verifier verifier;
    const flatbuffers::Table* table;
};

float SecondsOf(std::uint32_t milliseconds) {
    // 500 gives 0.5 seconds and 3,600,000 gives 3600; one millisecond more throws.
    Root::Check(milliseconds <= latestMilliseconds);
    return float(milliseconds) / 1000;
}

std::string ExtraOf(const flatbuffers::String* text) {
    // Many entries may point to one text, and each record copies it: with this limit 100,000
    // entries copy at most 25.6 million bytes.
    Root::Check(!text || text->size() <= longestExtra);
    return flatbuffers::GetString(text);
}

// What is kept, else what `read` gives; null, and nothing kept, when that throws.
template <class T, class Read>
const T* Cached(std::optional<T>& cache, Read read) {
    try {
        // A failed read leaves the cache empty, so the next call tries again. Once filled it is
        // not assigned anew, so pointers handed out earlier stay good as long as the generator
        // does.
        if (!cache) cache = read();
    } catch (const std::invalid_argument&) {
        return nullptr;
    }
    // Still empty when `read` itself returned an empty optional, as GetSongMeta can.
    return cache ? &*cache : nullptr;
}

Onsets LoadPitched(const Buffer& buffer, flatbuffers::voffset_t field, NoteChannel channel) {
    return Root(buffer).Records<LevelBotSchema::Pitched>(field, [channel](const auto& onset) {
        return MakeShared<NoteData>(SecondsOf(onset.Time()), SecondsOf(onset.Duration()), onset.Power(),
                                    onset.Confidence(), 0, onset.Midi(), ExtraOf(onset.Extra()), channel);
    });
}

}  // namespace

std::string LevelBotGenerator::TOKEN() { return app::PackagedKey("levelToken"); }

LevelBotGenerator::LevelBotGenerator(std::string_view rawBytes, bool isMetaContainer) {
    LoadRawData(rawBytes, isMetaContainer);
}

void LevelBotGenerator::LoadRawData(std::string_view file, bool isMetaContainer) {
    // Comes first, since it sets the offset and length that the next step cuts by.
    ExtractMetaHeaderIfHas(file, isMetaContainer);
    const auto unpacked = Gunzip(*IsEncrypt ? LevelBotDecrypt::Decrypt(file, clearHeaderCount, dataLength, TOKEN())
                                            : std::string(file.substr(clearHeaderCount, dataLength)),
                                 mostUnpacked);
    if (!unpacked) throw NoteGeneratorException("the content is no gzip, or too large");
    dataSchema.assign(unpacked->begin(), unpacked->end());
    try {
        // Built only for the check in its constructor. The getters can then fail on their own
        // field without the root being in doubt.
        const Root verified(dataSchema);
    } catch (const std::invalid_argument& failure) {
        throw NoteGeneratorException(failure.what());
    }
}

void LevelBotGenerator::ExtractMetaHeaderIfHas(std::string_view file, bool isMetaContainer) {
    // Set before the early return: without a container the token starts at 0 and fills the whole
    // file.
    dataLength = file.size();
    if (!isMetaContainer) return;
    if (!file.starts_with(META_VALID_FIRST_CHAR))
        throw MetaFormatException("LevelBot:Metadata: Wrong clear header Format!");
    // For "%test" and a line feed, `end` is 5, the header is "test" and the token starts at 6.
    const auto end = file.find(META_VALID_END_CHAR);
    if (end == file.npos) throw MetaFormatException("LevelBot:Metadata: the file ends inside its clear header");
    ClearHeader = file.substr(1, end - 1);
    if (IsBlank(ClearHeader)) throw MetaFormatException("LevelBot:Metadata: Empty clear header!");
    clearHeaderCount = end + 1;
    if (clearHeaderCount == file.size())
        throw MetaFormatException("LevelBot:Metadata: wrong clear header first and end char?");
    // At least one byte must remain between header and footer. This also keeps the unsigned
    // subtraction below from wrapping round.
    if (file.size() <= clearHeaderCount + META_FOOTER_LENGTH)
        throw MetaFormatException("LevelBot:Metadata: content is too small?");
    dataLength -= clearHeaderCount + META_FOOTER_LENGTH;
}

std::optional<SongMeta> LevelBotGenerator::GetSongMeta() const {
    std::optional<LevelBot::SongMeta> meta;
    // The cache is a local one, used only to turn a throw into an empty result. One damaged field
    // therefore costs the whole record.
    Cached(meta, [this] {
        Root root(dataSchema);
        // A BPM above INT_MAX is capped before the cast. A Duration of 90500 becomes 90.5 seconds,
        // and an OnsetPerSec of 2.34567 is rounded to three places by way of 2346, giving 2.346.
        return LevelBot::SongMeta{
            .NoteBOTVersion = root.Text(General::VT_NOTEBOTVERSION),
            .BPM = int(std::min<std::uint32_t>(root.Scalar<std::uint32_t>(General::VT_BPM), INT_MAX)),
            .Duration = float(root.Scalar<std::uint32_t>(General::VT_DURATION)) / 1000,
            .OnsetPerSec = float(Round(double(root.Scalar<float>(General::VT_ONSETPERSEC)) * 1000) / 1000),
            .DominantSegment = root.Scalar<std::uint8_t>(General::VT_DOMINANTSEGMENT),
            .PowerFreq = LevelBotUtil::SimpleArrayJSONParse(root.Text(General::VT_POWERFREQDEF)),
            .Meta = root.Text(General::VT_META),
            .Genres = SongGenre::ParseSongGenreStringToObject(root.Text(General::VT_GENRE)),
            .Mood = SongMood(root.Text(General::VT_MOOD)),
            .Instrument = root.Text(General::VT_INSTRUMENT)};
    });
    return meta;
}

const SongMeta* LevelBotGenerator::SongMeta() {
    return Cached(songMeta, [this] { return GetSongMeta(); });
}

const std::vector<NovelSegmentData>* LevelBotGenerator::NovelSegmentData() {
    // The melody is fetched here, before the segments are read. When it is damaged the pointer is
    // null and the segments still load, with their counts as the file has them.
    const auto make = [melody = MelodyOnset()](const LevelBotSchema::Segment& entry) {
        LevelBot::NovelSegmentData segment{
            SecondsOf(entry.Time()), SecondsOf(entry.Duration()), entry.Label(),   entry.Power(),
            entry.Midpower(),        int(entry.Onset()),          entry.Arousal(), entry.Valence()};
        // A count in the file wins; only 0 is replaced by counting melody notes within the
        // segment.
        if (segment.OnSet == 0 && melody)
            segment.OnSet = GetNumerOfOnsetNotesInThisSegment(*melody, segment.Time, segment.Duration);
        return segment;
    };
    return Cached(novelSegmentData,
                  [&] { return Root(dataSchema).Records<LevelBotSchema::Segment>(General::VT_NOVELSEGMENT, make); });
}

const Onsets* LevelBotGenerator::BeatOnset() {
    // The return type is spelled out because Records takes its element type from it, and Onsets
    // holds the base type.
    const auto make = [](const LevelBotSchema::Beat& beat) -> Shared<NoteData> {
        return MakeShared<BeatData>(SecondsOf(beat.Time()), SecondsOf(beat.Duration()), beat.Power(), beat.Confidence(),
                                    beat.Label());
    };
    return Cached(beatOnset,
                  [&] { return Root(dataSchema).Records<LevelBotSchema::Beat>(General::VT_ONSETBEAT, make); });
}

const Onsets* LevelBotGenerator::DrumOnset() {
    const auto make = [](const LevelBotSchema::Drum& onset) -> Shared<NoteData> {
        const auto drum = MakeShared<DrumData>(SecondsOf(onset.Time()), SecondsOf(onset.Duration()), onset.Power(),
                                               onset.Confidence(), ExtraOf(onset.Extra()));
        // Throws on an entry of a single character, which makes the whole drum list null.
        drum->ProcessExtraLabelToDrum();
        return drum;
    };
    return Cached(drumOnset,
                  [&] { return Root(dataSchema).Records<LevelBotSchema::Drum>(General::VT_ONSETDRUM, make); });
}

const Onsets* LevelBotGenerator::InstrumentsOnset() {
    return Cached(instrumentsOnset,
                  [this] { return LoadPitched(dataSchema, General::VT_ONSETINSTRUMENT, NoteChannel::Instrument); });
}

const Onsets* LevelBotGenerator::MelodyOnset() {
    return Cached(melodyOnset,
                  [this] { return LoadPitched(dataSchema, General::VT_ONSETMELODY, NoteChannel::Melody); });
}

const Onsets* LevelBotGenerator::VocalOnset() {
    return Cached(vocalOnset, [this] { return LoadPitched(dataSchema, General::VT_ONSETVOCAL, NoteChannel::Vocal); });
}

int LevelBotGenerator::GetNumerOfOnsetNotesInThisSegment(const Onsets& onsets, float time, float duration) {
    // front() and back() below need at least one note.
    if (onsets.empty()) return 0;
    // The search gives -1 outside the range of the notes, so the two lines after it decide on
    // which side the time lies. With notes at 1, 2, 3 and 4 seconds, a segment from 0 to 2.5 gets
    // first 0 and end 2, so 2 notes; one from 2.5 to 11.5 gets 2 and 4, also 2.
    int first = NoteData::BinarySearchIndexAfterNoteTime(onsets, time);
    int end = NoteData::BinarySearchIndexAfterNoteTime(onsets, time + duration);
    if (first < 0 && time <= onsets.front()->Time) first = 0;
    if (end < 0 && time + duration >= onsets.back()->Time) end = int(onsets.size());
    // A segment that starts after the last note has no first; one that ends before the first note
    // keeps end at -1, which max lifts to 0.
    return first < 0 ? 0 : std::max(end - first, 0);
}

}  // namespace songs::LevelBot
