/*
 * Gets the bytes of a file from the first of several sources that has usable ones: a server, a
 * local file or a packaged resource, in the order in which they were added. The Add and With
 * methods only collect; Load starts a routine that asks the sources one by one and then calls
 * either the error callback or the callbacks for success. An answer with an empty error text is a
 * success, whatever its bytes. Files are read, written and unpacked on workers.
 */
#include "assets/loading/FileLoader.h"

#include "engine/base/DateTime.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/data/Compression.h"
#include "engine/data/Files.h"
#include "engine/data/WebRequest.h"
#include "engine/data/WebRoutes.h"
#include "engine/task/Worker.h"

namespace assets {

namespace {

constexpr size_t largestLoadedFile = 16 << 20;  // as sent, and unpacked

// The date of the copy here, as its server told it.
std::string DateFileOf(const std::string& cachePath) { return cachePath + "_LastModifiedTime"; }

// A date counts only while its body exists. Otherwise the day one year before today is used, in
// the format of HTTP headers.
std::string DateOfCopy(const std::string& cachePath) {
    std::string date;
    if (Files::Exists(cachePath)) date = Files::Read(DateFileOf(cachePath)).bytes;
    return date.empty() ? ToText(DateTime::Today().AddYears(-1).ToUtc(), "ddd, dd MMM yyyy HH:mm:ss 'GMT'") : date;
}

// The date only follows the body that it belongs to: alone, it would keep the server from ever sending that again. So
// would the date of half a body, after a loss of power.
void Keep(const std::string& cachePath, const std::string& body, const std::string& date) {
    // The date is written only after the body was saved. A failure is just logged, since the
    // caller already has the bytes in memory.
    auto written = Files::Save(cachePath, body);
    if (written && !date.empty()) written = Files::Save(DateFileOf(cachePath), date);
    if (!written) Log::Error("Failed to write file: " + written.message);
}

using Unpacker = std::optional<std::string> (*)(std::string_view packed, size_t limit);
// Searches the header for each name, so "GZIP" and "x-gzip" both give Gunzip. The result is null
// for an empty or unknown encoding.
Unpacker UnpackerOf(std::string_view encoding) {
    static constexpr std::pair<std::string_view, Unpacker> unpackers[] = {
        {"gzip", Gunzip}, {"deflate", Inflate}, {"br", Brotli}};
    for (const auto& [name, unpacker] : unpackers)
        if (ContainsIgnoringCase(encoding, name)) return unpacker;
    return nullptr;
}

}  // namespace

FileLoader& FileLoader::AddUrlSource(std::string url, std::string localCachePath, Callback<> callback,
                                     bool useRawData) {
    // The third value is where accepted data is saved; the fourth, a copy that may be deleted when
    // it is damaged, stays empty.
    sources.push_back({[=] { return AskServer(url, localCachePath, useRawData); }, callback, localCachePath, ""});
    return *this;
}

FileLoader& FileLoader::AddFileSource(std::string filePath, Callback<> callback) {
    // Names the file as the copy, so it is deleted when the reader refuses its contents.
    sources.push_back({[=] { return ReadFile(filePath); }, callback, "", filePath});
    return *this;
}

FileLoader& FileLoader::AddResourceSource(std::string resourcePath, Callback<> callback) {
    // Neither saved nor deleted: the packaged file belongs to the game.
    sources.push_back({[=] { return ReadResource(resourcePath); }, callback, "", ""});
    return *this;
}

FileLoader& FileLoader::WithReader(Reader newReader) {
    reader = std::move(newReader);
    return *this;
}

FileLoader& FileLoader::WithSuccessCallback(Callback<std::string> callback) {
    onSuccess = std::move(callback);
    return *this;
}

FileLoader& FileLoader::WithErrorCallback(OnError callback) {
    onError = std::move(callback);
    return *this;
}

// The routine gets a copy of the loader, which may therefore be changed or destroyed right after
// this call.
void FileLoader::Load(const Ref<Component>& host) const {
    if (host) {
        host->RunRoutine(Report(*this));
    } else {
        SharedRunner().RunRoutine(Report(*this));
    }
}

Task<FileLoader::Answer> FileLoader::AskAll(FileLoader loader) {
    // Stands when there are no sources. Otherwise the caller gets the error of the source that was
    // asked last.
    Answer answer{"", "No internal loader source specified.", 5};
    int unchanged = -1;  // the place whose server has nothing newer than the copy here
    for (int place = 0; place < int(loader.sources.size()); ++place) {
        const auto& source = loader.sources[place];
        answer = co_await source.ask();
        // Must come before the check for errors, because a 304 carries an error text and would be
        // skipped there.
        if (answer.code == 304) unchanged = place;
        if (!answer.error.empty()) continue;

        const bool isUsable = !loader.reader || co_await loader.reader(answer.bytes);
        if (isUsable) {
            // Saved only once the reader has accepted it, so that refused data does not replace
            // the copy on the device.
            if (!source.download.empty())
                co_await OnWorker([path = source.download, answer] { Keep(path, answer.bytes, answer.date); });
            answer.place = place;
            break;
        }
        answer = {"", "The data is damaged", 0};
        if (source.copy.empty()) continue;
        // Say the server is source 0 and answered 304, and the copy is source 1 and damaged. When
        // the copy is deleted, place becomes 0 - 1 = -1, the loop raises it to 0, and the server
        // is asked again without the old date. If deleting fails there is no way back, which keeps
        // the loop from going round forever.
        const auto deleted = co_await OnWorker([path = source.copy] { return Files::Delete(path); });
        // Without that copy the server has something to send.
        if (deleted && unchanged >= 0) place = std::exchange(unchanged, -1) - 1;
    }
    co_return answer;
}

Routine FileLoader::Report(FileLoader loader) {
    const auto answer = co_await loader.Ask();
    // The place is set only for accepted data, so a negative one means that every source failed.
    if (answer.place < 0) {
        loader.onError(answer.error, answer.code);
        co_return;
    }
    loader.onSuccess(answer.bytes);
    loader.sources[answer.place].onSuccess();
}

Task<FileLoader::Answer> FileLoader::AskServer(std::string url, std::string cachePath, bool useRawData) {
    auto request = WebRequest::Get(WebRoutes::Secure(url));
    request.SetSizeLimit(largestLoadedFile);
    request.SetHeader("If-Modified-Since", co_await OnWorker([cachePath] { return DateOfCopy(cachePath); }));
    // The encodings that UnpackerOf knows; one added here needs its unpacker there.
    request.SetHeader("Accept-Encoding", "gzip, deflate, br");
    request.SetTimeLimit(10);
    co_await request;
    const int status = request.Status();
    // Comes before the general check for failures, so that AskAll receives the 304 with its own
    // message.
    if (status == 304) co_return Answer{"", "Content not modified since provided date.", status};
    if (request.Failure() != WebFailure::None) co_return Answer{"", request.Error(), status};

    // For raw data the encoding is taken as empty, and the body is passed on just as it was sent,
    // even if compressed.
    const auto encoding = useRawData ? std::string() : request.Header("Content-Encoding");
    const auto unpack = UnpackerOf(encoding);
    if (!encoding.empty() && !unpack) {
        const auto problem = "Unsupported compression format: " + encoding;
        Log::Warning(problem);
        co_return Answer{"", problem, status};
    }
    if (!unpack) co_return Answer{.bytes = request.Body(), .date = request.Header("Last-Modified")};
    // The limit is applied again, because a small body can unpack into one far larger than the
    // request allowed.
    auto body = co_await OnWorker([=, sent = request.Body()] { return unpack(sent, largestLoadedFile); });
    if (!body) co_return Answer{"", "The data is damaged", status};
    co_return Answer{.bytes = std::move(*body), .date = request.Header("Last-Modified")};
}

Task<FileLoader::Answer> FileLoader::ReadFile(std::string path) {
    auto file = co_await OnWorker([path] { return Files::Read(path); });
    if (file) {
        Log::Info("[ILoaderSource][LocalFileLoader] :: Loaded file: " + path);
        co_return Answer{std::move(file.bytes), "", 0};
    }
    Log::Info("[ILoaderSource][LocalFileLoader] :: Failed to load file: " + file.message);
    // Codes 3, 4 and 5 tell a missing local file, a missing resource and an empty list of sources
    // apart.
    co_return Answer{"", "Locally cached file not found.", 3};
}

Task<FileLoader::Answer> FileLoader::ReadResource(std::string name) {
    auto file = co_await OnWorker([name] { return Files::Read(Files::Packaged(name)); });
    if (file) {
        Log::Info("[ILoaderSource][ResourcesLoader] :: Loaded resource: " + name);
        co_return Answer{std::move(file.bytes), "", 0};
    }
    Log::Info("[ILoaderSource][ResourcesLoader] :: Failed to load resource: " + name);
    co_return Answer{"", "Always-included resource file not found", 4};
}

}  // namespace assets
