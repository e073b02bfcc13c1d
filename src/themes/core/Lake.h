// The lake on which every theme is set, beside the theme's own class: a string hangs into each lane, a shore stands on
// the horizon and is mirrored below it, and lamps that have been played sink into the water. Water and dusk take their
// colours from whichever sky is shown, so any picture will do as one.
#pragma once
#include "app/MessageBus.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "themes/Room.h"

namespace engine {
class SpriteRenderer;
}

namespace themes {

class ThemeController;

class Lake : public Component {
public:
    Ref<SpriteRenderer> sky;        // the theme's background
    Ref<SpriteRenderer> formerSky;  // before it, and gives way
    Ref<SpriteRenderer> water;      // covers what has sunk
    Ref<SpriteRenderer> surface;
    Ref<SceneObject> lights;   // of hits, on the surface
    Ref<SpriteRenderer> dusk;  // in which lamps appear, behind the score
    Ref<SceneObject> string;   // with its children "Line" and "Mark"; copied into the other lanes
    Ref<SceneObject> bank;     // the middle of the horizon
    Ref<SceneObject> snow;     // these two are for showXmasSnow2, where the theme has nothing of its own
    Ref<SceneObject> ice;      // template
    Asset<Sprite> shore;       // stands there, as wide as a phone; may be none

    // A new sky rises from the water, whoever changes the picture. Off for themes that change it in a way of their own:
    // water and dusk then follow the message ChangeSprite.
    bool skyRises = true;
    std::vector<int> openings{0};  // with which of the theme's backgrounds each pass begins
    float seconds = 1.2f;

    struct Colors {
        Color dusk, water;
    };
    static std::optional<Colors> ColorsOf(const Asset<Sprite>& sky);  // none for a picture without a thumbnail
    // Water and dusk go over to the colours of this sky; for what lays a sky of its own over the theme's.
    void TakeColorsOf(const Asset<Sprite>& picture);

    void OnCreate() override;
    void OnStart() override;
    void OnLateFrame() override;
    static void Describe(TypeBuilder<Lake>& t);

private:
    Asset<Sprite> SkyAt(int index) const;  // may be none
    void RaiseShore();
    void HangStrings();
    void OnChangeSprite(const app::Message& message);
    void FollowLine(const app::Message& message);
    void Rise(double share);
    void BeStill();
    void CoverLamps(int loop);
    void DrawSurface(int order);

    Ref<ThemeController> theme;
    std::vector<Ref<SceneObject>> strings;
    int skiesSent = 0;  // to the graphics card, one a frame while the song opens, for play would feel it
    int pass = 0;
    Asset<Sprite> shown;
    Tween rising, tinting, flooding;
};

}  // namespace themes
