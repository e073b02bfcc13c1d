/*
 * Merges two lists of onsets in one walk, with a cursor in the second list that never goes back.
 * Behind each main onset it puts copies from the second that begin before the next main one, with
 * the caller's priority and cut to the room there is. The main onsets themselves stay the same
 * objects, unchanged. A further merge into the same list therefore fills only what the earlier
 * ones left silent.
 */
#include "songs/levelbot/OnsetCombiner.h"

#include <bit>

namespace songs::LevelBot {

namespace {

// An onset may begin 0.01 s before another ends; the half millisecond is for the rounding of floats.
constexpr float allowedOverlap = 0.0105f;

float EndOfSong(LevelBotGenerator& generator) {
    const auto meta = generator.SongMeta();
    if (!meta) throw NoteGeneratorException("the facts of the song can't be read");
    return meta->Duration;
}

// `end` comes from the last onset merged, main or added, so added ones don't pile up. With a main
// onset ending at 2 and the next at 3, one at 1.99 that lasts 5 s is cut to 1.01 s.
void FillSilences(LevelBotGenerator& generator, Onsets& main, const Onsets& second, int priority,
                  std::optional<int> midi) {
    Onsets merged;
    size_t cursor = 0;
    for (size_t i = 0; i < main.size(); ++i) {
        merged.push_back(main[i]);
        while (cursor < second.size()) {
            const float next = i + 1 < main.size() ? main[i + 1]->Time : EndOfSong(generator);
            const float end = merged.back()->Time + merged.back()->Duration;
            cursor = OnsetCombiner::GetNextIdxAfterTime(end - allowedOverlap, second, cursor).value_or(second.size());
            // The cursor stays on an onset that comes too late, and the next main one tries it
            // again.
            if (cursor == second.size() || second[cursor]->Time >= next) break;
            const auto added = second[cursor++]->DeepCopy();
            added->Priority = priority;
            added->Midi = midi.value_or(added->Midi);
            added->Duration =
                std::max(std::min(added->Duration, next - added->Time), OnsetCombineSettings::MinNoteDuration);
            merged.push_back(added);
        }
    }
    main = std::move(merged);
}

}  // namespace

// Unsigned, because the products may overflow and have to wrap.
int OnsetCombineSettings::GetHashCode() const {
    const auto bits = [](float value) { return std::bit_cast<std::uint32_t>(value + 0.f); };  // -0 equals 0
    std::uint32_t hash = 13;
    for (const std::uint32_t field :
         {bits(MinSilenceTimeToConsiderMerging), bits(MinTimeDistanceToHighPriorityNoteAfterMerge),
          bits(MaxHighPriorityNoteDuration), std::uint32_t(IsSyncNotePowerWithBeatPower),
          std::uint32_t(IsAlsoCombineBeatTracking), bits(MinValidBeatPowerDB)})
        hash = hash * 7 + field;
    return int(hash);
}

void OnsetCombiner::CombineWithLowerPriority(LevelBotGenerator& generator, Onsets& main, const Onsets* second,
                                             const OnsetCombineSettings& settings, int priority) {
    if (!second || second->empty() || main.empty()) return;
    // FillSilences looks only behind onsets of `main`, so earlier ones would be lost without this
    // copy. With a distance of 0.4 and `main` beginning at 5, one at 4.5 is put in front, one at
    // 4.7 is not.
    if (main[0]->Time - second->front()->Time > settings.MinTimeDistanceToHighPriorityNoteAfterMerge) {
        main.insert(main.begin(), second->front()->DeepCopy());
        main[0]->Priority = priority;
    }
    FillSilences(generator, main, *second, priority, std::nullopt);
}

void OnsetCombiner::CombineDrumOrInstrusment(LevelBotGenerator& generator, Onsets& main, const Onsets* second,
                                             const OnsetCombineSettings&, int priority) {
    if (second) FillSilences(generator, main, *second, priority, DrumMidi);
}

std::optional<size_t> OnsetCombiner::GetNextIdxAfterTime(float startTime, const Onsets& notes, size_t firstIndex) {
    for (size_t i = firstIndex; i < notes.size(); ++i)
        if (notes[i]->Time >= startTime) return i;
    return std::nullopt;
}

Onsets OnsetCombiner::DeepCopyAllNoteData(const Onsets& notes) {
    Onsets copies;
    for (const auto& note : notes) copies.push_back(note->DeepCopy());
    return copies;
}

}  // namespace songs::LevelBot
