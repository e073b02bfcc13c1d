// What shall be shown in turn when home or the result opens, or comes back from the background: rewards, popups,
// animations. Features add steps to the queues of RuntimeData; each step says when it is done, and whether the next one
// may come.
#pragma once
#include "app/Singletons.h"
#include "ui/navigation/Room.h"

namespace navigation {

class IUIProgress {
public:
    virtual ~IUIProgress() = default;
    virtual int Order() const = 0;  // lower ones come first
    virtual std::string Name() const = 0;
    // False ends the sequence.
    virtual void OnProgress(Callback<bool> continueCallback) = 0;
};

class UIProgressManager : public Tracked {
public:
    void AddUIProgress(const Ref<IUIProgress>& step) { _uiProgressList.push_back(step); }
    void RemoveUIProgress(const Ref<IUIProgress>& step) { std::erase(_uiProgressList, step); }
    // Those that are there now. Nothing happens while a sequence runs.
    void ExecuteAllUIProgress(Callback<bool> onComplete = {});
    // A new sequence may begin; what a step of this one still answers is not heard.
    void StopAllUIProgress() { ++run, IsProgressing = false; }

    bool IsProgressing = false;

private:
    void Next();
    void End(bool isWhole);

    std::vector<Ref<IUIProgress>> _uiProgressList;
    std::deque<Ref<IUIProgress>> waiting;
    Callback<bool> onEnd;
    int run = 0;  // which answer is still awaited
};

// Is told when the app comes to the front or loses it.
class IApplicationFocusListener {
public:
    virtual ~IApplicationFocusListener() = default;
    virtual void OnAppFocus(bool hasFocus) = 0;
};

class RuntimeData : public app::plain::Singleton<RuntimeData> {
public:
    UIProgressManager OpenHomeScreenProgress;
    UIProgressManager HomeFocusFromBackgroundProgress;
    UIProgressManager OpenResultScreenProgress;
    UIProgressManager ResultFocusFromBackgroundProgress;
    std::vector<Ref<IApplicationFocusListener>> ApplicationFocusHomeScreenListeners;
    std::vector<Ref<IApplicationFocusListener>> ApplicationFocusResultScreenListeners;
};

}  // namespace navigation
