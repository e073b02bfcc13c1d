// One request to a server, or for a file of the game's own ("file://" and the path, letter for letter).
//
//     auto request = WebRequest::Get("https://songs.example/moon.mid");
//     request.SetHeader("If-Modified-Since", date);
//     co_await request;
//     if (request.Status() == 200) Keep(request.Body());
//
// It may be copied freely: all copies are the same request. The answer arrives on the main thread, between
// two frame steps and never inside Send, whatever went wrong. Bodies come as the server sent them, for files
// are stored so: Gunzip, Inflate and Brotli unpack them. Main thread only.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/Handler.h"
#include "engine/task/Task.h"

namespace engine {

struct FileResult;
struct WebExchange;

enum class WebFailure {
    None,
    Connection,  // no whole answer: no network, unknown host, aborted, time limit
    Status,      // the server answers 400 or above; the body can be read
    BadData,     // the answer is whole, but not what it should be
};

using WebFields = std::vector<std::pair<std::string, std::string>>;  // in order

class WebRequest {
public:
    WebRequest() = default;  // none
    // For other methods, or a body of another kind. The body goes out as it is.
    WebRequest(std::string method, std::string address, std::string body = {});

    static WebRequest Get(std::string address);
    static WebRequest PostJson(std::string address, std::string json);
    static WebRequest PostForm(std::string address, const WebFields& fields);
    static WebRequest PutJson(std::string address, std::string json);
    static WebRequest Delete(std::string address);

    explicit operator bool() const { return exchange != nullptr; }
    friend bool operator==(const WebRequest&, const WebRequest&) = default;

    void SetHeader(std::string_view name, std::string_view value);
    // Seconds from Send on; 0 is no limit. May change while the request runs.
    void SetTimeLimit(double seconds);
    // A larger answer is BadData. Without this, 8 MB: enough for any text.
    void SetSizeLimit(size_t bytes);
    // Runs on a worker once the body is there and before the request counts as done; answering false makes
    // the failure BadData. Pictures and sounds are made here.
    void DecodeWith(std::function<bool(const std::string& body)> decode);
    // The body is added to this file as it arrives, and none of it is kept in memory. What has come stays there when
    // the request fails; a file that cannot be written makes the failure BadData.
    void SaveTo(std::string path);
    // Called once when the request is done, also when it was done before.
    void OnDone(const Handler<void(WebRequest)>& handler);
    template <class Owner, class Call>
    void OnDone(const Owner& owner, Call call) {
        OnDone(Handler<void(WebRequest)>(owner, std::move(call)));
    }

    void Send();
    // Ends it as a failed connection.
    void Abort();
    // Frees what it holds. From now on every read gives nothing, and nobody is called.
    void Dispose();

    bool IsDone() const;
    // For waiting; "co_await request" also sends it, unless that has been done.
    Task<> Finished() const;
    // 0 to 1. It rises with every byte that arrives, also when the server doesn't tell how many there will be.
    float Progress() const;
    int64_t ReceivedBytes() const;

    const std::string& Address() const;

    // ---- once it is done

    WebFailure Failure() const;
    std::string Error() const;  // "" when nothing failed
    int Status() const;         // 0 without an answer
    std::string Header(std::string_view name) const;
    WebFields Headers() const;
    const std::string& Body() const;
    FileResult Saved() const;  // what went wrong with the file of SaveTo

private:
    friend WebExchange;
    const WebExchange* Answer() const;  // null until it is done

    std::shared_ptr<WebExchange> exchange;
};

inline auto operator co_await(WebRequest request) {
    request.Send();
    return request.Finished().operator co_await();
}

// Text for one value of an address; all but letters, digits and "-._~" is escaped.
std::string EscapeUrl(std::string_view text);
std::string UnescapeUrl(std::string_view text);
// "a=1&b=2", escaped.
std::string WebQuery(const WebFields& fields);

}  // namespace engine
