/*
 * Reaches the worker pool to await its jobs or drop its timers.
 */
#pragma once

namespace engine::detail {

void FinishJobs();
void FinishSaving();
void DropTimers();

}  // namespace engine::detail
