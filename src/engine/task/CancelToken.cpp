/*
 * Lets waiting work be cancelled by its source, a deadline, an outer token or the end of an
 * object. A source and its tokens share one State, so a cancel reaches them all; Cancelled looks
 * at it afresh on each call and asks the outer tokens in turn.
 */
#include "engine/task/CancelToken.h"

#include <limits>

#include "engine/base/Time.h"
#include "engine/task/WaitQueue.h"

namespace engine {

struct CancelToken::State {
    CancelToken outer;
    std::atomic<bool> cancelled = false;
    std::atomic<double> deadline = std::numeric_limits<double>::infinity();
};

CancelToken CancelToken::LifeOf(const Ref<Tracked>& object) {
    CancelToken token;
    token.object = object;
    return token;
}

bool CancelToken::Cancelled() const {
    if (object.Number() && !object.Hears()) return true;
    if (!state) return false;
    if (state->cancelled || state->outer.Cancelled()) return true;
    // Without a deadline the clock isn't read.
    return state->deadline < std::numeric_limits<double>::infinity() && Time::Real() >= state->deadline;
}

CancelSource::CancelSource(const CancelToken& outer) : state(std::make_shared<CancelToken::State>()) {
    state->outer = outer;
}

void CancelSource::Cancel() { state->cancelled = true; }

void CancelSource::CancelAfter(double realSeconds) {
    // A later call replaces the deadline, even with a later one.
    state->deadline = Time::Real() + realSeconds - detail::TimeTolerance;
}

CancelToken CancelSource::Token() const {
    CancelToken token;
    token.state = state;
    return token;
}

}  // namespace engine
