/*
 * Parses JSON text, and copies the described members of a record to a map and back, throwing
 * std::invalid_argument for what does not fit.
 */
#include "app/sdk/JsonHelper.h"

namespace app {

Json JsonHelper::Parse(std::string_view json) {
    std::string problem;
    auto tree = ReadJson(json, &problem);
    if (!tree) throw std::invalid_argument("JSON parse error: " + problem);
    return std::move(*tree);
}

ObjectExtensions::Map ObjectExtensions::Members(const Type& type, const void* object) {
    Map map;
    for (const auto& field : type.Fields())
        if (field.IsMember()) map.Set(std::string(field.name), Value::From(*field.type, field.In(object)));
    return map;
}

void ObjectExtensions::SetMembers(const Type& type, void* object, const Map& map) {
    // Goes by the keys of the map: members it does not name keep their values, while one unknown
    // name or unfitting value throws.
    for (const auto& [name, value] : map) {
        const auto* field = type.FindField(name);
        if (!field || !field->IsMember() || !value.ConvertTo(*field->type, field->In(object)))
            throw std::invalid_argument(Format("{0} has no field {1} of that kind", type.Name(), name));
    }
}

}  // namespace app
