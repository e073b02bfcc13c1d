// Loads the song list anew, over the air where that can be done, as a step of a LoadingProcessSequence. It never fails
// by itself: a load that does not end is cancelled by the time limit, and a list that comes later is still installed.
#pragma once
#include "app/loading/ILoadingProcess.h"
#include "songs/Room.h"

namespace songs {

class FetchSongListOTAProcess : public app::ILoadingProcess {
public:
    std::string ProcessName() const override { return "FetchSongListOTAProcess"; }
    float TimeOutSeconds() const override { return 10; }
    void StartProcess() override;
    void CancelProcess() override;
};

}  // namespace songs
