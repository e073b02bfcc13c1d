#pragma once

namespace engine::detail {

void FinishJobs();
void DropTimers();

}  // namespace engine::detail
