// Short tiles of themes: with effects of their own, and a sign that changes with the song's mood.
#pragma once
#include "engine/draw/Sprite.h"
#include "gameplay/tiles/short/TileShort.h"

namespace engine {
class ParticleSystem;
}

namespace gameplay {

class TileShortCustom : public TileShort {
public:
    std::vector<ObjectEffectTile> effectObjects;  // at every hit
    std::vector<Ref<SpriteRenderer>> resizeWithMainSprite;
    bool isSetalphaTile = false;  // gone when it is hit

    bool useMoodChange = false;
    std::vector<Asset<Sprite>> moodChangeIcons;
    std::vector<Asset<Sprite>> moodChangeTouchs;
    std::vector<int> mapIndexForIcon{0, 0, 1, 2, 3};  // from a mood to its icon
    float timeChangeIcon = 0.1f;                      // seconds from the message to the change
    Ref<SpriteRenderer> iconSprite;
    Ref<SpriteRenderer> touchSprite;

    virtual void ChangeBgMainSprite(int index);
    void OnMoodChange(const app::Message& message);

    void OnCreate() override;
    void OnEnable() override;
    void Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed, float scale,
               const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) override;
    void SetSize(float sizeX, float sizeY) override;
    void DoHitEffect(Vector3 position) override;
    static void Describe(TypeBuilder<TileShortCustom>& t);

private:
    void FixColliderLayer();
    void ShowIcon(bool on);
    Routine DelayChangeBG(float delay, int index);
};

// Flashes and throws particles.
class TileShortCustomMeow : public TileShort {
public:
    Ref<ParticleSystem> FxHitTile;
    Ref<SpriteRenderer> spriteEffectOverLay;

    void SetBoxSize(float sizeX, float sizeY, float offsetY) override;
    void Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed, float scale,
               const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) override;
    void DoHitEffect(Vector3 position) override;
    static void Describe(TypeBuilder<TileShortCustomMeow>& t);
};

}  // namespace gameplay
