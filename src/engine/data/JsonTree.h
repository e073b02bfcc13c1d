// A JSON tree that grows from its first value to its last, for those who meet its values one after the other.
#pragma once
#include "engine/data/Json.h"

namespace engine {

class JsonTree {
public:
    Json root;

    // Of the next value, within an object.
    void Name(std::string_view next) { name = next; }
    void Put(Json value) { Place(std::move(value)); }
    // An empty list or object: what comes next belongs into it, until it is closed.
    void Open(Json value) { open.push_back(&Place(std::move(value))); }
    void Close() { open.pop_back(); }
    std::size_t Depth() const { return open.size(); }

private:
    // What is open stays in place: nothing is added to what holds it.
    Json& Place(Json value) {
        if (open.empty()) return root = std::move(value);
        return open.back()->IsObject() ? open.back()->Set(name, std::move(value)) : open.back()->Add(std::move(value));
    }

    std::vector<Json*> open;
    std::string name;
};

}  // namespace engine
