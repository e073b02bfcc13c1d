// Older charts: all tracks count, and the pitch of a note tells what becomes of it.
#include "app/LogV2.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "engine/data/Record.h"
#include "player/session/GlobalService.h"
#include "songs/ChartState.h"
#include "songs/charts/ChartEvents.h"
#include "songs/charts/MidiGeneratorNew.h"
#include "songs/charts/SongSections.h"

namespace songs {

using app::LogV2;
using app::LogV2Type;
using Cantivo::NoteData;
using enum Cantivo::NoteDataType;

namespace {

// From which pitch on a note is what.
constexpr int ignoreNoteLow = 12;  // a playable one; below it tells a mood
// So 12 to 98 are plain notes, 99 to 107 have their own sound, 108 to 119 are hidden apart from
// 113, and those from 120 on accompany.
constexpr int noteSfxId = 99;      // with a sound of its own
constexpr int redNoteId = 108;     // hidden
constexpr int sliderNoteId = 113;  // but for this one
constexpr int companionNoteId = 120;

// When a tick sounds. These charts were made with a clock that goes wrong where the tempo changes more than once: the
// time of a tempo counts only up to the next event of its track. They fit their music by it, so it stays.
class OldClock {
public:
    // Each tempo is first stored with the seconds it lasts, and the last loop turns these into the
    // seconds before it.
    explicit OldClock(const MidiGeneratorNew::Events& metaEvents, int ticksPerQuarter) {
        double length = 0;
        for (std::size_t i = 0; i < metaEvents.size(); ++i) {
            const auto& event = metaEvents[i];
            if (!event.Is(MidiMeta::Tempo)) continue;
            last = float(event.MicrosecondsPerQuarter()) / 1'000'000 / float(ticksPerQuarter);
            // The delta of the next event is the distance in ticks. A tempo at the very end has no
            // next event and adds nothing.
            length = i + 1 < metaEvents.size() ? metaEvents[i + 1].delta : 0;
            tempos.push_back({std::int64_t(event.tick), last, last * length});
        }
        if (tempos.empty()) throw std::invalid_argument("the chart has no tempo");
        std::ranges::stable_sort(tempos, {}, &Tempo::tick);
        double seconds = 0;
        // The exchange puts the running sum in and hands the length out to be added: lengths of 2,
        // 0.5 and 0 become 0, 2 and 2.5.
        for (auto& tempo : tempos) seconds += std::exchange(tempo.seconds, seconds);
    }

    TempoMap::Moment At(int tick) const {
        // Finds the first tempo at or after the tick, so the one before it began strictly earlier.
        // A note on the very tick of a change is still timed by the old tempo.
        const auto next = std::ranges::lower_bound(tempos, tick, {}, &Tempo::tick);
        // At or before the first tempo there is nothing to step back to; such a tick sounds at 0.
        if (next == tempos.begin()) return {0, last};
        const auto& tempo = *std::prev(next);
        return {float(tempo.seconds) + tempo.secondsPerTick * float(tick - tempo.tick),
                std::max(last, tempo.secondsPerTick)};
    }

private:
    struct Tempo {
        std::int64_t tick;
        float secondsPerTick;
        double seconds;  // before it
    };
    std::vector<Tempo> tempos;
    float last = 0;
};

// Neither the lane of the tile before nor the one that is paired with it.
int LaneBehind(const NoteData* before) {
    static constexpr Cantivo::NoteDataType plain[] = {Single,     Multi,     Dual_Single,
                                                      Dual_Multi, Multi_Sfx, Dual_Multi_Sfx};
    if (!before || !std::ranges::count(plain, before->type)) return Random::Int(0, 4);
    // One or three lanes on: behind lane 1 come 2 or 0, but not 1 itself nor its partner 3.
    return (before->laneIndex + (Random::Int(0, 2) ? 1 : 3)) % 4;
}

void SetKind(NoteData& note) {
    const int pitch = note.nodeID;
    const bool isHidden = pitch >= redNoteId && pitch < companionNoteId;
    note.excludeFromRendering = isHidden && pitch != sliderNoteId;
    // Taps and hidden notes keep the type they were made with. The duration therefore has to be
    // set before this is called.
    if (note.duration == 0 || isHidden) return;
    note.type = pitch < noteSfxId ? Multi : pitch < redNoteId ? Multi_Sfx : Companion_Tile;
}

}  // namespace

// Notes are made in the order of the file, then sorted by time, paired, rid of the hidden ones and
// marked by section. The order matters, since pairing looks at neighbours and the marks belong to
// tiles that stay. Trouble is either told through `error` or thrown.
void MidiGeneratorNew::ParseDataOld(const Song& songItem, const MidiFile& file, const Events& metaEvents,
                                    OnProgress progress, OnComplete complete, OnError error) {
    constexpr std::size_t FewestEvents = 11;
    const auto merged = MergeTracks(file.tracks);
    // A small file is read from its first track alone. Without any track the merged list is used
    // although it is empty, because tracks[0] would not exist.
    const bool isMerged = merged.events.size() >= FewestEvents || file.tracks.empty();
    const auto& events = isMerged ? merged.events : file.tracks[0].events;
    if (events.empty()) return error("ParseOld: midiEvents null");

    LogV2::Log(LogV2Type::NOTE_GENERATIOR_META, "SongTrackClip: " + WriteRecord(songItem->SongTrackClip()));
    LogV2::Log(LogV2Type::NOTE_GENERATIOR_META, "SongTrackClipScaled: " + WriteRecord(songItem->SongTrackClipScaled()));
    const SongSections sections(*songItem);
    const OldClock clock(metaEvents, file.ticksPerQuarter);

    SpeedList speeds;
    const float distance = songItem->beginDistanceBySecond;
    if (distance > 0 && distance <= 900) {
        // A distance of 40 gives tiles of 45 ticks. Below 48 the speed is multiplied too: 48 / 40
        // rounds up to 2, so 120 beats become 240.
        tickPerTile = std::ceil(distance * 1.125f);
        speeds.emplace_back(-1, distance < 48 ? header.BPM() * std::ceil(48 / distance) : header.BPM());
    } else {
        tickPerTile = 86;
    }

    NoteList notes;
    std::optional<int> moodTick;
    for (const auto& written : ReadNotes(events)) {
        const auto [seconds, secondsPerTick] = clock.At(written.begin);
        if (written.number < ignoreNoteLow) {
            // Compared by the end of the note, and with the last mood that was taken.
            if (moodTick == written.End()) {
                LogV2::LogError("duplicate signal moodchange");
                continue;
            }
            moodTick = written.End();
            // The mood comes half a tile before its note: with 45 ticks a tile and 960 a second,
            // about 0.023 seconds. Pitch 4 gives mood 5.
            moodMapNew.emplace_back(sections.Scaled(seconds) - 0.5f * tickPerTile * secondsPerTick, written.number + 1);
            continue;
        }
        auto note = MakeShared<NoteData>();
        note->nodeID = written.number;
        note->midiTimeOn = written.begin;
        note->midiDuration = written.length;
        note->realDuration = secondsPerTick * float(written.length);
        // A note no longer than a tile is a tap, and 0 is what tells SetKind so. The real length
        // is kept beside it.
        note->duration = float(written.length) > tickPerTile ? note->realDuration : 0;
        SetKind(*note);
        sections.Place(*note, seconds);
        note->laneIndex = LaneBehind(notes.empty() ? nullptr : notes.back().Get());
        note->noteOrder = int(notes.size());
        note->tutorial2_firstNote = notes.empty();
        notes.push_back(std::move(note));
    }
    // A chart of nothing but moods gets here, and back() needs a note.
    if (notes.empty()) throw std::invalid_argument("the chart has no notes");
    notes.back()->isLastNote = true;
    const auto session = player::GlobalService::Instance();
    session->moodMapListNew = moodMapNew;
    session->checkOverlappedNotes = true;
    progress(1, notes);

    // Pairs are looked for among neighbours only. Being stable, the sort leaves notes of one
    // moment in the order they were read.
    std::ranges::stable_sort(notes, {}, [](const auto& note) { return note->timeAppear; });
    GenerateGameModeOld(notes);
    GenerateNoteEvent(notes, *songItem);
    complete(notes, speeds);
}

void MidiGeneratorNew::GenerateGameModeOld(NoteList& notes) {
    NoteData* before = nullptr;
    for (const auto& note : notes) {
        // Passed over entirely, so the notes on both sides of such a one meet as neighbours.
        if (note->nodeID >= redNoteId && note->nodeID < sliderNoteId) continue;
        if (before) CheckCombie2Notes(*before, *note);
        before = note.Get();
    }
    // Has to wait for the loop, which holds a plain pointer to the note before.
    std::erase_if(notes, [](const auto& note) { return note->excludeFromRendering; });
    if (notes.empty()) throw std::invalid_argument("all notes of the chart are hidden");
    const auto first = notes[0]->type;
    notes[0]->noteOrder = 0;
    // Both halves of an opening pair count as the first note.
    if (notes.size() > 1 && (first == Dual_Single || first == Dual_Multi || first == Dual_Multi_Sfx))
        notes[1]->noteOrder = 0;
}

// Notes that sound together become a pair.
void MidiGeneratorNew::CheckCombie2Notes(NoteData& note, NoteData& next) {
    const auto makeBoth = [&](Cantivo::NoteDataType kind) { note.type = next.type = kind; };
    const bool isSfx = note.nodeID >= noteSfxId;
    if (std::abs(note.timeAppear - next.timeAppear) <= 0.005f) {
        // A note with its own sound does not pair with one without. Two alike become a held pair
        // if neither is a tap; one tap makes both taps.
        if (isSfx != (next.nodeID >= noteSfxId)) return;
        const bool areHeld = note.type != Single && next.type != Single;
        return makeBoth(!areHeld ? Dual_Single : isSfx ? Dual_Multi_Sfx : Dual_Multi);
    }
    // From here on the two are more than 5 milliseconds apart, and both must lie between 99 and
    // 107 to go on.
    if (!isSfx || note.nodeID >= redNoteId || next.nodeID < noteSfxId || next.nodeID >= redNoteId) return;
    if (note.type == Single) makeBoth(Dual_Single);
    if (note.mood != -1 && next.mood != -1) next.mood = -1;
}

}  // namespace songs
