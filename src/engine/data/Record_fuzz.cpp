// Whatever a server sends, a record takes what fits and writes itself so that it reads the same.
#include "engine/data/Record.h"

#include "engine/base/Color.h"
#include "engine/base/Curve.h"
#include "engine/base/Dictionary.h"
#include "engine/base/Gradient.h"
#include "engine/base/Log.h"
#include "engine/base/Shared.h"
#include "engine/base/Value.h"
#include "engine/base/Vector.h"
#include "engine/data/Table.h"

namespace engine {
namespace {

// The gap between 0 and 4 leaves numbers without a name, which input can hit.
enum class Mood : short { Calm, Warm = 4 };
void Describe(EnumBuilder<Mood>& e) { e.Values<Mood::Calm, Mood::Warm>(); }

// Members `n` and `o` hold the record's own type, so nested input meets the same kinds again
// further down.
struct Everything {
    bool a = false;
    signed char b = 0;
    std::uint64_t c = 0;
    float d = 0;
    double e = 0;
    std::string f;
    Mood g = Mood::Calm;
    Vector3 h;
    Color i;
    Curve j;
    Gradient k;
    DateTime l;
    std::optional<int> m;
    std::vector<Everything> n;
    Shared<Everything> o;
    Dictionary<int, std::string> p;
    Dictionary<Mood, std::vector<float>> q;
    Json r;
    Value s;

    static void Describe(TypeBuilder<Everything>& t) {
        t.Fields<&Everything::a, &Everything::b, &Everything::c, &Everything::d, &Everything::e, &Everything::f,
                 &Everything::g, &Everything::h, &Everything::i, &Everything::j, &Everything::k, &Everything::l,
                 &Everything::m, &Everything::n, &Everything::o, &Everything::p, &Everything::q, &Everything::r,
                 &Everything::s>();
    }
};

}  // namespace
}  // namespace engine

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    using namespace engine;
    const LogLines quiet;
    const std::string_view text(reinterpret_cast<const char*>(data), size);
    std::vector<Everything> rows;
    // The result does not matter here: reading only has to survive the input.
    ReadTable(text, rows);
    Everything record;
    // What this leaves in `record` stays for the next read, which thus starts from a filled record
    // and not from defaults.
    ReadRecord(text, record, {.extend = true});
    // Refused text is an ordinary outcome, and there is nothing to compare.
    if (!ReadRecord(text, record)) return 0;
    const auto written = WriteRecord(record);
    Everything again;
    // Everything has no operator==, so the texts are compared: written, read into a fresh record
    // and written again, they must match byte for byte. The trap is what the fuzzer sees as a
    // crash.
    if (!ReadRecord(written, again) || WriteRecord(again) != written) __builtin_trap();
    return 0;
}
