/*
 * Turns a Json value into text by walking it recursively and appending to one string. Values and
 * names alike pass through Begin, which puts the comma and the line break that belong before them;
 * isNamed, isFirst and depth carry that state from one call to the next. A name therefore has to
 * be followed by its value, and an Open by its Close.
 */
#include "engine/data/JsonWriter.h"

#include <charconv>

#include "engine/base/Text.h"

namespace engine {

void JsonWriter::Put(const Json& value) {
    switch (value.GetKind()) {
        case Json::Kind::Text:
            return PutText(value.TextView());
        case Json::Kind::List:
            Open('[');
            for (const auto& item : value.Items()) Put(item);
            return Close(']');
        case Json::Kind::Object:
            Open('{');
            for (const auto& [name, member] : value.Members()) {
                Name(name);
                Put(member);
            }
            return Close('}');
        default:
            break;
    }
    Begin();
    // Whole() stops at INT64_MAX for larger numbers, so on that result the number is asked for
    // again as unsigned; 18446744073709551615 keeps its digits this way.
    if (value.IsNull())
        text += "null";
    else if (value.IsBool())
        text += value.Bool() ? "true" : "false";
    else if (value.GetKind() == Json::Kind::Real)
        Real(value.Number());
    else if (const auto whole = value.Whole(); whole == INT64_MAX)
        Digits(value.UnsignedWhole());
    else
        Digits(whole);
}

void JsonWriter::PutText(std::string_view value) {
    Begin();
    Quoted(value);
}

void JsonWriter::Name(std::string_view name) {
    Begin();
    Quoted(name);
    text += indented ? ": " : ":";
    isNamed = true;
}

void JsonWriter::Open(char bracket) {
    Begin();
    text += bracket;
    ++depth;
    isFirst = true;
}

void JsonWriter::Close(char bracket) {
    --depth;
    // If isFirst still stands, nothing came since Open, and "[]" stays on one line. Clearing it
    // tells the surrounding list that its next value needs a comma.
    if (!std::exchange(isFirst, false)) NewLine();
    text += bracket;
}

void JsonWriter::Begin() {
    // A value behind its name continues the line, and the outermost value has nothing before it.
    if (std::exchange(isNamed, false) || depth == 0) return;
    if (!std::exchange(isFirst, false)) text += ',';
    NewLine();
}

void JsonWriter::NewLine() {
    if (!indented) return;
    text += '\n';
    text.append(std::size_t(depth) * 4, ' ');
}

void JsonWriter::Digits(auto number) {
    char digits[32];
    text.append(digits, std::to_chars(digits, std::end(digits), number).ptr);
}

void JsonWriter::Real(double number) {
    if (std::isnan(number)) {
        text += "\"NaN\"";
    } else if (std::isinf(number)) {
        text += number > 0 ? "\"Infinity\"" : "\"-Infinity\"";
    } else {
        // 1.0 comes from to_chars as "1"; the ".0" keeps it a real number when it is read again.
        // The search begins at `start`, since earlier text may hold a dot.
        const auto start = text.size();
        Digits(number);
        if (text.find_first_of(".e", start) == std::string::npos) text += ".0";
    }
}

void JsonWriter::Quoted(std::string_view value) {
    text += '"';
    while (!value.empty()) {
        std::size_t plain = 0;
        while (plain < value.size() && value[plain] >= ' ' && value[plain] != '"' && value[plain] != '\\') ++plain;
        text += value.substr(0, plain);
        value.remove_prefix(plain);
        if (value.empty()) break;

        std::size_t end = 0;
        const auto code = NextCodePoint(value, end);
        if (code < 0x80)
            Escaped(value[0]);
        else
            AppendCodePoint(text, code);
        value.remove_prefix(end);
    }
    text += '"';
}

void JsonWriter::Escaped(char c) {
    constexpr std::string_view Signs = "\"\\\b\f\n\r\t", Letters = "\"\\bfnrt";
    text += '\\';
    if (const auto place = Signs.find(c); place != std::string_view::npos) {
        text += Letters[place];
    } else {
        text += c < 0x10 ? "u000" : "u001";
        text += "0123456789abcdef"[c & 15];
    }
}

namespace {

std::string WriteText(const Json& value, bool indented) {
    JsonWriter writer(indented);
    writer.Put(value);
    // A member of a local variable is not moved by itself on return; without std::move the whole
    // text would be copied.
    return std::move(writer.text);
}

}  // namespace

std::string Json::Write() const { return WriteText(*this, false); }
std::string Json::WriteIndented() const { return WriteText(*this, true); }

}  // namespace engine
