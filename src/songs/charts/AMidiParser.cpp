/*
 * Turns the tracks of a chart into notes, moods and speeds. Init has to come first, as ParseDataME
 * reads the tracks it stored. ParseDataME then fixes the length of a tile in ticks, on which both
 * the kinds of notes and the speeds depend, reads the chart, cuts it to the played part and sorts
 * it before the style's own steps make tiles. Moods and tutorials go to the shared session, while
 * notes and speeds go to OnComplete.
 */
#include "songs/charts/AMidiParser.h"

#include <stdexcept>

#include "app/LogV2.h"
#include "config/GameConst.h"
#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/data/Settings.h"
#include "player/session/GlobalService.h"
#include "songs/ChartState.h"
#include "songs/charts/SongSections.h"

namespace songs {

using app::LogV2;

namespace {

constexpr float TileHeight = 4.8f;

int MoodOf(int velocity) {
    // Each number is the highest velocity of its mood: 38 gives 0, 39 gives 1, 94 gives 2, 95
    // gives 3, and anything above 124 gives 4.
    static constexpr int highest[] = {38, 75, 94, 124};
    return int(std::ranges::lower_bound(highest, velocity) - highest);
}

// Leaves what is played of a song, and lets its first note begin with the music.
void CutOut(NoteList& notes, const ConfigSongDataItem& song) {
    // An end of 0 or less means that the song is played to its end. Notes exactly at either limit
    // stay.
    const float end = song.endTime > 0 ? song.endTime : Infinity;
    LogV2::Log(Format("filter notes startTime end Time NEW {0} {1}", song.startTime, end));
    std::erase_if(notes, [&](const auto& note) { return note->timeAppear < song.startTime || note->timeAppear > end; });
    if (notes.empty()) throw std::invalid_argument("the played part of the song has no notes");
    // The notes are not sorted yet, so the earliest has to be searched for. Its tick stays as it
    // is, and the later sorting is not affected.
    auto& first = **std::ranges::min_element(notes, {}, [](const auto& note) { return note->midiTimeOn; });
    first.timeAppear = first.timeAppearScaleApplied = song.startTime;
}

}  // namespace

void AMidiParser::Init(const MidiTrack* mainTrack, const MidiTrack* supportTrack, const MidiTrack* relationTrack,
                       const MidiTrack* motifTrack) {
    // Only the pointers are kept, so the tracks must outlive the parsing. The support and relation
    // tracks may be null.
    this->mainTrack = mainTrack;
    this->supportTrack = supportTrack;
    this->relationTrack = relationTrack;
    this->motifTrack = motifTrack;
}

void AMidiParser::ParseDataME(const Shared<ConfigSongDataItem>& songItem, const MidiFile& songFile,
                              const std::vector<MidiEvent>& tempoEvents, Callback<float, NoteList> OnProgress,
                              Callback<NoteList, SpeedList> OnComplete, Callback<std::string> OnError) {
    const auto combined = supportTrack ? CombineTracks({*mainTrack, *supportTrack}) : MidiTrack();
    // A reference into one of two tracks, which is why the combined one is a local that lives as
    // long as the parsing.
    const auto& events = supportTrack ? combined.events : mainTrack->events;
    if (events.empty()) return OnError("ParseME: midiEvents null");

    const TempoMap tempo(tempoEvents, songFile.ticksPerQuarter);
    const SongSections sections(*songItem);
    // Rounded up to whole ticks at the first tempo: a unit of 0.2 seconds at 0.0015 seconds per
    // tick is 133.3 ticks, so a tile takes 134. Later tempo changes leave it alone.
    tickPerTile = std::ceil(songItem->NoteTimeUnit() / tempo.At(tempo.Changes().front().tick).secondsPerTick);
    const auto session = player::GlobalService::Instance();
    session->moodMapListNew = ReadMoods(events, tempo, sections);
    session->checkOverlappedNotes = true;

    auto notes = ReadChart(events, tempo, sections);
    if (notes.empty()) throw std::invalid_argument("the chart has no notes");
    if (songItem->IsHaveStartEndTime()) CutOut(notes, *songItem);
    // Marked after the cut, which could otherwise remove the note that carries the mark.
    notes.back()->isLastNote = true;
    OnProgress(1, notes);

    // Stable, so notes on the same tick keep the order in which they were read.
    std::ranges::stable_sort(notes, {}, [](const auto& note) { return note->midiTimeOn; });
    GenerateGameModeME(notes);
    GenerateNoteEvent(notes, songItem);
    // Has to follow GenerateNoteEvent, whose marks it may rely on; the tutorials come last because
    // they look at the finished kinds.
    GenerateNGENote(notes);
    CheckTutorials(notes);
    OnComplete(notes, ReadSpeeds(tempo));
}

void AMidiParser::GenerateNoteEvent(NoteList& notes, const Shared<ConfigSongDataItem>& songItem) {
    // The namespace is needed: without it the name would mean this method, which hides the free
    // function.
    if (songItem) songs::GenerateNoteEvent(notes, *songItem);
}

// Signals before the first note and those that change nothing don't count.
std::vector<Vector2> AMidiParser::ReadMoods(const std::vector<MidiEvent>& events, const TempoMap& tempo,
                                            const SongSections& sections) const {
    std::vector<Vector2> moods;
    if (!rules.moodChange || !relationTrack) return moods;
    const auto first = std::ranges::find_if(events, &MidiEvent::IsNoteOn);
    const auto begin = first == events.end() ? 0 : first->tick;
    std::optional<std::uint64_t> lastTick;
    for (const auto& event : relationTrack->events) {
        if (!event.IsNoteOn() || event.Note() > 5 || event.tick <= begin) continue;
        const auto mood = float(MoodOf(event.Velocity()));
        // Velocities 30, 38 and 80 on later ticks give the moods 0, 0 and 2, of which the second
        // is dropped. This test comes before the one for ticks, so repeating a mood on the same
        // tick is not an error; of two different moods there, the first wins.
        if (!moods.empty() && moods.back().y == mood) continue;
        if (lastTick == event.tick) {
            LogV2::LogError("duplicate signal moodchange");
            continue;
        }
        lastTick = event.tick;
        moods.emplace_back(sections.Scaled(tempo.At(std::int64_t(event.tick)).seconds), mood);
    }
    return moods;
}

// The board scrolls one tile in the time that is one tile long at the tempo.
SpeedList AMidiParser::ReadSpeeds(const TempoMap& tempo) const {
    SpeedList speeds;
    if (!rules.tempoFollow) return speeds;
    for (const auto& change : tempo.Changes()) {
        const auto [seconds, secondsPerTick] = tempo.At(change.tick);
        // With 134 ticks per tile and 0.0015 seconds per tick, a tile lasts 0.201 seconds and the
        // speed is about 23.9. At twice the tempo it doubles.
        const float speed = TileHeight / (tickPerTile * secondsPerTick);
        if (speeds.empty() || std::abs(speeds.back().y - speed) > 0.0001f) speeds.emplace_back(seconds, speed);
    }
    return speeds;
}

NoteList AMidiParser::ReadChart(const std::vector<MidiEvent>& events, const TempoMap& tempo,
                                const SongSections& sections) const {
    const auto written = ReadNotes(events);
    NoteList notes;
    notes.reserve(written.size());
    for (const auto& [number, velocity, begin, length] : written) {
        const auto [seconds, secondsPerTick] = tempo.At(begin);
        auto note = MakeShared<Cantivo::NoteData>();
        note->nodeID = number;
        note->velocity = velocity;
        note->midiTimeOn = begin;
        note->midiDuration = length;
        note->realDuration = secondsPerTick * float(length);
        // A note of exactly one tile is still short: with 134 ticks per tile, 134 gives Single and
        // 135 gives Multi. Short notes have a duration of 0, and realDuration keeps their true
        // length.
        note->duration = float(length) > tickPerTile ? note->realDuration : 0;
        note->type = note->duration > 0 ? Cantivo::NoteDataType::Multi : Cantivo::NoteDataType::Single;
        // Both 84 and 96 are lane 0, and 87 and 99 are lane 3. Numbers outside the two groups go
        // to the nearest edge: 80 to lane 0, 90 to lane 3.
        note->laneIndex = std::clamp(number - (number < NOTE_MAIN ? NOTE_SUPPORT : NOTE_MAIN), 0, 3);
        note->laneSlider = -1;
        note->noteOrder = int(notes.size());
        note->forceLanePos = IsLaneForced(begin);
        sections.Place(*note, seconds);
        notes.push_back(std::move(note));
    }
    return notes;
}

void AMidiParser::QueueTutorials(const NoteList& notes, const std::vector<Tutorial>& tutorials) {
    const auto session = player::GlobalService::Instance();
    // Cleared first, so that nothing queued for an earlier chart remains.
    session->music_tut = 0;
    session->music_tut_list = {};
    for (const auto& [number, kinds] : tutorials) {
        const bool isMet = std::ranges::any_of(notes, [&](const auto& note) {
            // A second voice is made of plain long notes.
            const auto kind = note->inCompanionPhase ? Cantivo::NoteDataType::Companion_Tile : note->type;
            return std::ranges::count(kinds, note->type) || std::ranges::count(kinds, kind);
        });
        // A stored number other than 0 keeps the tutorial out of the queue. The others line up in
        // the order of the given list.
        if (isMet && !Settings::GetInt(Format("{0}_{1}", config::GameConst::MUSIC_TUT, number)))
            session->music_tut_list.push(number);
    }
}

}  // namespace songs
