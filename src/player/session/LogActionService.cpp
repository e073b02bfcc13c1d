/*
 * Holds one LogActionModel in memory and moves it between its file, the analytics events and the
 * reset that follows a cloud answer. Diamond amounts are dropped until Init has run, while the
 * coin and ad counters load the model on demand.
 */
#include "player/session/LogActionService.h"

#include "engine/data/Settings.h"
#include "player/SavedRecord.h"

namespace player {

constexpr auto ActionLogFile = "ActionService";

void LogActionService::Init() {
    GetLogAction();
    isInit = true;
    if (Settings::GetInt("LOG_MODEL_RESET_FT") == 0) {
        logAction->Reset();
        Settings::SetInt("LOG_MODEL_RESET_FT", 1);
    }
    LogAllActionForCor();
}

LogActionModel& LogActionService::GetLogAction() {
    if (!logAction) {
        logAction = LoadSaved<LogActionModel>(ActionLogFile);
        // logAction is set by now, so the GetLogAction inside ForceSave returns at once instead of
        // recursing.
        Save();
    }
    return *logAction;
}

void LogActionService::logRubyReceive(int amount, RubyReceiveType type) {
    if (isInit) logAction->LogReceiveRuby(amount, type);
}

void LogActionService::logRubySpent(int amount, RubySpendType type) {
    if (isInit) logAction->LogSpentRuby(amount, type);
}

// Sums that were told must leave the file, too, or every start would tell them again.
void LogActionService::LogAllActionForCor() {
    if (!isInit) return;
    // Asked first, since LogDataForCorAnalytic resets the model and would leave nothing to detect.
    const bool hadSums = logAction->HasUpdateData();
    logAction->LogDataForCorAnalytic();
    if (hadSums) ForceSave();
}

void LogActionService::Save() {
    if (IsCheckNeedSave()) ForceSave();
}

void LogActionService::ForceSave() {
    auto& actions = GetLogAction();
    // Only the file flag is cleared; is_need_sync stays, as a write to disk is no exchange with
    // the cloud.
    actions.is_need_save = false;
    WriteSaved(actions, ActionLogFile);
}

void LogActionService::ResetLogModel() {
    GetLogAction().Reset();
    ForceSave();
}

}  // namespace player
