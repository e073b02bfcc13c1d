// `->` on a dead reference cannot be told where it stands, so the place of an exception is noted at the throw:
// the compiler calls __cxa_throw for each, and the program's own definition comes before the library's.
#include "engine/base/Thrown.h"

#include <dlfcn.h>

#include <array>
#include <cstring>
#include <mutex>
#include <typeinfo>

#if __has_feature(address_sanitizer)
#include <sanitizer/asan_interface.h>
#endif

namespace engine {
namespace {

struct Throw {
    const void* object = nullptr;
    CallStack stack;
};

// The last few of all threads: an exception may be kept, carried to the main thread and logged there.
struct RecentThrows {
    std::mutex mutex;
    std::array<Throw, 64> throws;
    size_t next = 0;
};

RecentThrows& Recent() {
    static auto* recent = new RecentThrows;  // outlives every static object
    return *recent;
}

void Note(const void* object) {
    auto stack = CallStack::Here();
    auto& recent = Recent();
    std::lock_guard lock(recent.mutex);
    recent.throws[recent.next++ % recent.throws.size()] = {object, stack};
}

}  // namespace

CallStack ThrownFrom(const std::exception_ptr& thrown) {
    const void* object = nullptr;
    static_assert(sizeof thrown == sizeof object);
    std::memcpy(&object, static_cast<const void*>(&thrown), sizeof object);
    auto& recent = Recent();
    std::lock_guard lock(recent.mutex);
    for (size_t back = 1; back <= recent.throws.size() && back <= recent.next; ++back) {
        const auto& candidate = recent.throws[(recent.next - back) % recent.throws.size()];
        if (candidate.object == object) return candidate.stack;
    }
    return {};
}

}  // namespace engine

extern "C" [[noreturn]] void __cxa_throw(void* object, std::type_info* type, void (*destroy)(void*)) {
    using ThrowFunction = void (*)(void*, std::type_info*, void (*)(void*));
    static const auto next = reinterpret_cast<ThrowFunction>(dlsym(RTLD_NEXT, "__cxa_throw"));
    engine::Note(object);
#if __has_feature(address_sanitizer)
    __asan_handle_no_return();  // the sanitizer's own __cxa_throw, which this one hides, does the same
#endif
    next(object, type, destroy);
    __builtin_unreachable();
}
