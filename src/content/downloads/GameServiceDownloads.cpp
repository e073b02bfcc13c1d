// How a file of a song comes to its caller: the song's record from memory or from the service, then the file from the
// package, from the device or from a downloader.
#include "content/client/GameService.h"
#include "content/client/LykDebug.h"
#include "content/client/Utils.h"
#include "content/downloads/DownloaderAsync.h"
#include "content/downloads/EngineDownloader.h"
#include "content/reports/LogService.h"
#include "content/stores/FileService.h"
#include "engine/base/Number.h"

namespace content {

// Filled by FileAt from one content url. The path is the place on the device, and the host is that
// of the main link, even if the backup link serves the file later.
struct GameService::FileToDownload {
    std::string name, path, link, backupLink, host;
};

// The common answer of both downloaders, so that TakeDownload need not know which one ran. The url
// is the link that served the file; it stays empty when the downloader itself reports a failure.
struct GameService::Transferred {
    ResultCode code = ResultCode::Success;
    std::string error, url;
    int retries = 0, milliseconds = 0;

    bool Worked() const { return code == ResultCode::Success; }
    // A downloader's word is not enough.
    void CheckFile(const std::string& path) {
        // A failure keeps its own code and error. A success without a file becomes a failure here,
        // so TakeDownload does not go on to read a missing file.
        if (!Worked() || FileService::FileExist(path)) return;
        code = ResultCode::DownloadFailure;
        error = "FileNotFound";
    }
};

namespace {

using Downloaded = SdkResponse<DownloadInfo>;

constexpr auto badFileName = "ContentUrl names no file";

// Ends the root span and builds the answer from the same code and message, so that the trace and
// the caller agree. The default argument is evaluated where the function is called, so the span
// gets the place of the failure and not this one.
Downloaded FailDownload(Activity& root, ResultCode code, const std::string& message,
                        std::source_location caller = std::source_location::current()) {
    root.SetResultCode(code).FinishSpan(message, 0, caller);
    return {code, message};
}

}  // namespace

// ---- the records

void GameService::SongContent_SetTo_MemCache(const SingleSongResponse& song) {
    LykDebug::Log("[FLOW] SongContent_SetTo_MemCache");
    // An earlier record of the song goes first, so an id occurs once and a song stored again moves
    // to the end.
    std::erase_if(_songContentCache, [&](const auto& kept) { return kept.id == song.id; });
    _songContentCache.push_back(song);
    // The list is in order of storing, and a lookup does not change that order. The 40th song
    // drops the ten oldest and leaves 30, so there are at most 39 after a call.
    if (_songContentCache.size() >= 40)
        _songContentCache.erase(_songContentCache.begin(), _songContentCache.begin() + 10);
}

// The pointer leads into the cache vector and holds only until the next song is stored.
// GetSongContent therefore copies the record at once, before it awaits anything.
const SingleSongResponse* GameService::SongContent_GetFrom_MemCache(Text songId) const {
    LykDebug::Log("[FLOW] SongContent_GetFrom_MemCache");
    const auto found = std::ranges::find(_songContentCache, songId, &SingleSongResponse::id);
    return found == _songContentCache.end() ? nullptr : &*found;
}

Task<SingleSongResponse> GameService::GetSongContent(std::string songId, ActivityPtr acDownloadContent) {
    const auto span = acDownloadContent->CreateChild(HoneycombEvents::LYK_GET_SONG_CONTENTS);
    span->SetSongId(songId);
    const auto fromMemory = span->CreateChild(HoneycombEvents::LYK_GET_SONG_CONTENT_FROM_MEMORY_CACHE);
    if (const auto* kept = SongContent_GetFrom_MemCache(songId)) {
        span->FinishSpan();
        co_return *kept;
    }
    fromMemory->KillEvent();

    const auto asking = span->CreateChild(HoneycombEvents::LYK_GET_SONG);
    asking->SetSongId(songId);
    auto song = co_await ExecuteGetSongApi(SongUrl(songId), songId, asking, acDownloadContent);
    // Just a good answer is stored, so a song that failed is asked for again at the next call.
    if (song.IsGood()) {
        asking->SetResultCode(ResultCode::Success);
        span->FinishSpan();
        SongContent_SetTo_MemCache(song);
    } else {
        asking->SetResponseCode(song.ResponseCode).SetResultCode(ResultCode::NullResponseData);
        span->SetResponseCode(song.ResponseCode).SetResultCode(ResultCode::SongNotFound).FinishSpan(song.ErrorMessage);
        LykDebug::Error("Cannot download song, songId: " + songId);
    }
    co_return song;
}

// An empty contentId accepts the first content of the slot; otherwise both ids must match. The
// result points into the given vector, which has to outlive it, and is null if nothing fits.
const Content* GameService::GetContent(const std::vector<Content>& contents, Text slotId, Text contentId) {
    const auto found = std::ranges::find_if(contents, [&](const Content& content) {
        return content.slot_id == slotId && (contentId.empty() || content.id == contentId);
    });
    return found == contents.end() ? nullptr : &*found;
}

// ---- the files

Task<> GameService::DownloadContent(std::string slotId, std::string songId, std::string contentId,
                                    Reply<DownloadInfo> callback, DownloadProgress onProgress) {
    LykDebug::Log("DownloadContent songId: " + songId + ", slotId: " + slotId);
    const auto root = StartOperation(HoneycombEvents::LYK_DOWNLOAD_CONTENT, SamplingValue_Content);
    root->SetSongId(songId).SetSlotId(slotId).SetDownloadMethod(Utils::GetDownloadMethod());
    // Logs the warning, finishes the root span and answers the callback. It does not leave
    // DownloadContent, so each use stands in a co_return; otherwise the caller would be answered
    // twice.
    const auto refuse = [&](ResultCode code, const std::string& message, const std::string& warning) {
        LykDebug::Warning(warning + ", songId: " + songId);
        Utils::InvokeCallback(callback, FailDownload(*root, code, message));
    };

    const auto song = co_await GetSongContent(songId, root);
    if (!song.IsGood()) {
        root->SetResponseCode(song.ResponseCode).SetResultCode(ResultCode::SongNotFound).FinishSpan(song.ErrorMessage);
        co_return refuse(ResultCode::SongNotFound, "Song does not found", "Song does not found");
    }
    // Points into song, which lives in this routine's frame and so stays valid across the awaits
    // below.
    const auto* content = GetContent(song.contents, slotId, contentId);
    if (!content)
        co_return refuse(ResultCode::ContentNotFound, "Content does not found for slotId",
                         "Content does not found for slotId: " + slotId);

    const auto file = FileAt(content->content_url);
    root->SetFileType(content->file_type).SetSongName(song.name).SetDownloadCDN(file.host).SetDownloadLink(file.link);
    root->SetCDNName(_cdnProvider);
    // Local files come before the checks of the url, so a song in the package or on the device is
    // delivered even if its content_url is empty. A song with disable_offline_cache skips both
    // places and is always fetched.
    if (!song.disable_offline_cache && co_await DeliverLocalFile(songId, *content, root, callback, onProgress))
        co_return;

    root->SetDownloadCondition("lyk_remote");
    if (content->content_url.empty())
        co_return refuse(ResultCode::InvalidUrl, "ContentUrl is empty", "Content Url is empty. slotId : " + slotId);
    if (!Utils::IsDownloadName(file.name)) co_return refuse(ResultCode::InvalidUrl, badFileName, badFileName);
    // Only a song that may not be kept offline is refused here for want of a network. Any other
    // song goes on to the downloader, which reports the failure itself.
    if (song.disable_offline_cache && !Utils::IsInternetReachable())
        co_return refuse(ResultCode::LicenseOfflineRestriction, "License offline restriction",
                         "License offline restriction");
    Utils::InvokeCallback(callback, co_await ContentFile_Download(songId, song.name, *content, root, onProgress));
}

// True means that the callback has been answered, with the file or with a failure, and the caller
// must stop. False means that there is no local file and the callback has not been touched, so the
// caller can go on to the download.
Task<bool> GameService::DeliverLocalFile(std::string songId, Content content, ActivityPtr root,
                                         Reply<DownloadInfo> callback, DownloadProgress onProgress) {
    const auto localName = _cacheSongService.GetLocalFileNameBySongIdAndSlotId(songId, content.slot_id, content.id);
    _logService.SendEvent_GetSongContent_Condition(localName, songId, "", "lyk_local");
    root->SetDownloadCondition("lyk_local");

    LykDebug::Log("[FLOW] ContentFile_Can_LoadFrom_StreamingAsset");
    // The package comes before the device. For song "s1" and slot "a" the name looked for is
    // "s1&a.raw"; only if that gives no path is the name kept by the cache service used.
    const auto embedded = Utils::GetEmbeddedMusicFilePath(songId + "&" + content.slot_id + ".raw");
    const bool isEmbedded = !embedded.empty();
    LykDebug::LogIf(!isEmbedded, "[FLOW] ContentFile_Can_LoadFrom_FileCache");
    DownloadInfo info{.url = isEmbedded ? "Embed File" : "LocalCache - NA",
                      .localPath = isEmbedded ? embedded : Utils::ToSavablePath(localName),
                      .content = content};
    if (!FileService::FileExist(info.localPath)) co_return false;

    LykDebug::Log(isEmbedded ? "[FLOW] ContentFile_LoadFrom_StreamingAsset" : "[FLOW] ContentFile_LoadFrom_FileCache");
    LykDebug::Log("[FLOW] ContentFile_LoadFrom_Cache");
    root->CreateChild(isEmbedded ? HoneycombEvents::LYK_LOAD_SONG_CONTENT_FROM_STREAMING_ASSET
                                 : HoneycombEvents::LYK_LOAD_SONG_CONTENT_FROM_FILE_CACHE);
    try {
        info.bytes = co_await FileService::ReadBytesAsync(info.localPath);
    } catch (const std::exception& failure) {
        LykDebug::Warning(std::string("Download content has exception: ") + failure.what());
        // A file that exists but cannot be read ends the request with ExceptionFlow; it is not
        // downloaded in its place.
        Utils::InvokeCallback(callback, FailDownload(*root, ResultCode::ExceptionFlow, failure.what()));
        co_return true;
    }
    Utils::InvokeCallback(onProgress, 1.0f);
    root->SetResultCode(ResultCode::Success).FinishSpan();
    Utils::InvokeCallback(callback, Downloaded(ResultCode::Success, info));
    _logService.SendEvent_GetSongContent_Result(localName, songId, "", "lyk_result_success");
    co_return true;
}

// The name is what follows the last slash: "songs/a.mp3" gives "a.mp3". Without a slash rfind
// returns npos, and npos + 1 wraps to 0, so the whole url is the name. A url that ends in a slash
// gives an empty name. Without a backup base url the backup link is empty too, and
// EngineDownloader then skips its second round.
GameService::FileToDownload GameService::FileAt(Text contentUrl) const {
    const auto name = contentUrl.substr(contentUrl.rfind('/') + 1), link = _mediaBaseUrl + contentUrl;
    return {name, Utils::ToSavablePath(name), link, backupBaseUrl.empty() ? "" : backupBaseUrl + contentUrl,
            Utils::GetCDNInformation(link)};
}

Task<Downloaded> GameService::ContentFile_Download(std::string songId, std::string songName, Content content,
                                                   ActivityPtr root, DownloadProgress onProgress) {
    LykDebug::Log("[FLOW] ContentFile_Download");
    const auto& asked = content.content_url;
    const auto file = FileAt(asked);
    // The name is noted before the transfer. If the transfer fails, the entry does no more than
    // lead DeliverLocalFile to a path, where it still checks that the file exists before it
    // answers.
    _cacheSongService.UpdateSongIdSlotIdLocalName(songId, content.slot_id, file.name, content.id);
    _logService.SendEvent_GetSongContent_Condition(asked, songId, file.host, "lyk_remote");
    _logService.SendEvent_DownloadContent_Start(asked, songId, songName, file.host);

    const auto span = root->CreateChild(HoneycombEvents::LYK_DOWNLOAD_FILE);
    for (const auto& each : {root, span}) {
        each->SetFileType(Utils::GetFileExtension(file.name)).SetSongId(songId).SetSongName(songName);
        each->SetDownloadCDN(file.host).SetDownloadLink(file.link);
    }
    SetTracingHeader(*span);

    // Read once, so that the log, the span and the choice of downloader agree.
    const bool byEngine = _useEngineDownloader;
    LykDebug::Log(byEngine ? "[FLOW] ContentFile_Download EngineDownloader"
                           : "[FLOW] ContentFile_Download DownloaderAsync");
    const auto downloader = span->CreateChild(byEngine ? HoneycombEvents::LYK_DOWNLOADER_ENGINE_WEB_REQUEST
                                                       : HoneycombEvents::LYK_DOWNLOADER_WEBCLIENT);
    const auto transfer =
        byEngine ? TransferByEngine(file, downloader, onProgress) : TransferByWebClient(file, downloader, onProgress);
    const auto transferred = co_await transfer;
    downloader->FinishSpan(transferred.error);

    auto response = co_await TakeDownload(file, transferred, root);
    if (!transferred.Worked()) {
        _logService.SendEvent_DownloadContent_Fail(asked, songId, songName, file.host, transferred.error);
        _logService.SendEvent_GetSongContent_Result(asked, songId, file.host, "lyk_result_fail");
    } else if (response.IsSuccess) {
        // The backup link may have served the file, so the host is taken from the url that worked.
        // The failure events above use the host of the main link, since a failed transfer need not
        // have a url.
        const auto host = Utils::GetCDNInformation(transferred.url);
        response.Data.content = content;
        _logService.SendEvent_DownloadContent_Success(asked, songId, songName, host, transferred.milliseconds,
                                                      transferred.retries, response.Data.Length());
        _logService.SendEvent_GetSongContent_Result(asked, songId, host, "lyk_result_success");
    }
    co_return response;
}

// Needs no song record: it neither looks for a local file nor notes a name, and it uses the web
// client whatever _useEngineDownloader says. The transfer hangs directly under the root span,
// which TakeDownload finishes.
Task<> GameService::ContentFile_DownloadArtist(std::string contentUrl, Reply<DownloadInfo> callback,
                                               DownloadProgress onProgress) {
    const auto root = StartOperation(HoneycombEvents::LYK_DOWNLOAD_ARTIST_CONTENT, SamplingValue_Content);
    const auto file = FileAt(contentUrl);
    root->SetDownloadMethod(Utils::GetDownloadMethod()).SetFileType(Utils::GetFileExtension(file.name));
    root->SetDownloadCDN(file.host).SetCDNName(_cdnProvider).SetDownloadLink(file.link);
    if (!Utils::IsDownloadName(file.name))
        co_return Utils::InvokeCallback(callback, FailDownload(*root, ResultCode::InvalidUrl, badFileName));

    const auto transferred = co_await TransferByWebClient(file, root, onProgress);
    if (transferred.Worked())
        root->SetDownloadLink(transferred.url).SetDownloadCDN(Utils::GetCDNInformation(transferred.url));
    Utils::InvokeCallback(callback, co_await TakeDownload(file, transferred, root));
}

Task<GameService::Transferred> GameService::TransferByWebClient(FileToDownload file, ActivityPtr parent,
                                                                DownloadProgress onProgress) {
    // The service's list and this routine share the watch. It is started by the downloader's first
    // download, so the time before that is not counted.
    const auto watch = _customizedStopWatches.emplace_back(MakeShared<CustomizedStopWatch>());
    // Turns the downloader's callbacks into a task. Each handler holds its own copy, and whichever
    // is called completes the task that is awaited below.
    const TaskSource<Transferred> end;
    DownloaderAsync::Create(parent)
        ->OnFirstTimeDownload([watch] { watch->Start(); })
        .OnProgress(onProgress)
        .OnDownloadSuccess([end](std::string, std::string url, int retries) {
            end.Complete(Transferred{.url = url, .retries = retries});
        })
        .OnDownloadFailure(
            [end](ResultCode code, std::string error) { end.Complete(Transferred{.code = code, .error = error}); })
        .DownloadFileAsyncWithRetryAndBackupLink(file.link, file.path, file.backupLink);
    auto transferred = co_await end.AsTask();
    // The watch has to end before the ended ones are removed from the list. The local pointer
    // keeps it alive after that, so its time can still be read.
    watch->EndLife();
    RemoveEndLifeWatches();
    transferred.milliseconds = ToInt(watch->ElapsedTime() * 1000);
    transferred.CheckFile(file.path);
    co_return transferred;
}

// A plain function and not a coroutine: the download starts at the call, and the handlers' copies
// of the source outlive this frame. The downloader measures its own time, so no watch is needed;
// 2.5 s become 2500 milliseconds. After a failure the time is dropped and milliseconds stays 0.
Task<GameService::Transferred> GameService::TransferByEngine(FileToDownload file, ActivityPtr parent,
                                                             DownloadProgress onProgress) {
    const TaskSource<Transferred> end;
    EngineDownloader::Create(file.link, file.path, parent)
        ->SetBackupLink(file.backupLink)
        .OnProgress(onProgress)
        .OnDownloadSuccess([end](std::string, std::string url, int attempts, float seconds) {
            end.Complete(Transferred{.url = url, .retries = attempts, .milliseconds = ToInt(seconds * 1000)});
        })
        .OnDownloadFailure([end](ResultCode code, std::string error, float) {
            end.Complete(Transferred{.code = code, .error = error});
        })
        .StartDownload();
    return end.AsTask();
}

// Reads the file, and finishes the root.
Task<Downloaded> GameService::TakeDownload(FileToDownload file, Transferred transferred, ActivityPtr root) {
    if (!transferred.Worked()) co_return FailDownload(*root, transferred.code, transferred.error);
    DownloadInfo info{.downloadedTime = transferred.milliseconds, .url = transferred.url, .localPath = file.path};
    try {
        info.bytes = co_await FileService::ReadBytesAsync(file.path);
    } catch (const std::exception& failure) {
        LykDebug::Warning(std::string("Download content file has exception: ") + failure.what());
        co_return FailDownload(*root, ResultCode::ExceptionFlow, failure.what());
    }
    // Speed is in bytes a second: 3,000,000 bytes in 1500 ms are 1.5 s and give 2,000,000. The
    // test for zero avoids a division by it when no time was measured.
    const float seconds = float(info.downloadedTime) / 1000;
    root->SetCompleteTime(info.downloadedTime).SetFileSize(int(info.Length()));
    root->SetDownloadSpeed(ToInt(seconds > 0 ? float(info.Length()) / seconds : Infinity));
    root->SetResultCode(ResultCode::Success).FinishSpan();
    co_return Downloaded(ResultCode::Success, info);
}

// A file that cannot be read brings a warning and no exception; the caller gets the bytes of the
// result either way.
std::string GameService::GetStringFromStreamingAsset(Text path) {
    const auto file = Files::Read(Files::Packaged(path));
    LykDebug::WarningIf(!file, "Load string from streamming assets encountered an error: there is no " + path);
    return file.bytes;
}

// Relies on Files::Packaged giving an empty path for a file that the package does not have.
bool GameService::StreamingAssetFileExists(Text path) { return !Files::Packaged(path).empty(); }

}  // namespace content
