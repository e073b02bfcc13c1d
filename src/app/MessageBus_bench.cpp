// What a message costs with three who listen. 100,000 of them should take less than 50 ms.
#include <benchmark/benchmark.h>

#include "engine/Precompiled.h"  // benchmarks have none of their own

#include "app/MessageBus.h"

namespace app {
namespace {

class Counter : public Tracked {
public:
    void Count(const Message& message) { sum += message.data.Get<int>(0); }
    long sum = 0;
};

void SendMessages(benchmark::State& state) {
    const auto bus = MessageBus::Instance();
    Counter counters[3];
    for (auto& counter : counters) bus->Subscribe(MessageBusType::TileSpawnEvent, {&counter, &Counter::Count});
    for (auto _ : state)
        for (int i = 0; i < 100'000; ++i) MessageBus::AnnouceHighPriorityMessage({MessageBusType::TileSpawnEvent, i});
    benchmark::DoNotOptimize(counters[0].sum);
}
BENCHMARK(SendMessages)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace app
