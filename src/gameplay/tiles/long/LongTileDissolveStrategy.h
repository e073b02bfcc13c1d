// What is seen of a held tile that dissolves: TileDissolveEffectHandler times the hold, and a strategy turns the share
// that is left into the tile's form.
#pragma once
#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "gameplay/Room.h"

namespace engine {
class HitBox;
class SpriteRenderer;
}  // namespace engine

namespace gameplay {

class TileLongDefault;
class TileOverlay;

class LongTileDissolveStrategy {
public:
    virtual ~LongTileDissolveStrategy() = default;

    // Collider and line may be none.
    virtual void Initialize(const Ref<TileLongDefault>& tile, const Ref<SpriteRenderer>& body,
                            const Ref<HitBox>& collider, const Ref<SpriteRenderer>& line);
    virtual void OnStartDissolve(Vector3 worldPosition, float noteDuration, const Ref<TileOverlay>& overlay);
    virtual void UpdateDissolveVisuals(float remaining, Vector3 worldPosition) = 0;  // from 1 to 0
    virtual void OnStopDissolve() {}
    virtual void Reset();

    Ref<SpriteRenderer> spriteLong;

protected:
    Ref<TileLongDefault> _tileLongDefault;
    Ref<HitBox> _colliderLongSprite;
    Ref<SpriteRenderer> _spriteLine;
    Ref<TileOverlay> _attachedOverlay;
    // As they were at the press.
    float _originalLength = 0;
    float _lineLengthOffset = 0;  // by which the line is shorter than the body
    float _yOffset = 0;           // of the finger from the tile's lower end
    float _overlayYOffset = 0;    // from its upper end
};

// The tile stays under the finger, and its upper end comes down.
class LongTileSizeBasedDissolveStrategy : public LongTileDissolveStrategy {
public:
    void UpdateDissolveVisuals(float remaining, Vector3 worldPosition) override;
    void OnStopDissolve() override;
};

}  // namespace gameplay
