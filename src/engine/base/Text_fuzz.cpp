// Patterns and dates come from translators, servers and saved files: none may crash, hang or grow without limit.
#include "engine/base/DateTime.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"

using namespace engine;

// Any broken promise aborts, which the fuzzer reports together with the input.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    const std::string text(reinterpret_cast<const char*>(data), size);
    const auto date = DateTime::Parse(text);
    // Whatever parses must survive being written and parsed again.
    if (date && DateTime::Parse(ToText(*date, "o"), DateTime::Zoned::KeepUtc) != *date) std::abort();
    if (const auto span = Span::Parse(text); span && Span::Parse(ToText(*span)) != *span) std::abort();
    if (const auto number = ParseDouble(text); number && ParseDouble(ToText(*number)) != *number) std::abort();

    const std::string formatted = Format(text, -1234.5678, 1e300, date.value_or(DateTime::Latest()), Span{-1}, "é");
    // Room for the fixed arguments, plus a thousand bytes for each byte of the pattern.
    if (formatted.size() > 1000 + size * 1000) std::abort();
    // Compared with the repaired text, since bad bytes come back as U+FFFD.
    if (FromUtf16Bytes(ToUtf16Bytes(text)) != RepairUtf8(text)) std::abort();
    if (Utf16Length(text) < CharacterCount(text)) std::abort();
    // Unlike repair, cutting must keep bad bytes as they are.
    if (FirstCharacters(text, CharacterCount(text)) != text) std::abort();
    // These need only return.
    Trim(text), Upper(text), Lower(text), LineBreaks(text);
    return 0;
}
