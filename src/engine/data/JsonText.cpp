/*
 * Turns JSON text into a Json tree. The library's parser walks through the text and calls Builder
 * for every value, name and bracket; Builder hands them on to a JsonTree and stops the parser by
 * returning false. A text that fails and is not valid UTF-8 is repaired and read once more from
 * the start.
 */
#include <nlohmann/json.hpp>

#include "engine/base/Text.h"
#include "engine/data/JsonTree.h"

namespace engine {
namespace {

constexpr int MaxDepth = 64;

// Takes what the library reports.
class Builder {
public:
    using number_integer_t = nlohmann::json::number_integer_t;
    using number_unsigned_t = nlohmann::json::number_unsigned_t;
    using number_float_t = nlohmann::json::number_float_t;
    using string_t = nlohmann::json::string_t;
    using binary_t = nlohmann::json::binary_t;

    JsonTree tree;
    std::string problem;

    bool null() { return Put(nullptr); }
    bool boolean(bool value) { return Put(value); }
    bool number_integer(number_integer_t value) { return Put(value); }
    // Whole numbers without a minus sign come here, so those up to 2^64 - 1 stay exact.
    bool number_unsigned(number_unsigned_t value) { return Put(value); }
    bool number_float(number_float_t value, const string_t&) { return Put(value); }
    bool string(string_t& value) { return Put(std::move(value)); }
    // Only the library's binary formats have such values, JSON text has none.
    bool binary(binary_t&) { return false; }

    bool start_object(std::size_t) { return Open(Json::Object()); }
    bool start_array(std::size_t) { return Open(Json::List()); }
    bool end_object() { return Close(); }
    bool end_array() { return Close(); }
    bool key(string_t& value) {
        tree.Name(value);
        return true;
    }

    template <class Failure>
    bool parse_error(std::size_t, const std::string&, const Failure& failure) {
        problem = failure.what();
        // Cuts off the library's own tag in brackets, so the message starts with what went wrong.
        if (const auto end = problem.find("] "); end != std::string::npos) problem.erase(0, end + 2);
        return false;
    }

private:
    bool Put(Json value) {
        tree.Put(std::move(value));
        return true;
    }
    bool Open(Json value) {
        if (tree.Depth() == MaxDepth) {
            // The library does not call parse_error when a callback stops it, so this message
            // stays.
            problem = "nested deeper than 64 levels";
            return false;
        }
        tree.Open(std::move(value));
        return true;
    }
    bool Close() {
        tree.Close();
        return true;
    }
};

}  // namespace

std::optional<Json> ReadJson(std::string_view text, std::string* problem) {
    constexpr auto Format = nlohmann::json::input_format_t::json;
    constexpr bool Whole = true, Comments = true;
    Builder builder;
    bool read = nlohmann::json::sax_parse(text, &builder, Format, Whole, Comments);
    if (!read) {
        // One damaged name must not cost a whole answer.
        if (!IsUtf8(text)) {
            // The first try has left part of a tree and a message, and neither may mix with the
            // second.
            builder = {};
            read = nlohmann::json::sax_parse(RepairUtf8(text), &builder, Format, Whole, Comments);
        }
    }
    if (read) return std::move(builder.tree.root);
    if (problem) *problem = std::move(builder.problem);
    return std::nullopt;
}

}  // namespace engine
