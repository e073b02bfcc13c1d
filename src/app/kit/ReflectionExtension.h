// Members of described objects by their paths, also inside of what they hold or refer to, for tools:
//
//     ReflectionExtension::GetDeepValue(card, "song.songName");
//     ReflectionExtension::SetDeepValue(card, "stars.Array.data[2]", star);
//
// A path that leads nowhere reads as none and changes nothing. An element that its list lacks throws
// std::out_of_range.
#pragma once
#include "app/Room.h"
#include "engine/scene/Component.h"

namespace app::kit {

// An object and the description that fits it.
struct DescribedObject {
    const Type* type = nullptr;
    void* place = nullptr;

    explicit operator bool() const { return type; }
    static DescribedObject Of(Tracked* object);  // none for a class that is not registered
};

class ReflectionExtension {
public:
    static bool IsMemberPathCorrect(const Ref<Tracked>& targetObject, std::string_view memberName);
    // An empty path gives the object itself. An operation is run, and gives nothing.
    static Value GetDeepValue(const Ref<Tracked>& targetObject, std::string_view memberPath);
    static void SetDeepValue(const Ref<Tracked>& targetObject, std::string_view memberName, const Value& value);
    static void InvokeDeep(const Ref<Tracked>& targetObject, std::string_view memberName);
};

}  // namespace app::kit
