// Moves a value over some time: places, colours, sizes, or any number.
//
//     MoveTo(star, target, 0.5f).With(Ease::OutBack).Delay(0.2f).OnComplete(this, &View::ShowNext);
//     FadeTo(glow, 1, 0.3f).From(0).Loop(-1, Loops::BackAndForth);
//     TweenValue(this, 0, coins, 1, &View::ShowCoins);
//     co_await ScaleTo(badge, 1.2f, 0.1f);
//
// The functions that begin one stand beside what they move (ObjectTweens.h and the like). A tween belongs to what it
// moves unless OwnedBy says otherwise; it ends without a word when either has gone, and goes on while it is inactive.
// It begins in the frame after the call, and reads then where it starts from. Nothing ends an older tween of the same
// value: both run on, and whoever wants that one gone kills it.
//
// The variable is only a handle: dropping it changes nothing, and on a tween that has ended every call does nothing.
#pragma once
#include <algorithm>
#include <functional>

#include "engine/base/Curve.h"
#include "engine/base/Handler.h"
#include "engine/motion/Ease.h"
#include "engine/scene/Component.h"

namespace engine {

enum class Loops {
    Restart = 0,
    BackAndForth = 1,
    Incremental = 2,  // each pass goes on from where the last one ended
};

class TweenState;

// What a tween counts with: a number, a place or a colour. A number alone counts for all parts of the others, so that
// ScaleTo(star, 1, 0.2f).From(1.3f) keeps its shape.
struct TweenNumbers {
    TweenNumbers() = default;
    template <class T>
        requires std::is_arithmetic_v<T>
    TweenNumbers(T number) {
        std::ranges::fill(at, static_cast<double>(number));
    }
    TweenNumbers(Vector2 v) : at{v.x, v.y} {}
    TweenNumbers(Vector3 v) : at{v.x, v.y, v.z} {}
    TweenNumbers(Vector4 v) : at{v.x, v.y, v.z, v.w} {}
    TweenNumbers(Color c) : at{c.r, c.g, c.b, c.a} {}

    template <class T>
    T As() const {
        const auto f = [this](int i) { return static_cast<float>(at[i]); };
        if constexpr (std::is_arithmetic_v<T>) {
            return static_cast<T>(at[0]);
        } else if constexpr (std::is_same_v<T, Vector2>) {
            return {f(0), f(1)};
        } else if constexpr (std::is_same_v<T, Vector3>) {
            return {f(0), f(1), f(2)};
        } else {
            return {f(0), f(1), f(2), f(3)};
        }
    }

    double at[4]{};
};

// How a tween reaches its value.
struct TweenTarget {
    TweenNumbers (*get)(const Tracked& object);
    void (*set)(Tracked& object, const TweenNumbers& numbers);
};

class Tween {
public:
    Tween() = default;  // none

    // --- chained behind the call that made it
    // `shape`: see Eased. A sequence is even unless it says otherwise.
    const Tween& With(Ease ease, float shape = 0) const;
    const Tween& With(Curve curve) const;  // from 0 to 1 in 0 to 1
    const Tween& Delay(float seconds) const;
    const Tween& Loop(int times, Loops how = Loops::Restart) const;  // -1: without end
    // Puts the value there at once.
    const Tween& From(const TweenNumbers& start) const;
    // The end is meant from where it starts.
    const Tween& Relative() const;
    // Also while the game stands still.
    const Tween& InRealTime() const;
    const Tween& OwnedBy(const Ref<Tracked>& owner) const;
    const Tween& Named(std::string id) const;  // for KillTweens
    const Tween& Named(std::uint64_t number) const { return Named(std::to_string(number)); }
    // Until it is killed or its owner goes, so that it can be played again.
    const Tween& Kept() const;

    template <class O, class F>
    const Tween& OnStep(const O& owner, F function) const {  // in each frame, with the value set
        return SetOnStep({owner, std::move(function)});
    }
    template <class O, class F>
    const Tween& OnComplete(const O& owner, F function) const {
        return SetOnComplete({owner, std::move(function)});
    }
    // Exactly once, however it ends.
    template <class O, class F>
    const Tween& OnKill(const O& owner, F function) const {
        return SetOnKill({owner, std::move(function)});
    }

    // --- at any time
    const Tween& Pause() const;
    const Tween& Play() const;  // on in its direction
    const Tween& PlayForwards() const;
    const Tween& PlayBackwards() const;
    const Tween& Restart() const;  // from the place where it first started
    // The end values and OnComplete, now; one without end is left alone.
    void Complete() const;
    void Kill(bool complete = false) const;

    bool IsAlive() const { return State() != nullptr; }
    bool IsPlaying() const;
    bool IsComplete() const;  // only one that is kept

protected:
    friend class TweenState;
    friend class Sequence;
    explicit Tween(TweenState& state);
    TweenState* State() const;
    const Tween& SetOnStep(Handler<void()> handler) const;
    const Tween& SetOnComplete(Handler<void()> handler) const;
    const Tween& SetOnKill(Handler<void()> handler) const;

    TweenState* state = nullptr;
    std::uint64_t number = 0;
};

// Lets a routine or task wait until it has ended, or come to rest.
inline detail::FrameWait operator co_await(Tween tween) {
    return detail::FrameWait(Until([tween] { return !tween.IsPlaying(); }));
}

Tween BeginTween(const Ref<Tracked>& object, const TweenTarget& target, const TweenNumbers& to, float seconds);
Tween BeginTween(Handler<void(double)> step, double from, double to, float seconds);

// Any number: the handler gets it in each frame.
template <class O, class F>
Tween TweenValue(const O& owner, double from, double to, float seconds, F step) {
    return BeginTween(Handler<void(double)>(owner, std::move(step)), from, to, seconds);
}

// For writing shortcuts: how to read and how to set the value, as functions without captures.
template <class T, class V, class Get, class Set>
Tween TweenTo(const Ref<T>& object, V to, float seconds, Get, Set) {
    static constexpr TweenTarget target{
        .get = [](const Tracked& tracked) -> TweenNumbers { return Get()(static_cast<const T&>(tracked)); },
        .set = [](Tracked& tracked, const TweenNumbers& numbers) { Set()(static_cast<T&>(tracked), numbers.As<V>()); },
    };
    return BeginTween(object, target, to, seconds);
}
// The same for a member, or for a getter and its setter.
//     return TweenTo<&Image::fillAmount>(image, fillAmount, seconds);
//     return TweenTo<&Slider::Value, &Slider::Set>(slider, value, seconds);
template <auto Get, auto Set = Get, class T, class V>
Tween TweenTo(const Ref<T>& object, V to, float seconds) {
    return TweenTo(
        object, to, seconds, [](const T& o) { return std::invoke(Get, o); },
        [](T& o, V value) {
            if constexpr (std::is_member_object_pointer_v<decltype(Set)>) {
                o.*Set = value;
            } else {
                (o.*Set)(value);
            }
        });
}
// Of the opacity of a colour.
template <auto Color, class T>
Tween TweenAlphaTo(const Ref<T>& object, float alpha, float seconds) {
    return TweenTo(
        object, alpha, seconds, [](const T& o) { return (o.*Color).a; }, [](T& o, float a) { (o.*Color).a = a; });
}

// What moves this component, or this object's place (its rectangle, too), or bears this name. Parts of sequences go
// with their sequence.
void KillTweens(const Ref<Tracked>& target, bool complete = false);
void KillTweens(std::string_view id, bool complete = false);
// Those of the object and of its components.
void KillAllTweens(const Ref<SceneObject>& object, bool complete = false);

}  // namespace engine
