// Keeps a sprite of the world in proportion, or lets it fit into or cover the sprite of its parent. It does so once, a
// moment after it is enabled, and whenever it is asked.
#pragma once
#include "engine/scene/Component.h"
#include "ui/navigation/Room.h"

namespace engine {
class SpriteRenderer;
}

namespace navigation {

enum class SpriteAspectType : int { WidthControlHeight = 0, HeightControlWidth = 1, FitParent = 2, EnvelopParent = 3 };
void Describe(EnumBuilder<SpriteAspectType>& e);

class SpriteAspect : public Component {
public:
    void UpdateTransform();
    void UpdateTransform(Vector2 parentBounds);  // in units of the world
    void SetSpriteParent(const Ref<SpriteRenderer>& parentSr) { _parentSr = parentSr; }
    void SetAspectType(SpriteAspectType aspectType) { _aspectType = aspectType; }
    // The local scale that goes with this one of the other axis.
    float HeightBaseOnWidth(float width);
    float WidthBaseOnHeight(float height);

    void OnEnable() override;
    static void Describe(TypeBuilder<SpriteAspect>& t);

private:
    void Apply(std::optional<Vector2> parentBounds);
    Vector2 Fitted(bool isMax, std::optional<Vector2> parentBounds);
    Routine UpdateSoon();

    SpriteAspectType _aspectType = SpriteAspectType::WidthControlHeight;
    float _selfRatio = 1;  // of the scale in the world
    Vector2 _offset;       // taken from a fitted scale
    Ref<SpriteRenderer> _parentSr;
    Ref<SpriteRenderer> _mySr;
    bool _autoUpdate = true;
    RoutineHandle updating;
};

}  // namespace navigation
