/*
 * Keeps the addresses of the running calls and turns them into names and lines only on request.
 * Here walks the stack and stores up to 40 addresses; Place and Text pass them to OwnCalls, which
 * looks them up through libbacktrace and drops the calls that are not to be told.
 */
#include "engine/base/CallStack.h"

#include <cxxabi.h>
#include <unwind.h>

#include <cstdlib>
#include <string_view>
#include <vector>

#include BACKTRACE_HEADER  // lies beside the compiler's own headers, where no search path leads

namespace engine {
namespace {

struct Call {
    std::string function, file;
    int line = 0;
};

// Made once, at the first lookup, and kept, since libbacktrace has no call to free it. The 1
// allows lookups from several threads.
backtrace_state* Symbols() {
    static auto* state = backtrace_create_state(nullptr, 1, [](void*, const char*, int) {}, nullptr);
    return state;
}

// The demangled text comes from malloc, hence the free. What cannot be demangled, such as main,
// stays as it is.
std::string Readable(const char* name) {
    if (!name) return "?";
    int status = 0;
    char* plain = abi::__cxa_demangle(name, nullptr, nullptr, &status);
    std::string text = plain ? plain : name;
    std::free(plain);
    return text;
}

bool IsInner(std::string_view file) { return file.starts_with("engine/base/") && !file.ends_with("_test.cpp"); }

// One address stands for several calls where the compiler has inlined some.
std::vector<Call> OwnCalls(const uintptr_t* addresses, size_t count, size_t limit) {
    std::vector<Call> calls;
    auto add = [](void* data, uintptr_t, const char* path, int line, const char* function) {
        auto& calls = *static_cast<std::vector<Call>*>(data);
        std::string_view file = path ? path : "";
        auto root = file.rfind("/src/");
        if (root == file.npos) return 0;
        file.remove_prefix(root + 5);
        // Inner calls are skipped only until the first call is kept; further out they are told
        // like others.
        if (file.starts_with("..") || (calls.empty() && IsInner(file))) return 0;
        calls.push_back({Readable(function), std::string(file), line});
        return 0;
    };
    // Line tables name only the inlined calls; the one that holds them is in the symbol table.
    auto name = [](void* data, uintptr_t, const char* symbol, uintptr_t, uintptr_t) {
        if (symbol) static_cast<Call*>(data)->function = Readable(symbol);
    };
    auto ignore = [](void*, const char*, int) {};
    for (size_t i = 0; i < count && calls.size() < limit; ++i) {
        auto before = calls.size();
        backtrace_pcinfo(Symbols(), addresses[i], add, ignore, &calls);
        // Without this test back() could be a call of an earlier address, or the list empty.
        if (calls.size() > before) backtrace_syminfo(Symbols(), addresses[i], name, ignore, &calls.back());
    }
    return calls;
}

std::string PlaceOf(const Call& call) { return call.file + ":" + std::to_string(call.line); }

}  // namespace

CallStack CallStack::Here() {
    CallStack stack;
    auto note = [](_Unwind_Context* context, void* data) {
        auto& stack = *static_cast<CallStack*>(data);
        int beforeCall = 0;
        uintptr_t address = _Unwind_GetIPInfo(context, &beforeCall);
        if (!address || stack.count == stack.calls.size()) return _URC_END_OF_STACK;
        // A return address lies behind the call and may belong to the next line; one less falls
        // inside the call.
        stack.calls[stack.count++] = beforeCall ? address : address - 1;
        return _URC_NO_REASON;
    };
    _Unwind_Backtrace(note, &stack);
    return stack;
}

std::string CallStack::Place() const {
    auto own = OwnCalls(calls.data(), count, 1);
    return own.empty() ? "" : PlaceOf(own.front());
}

std::string CallStack::Text() const {
    std::string text;
    for (const auto& call : OwnCalls(calls.data(), count, calls.size()))
        text += (text.empty() ? "" : "\n") + call.function + " (" + PlaceOf(call) + ")";
    return text;
}

}  // namespace engine
