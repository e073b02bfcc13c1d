// Whatever reads as JSON has to survive being written and read again.
#include "engine/data/Json.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    using namespace engine;
    const auto json = ReadJson({reinterpret_cast<const char*>(data), size});
    if (!json) return 0;
    const auto text = json->Write();
    const auto again = ReadJson(text);
    if (!again || again->Write() != text || ReadJson(json->WriteIndented()) != again) __builtin_trap();
    auto merged = *json;
    merged.Merge(*again);
    return 0;
}
