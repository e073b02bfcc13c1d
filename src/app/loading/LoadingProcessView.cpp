/*
 * Ties the loading sign to the sequence that was announced last. A start signal makes the view
 * drop the sequence it followed, attach to the new one and show the sign; completion or failure
 * hides it and detaches. The adapter moves the view into its screen, and the installer hands out
 * that view, or a new one once it is gone.
 */
#include "app/loading/LoadingProcessView.h"

#include "app/SignalBus.h"
#include "app/loading/LoadingProcessSequence.h"
#include "app/scopes/SignalBusContainerExtension.h"

namespace app {

void LoadingProcessView::OnCreate() {
    _signalBus->Subscribe<LoadingProcessSequenceStartSignal>({this, &LoadingProcessView::OnSequenceStart});
}

void LoadingProcessView::OnSequenceStart(const LoadingProcessSequenceStartSignal& signal) {
    // Without this, the end of the former sequence would hide the sign of the new one.
    LeaveSequence();
    _currentSequence = signal.Sequence;
    if (!_currentSequence) return;
    _currentSequence->OnProgress.Add(this, &LoadingProcessView::OnProgress);
    _currentSequence->OnComplete.Add(this, &LoadingProcessView::OnComplete);
    _currentSequence->OnFailed.Add(this, &LoadingProcessView::OnFailed);
    ShowProgress();
}

void LoadingProcessView::Close() {
    _loadingIndicator->Object()->SetActive(false);
    LeaveSequence();
}

void LoadingProcessView::LeaveSequence() {
    // Null when nothing was followed or the sequence is gone; either way there is nothing to
    // detach from.
    const auto sequence = std::exchange(_currentSequence, {});
    if (!sequence) return;
    sequence->OnProgress.Remove(this, &LoadingProcessView::OnProgress);
    sequence->OnComplete.Remove(this, &LoadingProcessView::OnComplete);
    sequence->OnFailed.Remove(this, &LoadingProcessView::OnFailed);
}

void LoadingProcessView::Describe(TypeBuilder<LoadingProcessView>& t) {
    t.Base<Component>();
    t.Field<&LoadingProcessView::_loadingIndicator>();
    t.Inject<&LoadingProcessView::_signalBus>();
}
REGISTER_COMPONENT(LoadingProcessView);

void LoadingProcessViewAdapter::OnCreate() {
    if (!_loadingProcessView) return;
    // From here on the view shares the life of its screen.
    _loadingProcessView->Object()->SetParent(Object(), Keep::Local);
    // Hides the sign until a sequence starts, and drops one that the view was still following.
    _loadingProcessView->Close();
}

void LoadingProcessViewAdapter::Describe(TypeBuilder<LoadingProcessViewAdapter>& t) {
    t.Base<Component>();
    t.InjectOptional<&LoadingProcessViewAdapter::_loadingProcessView>();
}
REGISTER_COMPONENT(LoadingProcessViewAdapter);

void LoadingProcessInstaller::Install(ContainerBuilder& builder) {
    ScriptableObjectInstaller::Install(builder);
    // As a singleton the container would go on handing it out after its screen has taken it along.
    builder.RegisterFactory<LoadingProcessView>(Lifetime::Transient, [this](const Ref<Container>&) {
        // Empty at first, and again when the view was destroyed with its screen. home is set by
        // OnContainerBuilt, so the view can't be made before that.
        if (!view) view = home->Instantiate(_loadingViewPrefab);
        return view;
    });
    builder.Register<LoadingProcessSequence>(Lifetime::Transient);
    builder.Register<LoadingProcessBuilder>(Lifetime::Transient);
    DeclareSignal<LoadingProcessSequenceStartSignal>(builder);
}

void LoadingProcessInstaller::Describe(TypeBuilder<LoadingProcessInstaller>& t) {
    t.Base<ScriptableObjectInstaller>();
    t.Field<&LoadingProcessInstaller::_loadingViewPrefab>();
}
REGISTER_TYPE(LoadingProcessInstaller);

}  // namespace app
