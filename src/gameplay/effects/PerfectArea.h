// The mark across the lanes at which a tile is hit perfectly: a line or a band, tinted by the song's mood, or the line
// of one season. A theme puts a copy of the template "PerfectArea" in the place of its own line, and picks the look.
#pragma once
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class SpriteRenderer;
}
namespace app {
struct Message;
}

namespace gameplay {

class PerfectLine;
class PerfectZone;

class PerfectArea : public Component {
public:
    using Sprites = std::vector<Asset<Sprite>>;

    void SetupPerfectZone(const Sprites& moodChangeBgs);
    // What hangs below the theme's line moves here.
    void SetupPerfectLine(const Ref<SceneObject>& line, const Sprites& moodChangeBgs);
    // For each background its hue and saturation at that brightness; white for one that is missing.
    static std::vector<Color> TintsOf(const Sprites& backgrounds, float value);

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<PerfectArea>& t);

private:
    void ShowOnly(const Ref<Component>& look);
    void OnChangeSprite(const app::Message& message);
    void ShowHalloweenLine(int index);

    Ref<PerfectLine> _perfectLine;
    Ref<PerfectZone> _perfectZone;
    Ref<SpriteRenderer> _perfectLineHalloween;
    Sprites _halloweenLineSprites;  // by background
    bool _isHalloweenTheme = false;
};

}  // namespace gameplay
