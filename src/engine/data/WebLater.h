// Where finished requests wait for the main thread until the frame loop has posts of its own, which take its place.
#pragma once
#include <functional>

namespace engine::later {

void Post(std::function<void()> action);
void OnWorker(std::function<void()> job);
void Pump();

}  // namespace engine::later
