/*
 * Carries HTTP requests and WebSocket messages between sockets and a Listener, with Asio and
 * Beast. Accept makes a Peer for each connection; the peer reads one request, hands it to the
 * listener, and then either drains the socket or, after Upgrade, reads messages in a loop. Answers
 * go through the queue of the peer, which Flush empties one write at a time. Nothing moves except
 * while Turn runs the io_context, so the state needs no locks as long as one thread makes all
 * calls.
 */
#include "standin/Wire.h"

#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/write.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>
#include <deque>
#include <map>

namespace standin {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
using asio::ip::tcp;

// The io_context is declared before the acceptor and the timer, which are bound to it, so that it
// is destroyed after them.
struct Wire::State {
    struct Peer;

    explicit State(Listener& listener) : listener(listener) {}
    void Accept();
    Peer* Find(Connection connection) const {
        const auto found = peers.find(connection);
        return found == peers.end() ? nullptr : found->second.get();
    }

    Listener& listener;
    asio::io_context io{1};
    // Port 0 lets the system choose a free one; Port() tells which it was.
    tcp::acceptor acceptor{io, {asio::ip::address_v4::loopback(), 0}};
    asio::steady_timer pause{io};
    std::map<Connection, std::shared_ptr<Peer>> peers;
    Connection last = 0;
};

// One connection, from its request to End. The map and each pending operation share its ownership,
// so it outlives its removal from the map until the last handler is gone.
struct Wire::State::Peer : std::enable_shared_from_this<Peer> {
    Peer(State& wire, Connection id, tcp::socket socket) : wire(wire), id(id), stream(std::move(socket)) {}

    // The continuation of every operation: it keeps the peer alive, and is skipped once that has ended.
    struct Then {
        std::shared_ptr<Peer> peer;
        void (Peer::*next)(beast::error_code);
        void operator()(beast::error_code error, std::size_t = 0) const {
            if (!peer->hasEnded) ((*peer).*next)(error);
        }
    };
    Then With(void (Peer::*next)(beast::error_code)) { return {shared_from_this(), next}; }
    tcp::socket& Tcp() { return stream.next_layer(); }

    void Begin() {
        beast::error_code ignored;
        Tcp().set_option(tcp::no_delay(true), ignored);
        parser.header_limit(64 << 10);
        parser.body_limit(LargestBody);
        // Head and body apart: read in one go, a length beyond the limit is overlooked.
        http::async_read_header(Tcp(), buffer, parser, With(&Peer::OnHead));
    }

    void OnHead(beast::error_code error) {
        if (error) return Refuse(error);
        http::async_read(Tcp(), buffer, parser, With(&Peer::OnRequest));
    }

    void OnRequest(beast::error_code error) {
        if (error) return Refuse(error);
        auto& read = parser.get();
        Request request{
            std::string(read.method_string()),  std::string(read.target()),         std::move(read.body()), {},
            beast::websocket::is_upgrade(read), Tcp().remote_endpoint(error).port()};
        for (const auto& field : read)
            request.headers.emplace_back(std::string(field.name_string()), std::string(field.value()));
        // The listener may call Upgrade in here. The WebSocket stream then does the reading, and a
        // Drain beside it would take bytes away from it.
        wire.listener.OnRequest(id, std::move(request));
        if (!isSocket) Drain({});
    }

    void Refuse(beast::error_code error) {
        // Only a request that breaks the rules of HTTP gets an answer, 413 for a body above
        // LargestBody and 400 for the rest. A connection that failed or stopped midway has nobody
        // left to read one.
        if (error.category() != make_error_code(http::error::body_limit).category() ||
            error == http::error::end_of_stream || error == http::error::partial_message)
            return End();
        Write(std::string(error == http::error::body_limit ? "HTTP/1.1 413 Too Large" : "HTTP/1.1 400 Bad Request") +
              "\r\nContent-Length: 0\r\nConnection: close\r\n\r\n");
        Close();
        Drain({});
    }

    // Reads on until the client leaves: so an answer that is held back is given up with it, and one that has gone out
    // is not lost to a reset.
    void Drain(beast::error_code error) {
        if (error) return End();
        // What is read is never committed to the buffer, so each round overwrites the last and the
        // buffer doesn't grow.
        Tcp().async_read_some(buffer.prepare(16 << 10), With(&Peer::Drain));
    }

    void Upgrade() {
        // Counts as writing although the queue is untouched: whatever is written or closed before
        // the handshake is done waits for the Flush in OnUpgraded.
        isSocket = isWriting = true;
        stream.read_message_max(LargestMessage);
        stream.text(true);
        stream.async_accept(parser.get(), With(&Peer::OnUpgraded));
    }

    void OnUpgraded(beast::error_code error) {
        if (error) return End();
        buffer.clear();
        stream.async_read(buffer, With(&Peer::OnMessage));
        isWriting = false;
        Flush();
    }

    void OnMessage(beast::error_code error) {
        if (error) return End();
        auto text = beast::buffers_to_string(buffer.data());
        // The next read appends to the buffer, so without this each message would begin with the
        // ones before it.
        buffer.clear();
        wire.listener.OnMessage(id, std::move(text));
        stream.async_read(buffer, With(&Peer::OnMessage));
    }

    void Write(std::string bytes) {
        if (isClosing) return;
        outgoing.push_back(std::move(bytes));
        Flush();
    }

    void Close() {
        // The exchange makes a second Close do nothing. Write refuses more from here on, but what
        // is already queued still goes out.
        if (!std::exchange(isClosing, true)) Flush();
    }

    void Flush() {
        // Allows one write at a time, as Beast demands of a WebSocket stream, and keeps the pieces
        // of an HTTP answer in order. The front text stays in the queue until OnWritten, since the
        // operation only refers to its bytes.
        if (isWriting || (outgoing.empty() && !isClosing)) return;
        isWriting = true;
        beast::error_code ignored;
        if (!outgoing.empty() && isSocket) {
            stream.async_write(asio::buffer(outgoing.front()), With(&Peer::OnWritten));
        } else if (!outgoing.empty()) {
            asio::async_write(Tcp(), asio::buffer(outgoing.front()), With(&Peer::OnWritten));
        } else if (isSocket) {
            stream.async_close(beast::websocket::close_code::normal, With(&Peer::OnClosed));
        } else {
            // Ends only the sending side: the client sees the end of the answer, and Drain calls
            // End once he has gone too. isWriting stays set, so this happens once.
            Tcp().shutdown(tcp::socket::shutdown_send, ignored);
        }
    }

    void OnWritten(beast::error_code error) {
        if (error) return End();
        outgoing.pop_front();
        isWriting = false;
        Flush();
    }

    void OnClosed(beast::error_code) { End(); }

    void End() {
        // Set before the socket is closed, because closing it cancels the other operations; their
        // handlers would come here again and report the end twice.
        hasEnded = true;
        beast::error_code ignored;
        Tcp().close(ignored);
        wire.peers.erase(id);
        wire.listener.OnEnd(id);
    }

    State& wire;
    const Connection id;
    beast::websocket::stream<tcp::socket, false> stream;
    beast::flat_buffer buffer;
    http::request_parser<http::string_body> parser;
    std::deque<std::string> outgoing;
    bool isSocket = false, isWriting = false, isClosing = false, hasEnded = false;
};

void Wire::State::Accept() {
    acceptor.async_accept([this](beast::error_code error, tcp::socket socket) {
        if (error) {  // out of descriptors, as a rule: trying again at once would spin
            pause.expires_after(std::chrono::milliseconds(100));
            pause.async_wait([this](beast::error_code) { Accept(); });
            return;
        }
        const auto peer = std::make_shared<Peer>(*this, ++last, std::move(socket));
        // Entered before Begin, so that the listener's calls find the connection by its number.
        peers.emplace(peer->id, peer);
        peer->Begin();
        Accept();
    });
}

Wire::Wire(Listener& listener) : state(std::make_unique<State>(listener)) { state->Accept(); }
Wire::~Wire() = default;

int Wire::Port() const { return state->acceptor.local_endpoint().port(); }

void Wire::Turn(double seconds) {
    // Returns without waiting if anything was done, so that the caller can act on it first. The
    // pending accept, or the pause in its place, keeps the io_context from running out of work and
    // stopping.
    if (state->io.poll() > 0 || seconds <= 0) return;
    state->io.run_one_for(std::chrono::microseconds(std::int64_t(seconds * 1e6)));
    // Takes along whatever else became ready with the event that ended the wait.
    state->io.poll();
}

void Wire::Upgrade(Connection connection) {
    if (auto* peer = state->Find(connection)) peer->Upgrade();
}

void Wire::Write(Connection connection, std::string bytes) {
    if (auto* peer = state->Find(connection)) peer->Write(std::move(bytes));
}

void Wire::Close(Connection connection) {
    if (auto* peer = state->Find(connection)) peer->Close();
}

}  // namespace standin
