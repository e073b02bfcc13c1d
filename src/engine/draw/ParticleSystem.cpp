/*
 * Throws, moves and draws particles. Play starts the clock, and OnLateFrame then hands the frame's
 * time to Simulate, which cuts it into short steps; in each, Move ages what is there before
 * EmitFor works out what is due and Throw makes it. Draw paints what is left through Painter.
 * Positions are kept in the world's space or in the object's own, as worldSpace says, and
 * throwing, testing, bounds and drawing must agree on that.
 */
#include "engine/draw/ParticleSystem.h"

#include "engine/base/Time.h"
#include "engine/draw/SpriteShape.h"
#include "engine/scene/Scenes.h"

namespace engine {

namespace {

constexpr float longestStep = 0.05f;  // a late frame must not throw sparks in lumps

float Between(Vector2 limits) { return Random::Float(limits.x, limits.y); }

}  // namespace

// With children, this system is not called apart from the others but reached through the list, so
// a callback has to work on its argument and not on `this`.
template <class Call>
void ParticleSystem::ForAll(bool withChildren, Call call) {
    if (!withChildren) return call(*this);
    for (const auto& each : Object()->GetAllInChildren<ParticleSystem>(true)) call(*each);
}

void ParticleSystem::Play(bool withChildren) {
    ForAll(withChildren, [](ParticleSystem& each) {
        // Only a stopped system starts over; a paused one goes on where it was. The clock starts
        // below zero by the delay, and EmitBetween owes nothing for time before zero.
        if (each.state == State::Stopped) {
            each.time = -each.startDelay;
            each.owed = 0;
        }
        each.state = State::Playing;
        each.hasEnded = false;
    });
}

// Ends only the throwing. Particles in flight still move and age in OnLateFrame until their
// lifetime is over.
void ParticleSystem::Stop(bool withChildren) {
    ForAll(withChildren, [](ParticleSystem& each) { each.state = State::Stopped; });
}

void ParticleSystem::StopAndClear(bool withChildren) {
    Stop(withChildren);
    Clear(withChildren);
}

void ParticleSystem::Pause(bool withChildren) {
    ForAll(withChildren, [](ParticleSystem& each) {
        // A stopped system must not become paused: its last particles would freeze, and the next
        // Play would resume it instead of starting over.
        if (each.state == State::Playing) each.state = State::Paused;
    });
}

void ParticleSystem::Clear(bool withChildren) {
    ForAll(withChildren, [](ParticleSystem& each) { each.particles.clear(); });
}

// A paused system counts as alive, even without particles.
bool ParticleSystem::IsAlive(bool withChildren) const {
    if (state != State::Stopped || !particles.empty()) return true;
    if (!withChildren) return false;
    for (const auto& each : Object()->GetAllInChildren<ParticleSystem>())
        if (each.Get() != this && each->IsAlive(false)) return true;
    return false;
}

void ParticleSystem::OnEnable() {
    // Only itself, since every other system has its own playOnEnable to go by.
    if (playOnEnable) Play(false);
}

void ParticleSystem::OnDisable() { StopAndClear(false); }

void ParticleSystem::OnLateFrame() {
    if (state == State::Paused) return;
    Simulate(realTime ? Time::UnscaledDelta() : Time::Delta());
    if (IsAlive(false) || hasEnded) return;
    // Set before the object is switched off or destroyed, so that the end is acted on once; Play
    // clears it again. Children are not waited for.
    hasEnded = true;
    if (whenStopped == ParticleStop::Deactivate) Object()->SetActive(false);
    if (whenStopped == ParticleStop::Destroy) Destroy(Object());
}

void ParticleSystem::Simulate(float seconds) {
    // A frame of 0.12 seconds at normal speed becomes steps of 0.05, 0.05 and 0.02. Move comes
    // first because new particles already get their age within the step from EmitFor and would
    // otherwise be moved twice.
    for (float left = seconds * simulationSpeed; left > 0;) {
        const float step = std::min(left, longestStep);
        left -= step;
        Move(step);
        if (state == State::Playing) EmitFor(step);
    }
}

void ParticleSystem::Move(float step) {
    // Strong drag may not turn the flight round: a drag of 30 over 0.05 seconds would give 1 - 1.5
    // = -0.5, which is held at 0.
    const float kept = std::max(0.0f, 1 - drag * step);
    for (Particle& particle : particles) {
        particle.age += step;
        particle.velocity = (particle.velocity + gravity * step) * kept;
        particle.position += particle.velocity * step;
        particle.rotation += particle.spin * step;
    }
    std::erase_if(particles, [](const Particle& particle) { return particle.age >= particle.lifetime; });
}

// The test is given places in the world, whichever space the particles are kept in. Returns how
// many were removed.
int ParticleSystem::EndWhere(const std::function<bool(Vector2)>& test) {
    return static_cast<int>(std::erase_if(particles, [&](const Particle& particle) {
        return test(worldSpace ? particle.position : Object()->ToWorld(particle.position));
    }));
}

// Goes through the rounds that the step touches; what was thrown earlier in the step is older by then.
void ParticleSystem::EmitFor(float step) {
    // A duration of zero would never use up the step, and the loop would not end.
    const float round = std::max(duration, 0.01f);
    while (step > 0 && state == State::Playing) {
        const float part = std::min(step, round - time);
        step -= part;
        // `step` is by now what remains after this part, which is the age that a particle thrown
        // at the part's end has when the step is over. With a duration of 1, a time of 0.98 and a
        // step of 0.05, the first part is 0.02 long and passes 0.03; a looping system then emits
        // from 0 to 0.03 and passes 0.
        EmitBetween(time, time + part, step);
        time += part;
        if (time < round) continue;
        // Back to zero and not to the delay, which is waited for only once after Play.
        time = 0;
        if (!loop) state = State::Stopped;
    }
}

void ParticleSystem::EmitBetween(float from, float until, float age) {
    // Fractions are carried over: a rate of 10 owes 0.5 after a step of 0.05 and throws one
    // particle after the second.
    owed += rate * std::max(0.0f, until - std::max(from, 0.0f));
    const int even = static_cast<int>(owed + 0.001f);  // a sum of small steps falls a little short
    owed -= static_cast<float>(even);
    // Spreads them over the part instead of throwing them in one lump: five in 0.05 seconds get 0,
    // 0.01, 0.02, 0.03 and 0.04 on top of `age`.
    for (int i = 0; i < even; ++i) Throw(1, age + (until - from) * static_cast<float>(i) / static_cast<float>(even));
    for (const ParticleBurst& burst : bursts)
        for (int cycle = 0; cycle < std::max(burst.cycles, 1); ++cycle) {
            const float at = burst.time + static_cast<float>(cycle) * burst.interval;
            // The start counts and the end does not, so a burst on the border of two steps comes
            // once. One set at the end of the round or later does not come at all.
            if (at >= from && at < until) Throw(burst.count, age + until - at);
        }
}

// Works in any state, but is held to `most` like the rest.
void ParticleSystem::Emit(int count) { Throw(count, 0); }

void ParticleSystem::Throw(int count, float age) {
    const Affine place = worldSpace ? Object()->Placement() : Affine();
    // When `most` is reached, the remainder is dropped and not made up for later; older particles
    // keep their place.
    for (; count > 0 && particles.size() < static_cast<size_t>(std::max(most, 0)); --count) {
        Particle particle{};
        float angle = Between(direction);
        if (shape == ParticleShape::Box) {
            particle.position = shapeSize * Vector2{Random::Float(-0.5f, 0.5f), Random::Float(-0.5f, 0.5f)};
        } else if (shape != ParticleShape::Point) {
            const float around = Random::Float(0, 360);
            // Area grows with the square of the radius, so without the root particles would crowd
            // at the centre: a random 0.25 gives half the radius, within which a quarter of the
            // disc lies.
            const float out = shape == ParticleShape::Edge ? 1 : std::sqrt(Random::Float01());  // evenly over the disc
            particle.position = Rotate({shapeSize.x * out, 0}, around);
            // A direction of 0 thus points straight outwards from the centre.
            angle += around;
        }
        particle.velocity = place.Direction(Rotate({Between(speed), 0}, angle));
        // Catches up on the time since the throw in a straight line; gravity and drag act only
        // from the next Move on. The velocity has to be known first.
        particle.position = place.Point(particle.position) + particle.velocity * age;
        particle.age = age;
        particle.lifetime = Between(lifetime);
        // Particles in the world's space are drawn without the object's placement, so its scale
        // has to go into their size now.
        particle.size = Between(size) * (worldSpace ? place.y.Length() : 1);
        particle.rotation = Between(rotation);
        particle.spin = Between(spin);
        particle.color = Lerp(startColor, startColorTo, Random::Float01());
        particle.frame = static_cast<uint32_t>(Random::Int(0, 1 << 20));
        particles.push_back(particle);
    }
}

Rect ParticleSystem::LocalBounds() const {
    if (particles.empty()) return {};
    Vector2 low = particles.front().position, high = low;
    float largest = 0;
    for (const Particle& particle : particles) {
        low = Min(low, particle.position);
        high = Max(high, particle.position);
        largest = std::max(largest, particle.size);
    }
    // Starts at 1, so a curve that only shrinks particles does not make the bounds smaller.
    float grown = 1;
    for (const Curve::Key& key : sizeOverLife.Keys()) grown = std::max(grown, key.value);
    return Rect::FromCorners(low, high).Grown(largest * grown * 2);
}

// In the world's space the positions need no further placement.
Rect ParticleSystem::Bounds() const { return worldSpace ? LocalBounds() : Renderer::Bounds(); }

const Sprite* ParticleSystem::Shown(const Particle& particle) const {
    if (frames.empty()) return sprite.Get();
    const auto now = static_cast<size_t>(particle.age / particle.lifetime * static_cast<float>(frames.size()));
    // A particle can be thrown with an age beyond a very short lifetime: 0.04 of 0.02 seconds with
    // 4 frames gives 8, which is held at the last frame, 3.
    return frames[randomFrame ? particle.frame % frames.size() : std::min(now, frames.size() - 1)].Get();
}

void ParticleSystem::Draw(Painter& painter, const Affine& view) {
    const Affine place = worldSpace ? view : view * Object()->Placement();
    UseMaterial(painter);
    for (const Particle& particle : particles) {
        const float life = particle.age / particle.lifetime;
        const Color color = colorOverLife == Gradient() ? particle.color : particle.color * colorOverLife.At(life);
        const float high = particle.size * (sizeOverLife.Empty() ? 1 : sizeOverLife.At(life));
        if (color.a <= 0 || high <= 0) continue;
        const Sprite* shown = Shown(particle);
        const Vector2 pixels = shown ? shown->PixelSize() : Vector2::One;
        // The size is the height; the width follows the sprite's proportions. A sprite of 32 x 16
        // pixels at height 0.5 and a factor of 1 is 1 wide.
        const Vector2 drawn{widthFactor * high * pixels.x / pixels.y, high};
        // The flight's angle is taken anew for each drawing, so particles turn as gravity bends
        // their path.
        const float turn = particle.rotation + (faceFlight ? Angle(particle.velocity) : 0);
        const Vector2 right = turn == 0 ? Vector2::Right : Rotate(Vector2::Right, turn);
        UseSprite(painter, shown);
        const Affine placed = place * Affine(right, {-right.y, right.x}, particle.position);
        if (const Vector4 cell = particle.cell; shown && cell.z > 0) {
            // A cell counts its y from below, the sheet from above, hence the subtraction: {0.5,
            // 0, 0.5, 0.5} gives 0.5 to 1 both ways, the lower right quarter.
            const Rect whole = shown->GetTexture()->Part();  // its first row is on top
            const Rect part =
                Rect::FromCorners(whole.At({cell.x, 1 - cell.y - cell.w}), whole.At({cell.x + cell.z, 1 - cell.y}));
            painter.Quad(placed, Rect::Around(pivot * drawn, drawn), part, TintOf(color));
        } else {
            DrawSprite(painter, placed, Rect::Around(pivot * drawn, drawn), shown, TintOf(color));
        }
    }
}

void ParticleBurst::Describe(TypeBuilder<ParticleBurst>& t) {
    t.Fields<&ParticleBurst::time, &ParticleBurst::count, &ParticleBurst::cycles, &ParticleBurst::interval>();
}

void ParticleSystem::Describe(TypeBuilder<ParticleSystem>& t) {
    using P = ParticleSystem;
    t.Base<Renderer>();
    // Only settings are listed; state, time, owed and the particles belong to the run and stay
    // out.
    t.Fields<&P::duration, &P::loop, &P::playOnEnable, &P::startDelay, &P::simulationSpeed, &P::realTime,
             &P::worldSpace, &P::most, &P::whenStopped, &P::rate, &P::bursts, &P::shape, &P::shapeSize, &P::direction,
             &P::speed, &P::lifetime, &P::size, &P::rotation, &P::spin, &P::startColor, &P::startColorTo, &P::gravity,
             &P::drag, &P::sizeOverLife, &P::colorOverLife, &P::widthFactor, &P::pivot, &P::faceFlight, &P::sprite,
             &P::frames, &P::randomFrame>();
    t.Operations<&P::Play, &P::Stop, &P::StopAndClear>();
}
REGISTER_COMPONENT(ParticleSystem);

// Throw treats a shape that is neither Point, Edge nor Box as a disc, so a new one needs a branch
// there.
void Describe(EnumBuilder<ParticleShape>& e) {
    e.Values<ParticleShape::Point, ParticleShape::Circle, ParticleShape::Edge, ParticleShape::Box>();
}
void Describe(EnumBuilder<ParticleStop>& e) {
    e.Values<ParticleStop::None, ParticleStop::Deactivate, ParticleStop::Destroy>();
}

}  // namespace engine
