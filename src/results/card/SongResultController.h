// On the root of the home scene. Where the flag SongResult wants results at home, it books the run that has just ended,
// once, and shows it on a card in place of the lit one.
#pragma once
#include "app/SignalBus.h"
#include "app/signals/MenuSignals.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "results/Room.h"
#include "results/card/HomeUIResultCardInstaller.h"
#include "results/card/HomeUISongResultCardView.h"
#include "songs/ConfigSongDataItem.h"

namespace results {

class SongResultController : public Component {
public:
    // The board has ended a run and opens the home. A song that is left before it begins brings no result.
    static inline Static<bool> isRunWaiting{false};

    void OnStart() override { TakeRun(); }
    void OnEnable() override;
    static void Describe(TypeBuilder<SongResultController>& t);

private:
    void TakeRun();
    Routine Present(SongResultCardData data);
    void OnReplay(const app::SongResultReplaySignal&);
    void Replay();

    Asset<HomeUIResultCardInstaller> looks;
    Ref<app::SignalBus> _signalBus;
    std::shared_ptr<HomeUISongResultCardAdapter> adapter;
    Shared<songs::ConfigSongDataItem> song;
    bool isStarted = false;
    bool canReplay = false;
};

}  // namespace results
