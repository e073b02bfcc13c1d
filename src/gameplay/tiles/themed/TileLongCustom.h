// Held tiles of themes with a look of their own: a fill that grows up to the finger, particles at the finger, and signs
// that change with the song's mood. They always pay their bonus, and tell of their completion twice.
#pragma once
#include "engine/draw/Sprite.h"
#include "gameplay/tiles/long/TileLong.h"

namespace engine {
class ParticleSystem;
}

namespace gameplay {

class TileLongCustom : public TileLong {
public:
    // ---- parts of the template; all but the fill may be missing
    Ref<SpriteRenderer> spriteEffect;  // the fill, sliced
    Asset<Sprite> s1, s2;              // its picture: of most tiles, of a pair's second one
    bool setSizeTouchEffect = false;   // the particles are scaled like the body
    Ref<SpriteRenderer> spriteLine;    // sliced
    Ref<ParticleSystem> effectTouch;
    Ref<ParticleSystem> effectEndTouch;  // only with useMoodChange
    float distanFillNoteWithTouch = 1;   // how far the fill runs ahead of the finger, in world units

    bool useMoodChange = false;
    std::vector<Asset<Sprite>> moodChangeIcons, moodChangeTouchs, moodChangeLine;
    std::vector<int> mapIndexForIcon{0, 0, 1, 2, 3};  // from a mood to its pictures
    float timeChangeIcon = 0.1f;                      // seconds from the message to the change
    Ref<SpriteRenderer> iconSprite, touchSprite, lineSprite;

    virtual void ChangeBgMainSprite(int index);
    virtual void ResetContent(bool isShow);
    virtual void EndHitEffect();
    virtual void CompleteTile();
    virtual void DoUpdateHitEffect();
    void OnMoodChange(const app::Message& message);

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnReuse() override { shouldUpdateEffect = false; }
    void SetSize(float sizeX, float sizeY) override;
    void SetLengthSpriteLong(float length) override;
    void DoHitEffect(Vector3 position) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnHitCompleted() override;
    float GetCompletePercent() const override { return ShareOfTop(lastUpdatePos.y); }
    void OnCreativeThemeChange(const app::CreativeThemeChangeEventData& drawings) override;
    static void Describe(TypeBuilder<TileLongCustom>& t);

protected:
    void BeginFill(Vector3 position);
    float FollowFinger();          // answers how high the fill has to be
    void LayLine(float belowTop);  // from its own place
    void ShowFillAndLine(bool on);

    bool shouldUpdateEffect = false;
    Vector3 lastUpdatePos;  // the upper end of the fill

private:
    Routine DelayChangeBG(float delay, int index);

    Vector2 posScreen;  // of the press
};

// With a plain object at the finger, and a fill that follows it both ways.
class TileLongIndependenceDay : public TileLongCustom {
public:
    Ref<SceneObject> effectTouch1;

    void DoHitEffect(Vector3 position) override;
    void ResetContent(bool isShow) override;
    void EndHitEffect() override;
    void DoUpdateHitEffect() override;
    static void Describe(TypeBuilder<TileLongIndependenceDay>& t);
};

// With a figure that rides up the tile while it is held.
class TileLongCapybara : public TileLongCustom {
public:
    Ref<SceneObject> _spriteTouchEffect;  // may be none

    void SetActiveTouchEffect(bool on) { Show(_spriteTouchEffect, on); }
    void SetSize(float sizeX, float sizeY) override;
    void SetLengthSpriteLong(float length) override;
    void DoHitEffect(Vector3 position) override;
    void DoUpdateHitEffect() override;
    void EndHitEffect() override;
    static void Describe(TypeBuilder<TileLongCapybara>& t);
};

}  // namespace gameplay
