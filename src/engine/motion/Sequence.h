// Several tweens, pauses and calls, one after the other or side by side.
//
//     Sequence(this)
//         .Append(ScaleTo(badge, 1.2f, 0.1f))
//         .Join(FadeTo(glow, 1, 0.1f))
//         .Wait(0.5f)
//         .Call(this, &View::Leave);
//
// It is a tween itself, with all that one can: loops, delays, names, another sequence as its part. A tween is given
// to it complete, with its options; from then on it belongs to the sequence. Calls run when they are passed forwards,
// those of the same moment in the order in which they were added.
#pragma once
#include "engine/motion/Tween.h"

namespace engine {

class Sequence : public Tween {
public:
    Sequence() = default;  // none
    explicit Sequence(const Ref<Tracked>& owner);

    const Sequence& Append(const Tween& tween) const;
    // Beside what was added last.
    const Sequence& Join(const Tween& tween) const;
    const Sequence& Insert(float at, const Tween& tween) const;
    const Sequence& Wait(float seconds) const;
    template <class O, class F>
    const Sequence& Call(const O& owner, F function) const {
        return AddCall(-1, {owner, std::move(function)});
    }
    template <class O, class F>
    const Sequence& CallAt(float at, const O& owner, F function) const {
        return AddCall(at, {owner, std::move(function)});
    }

    float Length() const;  // of one pass

private:
    const Sequence& Put(double at, const Tween& tween) const;
    const Sequence& AddCall(float at, Handler<void()> call) const;  // below 0: at the end
};

}  // namespace engine
