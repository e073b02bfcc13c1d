// How a renderer paints what it shows: a shader, such as "Sprite/Flash", and values for its properties. One that came
// from a file or stands in a template is shared by all who name it; a renderer that wants values of its own takes a
// copy (OwnMaterial) or lays a few over it (values), which is cheaper.
#pragma once
#include "engine/draw/Shader.h"
#include "engine/draw/Texture.h"

namespace engine {

class Painter;

// Values by the names of a shader's properties.
class MaterialValues {
public:
    void SetFloat(std::string_view property, float value) { Set(property, {value, 0, 0, 0}); }
    void SetColor(std::string_view property, Color value) { Set(property, {value.r, value.g, value.b, value.a}); }
    void SetVector(std::string_view property, Vector4 value) { Set(property, value); }
    void SetTexture(std::string_view property, const Asset<Texture>& texture);
    void Clear() { entries.clear(); }
    bool IsEmpty() const { return entries.empty(); }

private:
    friend class Material;
    struct Entry {
        std::string property;
        Vector4 value;
        Asset<Texture> texture;
    };
    void Set(std::string_view property, Vector4 value);
    Entry& At(std::string_view property);
    const Entry* Find(std::string_view property) const;

    std::vector<Entry> entries;
};

class Material : public AssetObject {
public:
    explicit Material(std::string_view shaderName);
    static Asset<Material> Make(std::string_view shaderName);
    Asset<Material> Copy() const;

    // As it was asked for, also when there is no such shader; the sprite is then painted plainly.
    const std::string& ShaderName() const { return shaderName; }
    bool Has(std::string_view property) const;

    // Properties that the shader lacks read as 0 or white, and setting them does nothing.
    float GetFloat(std::string_view property) const { return Get(property).x; }
    Color GetColor(std::string_view property) const;
    Vector4 GetVector(std::string_view property) const { return Get(property); }
    Asset<Texture> GetTexture(std::string_view property) const;
    void SetFloat(std::string_view property, float value);
    void SetColor(std::string_view property, Color value);
    void SetVector(std::string_view property, Vector4 value);
    void SetTexture(std::string_view property, const Asset<Texture>& texture);

    // Makes the painter paint so, with some values replaced.
    void Use(Painter& painter, const MaterialValues& replaced = {}) const;

    static void Describe(TypeBuilder<Material>& t);

private:
    Vector4 Get(std::string_view property) const;

    std::string shaderName;
    const Shader* shader;
    MaterialValues values;
};

// What is painted with a material, in the world or on a canvas.
class Painted {
public:
    // None paints the picture in its own colour, which is the quickest by far.
    Asset<Material> material;
    MaterialValues values;  // laid over the material's own, for this one only

    // A copy of the material that nobody else has, made at the first call; none where there is no material.
    Asset<Material> OwnMaterial();

protected:
    void UseMaterial(Painter& painter) const;

private:
    Asset<Material> ownMaterial;  // another one in `material` was set later and is shared
};

}  // namespace engine
