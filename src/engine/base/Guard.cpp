/*
 * Logs the exception at hand, except a DeadReference while those are forgiven.
 */
#include "engine/base/Guard.h"

#include <atomic>

#include "engine/base/DeadReference.h"
#include "engine/base/Log.h"

namespace engine {

static std::atomic<bool> forgiven = false;

void ForgiveDeadReferences(bool forgive) { forgiven = forgive; }

void LogCaught() noexcept {
    try {
        // Rethrows to learn the type; with nothing caught this would end the program.
        throw;
    } catch (const DeadReference&) {
        if (!forgiven) Log::Exception(std::current_exception());
    } catch (...) {
        Log::Exception(std::current_exception());
    }
}

}  // namespace engine
