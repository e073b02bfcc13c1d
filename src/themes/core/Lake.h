// The lake on which the default theme is set, beside what every theme does: a string hangs into each lane, lamps that
// have been played sink into the water, and the sky of a new mood rises from it. Each pass begins later in the evening.
#pragma once
#include "engine/draw/Sprite.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "themes/Room.h"

namespace engine {
class SpriteRenderer;
}

namespace themes {

class Lake : public Component {
public:
    Ref<SpriteRenderer> sky;        // the theme's background; whoever changes its picture changes the mood
    Ref<SpriteRenderer> formerSky;  // before it, and gives way
    Ref<SpriteRenderer> water;      // covers what has sunk
    Ref<SpriteRenderer> formerWater;
    Ref<SpriteRenderer> surface;
    Ref<SpriteRenderer> dusk;  // in which lamps appear, behind the score
    Ref<SceneObject> string;   // with its child "Mark" on the surface; copied into the other lanes

    // By the theme's backgrounds.
    std::vector<Asset<Sprite>> skies;
    std::vector<Asset<Sprite>> waters;
    std::vector<Color> dusks;
    std::vector<int> openings{0};  // with which of them each pass begins
    float seconds = 1.2f;

    void OnCreate() override;
    void OnStart() override;
    void OnLateFrame() override;
    static void Describe(TypeBuilder<Lake>& t);

private:
    void HangStrings();
    void Rise(double share);
    void BeStill();
    void CoverLamps(int loop);
    void Flood(double depth);
    void DrawSurface(int order);

    std::vector<Ref<SceneObject>> strings;
    std::size_t skiesSent = 0;  // to the graphics card, one a frame while the song opens, for play would feel it
    int pass = 0;
    Asset<Sprite> shown;
    Color duskBefore, duskAfter;
    Tween rising;
    Tween flooding;
    float risen = 1;
    float flooded = 0;
};

}  // namespace themes
