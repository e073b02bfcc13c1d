/*
 * Runs web requests in step with the frames. Send only queues; Step first ages the running
 * requests and stops those aborted or out of time, then hands the queued ones to a curl transport,
 * waiting after each. Separately, sockets enter themselves in a shared list when constructed and
 * leave it when destroyed.
 */
#include "engine/data/SteppedTransport.h"

#include <thread>

#include "engine/base/DeviceClock.h"

namespace engine {
namespace {

std::vector<SteppedSocket*>& LivingSockets() {
    // Never destroyed, so a socket that dies late at exit can still take itself off the list.
    [[clang::no_destroy]] static std::vector<SteppedSocket*> sockets;
    return sockets;
}

}  // namespace

void SteppedTransport::Send(std::shared_ptr<WebExchange> exchange) {
    exchange->isStepped = true;
    waiting.push_back(std::move(exchange));
}

void SteppedTransport::Step(double seconds) {
    std::erase_if(running, [](const Running& request) { return request.exchange->ended.load(); });
    for (auto& [exchange, age] : running) {
        age += seconds;
        const double limit = exchange->timeLimit;
        // A limit of 0 or less means none; only an abort stops such a request.
        if (!exchange->aborted && (limit <= 0 || age < limit)) continue;
        exchange->steppedStop = exchange->aborted ? WebExchange::Aborted : WebExchange::TimedOut;
        carrier->Look();
        AwaitStop(*exchange);
    }
    // The queue is emptied before the loop, so a request sent meanwhile waits for the next step
    // and does not disturb the iteration.
    for (const auto& exchange : std::exchange(waiting, {})) {
        if (exchange->aborted) {
            // Aborted before it went out, so it ends here without reaching the carrier.
            exchange->Finish(WebFailure::Connection, WebExchange::Aborted);
            continue;
        }
        if (!carrier) carrier = MakeCurlTransport();
        running.push_back({exchange});
        carrier->Send(exchange);
        AwaitAnswer(*exchange);
    }
}

void SteppedTransport::DropAll() {
    carrier.reset();
    waiting.clear();
    running.clear();
}

void SteppedTransport::AwaitAnswer(const WebExchange& exchange) {
    for (const double end = HostTime() + 2; !exchange.ended && HostTime() < end;)
        std::this_thread::sleep_for(std::chrono::microseconds(200));
}

SteppedSocket::SteppedSocket() { LivingSockets().push_back(this); }
SteppedSocket::~SteppedSocket() { std::erase(LivingSockets(), this); }
const std::vector<SteppedSocket*>& SteppedSocket::All() { return LivingSockets(); }

}  // namespace engine
