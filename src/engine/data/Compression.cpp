/*
 * Packs gzip and unpacks gzip, zlib, bare deflate and Brotli, from string to string. Both
 * unpacking loops work alike: the result grows at its end, the library fills the new room, and the
 * string is cut back to what was written. A result is given only when the library reports a proper
 * end and the text is within the limit. The text may pass the limit by one round before the loop
 * notices, so memory can reach about twice the limit or one step more.
 */
#include "engine/data/Compression.h"

#include <brotli/decode.h>
#include <zlib.h>

namespace engine {
namespace {

// The least room for a round. Doubling alone would never get an empty result started.
constexpr size_t step = 64u << 10;

// Window bits as zlib wants them: the sign and the sum choose what surrounds the deflated data.
constexpr int bare = -MAX_WBITS, zlibHeader = MAX_WBITS, gzipHeader = MAX_WBITS + 16;

std::optional<std::string> Unpack(std::string_view packed, int window, size_t limit) {
    // zlib counts its input in uInt, so a longer input would be cut silently.
    if (packed.size() > std::numeric_limits<uInt>::max()) return {};
    z_stream stream{};
    if (inflateInit2(&stream, window) != Z_OK) return {};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
    stream.avail_in = uInt(packed.size());

    std::string plain;
    int state = Z_OK;
    // Z_OK means that there is more to do. Input that breaks off makes no progress in the end,
    // which gives Z_BUF_ERROR and leaves the loop.
    while (state == Z_OK) {
        const auto length = plain.size();
        if (length > limit) break;
        // The text grows to 64 KB, 128 KB, 256 KB and so on; the cap of 1 GB a round keeps the
        // room within uInt.
        plain.resize(length + std::clamp(length, step, size_t(1) << 30));
        // Growing may move the string, so the output pointer is set anew each round.
        stream.next_out = reinterpret_cast<Bytef*>(plain.data() + length);
        stream.avail_out = uInt(plain.size() - length);
        state = inflate(&stream, Z_NO_FLUSH);
        plain.resize(plain.size() - stream.avail_out);
        // A gzip file may have several parts, one behind the other.
        if (state == Z_STREAM_END && window == gzipHeader && stream.avail_in > 1 && stream.next_in[0] == 0x1f &&
            stream.next_in[1] == 0x8b)
            state = inflateReset(&stream);
    }
    inflateEnd(&stream);
    if (state != Z_STREAM_END || plain.size() > limit) return {};
    return plain;
}

}  // namespace

std::optional<std::string> Gunzip(std::string_view packed, size_t limit) { return Unpack(packed, gzipHeader, limit); }

std::optional<std::string> Inflate(std::string_view packed, size_t limit) {
    // The header's two bytes are a multiple of 31 and name the method 8.
    const bool header =
        packed.size() > 2 && (packed[0] & 0x0f) == 8 && (uint8_t(packed[0]) * 256 + uint8_t(packed[1])) % 31 == 0;
    // Bare data can look like a header by chance, so a failure here still leads to the bare
    // attempt. An example of a header is 78 9c: 0x789c is 30876, or 31 * 996.
    if (header)
        if (auto plain = Unpack(packed, zlibHeader, limit)) return plain;
    return Unpack(packed, bare, limit);
}

std::optional<std::string> Brotli(std::string_view packed, size_t limit) {
    const std::unique_ptr<BrotliDecoderState, decltype(&BrotliDecoderDestroyInstance)> decoder(
        BrotliDecoderCreateInstance(nullptr, nullptr, nullptr), BrotliDecoderDestroyInstance);
    auto* input = reinterpret_cast<const uint8_t*>(packed.data());
    size_t inputLeft = packed.size();
    std::string plain;
    auto state = BROTLI_DECODER_RESULT_NEEDS_MORE_OUTPUT;
    // The starting state only lets the first round in. Unfinished data ends the loop with "needs
    // more input" and so gives none.
    while (state == BROTLI_DECODER_RESULT_NEEDS_MORE_OUTPUT && plain.size() <= limit) {
        const auto length = plain.size();
        plain.resize(length + std::max(length, step));
        auto* output = reinterpret_cast<uint8_t*>(plain.data() + length);
        size_t outputLeft = plain.size() - length;
        // The call moves input and inputLeft forward, so the next round goes on where this one
        // stopped.
        state = BrotliDecoderDecompressStream(decoder.get(), &inputLeft, &input, &outputLeft, &output, nullptr);
        plain.resize(plain.size() - outputLeft);
    }
    if (state != BROTLI_DECODER_RESULT_SUCCESS || plain.size() > limit) return {};
    return plain;
}

std::string Gzip(std::string_view plain) {
    z_stream stream{};
    deflateInit2(&stream, Z_BEST_COMPRESSION, Z_DEFLATED, gzipHeader, 8, Z_DEFAULT_STRATEGY);
    // deflateBound gives the most the packed data can take, gzip's header included, so that a
    // single deflate call can finish.
    std::string packed(deflateBound(&stream, plain.size()), '\0');
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(plain.data()));
    stream.avail_in = uInt(plain.size());
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = uInt(packed.size());
    deflate(&stream, Z_FINISH);
    packed.resize(packed.size() - stream.avail_out);
    deflateEnd(&stream);
    return packed;
}

}  // namespace engine
