// What carries web requests: libcurl, or a replacement that answers as a test wants.
#pragma once
#include <atomic>
#include <functional>
#include <memory>
#include <string>

#include "engine/data/Files.h"
#include "engine/data/WebRequest.h"

namespace engine {

// What a request and its transport share. The transport reads the upper part, which no longer changes,
// and fills the lower part until it calls Finish; only the atomic fields are read meanwhile.
class WebTransport;

struct WebExchange : std::enable_shared_from_this<WebExchange> {
    std::string method, address, body;
    std::string route;  // where the address leads: this is what is asked
    WebFields headers;
    std::string savePath;        // where the answer goes, when not into memory
    size_t sizeLimit = 8 << 20;  // bytes of the answer
    static constexpr const char* TooLarge = "The answer is too large";
    std::atomic<double> timeLimit = 0;  // seconds from the start, 0 for none
    std::atomic<bool> aborted = false;
    // A SteppedTransport watches those two itself, and tells here why the exchange is to end.
    bool isStepped = false;
    std::atomic<const char*> steppedStop = nullptr;
    static constexpr const char *Aborted = "Request aborted", *TimedOut = "Request timeout";

    std::atomic<int64_t> received = 0;
    std::atomic<int64_t> expected = 0;  // 0 while unknown
    int status = 0;
    WebFields answerHeaders;
    std::string answer;
    FileResult saved;
    WebFailure failure = WebFailure::None;
    std::string error;
    std::atomic<bool> ended = false;  // Finish has posted the answer

    // The next bytes of the body. False when they are too many or cannot be saved: the exchange must end as BadData.
    bool Take(std::string_view bytes);
    std::string WhyNotTaken() const { return saved ? TooLarge : saved.message; }
    // From any thread, once. A status of 400 or above becomes a failure by itself.
    void Finish(WebFailure kind = WebFailure::None, std::string message = {});

    // ---- the request's own, on the main thread
    void Arrive();
    void Deliver();

    std::shared_ptr<WebTransport> transport;  // none for files
    std::function<bool(const std::string&)> decode;
    std::vector<Handler<void(WebRequest)>> handlers;
    TaskSource<> finished;
    bool sent = false, done = false, disposed = false;
};

class WebTransport {
public:
    virtual ~WebTransport() = default;
    virtual void Send(std::shared_ptr<WebExchange> exchange) = 0;
    // An exchange was aborted, or its time limit changed.
    virtual void Look() {}
    // In a stepped frame of this length, before posted actions run.
    virtual void Step(double) {}
    static void StepCurrent(double seconds);

    static std::shared_ptr<WebTransport> Current();
    // None gives the usual one back. Requests under way stay with the transport that has them, as long as it lives.
    // Returns what was used before.
    static std::shared_ptr<WebTransport> Use(std::shared_ptr<WebTransport> transport);
};

std::shared_ptr<WebTransport> MakeCurlTransport();

}  // namespace engine
