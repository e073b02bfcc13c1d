// Builds trees of objects: from scene and template files, and as copies of other trees. What is built is inert
// until World::Begin; the file format is told in data/README.md.
#pragma once
#include <optional>

#include "engine/data/Json.h"
#include "engine/scene/Scenes.h"

namespace engine {

// The packaged file of a scene, "" when there is none.
std::string SceneFile(const std::string& name);
std::string TemplateFile(const std::string& path);  // likewise
// None, with the reason in the log, when the file cannot be read. Callable on any thread.
std::optional<Json> ReadTreeFile(const std::string& file);
// Faults are logged with file and path, and the rest is built all the same.
SceneObject* BuildTree(const Json& json, const std::string& file, bool isTemplate = false);

// The tree of a template; none, with a line in the log, when there is no such template.
Ref<SceneObject> TemplateTree(const std::string& path);

// A template that the cache of assets does not keep: it goes with its last holder, and so do references into it.
Asset<Template> ReadTemplateAnew(const std::string& path);
// What a path in a file means for a field: an asset, or the template from which copies will be made.
bool ReadAssetLink(const ValueType& type, void* value, const std::string& path);

// References inside the original lead to the copy's own parts; shared records stay shared.
SceneObject* CopyTree(SceneObject& original);

}  // namespace engine
