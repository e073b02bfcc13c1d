// Unpacks what servers and level files bring compressed. Each operation answers none for damaged or
// unfinished data and for more than `limit` bytes: a few bytes from outside must not fill the memory.
#pragma once
#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

constexpr size_t unpackedLimit = 256u << 20;

std::optional<std::string> Gunzip(std::string_view packed, size_t limit = unpackedLimit);
// Deflated data, with zlib's header or bare.
std::optional<std::string> Inflate(std::string_view packed, size_t limit = unpackedLimit);
std::optional<std::string> Brotli(std::string_view packed, size_t limit = unpackedLimit);

std::string Gzip(std::string_view plain);

}  // namespace engine
