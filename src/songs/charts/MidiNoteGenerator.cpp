/*
 * Makes the tiles of one difficulty from a MIDI file and hands them to the callbacks, or an error
 * if there are none. All tracks are merged, and a note is taken when its end is met; its pitch
 * tells the difficulty. GivesWay then thins out what is too close to the last tiles, DrawLane
 * finds a lane, and MarkSections labels the finished list. The list of notes and the previous note
 * are shared by these steps and start empty for each file that gets as far as its events.
 */
#include "songs/charts/MidiNoteGenerator.h"

#include "app/LogV2.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigModel.h"
#include "engine/base/Format.h"
#include "engine/base/Random.h"
#include "player/session/GlobalService.h"
#include "songs/charts/SongSections.h"

namespace songs::Cantivo {

namespace {

constexpr std::uint64_t longestTap = 86;  // ticks
constexpr float chordSpread = 0.005f;     // seconds within which notes are struck together
constexpr float tapLength = 0.1f;         // and for which a tap keeps others away
constexpr std::array songsWithoutDuals{5, 8};

void Tell(const std::string& text) { app::LogV2::Log(app::LogV2Type::NOTE_GENERATIOR_META, text); }

// Without a song being played, one with three sections is made up here, from 0, 35 and 70 seconds
// on.
Shared<ConfigSongDataItem> SongToRead() {
    if (const auto session = player::GlobalService::Instance()) {
        if (auto song = session->CurrentSongPlay()) return song;
    }
    auto song = MakeShared<ConfigSongDataItem>();
    song->id = 35;
    song->str_SongClip = "0;35;70";
    song->str_SongSpeed = "1;1.05263158;1.111111111111";
    return song;
}

// The first in the order of the tracks, not of time, and it then holds for the whole file. A tempo
// of 0 is passed over, and without any the MIDI default of 120 beats a minute is used.
int FirstTempo(const MidiFile& file) {
    for (const auto& track : file.tracks) {
        for (const auto& event : track.events)
            if (event.Is(MidiMeta::Tempo) && event.MicrosecondsPerQuarter() > 0) return event.MicrosecondsPerQuarter();
    }
    return 500'000;
}

}  // namespace

void MidiNoteGenerator::GenerateNotes(std::string_view source, Difficulty difficulty,
                                      Callback<float, NoteList> OnProgress, Callback<NoteList> OnComplete,
                                      Callback<std::string> OnError) {
    if (source.empty()) {
        app::LogV2::LogWarning("Trying to parse note data from empty MIDI content, stopping progress...");
        return OnError("MIDI file is empty");
    }
    std::string problem;
    const auto file = ReadMidi(source, &problem);
    if (!file) return OnError(problem);

    const int tempo = FirstTempo(*file);
    // With 500,000 microseconds and 480 ticks a quarter, a tick is 1 / 960 of a second.
    const float secondsPerTick = float(tempo) / MicrosecondsPerSecond / float(file->ticksPerQuarter);
    Tell(Format("MIDI file loaded, BPM: {0}, Seconds/Beat: {1}, MPQN: {2} deltaTicksPerQuarterNote: {3}",
                60'000'000.f / float(tempo), secondsPerTick, tempo, file->ticksPerQuarter));
    const auto merged = MergeTracks(file->tracks);
    const auto song = SongToRead();
    // Optional, because making the sections may throw, while they are needed long after the try
    // block.
    std::optional<SongSections> sections;
    try {
        sections.emplace(*song);
    } catch (const std::logic_error& error) {
        return OnError(error.what());
    }
    Tell(Format("Count midi event: {0}\t secondsPerPulse: {1}", int(merged.events.size()), secondsPerTick));

    notes.clear();
    previous = nullptr;
    // The notes begun and not yet ended, by pitch. The pointers lead into the merged events, which
    // must not change during the loop.
    std::map<int, std::vector<const MidiEvent*>> sounding;
    for (const auto& event : merged.events) {
        if (!event.IsChannelEvent()) continue;
        Tell(Format("tick {0}: status {1}, {2}, {3}", std::int64_t(event.tick), int(event.status), event.Note(),
                    event.Velocity()));
        auto& open = sounding[event.Note()];
        if (event.IsNoteOn()) open.push_back(&event);
        if (!event.IsNoteOff() || open.empty()) continue;
        // Of several open notes of one pitch the latest ends first. One that never ends makes no
        // tile.
        const auto& on = *open.back();
        open.pop_back();

        const float time = secondsPerTick * float(on.tick);
        // The difficulty is asked first, since GivesWay may turn earlier tiles into duals, and a
        // note of another difficulty must not do that.
        if (GetSuitableDifficulty(on.Note()) != difficulty || GivesWay(time, song->id)) continue;
        const auto ticks = event.tick - on.tick;
        const auto note = MakeShared<NoteData>();
        sections->Place(*note, time);
        // Comes after Place, so that this value is the one that stays.
        note->timeAppearScaleApplied = GetNoteTimeScaleApplied(secondsPerTick, on, *song);
        note->duration = ticks > longestTap ? secondsPerTick * float(ticks) : 0;
        note->type = note->duration > 0 ? NoteDataType::Multi : NoteDataType::Single;
        note->nodeID = on.Note();
        note->laneIndex = DrawLane();
        note->noteOrder = int(notes.size());
        notes.push_back(previous = note);
    }
    // MarkSections needs at least one note.
    if (notes.empty()) return OnError("no notes of this difficulty");

    MarkSections(int(song->SongTrackClip().size()));
    OnProgress(1, notes);
    OnComplete(notes);
}

// Whether a note at this time is left out for one of the last two, which becomes dual where they are struck together.
bool MidiNoteGenerator::GivesWay(float time, int songId) {
    const float smallestGap = config::ConfigManager::Instance()->configs->TIME_MAXIMUM_SKIP_NOTE;
    bool givesWay = false;
    // Both are looked at even when the first already decides, because each may have to become
    // dual.
    for (size_t back = 1; back <= 2 && back <= notes.size(); ++back) {
        const auto& other = notes[notes.size() - back];
        const float gap = std::abs(other->timeAppear - time);
        if (gap < chordSpread) {
            if (!std::ranges::count(songsWithoutDuals, songId)) {
                if (other->type == NoteDataType::Single) other->type = NoteDataType::Dual_Single;
                if (other->type == NoteDataType::Multi) other->type = NoteDataType::Dual_Multi;
            }
            // The next lane is then chosen against the tile of this chord.
            previous = other;
        }
        // A tap at 1.0 keeps notes away until 1.1, a held one until it ends.
        const float end = other->timeAppear + (other->duration > 0 ? other->duration : tapLength);
        givesWay |= gap < chordSpread || gap < smallestGap || end > time;
    }
    return givesWay;
}

int MidiNoteGenerator::DrawLane() const {
    std::vector lanes{0, 1, 2, 3};
    if (previous) {
        // The lane before and its partner go: after lane 0 there remain 1 and 3, so the choice is
        // never empty.
        std::erase(lanes, previous->laneIndex);
        std::erase(lanes, GetIndexOfCouple(previous->laneIndex));
    }
    return Random::Pick(lanes);
}

void MidiNoteGenerator::MarkSections(int sectionCount) {
    notes.back()->isLastNote = true;
    notes.front()->noteEvent = 1;
    // Written after the first mark, so a single note ends up with this one.
    notes.back()->noteEvent = 2 * sectionCount;
    // The first and the last note keep the marks from above. Adding 2 to i, not taking it from the
    // size, avoids wrapping below zero for a single note.
    for (size_t i = 1; i + 2 < notes.size(); ++i) {
        const int section = notes[i]->indexTrack;
        if (section == notes[i + 1]->indexTrack) continue;
        // From section 1 to section 2 the marks are 2 and 3.
        notes[i]->noteEvent = 2 * section;
        notes[i + 1]->noteEvent = 2 * section + 1;
    }
}

Difficulty MidiNoteGenerator::GetSuitableDifficulty(int noteNumber) {
    for (size_t band = 0; band < LowestNotes.size(); ++band)
        if (noteNumber >= LowestNotes[band] && noteNumber <= HighestNotes[band]) return Difficulty(band);
    // Pitches outside of every band count as easy.
    return Difficulty::Easy;
}

// Unlike on the board, each section is counted from where it begins in the music.
float MidiNoteGenerator::GetNoteTimeScaleApplied(float secondsPerTick, const MidiEvent& noteOnEvent,
                                                 ConfigSongDataItem& songItem) {
    const float time = secondsPerTick * float(noteOnEvent.tick);
    const auto& begins = songItem.SongTrackClip();
    const auto& speeds = songItem.SongTrackSpeed();
    // Also keeps the size minus one below from wrapping around.
    if (begins.empty() || speeds.empty()) return time;
    size_t section = begins.size() - 1;
    while (section > 0 && !(time > begins[section])) --section;
    // With a section from 35 on at speed 1.05263158, second 45 becomes 35 + 10 / 1.05263158, about
    // 44.5. Sections beyond the list of speeds take its last one.
    return begins[section] + (time - begins[section]) / speeds[std::min(section, speeds.size() - 1)];
}

// The partner is two lanes away: 0 with 2, and 1 with 3.
int MidiNoteGenerator::GetIndexOfCouple(int lane) { return lane >= 0 && lane <= 2 ? (lane + 2) % 4 : 1; }

}  // namespace songs::Cantivo
