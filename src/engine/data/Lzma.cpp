/*
 * Packs and unpacks raw LZMA streams behind a header of nine bytes, using liblzma. Both directions
 * set up a filter chain, prepare an LzmaStream with it and let Run append the result to a string
 * piece by piece. The header is handled by hand, since the raw coders know neither the properties
 * nor the length.
 */
#include "engine/data/Lzma.h"

#include <lzma.h>

#include <algorithm>
#include <bit>
#include <cstdlib>
#include <memory>

namespace engine {
namespace {

constexpr size_t lzmaPropertyBytes = 5, lzmaHeaderBytes = 9;

// The base is set to zero, as liblzma expects of a fresh stream. The destructor frees the coder on
// early returns too. The input is only pointed to and has to outlive the stream.
struct LzmaStream : lzma_stream {
    explicit LzmaStream(std::string_view input) : lzma_stream() {
        data = reinterpret_cast<const uint8_t*>(input.data());
        size = input.size();
    }
    ~LzmaStream() { lzma_end(this); }

    // Adds to `output` until the stream ends or that has `most` bytes. It grows with what comes, not by what is stated.
    lzma_ret Run(std::string& output, size_t most) {
        next_in = data;
        avail_in = size;
        lzma_ret state = LZMA_OK;
        while (state == LZMA_OK && output.size() < most) {
            const size_t length = output.size();
            // Room doubles from at least 64 KiB, so an empty output gets 65536 bytes, then 131072,
            // and so on up to `most`.
            output.resize(std::min(most, std::max<size_t>(length * 2, 64u << 10)));
            next_out = reinterpret_cast<uint8_t*>(output.data() + length);
            avail_out = output.size() - length;
            state = lzma_code(this, LZMA_FINISH);
            // Cuts off the room that was not filled, so the size is again what was really written.
            output.resize(output.size() - avail_out);
        }
        return state;
    }

    const uint8_t* data;
    size_t size;
};

uint32_t DictionaryFor(size_t length, uint32_t wanted) {
    // Matches cannot reach back beyond the start of the data, so a dictionary longer than the data
    // would only cost memory.
    return std::max<uint32_t>(uint32_t(std::min<size_t>(length, wanted)), LZMA_DICT_SIZE_MIN);
}

}  // namespace

std::optional<std::string> UnpackLzma(std::string_view packed) {
    if (packed.size() < lzmaHeaderBytes) return std::nullopt;
    const auto* header = reinterpret_cast<const uint8_t*>(packed.data());
    size_t length = 0;
    // Goes from the last byte to the first, as the low one comes first: 00 01 00 00 gives 256.
    for (size_t i = lzmaHeaderBytes; i-- > lzmaPropertyBytes;) length = length << 8 | header[i];
    if (length > longestLzma) return std::nullopt;

    lzma_filter filters[] = {{LZMA_FILTER_LZMA1, nullptr}, {LZMA_VLI_UNKNOWN, nullptr}};
    if (lzma_properties_decode(filters, nullptr, header, lzmaPropertyBytes) != LZMA_OK) return std::nullopt;
    // Without an allocator of its own, liblzma takes the options from malloc, so they are released
    // with free.
    const std::unique_ptr<lzma_options_lzma, decltype(&std::free)> options(
        static_cast<lzma_options_lzma*>(filters[0].options), std::free);
    options->dict_size = DictionaryFor(length, options->dict_size);

    LzmaStream stream(packed.substr(lzmaHeaderBytes));
    if (lzma_raw_decoder(&stream, filters) != LZMA_OK) return std::nullopt;
    std::string plain;
    stream.Run(plain, length);
    // A raw stream may lack an end mark, so the length decides whether it was complete. A stated
    // length of 0 gives an empty text.
    if (plain.size() != length) return std::nullopt;
    return plain;
}

std::string PackLzma(std::string_view plain) {
    lzma_options_lzma options;
    if (plain.size() > longestLzma || lzma_lzma_preset(&options, 2)) return {};
    // For 5000 bytes this gives 8192.
    options.dict_size = std::bit_ceil(DictionaryFor(plain.size(), options.dict_size));  // xz refuses odd sizes
    const lzma_filter filters[] = {{LZMA_FILTER_LZMA1, &options}, {LZMA_VLI_UNKNOWN, nullptr}};

    std::string packed(lzmaPropertyBytes, '\0');
    LzmaStream stream(plain);
    if (lzma_properties_encode(filters, reinterpret_cast<uint8_t*>(packed.data())) != LZMA_OK ||
        lzma_raw_encoder(&stream, filters) != LZMA_OK)
        return {};
    for (int shift = 0; shift < 32; shift += 8) packed += char(plain.size() >> shift);
    // Run appends behind the nine header bytes; anything but a proper end of the stream discards
    // the result.
    return stream.Run(packed, packed.max_size()) == LZMA_STREAM_END ? packed : std::string();
}

}  // namespace engine
