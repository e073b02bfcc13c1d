// Draws a line from flame to flame of two tiles that are to be tapped together. It goes when the first of them is hit.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class SpriteRenderer;
}

namespace gameplay {

class TileBase;

class PairLinks : public Component {
public:
    Ref<SpriteRenderer> line;  // to copy; sliced
    float flameRadius = 0.25f;

    void OnCreate() override;
    void OnLateFrame() override;
    static void Describe(TypeBuilder<PairLinks>& t);

private:
    struct Link {
        Ref<SpriteRenderer> line;
        Ref<TileBase> tile, twin;  // none while it is free

        bool IsNeeded() const;
        void Span(float gapAtFlames) const;
    };

    void OnTileSetup(const Ref<TileBase>& tile);

    std::vector<Link> links;
};

}  // namespace gameplay
