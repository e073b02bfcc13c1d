// Notes from a level file: its onsets are thinned out to what can be played, one of them becomes a pair, its segments
// become moods, and the lanes follow the pitch.
#include "app/LogV2.h"
#include "config/ConfigManager.h"
#include "config/remote/MenuConfig.h"
#include "devtools/DeveloperEntry.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "player/session/GlobalService.h"
#include "songs/ChartState.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/charts/MidiGeneratorNew.h"
#include "songs/charts/SongSections.h"
#include "songs/levelbot/TPMControlDownbeat.h"
#include "ui/navigation/SceneManager.h"

namespace songs {

namespace {
namespace bot {

using Cantivo::NoteDataType;
using LevelBot::Onsets;
using Segments = std::vector<LevelBot::NovelSegmentData>;

constexpr float SIZE_Y_TILE = 4.8f;
constexpr float calmSeconds = 15;  // without a pair or a change of mood
constexpr int noteId = 98;

// The file counts in whole milliseconds, and so do the comparisons: a gap of exactly 0.15 s is no shorter than that.
int Ms(float seconds) { return RoundToInt(double(seconds) * 1000); }

Onsets ThinByGap(const Onsets& candidates, float gap) {
    Onsets kept;
    for (int last = 0; const auto& onset : candidates) {
        if (Ms(onset->Time) - last < std::max(Ms(std::min(gap, 1e6f)), 0)) continue;
        kept.push_back(onset);
        last = Ms(onset->Time);
    }
    return kept;
}

float SmallestSpacing(const Onsets& source) {
    float smallest = Infinity;
    // Onsets at the same time are passed over, because MakeGrid divides by the result.
    for (size_t i = 1; i < source.size(); ++i)
        if (const float gap = source[i]->Time - source[i - 1]->Time; gap > 0) smallest = std::min(smallest, gap);
    if (smallest == Infinity) throw std::runtime_error("fewer than two notes");
    return smallest;
}

// Those that are too short or overlap a neighbour; in the first pass only drums and instruments give way.
std::vector<bool> FindDropped(const Onsets& source) {
    // All in milliseconds. The first and the last onset are never dropped, as both passes leave
    // them out; Convert and GenerateNoteBot rely on that for a list that is not empty.
    constexpr int tolerance = 100, shortest = 150, shortOverlap = 450;
    std::vector<bool> dropped(source.size());
    const auto endOf = [&](size_t i) { return Ms(source[i]->Time) + Ms(source[i]->Duration); };
    // True for an onset that starts more than 100 ms before endBefore, or that runs more than 100
    // ms into the next one while shorter than 450 ms. One at 2000 lasting 300 ends at 2300, past
    // 2160 + 100, and goes; lasting 450 it stays. Reads the onset after i, so i must not be the
    // last.
    const auto overlaps = [&](size_t i, int endBefore) {
        return Ms(source[i]->Time) < endBefore - tolerance ||
               (endOf(i) > Ms(source[i + 1]->Time) + tolerance && Ms(source[i]->Duration) < shortOverlap);
    };
    int end = 0;
    for (size_t i = 1; i + 1 < source.size(); ++i) {
        dropped[i] = Ms(source[i]->Duration) < shortest || (source[i]->Priority >= 2 && overlaps(i, end));
        if (!dropped[i]) end = endOf(i);
    }
    end = 0;
    for (size_t i = 1; i + 1 < source.size(); ++i) {
        if (dropped[i] || dropped[i + 1])
            end = endOf(i);
        else
            dropped[i] = overlaps(i, end);
    }
    return dropped;
}

// The least of the values gives 0 and the greatest 127; all 0 where they are equal.
template <class List, class Get>
std::vector<int> Velocities(const List& list, Get valueOf) {
    float least = Infinity, most = -Infinity;
    for (const auto& each : list) least = std::min(least, valueOf(each)), most = std::max(most, valueOf(each));
    std::vector<int> velocities;
    for (const auto& each : list) velocities.push_back(ToInt(InverseLerp(least, most, valueOf(each)) * 127));
    return velocities;
}

// Takes a velocity of 0 to 127. Arousals of 1, 3 and 2.1 become 0, 127 and 69, and so the moods 1,
// 4 and 2.
int MoodOf(int velocity) { return velocity < 60 ? 1 : velocity < 80 ? 2 : velocity < 100 ? 3 : 4; }

// Finds the onset that becomes a pair, if there is one. The first kept onset after a segment's
// start is tested, and when it is too weak the search moves on to the next segment; in the last
// segment it goes on through the remaining onsets. Segments must not be empty, which
// GenerateNoteBot checks.
std::optional<size_t> FindPair(const Onsets& source, const std::vector<bool>& dropped, const Segments& segments) {
    const auto velocities = Velocities(source, [](const auto& onset) { return onset->Power; });
    for (size_t i = 1, segment = 0; i < source.size(); ++i) {
        if (dropped[i] || source[i]->Time <= calmSeconds || source[i]->Time <= segments[segment].Time) continue;
        // Velocities are whole numbers, so this asks for 81 or more: 5 * 81 is 405.
        if (5 * velocities[i] > 404) return i;
        segment = std::min(segment + 1, segments.size() - 1);
    }
    return std::nullopt;
}

struct Grid {
    float tick;    // seconds; infinite where no rate was measured
    float speed;   // of the board
    int longFrom;  // a note of more ticks is held

    // Sets all lengths and the type from the seconds, so it can be called again when a note grows.
    // A note that is not held has a duration of 0 and keeps its real length in realDuration. With
    // an infinite tick the length is 0 ticks and no note is held.
    void SetLength(Cantivo::NoteData& note, float seconds, bool isPair) const {
        note.realDuration = seconds;
        note.midiDuration = RoundToInt(seconds / tick);
        note.duration = note.durationScaleApplied = note.midiDuration > longFrom ? seconds : 0;
        if (isPair)
            note.type = note.duration > 0 ? NoteDataType::Dual_Multi : NoteDataType::Dual_Single;
        else
            note.type = note.duration > 0 ? NoteDataType::Multi : NoteDataType::Single;
    }
};

// The speed lets the tiles of the two closest notes just touch, unless leastSpeed is higher: 0.5 s
// apart gives 4.8 / 0.5 = 9.6. At 120 notes per minute a tick is 60 / 120 / 96 s, so a tile lasts
// 96 ticks and notes longer than about 168 are held. A rate of 0 makes the tick infinite and
// longFrom 0.
Grid MakeGrid(float notesPerMinute, float smallestSpacing, float leastSpeed) {
    const float tick = 60 / std::min(notesPerMinute, 150.f) / 96;
    const float speed = std::max(SIZE_Y_TILE / smallestSpacing, leastSpeed);
    return {tick, speed, CeilToInt(SIZE_Y_TILE / speed / tick * 1.75f)};
}

// Until the lanes are laid out, those of all but the pair hold the pitch.
NoteList Convert(const Onsets& source, const Segments& segments, const Grid& grid, std::vector<Vector2>& moods) {
    const auto dropped = FindDropped(source);
    const auto pair = FindPair(source, dropped, segments);
    const auto arousals = Velocities(segments, [](const auto& segment) { return segment.Arousal; });
    NoteList notes;
    float previousStart = 0;
    size_t segment = 0;
    std::optional<int> moodTick;
    for (size_t i = 0; i < source.size(); ++i) {
        if (dropped[i]) continue;
        const auto& onset = *source[i];
        const auto note = MakeShared<Cantivo::NoteData>();
        note->timeAppear = note->timeAppearScaleApplied = onset.Time;
        note->midiTimeOn = ToInt(onset.Time / grid.tick);
        note->nodeID = noteId;
        note->indexTrack = 1;
        note->laneIndex = onset.Midi;
        note->noteOrder = int(i);
        note->forceLanePos = true;
        grid.SetLength(*note, onset.Duration, i == pair);

        // An onset takes up one segment at most, so segments that began during the calm start are
        // worked off one by one by the onsets after it. This stands before the joining below, so a
        // joined onset can still change the mood.
        if (segment < segments.size() && onset.Time > calmSeconds && onset.Time >= segments[segment].Time) {
            // Two changes on one tick are not allowed: the second is logged and its segment stays
            // next in line for a later onset.
            if (std::exchange(moodTick, note->midiTimeOn) == note->midiTimeOn)
                app::LogV2::LogError("duplicate signal moodchange");
            else
                moods.push_back({onset.Time - note->durationScaleApplied / 2, float(MoodOf(arousals[segment++]))});
        }

        // An onset this close to the last note's start adds its length to that note, or to both
        // halves of a pair. The speed is at least 4.8 / smallest spacing, so the window is at most
        // 0.4 of that spacing, and with ascending times this joins onsets that share a time. The
        // first onset is never dropped, so notes.back() exists here.
        if (i != pair && i > 0 && onset.Time <= previousStart + 1.92f / grid.speed) {
            const bool isPair = IsDual(notes.back()->type);
            for (auto joined = notes.end() - (isPair ? 2 : 1); joined != notes.end(); ++joined)
                grid.SetLength(**joined, (*joined)->realDuration + onset.Duration, isPair);
            continue;
        }
        previousStart = onset.Time;
        notes.push_back(note);
        if (i != pair) continue;
        // A pitch of 61 gives lanes 1 and 3. The clone is made after the other fields are set and
        // stands right behind its note; Lanes recognises the two halves by that.
        note->laneIndex %= 4;
        notes.push_back(note->Clone());
        notes.back()->laneIndex = (note->laneIndex + 2) % 4;
    }
    return notes;
}

class Lanes {
public:
    // Holds a reference and a fixed count, so the list has to stay alive and keep its size during
    // LayOut.
    explicit Lanes(NoteList& notes) : notes(notes), count(int(notes.size())) {}

    // The order matters: FollowPitch turns pitches into lanes, which the later steps compare, and
    // the lanes chosen around the pair may create repeats that PartRepeats then resolves.
    void LayOut() {
        FollowPitch();
        MakeRoomForPair();
        PartRepeats();
        EaseStart();
    }

private:
    int& Lane(int i) { return notes[i]->laneIndex; }
    bool IsPair(int i) const { return IsDual(notes[i]->type); }

    // Goes one lane up when the pitch rises and one down when it falls, wrapping around at the
    // edges; a repeated pitch sways down and up in turn. The pair already has its lanes and is
    // skipped, so the next note steps from its second half but compares its pitch with the note
    // before the pair.
    void FollowPitch() {
        int pitch = Lane(0), sway = -1;
        Lane(0) %= 4;
        for (int i = 1; i < count; ++i) {
            if (IsPair(i)) continue;
            const int before = std::exchange(pitch, Lane(i));
            const int step = pitch > before ? 1 : pitch < before ? -1 : std::exchange(sway, -sway);
            Lane(i) = (Lane(i - 1) + step + 4) % 4;
        }
    }
    // The halves are two lanes apart, so the mean is the lane between them: 2 for lanes 1 and 3. A
    // pair without a neighbour on both sides is left alone.
    void MakeRoomForPair() {
        for (int i = 1; i <= count - 3; ++i)
            if (IsPair(i) && IsPair(i + 1)) Lane(i - 1) = Lane(i + 2) = (Lane(i) + Lane(i + 1)) / 2;
    }
    void PartRepeats() {
        for (int i = 2; i <= count - 3; ++i) {
            if (IsPair(i) || Lane(i) != Lane(i - 1)) continue;
            // The other half of a pair next to this note, which sounds together with the neighbour
            // compared below; -1 matches no lane. At most three lanes are ruled out, so one of the
            // four is always free.
            const int twin = IsPair(i - 1) ? Lane(i - 2) : IsPair(i + 1) ? Lane(i + 2) : -1;
            for (int lane = 0; lane < 4; ++lane) {
                if (lane == Lane(i - 1) || lane == Lane(i + 1) || lane == twin) continue;
                Lane(i) = lane;
                break;
            }
        }
    }
    // Handles the third and fourth note, which PartRepeats does not reach in a short chart. From
    // the first clash on, a note moves to lane 0 unless one of the two before it is there. The
    // inner loop uses up i, which ends the outer one too.
    void EaseStart() {
        const int end = std::min(count, 4);
        for (int i = 2; i < end; ++i) {
            if (!(!IsPair(i) && Lane(i) == Lane(i - 1)) && !(IsPair(i - 2) && Lane(i) == Lane(i - 2))) continue;
            for (; i < end; ++i)
                if (Lane(i - 1) != 0 && Lane(i - 2) != 0) Lane(i) = 0;
        }
    }

    NoteList& notes;
    const int count;
};

// No listed song has a level file, so this plays a copy of one's row.
void PlaySample() {
    constexpr int odeToJoy = 8, idOfCopy = 90008;
    // A clone, so that the changes below do not touch the listed row.
    const auto song = config::ConfigManager::Instance()->configSongData()->GetSongDataItemById(odeToJoy)->Clone();
    song->id = idOfCopy;
    song->urlNoteData = Replace(song->urlNoteData, ".mid", ".corbp4");
    song->noteTimeUnit = 0;
    player::GlobalService::Instance()->SetSongToPlay(song, song->ActionPhase, player::GAME_PLAY_MODE::NORMAL, "");
    navigation::SceneManager::Instance()->SetSmoothChangeToMainGame();
}

}  // namespace bot
}  // namespace

DEVELOPER_ENTRY("Songs/Machine-made chart", From::Home, &bot::PlaySample);

// Runs the whole way from the level file to finished notes. What goes wrong inside the try reaches
// error once, and complete is then not called.
void MidiGeneratorNew::GenerateNoteBot(std::string_view source, std::string_view trackDuration,
                                       std::string_view trackScale, OnProgress progress,
                                       Callback<NoteList, float> complete, OnError error) {
    if (source.empty()) return error("GenBot: data null");
    // Carries the two texts to GenerateNoteEvent; the song being played is not changed by them.
    ConfigSongDataItem sections;
    sections.str_SongClip = trackDuration;
    sections.str_SongSpeed = trackScale;
    const auto session = player::GlobalService::Instance();
    NoteList notes;
    bot::Grid grid{};
    try {
        LevelBot::LevelBotGenerator level(source, true);
        const auto meta = level.GetSongMeta();
        if (!meta) throw std::runtime_error("the facts of the song can't be read");
        auto& song = *session->CurrentSongPlay();
        song.songBPM = meta->BPM;

        LevelBot::TPMSettings density(100, 25, 300, 30);
        const auto candidates = LevelBot::TPMControlDownbeat().GetTPMNotes(level, density);
        if (!candidates) throw std::runtime_error("neither voice nor melody");
        // Unlike a chart, a level file takes the row's unit as seconds.
        const auto thinned = bot::ThinByGap(
            *candidates, song.noteTimeUnit != 0 ? song.noteTimeUnit
                                                : config::ConfigManager::Instance()->spinoffConfig->limitTimePush);
        // The rate is measured on the thinned onsets, before Convert drops or joins more of them.
        density.UpdateCalculatedTPMAndAVGTPM(thinned);
        grid = bot::MakeGrid(density.EffectiveAVG, bot::SmallestSpacing(thinned), song.autoContentSpeed);
        const auto segments = level.NovelSegmentData();
        if (!segments || segments->empty()) throw std::runtime_error("no segments");
        notes = bot::Convert(thinned, *segments, grid, moodMapNew);
    } catch (const std::exception& problem) {
        return error(std::string("GenBot: exception: ") + problem.what());
    }
    session->moodMapListNew = moodMapNew;
    session->checkOverlappedNotes = false;
    bot::Lanes(notes).LayOut();

    // Safe on an empty list is not needed: SmallestSpacing has thrown below two onsets, and
    // Convert keeps the first and the last one or joins it.
    notes.back()->isLastNote = true;
    progress(1, notes);
    notes.front()->noteOrder = 0;
    // The threshold for held notes, which is the ticks of 1.75 tiles.
    tickPerTile = float(grid.longFrom);
    GenerateNoteEvent(notes, sections);
    complete(notes, grid.speed);
}

}  // namespace songs
