/*
 * Keeps the main thread's account of one sound and sends each change to the mixer. The account is
 * a list of legs, straight lines from output samples to places in the sound. A change first works
 * out the place at the next sample under the old state, then alters the state, then calls Go,
 * which adds a leg and sends it as a course. Position reads the same legs at the sample heard now,
 * so the old leg counts until the new one is heard.
 */
#include "engine/sound/Playback.h"

#include "engine/sound/Sound.h"
#include "engine/sound/SoundOutput.h"

namespace engine {
namespace {

constexpr double slowest = 0.05, fastest = 16;
constexpr double farthestStretch = 4;  // between speed and pitch
constexpr float loudest = 4;

}  // namespace

Playback::~Playback() {
    if (voice) Sound::Leave(this);
}

void Playback::SetSound(WaveformPointer newSound) {
    if (newSound == sound) return;
    // The newest leg is sent again as it was, so its sample and place still tell where the sound
    // should be by now.
    sound = std::move(newSound);
    if (isPlaying) Send(false);
}

void Playback::Play() {
    if (isPlaying) return;
    const int64_t at = NextSample();
    // Must come before isPlaying changes, as must the like lines below before their own changes:
    // Go takes the speed of the new leg from the new state.
    double place = PlaceAt(double(at));
    if (std::exchange(hasEnded, false)) {
        legs.clear();
        place = 0;
    }
    isPlaying = true;
    Go(at, place);
}

void Playback::PlayAtOnce() {
    isPlaying = true;
    hasEnded = false;
    const auto& out = Sound::Out();
    // The course itself carries no sample but atOnce; this one is an estimate for Position.
    Go(std::llround(out.HeardSample()) + 2 * out.Buffer(), 0, true);
}

void Playback::Pause() {
    if (!isPlaying) return;
    const int64_t at = NextSample();
    const double place = PlaceAt(double(at));
    isPlaying = false;
    Go(at, place);
}

void Playback::Seek(double seconds) {
    hasEnded = false;
    const int64_t at = NextSample();
    // With the old legs gone, Position gives the new place even before it is heard. NextSample
    // still needs them, so it is asked first.
    legs.clear();
    // NaN and negative places become 0. So does any place while neither sound nor length is known,
    // since Length is 0 then.
    Go(at, seconds > 0 ? std::min(seconds, Length()) : 0);
}

void Playback::SetSpeed(double newSpeed, double newPitch) {
    newSpeed = newSpeed > slowest ? std::min(newSpeed, fastest) : slowest;
    // At speed 2 the pitch stays within 0.5 and 8. NaN becomes the lower limit, here and for the
    // speed.
    newPitch = newPitch > newSpeed / farthestStretch ? std::min(newPitch, newSpeed * farthestStretch)
                                                     : newSpeed / farthestStretch;
    if (newSpeed == speed && newPitch == pitch) return;
    const int64_t at = NextSample();
    const double place = PlaceAt(double(at));
    speed = newSpeed;
    pitch = newPitch;
    if (isPlaying) Go(at, place);
}

void Playback::SetVolume(float newVolume) {
    if (std::isnan(newVolume)) return;
    volume = std::clamp(newVolume, 0.f, loudest);
    if (voice) voice->volume = volume;
}

void Playback::SetLoop(bool on) {
    if (on == loop) return;
    const int64_t at = NextSample();
    const double place = PlaceAt(double(at));
    loop = on;
    if (isPlaying) Go(at, place);
}

void Playback::SetFilter(std::shared_ptr<AudioFilter> newFilter) {
    filter = std::move(newFilter);
    if (isPlaying) Send(false);
}

double Playback::Position() const { return legs.empty() ? 0 : PlaceAt(Sound::Out().HeardSample()); }

int64_t Playback::NextSample() const {
    const int64_t sample = Sound::Out().NextSample();
    // Never before the newest leg, so several changes in one frame, or one after PlayAtOnce, keep
    // the legs in order.
    return voice && !legs.empty() ? std::max(sample, legs.back().at) : sample;
}

double Playback::PlaceAt(double sample) const {
    if (legs.empty()) return 0;
    auto leg = legs.end() - 1;
    while (leg != legs.begin() && leg->at > sample) --leg;
    // A leg from sample 48000 at place 2 with speed 1.5 gives 2.75 at sample 72000, if the rate is
    // 48000. Before its first sample a leg stays at its place.
    const double past = std::max(sample - double(leg->at), 0.) / Sound::Out().Rate();
    const double place = leg->place + past * leg->speed, end = Length();
    if (end <= 0) return place;
    return loop ? std::fmod(place, end) : std::min(place, end);
}

void Playback::Go(int64_t at, double place, bool atOnce) {
    const double heard = Sound::Out().HeardSample();
    while (legs.size() > 1 && legs[1].at <= heard) legs.erase(legs.begin());
    // A sound that first plays while the app is paused must begin standing still.
    if (!voice) stands = Sound::IsPaused();
    legs.push_back({at, place, isPlaying && !stands ? speed : 0});
    Send(atOnce);
}

void Playback::Send(bool atOnce) {
    // There is a leg whenever isPlaying is set: Go adds one, and Forget clears both together.
    const Leg& leg = legs.back();
    if (!voice && !isPlaying) return;
    if (!voice) voice = Sound::Join(this, volume);
    Course course;
    // A course without a sound is silence; pausing and standing still are sent this way.
    if (leg.speed > 0) course.sound = sound;
    course.place = leg.place;
    course.speed = speed;
    course.pitch = pitch;
    course.loop = loop;
    course.filter = filter;
    course.at = atOnce ? Course::atOnce : leg.at;
    course.number = ++number;
    Sound::Out().GetMixer().Send(voice, std::move(course));
}

// Like Pause and Play, but isPlaying stays set, so the sound goes on by itself and one paused by
// the game stays paused.
void Playback::Stand(bool still) {
    if (still == stands) return;
    const int64_t at = NextSample();
    const double place = PlaceAt(double(at));
    stands = still;
    if (isPlaying) Go(at, place);
}

void Playback::TakeEnd() {
    // An end that belongs to an older course is out of date, for instance when a Seek was sent
    // just before it came.
    if (!isPlaying || voice->ended != number) return;
    isPlaying = false;
    hasEnded = true;
}

void Playback::Forget() {
    voice = nullptr;
    legs.clear();
    isPlaying = false;
}

}  // namespace engine
