// Shows a small sign while a LoadingProcessSequence runs. There is one view for the whole game; a screen that wants it
// in its layout holds a LoadingProcessViewAdapter there. A view that ends with its screen is made anew for the next.
#pragma once
#include "app/scopes/Installers.h"
#include "app/signals/ProjectSignals.h"
#include "engine/ui/RectTransform.h"

namespace app {

class SignalBus;

class LoadingProcessView : public Component {
public:
    virtual void OnSequenceStart(const LoadingProcessSequenceStartSignal& signal);
    virtual void OnFailed(std::string) { Close(); }
    virtual void OnComplete() { Close(); }
    virtual void Close();
    virtual void ShowProgress() { _loadingIndicator->Object()->SetActive(true); }
    virtual void OnProgress(float) {}

    Ref<RectTransform> _loadingIndicator;

    void OnCreate() override;
    static void Describe(TypeBuilder<LoadingProcessView>& t);

private:
    void LeaveSequence();

    Ref<SignalBus> _signalBus;
    Ref<LoadingProcessSequence> _currentSequence;
};

class LoadingProcessViewAdapter : public Component {
public:
    void OnCreate() override;
    static void Describe(TypeBuilder<LoadingProcessViewAdapter>& t);

private:
    Ref<LoadingProcessView> _loadingProcessView;
};

// Of the project's scope: offers the view, sequences and their builders.
class LoadingProcessInstaller : public ScriptableObjectInstaller {
public:
    void Install(ContainerBuilder& builder) override;
    void OnContainerBuilt(Ref<Container> container) override { home = std::move(container); }
    static void Describe(TypeBuilder<LoadingProcessInstaller>& t);

private:
    Ref<LoadingProcessView> _loadingViewPrefab;
    Ref<LoadingProcessView> view;
    Ref<Container> home;
};

}  // namespace app
