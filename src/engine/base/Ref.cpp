/*
 * Numbers tracked objects from 1 upwards, deletes an owned one when its last hold goes unless it
 * is already gone, and throws for dead references.
 */
#include "engine/base/Ref.h"

#include <string>

namespace engine {

namespace {
std::atomic<std::uint64_t> created{0};
}

Life::Life(Tracked* object) : number(++created), object(object) {}

void Life::Release() {
    if (--holds == 0 && owned && state != State::Gone) delete object;
}

void ThrowDeadReference(std::string_view type, bool wasSet) {
    throw DeadReference(std::string(wasSet ? "destroyed object used: " : "unset reference used: ") += type);
}

}  // namespace engine
