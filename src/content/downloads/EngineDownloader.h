// The other way to download one file, which remote config can choose: the body is held in memory and written when it
// is whole. Three tries on its link, then three on the backup link; each has 15 s for its first byte and 45 s in all,
// or half as much again when it is more than half done. It reports once and then destroys its object; after a failure
// there is no file of that name.
#pragma once
#include "content/client/CustomizedStopWatch.h"
#include "content/downloads/DownloadInfo.h"
#include "content/tracing/Activity.h"
#include "engine/scene/Component.h"

namespace content {

class EngineDownloader : public Component {
public:
    using Self = EngineDownloader&;
    using Success = std::function<void(std::string localPath, std::string url, int attempts, float seconds)>;
    using Failure = std::function<void(ResultCode, std::string message, float seconds)>;

    // The file's name is one in the content folder, or a complete path.
    static Ref<EngineDownloader> Create(std::string url, std::string filename, ActivityPtr parentActivity);

    Self SetBackupLink(std::string link) { return _backupLink = std::move(link), *this; }
    Self OnDownloadSuccess(Success handler) { return _onComplete = std::move(handler), *this; }
    Self OnDownloadFailure(Failure handler) { return _onFailure = std::move(handler), *this; }
    Self OnProgress(DownloadProgress handler) { return _onProgress = std::move(handler), *this; }
    void StartDownload() { RunRoutine(TryDownload()); }

    void OnPauseApp(bool paused) override;
    static void Describe(TypeBuilder<EngineDownloader>& t);

private:
    Routine TryDownload();
    Routine TryLink(std::string url, const char* spanName);
    Routine Download(std::string url, ActivityPtr span);
    void NoteFailure(Activity& span, const std::string& spanMessage, std::string error);

    Success _onComplete;
    Failure _onFailure;
    DownloadProgress _onProgress;
    std::string _url, _backupLink, savePath, _randCode;
    std::vector<std::string> _errors;
    ActivityPtr _parentActivity;
    CustomizedStopWatch _stopwatch;
    int attempts = 0;  // on the link that is being tried
    bool hasSucceeded = false;
};

}  // namespace content
