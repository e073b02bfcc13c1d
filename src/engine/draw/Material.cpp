/*
 * Keeps the values of a shader's properties by name and passes them to the painter in the order
 * that the shader lists them. A material reads its own values first and the shader's initial ones
 * after that; Use puts the values of a single renderer before both. ReadMaterial fills a material
 * from a JSON file, by the same setters that game code uses. Painted joins a material with the
 * values laid over it and makes a private copy on demand.
 */
#include "engine/draw/Material.h"

#include "engine/base/Log.h"
#include "engine/base/Type.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/draw/Painter.h"
#include "engine/scene/Assets.h"

namespace engine {

namespace {

// What every material has, whatever its shader: the texture that the shape itself shows, and how an element on a canvas
// goes by the masks around it.
constexpr std::string_view mainTexture = "_MainTex";
constexpr std::string_view maskComparison = "_StencilComp";

}  // namespace

// Finds the entry or adds one, so a name stands in the list once. The reference is good only until
// the next entry is added, which may move the list.
MaterialValues::Entry& MaterialValues::At(std::string_view property) {
    for (Entry& entry : entries)
        if (entry.property == property) return entry;
    return entries.emplace_back(Entry{std::string(property), {}, {}});
}

const MaterialValues::Entry* MaterialValues::Find(std::string_view property) const {
    for (const Entry& entry : entries)
        if (entry.property == property) return &entry;
    return nullptr;
}

void MaterialValues::Set(std::string_view property, Vector4 value) { At(property).value = value; }
// An entry has room for a number and a texture; setting one leaves the other as it was.
void MaterialValues::SetTexture(std::string_view property, const Asset<Texture>& texture) {
    At(property).texture = texture;
}

// With an unknown name the shader is null, which the methods below check for.
Material::Material(std::string_view shaderName) : shaderName(shaderName), shader(Shader::Find(shaderName)) {}

Asset<Material> Material::Make(std::string_view shaderName) { return Asset<Material>(new Material(shaderName)); }

// The values are copied, so later changes to the copy do not reach those who share the first one.
Asset<Material> Material::Copy() const {
    auto copy = Make(shaderName);
    copy->SetName(Name());
    copy->values = values;
    return copy;
}

// The two common names count as present even when the shader does not list them or there is no
// shader, so their values can be set and read back.
bool Material::Has(std::string_view property) const {
    return property == mainTexture || property == maskComparison || (shader && shader->IndexOf(property) >= 0);
}

Vector4 Material::Get(std::string_view property) const {
    if (const auto* entry = values.Find(property)) return entry->value;
    const int index = shader ? shader->IndexOf(property) : -1;
    return index < 0 ? Vector4() : shader->Properties()[static_cast<size_t>(index)].initial;
}

Color Material::GetColor(std::string_view property) const {
    // Without this an unknown property would come out as four zeros, which is a clear black.
    if (!Has(property)) return Color::White;
    const Vector4 v = Get(property);
    return {v.x, v.y, v.z, v.w};
}

Asset<Texture> Material::GetTexture(std::string_view property) const {
    const auto* entry = values.Find(property);
    return entry ? entry->texture : nullptr;
}

void Material::SetFloat(std::string_view property, float value) { SetVector(property, {value, 0, 0, 0}); }
void Material::SetColor(std::string_view property, Color c) { SetVector(property, {c.r, c.g, c.b, c.a}); }
void Material::SetVector(std::string_view property, Vector4 value) {
    // Names that the shader lacks are dropped here, so Use need not deal with them.
    if (Has(property)) values.SetVector(property, value);
}
void Material::SetTexture(std::string_view property, const Asset<Texture>& texture) {
    if (Has(property)) values.SetTexture(property, texture);
}

// Each property takes a place in numbers, textures too: theirs holds the part of the sheet that
// the texture covers. Sheets are counted apart, so with a number, a texture and a colour the
// texture is numbers[1] and sheets[0]. Up to 32 properties and 8 textures are passed on.
void Material::Use(Painter& painter, const MaterialValues& replaced) const {
    if (!shader) return painter.UseShader(nullptr);
    std::array<Vector4, 32> numbers;
    std::array<Sheet*, 8> sheets;
    const auto& properties = shader->Properties();
    const size_t count = std::min(properties.size(), numbers.size());
    size_t textures = 0;
    for (size_t i = 0; i < count; ++i) {
        const auto& property = properties[i];
        const auto* entry = replaced.Find(property.name);
        // An entry in replaced wins as a whole over the material's own of that name.
        if (!entry) entry = values.Find(property.name);
        if (property.kind != Shader::Kind::Texture) {
            numbers[i] = entry ? entry->value : property.initial;
            continue;
        }
        // Without a texture the part is the whole square and the sheet null, but the sheet still
        // takes its place, so that those after it keep theirs.
        const Texture* texture = entry ? entry->texture.Get() : nullptr;
        const Rect part = texture ? texture->Part() : Rect{0, 0, 1, 1};
        numbers[i] = {part.x, part.y, part.width, part.height};
        if (textures < sheets.size()) sheets[textures++] = texture ? texture->OnSheet().Get() : nullptr;
    }
    painter.UseShader(shader, {numbers.data(), count}, {sheets.data(), textures});
}

void Material::Describe(TypeBuilder<Material>& t) { t.Base<AssetObject>(); }

namespace {

// { "shader": "Sprite/Flash", "_FlashColor": "#FFF4DF", "_WhiteIntensity": 0.5, "_NextTex": "light/glow" }
Asset<AssetObject> ReadMaterial(const std::string& path) {
    // The materials folder goes first; the plain path is tried only if nothing is found there.
    std::string file = Files::Packaged("materials/" + path, {".json"});
    if (file.empty()) file = Files::Packaged(path, {".json"});
    if (file.empty()) return nullptr;
    std::string problem;
    const auto json = ReadJson(Files::Read(file).bytes, &problem);
    if (!json) {
        Log::Error(file + ": " + problem);
        return nullptr;
    }
    // An unknown shader is logged, yet the material is still returned and paints without one.
    auto material = Material::Make((*json)["shader"].Text());
    if (!Shader::Find(material->ShaderName()))
        Log::Error(file + ": no shader is named \"" + material->ShaderName() + "\"");
    for (const auto& [name, value] : json->Members()) {
        if (name == "shader") continue;
        // Only logged; the setter below then ignores the value.
        if (!material->Has(name)) Log::Error(file + ": the shader has no \"" + name + "\"");
        if (value.IsNumber()) {
            // The order of the cases counts: text is first tried as a colour, and only what does
            // not read as one is loaded as a texture. Anything else is taken as a row of four
            // numbers.
            material->SetFloat(name, static_cast<float>(value.Number()));
        } else if (const auto color = Color::FromHtml(value.TextView())) {
            material->SetColor(name, *color);
        } else if (value.IsText()) {
            material->SetTexture(name, Assets::Load<Texture>(value.Text()));
        } else {
            const auto number = [&](int i) { return static_cast<float>(value[i].Number()); };
            material->SetVector(name, {number(0), number(1), number(2), number(3)});
        }
    }
    return material;
}

const AssetReader materials(&TypeOf<Material>, &ReadMaterial);

}  // namespace

Asset<Material> Painted::OwnMaterial() {
    // After the first call both members name the same copy, and later calls return it. If another
    // material is set in between, they differ again and that one is copied in turn.
    if (material && material != ownMaterial) material = ownMaterial = material->Copy();
    return material;
}

void Painted::UseMaterial(Painter& painter) const {
    // The values laid over count only along with a material; without one they have no effect.
    if (material) {
        material->Use(painter, values);
    } else {
        painter.UseShader(nullptr);
    }
}

}  // namespace engine
