/*
 * Reads a MIDI chart and hands its tracks to the parser that suits them. GenerateNotes collects
 * the meta events of all tracks, and ReadHeader takes from them the tempo, the key and the
 * settings that the chart brings for its song. ParseDataME then picks the tracks by name and
 * chooses between the old way and two parsers. The header has to be read first, because it can
 * change the song's noteTimeUnit, on which that choice depends.
 */
#include "songs/charts/MidiGeneratorNew.h"

#include "app/LogV2.h"
#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/data/Record.h"
#include "player/session/GlobalService.h"
#include "songs/ChartState.h"
#include "songs/charts/MidiParserDefault.h"
#include "songs/charts/MidiParserMainTrack2.h"

namespace songs {

using app::LogV2;
using app::LogV2Type;

namespace {

// Settings of the song that its chart carries as a text. 0 and "" leave what the song has.
struct MidiJsonHeader {
    int isCrypto = 0;
    float gameSpeedIncrease = 0;
    std::string str_SongClip;
    std::string str_SongSpeed;
    float beginDistanceBySecond = 0;
    float addExtraDistance = 0;
    bool isChangePitch = false;
    float noteTimeUnit = 0;
    // Not a setting of the song: ReadHeader puts it into the header instead of ApplyTo.
    bool canMovePerfectLine = false;

    void ApplyTo(ConfigSongDataItem& song) const {
        // The two flags are copied as they are, so 0 and false replace what the song had, unlike
        // the values below.
        song.isCrypto = isCrypto;
        song.isChangePitch = isChangePitch;
        if (gameSpeedIncrease != 0) song.gameSpeedIncrease = gameSpeedIncrease;
        if (beginDistanceBySecond != 0) song.beginDistanceBySecond = beginDistanceBySecond;
        if (addExtraDistance != 0) song.addExtraDistance = addExtraDistance;
        if (noteTimeUnit != 0) song.noteTimeUnit = noteTimeUnit;
        if (!str_SongClip.empty()) song.UpdateSongTrackClip(str_SongClip);
        if (!str_SongSpeed.empty()) song.UpdateSongSpeed(str_SongSpeed);
    }

    static void Describe(TypeBuilder<MidiJsonHeader>& t) {
        using H = MidiJsonHeader;
        t.Fields<&H::isCrypto, &H::gameSpeedIncrease, &H::str_SongClip, &H::str_SongSpeed, &H::beginDistanceBySecond,
                 &H::addExtraDistance, &H::isChangePitch, &H::noteTimeUnit, &H::canMovePerfectLine>();
    }
};

// By the number of sharps, from seven flats on.
constexpr const char* MajorKey[] = {"Cb", "Gb", "Db", "Ab", "Eb", "Bb", "F", "C", "G", "D", "A", "E", "B", "F#", "C#"};
// The relative minor of the major key at the same index: index 7, without sharps or flats, is C
// major and A minor.
constexpr const char* MinorKey[] = {"Ab", "Eb", "Bb", "F", "C", "G", "D", "A", "E", "B", "F#", "C#", "G#", "D#", "A#"};

}  // namespace

void MidiGeneratorNew::GenerateNotes(std::string_view source, const Song& songItem, OnProgress progress,
                                     OnComplete complete, OnError error) {
    // Without a song this is logged and no callback is raised.
    if (!songItem) return LogV2::LogError("GenerateNotes => songItem is NULL.");
    if (source.empty()) return error("BeginParse: MIDI file is empty");
    std::string problem;
    const auto file = ReadMidi(source, &problem);
    if (!file) {
        // The exact problem goes to the log, while the caller gets a fixed message.
        LogV2::LogError("Midi Failed to Load!: " + problem);
        return error("Midi Failed to Load!");
    }

    // Joined track after track, so the ticks may jump back where a new track begins.
    Events metaEvents;
    for (const auto& track : file->tracks)
        std::ranges::copy_if(track.events, std::back_inserter(metaEvents), &MidiEvent::IsMeta);
    ReadHeader(metaEvents, *songItem);
    const int tempo = header.microsecondsPerQuarter, ticks = file->ticksPerQuarter;
    LogV2::Log(LogV2Type::NOTE_GENERATIOR_META,
               Format("MIDI file loaded, BPM: {0}, Seconds/Beat: {1}, MPQN: {2} deltaTicksPerQuarterNote: {3}",
                      header.BPM(), float(tempo) / 1'000'000 / float(ticks), tempo, ticks));
    player::GlobalService::Instance()->CalcSpeedAnimBG(RoundToInt(header.BPM()));
    ParseDataME(songItem, *file, metaEvents, progress, complete, error);
}

// Where a kind of event occurs more than once, the last one in the list counts. Texts are the
// exception, as they are all collected, and canMovePerfectLine stays on once one text has set it.
void MidiGeneratorNew::ReadHeader(const Events& metaEvents, ConfigSongDataItem& song) {
    for (const auto& event : metaEvents) {
        switch (MidiMeta(event.first)) {
            case MidiMeta::Text:
                header.texts.push_back(event.data);
                // A text that cannot be read as settings is kept in texts and changes nothing
                // else.
                if (const auto settings = ReadRecord<MidiJsonHeader>(event.data)) {
                    settings->ApplyTo(song);
                    header.canMovePerfectLine |= settings->canMovePerfectLine;
                }
                break;
            case MidiMeta::Copyright:
                header.notice = event.data;
                break;
            case MidiMeta::TrackName:
                header.name = event.data;
                break;
            case MidiMeta::Tempo:
                // A tempo of 0 is passed over and leaves the earlier value.
                if (event.MicrosecondsPerQuarter()) header.microsecondsPerQuarter = event.MicrosecondsPerQuarter();
                break;
            case MidiMeta::TimeSignature:
                // The file stores the lower number as a power of two: 6 and 3 mean 6/8. The limit
                // of 16 keeps the shift within an int.
                header.timeSignature = {event.Parameter(0), 1 << std::min<int>(event.Parameter(1), 16)};
                break;
            case MidiMeta::KeySignature: {
                const bool isMinor = event.Parameter(1) != 0;
                // The byte is signed, with flats below zero: 0xFD is -3, which gives index 4, so
                // Eb major or C minor. The clamp keeps the index within the 15 names.
                const int sharps = std::clamp<int>(std::int8_t(event.Parameter(0)), -7, 7);
                header.scale = isMinor ? "Minor" : "Major";
                header.key = (isMinor ? MinorKey : MajorKey)[sharps + 7];
                break;
            }
            default:
                break;
        }
    }
}

void MidiGeneratorNew::ParseDataME(const Song& songItem, const MidiFile& file, const Events& metaEvents,
                                   const OnProgress& progress, const OnComplete& complete, const OnError& error) {
    // Of tracks with the same task the last one counts.
    const MidiTrack *main = nullptr, *support = nullptr, *relation = nullptr, *motif = nullptr;
    for (const auto& track : file.tracks) {
        if (track.name == TRACK_MAIN || track.name == TRACK_MAIN2) main = &track;
        if (track.name == TRACK_SUPPORT) support = &track;
        if (track.name == TRACK_RELATION) relation = &track;
        if (track.name == TRACK_MOTIF) motif = &track;
    }
    const bool keepsLanes = main && main->name == TRACK_MAIN2;
    // With TRACK_MAIN2 the line may move if a text of the chart allows it; otherwise it always
    // may.
    canMovePerfectLine = !keepsLanes || header.canMovePerfectLine;
    // Old are charts without a main track and songs whose noteTimeUnit is not above 0.1. Written
    // as a negation, so that NaN counts as old too.
    const bool isOld = !main || !(songItem->noteTimeUnit > 0.1f);
    try {
        // Returns from within the try, so that exceptions of the old way are told as well, with
        // their own prefix.
        if (isOld) return ParseDataOld(songItem, file, metaEvents, progress, complete, error);
        if (keepsLanes)
            midiParser = std::make_unique<MidiParserMainTrack2>(rules);
        else
            midiParser = std::make_unique<MidiParserDefault>(rules);
        // The pointers lead into file, which belongs to GenerateNotes, while midiParser is a
        // member and stays. They must not be used once the parsing is over.
        midiParser->Init(main, support, relation, motif);
        midiParser->ParseDataME(songItem, file, metaEvents, progress, complete, error);
    } catch (const std::exception& problem) {
        error(std::string(isOld ? "ParseOld: exception: " : "ParseME: exception: ") + problem.what());
    }
}

}  // namespace songs
