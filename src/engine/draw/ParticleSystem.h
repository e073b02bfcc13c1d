// Small pictures that are thrown out, fly, change and fade: sparks of a hit, drifting lamps, confetti.
//
// It plays by itself when its object is shown, unless told otherwise. Callers wait for the end of an effect with
// IsAlive, which stays true until the last particle has died. Draws on the same call as its neighbours when their
// sprites lie in the same atlas. Everything is computed on the main thread, so keep counts small.
#pragma once
#include "engine/base/Curve.h"
#include "engine/base/Gradient.h"
#include "engine/base/Random.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"

namespace engine {

struct ParticleBurst {
    float time = 0;  // seconds since the start of each round
    int count = 10;
    int cycles = 1;
    float interval = 0.1f;
    static void Describe(TypeBuilder<ParticleBurst>& t);
};

enum class ParticleShape { Point = 0, Circle = 1, Edge = 2, Box = 3 };  // Edge: the rim of the circle
enum class ParticleStop { None = 0, Deactivate = 1, Destroy = 2 };

void Describe(EnumBuilder<ParticleShape>& e);
void Describe(EnumBuilder<ParticleStop>& e);

class ParticleSystem : public Renderer {
public:
    // Pairs are the least and the most: each particle gets a value between them.
    float duration = 1;  // of a round, in seconds
    bool loop = false;
    bool playOnEnable = true;
    float startDelay = 0;
    float simulationSpeed = 1;
    bool realTime = false;
    bool worldSpace = false;  // what has been thrown stays behind when the object moves
    int most = 200;
    ParticleStop whenStopped = ParticleStop::None;

    float rate = 0;  // particles a second
    std::vector<ParticleBurst> bursts;
    ParticleShape shape = ParticleShape::Point;
    Vector2 shapeSize{1, 1};    // of the box; x is the circle's radius
    Vector2 direction{0, 360};  // degrees, 0 to the right; of circles: turned away from the middle by so much
    Vector2 speed{1, 1};        // units a second
    Vector2 lifetime{1, 1};     // seconds
    Vector2 size{0.2f, 0.2f};   // height in units
    Vector2 rotation{0, 0};     // degrees
    Vector2 spin{0, 0};         // degrees a second
    Color startColor = Color::White;
    Color startColorTo = Color::White;  // a particle's colour lies between the two

    Vector2 gravity;     // units a second, each second
    float drag = 0;      // share of the speed that is lost each second
    Curve sizeOverLife;  // 0..1; empty: even
    Gradient colorOverLife;
    float widthFactor = 1;    // makes all of them wider than their picture is
    Vector2 pivot;            // each is drawn beside its place by this share of its size
    bool faceFlight = false;  // turned to where they fly

    Asset<Sprite> sprite;
    std::vector<Asset<Sprite>> frames;  // replace the sprite, one after the other over a particle's life
    bool randomFrame = false;           // each keeps one of them

    void Play(bool withChildren = true);
    // Those that fly go on to their end.
    void Stop(bool withChildren = true);
    void StopAndClear(bool withChildren = true);
    void Pause(bool withChildren = true);
    void Clear(bool withChildren = true);
    void Emit(int count);
    // Ends those whose place in the world passes the test, and tells how many they were.
    int EndWhere(const std::function<bool(Vector2)>& test);
    bool IsAlive(bool withChildren = true) const;
    bool IsPlaying() const { return state == State::Playing; }
    bool IsPaused() const { return state == State::Paused; }
    bool IsStopped() const { return state == State::Stopped; }
    int ParticleCount() const { return static_cast<int>(particles.size()); }
    // What a living particle began with; its curves over life come on top.
    Color& ColorOf(int particle) { return particles.at(static_cast<size_t>(particle)).color; }
    float& SizeOf(int particle) { return particles.at(static_cast<size_t>(particle)).size; }
    // A living particle shows only this part of its picture: x, y, width and height, 0..1 from the lower left.
    void SetCell(int particle, Vector4 cell) { particles.at(static_cast<size_t>(particle)).cell = cell; }
    Vector4 Cell(int particle) const { return particles.at(static_cast<size_t>(particle)).cell; }  // 0: all of it
    // Moves it on; for an effect that begins in the middle, and for tests.
    void Simulate(float seconds);

    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;
    Rect LocalBounds() const override;
    Rect Bounds() const override;
    void Draw(Painter& painter, const Affine& view) override;
    static void Describe(TypeBuilder<ParticleSystem>& t);

private:
    enum class State { Stopped, Playing, Paused };
    struct Particle {
        Vector2 position, velocity;
        float age, lifetime, size, rotation, spin;
        Color color;
        uint32_t frame;
        Vector4 cell;
    };
    template <class Call>
    void ForAll(bool withChildren, Call call);
    void Move(float step);
    void EmitFor(float step);
    void EmitBetween(float from, float until, float age);
    void Throw(int count, float age);
    const Sprite* Shown(const Particle& particle) const;

    State state = State::Stopped;
    float time = 0;         // since the start of the round; below 0 during the delay
    bool hasEnded = false;  // and `whenStopped` has been obeyed
    float owed = 0;         // parts of particles that the rate has not made yet
    std::vector<Particle> particles;
};

}  // namespace engine
