// Small components on tiles and decorations of a theme that follow the song's mood: another picture, other colours, or
// the sky as a texture. Their tables are by mood; a mood without an entry changes nothing.
#pragma once
#include "app/MessageBus.h"
#include "engine/base/Dictionary.h"
#include "engine/draw/Material.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "themes/Room.h"

namespace engine {
class SpriteRenderer;
}
namespace gameplay {
class SpriteGradient;
class TileBase;
}  // namespace gameplay

namespace themes {

class CosmeticController;

// Hears MoodChange, also while its tile lies in the pool. When it is shown and no mood comes at once, it takes the
// background that was shown last.
class MoodChangeHandler : public Component {
public:
    float delayTime = 0.05f;  // seconds

    void OnMoodChange(const app::Message& message);
    void OnCreate() override;
    void OnEnable() override;
    static void Describe(TypeBuilder<MoodChangeHandler>& t);

protected:
    virtual void Apply(int mood) = 0;

private:
    Routine CatchUp();

    bool _isInitialized = false;  // a mood has come since it was shown
};

struct SpriteMoodChangeData {
    Asset<engine::Sprite> Sprite;
    static void Describe(TypeBuilder<SpriteMoodChangeData>& t);
};

struct SpriteMoodChangeMapping {
    Ref<SpriteRenderer> Renderer;
    Dictionary<int, SpriteMoodChangeData> SpriteMoodMapping;

    bool TrySetValue(int mood) const;
    static void Describe(TypeBuilder<SpriteMoodChangeMapping>& t);
};

class TileVisualOnMoodChangeHandler : public MoodChangeHandler {
public:
    Ref<gameplay::TileBase> _tileBase;  // laid out again for its new pictures; may be none
    std::vector<SpriteMoodChangeMapping> _tileSpriteMoodMapping;

    void UpdateVisualMoodChange(int mood);
    static void Describe(TypeBuilder<TileVisualOnMoodChangeHandler>& t);

private:
    void Apply(int mood) override { UpdateVisualMoodChange(mood); }
};

struct MoodColorPair {
    Color top = Color::White;
    Color bottom = Color::White;
    static void Describe(TypeBuilder<MoodColorPair>& t);
};

struct GradientMoodMapping {
    Ref<gameplay::SpriteGradient> SpriteGradient;
    Dictionary<int, MoodColorPair> MoodToColors;

    bool TrySetMood(int mood) const;
    static void Describe(TypeBuilder<GradientMoodMapping>& t);
};

class TileGradientOnMoodChangeHandler : public MoodChangeHandler {
public:
    std::vector<GradientMoodMapping> _gradientMoodMappings;

    void UpdateGradient(int mood);
    void OnCreate() override;
    static void Describe(TypeBuilder<TileGradientOnMoodChangeHandler>& t);

private:
    void Apply(int mood) override { UpdateGradient(mood); }
};

// Hands the theme's background to the material of the renderer beside it, as "_ColorTintTex".
class AutoInjectTintTexture : public Component {
public:
    void UpdateColorTintTexture(const Asset<Texture>& texture);
    void OnMoodChangeSprite(const app::Message& message);
    void OnCreate() override;
    void OnEnable() override;
    static void Describe(TypeBuilder<AutoInjectTintTexture>& t);

private:
    Ref<CosmeticController> _cosmeticController;
    Asset<Material> _material;
};

// Shows the picture that goes with the theme's background.
class ChangeSpriteByEvent : public Component {
public:
    Ref<SpriteRenderer> spriteTile;
    std::vector<Asset<Sprite>> arrSprTile;

    void SetSpriteTile(int index);
    void OnMoodChangeSprite(const app::Message& message) { SetSpriteTile(message.data.Get<int>(-1)); }
    void OnCreate() override;
    static void Describe(TypeBuilder<ChangeSpriteByEvent>& t);
};

}  // namespace themes
