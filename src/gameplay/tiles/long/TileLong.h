// A tile that is kept pressed for as long as its note sounds. Its body stands on the tile's place and is stretched to
// the note's length; the main picture is the head, which is hidden and only keeps size and hit box. Base of all looks
// of held tiles: this class has the length, what can be touched, and the ticks that score while a finger holds it.
#pragma once
#include "engine/base/Color.h"
#include "gameplay/tiles/TileBase.h"

namespace gameplay {

class AlphaGradient;
class BonusScoreInLongTile;
class SpriteGradient;

class TileLong : public TileBase {
public:
    enum class Type { NORMAL = 0, HOLD = 1 };

    // ---- parts of the template; all but the body may be missing

    Ref<SpriteRenderer> spriteLong;  // the body, sliced, with a hit box of its own
    Ref<SpriteRenderer> spriteHold;  // takes the colour of what has been held
    Ref<BonusScoreInLongTile> scoreBonus;
    Ref<SpriteGradient> spriteGradient;
    std::vector<Ref<SpriteRenderer>> blinks;  // tinted during fever
    Color blinkColor{1, 0, 0.945098f};
    Vector2 paddingTile{0.9896544f, 0.995f};  // leaves a thin gap between tiles
    bool isUsePadding = true;

    Type TileType() const { return tileType; }

    void OnCreate() override;
    void Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed, float scale,
               const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) override;
    void SetSize(float sizeX, float sizeY) override;
    void OnHit(const PointerEvent& event) override;
    void Hit(Vector3 position) override;
    void OnHitCompleted() override;
    void DoHitEffect(Vector3 position) override;
    bool IsTotallyOutOfScreen(float bottomY) const override;
    bool IsTouchableAreaOutOfScreen(float bottomY) const override;  // of the head: it is missed with most of it in view
    bool IsYInsideTouchableRange(Vector3 point) const override;
    void LoseEffect() override;
    Vector2 GetSizeRender() const override;
    void SetNewLength(float length) override;
    void OnHoldStop() override { ticks.Stop(); }
    void SetLengthSpriteLong(float length) override;
    void OnCreativeThemeChange(const app::CreativeThemeChangeEventData& drawings) override;

    static void Describe(TypeBuilder<TileLong>& t);

protected:
    static constexpr float PERCENT_FEVER = 0.295f;
    static constexpr float SIZEY_FOR_FEVER = 15;

    void UpdateColors();
    void ShowFever();  // or the body
    bool IsFeverShown() const;
    // Of the two gradients, while so much has been filled, of which the last part lies ahead of the finger.
    void FillFever(float height, float ahead, float whole);
    void CompleteFever();
    float ShareOfTop(float y) const;  // how complete it is when held up to this height

    Ref<HitBox> _colliderLongSprite;
    Ref<AlphaGradient> gradientFever;
    Ref<AlphaGradient> gradientHold;
    Vector2 SizeSpriteLong;

private:
    Type tileType = Type::NORMAL;
    RoutineHandle ticks;
};

}  // namespace gameplay
