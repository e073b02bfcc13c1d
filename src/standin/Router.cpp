/*
 * Finds the route for a call by comparing segments of the path. All the ranking is done when a
 * route is added: the list is kept sorted, so Find can take the first route that fits. On the way
 * it stores in the call what the placeholders stood for.
 */
#include "standin/Router.h"

#include "engine/base/Text.h"

namespace standin {
namespace {

using Segments = std::vector<std::string>;

// The order matters: Add sorts by these values, and the smaller one wins.
enum class SegmentKind { Exact, One, Rest };

// Empty segments are dropped, so "/top//7/" and "top/7" are the same, and "/" has none.
Segments SegmentsOf(std::string_view path) {
    auto segments = Split(path, '/');
    std::erase(segments, "");
    return segments;
}

SegmentKind KindOf(const std::string& segment) {
    if (!segment.starts_with('{')) return SegmentKind::Exact;
    return segment.ends_with("...}") ? SegmentKind::Rest : SegmentKind::One;
}

// The names in braces do not count: "{id}" and "{name}" would fit the same paths, while "top" and
// "{id}" may stand side by side.
bool AreAlike(const std::string& a, const std::string& b) {
    return KindOf(a) == SegmentKind::Exact ? a == b : KindOf(a) == KindOf(b);
}

std::optional<Fields> Match(const Segments& pattern, const Segments& path) {
    Fields parts;
    for (std::size_t i = 0; i < pattern.size(); ++i) {
        const auto& segment = pattern[i];
        const auto kind = KindOf(segment);
        if (kind == SegmentKind::Rest) {
            // The 5 are the two braces and the three dots. When the path is used up, i equals its
            // size and the part is empty.
            parts.emplace_back(segment.substr(1, segment.size() - 5), Join(std::span(path).subspan(i), "/"));
            return parts;
        }
        if (i == path.size() || (kind == SegmentKind::Exact && segment != path[i])) return {};
        if (kind == SegmentKind::One) parts.emplace_back(segment.substr(1, segment.size() - 2), path[i]);
    }
    // A path that goes on after the pattern does not fit: "/top/7/x" is not "/top/{id}".
    return pattern.size() == path.size() ? std::optional(parts) : std::nullopt;
}

}  // namespace

void Router::On(std::string method, std::string_view pattern, Handler handler) {
    Add({.method = std::move(method), .handler = std::move(handler)}, pattern);
}

void Router::Socket(std::string_view pattern, Join join, Refuse refuse) {
    Add({.method = SocketMethod, .join = std::move(join), .refuse = std::move(refuse)}, pattern);
}

// The list is kept with the most exact routes first.
void Router::Add(Route route, std::string_view pattern) {
    route.segments = SegmentsOf(pattern);
    for (const auto& other : routes)
        if (other.method == route.method && std::ranges::equal(other.segments, route.segments, AreAlike))
            throw std::logic_error("The route " + route.method + " " + std::string(pattern) + " is there twice");
    // Goes before the first route that is less exact: "top/7" before "top/{id}", and that before
    // "{name...}". Routes of equal kinds stay in the order in which they were added.
    const auto place = std::ranges::find_if(routes, [&](const Route& other) {
        return std::ranges::lexicographical_compare(route.segments, other.segments, {}, KindOf, KindOf);
    });
    routes.insert(place, std::move(route));
}

const Router::Route* Router::Find(std::string_view method, Call& call) const {
    const auto path = SegmentsOf(call.path);
    for (const auto& route : routes) {
        auto parts = route.method == method ? Match(route.segments, path) : std::nullopt;
        if (!parts) continue;
        call.parts = std::move(*parts);
        return &route;
    }
    return nullptr;
}

}  // namespace standin
