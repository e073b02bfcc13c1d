/*
 * Builds the list of candidates channel by channel, and measures how dense a list of notes is.
 * GetTPMNotes turns the allowed density into distances, copies the leading channel and has
 * OnsetCombiner fill it; this order matters, as each step uses what the one before has stored. The
 * measuring stands apart: it takes whatever list it is given and keeps the results in TPMSettings.
 */
#include "songs/levelbot/TPMControlDownbeat.h"

namespace songs::LevelBot {

TPMSettings::TPMSettings(float target, float minTPM, float maxTPM, float step, float window, float errorWindow) {
    SetTargetAVG(target);
    SetMinAllowed(minTPM);
    SetMaxAllowed(maxTPM);
    SetTimeStep(step);
    SetTimeWindow(window);
    SetAllowedErrorWindow(errorWindow);
}

// Both ends of a window count: 6 notes within 3 s give 6 / 3 * 60 = 120. The first window that
// takes in the last note ends the loop uncounted, so when all notes fit into the one at 0,
// CalculatedTPM is empty and EffectiveAVG stays as it was.
void TPMSettings::UpdateCalculatedTPMAndAVGTPM(const Onsets& notes) {
    if (notes.empty()) return;
    CalculatedTPM.clear();
    double sum = 0;
    size_t first = 0, end = 0;
    for (int step = 0; float(step) * timeStep <= notes.back()->Time; ++step) {
        // Never past the last note, which keeps `first` within the list.
        const float begin = float(step) * timeStep;
        while (notes[first]->Time < begin) ++first;
        while (end < notes.size() && notes[end]->Time <= begin + timeWindow) ++end;
        if (end == notes.size()) break;
        sum += CalculatedTPM.emplace_back((float(end) - float(first)) / timeWindow * 60);
    }
    if (!CalculatedTPM.empty()) EffectiveAVG = float(sum / double(CalculatedTPM.size()));
}

std::optional<Onsets> TPMControlDownbeat::GetTPMNotes(LevelBotGenerator& generator, const TPMSettings& settings) {
    const auto beatNotes = generator.BeatOnset();
    if (!beatNotes || beatNotes->empty()) {
        throw NoteTPMControlDownbeatException(
            "beatNotes must NOT be null or empty! Please use TPMControl for files without beat data!");
    }
    InitParams(settings);
    auto main = GetNotes(generator);
    if (main) CombineDrumAndInstrument(generator, *main);
    return main;
}

// A minimum of 60 allows gaps of 1 s. A maximum of 200 gives 0.3 s, but the merge gets no distance
// below 0.4.
void TPMControlDownbeat::InitParams(const TPMSettings& settings) {
    maxWaitTime = std::max(60 / settings.MinAllowed(), 0.05f);
    minWaitTime = std::max(60 / settings.MaxAllowed(), 0.05f);
    const float distance = std::max(minWaitTime, 0.4f);
    combineSettings = {.MinSilenceTimeToConsiderMerging = distance,
                       .MinTimeDistanceToHighPriorityNoteAfterMerge = distance,
                       .MaxHighPriorityNoteDuration = maxWaitTime,
                       .IsAlsoCombineBeatTracking = false,
                       .IsSyncNotePowerWithBeatPower = false,
                       .MinValidBeatPowerDB = minPowerDB};
}

std::optional<Onsets> TPMControlDownbeat::GetNotes(LevelBotGenerator& generator) {
    const auto vocal = generator.VocalOnset(), melody = generator.MelodyOnset();
    const bool isSung = vocal && !vocal->empty();
    if (!isSung && (!melody || melody->empty())) return std::nullopt;
    auto main = OnsetCombiner::DeepCopyAllNoteData(isSung ? *vocal : *melody);
    // Set even when the melody leads, so drums get 2 and instruments 3 in both cases.
    currentPriority = 1;
    if (isSung) OnsetCombiner::CombineWithLowerPriority(generator, main, melody, combineSettings, currentPriority);
    return main;
}

void TPMControlDownbeat::CombineDrumAndInstrument(LevelBotGenerator& generator, Onsets& main) {
    for (const auto second : {generator.DrumOnset(), generator.InstrumentsOnset()})
        OnsetCombiner::CombineDrumOrInstrusment(generator, main, second, combineSettings, ++currentPriority);
}

}  // namespace songs::LevelBot
