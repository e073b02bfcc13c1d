// Tiles of themes that add one decoration to a plain tile, and are played exactly like it.
#pragma once
#include "gameplay/tiles/long/TileLongDefault.h"
#include "gameplay/tiles/short/TileShort.h"

namespace gameplay {

// Its line ends lower.
class TileLongSquidGame : public TileLongDefault {
public:
    float offsetYDivisor = 1.2f;

    float GetSpriteLineOffsetY() const override { return tileSizeY / offsetYDivisor; }
    static void Describe(TypeBuilder<TileLongSquidGame>& t);
};

// A column of dots stands above its head.
class TileLongAnime : public TileLongDefault {
public:
    Ref<SceneObject> _noteLongDot;  // template

    void SetLengthSpriteLong(float length) override;
    static void Describe(TypeBuilder<TileLongAnime>& t);

private:
    std::vector<Ref<SceneObject>> _noteLongDotList;  // only grows
};

// Round, with a stripe along its middle.
class TileLongCircular : public TileLongDefault {
public:
    Ref<SpriteRenderer> middleLineSprite;

    void SetBoxSize(float sizeX, float sizeY, float offsetY) override;
    void FixHitBoxSize(float sizeX, float sizeY, float offsetY);
    void UpdateTile();
    static void Describe(TypeBuilder<TileLongCircular>& t);
};

// With a sign that fades when it is hit.
class TileShortCapybara : public TileShort {
public:
    Ref<SpriteRenderer> _capyBaraIconDecor;

    void Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed, float scale,
               const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) override;
    void DoHitEffect(Vector3 position) override;
    static void Describe(TypeBuilder<TileShortCapybara>& t);
};

// Vanishes in an effect when it is hit.
class TileShortBoy : public TileShort {
public:
    ObjectEffectTile TapVFX;

    void Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed, float scale,
               const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) override;
    void DoHitEffect(Vector3 position) override;
    static void Describe(TypeBuilder<TileShortBoy>& t);
};

// So does this one, and the dotted line that it hangs on.
class TileShortCircular : public TileShortBoy {
public:
    Ref<SceneObject> dotLine;

    void Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed, float scale,
               const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) override;
    void DoHitEffect(Vector3 position) override;
    static void Describe(TypeBuilder<TileShortCircular>& t);
};

}  // namespace gameplay
