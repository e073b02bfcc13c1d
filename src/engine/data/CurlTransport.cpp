// Carries web requests with libcurl, all of them on one thread of their own.
#include <curl/curl.h>

#include <thread>

#include "engine/base/Text.h"
#include "engine/data/WebRoutes.h"
#include "engine/data/WebTransport.h"

namespace engine {
namespace {

using Clock = std::chrono::steady_clock;

// One request under way. While it runs, curl holds the addresses of this object, its error buffer
// and the body of the exchange. So it must not move or be copied, and it shares ownership of the
// exchange.
struct Transfer {
    explicit Transfer(std::shared_ptr<WebExchange> e) : exchange(std::move(e)) {}
    // The handle still refers to the header list, so it goes first. By then it must have been
    // taken out of the multi handle, as End and Run do.
    ~Transfer() {
        curl_easy_cleanup(curl);
        curl_slist_free_all(headers);
    }
    Transfer(const Transfer&) = delete;
    Transfer& operator=(const Transfer&) = delete;

    void Prepare();
    // What ends it from outside, or null.
    const char* Stopped() const {
        // A stepped exchange is ended only by its own steppedStop; neither the aborted flag nor
        // the clock counts for it.
        if (exchange->isStepped) return exchange->steppedStop;
        if (exchange->aborted) return WebExchange::Aborted;
        const double limit = exchange->timeLimit;
        return limit > 0 && Clock::now() - start >= std::chrono::duration<double>(limit) ? WebExchange::TimedOut
                                                                                         : nullptr;
    }

    static size_t TakeHeader(const char* data, size_t, size_t size, Transfer* self);
    static size_t TakeBody(const char* data, size_t, size_t size, Transfer* self);

    std::shared_ptr<WebExchange> exchange;
    CURL* curl = curl_easy_init();
    curl_slist* headers = nullptr;
    // Time runs from when the thread picks the exchange up, not from Send.
    Clock::time_point start = Clock::now();
    char error[CURL_ERROR_SIZE] = "";
};

void Transfer::Prepare() {
    const auto& e = *exchange;
    std::string address;
    for (const char c : e.route) address += c == ' ' ? "%20" : std::string(1, c);
    curl_easy_setopt(curl, CURLOPT_URL, address.c_str());
    // An empty proxy switches off also one named in the environment, which could not reach this
    // machine's own loopback.
    if (WebRoutes::IsLoopback(address)) curl_easy_setopt(curl, CURLOPT_PROXY, "");
    curl_easy_setopt(curl, CURLOPT_PRIVATE, this);
    curl_easy_setopt(curl, CURLOPT_ERRORBUFFER, error);
    // Keeps curl from using signals, which would concern the whole process and not just this
    // thread.
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
    // A request that began with https must not be led on to plain http.
    curl_easy_setopt(curl, CURLOPT_REDIR_PROTOCOLS_STR, address.starts_with("http://") ? "http,https" : "https");
    curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(curl, CURLOPT_MAXREDIRS, 10L);
    curl_easy_setopt(curl, CURLOPT_HEADERFUNCTION, &TakeHeader);
    curl_easy_setopt(curl, CURLOPT_HEADERDATA, this);
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, &TakeBody);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, this);

    // POST and PUT get a body even when it is empty; otherwise curl would try to read one from
    // elsewhere. Curl doesn't copy the bytes, so the exchange has to outlive the transfer.
    if (!e.body.empty() || e.method == "POST" || e.method == "PUT") {
        curl_easy_setopt(curl, CURLOPT_POSTFIELDS, e.body.data());
        // With the size given, a zero byte doesn't end the body.
        curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(e.body.size()));
    }
    if (e.method == "HEAD")
        curl_easy_setopt(curl, CURLOPT_NOBODY, 1L);
    else if (e.method != "GET" && e.method != "POST")
        curl_easy_setopt(curl, CURLOPT_CUSTOMREQUEST, e.method.c_str());

    headers = curl_slist_append(headers, "Expect:");  // else large bodies wait a second for a leave to begin
    // Curl takes "Name;" as a header without a value, whereas "Name:" would remove the header.
    for (const auto& [name, value] : e.headers)
        headers = curl_slist_append(headers, value.empty() ? (name + ";").c_str() : (name + ": " + value).c_str());
    curl_easy_setopt(curl, CURLOPT_HTTPHEADER, headers);
}

// Curl calls this for each header line, the status line included, and takes any return value but
// size as a failure. The status line starts the list afresh, so that only the last answer's
// headers remain.
size_t Transfer::TakeHeader(const char* data, size_t, size_t size, Transfer* self) {
    const std::string_view line(data, size);
    auto& found = self->exchange->answerHeaders;
    if (line.starts_with("HTTP/")) found.clear();  // the answer after a redirect
    const auto colon = line.find(':');
    if (colon != line.npos) found.emplace_back(line.substr(0, colon), Trim(line.substr(colon + 1)));
    return size;
}

size_t Transfer::TakeBody(const char* data, size_t, size_t size, Transfer* self) {
    auto& e = *self->exchange;
    // Before the first bytes are taken, the announced length is looked at; -1 means that the
    // server gave none. A length over the limit ends the transfer at once, as returning 0 makes
    // curl report a write error. An announced length reserves at most 64 MB, however much the
    // server claims.
    if (e.received == 0) {
        curl_off_t length = -1;
        curl_easy_getinfo(self->curl, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
        if (length > curl_off_t(e.sizeLimit)) return 0;
        if (length > 0) {
            e.expected = length;
            if (e.savePath.empty()) e.answer.reserve(size_t(std::min<curl_off_t>(length, 64 << 20)));
        }
    }
    return e.Take({data, size}) ? size : 0;
}

// Runs all transfers on one thread with one multi handle. While it runs, other threads only add to
// arriving under the mutex, set closing and call curl_multi_wakeup, which curl allows from any
// thread. An exchange goes from arriving to transfers and leaves through End, which finishes it.
class CurlTransport : public WebTransport {
public:
    CurlTransport() {
        // Being static, this runs once for the whole process, however many transports are made.
        static const auto ready = curl_global_init(CURL_GLOBAL_DEFAULT);
        if (ready != CURLE_OK) throw std::runtime_error("libcurl does not start");
        // The thread uses the multi handle at once, so the handle must exist first.
        multi = curl_multi_init();
        thread = std::thread([this] { Run(); });
    }

    ~CurlTransport() override {
        // Set before the wakeup, or the thread could go back to sleep for up to a minute. The
        // multi handle may be freed only after the join.
        closing = true;
        curl_multi_wakeup(multi);
        thread.join();
        curl_multi_cleanup(multi);
    }

    void Send(std::shared_ptr<WebExchange> exchange) override {
        {
            std::lock_guard lock(mutex);
            arriving.push_back(std::move(exchange));
        }
        // A wakeup that comes while the thread is not polling makes its next poll return at once,
        // so no exchange is left lying.
        curl_multi_wakeup(multi);
    }

    void Look() override { curl_multi_wakeup(multi); }

private:
    // Finished transfers are collected before stopped ones, so an answer completed in the same
    // round as its time limit still counts. The poll then sleeps until a socket stirs, a wakeup
    // comes or the next limit is due.
    void Run() {
        while (!closing) {
            Begin();
            int running = 0;
            curl_multi_perform(multi, &running);
            EndFinished();
            EndStopped();
            curl_multi_poll(multi, nullptr, 0, MillisecondsToNextLimit(), nullptr);
        }
        for (const auto& transfer : transfers) curl_multi_remove_handle(multi, transfer->curl);
        transfers.clear();
    }

    void Begin() {
        std::vector<std::shared_ptr<WebExchange>> some;
        {
            std::lock_guard lock(mutex);
            // The swap keeps the lock short: Send doesn't wait while the transfers are prepared.
            some.swap(arriving);
        }
        for (auto& exchange : some) {
            auto transfer = std::make_unique<Transfer>(std::move(exchange));
            transfer->Prepare();
            curl_multi_add_handle(multi, transfer->curl);
            transfers.push_back(std::move(transfer));
        }
    }

    void EndFinished() {
        int left = 0;
        while (const auto* message = curl_multi_info_read(multi, &left)) {
            if (message->msg != CURLMSG_DONE) continue;
            Transfer* transfer = nullptr;
            curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
            // Copied now, because the message is no longer valid once End has removed the handle.
            const auto code = message->data.result;
            if (code == CURLE_OK)
                End(transfer, WebFailure::None, {});
            else if (code == CURLE_WRITE_ERROR)
                End(transfer, WebFailure::BadData, transfer->exchange->WhyNotTaken());
            else
                End(transfer, WebFailure::Connection, *transfer->error ? transfer->error : curl_easy_strerror(code));
        }
    }

    void EndStopped() {
        // Backwards, since End erases the entry: only entries already looked at move up.
        for (size_t i = transfers.size(); i-- > 0;)
            if (const char* reason = transfers[i]->Stopped()) End(transfers[i].get(), WebFailure::Connection, reason);
    }

    // The status is read while the handle still exists, and it stays 0 when no answer came. The
    // exchange is held here because erasing the entry destroys the transfer. The message is a copy
    // for the same reason: it may come from the transfer's error buffer.
    void End(Transfer* transfer, WebFailure failure, std::string message) {
        long status = 0;
        curl_easy_getinfo(transfer->curl, CURLINFO_RESPONSE_CODE, &status);
        curl_multi_remove_handle(multi, transfer->curl);
        const auto exchange = transfer->exchange;
        std::erase_if(transfers, [&](const auto& some) { return some.get() == transfer; });
        exchange->status = int(status);
        exchange->Finish(failure, std::move(message));
    }

    // The wait is at most 60 seconds and 0 for a limit already past. With a limit of 10 seconds
    // and 2.5 gone, it is 7500. Rounding up keeps the thread from waking just before the limit and
    // finding nothing to stop. Stepped exchanges don't count, as the clock doesn't end them.
    int MillisecondsToNextLimit() const {
        double wait = 60;
        for (const auto& transfer : transfers)
            if (const double limit = transfer->exchange->timeLimit; limit > 0 && !transfer->exchange->isStepped)
                wait = std::min(wait, limit - std::chrono::duration<double>(Clock::now() - transfer->start).count());
        return int(std::ceil(std::max(wait, 0.0) * 1000));
    }

    CURLM* multi = nullptr;
    std::mutex mutex;
    std::vector<std::shared_ptr<WebExchange>> arriving;
    std::vector<std::unique_ptr<Transfer>> transfers;  // the thread's own
    std::atomic<bool> closing = false;
    std::thread thread;
};

}  // namespace

std::shared_ptr<WebTransport> MakeCurlTransport() { return std::make_shared<CurlTransport>(); }

}  // namespace engine
