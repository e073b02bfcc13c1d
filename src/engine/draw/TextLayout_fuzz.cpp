// Names, messages and song titles come from other players: whatever they hold has to be laid out without harm.
#include "engine/draw/TextLayout.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t size) {
    using namespace engine;
    if (size < 4) return 0;
    TextLayout text;
    text.SetStyle({.bold = bytes[0] % 2 == 1,
                   .size = 20,
                   .smallest = static_cast<float>(bytes[1] % 20),
                   .alignment = Alignment::UpperCenter,
                   .wrap = bytes[0] % 4 < 2,
                   .evenDigits = bytes[0] % 8 < 4,
                   .letterSpacing = bytes[0] % 16 < 8 ? 0 : 0.1f});
    text.SetBox({static_cast<float>(bytes[2]), static_cast<float>(bytes[3])});
    text.SetText({reinterpret_cast<const char*>(bytes) + 4, size - 4});
    const Rect bounds = text.Bounds();
    if (!(bounds.width >= 0 && bounds.height >= 0)) __builtin_trap();
    text.Quads(1);
    return 0;
}
