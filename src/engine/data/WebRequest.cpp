/*
 * Carries a request from Send to its handlers. Copies of a WebRequest share one WebExchange, which
 * a worker fills for a file and a transport for a server. Finish then posts Arrive, which has a
 * worker run the decoder if there is one, and Deliver sets `done` and calls the handlers. Results
 * are read through Answer, which is null before `done`, so nobody sees a half-written one.
 * Headers, size limit, decoder and save path can be set only before Send.
 */
#include "engine/data/WebRequest.h"

#include "engine/base/Guard.h"
#include "engine/base/Text.h"
#include "engine/data/Files.h"
#include "engine/data/WebRoutes.h"
#include "engine/data/WebTransport.h"
#include "engine/task/Post.h"
#include "engine/task/Worker.h"

namespace engine {
namespace {

constexpr std::string_view fileScheme = "file://";
// Stands in where a method returns a reference and has no text to refer to.
const std::string nothing;

void ReadFile(WebExchange& exchange) {
    const auto path = exchange.address.substr(fileScheme.size());
    // The size is asked first, so a file beyond the limit is not loaded at all.
    if (size_t(Files::Info(path).size) > exchange.sizeLimit)
        return exchange.Finish(WebFailure::BadData, WebExchange::TooLarge);
    auto content = Files::Read(path);
    // Files borrow the status numbers of servers: one that cannot be read is a 404 and ends as a
    // Status failure.
    exchange.status = content ? 200 : 404;
    exchange.expected = int64_t(content.bytes.size());
    if (exchange.savePath.empty()) {
        exchange.answer = std::move(content.bytes);
        // The bytes are moved here without Take, so the counter has to be set by hand.
        exchange.received = exchange.expected.load();
    } else if (content && !exchange.Take(content.bytes)) {
        return exchange.Finish(WebFailure::BadData, exchange.WhyNotTaken());
    }
    exchange.Finish(content ? WebFailure::None : WebFailure::Status, content.message);
}

// Guards only the pointer below, not the transport behind it.
std::mutex transportMutex;
std::shared_ptr<WebTransport> chosenTransport;

}  // namespace

// False means that the piece was refused, by the limit or by the file, and `received` stays as it
// was. With a limit of 100 and 90 received, 10 more bytes fit; of 11 none is kept.
bool WebExchange::Take(std::string_view bytes) {
    if (size_t(received) + bytes.size() > sizeLimit) return false;
    if (savePath.empty()) {
        answer.append(bytes);
    } else if (saved = Files::Append(savePath, bytes); !saved) {
        return false;
    }
    received += int64_t(bytes.size());
    return true;
}

// Runs on a worker for files and inside Send for bad addresses, so it stores the outcome and posts
// the rest. A transfer that ended well with status 400 or above becomes a Status failure; a
// failure named by the caller stays.
void WebExchange::Finish(WebFailure kind, std::string message) {
    failure = kind;
    error = std::move(message);
    if (kind == WebFailure::None && status >= 400) {
        failure = WebFailure::Status;
        error = "The server answers " + std::to_string(status);
    }
    const auto self = shared_from_this();
    Post([self] { self->Arrive(); });
    ended = true;
}

// Only a good answer that is still wanted gets decoded. `done` is false meanwhile, so the worker
// can set failure and error while WebRequest shows neither.
void WebExchange::Arrive() {
    const auto self = shared_from_this();
    if (!decode || failure != WebFailure::None || disposed) return Deliver();
    OnWorker([self] {
        // Only a decoder that returns true leaves the outcome at None.
        bool good = false;
        Guarded([&] { good = self->decode(self->answer); });
        if (!good) {
            self->failure = WebFailure::BadData;
            self->error = "The data cannot be read";
        }
        Post([self] { self->Deliver(); });
    });
}

// Comes again for an OnDone after the end, so each step here has to bear repeating.
void WebExchange::Deliver() {
    // Set before the handlers are called, since Body and Status would give them nothing otherwise.
    done = true;
    decode = nullptr;
    WebRequest request;
    request.exchange = shared_from_this();
    // The list is emptied first: each handler is called once, and one that a handler adds waits
    // for a Deliver of its own. `disposed` is asked before each call, as the handler before may
    // have disposed the request.
    for (const auto& handler : std::exchange(handlers, {}))
        if (!disposed && handler.Hears()) Guarded([&] { handler(request); });
    // Dispose leaves the bytes alone while the request still runs, so they are freed here.
    if (disposed) answer = {};
    finished.Complete();
}

// Makes the usual transport at the first need, also after Use(nullptr).
std::shared_ptr<WebTransport> WebTransport::Current() {
    std::lock_guard lock(transportMutex);
    if (!chosenTransport) chosenTransport = MakeCurlTransport();
    return chosenTransport;
}

void WebTransport::StepCurrent(double seconds) {
    std::unique_lock lock(transportMutex);
    // The copy keeps the transport alive through Step even if Use replaces it meanwhile. The lock
    // is given up first, because a Step that led to Current or Use would take the same mutex
    // twice.
    const auto transport = chosenTransport;
    lock.unlock();
    if (transport) transport->Step(seconds);
}

// Gives back the transport used before. Requests already sent keep theirs, since the exchange
// holds it.
std::shared_ptr<WebTransport> WebTransport::Use(std::shared_ptr<WebTransport> transport) {
    std::lock_guard lock(transportMutex);
    return std::exchange(chosenTransport, std::move(transport));
}

WebRequest::WebRequest(std::string method, std::string address, std::string body)
    : exchange(std::make_shared<WebExchange>()) {
    exchange->method = std::move(method);
    exchange->address = std::move(address);
    exchange->body = std::move(body);
}

WebRequest WebRequest::Get(std::string address) { return {"GET", std::move(address)}; }
WebRequest WebRequest::Delete(std::string address) { return {"DELETE", std::move(address)}; }

WebRequest WebRequest::PostJson(std::string address, std::string json) {
    WebRequest request("POST", std::move(address), std::move(json));
    request.SetHeader("Content-Type", "application/json");
    return request;
}

WebRequest WebRequest::PostForm(std::string address, const WebFields& fields) {
    WebRequest request("POST", std::move(address), WebQuery(fields));
    request.SetHeader("Content-Type", "application/x-www-form-urlencoded");
    return request;
}

WebRequest WebRequest::PutJson(std::string address, std::string json) {
    WebRequest request("PUT", std::move(address), std::move(json));
    request.SetHeader("Content-Type", "application/json");
    return request;
}

void WebRequest::SetHeader(std::string_view name, std::string_view value) {
    if (!exchange || exchange->sent) return;
    // A line end in a value from outside would begin a header of its own.
    const auto clean = [](std::string_view text) {
        std::string line(text);
        std::erase_if(line, [](char c) { return c == '\r' || c == '\n' || c == '\0'; });
        return line;
    };
    auto& headers = exchange->headers;
    // After PostJson, setting "content-type" replaces the header instead of adding a second one.
    std::erase_if(headers, [&](const auto& header) { return EqualIgnoringCase(header.first, name); });
    headers.emplace_back(clean(name), clean(value));
}

void WebRequest::SetTimeLimit(double seconds) {
    if (!exchange) return;
    exchange->timeLimit = seconds;
    if (exchange->transport) exchange->transport->Look();
}

void WebRequest::SetSizeLimit(size_t bytes) {
    if (exchange && !exchange->sent) exchange->sizeLimit = bytes;
}

// With SaveTo the body goes to the file and not into `answer`, so the decoder would get an empty
// text.
void WebRequest::DecodeWith(std::function<bool(const std::string&)> decode) {
    if (exchange && !exchange->sent) exchange->decode = std::move(decode);
}

void WebRequest::SaveTo(std::string path) {
    if (exchange && !exchange->sent) exchange->savePath = std::move(path);
}

void WebRequest::OnDone(const Handler<void(WebRequest)>& handler) {
    if (!exchange || exchange->disposed) return;
    exchange->handlers.push_back(handler);
    // Posted although the answer is there, so that no handler is called from inside OnDone.
    if (exchange->done) Post([done = exchange] { done->Deliver(); });
}

void WebRequest::Send() {
    if (!exchange || exchange->sent || exchange->disposed) return;
    // Set before any way out below, so a second Send does nothing even when the first one failed.
    exchange->sent = true;
    if (exchange->address.starts_with(fileScheme)) {
        if (!WebRoutes::MayRead(exchange->address.substr(fileScheme.size())))
            return exchange->Finish(WebFailure::Connection, "This is no file of the game: " + exchange->address);
        // The job holds the exchange, so it stays alive even when every WebRequest is gone.
        return OnWorker([file = exchange] { ReadFile(*file); }), void();
    }
    exchange->route = WebRoutes::Lead(WebRoutes::Secure(exchange->address));
    if (exchange->route.empty())
        return exchange->Finish(WebFailure::Connection, "There is no server at \"" + exchange->address + "\"");
    // Kept in the exchange so that Abort and SetTimeLimit reach the transport that has the
    // request.
    exchange->transport = WebTransport::Current();
    exchange->transport->Send(exchange);
}

// Leaves a mark and calls the transport's attention to it; the request is not done before Deliver
// has run.
void WebRequest::Abort() {
    if (!exchange || exchange->done) return;
    exchange->aborted = true;
    if (exchange->transport) exchange->transport->Look();
}

void WebRequest::Dispose() {
    if (!exchange || exchange->disposed) return;
    Abort();
    exchange->disposed = true;
    exchange->handlers.clear();
    if (exchange->done) exchange->answer = {};
    // Whoever waits goes on now, not when the transport has let go.
    exchange->finished.Complete();
}

Task<> WebRequest::Finished() const { return exchange ? exchange->finished.AsTask() : Task<>(); }

bool WebRequest::IsDone() const { return exchange && (exchange->done || exchange->disposed); }

// With 500 of 1000 bytes this is 0.5. Without a known length 1 MB gives 0.5 and 3 MB give 0.75, so
// it rises but stays below 1 until the end. A failed request falls back to 0.
float WebRequest::Progress() const {
    if (!exchange || exchange->disposed) return 0;
    if (exchange->done) return exchange->failure == WebFailure::None ? 1 : 0;
    const auto received = double(exchange->received), expected = double(exchange->expected);
    constexpr double half = 1 << 20;  // of an unknown length counts as half done
    return float(expected > 0 ? std::min(received / expected, 1.0) : received / (received + half));
}

int64_t WebRequest::ReceivedBytes() const { return exchange && !exchange->disposed ? exchange->received.load() : 0; }
const std::string& WebRequest::Address() const { return exchange ? exchange->address : nothing; }

const WebExchange* WebRequest::Answer() const {
    return exchange && exchange->done && !exchange->disposed ? exchange.get() : nullptr;
}

WebFailure WebRequest::Failure() const { return Answer() ? Answer()->failure : WebFailure::None; }
std::string WebRequest::Error() const { return Answer() ? Answer()->error : nothing; }
int WebRequest::Status() const { return Answer() ? Answer()->status : 0; }
WebFields WebRequest::Headers() const { return Answer() ? Answer()->answerHeaders : WebFields(); }
// The reference leads into the exchange: it ends with the last copy of the request, and Dispose
// empties the text behind it.
const std::string& WebRequest::Body() const { return Answer() ? Answer()->answer : nothing; }
FileResult WebRequest::Saved() const { return Answer() ? Answer()->saved : FileResult(); }

// Repeated headers are joined in their order: "X-Two: 1" and "x-two: 2" give "1, 2".
std::string WebRequest::Header(std::string_view name) const {
    std::string values;
    if (const auto* answer = Answer())
        for (const auto& [some, value] : answer->answerHeaders)
            if (EqualIgnoringCase(some, name)) values += (values.empty() ? "" : ", ") + value;
    return values;
}

std::string EscapeUrl(std::string_view text) {
    constexpr std::string_view digits = "0123456789ABCDEF";
    std::string escaped;
    for (const char c : text) {
        const bool plain = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '-' ||
                           c == '.' || c == '_' || c == '~';
        if (plain) {
            escaped += c;
        } else {
            escaped += '%';
            // The byte 0xC3 gives the digits 12 and 3, so "%C3". Without the cast, a signed char
            // would make the index negative.
            escaped += digits[uint8_t(c) >> 4];
            escaped += digits[uint8_t(c) & 15];
        }
    }
    return escaped;
}

// What is no whole escape stays as it stands, such as "%4" at the end or the "%" of "100%". A "+"
// stays a plus.
std::string UnescapeUrl(std::string_view text) {
    const auto digit = [](char c) {
        if (c >= '0' && c <= '9') return c - '0';
        // Setting this bit makes 'A' to 'F' small, so "%2F" and "%2f" both give 2 * 16 + 15 = 47,
        // the slash.
        const char lower = char(c | 32);
        return lower >= 'a' && lower <= 'f' ? lower - 'a' + 10 : -1;
    };
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i) {
        const int high = text[i] == '%' && i + 2 < text.size() ? digit(text[i + 1]) : -1;
        const int low = high >= 0 ? digit(text[i + 2]) : -1;
        if (low >= 0) i += 2;
        plain += low >= 0 ? char(high * 16 + low) : text[i];
    }
    return plain;
}

std::string WebQuery(const WebFields& fields) {
    std::string query;
    for (const auto& [name, value] : fields) {
        // After one field the text holds at least its "=", so this works for empty names too.
        if (!query.empty()) query += '&';
        query += EscapeUrl(name) + "=" + EscapeUrl(value);
    }
    return query;
}

}  // namespace engine
