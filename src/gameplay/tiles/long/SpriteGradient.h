// Colours a sprite from its lower to its upper edge, by pairs that have names: a theme's moods, the colours that the
// remote config sets for held tiles. Sprites with the same upper colour share one material, and with it the lower
// colour that was set last: many tiles, few changes while drawing.
#pragma once
#include "engine/base/Color.h"
#include "engine/base/Dictionary.h"
#include "engine/draw/Material.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class SpriteRenderer;
}

namespace gameplay {

class SpriteGradient : public Component {
public:
    static constexpr const char* DEFAULT = "default";
    static constexpr const char* TOP_COLOR = "_TopColor";
    static constexpr const char* BOT_COLOR = "_BottomColor";
    static constexpr const char* SHADER_NAME = "Custom/SpriteGradient";

    struct ColorInfo {
        std::string name;
        std::vector<Color> colors;  // below, above
        Color holdColor;            // of the part that has been held
        static void Describe(TypeBuilder<ColorInfo>& t);
    };

    bool autoRefreshDefault = false;  // takes materialName's pair by itself
    Color top = Color::White;
    Color bottom = Color::White;
    std::string materialName = DEFAULT;  // the pair taken last
    std::vector<ColorInfo> colorInfos;
    Ref<SpriteRenderer> spriteRenderer;  // the one beside it when unset

    // A name without a pair keeps the colours.
    void Refresh(const std::string& name);
    void SetColorAndApply(Color newTop, Color newBottom);
    const ColorInfo* GeInfoColorByName(std::string_view name) const;
    static Asset<Material> GetMaterialByName(Color color);
    // For a sprite whose next picture has colours of its own.
    static void TakeOff(const Ref<SpriteRenderer>& coloured);

    void OnStart() override;
    static void Describe(TypeBuilder<SpriteGradient>& t);

private:
    bool FindRenderer();
    void Apply();
};

}  // namespace gameplay
