// Reports how smoothly a screen or a song has run: from EnableTracker to DisableTracker, or at the next start when the
// game went to the background meanwhile. It samples nothing itself: whoever measures fills its figures and calls
// OnInstantFPSDropped. The game starts no measurement, so only Init runs, in the last step of the start.
#pragma once
#include "analytics/Room.h"
#include "engine/scene/Component.h"

namespace engine {
class Label;
}

namespace analytics {

struct FPSTrackerData {
    FPSTrackerData() = default;
    // "45.5;60;20;30;Action Phase;2;3.1;12.4". What stands before a damaged number is kept.
    explicit FPSTrackerData(std::string_view text) { FromString(text); }
    std::string ToString() const;

    float avgFPS = 0, highestFPS = 0, lowestFPS = 0;
    float duration = 0;  // seconds
    std::string gameContext;
    int fpsDropCount = 0;
    std::vector<float> fpsTimesDropped;  // seconds into the measurement

private:
    void FromString(std::string_view text);
};

class FPSTracker : public Component {
public:
    using Name = const char*;
    static constexpr Name PREF_FPS_TRACKER_DATA = "PREF_FPS_TRACKER_DATA";
    static constexpr Name EVENT_FULL_DURATION_FPS_CALCULATED = "full_duration_fps_calculated";
    static constexpr Name PARAM_AVG_FPS = "avg_fps";
    static constexpr Name PARAM_HIGHEST_FPS = "highest_fps";
    static constexpr Name PARAM_LOWEST_FPS = "lowest_fps";
    static constexpr Name PARAM_FPS_DROP_COUNT = "fps_drop_count";
    static constexpr Name PARAM_FPS_TIMES_DROPPED = "fps_times_dropped";
    static constexpr Name PARAM_DURATION = "duration";
    static constexpr Name PARAM_GAME_CONTEXT = "game_context";
    static constexpr Name PARAM_DEVICE_NAME = "device_name";
    static constexpr Name PARAM_DEVICE_OS_VERSION = "device_os_version";
    static constexpr Name GAMECONTEXT_ACTION_PHASE = "Action Phase";
    static constexpr Name GAMECONTEXT_MAIN_MENU = "Main Menu";
    static constexpr Name GAMECONTEXT_BATTLE_MODE = "Battle Mode";
    static constexpr Name GAMECONTEXT_RESULT = "Result";
    static constexpr Name GAMECONTEXT_DISCOVERY = "Discovery";
    static constexpr float THRESHOLD = 15, FPS_MIN = 30, DURATION = 3, FPS_TARGET = 60;

    // Made at the first use, on an inactive object that is kept; none once the game has ended.
    static Ref<FPSTracker> Instance();

    void Init();  // once: reports what an earlier run has stored

    void EnableTracker(const std::string& gameContext);
    void DisableTracker();
    void ShowTracker();
    void HideTracker();
    bool IsFPSDropped() const;
    // Counts once, until isFPSDroppedTriggered is cleared.
    void OnInstantFPSDropped(float average, float instant, float seconds);
    void OnAverageFPSUpdated(float average) { onAverageFPSUpdated.Raise(average); }
    void OnFullDurationFPSCalculated(float average, float duration);

    static std::string GetData();
    void StoreData() const;
    static void DeleteData();

    Event<float> onAverageFPSUpdated;
    Event<float, float> onInstantFPSDropped;          // average, instant rate
    Event<float, float> onFullDurationFPSCalculated;  // average, seconds
    [[clang::no_destroy]] static inline Event<const std::string&, const Dictionary<std::string, Value>&>
        logEventFunction;

    // For whoever measures.
    float avgFPS = 0, cacheAvgFPS = 0;  // this average, and the one before
    float instFPS = 0, minFPS = 0, maxFPS = 0;
    int fullDurationFrames = 0;
    float fullDurationTime = 0;
    bool isFPSDroppedTriggered = false;

    void OnCreate() override;
    void OnDisable() override;
    void OnLateFrame() override;
    void OnPauseApp(bool paused) override;
    static void Describe(TypeBuilder<FPSTracker>& t);

private:
    void CheckLogCacheData();
    void LogFullDurationEvent(const FPSTrackerData& record);
    void HidePanel();

    static inline Static<Ref<FPSTracker>> instance;
    FPSTrackerData fpsTrackerData;  // of the running measurement, with its context and its drops
    Ref<Label> panel;
    bool isInit = false, isEnabled = false, isFullDurationCalculating = false;
};

}  // namespace analytics
