/*
 * Runs WebSocket connections on one event loop that they all share and that turns only in Carry
 * and the destructor. The constructor reads the address and starts an OpenLine, which goes from
 * one completed operation to the next: look up a name, connect, TLS if asked, upgrade, then read
 * and write side by side. Send and Take work on the line's queues and start a write or read if
 * none is under way. A pending operation shares ownership of its line, so the line can outlive its
 * WebSocket until the loop has run what End cancelled.
 */
#include "engine/data/WebSocket.h"

#include <boost/asio/connect.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <charconv>
#include <deque>
#include <optional>

#include "engine/base/DeviceClock.h"

namespace engine {

namespace asio = boost::asio;
namespace beast = boost::beast;
using asio::ip::tcp;

namespace {

using State = SteppedSocket::Progress::State;

constexpr double ClosingSeconds = 1;
// A server that floods is read no further until the owner has taken what is there; one that does not read is left.
constexpr std::size_t MostUnreadMessages = 2000, MostUnreadBytes = 4 << 20, MostUnsentMessages = 10000;

// One for all, and never destroyed: its end would wait for a name that is still being looked up.
asio::io_context& Loop() {
    [[clang::no_destroy]] static asio::io_context loop{1};
    // A loop that runs out of work stops, and would then run nothing that is started later.
    if (loop.stopped()) loop.restart();
    return loop;
}

struct SocketAddress {
    bool isSecure = false;
    std::string authority, host, target;
    std::uint16_t port = 0;

    static std::optional<SocketAddress> Read(std::string_view text) {
        const auto scheme = text.substr(0, text.find("://"));
        SocketAddress address{.isSecure = scheme == "wss" || scheme == "https"};
        if (scheme == text || (!address.isSecure && scheme != "ws" && scheme != "http")) return std::nullopt;
        // Authority and target go into the upgrade request as they are, where a blank or line
        // break would split its lines.
        if (std::ranges::any_of(text, [](unsigned char c) { return c <= ' '; })) return std::nullopt;
        text = text.substr(0, text.find('#')).substr(scheme.size() + 3);

        auto authority = text.substr(0, text.find_first_of("/?"));
        text.remove_prefix(authority.size());
        address.authority = authority;
        address.target = (text.starts_with('/') ? "" : "/") + std::string(text);
        address.port = address.isSecure ? 443 : 80;
        // In "[::1]" the last colon belongs to the number, in "[::1]:81" it starts the port. A
        // port that is empty, above 65535 or followed by other characters makes the whole address
        // unreadable.
        if (const auto colon = authority.rfind(':'); colon != authority.npos && !authority.ends_with(']')) {
            const auto read = std::from_chars(authority.begin() + colon + 1, authority.end(), address.port);
            if (read.ec != std::errc() || read.ptr != authority.end()) return std::nullopt;
            authority = authority.substr(0, colon);
        }
        if (authority.starts_with('[') && authority.ends_with(']'))
            authority = authority.substr(1, authority.size() - 2);
        address.host = authority;
        if (authority.empty() || authority.find('@') != authority.npos) return std::nullopt;
        return address;
    }
};

}  // namespace

// What both kinds of connection have. Alone it is one that never began.
class WebSocket::Line : public std::enable_shared_from_this<Line> {
public:
    virtual ~Line() = default;
    virtual void Flush() {}
    virtual void ReadOn() {}
    virtual void End(const std::string& why) {
        // Only the first end counts, and one that comes after Close leaves no problem behind.
        // Later calls, such as those from cancelled operations, change nothing here.
        if (std::exchange(progress.state, State::Closed) != State::Closed && !closeBy) problem = why;
    }
    bool HasEnded() const { return progress.state == State::Closed; }

    Progress progress;
    std::string problem;
    std::deque<std::string> unsent;
    std::vector<Message> unread;
    std::size_t unreadBytes = 0;
    std::optional<double> closeBy;  // by HostTime
};

namespace {

template <bool isSecure>
class OpenLine final : public WebSocket::Line {
public:
    template <class... Tls>
    explicit OpenLine(SocketAddress address, Tls&... tls) : address(std::move(address)), stream(Loop(), tls...) {}

    void Begin() {
        progress.state = State::Busy;
        // An error here only tells that the host is a name, not a number, and so has to be looked
        // up.
        beast::error_code isName;
        const auto number = asio::ip::make_address(address.host, isName);
        if constexpr (isSecure) {
            // The server needs the name to choose its certificate; TLS does not allow a numeric
            // address in this field.
            if (isName) SSL_set_tlsext_host_name(stream.next_layer().native_handle(), address.host.c_str());
            stream.next_layer().set_verify_mode(asio::ssl::verify_peer);
            stream.next_layer().set_verify_callback(asio::ssl::host_name_verification(address.host));
        }
        if (!isName) {
            Tcp().async_connect({number, address.port}, With(&OpenLine::OnConnected));
            return NotePorts();
        }
        resolver.async_resolve(address.host, std::to_string(address.port),
                               [self = Self()](beast::error_code error, const tcp::resolver::results_type& found) {
                                   if (error) self->End(error.message());
                                   // The line may have ended during the lookup, and connecting
                                   // would open its closed socket again.
                                   if (self->HasEnded()) return;
                                   asio::async_connect(self->Tcp(), found, self->With(&OpenLine::OnConnected));
                               });
    }

    void Flush() override {
        // The stream allows one write at a time, and a close counts as one. Whatever is held back
        // here is taken up by OnUpgraded or OnWritten.
        if (!isUpgraded || isWriting || HasEnded() || (unsent.empty() && !closeBy)) return;
        isWriting = true;
        // The message stays at the front until OnWritten, since the write reads from its memory.
        // Adding to the end of a deque does not move it.
        if (!unsent.empty()) return stream.async_write(asio::buffer(unsent.front()), With(&OpenLine::OnWritten));
        stream.async_close(beast::websocket::close_code::normal, With(&OpenLine::OnClosed));
    }

    void ReadOn() override {
        // Checked before a read, so the last message may exceed the bytes: just under 4 MiB plus
        // one of 1 MiB makes almost 5. Take sets reading going again.
        const bool isFull = unread.size() >= MostUnreadMessages || unreadBytes >= MostUnreadBytes;
        if (!isUpgraded || isReading || isFull || HasEnded()) return;
        isReading = true;
        stream.async_read(buffer, With(&OpenLine::OnMessage));
    }

    void End(const std::string& why) override {
        Line::End(why);
        beast::error_code ignored;
        resolver.cancel();
        // Operations under way now complete with an error, and with that give up their hold on the
        // line.
        Tcp().close(ignored);
    }

private:
    // The continuation of every operation: it keeps the line alive, and ends it at an error.
    struct Then {
        std::shared_ptr<OpenLine> line;
        void (OpenLine::*next)();
        void operator()(beast::error_code error, auto&&...) const {
            if (error) line->End(error.message());
            // Also stops an operation that succeeded although the line had ended before its turn
            // came.
            if (!line->HasEnded()) ((*line).*next)();
        }
    };
    std::shared_ptr<OpenLine> Self() { return std::static_pointer_cast<OpenLine>(shared_from_this()); }
    Then With(void (OpenLine::*next)()) { return {Self(), next}; }
    tcp::socket& Tcp() { return beast::get_lowest_layer(stream); }

    void NotePorts() {
        beast::error_code ignored;
        progress.localPort = Tcp().local_endpoint(ignored).port();
        progress.remotePort = address.port;
    }

    void OnConnected() {
        beast::error_code ignored;
        // Small messages leave at once instead of waiting to be joined with later ones.
        Tcp().set_option(tcp::no_delay(true), ignored);
        NotePorts();
        if constexpr (isSecure) {
            stream.next_layer().async_handshake(asio::ssl::stream_base::client, With(&OpenLine::Upgrade));
        } else {
            Upgrade();
        }
    }

    void Upgrade() {
        stream.read_message_max(WebSocket::LargestMessage);
        stream.text(true);
        stream.async_handshake(address.authority, address.target, With(&OpenLine::OnUpgraded));
    }

    void OnUpgraded() {
        isUpgraded = true;
        progress.state = State::Open;
        // Nothing could be read or written until now; this also sends what was queued while
        // connecting.
        ReadOn();
        Flush();
    }

    void OnMessage() {
        isReading = false;
        ++progress.received;
        unreadBytes += buffer.size();
        unread.push_back({beast::buffers_to_string(buffer.data()), stream.got_text()});
        // The next read adds to the buffer, so without this its message would begin with the old
        // one. Hence ReadOn comes last.
        buffer.clear();
        ReadOn();
    }

    void OnWritten() {
        unsent.pop_front();
        isWriting = false;
        Flush();
    }

    void OnClosed() { End(""); }

    const SocketAddress address;
    tcp::resolver resolver{Loop()};
    // Without compression, which would let a small message unpack to a large one.
    beast::websocket::stream<std::conditional_t<isSecure, asio::ssl::stream<tcp::socket>, tcp::socket>, false> stream;
    beast::flat_buffer buffer;
    bool isUpgraded = false, isReading = false, isWriting = false;
};

// Begin is no part of the constructor because it needs shared_from_this, which works only once a
// shared_ptr owns the line.
template <class Made, class... Arguments>
std::shared_ptr<WebSocket::Line> BeginLine(Arguments&... arguments) {
    const auto line = std::make_shared<Made>(arguments...);
    line->Begin();
    return line;
}

}  // namespace

WebSocket::WebSocket(const std::string& text) {
    if (const auto address = SocketAddress::Read(text); !address) {
        line = std::make_shared<Line>();
        line->problem = "the address leads nowhere";
    } else if (address->isSecure) {
        asio::ssl::context tls(asio::ssl::context::tls_client);  // the stream keeps what it needs of it
        SSL_CTX_set_min_proto_version(tls.native_handle(), TLS1_2_VERSION);
        beast::error_code ignored;  // then nobody is trusted
        tls.set_default_verify_paths(ignored);
        line = BeginLine<OpenLine<true>>(*address, tls);
    } else {
        line = BeginLine<OpenLine<false>>(*address);
    }
}

WebSocket::~WebSocket() {
    Close();
    while (Carry().state != State::Closed && !line->unsent.empty()) Loop().run_one_for(std::chrono::milliseconds(10));
    line->End("");
    Carry();  // lets go of the operations that were under way
}

// Messages may be queued before the connection is open. The count is of those accepted here, not
// of those written.
void WebSocket::Send(std::string text) {
    if (line->HasEnded() || line->closeBy) return;
    if (line->unsent.size() >= MostUnsentMessages) return line->End("the server does not read");
    ++line->progress.sent;
    line->unsent.push_back(std::move(text));
    line->Flush();
}

void WebSocket::Close() {
    if (line->HasEnded() || line->closeBy) return;
    line->closeBy = HostTime() + ClosingSeconds;
    // Before the upgrade no message can go out, so the line ends at once and drops its queue.
    // Otherwise the close follows the last queued message.
    if (std::exchange(line->progress.state, State::Busy) != State::Open) return line->End("");
    line->Flush();
}

// Runs what is ready without waiting, at most 8000 steps a call. As the loop is shared, this moves
// the other sockets on, too.
SteppedSocket::Progress WebSocket::Carry() {
    // Bounded, for a server can keep the loop busy with frames that are no messages.
    for (std::size_t turn = 0; turn < 4 * MostUnreadMessages && Loop().poll_one(); ++turn) continue;
    if (line->closeBy && HostTime() > *line->closeBy) line->End("");
    return line->progress;
}

std::vector<WebSocket::Message> WebSocket::Take() {
    auto taken = std::exchange(line->unread, {});
    line->unreadBytes = 0;
    // A read that paused because too much was unread starts again here; its message arrives in a
    // later Carry.
    line->ReadOn();
    return taken;
}

const std::string& WebSocket::Problem() const { return line->problem; }

}  // namespace engine
