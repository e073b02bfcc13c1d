// Merges the channels of a level file into one list of candidates for tiles: the voice, else the melody, leads, and
// melody, drums and instruments fill its silences in that order. "TPM" is taps per minute.
#pragma once
#include "songs/levelbot/OnsetCombiner.h"

namespace songs::LevelBot {

// How dense the notes should be, and how dense they are. Whatever is set is kept within its range.
class TPMSettings {
public:
    TPMSettings(float targetAVG, float minTPM, float maxTPM, float allowedErrorWindow)
        : TPMSettings(targetAVG, minTPM, maxTPM, 0.2f, 3, allowedErrorWindow) {}
    TPMSettings(float targetAVG, float minTPM, float maxTPM, float timeStep, float timeWindow,
                float allowedErrorWindow);

    float TargetAVG() const { return targetAVG; }
    float MinAllowed() const { return minAllowed; }
    float MaxAllowed() const { return maxAllowed; }
    float TimeStep() const { return timeStep; }  // seconds, as is the window
    float TimeWindow() const { return timeWindow; }
    float AllowedErrorWindow() const { return allowedErrorWindow; }
    void SetTargetAVG(float value) { targetAVG = SanitizeValue(value, 1); }
    void SetMinAllowed(float value) { minAllowed = SanitizeValue(value, 1); }
    void SetMaxAllowed(float value) { maxAllowed = SanitizeValue(value, 1); }
    void SetTimeStep(float value) { timeStep = SanitizeValue(value, 0.01f); }
    void SetTimeWindow(float value) { timeWindow = SanitizeValue(value, 0.01f); }
    void SetAllowedErrorWindow(float value) { allowedErrorWindow = SanitizeValue(value, 0.01f); }

    // Slides a window over the notes, until it reaches the last one.
    void UpdateCalculatedTPMAndAVGTPM(const Onsets& notes);
    std::vector<float> CalculatedTPM;  // for each place of the window
    float EffectiveAVG = 0;

private:
    static float SanitizeValue(float value, float least) { return std::clamp(value, least, 1000.f); }

    float targetAVG, minAllowed, maxAllowed, timeStep, timeWindow, allowedErrorWindow;
};

class TPMControlDownbeat {
public:
    // None for a file with neither voice nor melody. Throws NoteTPMControlDownbeatException for one without beats.
    std::optional<Onsets> GetTPMNotes(LevelBotGenerator& generator, const TPMSettings& settings);

    // None of these changes the merge.
    float minPowerDB = 0;
    float endTimeOffset = 5;
    int endTrailConfMin = 15;
    int endTrailPowerMin = 30;
    bool isAllowDrumOrInstrAsMainChannel = true;

private:
    void InitParams(const TPMSettings& settings);
    std::optional<Onsets> GetNotes(LevelBotGenerator& generator);
    void CombineDrumAndInstrument(LevelBotGenerator& generator, Onsets& main);

    float maxWaitTime = 0, minWaitTime = 0;  // the gaps that the density allows, in seconds
    int currentPriority = 0;
    OnsetCombineSettings combineSettings;
};

}  // namespace songs::LevelBot
