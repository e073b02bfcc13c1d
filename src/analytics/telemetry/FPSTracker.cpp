/*
 * Runs one measurement at a time and turns it into a report. EnableTracker resets the record and
 * activates the object; deactivating the object leads to OnDisable, which works out the average,
 * raises the report and clears the counters. A pause in between saves the record in Settings, and
 * the next Init reports and deletes it. A measurement that ends normally deletes the saved copy
 * too, so it is not reported again.
 */
#include "analytics/telemetry/FPSTracker.h"

#include "analytics/telemetry/FPS.h"
#include "app/Singletons.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Label.h"

namespace analytics {

// ---- the stored record

std::string FPSTrackerData::ToString() const {
    auto text = Format("{0};{1};{2};{3};{4};{5}", avgFPS, highestFPS, lowestFPS, duration, gameContext, fpsDropCount);
    for (int drop = 0; drop < fpsDropCount && drop < std::ssize(fpsTimesDropped); ++drop)
        text += ";" + ToText(fpsTimesDropped[std::size_t(drop)]);
    return text;
}

// Fields are taken by position, and reading stops at the first number that is absent or
// unreadable. "45.5;60;20" thus fills three rates and leaves gameContext empty, which keeps it
// from being reported.
void FPSTrackerData::FromString(std::string_view text) {
    if (IsBlank(text)) return;
    const auto parts = Split(text, ';');
    const auto read = [&](std::size_t place, auto parse, auto& field) {
        if (place >= parts.size()) return false;
        const auto number = parse(parts[place]);
        if (number) field = *number;
        if (!number) Log::Info("FPSTrackerData FromString error: \"" + parts[place] + "\" is no number");
        return number.has_value();
    };
    std::size_t place = 0;
    for (float* field : {&avgFPS, &highestFPS, &lowestFPS, &duration})
        if (!read(place++, ParseFloat, *field)) return;
    if (place < parts.size()) gameContext = parts[place];
    // The context was at place 4, so the count is at 5 and the first drop time at 6.
    if (!read(++place, ParseInt, fpsDropCount)) return;
    for (float seconds = 0; std::ssize(fpsTimesDropped) < fpsDropCount && read(++place, ParseFloat, seconds);)
        fpsTimesDropped.push_back(seconds);
}

std::string FPSTracker::GetData() { return Settings::GetText(PREF_FPS_TRACKER_DATA); }

void FPSTracker::StoreData() const {
    Settings::SetText(PREF_FPS_TRACKER_DATA, fpsTrackerData.ToString());
    Settings::Flush();
}

void FPSTracker::DeleteData() {
    Settings::Delete(PREF_FPS_TRACKER_DATA);
    Settings::Flush();
}

// ---- reports

Ref<FPSTracker> FPSTracker::Instance() {
    if (!*instance && Playing()) instance = app::detail::FindOrMake<FPSTracker>(app::detail::Lasting::Kept, "", "");
    return instance;
}

void FPSTracker::OnCreate() { Object()->SetActive(false); }

void FPSTracker::Init() {
    if (!std::exchange(isInit, true)) CheckLogCacheData();
}

void FPSTracker::CheckLogCacheData() {
    const auto stored = GetData();
    if (stored.empty()) return;
    LogFullDurationEvent(FPSTrackerData(stored));
    // Needed although reporting deletes as well: a record without a context returns early there
    // and would otherwise be read again at each start.
    DeleteData();
}

void FPSTracker::LogFullDurationEvent(const FPSTrackerData& record) {
    if (record.gameContext.empty()) return;
    Dictionary<std::string, Value> report{{PARAM_AVG_FPS, record.avgFPS},
                                          {PARAM_HIGHEST_FPS, record.highestFPS},
                                          {PARAM_LOWEST_FPS, record.lowestFPS},
                                          {PARAM_FPS_DROP_COUNT, record.fpsDropCount}};
    std::vector<std::string> times;
    for (const float seconds : record.fpsTimesDropped) times.push_back(ToText(seconds));
    if (record.fpsDropCount > 0) report.Set(PARAM_FPS_TIMES_DROPPED, Join(times, ";"));
    report.Set(PARAM_DURATION, record.duration);
    report.Set(PARAM_GAME_CONTEXT, record.gameContext);
    report.Set(PARAM_DEVICE_NAME, Device().model);
    report.Set(PARAM_DEVICE_OS_VERSION, Device().system);
    logEventFunction.Raise(EVENT_FULL_DURATION_FPS_CALCULATED, report);
    DeleteData();
}

// ---- a measurement

void FPSTracker::EnableTracker(const std::string& gameContext) {
    isEnabled = true;
    fpsTrackerData = {};
    fpsTrackerData.gameContext = gameContext;
    // The lowest rate starts at the screen's frame rate and the highest at 0, so that samples can
    // move them down and up.
    minFPS = Screen::FrameRate();
    maxFPS = 0;
    HidePanel();
    isFullDurationCalculating = true;
    Object()->SetActive(true);
}

void FPSTracker::DisableTracker() {
    isEnabled = false;
    Object()->SetActive(false);
}

void FPSTracker::OnDisable() {
    // Deactivation without a running measurement, as in OnCreate, reports nothing. HideTracker
    // deactivates the object too and so ends a running one.
    if (!std::exchange(isFullDurationCalculating, false)) return;
    // Rounded up to a whole rate: 101 frames in 2 seconds are 50.5, reported as 51.
    OnFullDurationFPSCalculated(float(CeilToInt(float(fullDurationFrames) / fullDurationTime)), fullDurationTime);
    fullDurationFrames = 0;
    fullDurationTime = 0;
}

void FPSTracker::OnFullDurationFPSCalculated(float average, float duration) {
    // The final figures go into a copy. fpsTrackerData keeps zeros for them, so a record stored at
    // a pause carries only the context and the drops.
    auto record = fpsTrackerData;
    record.avgFPS = average;
    record.highestFPS = maxFPS;
    record.lowestFPS = minFPS;
    record.duration = duration;
    LogFullDurationEvent(record);
    onFullDurationFPSCalculated.Raise(average, duration);
}

bool FPSTracker::IsFPSDropped() const {
    // The instant rate must be at least 15 below the average, and the average more than 15 below
    // the previous one, with both under 30. Rates of 14, 29.5 and 45 count as a drop; with 44.5 as
    // the previous average the difference is exactly 15 and they do not.
    return instFPS < FPS_MIN && avgFPS - instFPS >= THRESHOLD && cacheAvgFPS - avgFPS > THRESHOLD && avgFPS < FPS_MIN;
}

void FPSTracker::OnInstantFPSDropped(float average, float instant, float seconds) {
    if (std::exchange(isFPSDroppedTriggered, true)) return;
    ++fpsTrackerData.fpsDropCount;
    // Kept to a tenth of a second; 1.25 becomes 12.5, which rounds to the even 12, hence 1.2.
    fpsTrackerData.fpsTimesDropped.push_back(float(Round(double(seconds) * 10) / 10));
    onInstantFPSDropped.Raise(average, instant);
}

void FPSTracker::OnPauseApp(bool paused) {
    // After DisableTracker a pause stores nothing, as that measurement has already been reported.
    if (paused && isEnabled) StoreData();
}

// ---- the panel

void FPSTracker::ShowTracker() {
    Object()->SetActive(true);
    if (!panel) panel = MakeOverlayText(Object(), 50, Color::White, 150);
}

void FPSTracker::HideTracker() {
    HidePanel();
    Object()->SetActive(false);
}

void FPSTracker::HidePanel() {
    if (panel) Destroy(panel->Object()->Parent());
}

void FPSTracker::OnLateFrame() {
    if (!panel) return;
    panel->SetText(Format("Avg FPS: {0}\nInst FPS: {1}\nMin FPS: {2}\nMax FPS: {3}\nDrop count: {4}", avgFPS, instFPS,
                          minFPS, maxFPS, fpsTrackerData.fpsDropCount));
}

void FPSTracker::Describe(TypeBuilder<FPSTracker>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(FPSTracker);

}  // namespace analytics
