#include <charconv>
#include <nlohmann/json.hpp>

#include "engine/base/Text.h"
#include "engine/data/Json.h"

namespace engine {
namespace {

constexpr int MaxDepth = 64;

// Hangs each value that the library reports into the innermost open list or object.
class Builder {
public:
    using number_integer_t = nlohmann::json::number_integer_t;
    using number_unsigned_t = nlohmann::json::number_unsigned_t;
    using number_float_t = nlohmann::json::number_float_t;
    using string_t = nlohmann::json::string_t;
    using binary_t = nlohmann::json::binary_t;

    Json root;
    std::string problem;

    bool null() { return Put(nullptr); }
    bool boolean(bool value) { return Put(value); }
    bool number_integer(number_integer_t value) { return Put(value); }
    bool number_unsigned(number_unsigned_t value) { return Put(value); }
    bool number_float(number_float_t value, const string_t&) { return Put(value); }
    bool string(string_t& value) { return Put(std::move(value)); }
    bool binary(binary_t&) { return false; }

    bool start_object(std::size_t) { return Open(Json::Object()); }
    bool start_array(std::size_t) { return Open(Json::List()); }
    bool end_object() { return Close(); }
    bool end_array() { return Close(); }
    bool key(string_t& value) {
        name = std::move(value);
        return true;
    }

    template <class Failure>
    bool parse_error(std::size_t, const std::string&, const Failure& failure) {
        problem = failure.what();
        if (const auto end = problem.find("] "); end != std::string::npos) problem.erase(0, end + 2);
        return false;
    }

private:
    Json& Place(Json value) {
        if (open.empty()) return root = std::move(value);
        return open.back()->IsObject() ? open.back()->Set(name, std::move(value)) : open.back()->Add(std::move(value));
    }
    bool Put(Json value) {
        Place(std::move(value));
        return true;
    }
    bool Open(Json value) {
        if (open.size() == MaxDepth) {
            problem = "nested deeper than 64 levels";
            return false;
        }
        // Stays in place while it is open: nothing is added to what holds it.
        open.push_back(&Place(std::move(value)));
        return true;
    }
    bool Close() {
        open.pop_back();
        return true;
    }

    std::vector<Json*> open;
    std::string name;
};

class Writer {
public:
    explicit Writer(bool indented) : indented(indented) {}
    std::string text;

    void Write(const Json& value) {
        switch (value.GetKind()) {
            case Json::Kind::Null:
                text += "null";
                break;
            case Json::Kind::Bool:
                text += value.Bool() ? "true" : "false";
                break;
            case Json::Kind::Whole:
                if (const auto whole = value.Whole(); whole == INT64_MAX)
                    Digits(value.UnsignedWhole());
                else
                    Digits(whole);
                break;
            case Json::Kind::Real:
                Real(value.Number());
                break;
            case Json::Kind::Text:
                Quoted(value.TextView());
                break;
            case Json::Kind::List:
                Between('[', ']', value.Items(), [&](const Json& item) { Write(item); });
                break;
            case Json::Kind::Object:
                Between('{', '}', value.Members(), [&](const Json::Member& member) {
                    Quoted(member.name);
                    text += indented ? ": " : ":";
                    Write(member.value);
                });
                break;
        }
    }

private:
    void Digits(auto number) {
        char digits[32];
        text.append(digits, std::to_chars(digits, std::end(digits), number).ptr);
    }

    void Real(double number) {
        if (std::isnan(number)) {
            text += "\"NaN\"";
        } else if (std::isinf(number)) {
            text += number > 0 ? "\"Infinity\"" : "\"-Infinity\"";
        } else {
            const auto start = text.size();
            Digits(number);
            if (text.find_first_of(".e", start) == std::string::npos) text += ".0";
        }
    }

    void Quoted(std::string_view value) {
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

    void Escaped(char c) {
        constexpr std::string_view Signs = "\"\\\b\f\n\r\t", Letters = "\"\\bfnrt";
        text += '\\';
        if (const auto place = Signs.find(c); place != std::string_view::npos) {
            text += Letters[place];
        } else {
            text += c < 0x10 ? "u000" : "u001";
            text += "0123456789abcdef"[c & 15];
        }
    }

    void Between(char start, char end, const auto& all, const auto& write) {
        text += start;
        ++depth;
        for (const auto& one : all) {
            if (&one != &*all.begin()) text += ',';
            NewLine();
            write(one);
        }
        --depth;
        if (!all.empty()) NewLine();
        text += end;
    }

    void NewLine() {
        if (!indented) return;
        text += '\n';
        text.append(std::size_t(depth) * 4, ' ');
    }

    bool indented;
    int depth = 0;
};

std::string WriteText(const Json& value, bool indented) {
    Writer writer(indented);
    writer.Write(value);
    return std::move(writer.text);
}

}  // namespace

std::optional<Json> ReadJson(std::string_view text, std::string* problem) {
    constexpr auto Format = nlohmann::json::input_format_t::json;
    constexpr bool Whole = true, Comments = true;
    Builder builder;
    bool read = nlohmann::json::sax_parse(text, &builder, Format, Whole, Comments);
    if (!read) {
        // One damaged name must not cost a whole answer.
        if (!IsUtf8(text)) {
            builder = {};
            read = nlohmann::json::sax_parse(RepairUtf8(text), &builder, Format, Whole, Comments);
        }
    }
    if (read) return std::move(builder.root);
    if (problem) *problem = std::move(builder.problem);
    return std::nullopt;
}

std::string Json::Write() const { return WriteText(*this, false); }
std::string Json::WriteIndented() const { return WriteText(*this, true); }

}  // namespace engine
