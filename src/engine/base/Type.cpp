/*
 * Keeps the list of registered classes and fills in the description of each type when it is first
 * asked for. Registrations link themselves into a list while the program loads; lookups by name or
 * base walk it and call the stored function, which leads to Described. That runs the type's own
 * describe function once, under a lock, and then reads the class's bases and their offsets from
 * the C++ runtime's type information. Casts and base checks work from those parts, lookups of
 * fields and operations from the lists that the builders filled.
 */
#include "engine/base/Type.h"

#include <cxxabi.h>

#include <cstdlib>

#include "engine/base/Log.h"

namespace engine {

namespace {

// One lock for all descriptions: a type may describe its base while it is described itself.
std::recursive_mutex& DescribeLock() {
    // Made at first use, so it is ready even for a type that is described while statics of other
    // sources are still being constructed.
    static std::recursive_mutex lock;
    return lock;
}

// Constant initialization sets this before any registration's constructor runs. The order of
// constructors across sources is open, and a later initialization would wipe out what was already
// linked.
constinit TypeRegistration* lastRegistration = nullptr;

// Sizes are compared first because std::equal reads as many characters of b as a has. The
// characters are unsigned because tolower is undefined for negative values other than EOF.
bool SameText(std::string_view a, std::string_view b) {
    return a.size() == b.size() && std::equal(a.begin(), a.end(), b.begin(), [](unsigned char x, unsigned char y) {
               return std::tolower(x) == std::tolower(y);
           });
}

// Adds the class itself, then its bases depth first, with offsets summed from the outermost
// object: a base at 16 inside of which another lies at 8 gives 24 for the inner one. A base that
// is skipped takes its own bases with it.
template <class Parts>
void CollectParts(const std::type_info& id, std::ptrdiff_t offset, Parts& parts) {
    parts.push_back({&id, offset});
    // The runtime uses this kind for one public, non-virtual base at offset zero, so the offset is
    // passed on unchanged.
    if (const auto* single = dynamic_cast<const abi::__si_class_type_info*>(&id)) {
        CollectParts(*single->__base_type, offset, parts);
    } else if (const auto* many = dynamic_cast<const abi::__vmi_class_type_info*>(&id)) {
        for (unsigned i = 0; i < many->__base_count; ++i) {
            const auto& base = many->__base_info[i];
            if (base.__is_virtual_p() || !base.__is_public_p()) continue;  // no fixed place, or not ours to know
            CollectParts(*base.__base_type, offset + base.__offset(), parts);
        }
    }
}

bool IsTemplate(const std::type_info& type) {
    // The demangler allocates the name with malloc, hence free. If it fails the name is null and
    // the type counts as no template.
    const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                      std::free);
    return name && std::strchr(name.get(), '<');
}

// Templates between the two, such as those of singletons, have no description and are passed over.
bool IsDirectBase(const std::type_info& derived, const std::type_info& base) {
    // Goes on through templates but stops at any other class. With A : Single<A> and Single<A> :
    // Tracked, Tracked is a direct base of A; with a plain class between them it is not.
    const auto leadsTo = [&](const std::type_info& next) {
        return next == base || (IsTemplate(next) && IsDirectBase(next, base));
    };
    if (const auto* single = dynamic_cast<const abi::__si_class_type_info*>(&derived))
        return leadsTo(*single->__base_type);
    if (const auto* many = dynamic_cast<const abi::__vmi_class_type_info*>(&derived))
        for (unsigned i = 0; i < many->__base_count; ++i)
            if (leadsTo(*many->__base_info[i].__base_type)) return true;
    return false;
}

}  // namespace

// Links itself in front, so the list runs from the last registered to the first. The list keeps
// the address, so a registration must live as long as the program; REGISTER_TYPE makes it static.
TypeRegistration::TypeRegistration(std::string_view fullName, const Type& (*type)())
    : fullName(fullName), type(type), next(lastRegistration) {
    lastRegistration = this;
}

const Type& Type::Described() {
    // Once described, a type is read without the lock. This acquire pairs with the release below,
    // so whoever sees true also sees the finished lists.
    if (isDescribed.load(std::memory_order_acquire)) return *this;
    std::scoped_lock lock(DescribeLock());
    if (isDescribed.load(std::memory_order_relaxed)) return *this;
    // Emptied before the work starts: if the description asks for its own type again, the same
    // thread passes the recursive lock, finds nothing to run and gets the unfinished type instead
    // of recursing without end.
    if (auto* work = std::exchange(describe, nullptr)) {
        work(*this);
        CollectParts(id, 0, parts);
        isDescribed.store(true, std::memory_order_release);
    }
    return *this;
}

// Puts what the base has in front of the type's own entries, even those added earlier. The
// execution order is overwritten, so a type must state its base before an order of its own; an
// afterRead already set is kept.
void Type::TakeBase(const Type& from, std::uint32_t offset) {
    base = &from;
    auto inherited = from.fields;
    // Getters, setters and operations of a base get the part of the object that is the base: all of our bases
    // lie at the start, which is checked here once instead of at each call.
    if (offset != 0) Log::Error("the described base must come first: " + std::string(fullName));
    fields.insert(fields.begin(), inherited.begin(), inherited.end());
    operations.insert(operations.begin(), from.operations.begin(), from.operations.end());
    injected.insert(injected.begin(), from.injected.begin(), from.injected.end());
    executionOrder = from.executionOrder;
    if (!afterRead) afterRead = from.afterRead;
}

// The reference holds until the next field is added, which may move the list, so options must be
// chained at once.
Field& Type::Add(std::string_view member, const ValueType& kind, std::uint32_t offset) {
    return fields.emplace_back(Field{.name = member, .type = &kind, .offset = offset});
}

// The setter is what marks a property: IsMember is false wherever set is not null, and the offset
// stays unused.
Field& Type::Add(std::string_view property, const ValueType& kind, void (*get)(const void*, void*),
                 void (*set)(void*, const void*)) {
    return fields.emplace_back(Field{.name = property, .type = &kind, .get = get, .set = set});
}

void Type::Add(std::string_view operation, const ValueType* parameter, void (*call)(void*, const void*)) {
    operations.push_back({operation, parameter, call});
}

void Type::Add(Dependency dependency) { injected.push_back(std::move(dependency)); }

bool Type::Is(const std::type_info& other) const {
    // Answers for the type itself even while it is being described, when its parts are not yet
    // collected.
    if (id == other) return true;
    for (const auto& part : parts)
        if (*part.id == other) return true;
    return false;
}

// The program has one type_info for each class, so none is looked into: this is asked of every component in frames that
// change the tree.
void* Type::Cast(void* object, const std::type_info& other) const {
    for (const auto& part : parts)
        if (part.id == &other) return static_cast<char*>(object) + part.offset;
    return nullptr;
}

std::vector<const std::type_info*> Type::Interfaces() const {
    std::vector<const std::type_info*> interfaces;
    for (const auto& part : parts) {
        bool isBase = *part.id == typeid(Tracked);
        // Starts at this type, so the class itself is left out along with its stated bases. A
        // template between two of them is in no description and does appear in the result.
        for (const auto* above = this; above && !isBase; above = above->base) isBase = *part.id == above->id;
        if (!isBase) interfaces.push_back(part.id);
    }
    return interfaces;
}

// A class's own members hide those of its bases, so the search begins at the end.
const Field* Type::FindField(std::string_view name) const {
    const auto found =
        std::find_if(fields.rbegin(), fields.rend(), [&](const Field& field) { return field.name == name; });
    return found == fields.rend() ? nullptr : &*found;
}

const Operation* Type::FindOperation(std::string_view name) const {
    const auto found = std::find_if(operations.rbegin(), operations.rend(),
                                    [&](const engine::Operation& operation) { return operation.name == name; });
    return found == operations.rend() ? nullptr : &*found;
}

// Where enumerators share a number, the one stated first gives the name. NumberOf does not turn
// the digits back into a number.
std::string Type::NameOf(std::int64_t number) const {
    for (const auto& enumerator : enumerators)
        if (enumerator.number == number) return std::string(enumerator.name);
    return std::to_string(number);
}

std::optional<std::int64_t> Type::NumberOf(std::string_view name, bool ignoreCase) const {
    for (const auto& enumerator : enumerators)
        if (enumerator.name == name || (ignoreCase && SameText(enumerator.name, name))) return enumerator.number;
    return std::nullopt;
}

namespace {

using Names = std::unordered_map<std::string_view, std::vector<TypeRegistration*>>;

const Names& RegisteredNames() {
    // Built at the first lookup and never again, so a class registered after that is not found by
    // name.
    static const Names names = [] {
        Names made;
        for (auto* one = lastRegistration; one; one = one->next) {
            const auto full = one->fullName;
            // Cutting at the bracket first keeps colons of template arguments out:
            // "ui::List<gameplay::Tile>" is also entered as "List<gameplay::Tile>". A name without
            // a namespace is entered once.
            const auto colon = full.substr(0, full.find('<')).rfind(':');
            made[full].push_back(one);
            if (colon != full.npos) made[full.substr(colon + 1)].push_back(one);
        }
        return made;
    }();
    return names;
}

}  // namespace

const Type* Type::Find(std::string_view name) {
    const auto found = RegisteredNames().find(name);
    if (found == RegisteredNames().end()) return nullptr;
    if (found->second.size() > 1) {
        Log::Error("several classes are named " + std::string(name) + ": use the full name");
        return nullptr;
    }
    return &found->second.front()->type();
}

// Describes every registered type on the way, as the bases are known only then. The base itself is
// among the results if it is registered.
std::vector<const Type*> Type::FindAll(const std::type_info& base) {
    std::vector<const Type*> found;
    for (auto* one = lastRegistration; one; one = one->next)
        if (const auto& type = one->type(); type.Is(base)) found.push_back(&type);
    // The list runs backwards, so this restores the order of registration.
    std::reverse(found.begin(), found.end());
    return found;
}

void Type::CheckAll() {
    std::unordered_set<std::string_view> names;
    for (auto* one = lastRegistration; one; one = one->next) {
        if (!names.insert(one->fullName).second) Log::Error("registered twice: " + std::string(one->fullName));
        const auto& type = one->type();
        // Catches a skipped level: if C derives from B and B from A, C may not state A, or it
        // would miss what B describes.
        if (type.base && !IsDirectBase(type.id, type.base->id))
            Log::Error(std::string(type.fullName) + " states a base that it does not derive from directly");
        // Without a stated base, a tracked class must reach Tracked directly or through templates;
        // otherwise a class between them has been left unsaid.
        if (!type.base && type.Is(typeid(Tracked)) && !IsDirectBase(type.id, typeid(Tracked)))
            Log::Error(std::string(type.fullName) + " does not state its base");
    }
}

}  // namespace engine
