/*
 * Turns scene and template files into trees of objects that have not yet begun to live.
 * ReadTreeFile gives the JSON, and BuildTree hands it to a TreeReader, which makes the objects and
 * components, then moves those that name another parent, and last reads the fields, where links
 * such as "@id" are followed to parts already made. An object may start as a copy of a template's
 * tree, which its own fields and components then change. Templates are built in the same way by
 * ReadTemplate, whose Template owns the tree and frees it.
 */
#include "engine/scene/TreeReader.h"

#include "engine/data/Files.h"
#include "engine/data/Record.h"
#include "engine/scene/Assets.h"
#include "engine/scene/World.h"

namespace engine {

// The folder goes before the bare name: "menu" is looked for as "scenes/menu" and then as "menu".
std::string SceneFile(const std::string& name) {
    for (const auto& place : {"scenes/" + name, name})
        if (auto file = Files::Packaged(place, {".json"}); !file.empty()) return file;
    return {};
}

std::string TemplateFile(const std::string& path) {
    for (const auto& place : {"templates/" + path, path})
        if (auto file = Files::Packaged(place, {".json"}); !file.empty()) return file;
    return {};
}

std::optional<Json> ReadTreeFile(const std::string& file) {
    // An empty path means that no file was found; nothing is logged, so the caller has to say what
    // was missing.
    if (file.empty()) return std::nullopt;
    const auto content = Files::Read(file);
    if (!content) {
        Log::Error(content.message);
        return std::nullopt;
    }
    std::string problem;
    auto json = ReadJson(content.bytes, &problem);
    // Valid JSON with a list or a number at the top is refused too, since the builder looks
    // members up by name.
    if (json && !json->IsObject()) problem = "it holds no object";
    if (!problem.empty()) {
        Log::Error(file + ": " + problem);
        return std::nullopt;
    }
    return json;
}

namespace {

// The object itself, or its first component that fits.
bool PointAt(const ValueType& type, void* value, const SceneObject& object) {
    // The attempt is also the test: point answers false when the reference's type does not suit.
    if (type.holder->point(value, const_cast<SceneObject*>(&object))) return true;
    for (const auto& component : object.Components())
        if (type.holder->point(value, component.Get())) return true;
    return false;
}

}  // namespace

Ref<SceneObject> TemplateTree(const std::string& path) {
    const auto found = Assets::Load<Template>(path);
    if (!found) Log::Error("there is no template " + path);
    return found ? found->Root() : nullptr;
}

bool ReadAssetLink(const ValueType& type, void* value, const std::string& path) {
    if (type.kind == Kind::Asset) {
        const auto asset = Assets::Load(type.type(), path);
        return type.holder->pointAsset(value, asset) && asset;
    }
    // A field of another kind refers into the template's own tree, at its root or a component of
    // that root.
    const auto found = Assets::Load<Template>(path);
    return found && PointAt(type, value, *found->Root());
}

// First all objects and components are made, so that every reference finds its target; then the fields are read.
class TreeReader : Links {
public:
    TreeReader(std::string file, bool isTemplate) : file(std::move(file)), isTemplate(isTemplate) {}

    SceneObject* Build(const Json& json) {
        auto* root = Make(json, nullptr);
        // Moves come before the fields, because a link like "@id/Path" is followed through the
        // final tree.
        for (const auto& [object, path, place] : moved) Move(*object, path, place);
        for (const auto& part : parts) ReadParts(part);
        return root;
    }

    static void SetRoot(Template& asset, SceneObject* root) { asset.root = root; }

private:
    struct Part {
        SceneObject* object;
        Component* component;  // null: the object's own fields
        // Points into the document given to Build, which has to outlive the reading.
        const Json* json;
    };

    void Report(const std::string& problem) const { Log::Error(file + ": " + problem); }

    SceneObject* Make(const Json& json, SceneObject* parent) {
        SceneObject* object = nullptr;
        // The template's tree is copied whole; when it is missing, a plain object takes its place
        // so that the children and fields still have somewhere to go.
        if (const auto path = json["template"].Text(); !path.empty()) {
            if (const auto found = Assets::Load<Template>(path)) {
                object = CopyTree(*found->Root());
            } else {
                Report("there is no template " + path);
            }
        }
        if (!object) object = new SceneObject(json["name"].Text());
        object->isTemplate = isTemplate;
        object->isKept = json["keep"].Bool();
        if (parent) {
            object->parent = parent;
            parent->children.push_back(object);
        }
        // The first object to claim an id keeps it.
        if (const auto id = json["id"].Text(); !id.empty() && !ids.emplace(id, object).second)
            Report("two objects have the id " + id);
        // The path is taken now, while the object still stands where the file has it, for use in a
        // report.
        if (const auto place = json["parent"].Text(); !place.empty()) moved.push_back({object, place, object->Path()});

        parts.push_back({object, nullptr, &json});
        MakeComponents(*object, json["components"]);
        for (const auto& child : json["children"].Items()) Make(child, object);
        return object;
    }

    // Beside a template, a component of a class that it has already changes that one, in order.
    void MakeComponents(SceneObject& object, const Json& list) {
        std::vector<Component*> open = object.components;
        for (const auto& json : list.Items()) {
            const auto name = json["is"].Text();
            const auto* type = Type::Find(name);
            if (!type || !type->Is(typeid(Component))) {
                Report(object.Path() + ": unknown component type " + name);
                continue;
            }
            // Each match is used up: with two components of a class in the template and three in
            // the file, the first two entries change those and the third adds a new one.
            const auto same = std::find_if(open.begin(), open.end(), [&](Component* one) { return one->type == type; });
            Component* component = nullptr;
            if (same != open.end()) {
                component = *same;
                open.erase(same);
            } else {
                component = Add(object, *type);
            }
            if (component) parts.push_back({&object, component, &json});
        }
    }

    Component* Add(SceneObject& object, const Type& type) {
        auto* component = type.make ? dynamic_cast<Component*>(type.make(nullptr)) : nullptr;
        if (!component) {
            Report(object.Path() + ": " + std::string(type.Name()) + " cannot be made");
            return nullptr;
        }
        object.Take(*component, type);
        return component;
    }

    void Move(SceneObject& object, const std::string& link, const std::string& path) {
        auto* parent = dynamic_cast<SceneObject*>(Follow(link));
        // A link to a component gives no parent here, and a parent below the object itself would
        // close the tree into a ring.
        if (!parent || parent->IsChildOf(&object)) {
            Report(path + ": no parent " + link);
            return;
        }
        if (object.parent) std::erase(object.parent->children, &object);
        object.parent = parent;
        parent->children.push_back(&object);
    }

    void ReadParts(const Part& part) {
        ReadRules rules;
        rules.links = this;
        rules.reportUnknown = true;
        rules.source = file + ": " + part.object->Path();
        if (part.component) {
            // MakeComponents has used "is" already; left in, it could be reported as an unknown
            // field.
            const Json fields = Without({"is"}, *part.json);
            rules.source += " " + std::string(part.component->type->Name());
            ReadFields(fields, *part.component->type, part.component, rules);
        } else {
            Json fields = Without({"template", "keep", "id", "parent", "components", "children"}, *part.json);
            // One number is enough where all are equal, or where things are flat.
            if (const Json scale = fields["scale"]; scale.IsNumber())
                fields.Set("scale", Json::List({scale, scale, scale}));
            // A scale of 2 has become 2, 2, 2; an angle of 90 turns into 0, 0, 90, about the last
            // axis alone.
            if (const Json angle = fields["rotation"]; angle.IsNumber())
                fields.Set("rotation", Json::List({0, 0, angle}));
            ReadFields(fields, TypeOf<SceneObject>(), part.object, rules);
        }
    }

    static Json Without(std::initializer_list<std::string_view> names, const Json& object) {
        Json rest = Json::Object();
        for (const auto& member : object.Members())
            if (std::find(names.begin(), names.end(), member.name) == names.end()) rest.Set(member.name, member.value);
        return rest;
    }

    // "@id", "@id/Path/To", and either with ":Type". Without a type it is the object.
    Tracked* Follow(std::string_view link) const {
        // With "@door/Hinge:Joint" the type is "Joint", the id "door" and the path below it
        // "Hinge". Without a colon or slash the searches give npos, and substr then takes the
        // whole rest.
        if (!link.starts_with('@')) return nullptr;
        link.remove_prefix(1);
        const auto colon = link.find(':');
        const auto type = colon == link.npos ? std::string_view() : link.substr(colon + 1);
        const auto place = link.substr(0, colon);
        const auto slash = place.find('/');
        const auto found = ids.find(std::string(place.substr(0, slash)));
        if (found == ids.end()) return nullptr;
        auto* object = found->second;
        if (slash != place.npos) object = object->FindChild(place.substr(slash + 1)).Get();
        if (!object || type.empty()) return object;
        return FindNamed(*object, type);
    }

    // On the object itself first, then anywhere below it.
    static Component* FindNamed(const SceneObject& object, std::string_view name) {
        // Base types are tried too, so a link may name a base class and get the first component
        // derived from it.
        for (auto* component : object.components)
            for (const auto* type = component->type; type; type = type->Base())
                if (type->Name() == name || type->FullName() == name) return component;
        for (auto* child : object.children)
            if (auto* found = FindNamed(*child, name)) return found;
        return nullptr;
    }

    bool Read(const ValueType& type, void* value, const Json& json) override {
        if (json.IsNull()) {
            type.holder->clear(value);
            return true;
        }
        if (!json.IsText()) return false;
        const auto link = json.Text();
        if (!link.starts_with('@')) return ReadAssetLink(type, value, link);
        auto* target = Follow(link);
        if (!target) return false;
        if (type.holder->point(value, target)) return true;
        // The object itself did not suit, so one of its components may; a link that named a
        // component has no such second chance.
        auto* object = dynamic_cast<SceneObject*>(target);
        return object && PointAt(type, value, *object);
    }

    std::string file;
    bool isTemplate;
    std::unordered_map<std::string, SceneObject*> ids;
    std::vector<std::tuple<SceneObject*, std::string, std::string>> moved;
    std::vector<Part> parts;
};

SceneObject* BuildTree(const Json& json, const std::string& file, bool isTemplate) {
    return TreeReader(file, isTemplate).Build(json);
}

// --- templates

Template::~Template() {
    // The tree was never begun, so it is freed without any hook.
    if (auto* tree = root.Get()) World::Get().Free(*tree);
}

void Template::Describe(TypeBuilder<Template>& t) { t.Base<AssetObject>(); }

namespace {

Asset<AssetObject> ReadTemplate(const std::string& path) {
    const auto file = TemplateFile(path);
    const auto json = ReadTreeFile(file);
    if (!json) return nullptr;
    Asset<Template> made(new Template);
    auto* root = BuildTree(*json, file, true);
    // "ui/Button" gives "Button"; without a slash rfind returns npos, which plus one is 0, so the
    // whole path is the name.
    if (root->Name().empty()) root->SetName(path.substr(path.rfind('/') + 1));
    TreeReader::SetRoot(*made, root);
    return made;
}

const AssetReader templates(&TypeOf<Template>, &ReadTemplate);

}  // namespace

Asset<Template> ReadTemplateAnew(const std::string& path) {
    // Reads the file directly instead of asking Assets::Load, so each call makes a tree of its
    // own.
    const auto made = ReadTemplate(path);
    if (made) made->SetName(path);
    return made.As<Template>();
}

}  // namespace engine
