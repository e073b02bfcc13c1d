/*
 * Gives a sprite a shader material with an upper and a lower colour. Refresh looks a pair up by
 * name and SetColorAndApply takes one directly; both end in Apply, which mixes in the sprite's
 * alpha and picks the material. The materials stand in one shared list, keyed by the upper colour,
 * so a new lower colour reaches every sprite that has the same upper one.
 */
#include "gameplay/tiles/long/SpriteGradient.h"

#include "engine/base/Static.h"
#include "engine/draw/SpriteRenderer.h"

namespace gameplay {

namespace {

struct SharedMaterial {
    Color top;
    Asset<Material> material;
};
Static<std::vector<SharedMaterial>> materialDict;

// Compares by squared distance, so the limit is a distance of 0.00001. One step of 1/255 in a
// channel gives about 0.000015 when squared, and is written.
void SetIfChanged(Material& material, const char* property, Color color) {
    const Color now = material.GetColor(property);
    const float r = now.r - color.r, g = now.g - color.g, b = now.b - color.b, a = now.a - color.a;
    if (r * r + g * g + b * b + a * a >= 1e-10f) material.SetColor(property, color);
}

}  // namespace

void SpriteGradient::OnStart() {
    if (FindRenderer() && autoRefreshDefault) Refresh(materialName);
}

bool SpriteGradient::FindRenderer() {
    if (!spriteRenderer) spriteRenderer = GetComponent<SpriteRenderer>();
    return spriteRenderer != nullptr;
}

// Points into colorInfos, so the result holds only until that list changes. Null when no name
// matches.
const SpriteGradient::ColorInfo* SpriteGradient::GeInfoColorByName(std::string_view name) const {
    const auto found = std::ranges::find(colorInfos, name, &ColorInfo::name);
    return found == colorInfos.end() ? nullptr : &*found;
}

Asset<Material> SpriteGradient::GetMaterialByName(Color color) {
    const auto found = std::ranges::find(*materialDict, color, &SharedMaterial::top);
    if (found != materialDict->end()) return found->material;
    return materialDict->emplace_back(color, Material::Make(SHADER_NAME)).material;
}

void SpriteGradient::Refresh(const std::string& name) {
    if (!FindRenderer()) return;
    materialName = name;
    // colors[0] is the lower one. A pair with a single colour changes bottom and keeps the top
    // from before.
    if (const auto* info = GeInfoColorByName(name)) {
        if (!info->colors.empty()) bottom = info->colors[0];
        if (info->colors.size() > 1) top = info->colors[1];
    }
    Apply();
}

void SpriteGradient::SetColorAndApply(Color newTop, Color newBottom) {
    if (!FindRenderer()) return;
    top = newTop;
    bottom = newBottom;
    Apply();
}

void SpriteGradient::Apply() {
    // White leaves the picture as it is, and so does no material, which is quicker.
    const bool isPlain = top == Color::White && bottom == Color::White;
    // The product stays in the fields: at a sprite alpha of 0.5 an opaque pair comes to 0.5, and
    // to 0.25 if Apply runs again without new colours.
    top.a *= spriteRenderer->color.a;
    bottom.a *= spriteRenderer->color.a;
    if (isPlain) {
        // Only a gradient's own material is taken off; one with another shader stays.
        if (spriteRenderer->material && spriteRenderer->material->ShaderName() == SHADER_NAME)
            spriteRenderer->material = nullptr;
        return;
    }
    const auto material = GetMaterialByName(top);
    SetIfChanged(*material, TOP_COLOR, top);
    SetIfChanged(*material, BOT_COLOR, bottom);
    spriteRenderer->material = material;
}

void SpriteGradient::TakeOff(const Ref<SpriteRenderer>& coloured) {
    if (const auto gradient = coloured->GetComponent<SpriteGradient>()) {
        Destroy(gradient);
        coloured->material = nullptr;
    }
    coloured->color = Color::White;
}

void SpriteGradient::ColorInfo::Describe(TypeBuilder<ColorInfo>& t) {
    t.Fields<&ColorInfo::name, &ColorInfo::colors, &ColorInfo::holdColor>();
}

void SpriteGradient::Describe(TypeBuilder<SpriteGradient>& t) {
    t.Base<Component>();
    t.Fields<&SpriteGradient::autoRefreshDefault, &SpriteGradient::top, &SpriteGradient::bottom,
             &SpriteGradient::materialName, &SpriteGradient::colorInfos, &SpriteGradient::spriteRenderer>();
}
REGISTER_COMPONENT(SpriteGradient);

}  // namespace gameplay
