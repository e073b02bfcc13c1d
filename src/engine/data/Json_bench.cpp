/*
 * Times the reading and writing of JSON objects by their number of members, numbers and texts in
 * turn; the input is prepared outside the timed loop.
 */
#include <benchmark/benchmark.h>

#include "engine/data/Json.h"

namespace engine {
namespace {

std::string ObjectOf(int members) {
    Json object;
    for (int i = 0; i < members; ++i) object.Set("member_" + std::to_string(i), i % 2 ? Json(i) : Json("text"));
    return object.Write();
}

void ReadObject(benchmark::State& state) {
    const auto text = ObjectOf(int(state.range(0)));
    // DoNotOptimize keeps the compiler from dropping a result that nobody uses.
    for (auto _ : state) benchmark::DoNotOptimize(ReadJson(text));
}
BENCHMARK(ReadObject)->Arg(100)->Arg(10'000)->Unit(benchmark::kMicrosecond);

void WriteObject(benchmark::State& state) {
    const auto json = *ReadJson(ObjectOf(int(state.range(0))));
    for (auto _ : state) benchmark::DoNotOptimize(json.Write());
}
BENCHMARK(WriteObject)->Arg(10'000)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
