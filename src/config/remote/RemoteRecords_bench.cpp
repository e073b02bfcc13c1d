// What the two big records cost at every start. Both together should be read in less than 5 ms.
#include <benchmark/benchmark.h>

#include "engine/Precompiled.h"  // benchmarks have none of their own

#include "config/remote/GameConfigFirebase.h"
#include "config/remote/GameConfigModel.h"
#include "engine/data/Record.h"

namespace config {
namespace {

void ReadBothRecords(benchmark::State& state) {
    const auto remote = WriteRecord(GameConfigFirebase());
    const auto packaged = WriteRecord(GameConfigModel());
    for (auto _ : state)
        if (!ReadRecord<GameConfigFirebase>(remote) || !ReadRecord<GameConfigModel>(packaged))
            state.SkipWithError("not read");
}
BENCHMARK(ReadBothRecords)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace config
