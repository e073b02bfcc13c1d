/*
 * Numbers layers by their place in one list shared by the whole program; Renderer stores that
 * number and turns it into a name and back for its sortingLayerName property.
 */
#include "engine/draw/Renderer.h"

#include "engine/base/Static.h"

namespace engine {

namespace {

Static<std::vector<std::string>> layerNames{std::vector<std::string>{"Default"}};

}  // namespace

void SortingLayers::SetNames(std::vector<std::string> names) { layerNames = std::move(names); }

// "Default" is 0 wherever it stands in the list, since that is what renderers begin with.
int SortingLayers::NumberOf(std::string_view name) {
    const auto& names = *layerNames;
    const auto found = std::find(names.begin(), names.end(), name);
    const auto middle = std::find(names.begin(), names.end(), "Default");
    // Places are counted from "Default", so layers behind it are negative: {"Back", "Default",
    // "Front"} gives -1, 0 and 1. Without "Default" in the list the first name is 0.
    return found == names.end() ? 0 : static_cast<int>(found - (middle == names.end() ? names.begin() : middle));
}

std::string SortingLayers::NameOf(int number) {
    for (const std::string& name : *layerNames)
        if (NumberOf(name) == number) return name;
    // Reached for a number outside the list, as when a shorter list was set later.
    return "Default";
}

void Renderer::Describe(TypeBuilder<Renderer>& t) {
    t.Base<Component>();
    t.Property<&Renderer::SortingLayerName, &Renderer::SetSortingLayerName>("sortingLayerName");
    t.Fields<&Renderer::sortingLayer, &Renderer::sortingOrder, &Renderer::maskInteraction, &Renderer::material,
             &Renderer::light>();
}

void Describe(EnumBuilder<MaskInteraction>& e) {
    e.Values<MaskInteraction::None, MaskInteraction::VisibleInsideMask, MaskInteraction::VisibleOutsideMask>();
}

}  // namespace engine
