// level-file SCORE DEPLOYMENT.json LEVEL.corbp4   writes what a machine would hear in the music of a score
//
// The same score and key always give the same file. Its form is told in src/songs/levelbot/.
#include <algorithm>
#include <cmath>
#include <cstdio>

#include "Piano.h"
#include "engine/data/Compression.h"
#include "engine/data/Cryptography.h"
#include "engine/data/Json.h"
#include "level_generated.h"

namespace {

using namespace LevelBotSchema;
using songs::Note;
using songs::Piece;

constexpr int beatsInBar = 4, sure = 100;

// Times must not be negative, the cast would wrap them.
uint32_t Ms(double seconds) { return uint32_t(std::lround(seconds * 1000)); }

// When each bar's first note is struck, and at last the end of the piece.
std::vector<double> BarLines(const Piece& piece) {
    // Growing the list fills each new place with this note's start, while bars already there keep
    // theirs; so notes have to come in order of time. A bar without notes takes the start of the
    // next one: notes in bar 1 at 0 s and bar 3 at 4 s give 0, 4, 4, and bar 2 has no length.
    std::vector<double> lines;
    for (const Note& note : piece.notes) lines.resize(std::max<size_t>(lines.size(), note.measure), note.start);
    lines.push_back(piece.end);
    return lines;
}

// Of a chord the highest note counts.
auto Onsets(flatbuffers::FlatBufferBuilder& builder, const Piece& piece, bool isMelody) {
    // Notes of the other hand are left out first, so they can't win a chord. The 30 ms count from
    // the note kept so far: keys 60, 64 and 67 at 1.00, 1.02 and 1.04 s become one onset, 67 at
    // 1.04 s.
    std::vector<Note> notes;
    for (const Note& note : piece.notes) {
        if (note.leads != isMelody) continue;
        if (notes.empty() || note.start > notes.back().start + 0.03)
            notes.push_back(note);
        else if (note.key > notes.back().key)
            notes.back() = note;
    }
    std::vector<flatbuffers::Offset<Pitched>> onsets;
    for (const Note& note : notes)
        onsets.push_back(
            CreatePitched(builder, Ms(note.start), Ms(note.end - note.start), note.velocity, sure, note.key));
    return builder.CreateVector(onsets);
}

// A part begins with each mood, and its arousal is how hard the keys are struck in it.
auto Segments(flatbuffers::FlatBufferBuilder& builder, const Piece& piece, const std::vector<double>& bars) {
    // The first part begins at 0 even if no mood does, so a mood in bar 1 adds no start. Bars
    // count from 1, the list from 0; a bar beyond the list throws.
    std::vector<double> starts{0};
    for (const auto& [bar, mood] : piece.moods)
        if (bar > 1) starts.push_back(bars.at(bar - 1));
    starts.push_back(piece.end);
    std::vector<flatbuffers::Offset<Segment>> segments;
    for (size_t i = 0; i + 1 < starts.size(); ++i) {
        int sum = 0, count = 0;
        for (const Note& note : piece.notes)
            if (note.start >= starts[i] && note.start < starts[i + 1]) sum += note.velocity, ++count;
        // The mean in whole numbers: velocities 60, 70 and 81 give 211 / 3 = 70, and an arousal of
        // 70 / 127, about 0.55. A part without notes gets 0 rather than a division by zero.
        const int power = sum / std::max(count, 1);
        segments.push_back(CreateSegment(builder, Ms(starts[i]), Ms(starts[i + 1] - starts[i]), i, power, power, 0,
                                         float(power) / 127, 0.5f));
    }
    return builder.CreateVector(segments);
}

std::string Tables(const Piece& piece) {
    flatbuffers::FlatBufferBuilder builder;
    const auto bars = BarLines(piece);
    std::vector<flatbuffers::Offset<Beat>> beats;
    std::vector<flatbuffers::Offset<Drum>> drums;
    for (size_t bar = 0; bar + 1 < bars.size(); ++bar) {
        // Beats are spread evenly over the bar, however it was played: from 2 to 4 s they fall on
        // 2, 2.5, 3 and 3.5 s.
        const double beat = (bars[bar + 1] - bars[bar]) / beatsInBar;
        for (int i = 0; i < beatsInBar; ++i)
            beats.push_back(CreateBeat(builder, Ms(bars[bar] + i * beat), Ms(beat), i == 0 ? 90 : 60, sure, i + 1));
        drums.push_back(CreateDrumDirect(builder, Ms(bars[bar]), 200, 60, sure, "BD0.8"));
    }
    const auto version = builder.CreateString("score"), instrument = builder.CreateString("piano");
    const auto beatList = builder.CreateVector(beats);
    const auto drumList = builder.CreateVector(drums);
    const auto melody = Onsets(builder, piece, true), leftHand = Onsets(builder, piece, false);
    const auto segments = Segments(builder, piece, bars);

    // FlatBuffers can't build strings, vectors or other tables while a table is open, so all of
    // them are finished above.
    GeneralBuilder general(builder);
    general.add_NotebotVersion(version);
    // An average from the first note to the end: 8 bars in 16 s are 32 beats, so 120.
    general.add_Bpm(uint32_t(std::lround(60 * double(beats.size()) / (piece.end - bars.front()))));
    general.add_Duration(Ms(piece.end));
    general.add_OnsetPerSec(float(double(piece.notes.size()) / piece.end));
    general.add_Instrument(instrument);
    general.add_OnsetBeat(beatList);
    general.add_OnsetDrum(drumList);
    general.add_OnsetInstrument(leftHand);
    general.add_OnsetMelody(melody);
    general.add_NovelSegment(segments);
    builder.Finish(general.Finish());
    // Copied with its size, for the bytes may hold zeros and the buffer goes with the builder.
    return {reinterpret_cast<const char*>(builder.GetBufferPointer()), builder.GetSize()};
}

// Laid out as a Fernet token: version byte, eight bytes of time, vector, ciphertext, then the HMAC
// over all of these. The first half of the key signs, the second encrypts. Time is left at zero
// and the vector is derived from key and content, which makes the result repeatable.
std::string Token(const std::string& plain, const std::string& key) {
    const auto signing = key.substr(0, 16), vector = engine::HmacSha256(key, plain).substr(0, 16);
    const auto message =
        "\x80" + std::string(8, 0) + vector + engine::EncryptAes(plain, key.substr(16), vector).value();
    auto token = engine::ToBase64Url(message + engine::HmacSha256(signing, message));
    // Fills up to a multiple of four: 102 characters get two signs, 104 get none thanks to the
    // outer remainder.
    return token.append((4 - token.size() % 4) % 4, '=');
}

}  // namespace

int main(int argc, char** argv) {
    if (argc != 4) {
        std::fprintf(stderr, "usage: level-file SCORE DEPLOYMENT.json LEVEL.corbp4\n");
        return 2;
    }
    try {
        const auto deployment = engine::ReadJson(sounds::ReadFile(argv[2])).value_or(nullptr);
        const auto key = engine::FromBase64(deployment["keys"]["levelToken"].Text()).value_or("");
        // Token cuts the key into two halves of 16 bytes. Base64 that can't be read ends here too,
        // as an empty key.
        if (key.size() != 32) throw songs::Fault("\"levelToken\" has to be 32 bytes in Base64");
        // Compressed before it is encrypted, since ciphertext hardly shrinks.
        const auto token = Token(engine::Gzip(Tables(songs::ReadScore(argv[1], sounds::ReadFile(argv[1])))), key);
        sounds::WriteFile(argv[3], "%Lampfall level 4\n" + token + std::string(82, ' ') + "\n");
        return 0;
    } catch (const std::exception& e) {
        std::fprintf(stderr, "%s\n", e.what());
        return 1;
    }
}
