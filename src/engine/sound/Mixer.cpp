/*
 * Adds up all voices for the sound thread while the main thread steers them through two queues.
 * Courses go out through sent and reach their voices at the start of a block; what comes back
 * through done is deleted in Collect. The main thread's vector owns the voices, and the sound
 * thread walks those it mixes through a linked list of its own.
 */
#include "engine/sound/Mixer.h"

namespace engine {
namespace {

// Loud moments of several sounds together bend softly below full scale, where they would crackle.
constexpr float knee = 0.9f;

// Up to the knee nothing changes, above it the curve nears 1: 1.1 becomes 0.9 + 0.1 * tanh(2),
// about 0.996.
void Soften(float* samples, int count) {
    for (int i = 0; i < count; ++i) {
        const float loud = std::abs(samples[i]);
        if (loud > knee)
            samples[i] = std::copysign(knee + (1 - knee) * std::tanh((loud - knee) / (1 - knee)), samples[i]);
    }
}

void DeleteAll(Course* course) {
    while (course) delete std::exchange(course, course->next);
}

}  // namespace

Mixer::~Mixer() {
    DeleteAll(sent.Take());
    DeleteAll(done.Take());
}

Voice* Mixer::Add(float volume) { return voices.emplace_back(std::make_unique<Voice>(rate, volume)).get(); }

void Mixer::Send(Voice* voice, Course course) {
    course.voice = voice;
    sent.Give(new Course(std::move(course)));
}

// Takes the same queue as other courses, so it arrives after those sent before it.
void Mixer::Remove(Voice* voice) {
    Course silence;
    silence.last = true;
    Send(voice, silence);
}

void Mixer::Collect() {
    for (Course* course = done.Take(); course;) {
        const std::unique_ptr<Course> old(std::exchange(course, course->next));
        if (old->last) std::erase_if(voices, [&](const auto& voice) { return voice.get() == old->voice; });
    }
}

void Mixer::Mix(float* stereo, int frames) {
    for (Course* course = sent.Take(); course;) {
        // The voice takes the course over, so the link is read first.
        Course* following = course->next;
        Voice* voice = course->voice;
        voice->Add(course);
        if (!voice->mixed) {
            voice->mixed = true;
            voice->next = first;
            first = voice;
        }
        course = following;
    }

    std::fill_n(stereo, 2 * frames, 0.f);
    for (Voice** voice = &first; *voice;) {
        (*voice)->Mix(stereo, frames, mixed, done);
        if ((*voice)->Left()) {
            // The voice is unlinked before Give, for from then on the main thread may delete it.
            Course* last = (*voice)->TakeLast();
            *voice = (*voice)->next;
            done.Give(last);  // with it the main thread frees the voice
        } else {
            voice = &(*voice)->next;
        }
    }
    Soften(stereo, 2 * frames);
    mixed += frames;
}

}  // namespace engine
