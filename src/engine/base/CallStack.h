// The calls that led to a place in the code. Taking one costs a microsecond or two; names and lines are
// looked up only when somebody asks for text. Only the game's own sources are told, and it begins above
// engine/base: what a text, a reference or the log does inside is never where a fault lies.
#pragma once
#include <array>
#include <cstdint>
#include <string>

namespace engine {

class CallStack {
public:
    static CallStack Here();
    // Reads the program's line tables, which the first to ask for text does otherwise: a fifth of a second and some
    // 40 MB, which stay.
    static void ReadNames() { Here().Place(); }

    std::string Place() const;  // "gameplay/core/ComboProgress.cpp:42", or empty when nothing is known
    std::string Text() const;   // one call a line, the innermost first: "Function (file:line)"

private:
    std::array<uintptr_t, 40> calls;
    uint32_t count = 0;
};

}  // namespace engine
