// A JSON value as a tree that keeps the order of its members: settings, saves, scene files and
// answers of servers are read into it and written from it. Most code wants a record of its own
// instead and calls ReadRecord (Record.h), which also converts; the tree answers only what is there:
//
//     const auto settings = ReadJson(text);
//     if (settings && (*settings)["isDevMode"].Bool()) ...
//
// Reading never throws: an absent member is null, and a value of another kind gives the fallback.
// Trees are plain values and may be used on any thread.
#pragma once
#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Json {
public:
    // Whole numbers have 64 bits, all others are doubles.
    enum class Kind : std::uint8_t { Null, Bool, Whole, Real, Text, List, Object };
    struct Member;

    Json() = default;
    Json(std::nullptr_t) {}
    Json(std::same_as<bool> auto value) : kind(Kind::Bool) { content.truth = value; }
    Json(std::integral auto value)
        requires(!std::same_as<decltype(value), bool>)
        : kind(Kind::Whole), beyondSigned(value > 0 && std::uint64_t(value) > std::uint64_t(INT64_MAX)) {
        content.whole = std::int64_t(value);
    }
    Json(double value) : kind(Kind::Real) { content.real = value; }
    Json(float value);  // 0.1f becomes 0.1, not 0.10000000149011612
    Json(std::string value);
    Json(std::string_view value) : Json(std::string(value)) {}
    Json(const char* value) : Json(std::string(value)) {}

    static Json List(std::initializer_list<Json> items = {});
    static Json List(std::vector<Json> items);
    static Json Object(std::initializer_list<Member> members = {});

    Json(const Json& other);
    Json(Json&& other) noexcept { Swap(other); }
    Json& operator=(Json other) noexcept {
        Swap(other);
        return *this;
    }
    ~Json() {
        if (kind >= Kind::Text) Free();
    }

    Kind GetKind() const { return kind; }
    bool IsNull() const { return kind == Kind::Null; }
    bool IsBool() const { return kind == Kind::Bool; }
    bool IsNumber() const { return kind == Kind::Whole || kind == Kind::Real; }
    bool IsText() const { return kind == Kind::Text; }
    bool IsList() const { return kind == Kind::List; }
    bool IsObject() const { return kind == Kind::Object; }

    bool Bool(bool fallback = false) const { return IsBool() ? content.truth : fallback; }
    // A fraction is cut off; what is out of range gives the nearest number that fits.
    int Int(int fallback = 0) const;
    std::int64_t Whole(std::int64_t fallback = 0) const;
    std::uint64_t UnsignedWhole(std::uint64_t fallback = 0) const;
    double Number(double fallback = 0) const;
    std::string Text(std::string_view fallback = {}) const { return std::string(TextView(fallback)); }
    std::string_view TextView(std::string_view fallback = {}) const { return IsText() ? *content.text : fallback; }

    // Items of a list, members of an object; none for all other kinds.
    std::size_t Size() const;
    const std::vector<Json>& Items() const&;
    std::span<const Member> Members() const&;
    void Items() && = delete;  // a loop would walk over what is gone
    void Members() && = delete;

    // What is not there reads as null.
    const Json& operator[](std::string_view name) const;
    const Json& operator[](std::integral auto index) const { return At(std::size_t(index)); }
    const Json& At(std::size_t index) const;
    bool Has(std::string_view name) const { return Find(name) != nullptr; }
    const Json* Find(std::string_view name) const;

    // Changes. Whatever is not an object (or list) yet becomes an empty one first.
    Json& Set(std::string_view name, Json value);  // in place, or behind the others; gives the stored value
    Json& Edit(std::string_view name);             // the member itself, made as null when absent
    Json& Add(Json item);                          // gives the stored item
    std::vector<Json>& EditItems();
    bool Remove(std::string_view name);

    // Lays `changes` over this tree: objects member by member, everything else whole, and null changes nothing.
    void Merge(const Json& changes);

    // Invalid UTF-8 is replaced, so any text can be written. Infinite numbers and "not a number"
    // become texts, which records read back.
    std::string Write() const;
    std::string WriteIndented() const;
    // Texts as they are, everything else as JSON.
    std::string ToText() const { return IsText() ? *content.text : Write(); }

    // Objects are equal whatever the order of their members, numbers whatever their kind.
    friend bool operator==(const Json& a, const Json& b);

private:
    struct Fields;
    union Content {
        bool truth;
        std::int64_t whole;
        double real;
        std::string* text;
        std::vector<Json>* list;
        Fields* fields;
    };

    void Swap(Json& other) noexcept {
        std::swap(kind, other.kind);
        std::swap(beyondSigned, other.beyondSigned);
        std::swap(content, other.content);
    }
    void Free();
    Fields& EditFields();

    Kind kind = Kind::Null;
    bool beyondSigned = false;  // a whole number above the signed range
    Content content{};
};

struct Json::Member {
    std::string name;
    Json value;
};

// None for a text that is not one JSON value, or one nested deeper than 64 levels; `problem` then tells
// why, with line and column. Comments are read over, a comma behind the last member is a fault.
// Of two members with the same name the later one counts.
std::optional<Json> ReadJson(std::string_view text, std::string* problem = nullptr);

}  // namespace engine
