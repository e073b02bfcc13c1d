// LZMA as the bundle server has it: 5 bytes of properties, the unpacked length in 32 bits (low byte first), and the
// stream. Callable from any thread; 20 MB take a good part of a second.
#pragma once
#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

constexpr size_t longestLzma = (200u << 20) - 1;  // unpacked

// None for damaged or unfinished data, and when the header states more than longestLzma.
std::optional<std::string> UnpackLzma(std::string_view packed);
// "" for more than longestLzma.
std::string PackLzma(std::string_view plain);

}  // namespace engine
