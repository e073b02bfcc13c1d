/*
 * Starts the main song load as a loading step and completes the step once the catalogue is
 * installed, unless it was cancelled meanwhile.
 */
#include "songs/catalogue/FetchSongListOTAProcess.h"

#include "songs/catalogue/SongManager.h"

namespace songs {

void FetchSongListOTAProcess::StartProcess() {
    Status = app::ProcessStatus::InProgress;
    const auto installed = [this] {
        // After a cancel the status is Failed, and a late list leaves it so.
        if (Status == app::ProcessStatus::InProgress) CompleteProcess();
    };
    SongManager::LoadMainSongList({this, installed});
}

void FetchSongListOTAProcess::CancelProcess() {
    Status = app::ProcessStatus::Failed;
    OnFailed.Raise("FetchSongListOTAProcess was cancelled.");
}

}  // namespace songs
