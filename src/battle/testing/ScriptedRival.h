// Another player at the stand-in's room server, for stepped tests. His requests are answered within the call.
//
//     ScriptedRival rival(servers, "Ada");
//     rival.Ask(RequestType::JoinRoom, Json::Object({{"unique_id", number}}));
//     rival.Ask(RequestType::SyncScore, 120);
//
// He answers the server's pings whenever he is used, so ask him something at least every 20 s.
#pragma once
#include "battle/client/RoomProtocol.h"
#include "engine/data/SocketIoPacket.h"
#include "standin/testing/StandInForTests.h"

namespace battle {

class ScriptedRival {
public:
    // Connects and logs in. The name is also his id and his device; `profile` is laid over that.
    ScriptedRival(standin::StandInForTests& servers, const std::string& name, const Json& profile = Json::Object())
        : socket(servers.Connect("battle/socket.io/?EIO=4&transport=websocket")) {
        socket->Send("40");
        auto record =
            Json::Object({{"user_id", name}, {"user_name", name}, {"device_id", name}, {"level", 1}, {"elo", 1000}});
        record.Merge(profile);
        login = Ask(RequestType::Login, record);
        sid = login["sid"].Text();
    }

    // Gives the reply.
    Json Ask(RequestType type, const Json& data = {}) {
        const auto request = Json::Object({{"type", int(type)}, {"data", data}});
        reply = {};
        socket->Send(SocketIoPacket{SocketIoPacket::Kind::Event, 0, Json::List({"request", request})}.Write());
        Listen();
        return reply;
    }

    // All of that type that he has been sent so far.
    std::vector<Json> Pushes(MessageTypeFromServer type) {
        Listen();
        std::vector<Json> some;
        for (const auto& push : pushes)
            if (push["type"].Int() == int(type)) some.push_back(push);
        return some;
    }

    void Listen() {
        for (const auto& text : socket->Take()) {
            const auto packet = SocketIoPacket::Read(text).value_or(SocketIoPacket());
            if (packet.kind == SocketIoPacket::Kind::Ping) socket->Send("3");
            if (packet.kind == SocketIoPacket::Kind::Ack) reply = packet.data[0];
            if (packet.kind == SocketIoPacket::Kind::Event) pushes.push_back(packet.data[1]);
        }
    }

    Shared<standin::ScriptedSocket> socket;
    Json login;  // the reply to it
    std::string sid;

private:
    Json reply;
    std::vector<Json> pushes;
};

}  // namespace battle
