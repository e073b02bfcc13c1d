/*
 * Holds, looks up, changes, merges and compares JSON values. Texts, lists and objects lie on the
 * heap and belong to exactly one Json, so a copy duplicates them and a change of kind builds the
 * new value aside and swaps it in. Members of an object stay in a vector in their order; beyond
 * eight, a hash table of their places is kept beside it and has to follow every change of places.
 * Lookups that find nothing answer with shared constants.
 */
#include "engine/data/Json.h"

#include <charconv>

#include "engine/data/JsonFields.h"

namespace engine {
namespace {

// Lets operator[] and At return a reference even for what is absent, so chained lookups go on
// reading null.
const Json Nothing;
const std::vector<Json> NoItems;

// The double with the fewest digits that still means this float.
double Widen(float value) {
    char digits[32];
    // Without a precision, to_chars writes the fewest digits that lead back to the float: 0.1f
    // gives "0.1", which is then read as the double 0.1.
    const auto end = std::to_chars(digits, std::end(digits), value).ptr;
    double wide = value;
    std::from_chars(digits, end, wide);
    // "Not a number" equals nothing, itself included, and so takes the plain conversion.
    return float(wide) == value ? wide : value;
}

template <class Number>
Number Clamp(double value) {
    if (std::isnan(value)) return 0;
    // The largest int64 becomes 2^63 as a double, one more than fits. Hence >= and not >: a value
    // of exactly 2^63 must not reach the cast, which would be undefined.
    if (value >= double(std::numeric_limits<Number>::max())) return std::numeric_limits<Number>::max();
    if (value <= double(std::numeric_limits<Number>::min())) return std::numeric_limits<Number>::min();
    return Number(value);
}

}  // namespace

std::size_t Json::Fields::Find(std::string_view name) const {
    if (slots.empty()) {
        for (std::size_t i = 0; i < members.size(); ++i)
            if (members[i].name == name) return i;
        return members.size();
    }
    // The table's size is a power of two, so the mask does the work of a remainder.
    const auto mask = slots.size() - 1;
    // A free slot ends the search for an absent name, and there is one because the table is at
    // most half full.
    for (auto slot = std::hash<std::string_view>()(name) & mask; slots[slot]; slot = (slot + 1) & mask)
        if (members[slots[slot] - 1].name == name) return slots[slot] - 1;
    return members.size();
}

Json& Json::Fields::Edit(std::string_view name) {
    const auto place = Find(name);
    if (place < members.size()) return members[place].value;
    if (members.empty()) members.reserve(Few);
    members.push_back({std::string(name), nullptr});
    // Up to eight members Index leaves the table empty. The ninth makes one of 64 slots, which
    // lasts until the 33rd: 66 is more than 64, and the next has 256. `place` is the old count,
    // which is where the new member now lies.
    if (members.size() * 2 > slots.size())
        Index();
    else
        Enter(place);
    return members.back().value;
}

void Json::Fields::Remove(std::size_t place) {
    members.erase(members.begin() + std::ptrdiff_t(place));
    // Every member behind the gap has moved down by one, so the stored places are stale.
    Index();
}

void Json::Fields::Index() {
    slots.clear();
    if (members.size() <= Few) return;
    // A new table is at most a quarter full, which leaves room to grow before Edit makes the next.
    auto size = 4 * Few;
    while (size < members.size() * 4) size *= 2;
    slots.resize(size);
    for (std::size_t i = 0; i < members.size(); ++i) Enter(i);
}

// Does not look for an equal name; Edit comes here only when Find has found none.
void Json::Fields::Enter(std::size_t place) {
    const auto mask = slots.size() - 1;
    auto slot = std::hash<std::string_view>()(members[place].name) & mask;
    while (slots[slot]) slot = (slot + 1) & mask;
    slots[slot] = std::uint32_t(place + 1);
}

Json::Json(float value) : Json(Widen(value)) {}

Json::Json(std::string value) {
    content.text = new std::string(std::move(value));
    kind = Kind::Text;
}

Json Json::List(std::vector<Json> items) {
    Json list;
    list.EditItems() = std::move(items);
    return list;
}

Json Json::List(std::initializer_list<Json> items) { return List(std::vector<Json>(items)); }

Json Json::Object(std::initializer_list<Member> members) {
    Json object;
    // Makes the object even when there are no members; otherwise the result would be null.
    object.EditFields();
    for (const auto& member : members) object.Set(member.name, member.value);
    return object;
}

// For the kinds on the heap, the copied pointer still belongs to `other` until the switch replaces
// it.
Json::Json(const Json& other) : beyondSigned(other.beyondSigned), content(other.content) {
    switch (other.kind) {
        case Kind::Text:
            content.text = new std::string(*other.content.text);
            break;
        case Kind::List:
            content.list = new std::vector<Json>(*other.content.list);
            break;
        case Kind::Object:
            // The hash table can be copied as it is, since it holds places and not pointers.
            content.fields = new Fields(*other.content.fields);
            break;
        default:
            break;
    }
    kind = other.kind;
}

void Json::Free() {
    switch (kind) {
        case Kind::Text:
            delete content.text;
            break;
        case Kind::List:
            delete content.list;
            break;
        case Kind::Object:
            delete content.fields;
            break;
        default:
            break;
    }
}

// Narrowed in two steps: 3,000,000,000 passes Whole unchanged and becomes 2,147,483,647 here.
int Json::Int(int fallback) const { return int(std::clamp<std::int64_t>(Whole(fallback), INT32_MIN, INT32_MAX)); }

std::int64_t Json::Whole(std::int64_t fallback) const {
    if (kind == Kind::Real) return Clamp<std::int64_t>(content.real);
    if (kind != Kind::Whole) return fallback;
    // With beyondSigned set, content.whole has the bits of an unsigned number and would read as
    // negative.
    return beyondSigned ? INT64_MAX : content.whole;
}

std::uint64_t Json::UnsignedWhole(std::uint64_t fallback) const {
    if (kind == Kind::Real) return Clamp<std::uint64_t>(content.real);
    if (kind != Kind::Whole) return fallback;
    return beyondSigned ? std::uint64_t(content.whole) : std::uint64_t(std::max<std::int64_t>(content.whole, 0));
}

double Json::Number(double fallback) const {
    if (kind == Kind::Real) return content.real;
    if (kind != Kind::Whole) return fallback;
    return beyondSigned ? double(std::uint64_t(content.whole)) : double(content.whole);
}

std::size_t Json::Size() const {
    return IsList() ? content.list->size() : IsObject() ? content.fields->members.size() : 0;
}

const std::vector<Json>& Json::Items() const& { return IsList() ? *content.list : NoItems; }

std::span<const Json::Member> Json::Members() const& {
    if (!IsObject()) return {};
    return content.fields->members;
}

const Json& Json::operator[](std::string_view name) const {
    const auto* found = Find(name);
    return found ? *found : Nothing;
}

const Json& Json::At(std::size_t index) const {
    return IsList() && index < content.list->size() ? (*content.list)[index] : Nothing;
}

// The pointer leads into the vector of members, so adding or removing one may leave it dangling.
const Json* Json::Find(std::string_view name) const {
    if (!IsObject()) return nullptr;
    const auto place = content.fields->Find(name);
    return place < content.fields->members.size() ? &content.fields->members[place].value : nullptr;
}

Json::Fields& Json::EditFields() {
    if (!IsObject()) {
        Json object;
        object.content.fields = new Fields;
        object.kind = Kind::Object;
        // The old content leaves with `object` at the end of the block. Should the allocation
        // throw, this value is still unchanged.
        Swap(object);
    }
    return *content.fields;
}

std::vector<Json>& Json::EditItems() {
    if (!IsList()) {
        Json list;
        list.content.list = new std::vector<Json>;
        list.kind = Kind::List;
        Swap(list);
    }
    return *content.list;
}

Json& Json::Edit(std::string_view name) { return EditFields().Edit(name); }
// `value` is a copy of its own, so it may come from this same tree even if Edit moves the members.
Json& Json::Set(std::string_view name, Json value) { return Edit(name) = std::move(value); }
Json& Json::Add(Json item) { return EditItems().emplace_back(std::move(item)); }

bool Json::Remove(std::string_view name) {
    if (!Has(name)) return false;
    content.fields->Remove(content.fields->Find(name));
    return true;
}

void Json::Merge(const Json& changes) {
    if (changes.IsNull()) return;
    if (!IsObject() || !changes.IsObject()) {
        *this = changes;
        return;
    }
    // A null is skipped for a member that exists but still makes an absent one: {"a":1} with
    // {"a":null,"b":null} gives {"a":1,"b":null}.
    for (const auto& [name, value] : changes.Members())
        if (!value.IsNull() || !Has(name)) Edit(name).Merge(value);
}

bool operator==(const Json& a, const Json& b) {
    if (a.IsNumber() && b.IsNumber()) {
        // Compared as integers, because doubles merge neighbours above 2^53. The flag separates -1
        // from 2^64 - 1, which have the same bits.
        if (a.kind == Json::Kind::Whole && b.kind == Json::Kind::Whole)
            return a.content.whole == b.content.whole && a.beyondSigned == b.beyondSigned;
        return a.Number() == b.Number();
    }
    if (a.kind != b.kind || a.Size() != b.Size()) return false;
    switch (a.kind) {
        case Json::Kind::Bool:
            return a.content.truth == b.content.truth;
        case Json::Kind::Text:
            return *a.content.text == *b.content.text;
        case Json::Kind::List:
            return *a.content.list == *b.content.list;
        case Json::Kind::Object:
            // The sizes are equal and names occur once, so finding each member of `a` in `b` is
            // enough.
            return std::ranges::all_of(a.Members(), [&](const Json::Member& member) {
                const auto* other = b.Find(member.name);
                return other && member.value == *other;
            });
        default:
            return true;
    }
}

}  // namespace engine
