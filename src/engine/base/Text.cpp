/*
 * Changes the case of UTF-8 texts, compares, cuts, counts and re-encodes them, with ICU for what
 * plain ASCII does not settle. Case changes go through Changed; character and line boundaries come
 * from Walk, on an iterator kept for each thread and kind. Trim, repair and the UTF-16 conversions
 * read through NextCodePoint, which gives 0xFFFD for a bad byte and moves on by one, so broken
 * text never stops their loops.
 */
#include "engine/base/Text.h"

#include <unicode/brkiter.h>
#include <unicode/bytestream.h>
#include <unicode/casemap.h>
#include <unicode/coll.h>
#include <unicode/uchar.h>
#include <unicode/utf8.h>

namespace engine {
namespace {

bool IsAscii(std::string_view text) {
    return std::none_of(text.begin(), text.end(), [](char c) { return c & 0x80; });
}

template <class Change>
std::string Changed(std::string_view text, char first, char last, Change change) {
    std::string result;
    // In ASCII a letter's two cases differ only in bit 0x20: 'a' is 0x61 and 'A' is 0x41. The
    // range check keeps digits and signs from being flipped.
    if (IsAscii(text)) {
        result = text;
        for (char& c : result)
            if (c >= first && c <= last) c ^= 0x20;
        return result;
    }
    icu::StringByteSink<std::string> sink(&result);
    UErrorCode error = U_ZERO_ERROR;
    change(icu::StringPiece(text.data(), static_cast<int>(text.size())), sink, error);
    // On failure the sink may hold half a text, so the caller gets the original back unchanged.
    return U_SUCCESS(error) ? result : std::string(text);
}

// For comparing only, not for showing: "straße" folds to "strasse", and so does "STRASSE" by the
// ASCII way.
std::string Fold(std::string_view text) {
    return Changed(text, 'A', 'Z', [](icu::StringPiece from, icu::ByteSink& to, UErrorCode& error) {
        icu::CaseMap::utf8Fold(0, from, to, nullptr, error);
    });
}

// Walks the boundaries of a UTF-8 text, from the first one behind its start; stops when visit says no.
template <class Visit>
void Walk(icu::BreakIterator& iterator, std::string_view text, Visit visit) {
    UErrorCode error = U_ZERO_ERROR;
    UText view = UTEXT_INITIALIZER;
    utext_openUTF8(&view, text.data(), static_cast<int64_t>(text.size()), &error);
    iterator.setText(&view, error);
    if (U_SUCCESS(error)) {
        iterator.first();
        // Boundaries are byte offsets, since the view is UTF-8. An empty text gives DONE at once,
        // and visit is never called.
        for (int at = iterator.next(); at != icu::BreakIterator::DONE && visit(at);) at = iterator.next();
    }
    utext_close(&view);
}

using MakeIterator = icu::BreakIterator*(const icu::Locale&, UErrorCode&);

// An iterator must not be shared between threads, and making one takes long.
template <MakeIterator* make>
icu::BreakIterator& Iterator() {
    // Each instantiation has its own variable, so character and line iterators do not take each
    // other's place.
    static thread_local const std::unique_ptr<icu::BreakIterator> iterator = [] {
        UErrorCode error = U_ZERO_ERROR;
        return std::unique_ptr<icu::BreakIterator>(make(icu::Locale::getRoot(), error));
    }();
    return *iterator;
}

bool IsSpace(char32_t code) { return u_isUWhiteSpace(static_cast<UChar32>(code)); }

// Low byte first: 0xD83D is stored as 3D D8.
void AppendUnit(std::string& bytes, uint32_t unit) {
    bytes += static_cast<char>(unit & 255);
    bytes += static_cast<char>(unit >> 8);
}

}  // namespace

std::string Upper(std::string_view text) {
    return Changed(text, 'a', 'z', [](icu::StringPiece from, icu::ByteSink& to, UErrorCode& error) {
        icu::CaseMap::utf8ToUpper("", 0, from, to, nullptr, error);
    });
}

std::string Lower(std::string_view text) {
    return Changed(text, 'A', 'Z', [](icu::StringPiece from, icu::ByteSink& to, UErrorCode& error) {
        icu::CaseMap::utf8ToLower("", 0, from, to, nullptr, error);
    });
}

bool EqualIgnoringCase(std::string_view a, std::string_view b) { return a == b || Fold(a) == Fold(b); }

bool ContainsIgnoringCase(std::string_view text, std::string_view part) {
    // An empty part is found at 0 and so counts as contained.
    return Fold(text).find(Fold(part)) != std::string::npos;
}

int CompareForReading(std::string_view a, std::string_view b) {
    UErrorCode error = U_ZERO_ERROR;
    static const std::unique_ptr<const icu::Collator> collator(icu::Collator::createInstance("en_US", error));
    // Without a collator the order is that of the bytes, which still sorts consistently.
    if (!collator) return a.compare(b);
    return collator->compareUTF8(icu::StringPiece(a.data(), static_cast<int>(a.size())),
                                 icu::StringPiece(b.data(), static_cast<int>(b.size())), error);
}

std::string_view Trim(std::string_view text) {
    while (!text.empty()) {
        size_t next = 0;
        if (!IsSpace(NextCodePoint(text, next))) break;
        text.remove_prefix(next);
    }
    while (!text.empty()) {
        // Goes back over trail bytes to where the last character may begin; U+3000 is E3 80 80, so
        // two steps.
        size_t last = text.size() - 1;
        while (last > 0 && U8_IS_TRAIL(text[last])) --last;
        size_t end = last;
        // The character must end exactly at the end of the text. In " \x80" the search lands on
        // the blank, which ends one byte early; without this check the bad byte would be cut off
        // with it.
        if (!IsSpace(NextCodePoint(text, end)) || end != text.size()) break;
        text.remove_suffix(text.size() - last);
    }
    return text;
}

bool IsBlank(std::string_view text) { return Trim(text).empty(); }

std::vector<std::string> Split(std::string_view text, char separator) {
    return Split(text, std::string_view(&separator, 1));
}

std::vector<std::string> Split(std::string_view text, std::string_view separator) {
    std::vector<std::string> parts;
    // An empty separator would be found at 0 forever without shortening the text; it leaves the
    // text whole instead.
    if (!separator.empty()) {
        for (size_t at; (at = text.find(separator)) != text.npos; text.remove_prefix(at + separator.size()))
            parts.emplace_back(text.substr(0, at));
    }
    // What follows the last separator is added even when empty, so the result has at least one
    // part.
    parts.emplace_back(text);
    return parts;
}

std::string Join(std::span<const std::string> parts, std::string_view separator) {
    std::string text;
    for (const std::string& part : parts) {
        // Asks for the first part by its address, not by whether text is still empty: an empty
        // first part must be followed by a separator too.
        if (&part != parts.data()) text += separator;
        text += part;
    }
    return text;
}

std::string Replace(std::string_view text, std::string_view part, std::string_view with) {
    // Matches are taken from the left and what is put in is not searched again: "aaa" with "aa"
    // replaced by "b" gives "ba".
    return part.empty() ? std::string(text) : Join(Split(text, part), with);
}

int CharacterCount(std::string_view text) {
    // FirstCharacters takes the same short cut, so that both agree on what one character is.
    if (IsAscii(text)) return static_cast<int>(text.size());
    int count = 0;
    Walk(Iterator<icu::BreakIterator::createCharacterInstance>(), text, [&](int) { return ++count; });
    return count;
}

std::string FirstCharacters(std::string_view text, int count) {
    if (count <= 0) return {};
    size_t end = text.size();
    if (IsAscii(text)) {
        end = std::min<size_t>(end, count);
    } else {
        Walk(Iterator<icu::BreakIterator::createCharacterInstance>(), text, [&](int at) {
            // Ends up at the last boundary visited: with characters of 18 and 3 bytes, a count of
            // 2 visits 18, then 21 and stops. A text with fewer characters ends at its own size.
            end = at;
            return --count > 0;
        });
    }
    return std::string(text.substr(0, end));
}

std::string Shorten(std::string_view text, int count) {
    std::string start = FirstCharacters(text, count);
    // Fewer bytes mean that something was cut. The dots come on top of count.
    return start.size() < text.size() ? start + "..." : start;
}

std::vector<int> LineBreaks(std::string_view text) {
    std::vector<int> places;
    Walk(Iterator<icu::BreakIterator::createLineInstance>(), text, [&](int at) {
        // The end of the text is a boundary too, but no line begins there.
        if (at < static_cast<int>(text.size())) places.push_back(at);
        return true;
    });
    return places;
}

// The position must lie within the text.
char32_t NextCodePoint(std::string_view text, size_t& position) {
    const auto* bytes = reinterpret_cast<const uint8_t*>(text.data());
    const size_t start = position, size = text.size();
    UChar32 code;
    U8_NEXT(bytes, position, size, code);
    if (code >= 0) return code;
    // U8_NEXT may pass several bytes of a broken sequence at once. Going back to the second one
    // makes E4 BD without its third byte give 0xFFFD twice, one for each byte.
    position = start + 1;
    return 0xFFFD;
}

void AppendCodePoint(std::string& text, char32_t code) {
    // The macro below checks nothing, so surrogates and numbers beyond Unicode are replaced first.
    if (code > 0x10FFFF || (code >= 0xD800 && code < 0xE000)) code = 0xFFFD;
    char bytes[4];
    int length = 0;
    U8_APPEND_UNSAFE(bytes, length, code);
    text.append(bytes, length);
}

bool IsUtf8(std::string_view text) {
    const auto* bytes = reinterpret_cast<const uint8_t*>(text.data());
    for (size_t at = 0, size = text.size(); at < size;) {
        UChar32 code;
        // NextCodePoint would not do here: its 0xFFFD for a bad byte looks like a real U+FFFD in
        // the text.
        U8_NEXT(bytes, at, size, code);
        if (code < 0) return false;
    }
    return true;
}

std::string RepairUtf8(std::string_view text) {
    std::string result;
    result.reserve(text.size());
    for (size_t at = 0; at < text.size();) AppendCodePoint(result, NextCodePoint(text, at));
    return result;
}

int Utf16Length(std::string_view text) {
    int length = 0;
    for (size_t at = 0; at < text.size();) length += NextCodePoint(text, at) > 0xFFFF ? 2 : 1;
    return length;
}

std::string ToUtf16Bytes(std::string_view text) {
    std::string bytes;
    // Enough for every text: no input byte yields more than two bytes of output.
    bytes.reserve(text.size() * 2);
    for (size_t at = 0; at < text.size();) {
        const uint32_t code = NextCodePoint(text, at);
        if (code > 0xFFFF) {
            // 0xD7C0 is 0xD800 less 0x10000 >> 10, which saves a subtraction. U+1F600 gives 0xD7C0
            // + 0x7D = 0xD83D, then 0xDC00 + 0x200 = 0xDE00.
            AppendUnit(bytes, 0xD7C0 + (code >> 10));
            AppendUnit(bytes, 0xDC00 + (code & 0x3FF));
        } else {
            AppendUnit(bytes, code);
        }
    }
    return bytes;
}

std::string FromUtf16Bytes(std::string_view bytes) {
    const auto unit = [bytes](size_t at) -> uint32_t {
        // Reads 0 behind the end, so a high surrogate in last place finds no partner.
        return at + 1 < bytes.size() ? static_cast<uint8_t>(bytes[at]) | static_cast<uint8_t>(bytes[at + 1]) << 8 : 0;
    };
    std::string text;
    for (size_t at = 0; at + 1 < bytes.size(); at += 2) {
        uint32_t code = unit(at);
        const uint32_t next = unit(at + 2);
        if (code >= 0xD800 && code < 0xDC00 && next >= 0xDC00 && next < 0xE000) {
            // D83D DE00 gives 0x10000 + 0xF400 + 0x200 = 0x1F600; the extra step then passes the
            // second unit.
            code = 0x10000 + ((code - 0xD800) << 10) + (next - 0xDC00);
            at += 2;
        }
        // A surrogate left without its partner becomes 0xFFFD here.
        AppendCodePoint(text, code);
    }
    return text;
}

}  // namespace engine
