// The members of a JSON object: in their order, and found by a hash of the name once there are many.
// Only Json's own sources see this.
#pragma once
#include "engine/data/Json.h"

namespace engine {

struct Json::Fields {
    std::vector<Member> members;

    // The member's place, or members.size() when it is absent.
    std::size_t Find(std::string_view name) const;
    // The member of this name, made as null behind the others when absent.
    Json& Edit(std::string_view name);
    void Remove(std::size_t place);

private:
    static constexpr std::size_t Few = 8;  // up to here a walk is quicker than a hash

    void Index();
    void Enter(std::size_t place);

    std::vector<std::uint32_t> slots;  // open addressing: place + 1, or 0 where free; at most half full
};

}  // namespace engine
