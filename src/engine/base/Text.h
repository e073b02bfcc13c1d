// Everyday work on texts. All texts are UTF-8; bytes that are not count as one character each and do no harm.
// What players read is counted in characters as they see them, never in bytes.
#pragma once
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// In every script: "straße" gives "STRASSE". The language never matters.
std::string Upper(std::string_view text);
std::string Lower(std::string_view text);
bool EqualIgnoringCase(std::string_view a, std::string_view b);
bool ContainsIgnoringCase(std::string_view text, std::string_view part);
// Below, at or above 0, in the order of a dictionary: "a" "B" "é" "f". For lists that players read.
int CompareForReading(std::string_view a, std::string_view b);

// Without the white space at both ends.
std::string_view Trim(std::string_view text);
bool IsBlank(std::string_view text);  // empty, or nothing but white space
// Empty parts are kept, so "a,,b" gives three and an empty text one.
std::vector<std::string> Split(std::string_view text, char separator);
std::vector<std::string> Split(std::string_view text, std::string_view separator);
std::string Join(std::span<const std::string> parts, std::string_view separator);
std::string Replace(std::string_view text, std::string_view part, std::string_view with);

// Characters as a player sees them: a letter with its accents or a composed emoji is one.
int CharacterCount(std::string_view text);
std::string FirstCharacters(std::string_view text, int count);
// The text itself, or its first characters and "..." when it has more.
std::string Shorten(std::string_view text, int count);
// Places in the text, in bytes, before which a new line may begin; Thai and Chinese are broken rightly too.
std::vector<int> LineBreaks(std::string_view text);

// Reads the character number at position and moves on behind it; a bad byte gives 0xFFFD.
char32_t NextCodePoint(std::string_view text, size_t& position);
void AppendCodePoint(std::string& text, char32_t code);
bool IsUtf8(std::string_view text);
// Each bad byte becomes the replacement character.
std::string RepairUtf8(std::string_view text);

// The length in 16-bit units, in which servers and stored files count.
int Utf16Length(std::string_view text);
// UTF-16 little-endian without a mark before it, and back; an odd last byte is dropped.
std::string ToUtf16Bytes(std::string_view text);
std::string FromUtf16Bytes(std::string_view bytes);

}  // namespace engine
