// Every call from the engine into game code is guarded: what it throws is logged, with the place where it was
// thrown, and the caller goes on with whoever comes next.
#pragma once

namespace engine {

// Only inside a catch block: logs what was caught.
void LogCaught() noexcept;

// After the game has ended, references to what is gone are no news: the guard then keeps quiet about them.
void ForgiveDeadReferences(bool forgive);

// Answers whether the call came to its end.
template <class Call>
bool Guarded(Call&& call) noexcept {
    try {
        call();
        return true;
    } catch (...) {
        LogCaught();
        return false;
    }
}

}  // namespace engine
