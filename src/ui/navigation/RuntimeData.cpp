/*
 * Runs queued steps one at a time, lowest Order first. ExecuteAllUIProgress copies the list into
 * waiting, and Next hands each step an answer that leads to the next step or to End.
 */
#include "ui/navigation/RuntimeData.h"

namespace navigation {

void UIProgressManager::ExecuteAllUIProgress(Callback<bool> onComplete) {
    if (IsProgressing) return;
    IsProgressing = true;
    onEnd = std::move(onComplete);
    auto steps = _uiProgressList;
    std::erase(steps, nullptr);
    std::ranges::stable_sort(steps, {}, [](const auto& step) { return step->Order(); });
    waiting.assign(steps.begin(), steps.end());
    Next();
}

void UIProgressManager::Next() {
    while (!waiting.empty() && !waiting.front()) waiting.pop_front();  // gone meanwhile
    if (waiting.empty()) return End(true);
    const auto step = waiting.front();
    waiting.pop_front();
    const Callback<bool> answer{this, [this, awaited = ++run](bool goOn) {
                                    // A second answer, or one after a stop, finds run moved on and
                                    // is dropped.
                                    if (awaited != run) return;
                                    ++run;
                                    goOn ? Next() : End(false);
                                }};
    if (!Guarded([&] { step->OnProgress(answer); })) answer(true);  // one that fails costs only itself
}

void UIProgressManager::End(bool isWhole) {
    // IsProgressing is still true here, so onEnd cannot start a new sequence itself.
    Guarded([&] { std::exchange(onEnd, nullptr)(isWhole); });
    IsProgressing = false;
}

}  // namespace navigation
