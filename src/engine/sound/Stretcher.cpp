#include "engine/sound/Stretcher.h"

namespace engine {
namespace {

// All in milliseconds.
constexpr double pieceLength = 60;
constexpr double longFade = 15;
constexpr double shortFade = 3;  // into a stroke, which a long one would blur
constexpr double stopFade = 5;
constexpr double farthestMove = 12;  // of a piece, to where it fits
constexpr double beforeAttack = 2;   // a piece for a stroke begins this much ahead of it

// Sounds with more frames a second get shorter fades, so that the buffers have a fixed size.
constexpr int highestRate = 96000;
constexpr int mostFade = highestRate * int(longFade) / 1000;
constexpr int mostMove = highestRate * int(farthestMove) / 1000;
constexpr int64_t endless = std::numeric_limits<int64_t>::max();

float Product(const float* a, const float* b, int count) {
#pragma clang fp reassociate(on)
    float sum = 0;
    for (int i = 0; i < count; ++i) sum += a[i] * b[i];
    return sum;
}

// Where in `within` the frames of `part` fit best, trying the places first to last in steps of one.
int MostAlike(const float* part, int count, const float* within, int first, int last) {
    int best = first;
    float most = -std::numeric_limits<float>::infinity();
    float energy = Product(within + first, within + first, count);
    for (int i = first; i <= last; ++i) {
        const float likeness = Product(part, within + i, count) / std::sqrt(std::max(energy, 0.f) + 1e-6f);
        if (likeness > most) most = likeness, best = i;
        energy += within[i + count] * within[i + count] - within[i] * within[i];
    }
    return best;
}

void ToMono(const float* stereo, int count, float* mono) {
    for (int i = 0; i < count; ++i) mono[i] = stereo[2 * i] + stereo[2 * i + 1];
}

// A quarter of the frames, enough to find the place roughly.
void Thin(const float* mono, int count, float* thin) {
    for (int i = 0; i < count / 4; ++i) {
        thin[i] = mono[4 * i] + mono[4 * i + 1] + mono[4 * i + 2] + mono[4 * i + 3];
    }
}

}  // namespace

Stretcher::Stretcher() : tail(2 * mostFade), spare(2 * mostFade) {}

int Stretcher::Frames(double milliseconds) const { return int(std::min(rate, highestRate) * milliseconds / 1000); }

void Stretcher::Begin(const Waveform& sound, double newPlace, double newSpeed, bool newLoop) {
    const bool silent = Silent();
    if (!silent) KeepTail(longFade);
    wave = &sound;
    rate = sound.Rate();
    place = newPlace;
    speed = newSpeed;
    loop = newLoop;
    done = 0;
    if (silent) {
        tailAt = 0;
        tailLength = place > 0 ? Frames(shortFade) : 0;
        std::fill_n(tail.begin(), 2 * tailLength, 0.f);
    }
    if (speed == 1) {
        from = std::llround(place);
        left = endless;
    } else {
        ChoosePiece();
    }
}

void Stretcher::Stop() {
    if (!wave) return;
    KeepTail(stopFade);
    wave = nullptr;
}

void Stretcher::Read(float* stereo, int count) {
    while (count > 0) {
        if (wave && left == 0) {
            KeepTail(longFade);
            ChoosePiece();
        }
        const int part = wave ? int(std::min<int64_t>(count, left)) : count;
        if (wave) {
            wave->Copy(from, part, loop, stereo);
            from += part;
            done += part;
            left -= part;
            if (!loop && from >= wave->Frames()) wave = nullptr;
        } else {
            std::fill_n(stereo, 2 * part, 0.f);
        }
        MixTail(stereo, part);
        stereo += 2 * part;
        count -= part;
    }
}

// Takes what would be heard next, an unfinished fade included, as the sound that is to fade out.
void Stretcher::KeepTail(double milliseconds) {
    const int length = Frames(milliseconds);
    if (wave) {
        wave->Copy(from, length, loop, spare.data());
    } else {
        std::fill_n(spare.begin(), 2 * length, 0.f);
    }
    MixTail(spare.data(), length);
    tail.swap(spare);
    tailAt = 0;
    tailLength = length;
}

void Stretcher::MixTail(float* stereo, int count) {
    for (; count > 0 && tailAt < tailLength; --count, ++tailAt, stereo += 2) {
        const float in = (tailAt + 0.5f) / tailLength;
        stereo[0] = stereo[0] * in + tail[2 * tailAt] * (1 - in);
        stereo[1] = stereo[1] * in + tail[2 * tailAt + 1] * (1 - in);
    }
}

void Stretcher::ChoosePiece() {
    const double now = place + speed * done;  // the frame that is due
    double attack = NextAttack(now);
    double until = (attack - now) / speed;
    const bool stroke = until <= Frames(beforeAttack) + 1;
    if (stroke) {
        from = std::llround(attack - until);
        tailLength = std::min(tailLength, Frames(shortFade));
        attack = NextAttack(attack + 1);
        until = (attack - now) / speed;
    }
    // A piece that would be short is left out: the one before it lasts until the stroke.
    const double length = Frames(pieceLength);
    until -= Frames(beforeAttack);
    left = std::max<int64_t>(std::llround(until <= length + Frames(longFade) ? until : length), 1);
    if (stroke) return;

    // The stroke must not be heard in this piece already, and then once more when it's due.
    from =
        std::min(BestFit(now + (speed - 1) * length / 2), int64_t(std::min(attack, 1e15)) - left - Frames(shortFade));
}

int64_t Stretcher::BestFit(double wanted) const {
    const int64_t middle = std::llround(wanted);
    const int length = std::min(tailLength - tailAt, Frames(longFade)) / 4 * 4, reach = Frames(farthestMove);
    if (length < 8) return middle;

    std::array<float, 2 * (mostFade + 2 * mostMove + 8)> stereo;
    std::array<float, mostFade + 2 * mostMove + 8> around, aroundThin;
    std::array<float, mostFade> part, partThin;
    const int span = length + 2 * reach + 1;
    wave->Copy(middle - reach, span, loop, stereo.data());
    ToMono(stereo.data(), span, around.data());
    ToMono(tail.data() + 2 * tailAt, length, part.data());
    Thin(around.data(), span, aroundThin.data());
    Thin(part.data(), length, partThin.data());

    const int rough = 4 * MostAlike(partThin.data(), length / 4, aroundThin.data(), 0, (span - length) / 4 - 1);
    const int first = std::max(rough - 4, 0), last = std::min(rough + 4, 2 * reach);
    return middle - reach + MostAlike(part.data(), length, around.data(), first, last);
}

double Stretcher::NextAttack(double after) const {
    const auto attacks = wave->Attacks();
    if (attacks.empty()) return std::numeric_limits<double>::infinity();
    const double round = loop ? std::floor(after / wave->Frames()) * wave->Frames() : 0;
    const auto next = std::lower_bound(attacks.begin(), attacks.end(), after - round);
    if (next != attacks.end()) return round + *next;
    return loop ? round + wave->Frames() + attacks.front() : std::numeric_limits<double>::infinity();
}

}  // namespace engine
