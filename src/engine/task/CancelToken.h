// How work that waits learns that nobody wants its result any more. Who may end the work keeps a CancelSource and
// hands out its token; a wait that was given the token then throws Cancelled, at the latest one frame later.
//
//     CancelSource limit(LifeToken());           // ends with this component, too
//     limit.CancelAfter(10);
//     co_await Seconds(fadeTime, limit.Token());
#pragma once
#include <atomic>
#include <exception>
#include <memory>

#include "engine/base/Ref.h"

namespace engine {

// A type of its own, so that a time-out and a failure are told apart. Nobody logs it.
struct Cancelled : std::exception {
    const char* what() const noexcept override { return "cancelled"; }
};

class CancelSource;

// May be read on any thread.
class CancelToken {
public:
    CancelToken() = default;  // never cancelled
    // Cancelled as soon as the object is destroyed.
    static CancelToken LifeOf(const Ref<Tracked>& object);

    bool Cancelled() const;
    void ThrowIfCancelled() const {
        if (Cancelled()) throw engine::Cancelled();
    }
    // Whether it can ever be cancelled.
    explicit operator bool() const { return object.Number() != 0 || state; }

private:
    friend CancelSource;
    struct State;

    Ref<Tracked> object;
    std::shared_ptr<const State> state;
};

// Copies are the same source.
class CancelSource {
public:
    CancelSource() : CancelSource(CancelToken()) {}
    explicit CancelSource(const CancelToken& outer);  // cancelled along with it

    void Cancel();
    void CancelAfter(double realSeconds);
    bool Cancelled() const { return Token().Cancelled(); }
    CancelToken Token() const;

private:
    std::shared_ptr<CancelToken::State> state;
};

}  // namespace engine
