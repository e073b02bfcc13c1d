// The game's remote configuration is one flat record of some 600 fields.
#include "engine/data/Record.h"

#include <benchmark/benchmark.h>

// Pastes a digit to the name. HUNDRED does it twice, so HUNDRED(MEMBER, speed_) gives speed_00 to
// speed_99, parted by commas.
#define TEN(make, name)                                                                                      \
    make(name##0), make(name##1), make(name##2), make(name##3), make(name##4), make(name##5), make(name##6), \
        make(name##7), make(name##8), make(name##9)
#define HUNDRED(make, name)                                                                             \
    TEN(make, name##0), TEN(make, name##1), TEN(make, name##2), TEN(make, name##3), TEN(make, name##4), \
        TEN(make, name##5), TEN(make, name##6), TEN(make, name##7), TEN(make, name##8), TEN(make, name##9)
// The bare name makes the list serve as declarators after one type, while POINTER makes it serve
// as template arguments.
#define MEMBER(name) name
#define POINTER(name) &Configuration::name

namespace engine {
namespace {

// Six groups of a hundred: 200 whole numbers, 200 floats and 200 texts.
struct Configuration {
    int HUNDRED(MEMBER, coinsPerSong_), HUNDRED(MEMBER, secondsBetweenVideos_);
    float HUNDRED(MEMBER, speed_), HUNDRED(MEMBER, distance_);
    std::string HUNDRED(MEMBER, address_), HUNDRED(MEMBER, title_);

    static void Describe(TypeBuilder<Configuration>& t) {
        t.Fields<HUNDRED(POINTER, coinsPerSong_), HUNDRED(POINTER, secondsBetweenVideos_)>();
        t.Fields<HUNDRED(POINTER, speed_), HUNDRED(POINTER, distance_)>();
        t.Fields<HUNDRED(POINTER, address_), HUNDRED(POINTER, title_)>();
    }
};

void ReadRecordOf600Fields(benchmark::State& state) {
    // make_unique value-initializes, so the numbers are 0 and not indeterminate when they are
    // written below.
    auto record = std::make_unique<Configuration>();
    // Written once before the loop, so that only reading is timed, with names that match the
    // fields.
    const auto text = WriteRecord(*record);
    for (auto _ : state)
        if (!ReadRecord(text, *record)) state.SkipWithError("not read");
}
BENCHMARK(ReadRecordOf600Fields)->Unit(benchmark::kMicrosecond);

void WriteRecordOf600Fields(benchmark::State& state) {
    const auto record = std::make_unique<Configuration>();
    // Without DoNotOptimize the compiler might drop work whose result nobody uses.
    for (auto _ : state) benchmark::DoNotOptimize(WriteRecord(*record));
}
BENCHMARK(WriteRecordOf600Fields)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
