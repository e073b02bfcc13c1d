// What battles cost: the stand-in with 100 rooms in play, and the game for one push.
#include <benchmark/benchmark.h>

#include "battle/client/SocketIOManager.h"
#include "battle/testing/ScriptedRival.h"
#include "engine/base/Format.h"
#include "engine/testing/ProcessorTime.h"
#include "engine/testing/TestApp.h"

namespace battle {
namespace {

std::vector<ScriptedRival> StartMatches(standin::StandInForTests& servers, int rooms) {
    std::vector<ScriptedRival> players;
    for (int i = 0; i < 4 * rooms; ++i)
        players.emplace_back(servers, Format("Player {0}", i)).Ask(RequestType::JoinQuickMatch);
    for (int tick = 0; tick < 12; ++tick) servers.Step(0.101);
    for (auto& player : players) player.Ask(RequestType::Ready2Play);
    return players;
}

// Each round is a second in which everybody sends five scores; without the sockets' own work.
void HundredRoomsInPlay(benchmark::State& state) {
    standin::StandInForTests servers;
    const auto players = StartMatches(servers, 100);
    int score = 0;
    const double began = ProcessorMs();
    for (auto _ : state) {
        for (int tick = 0; tick < 10; ++tick) {
            for (std::size_t i = tick % 2; i < players.size(); i += 2) {
                players[i].socket->Send(R"(42["request",{"type":11,"data":)" + std::to_string(++score) + "}]");
                players[i].socket->Take();
            }
            servers.Step(0.1001);
        }
    }
    state.counters["percent of a core"] = (ProcessorMs() - began) / double(state.iterations()) / 10;
}
BENCHMARK(HundredRoomsInPlay)->Iterations(20)->Unit(benchmark::kMillisecond);

// From the text on the wire to the event.
void PushOfScores(benchmark::State& state) {
    standin::StandInForTests servers;
    const TestApp app;
    const auto push = StartMatches(servers, 1)[0].Pushes(MessageTypeFromServer::OnRoomSyncStatus).back();
    const auto text =
        SocketIoPacket{.kind = SocketIoPacket::Kind::Event, .data = Json::List({"message", push})}.Write();
    const auto manager = SocketIOManager::Instance();
    for (auto _ : state) {
        const auto packet = SocketIoPacket::Read(text);
        manager->Dispatch(Json(packet->data[1]));  // the queue holds a copy
    }
}
BENCHMARK(PushOfScores)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace battle
