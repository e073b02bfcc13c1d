// The room server: Socket.IO (Engine.IO 4, WebSocket only) at /socket.io/, in front of BattleRules.
// POST /maintenance with "on" or "off" switches the maintenance.
#include "engine/base/Text.h"
#include "engine/data/SocketIoPacket.h"
#include "standin/Service.h"
#include "standin/battle/BattleRules.h"

namespace standin {
namespace {

// Keeps one Peer for each socket and passes his requests on to BattleRules. The rules only collect
// their pushes, so each call that may cause some is followed by SendPushes.
class Battle : public Service {
    using Kind = SocketIoPacket::Kind;
    static constexpr double PingInterval = 25, PingTimeout = 20, TickSeconds = 0.1;

    struct Peer {
        Shared<Socket> socket;
        bool isConnected = false;  // to the namespace
        bool owesPong = false;
        // Which of the two it is depends on owesPong. A peer who joins at 100 is pinged by the
        // first tick from 125 on, and dropped 20 seconds after that ping if no pong has come.
        double dueAt = 0;  // of the next ping, or of his pong
    };

    void Routes(Router& r) override {
        const auto refusal = Answer::Text("Only EIO=4 and transport=websocket", 400);
        r.Socket(
            "/socket.io", [this](Shared<Socket> socket) { Join(socket); },
            [refusal](const Call& call) -> std::optional<Answer> {
                // Nothing returned means that the socket is accepted; "transport=polling", for
                // one, gets the refusal.
                if (call.Query("EIO") == "4" && call.Query("transport") == "websocket") return std::nullopt;
                return refusal;
            });
        r.Get("/socket.io", [refusal](const Call&) { return refusal; });
        r.Post("/maintenance", [this](const Call& call) {
            const auto word = Trim(call.body);
            if (word != "on" && word != "off") return Answer::Text("on or off", 400);
            Rules().SetMaintenance(word == "on");
            SendPushes();
            return Answer::Text(std::string(word));
        });
    }

    void Prepare(Database& db) override {
        db.Run("CREATE TABLE IF NOT EXISTS bans (device_id TEXT PRIMARY KEY, until REAL NOT NULL)");
    }

    BattleRules& Rules() {
        if (rules) return *rules;
        const auto secondsLeft = [this](const std::string& device) {
            const double until = Db().First("SELECT until FROM bans WHERE device_id = ?", {device})["until"].Number();
            // Rounded up, so that a ban with 0.2 seconds left still counts as 1. One that has run
            // out gives 0, though its row stays in the table.
            return int(std::ceil(std::max(until - Now().UnixSeconds(), 0.0)));
        };
        const auto add = [this](const std::string& device, int seconds) {
            // The device is the key, so a new ban takes the place of the old one and isn't added
            // to it.
            Db().Run("INSERT OR REPLACE INTO bans VALUES (?, ?)", {device, Now().UnixSeconds() + seconds});
        };
        return rules.emplace(Random(), BattleRules::Bans{secondsLeft, add});
    }

    std::string NewId() { return Replace(Random().Guid(), "-", "").substr(0, 20); }

    void Join(const Shared<Socket>& socket) {
        const auto sid = NewId();
        peers[sid] = {.socket = socket, .dueAt = Seconds() + PingInterval};
        socket->OnMessage = [this, sid](const std::string& text) { Hear(sid, text); };
        socket->OnClose = [this, sid] { Drop(sid); };
        // The handshake has an id of its own. The one under which the peer is kept is told only in
        // the reply to Connect.
        const auto terms = Json::Object({{"sid", NewId()},
                                         {"upgrades", Json::List()},
                                         {"pingInterval", int(PingInterval * 1000)},
                                         {"pingTimeout", int(PingTimeout * 1000)},
                                         {"maxPayload", 1 << 20}});
        socket->Send(SocketIoPacket{.kind = Kind::Handshake, .data = terms}.Write());
        // One chain of ticks serves all peers; the flag keeps a second peer from starting another.
        if (!std::exchange(isTicking, true)) After(TickSeconds, [this] { Tick(); });
    }

    void Hear(const std::string& sid, const std::string& text) {
        const auto packet = SocketIoPacket::Read(text);
        const auto found = peers.find(sid);
        if (!packet || found == peers.end()) return;
        auto& peer = found->second;
        if (packet->kind == Kind::Close || packet->kind == Kind::Disconnect) return Drop(sid);
        // A pong that nobody asked for doesn't put off the next ping.
        if (packet->kind == Kind::Pong && std::exchange(peer.owesPong, false)) peer.dueAt = Seconds() + PingInterval;
        // A repeated Connect gets no second reply.
        if (packet->kind == Kind::Connect && !std::exchange(peer.isConnected, true))
            peer.socket->Send(SocketIoPacket{.kind = Kind::Connect, .data = Json::Object({{"sid", sid}})}.Write());
        // Events count only after Connect, and only in the form ["request", {...}].
        if (packet->kind != Kind::Event || !peer.isConnected || packet->data[0].TextView() != "request") return;

        auto reply = Rules().Request(sid, packet->data[1], Seconds());
        // Only a packet with an id expects an acknowledgement. It goes out before the pushes that
        // the same request caused.
        if (packet->id)
            peer.socket->Send(SocketIoPacket{Kind::Ack, packet->id, Json::List({std::move(reply)})}.Write());
        SendPushes();
    }

    // Takes a copy of the sid, because Tick passes the key of the very entry that is removed here.
    void Drop(std::string sid) {
        // Taken out before the socket is closed, so that a second Drop for the same sid, from
        // OnClose for instance, finds nothing and returns.
        const auto gone = peers.extract(sid);
        if (!gone) return;
        gone.mapped().socket->Close();
        Rules().Drop(sid, Seconds());
        SendPushes();
    }

    void Tick() {
        // With no peers left the chain ends after this round, and the next Join starts it again.
        isTicking = !peers.empty();
        if (isTicking) After(TickSeconds, [this] { Tick(); });
        const double now = Seconds();
        for (auto next = peers.begin(); next != peers.end();) {
            // Steps on before the peer is looked at, since Drop removes his entry and would leave
            // the iterator invalid.
            auto& [sid, peer] = *next++;
            if (now < peer.dueAt) continue;
            // Still owing a pong when due means that the time for it is over; otherwise the ping
            // is due, and from now on he owes one.
            if (std::exchange(peer.owesPong, true)) {
                Drop(sid);
            } else {
                peer.dueAt = now + PingTimeout;
                peer.socket->Send(SocketIoPacket{.kind = Kind::Ping}.Write());
            }
        }
        Rules().Advance(now);
        SendPushes();
    }

    void SendPushes() {
        for (auto& push : Rules().TakePushes()) {
            SocketIoPacket packet{.kind = Kind::Event, .data = Json::List({"message"})};
            packet.data.Add(std::move(push.message));
            // Written once for all who get it. A receiver who has gone in the meantime is passed
            // over.
            const auto text = packet.Write();
            for (const auto& sid : push.to)
                if (const auto peer = peers.find(sid); peer != peers.end()) peer->second.socket->Send(text);
        }
    }

    std::map<std::string, Peer> peers;  // by the sid that the namespace gives
    std::optional<BattleRules> rules;
    bool isTicking = false;
};

}  // namespace

REGISTER_SERVICE("battle", Battle);

}  // namespace standin
